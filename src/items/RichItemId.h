#pragma once

#include <functional>

#include "shared/types/ItemId.h"

namespace Vantor::Cubora {

using namespace Orbweave;

// The key of a kind of item.
struct RichItemId {
    Orbweave::ItemId ItemId = Orbweave::ItemId::Air;
    uint8_t DecorId = 0;

    friend bool operator==(const RichItemId&, const RichItemId&) = default;
};

}  // namespace Vantor::Cubora

template <>
struct std::hash<Vantor::Cubora::RichItemId> {
    size_t operator()(Vantor::Cubora::RichItemId id) const { return size_t(id.ItemId) << 8 | id.DecorId; }
};
