#include "services/GameServices.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

GameServices& GameServices::Instance() {
    static GameServices instance;
    return instance;
}
void LeaderboardController::UpdateChangedScores() {
    Pending("LeaderboardController::UpdateChangedScores");
}

bool GameServices::ShouldBeSignedIn() const {
    Pending("GameServices::ShouldBeSignedIn");
    return false;
}

void GameServices::SignIn() {
    Pending("GameServices::SignIn");
}

}  // namespace Vantor::Cubora
