#pragma once

#include "shared/types/Guid.h"

namespace Vantor::Cubora {

enum class TransactionType { RequestCoinsForVideoAds = 0, RequestCoins = 1 };

// Asks the server for coins.
struct Transaction {
    TransactionType Type = TransactionType::RequestCoins;
    Orbweave::Guid TransactionId = Orbweave::Guid::NewGuid();
    int Amount = 0;  // 0 for a video: the server knows its reward
};

}  // namespace Vantor::Cubora
