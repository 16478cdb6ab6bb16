#pragma once

#include "shared/types/Guid.h"

namespace Vantor::Cubora {

enum class TransactionType { RequestCoinsForVideoAds = 0, RequestCoins = 1 };

// Asks the server for coins.
struct Transaction {
    TransactionType Type = TransactionType::RequestCoins;
    Orbweave::Guid TransactionId;
    int Amount = 0;
};

}  // namespace Vantor::Cubora
