/*
 * Returns an empty inventory pointer after calling Pending.
 */
#include "tileentities/Dropper.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

std::shared_ptr<Backpack> Dropper::Inventory() const {
    Pending("Dropper::Inventory");
    return {};
}

}  // namespace Vantor::Cubora
