#pragma once
#include <optional>
#include <string>

#include "network/webapi/ShopItem.h"
#include "shared/types/Guid.h"

namespace Vantor::Cubora {

// As the device remembers it from the payment on, until a save of its world holds the goods.
struct Purchase {
    Orbweave::Guid Id = Orbweave::Guid::NewGuid();
    std::string Goods;
    std::optional<ShopItem> Offer;
    int32_t World = 0;
    int64_t BalanceIfPaid = 0;
    bool IsPaid = false;

    enum class Stage { Waiting, Taken, HandedOver } Stage = Stage::Waiting;  // not remembered
};

}  // namespace Vantor::Cubora
