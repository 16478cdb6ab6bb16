/*
 * The constructor names itself to Pending and doesn't keep the locator pointer.
 */
#include "world/processes/ExplosionManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

ExplosionManager::ExplosionManager(IServiceLocator*) {
    Pending("ExplosionManager::ExplosionManager");
}

}  // namespace Vantor::Cubora
