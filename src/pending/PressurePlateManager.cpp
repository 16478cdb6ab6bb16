#include "redstone/PressurePlateManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

PressurePlateManager::PressurePlateManager(IServiceLocator*) {
    Pending("PressurePlateManager::PressurePlateManager");
}

}  // namespace Vantor::Cubora
