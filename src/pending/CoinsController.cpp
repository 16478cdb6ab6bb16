#include "player/CoinsController.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

CoinsController::CoinsController() {
    Pending("CoinsController::CoinsController");
}
int CoinsController::Coins() const {
    Pending("CoinsController::Coins");
    return {};
}
void CoinsController::SyncCoinsAmount(int) {
    Pending("CoinsController::SyncCoinsAmount");
}

}  // namespace Vantor::Cubora
