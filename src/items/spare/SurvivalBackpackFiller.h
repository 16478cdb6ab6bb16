#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include "items/ItemSet.h"

namespace Vantor::Cubora {

class IPlayerController;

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
