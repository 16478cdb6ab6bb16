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

void CoinsController::CreateTransaction(const Transaction&, std::function<void(int)>, std::function<void(int64_t)>) {
    Pending("CoinsController::CreateTransaction");
}

}  // namespace Vantor::Cubora
