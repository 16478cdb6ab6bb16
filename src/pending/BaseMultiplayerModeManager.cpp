/*
 * Answers for a multiplayer mode with no connection: IsConnected gives false and GameStartedTime
 * gives 0, so that 0 must not be read as a real start time. Subscriptions, chat, pauses and tile
 * entity updates pass their names to Pending and drop their arguments.
 */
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

void BaseMultiplayerModeManager::SendChatMessage(bool, int64_t, const std::string&) {
    Pending("BaseMultiplayerModeManager::SendChatMessage");
}

int64_t BaseMultiplayerModeManager::GameStartedTime() const {
    Pending("BaseMultiplayerModeManager::GameStartedTime");
    return {};
}

void BaseMultiplayerModeManager::OnApplicationPause(bool) {
    Pending("BaseMultiplayerModeManager::OnApplicationPause");
}

void BaseMultiplayerModeManager::UpdateTileEntityData(ItemId, Vector3i, const BlockData&) {
    Pending("BaseMultiplayerModeManager::UpdateTileEntityData");
}

}  // namespace Vantor::Cubora
