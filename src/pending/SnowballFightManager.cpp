/*
 * Sets up the snowball fight on MinigameManager, which gets the locator before Pending is called.
 */
#include "network/minigames/SnowballFightManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

SnowballFightManager::SnowballFightManager(IServiceLocator* container) : MinigameManager(container) {
    Pending("SnowballFightManager::SnowballFightManager");
}

}  // namespace Vantor::Cubora
