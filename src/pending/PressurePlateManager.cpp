/*
 * Plates and entities are not tracked: registering, moving and unregistering only note the call,
 * so the three need no order and the entity passed by reference stays unchanged.
 */
#include "redstone/PressurePlateManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

PressurePlateManager::PressurePlateManager(IServiceLocator*) {
    Pending("PressurePlateManager::PressurePlateManager");
}
void PressurePlateManager::RegisterPressurePlate(Vector3i, ItemId) {
    Pending("PressurePlateManager::RegisterPressurePlate");
}
void PressurePlateManager::UpdateEntityMovement(Entity&, const VoxelPtr&, const VoxelPtr&) {
    Pending("PressurePlateManager::UpdateEntityMovement");
}
void PressurePlateManager::Unregister(Entity&) {
    Pending("PressurePlateManager::Unregister");
}

}  // namespace Vantor::Cubora
