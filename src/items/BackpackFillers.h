#pragma once

#include "items/ItemSet.h"
#include "shared/types/BlockInventoryType.h"

namespace Vantor::Cubora {

class IPlayerController;

// The items of each tab of the creative inventory, without groups. They are templates: give players copies.
class CreativeBackpackFiller {
public:
    // Null for None; throws std::out_of_range for what is no tab.
    const ItemSet::Templates* GetCreativeBackpackItems(BlockInventoryType type) const;
};

// Things to start with. A new survival backpack gets none of them by itself.
class SurvivalBackpackFiller {
public:
    // A full stack for a count of 0. Throws for a kind without a template.
    std::shared_ptr<Item> GetItem(ItemId itemId, uint8_t decorId, int stackCount = 0, int potionLevel = 0,
                                  int enchantLVL = 0, EnchantmentType enchantmentType = EnchantmentType::None) const;
    // A stack of stone and a strong potion of swiftness.
    void AddItems(IPlayerController& player) const;
};

}  // namespace Vantor::Cubora
