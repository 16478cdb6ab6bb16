/*
 * Reports a balance of 0 whatever SetCoins was given. A transaction runs neither its success
 * callback nor its failure callback, so nothing may depend on one arriving.
 */
#include "player/CoinsController.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

CoinsController::CoinsController() = default;
CoinsController::~CoinsController() = default;
int CoinsController::Coins() const {
    Pending("CoinsController::Coins");
    return {};
}
void CoinsController::SetCoins(int) {
    Pending("CoinsController::SetCoins");
}
void CoinsController::CreateTransaction(const Transaction&, std::function<void(const CoinsViewModel&)>, WebFailure) {
    Pending("CoinsController::CreateTransaction");
}

}  // namespace Vantor::Cubora
