/*
 * Leaves the player unchanged when a minigame is prepared, cleared or continued after death, and
 * when distributor data arrives; the arguments are dropped and each method's name goes to Pending.
 */
#include "player/ClientPlayerController.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

void ClientPlayerController::InitializeDistributorUpgrade(const DistributorData&) {
    Pending("ClientPlayerController::InitializeDistributorUpgrade");
}
void ClientPlayerController::PrepareForMultiplayerMiniGame() {
    Pending("ClientPlayerController::PrepareForMultiplayerMiniGame");
}
void ClientPlayerController::EnterMinigameAfterDeathMode(bool) {
    Pending("ClientPlayerController::EnterMinigameAfterDeathMode");
}
void ClientPlayerController::ClearMinigame() {
    Pending("ClientPlayerController::ClearMinigame");
}

}  // namespace Vantor::Cubora
