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

}  // namespace Vantor::Cubora
