#include "player/EarnCoins.h"

#include "network/webapi/Transaction.h"
#include "player/CoinsController.h"

namespace Vantor::Cubora {

void EarnCoins(CoinsController& coins, int count) {
    coins.CreateTransaction(
        {TransactionType::RequestCoins, Orbweave::Guid::NewGuid(), count},
        [&coins](const CoinsViewModel& balance) { coins.SyncCoinsAmount(balance); },
        [&coins, count](int) { coins.SyncCoinsAmount({coins.Coins() + count}); });
}

}  // namespace Vantor::Cubora
