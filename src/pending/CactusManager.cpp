/*
 * Ignores the service locator and calls Pending on construction.
 */
#include "world/processes/CactusManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

CactusManager::CactusManager(IServiceLocator*) {
    Pending("CactusManager::CactusManager");
}

}  // namespace Vantor::Cubora
