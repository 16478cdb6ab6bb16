/*
 * Builds item stacks from ItemSet's clones, setting count and enchantment before it returns them
 * or puts them into a backpack.
 */
#include "items/spare/SurvivalBackpackFiller.h"

#include "engine/core/Object.h"
#include "items/Item.h"
#include "player/Backpack.h"
#include "player/IPlayerController.h"

namespace Vantor::Cubora {

std::shared_ptr<Item> SurvivalBackpackFiller::GetItem(ItemId itemId, uint8_t decorId, int stackCount, int potionLevel,
                                                      int enchantLVL, EnchantmentType enchantmentType) const {
    std::shared_ptr<Item> stack = ItemSet::GetItemClone(itemId, decorId, -1, potionLevel);
    Item& item = Engine::Need(stack.get());
    // Zero stands for a full stack, so no caller can ask for an empty one.
    item.SetStackCount(stackCount == 0 ? item.MaxStackCount : stackCount);
    // A level below 1 becomes 1, the default of 0 included.
    if (enchantmentType != EnchantmentType::None)
        item.ItemProperties.Enchantment.Enchantments.push_back({std::max(enchantLVL, 1), enchantmentType});
    return stack;
}

void SurvivalBackpackFiller::AddItems(IPlayerController& player) const {
    constexpr int Strong = 2;
    Backpack& backpack = player.Backpack();
    backpack.AddItem(GetItem(ItemId::Stone, 0));
    // The decor id carries the potion's type.
    backpack.AddItem(GetItem(ItemId::Potion, static_cast<uint8_t>(PotionType::Swiftness), 0, Strong));
}

}  // namespace Vantor::Cubora
