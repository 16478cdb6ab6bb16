/*
 * Reports that zero items can be swapped for any item and backpack, and throwing an item leaves
 * the player's inventory unchanged.
 */
#include "common/helpers/Helper.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

int Helper::CanSwapCount(const Item&, const Backpack&) {
    Pending("Helper::CanSwapCount");
    return 0;
}

void Helper::ThrowItem(IPlayerController&, const Item&, IServiceLocator&, int, bool) { Pending("Helper::ThrowItem"); }

}  // namespace Vantor::Cubora
