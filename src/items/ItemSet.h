#pragma once

#include <memory>

#include "shared/types/EnchantmentType.h"
#include "shared/types/ItemId.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class Item;

// The catalogue: one shared template for every kind and variant of item. Only read templates; change copies.
class ItemSet {
public:
    // Null, with a line in the log, for what the catalogue doesn't know.
    static std::shared_ptr<const Item> GetItem(ItemId itemId, uint8_t decorId, int potionLvl = 0,
                                               EnchantmentType enchantmentType = EnchantmentType::None,
                                               int enchantmentLvl = 0);
    // A new stack of `count` items, at least 1 and no more than fit; -1 takes the template's count.
    static std::shared_ptr<Item> GetItemClone(ItemId itemId, uint8_t decorId, int count = -1, int potionLvl = 0,
                                              EnchantmentType enchantmentType = EnchantmentType::None,
                                              int enchantmentLvl = 0, int maxStackCount = -1);
};

}  // namespace Vantor::Cubora
