#pragma once

#include <cstdint>

#include "shared/types/ItemId.h"

namespace Vantor::Cubora {

// An offer of the coin shop or of a minigame's shopkeeper.
struct ShopItem {
    int64_t Id = 0;
    Orbweave::ItemId ItemId = Orbweave::ItemId::Air;
    uint8_t DecorId = 0;
    int32_t Count = 0;
    int32_t Price = 0;
    bool TopSeller = false;
    uint8_t PotionLvl = 0;
    Orbweave::ItemId CurrencyItemId = Orbweave::ItemId::Air;  // air: coins
    uint8_t CurrencyDecorId = 0;
};

}  // namespace Vantor::Cubora
