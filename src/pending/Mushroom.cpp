/*
 * The placement check for mushrooms notes the call and refuses every position by returning false.
 */
#include "common/Mushroom.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

bool Utils::Mushroom::CanSetMushroom(const BlockDataPosition&, IServiceLocator&) {
    Pending("Mushroom::CanSetMushroom");
    return false;
}

}  // namespace Vantor::Cubora
