#pragma once

namespace Vantor::Cubora {

class Item;

// What enchantments there are, and what each item can take.
class EnchantSet {
public:
    // Rolls enchantments that fit the item at this level.
    static void SetEnchants(Item& item, int level, bool treasure);
};

}  // namespace Vantor::Cubora
