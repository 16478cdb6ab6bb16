/*
 * Drops no items and just calls Pending.
 */
#include "tileentities/Campfire.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

void Campfire::DropCookingItems() {
    Pending("Campfire::DropCookingItems");
}

}  // namespace Vantor::Cubora
