#include "network/minigames/BaseMultiplayerModeManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

void BaseMultiplayerModeManager::Subscribe(Chunk2i) {
    Pending("BaseMultiplayerModeManager::Subscribe");
}
bool BaseMultiplayerModeManager::IsConnected() const {
    Pending("BaseMultiplayerModeManager::IsConnected");
    return {};
}

}  // namespace Vantor::Cubora
