/*
 * Item wear is reported as on: the query notes itself and returns true.
 */
#include "items/ItemProperties.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

bool ItemProperties::IsWearOn() {
    Pending("ItemProperties::IsWearOn");
    return true;
}

}  // namespace Vantor::Cubora
