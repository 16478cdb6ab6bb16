#pragma once

#include "world/blocks/Is.h"

namespace Vantor::Cubora {

class IServiceLocator;

// The additional data of a fence gate is 0 while it is closed and 1 while it is open.
namespace FenceGateHelper {

constexpr bool IsFenceGate(ItemId itemId) {
    return Is::FenceGate(itemId);
}

// Opens or closes it; false where none is.
bool UseFenceGate(Vector3i worldPos, IServiceLocator& container);

}  // namespace FenceGateHelper

}  // namespace Vantor::Cubora
