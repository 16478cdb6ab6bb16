/*
 * Ignores the service locator and calls Pending on construction.
 */
#include "network/minigames/ChatManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

ChatManager::ChatManager(IServiceLocator*) {
    Pending("ChatManager::ChatManager");
}

}  // namespace Vantor::Cubora
