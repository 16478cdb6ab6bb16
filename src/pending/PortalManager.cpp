#include "world/processes/PortalManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

PortalManager::PortalManager(IServiceLocator*) {
    Pending("PortalManager::PortalManager");
}
bool PortalManager::ActivatePortal(IPlayerController*, Vector3i) {
    Pending("PortalManager::ActivatePortal");
    return false;
}

}  // namespace Vantor::Cubora
