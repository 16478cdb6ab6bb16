#include "network/transport/RelayEvents.h"

#include "network/transport/GameDataRecord.h"
#include "network/transport/KnownValue.h"

namespace Vantor::Cubora {

namespace {

size_t SizeOf(const std::string& text) {
    return sizeof(int32_t) + text.size();
}

constexpr int CellSize = sizeof(BlockData);
constexpr int32_t StakeSize = 41;  // at least
constexpr int32_t ChangeSize = sizeof(WorldChangeEvent::ChangeData::WorldPos) + CellSize;

class EventWriter {
public:
    explicit EventWriter(UdpPacket& packet) : _packet(packet) {}

    // Each field in its own width.
    template <class... T>
    void operator()(const T&... fields) {
        (_packet.Write(fields), ...);
    }
    // In another width than the field has.
    void Int32(WholeNumber auto field) { _packet.Write(static_cast<int32_t>(field)); }
    void Byte(WholeNumber auto field) { _packet.Write(static_cast<uint8_t>(field)); }
    // The size that the fields' buffer begins with.
    void StartsWith(size_t size) { _packet.Grow(size); }
    // Behind the last field; others may leave it out.
    void LastDimension(DimensionType dimension) { Int32(dimension); }
    void Cell(const BlockData& cell) {
        for (int i = 0; i < CellSize; ++i) (*this)(cell.ReadToNetwork(i));
    }
    void Changes(const std::vector<WorldChangeEvent::ChangeData>& changes) {
        Int32(changes.size());
        for (const auto& [position, cell] : changes) {
            (*this)(position);
            Cell(cell);
        }
    }
    void LastOrigins(const WorldChangeEvent& event) {
        if (event.Origins.empty()) return;
        Int32(event.Origins.size());
        for (const auto& [found, isWithFormer] : event.Origins) {
            Cell(found);
            (*this)(isWithFormer);
        }
        if (event.Stakes.empty()) return;
        Int32(event.Stakes.size());
        for (const auto& [deed, isPaid, item] : event.Stakes) (*this)(deed, isPaid, item);
    }
    void Numbers(const std::optional<std::vector<int32_t>>& numbers) {
        if (!numbers) return Int32(-1);
        Int32(numbers->size());
        for (int32_t number : *numbers) (*this)(number);
    }
    void Record(const GameDataEvent& event) { (*this)(WriteGameDataRecord(event)); }

private:
    UdpPacket& _packet;
};

class EventReader {
public:
    explicit EventReader(ByteReader& reader) : _reader(reader) {}

    template <class... T>
    void operator()(T&... fields) {
        (Get(fields), ...);
    }
    template <class T>
    void Int32(T& field) {
        field = KnownValue<T>(_reader.Int32());
    }
    template <class T>
    void Byte(T& field) {
        field = KnownValue<T>(_reader.Byte());
    }
    void StartsWith(size_t) {}
    void LastDimension(DimensionType& dimension) {
        if (_reader.Remaining() >= static_cast<int32_t>(sizeof(int32_t))) Int32(dimension);
    }
    void Cell(BlockData& cell) {
        for (int i = 0; i < CellSize; ++i) cell.WriteFromNetwork(i, _reader.Byte());
    }
    void Changes(std::vector<WorldChangeEvent::ChangeData>& changes) {
        changes.resize(static_cast<size_t>(_reader.Count(ChangeSize)));
        for (auto& [position, cell] : changes) {
            (*this)(position);
            Cell(cell);
        }
    }
    void LastOrigins(WorldChangeEvent& event) {
        if (_reader.Remaining() < static_cast<int32_t>(sizeof(int32_t))) return;
        event.Origins.resize(static_cast<size_t>(_reader.Count(CellSize + 1)));
        if (!event.Origins.empty() && event.Origins.size() != event.Data.size())
            throw FormatError("Not the origins of these cells");
        for (auto& [found, isWithFormer] : event.Origins) {
            Cell(found);
            (*this)(isWithFormer);
        }
        if (_reader.Remaining() < static_cast<int32_t>(sizeof(int32_t))) return;
        event.Stakes.resize(static_cast<size_t>(_reader.Count(StakeSize)));
        for (auto& [deed, isPaid, item] : event.Stakes) (*this)(deed, isPaid, item);
    }
    void Numbers(std::optional<std::vector<int32_t>>& numbers) {
        if (ByteReader(_reader).Int32() == -1) return _reader.Skip(sizeof(int32_t));
        numbers.emplace(static_cast<size_t>(_reader.Count(sizeof(int32_t))));
        for (int32_t& number : *numbers) (*this)(number);
    }
    void Record(GameDataEvent& event) {
        std::vector<uint8_t> record;
        (*this)(record);
        ReadGameDataRecord(record, event);
    }

private:
    template <class T>
    void Get(T& field) {
        if constexpr (std::is_enum_v<T>)
            field = KnownValue<T>(static_cast<int64_t>(_reader.Number<std::underlying_type_t<T>>()));
        else
            Read(_reader, field);
    }

    ByteReader& _reader;
};

// --- The payloads, in the order of their numbers.
void Fields(auto& code, ChatMessageEvent& e) {
    code.StartsWith(SizeOf(e.Message) + SizeOf(e.Sender) + SizeOf(e.Recipient) + 4);
    code(e.Message, e.MessageType, e.Sender, e.Recipient);
}
void Fields(auto& code, ChunkDataEvent& e) {
    code.StartsWith(16 + e.Data.size());
    code(e.X, e.Z);
    code.Int32(e.Dimension);
    code(e.Data);
}
void Fields(auto& code, DeathEntityEvent& e) {
    code.StartsWith(16);
    code(e.Guid);
}
void Fields(auto& code, DisposeEntityEvent& e) {
    code.StartsWith(17);
    code(e.Guid, e.IsNeedRemoving);
}
void Fields(auto& code, GameDataEvent& e) {
    code.StartsWith(0);
    code.Record(e);
}
void Fields(auto& code, GameSettingsChangeEvent& e) {
    code.StartsWith(1);
    code(e.AlwaysDay, e.Difficulty);
}
void Fields(auto& code, HandshakeEvent& e) {
    code.StartsWith(SizeOf(e.UserId) + 4);
    code(e.UserId, e.Performance);
}
void Fields(auto& code, HitEntityEvent& e) {
    code.StartsWith(SizeOf(e.PlayerId) + 45);
    code(e.Guid, e.Damage, e.Dir, e.PlayerId);
    code.Int32(e.ItemId);
    code(e.DecorId, e.PotionLvl);
}
void Fields(auto& code, HitPlayerEvent& e) {
    code.StartsWith(20);
    code(e.Damage, e.Direction, e.DamageType);
}
void Fields(auto& code, MoveCreatureEvent& e) {
    code.StartsWith(29);
    code(e.Guid, e.Position, e.NeedRun);
}
void Fields(auto& code, RequestChunkEvent& e) {
    code.StartsWith(12);
    code(e.X, e.Z);
    code.Int32(e.Dimension);
}
void Fields(auto& code, ResponseChunkEvent& e) {
    code.StartsWith(13);
    code(e.X, e.Z);
    code.Int32(e.Dimension);
    code(e.IsSaved);
}
void Fields(auto& code, ShootEvent& e) {
    code.StartsWith(44);
    code.Int32(e.ItemId);
    code(e.Speed, e.ShootPosition, e.ShootDirection, e.Angle);
}
void Fields(auto& code, ShowAdEvent& e) {
    code.StartsWith(4);
    code(e.Delay);
}
void Fields(auto& code, SpawnEntityEvent& e) {
    code.StartsWith(75 + 4 * (e.AdditionalData ? e.AdditionalData->size() : 0));
    code(e.IsClientSpawn, e.ChunkX, e.ChunkZ);
    code.Int32(e.Dimension);
    code(e.Id, e.Position, e.Rotation, e.Health, e.Guid, e.TemplateVariant, e.AgeLove, e.Vector0);
    code.Numbers(e.AdditionalData);
}
void Fields(auto& code, SyncTimeEvent& e) {
    code.StartsWith(8);
    code(e.Time);
}
void Fields(auto& code, UpdatePositionEvent& e) {
    code.StartsWith(32);
    code(e.Guid, e.Position, e.Rotation);
}
void Fields(auto& code, UpdateTileEntityEvent& e) {
    code.StartsWith(SizeOf(e.ItemName) + 24);
    code(e.WorldPos, e.TileEntityType, e.EventType, e.Item, e.Count, e.ItemName);
    code.LastDimension(e.Dimension);
}
void Fields(auto& code, WorldChangeEvent& e) {
    code.StartsWith(4 + ChangeSize * e.Data.size());
    code.Changes(e.Data);
    code.LastDimension(e.Dimension);
    code.LastOrigins(e);
}
void Fields(auto& code, RequestTileEvent& e) {
    code.StartsWith(15);
    code(e.X, e.Y, e.Z);
    code.Byte(e.Dimension);
    code(e.ItemId);
}
void Fields(auto& code, ResponseTileEvent& e) {
    code.StartsWith(13 + e.TileData.size());
    code(e.X, e.Y, e.Z);
    code.Byte(e.Dimension);
    code(e.TileData);
}

}  // namespace

template <class E, int64_t Number, RelaySender Sender>
void RelayEventOf<E, Number, Sender>::SerializePayload(UdpPacket& packet) const {
    EventWriter code(packet);
    // A writer changes nothing.
    Fields(code, const_cast<E&>(static_cast<const E&>(*this)));
}

template <class E, int64_t Number, RelaySender Sender>
void RelayEventOf<E, Number, Sender>::DeserializePayload(ByteReader& reader) {
    EventReader code(reader);
    Fields(code, static_cast<E&>(*this));
}

template <class... Events>
static std::unique_ptr<RelayMessageEvent> NewOneOf(int64_t eventTypeId) {
    std::unique_ptr<RelayMessageEvent> event;
    ((eventTypeId == Events::UniqueTypeId && (event = std::make_unique<Events>())) || ...);
    return event;
}

std::unique_ptr<RelayMessageEvent> NewRelayEvent(int64_t eventTypeId) {
    return NewOneOf<ChatMessageEvent, ChunkDataEvent, DeathEntityEvent, DisposeEntityEvent, GameDataEvent,
                    GameSettingsChangeEvent, HandshakeEvent, HitEntityEvent, HitPlayerEvent, MoveCreatureEvent,
                    RequestChunkEvent, ResponseChunkEvent, ShootEvent, ShowAdEvent, SpawnEntityEvent, SyncTimeEvent,
                    UpdatePositionEvent, UpdateTileEntityEvent, WorldChangeEvent, RequestTileEvent, ResponseTileEvent>(
        eventTypeId);
}

}  // namespace Vantor::Cubora
