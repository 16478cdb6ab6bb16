#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "shared/types/EnchantmentType.h"
#include "shared/types/ItemId.h"
#include "shared/types/Team.h"
#include "shared/types/Vector3i.h"

// What the game and the minigame server tell each other about items, blocks and results. Records read from outside
// throw when they are cut off or contradict themselves.
namespace Vantor::Orbweave {

class ByteReader;
class ByteWriter;

// An item stack.
struct MinigameItem {
    static constexpr int32_t LeastSize = 16;  // in bytes, without enchantments

    Orbweave::ItemId ItemId = Orbweave::ItemId::Air;
    uint8_t DecorId = 0;
    uint8_t PotionLvl = 0;
    int32_t StackCount = 0;
    int32_t MaxStackCount = 0;
    std::map<EnchantmentType, uint8_t> Enchants;  // with their levels

    int32_t SerializationSize() const { return LeastSize + 2 * static_cast<int32_t>(Enchants.size()); }
    std::vector<uint8_t> Serialize() const;
    void Serialize(ByteWriter& writer) const;
    void Deserialize(ByteReader& reader);

    friend bool operator==(const MinigameItem&, const MinigameItem&) = default;
};

// A block cell: its eight bytes in order.
struct MinigameBlockData {
    static constexpr int32_t Size = 8;

    uint8_t ItemId = 0;
    uint8_t StateData = 0;
    uint8_t DecorId = 0;
    uint8_t HeightWidth = 0;
    uint8_t DirectionsFalling = 0;
    uint8_t AdditionalData = 0;
    uint8_t ExtraData = 0;
    uint8_t ContentData = 0;

    std::vector<uint8_t> Serialize() const;
    void Serialize(ByteWriter& writer) const;
    void Deserialize(ByteReader& reader);
    std::string ToString() const;

    // Empty cells are equal whatever their other bytes.
    friend bool operator==(const MinigameBlockData& a, const MinigameBlockData& b);
};

// What a tile entity holds.
struct MinigameTileEntityData {
    uint8_t ItemId = 0;         // the block kind
    std::vector<uint8_t> Data;  // begins with the block kind too

    MinigameTileEntityData() = default;
    explicit MinigameTileEntityData(std::vector<uint8_t> data);

    // To and from a payload that is a text. The field ItemId stays as it is.
    MinigameTileEntityData& Serialize(uint8_t itemId, std::string_view text);
    std::string Deserialize() const;

    friend bool operator==(const MinigameTileEntityData&, const MinigameTileEntityData&) = default;
};

struct MinigameBlock {
    static constexpr int32_t LeastSize = 8;  // in bytes, without the position
    static constexpr uint8_t WithoutPosition = 3;

    Vector3i WorldPos;
    std::optional<MinigameBlockData> BlockData;
    std::optional<MinigameTileEntityData> TileEntityData;

    // In protocol versions below WithoutPosition the position comes along.
    int32_t SerializationSizeV1() const { return static_cast<int32_t>(sizeof WorldPos) + SerializationSizeV3(); }
    int32_t SerializationSizeV3() const;
    std::vector<uint8_t> Serialize(uint8_t version) const;
    void Serialize(ByteWriter& writer, uint8_t version) const;
    void Deserialize(ByteReader& reader, uint8_t version);

    // The same content, wherever it stands.
    friend bool operator==(const MinigameBlock& a, const MinigameBlock& b) {
        return a.BlockData == b.BlockData && a.TileEntityData == b.TileEntityData;
    }
};

// A block as the world was generated and as it is now.
struct BlockState {
    std::optional<MinigameBlock> ReferenceBlock;
    MinigameBlock CurrentBlock;
};

// An offer of the shop.
struct MinigameShopItem {
    static constexpr int32_t SerializationSize = 10;

    Orbweave::ItemId ItemId = Orbweave::ItemId::Air;
    uint8_t DecorId = 0;
    uint8_t PotionLvl = 0;
    uint8_t StackCount = 0;
    Orbweave::ItemId CurrencyItemId = Orbweave::ItemId::Air;
    uint8_t CurrencyDecorId = 0;
    uint8_t Price = 0;
    bool DecorDependsOnTeam = false;

    friend constexpr bool operator==(const MinigameShopItem&, const MinigameShopItem&) = default;
};

// One player's result of a finished match.
struct PlayerResultData {
    static constexpr int32_t LeastSize = 18;  // in bytes, without the nick name

    int64_t UserId = 0;
    Orbweave::Team Team = Orbweave::Team::None;
    int32_t Reward = 0;
    bool IsWinner = false;
    std::string NickName;
    bool IsRestBalancer = false;  // never sent
};

}  // namespace Vantor::Orbweave
