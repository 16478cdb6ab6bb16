#include "redstone/PressurePlateManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

PressurePlateManager::PressurePlateManager(IServiceLocator*) {
    Pending("PressurePlateManager::PressurePlateManager");
}
void PressurePlateManager::RegisterPressurePlate(Vector3i, ItemId) {
    Pending("PressurePlateManager::RegisterPressurePlate");
}

}  // namespace Vantor::Cubora
