/*
 * Ignores its construction arguments, including the door state, and reports the door as not
 * closed; trying to toggle it returns false.
 */
#include "tileentities/Door.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

Door::Door(IServiceLocator&, ItemId, Vector3i, Vector3i, Direction, DoorState) {
    Pending("Door::Door");
}
bool Door::IsClosed() const {
    Pending("Door::IsClosed");
    return {};
}
bool Door::TryOpenCloseDoor() {
    Pending("Door::TryOpenCloseDoor");
    return {};
}

}  // namespace Vantor::Cubora
