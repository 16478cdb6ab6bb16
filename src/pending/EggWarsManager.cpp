/*
 * Hands the service locator to the MinigameManager base, then calls Pending.
 */
#include "network/minigames/EggWarsManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

EggWarsManager::EggWarsManager(IServiceLocator* container) : MinigameManager(container) {
    Pending("EggWarsManager::EggWarsManager");
}

}  // namespace Vantor::Cubora
