#pragma once
#include "engine/core/Event.h"
#include "network/webapi/Transaction.h"

namespace Vantor::Cubora {

// The player's coins.
class CoinsController {
public:
    CoinsController();

    int Coins() const;
    // Takes the balance that the server told.
    void SyncCoinsAmount(int coins);
    // The answer is the new balance, or the status of a failure.
    void CreateTransaction(const Transaction& transaction, std::function<void(int)> onComplete,
                           std::function<void(int64_t)> onFail);
    Engine::Event<int, int> OnCoinsCountChanged;  // old, new
};

}  // namespace Vantor::Cubora
