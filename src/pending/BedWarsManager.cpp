/*
 * Hands the service locator to the MinigameManager base, then calls Pending.
 */
#include "network/minigames/BedWarsManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

BedWarsManager::BedWarsManager(IServiceLocator* container) : MinigameManager(container) {
    Pending("BedWarsManager::BedWarsManager");
}

}  // namespace Vantor::Cubora
