/*
 * Construction only notes itself; the service locator pointer isn't read or stored.
 */
#include "redstone/ObserverManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

ObserverManager::ObserverManager(IServiceLocator*) {
    Pending("ObserverManager::ObserverManager");
}

}  // namespace Vantor::Cubora
