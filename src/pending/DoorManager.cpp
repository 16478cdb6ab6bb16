/*
 * Creates no door, returning an empty pointer, and destroys none; both calls go to Pending.
 */
#include "tileentities/DoorManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

std::shared_ptr<Door> DoorManager::Create(const NewEntity&) {
    Pending("DoorManager::Create");
    return {};
}

void DoorManager::DestroyDoor(Vector3iD) {
    Pending("DoorManager::DestroyDoor");
}

}  // namespace Vantor::Cubora
