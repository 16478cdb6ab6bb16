#pragma once

#include <memory>
#include <string>
#include <vector>

#include "shared/types/EnchantElement.h"
#include "shared/types/ItemId.h"

namespace Vantor::Orbweave {

class ItemMetaData;

// One stored item stack.
struct ItemData {
    Orbweave::ItemId ItemId = Orbweave::ItemId::Air;
    uint8_t DecorId = 0;
    int32_t BackpackId = 0;  // slot in the backpack, −1 for none
    int32_t StackCount = 0;
    float Durability = 0;
    bool IsBlock = false;
    int32_t Experience = 0;
    int32_t WorkPenalty = 0;
    std::vector<EnchantElement> Enchantments;
    std::string ItemName;  // custom name, empty when none
    int32_t PotionLvl = 0;
    std::shared_ptr<ItemMetaData> MetaData;  // extra data of the item's kind

    static const ItemData Undefined;  // the empty slot
};

}  // namespace Vantor::Orbweave
