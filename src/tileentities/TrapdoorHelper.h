#pragma once

#include "shared/types/BlockData.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class IPlayerController;
class IServiceLocator;

// Trapdoors have no tile entity: their cell says it all. Its additional data is 0 or 2 for one that is closed in the
// upper or lower half of its cell, and one more while it is open.
namespace TrapdoorHelper {

constexpr bool IsTrapdoor(ItemId itemId) {
    return itemId == ItemId::Wooden_Trapdoor || itemId == ItemId::Iron_Trapdoor;
}

// Opens or closes it; false where none is. It stays open around the player who taps it.
bool UseTrapdoor(Vector3i worldPos, IServiceLocator& container, const IPlayerController* playerController);

}  // namespace TrapdoorHelper

}  // namespace Vantor::Cubora
