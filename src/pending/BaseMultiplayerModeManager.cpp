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

int64_t BaseMultiplayerModeManager::GameStartedTime() const {
    Pending("BaseMultiplayerModeManager::GameStartedTime");
    return {};
}

void BaseMultiplayerModeManager::OnApplicationPause(bool) {
    Pending("BaseMultiplayerModeManager::OnApplicationPause");
}

}  // namespace Vantor::Cubora
