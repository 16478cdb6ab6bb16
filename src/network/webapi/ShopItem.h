#pragma once

#include <cstdint>

#include "shared/types/ItemId.h"

namespace Vantor::Cubora {

// An offer of the coin shop or of a minigame's shopkeeper.
struct ShopItem {
    Orbweave::ItemId ItemId = Orbweave::ItemId::Air;
    uint8_t DecorId = 0;
    int32_t Count = 0;
    uint8_t PotionLvl = 0;
};

}  // namespace Vantor::Cubora
