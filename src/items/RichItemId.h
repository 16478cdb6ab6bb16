#pragma once

#include <cstdint>
#include <functional>
#include <span>
#include <string>

#include "shared/types/ItemId.h"

namespace Vantor::Orbweave {
struct BlockData;
}

namespace Vantor::Cubora {

using namespace Orbweave;

class NbtCompound;

// The key of a kind of item.
struct RichItemId {
    static constexpr const char *ItemIdTag = "ID", *DecorIdTag = "D";

    Orbweave::ItemId ItemId = Orbweave::ItemId::Air;
    uint8_t DecorId = 0;

    RichItemId() = default;
    RichItemId(Orbweave::ItemId itemId, uint8_t decorId) : ItemId(itemId), DecorId(decorId) {}
    // Of a blueprint's cell, the kind that is to be built there.
    explicit RichItemId(const BlockData& blockData);
    explicit RichItemId(const NbtCompound& nbtCompound) { Deserialize(nbtCompound, ItemId, DecorId); }

    // As blueprints store and send it. Both return the size.
    int32_t Serialize(std::span<uint8_t> destination, int32_t offset) const;                              // spare
    static int32_t Deserialize(std::span<const uint8_t> source, int32_t offset, RichItemId& richItemId);  // spare
    static constexpr int32_t GetSerializedSize() { return 5; }
    // As legacy blueprints hold it. Throws FormatError when a tag is missing.
    static void Deserialize(const NbtCompound& nbtCompound, Orbweave::ItemId& itemId, uint8_t& decorId);

    int32_t GetHashCode() const { return (static_cast<int32_t>(ItemId) * 397) ^ DecorId; }
    std::string ToString() const;

    friend bool operator==(const RichItemId&, const RichItemId&) = default;
};

}  // namespace Vantor::Cubora

template <>
struct std::hash<Vantor::Cubora::RichItemId> {
    size_t operator()(Vantor::Cubora::RichItemId id) const { return static_cast<size_t>(id.GetHashCode()); }
};
