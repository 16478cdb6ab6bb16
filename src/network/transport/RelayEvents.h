#pragma once
#include <optional>

#include "furniture/FurnitureInfo.h"
#include "network/transport/RelayMessageEvent.h"
#include "shared/types/DamageType.h"
#include "shared/types/DevicePerformance.h"
#include "shared/types/DimensionType.h"
#include "shared/types/EntityId.h"
#include "shared/types/LevelDifficulty.h"

// All that the players of a hosted world tell each other, besides their own state. A received event has known
// enumeration values, floats that are numbers, and vectors that don't leave the world; cells and ids are for the world
// to judge.
namespace Vantor::Cubora {

template <class E, int64_t Number, RelaySender Sender = RelaySender::Player>
class RelayEventOf : public RelayMessageEvent {
public:
    static constexpr int64_t UniqueTypeId = Number;
    static constexpr RelaySender From = Sender;
    // It changes what its sender has, and his state follows right behind.
    static constexpr bool ComesWithState = false;

    static E Create(GlobalTargets targets, ReliabilityModes mode = ReliabilityModes::ReliableOrdered) {
        E event;
        event.Targets = targets;
        event.ReliabilityMode = mode;
        return event;
    }
    // To one player: the RaisedBy of what is answered.
    static E Create(int64_t connectionId) {
        E event;
        event.Receiver = connectionId;
        return event;
    }

protected:
    RelayEventOf() : RelayMessageEvent(Number) {}

private:
    void SerializePayload(UdpPacket& packet) const override;
    void DeserializePayload(ByteReader& reader) override;
};

struct ChatMessageEvent : RelayEventOf<ChatMessageEvent, 1> {
    std::string Message;
    int32_t MessageType = 0;
    std::string Sender;
    std::string Recipient;  // empty: everybody
};

// A column as the host stores it.
struct ChunkDataEvent : RelayEventOf<ChunkDataEvent, 2, RelaySender::Host> {
    int32_t X = 0, Z = 0;
    DimensionType Dimension = DimensionType::Upper;
    std::vector<uint8_t> Data;
};

struct DeathEntityEvent : RelayEventOf<DeathEntityEvent, 3, RelaySender::Host> {
    Orbweave::Guid Guid;
};

struct DisposeEntityEvent : RelayEventOf<DisposeEntityEvent, 4, RelaySender::Host> {
    Orbweave::Guid Guid;
    bool IsNeedRemoving = false;
};

// The host's world, without its columns.
struct GameDataEvent : RelayEventOf<GameDataEvent, 5, RelaySender::Host> {
    std::vector<uint8_t> Data;  // the stored record
    // The three lists go together. A record without cells, a missing one, and an empty list of cells or bytes stand for
    // what the host couldn't load.
    std::vector<std::optional<Cubora::FurnitureInfo>> FurnitureInfo;
    std::vector<std::vector<BlockData>> FurnitureBlockData;
    std::vector<std::vector<uint8_t>> FurnitureIcons;
    LevelDifficulty Difficulty = LevelDifficulty::Peaceful;
};

struct GameSettingsChangeEvent : RelayEventOf<GameSettingsChangeEvent, 6, RelaySender::Host> {
    bool AlwaysDay = false;
    LevelDifficulty Difficulty = LevelDifficulty::Peaceful;
};

struct HandshakeEvent : RelayEventOf<HandshakeEvent, 7, RelaySender::Anybody> {
    std::string UserId;
    DevicePerformance Performance = DevicePerformance::Low;
};

struct HitEntityEvent : RelayEventOf<HitEntityEvent, 8> {
    Orbweave::Guid Guid;
    float Damage = 0;
    Vector3f Dir;
    Orbweave::DamageType DamageType = Orbweave::DamageType::None;  // doesn't travel
    std::string PlayerId;
    Orbweave::ItemId ItemId = Orbweave::ItemId::Air;
    uint8_t DecorId = 0;
    int32_t PotionLvl = 0;
};

struct HitPlayerEvent : RelayEventOf<HitPlayerEvent, 9> {
    float Damage = 0;
    Vector3f Direction;
    Orbweave::DamageType DamageType = Orbweave::DamageType::None;
};

struct MoveCreatureEvent : RelayEventOf<MoveCreatureEvent, 10, RelaySender::Host> {
    Orbweave::Guid Guid;
    Vector3f Position;
    bool NeedRun = false;
};

struct RequestChunkEvent : RelayEventOf<RequestChunkEvent, 11, RelaySender::Anybody> {
    int32_t X = 0, Z = 0;
    DimensionType Dimension = DimensionType::Upper;
};

struct ResponseChunkEvent : RelayEventOf<ResponseChunkEvent, 12, RelaySender::Host> {
    int32_t X = 0, Z = 0;
    DimensionType Dimension = DimensionType::Upper;
    bool IsSaved = false;
};

struct ShootEvent : RelayEventOf<ShootEvent, 13> {
    Orbweave::ItemId ItemId = Orbweave::ItemId::Air;
    float Speed = 0;
    Vector3f ShootPosition;
    Vector3f ShootDirection;
    Vector3f Angle;
};

struct ShowAdEvent : RelayEventOf<ShowAdEvent, 14, RelaySender::Host> {
    int32_t Delay = 0;  // seconds
};

struct SpawnEntityEvent : RelayEventOf<SpawnEntityEvent, 15> {
    static constexpr bool ComesWithState = true;
    bool IsClientSpawn = false;
    int32_t ChunkX = 0, ChunkZ = 0;
    DimensionType Dimension = DimensionType::Upper;
    EntityId Id = EntityId::NotSet;
    Vector3i Position;
    float Rotation = 0;
    float Health = 0;
    Orbweave::Guid Guid;
    int32_t TemplateVariant = 0;
    int16_t AgeLove = 0;
    std::optional<std::vector<int32_t>> AdditionalData;
    Vector3f Vector0;
};

struct SyncTimeEvent : RelayEventOf<SyncTimeEvent, 16, RelaySender::Host> {
    int64_t Time = 0;  // ticks of the world
};

struct UpdatePositionEvent : RelayEventOf<UpdatePositionEvent, 17, RelaySender::Host> {
    Orbweave::Guid Guid;
    Vector3f Position;
    float Rotation = 0;
};

struct UpdateTileEntityEvent : RelayEventOf<UpdateTileEntityEvent, 18> {
    static constexpr bool ComesWithState = true;
    Vector3i WorldPos;
    int32_t TileEntityType = 0;
    int32_t EventType = 0;
    ItemData Item;
    int32_t Count = 0;
    std::string ItemName;
    DimensionType Dimension = DimensionType::Upper;
};

// The guests hear a stranger's, too, so the host tells them what stands there.
struct WorldChangeEvent : RelayEventOf<WorldChangeEvent, 19, RelaySender::Anybody> {
    static constexpr bool ComesWithState = true;
    struct ChangeData {
        Vector3i WorldPos;
        BlockData Block;
    };
    std::vector<ChangeData> Data;
    DimensionType Dimension = DimensionType::Upper;
    // For each change what it replaces, and whether it holds only together with the one before. Other programs don't
    // tell: theirs always hold.
    struct Origin {
        BlockData Found;
        bool IsWithFormer = false;
    };
    std::vector<Origin> Origins;
    // What the sender got or paid for changes that hold together, by their place among those.
    struct Stake {
        int32_t Deed = 0;
        bool IsPaid = false;
        ItemData Item;
    };
    std::vector<Stake> Stakes;
};

struct RequestTileEvent : RelayEventOf<RequestTileEvent, 20> {
    int32_t X = 0, Y = 0, Z = 0;
    DimensionType Dimension = DimensionType::Upper;
    Orbweave::ItemId ItemId = Orbweave::ItemId::Air;
};

struct ResponseTileEvent : RelayEventOf<ResponseTileEvent, 21> {
    int32_t X = 0, Y = 0, Z = 0;
    DimensionType Dimension = DimensionType::Upper;
    std::vector<uint8_t> TileData;
};

// An empty event of the kind with that number; null for none.
std::unique_ptr<RelayMessageEvent> NewRelayEvent(int64_t eventTypeId);

}  // namespace Vantor::Cubora
