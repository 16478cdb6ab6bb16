#pragma once

#include <cstdint>
#include <functional>
#include <span>

#include "shared/types/ItemId.h"

namespace Vantor::Cubora {

using namespace Orbweave;

// The key of a kind of item.
struct RichItemId {
    Orbweave::ItemId ItemId = Orbweave::ItemId::Air;
    uint8_t DecorId = 0;

    // As blueprints store and send it. Both return the size.
    int32_t Serialize(std::span<uint8_t> destination, int32_t offset) const;
    static int32_t Deserialize(std::span<const uint8_t> source, int32_t offset, RichItemId& richItemId);
    static constexpr int32_t GetSerializedSize() { return 5; }

    friend bool operator==(const RichItemId&, const RichItemId&) = default;
};

}  // namespace Vantor::Cubora

template <>
struct std::hash<Vantor::Cubora::RichItemId> {
    size_t operator()(Vantor::Cubora::RichItemId id) const { return size_t(id.ItemId) << 8 | id.DecorId; }
};
