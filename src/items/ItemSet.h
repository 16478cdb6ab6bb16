#pragma once

#include <memory>
#include <vector>

#include "shared/types/EnchantmentType.h"
#include "shared/types/ItemId.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class Item;

// The catalogue: one shared template for every kind and variant of item. Built at its first use, then only read, on any
// thread. Change copies, never templates.
class ItemSet {
public:
    using Template = std::shared_ptr<const Item>;

    // The lowest potion decor that has an effect.
    static constexpr int MINIMAL_POTION_DECOR_FOR_USE = 5;

    // Null, with a line in the log, for an unknown kind. Throws std::out_of_range for a variant that its kind hasn't.
    static Template GetItem(ItemId itemId, uint8_t decorId, int potionLvl = 0,
                            EnchantmentType enchantmentType = EnchantmentType::None, int enchantmentLvl = 0);
    // A new stack of `count` items, at least 1 and no more than fit; -1 takes the template's count. Null where there is
    // no template.
    static std::shared_ptr<Item> GetItemClone(ItemId itemId, uint8_t decorId, int count = -1, int potionLvl = 0,
                                              EnchantmentType enchantmentType = EnchantmentType::None,
                                              int enchantmentLvl = 0, int maxStackCount = -1);
    static std::shared_ptr<Item> GetXpOrbItem(int exp);

    // The lists of the creative inventory, in their order.
    static const std::vector<Template>& GetFoodItems();
    static const std::vector<Template>& GetEquipmentItems();
    static const std::vector<Template>& GetDecorationItems();
    static const std::vector<Template>& GetBlocksItems();
    static const std::vector<Template>& GetOtherItems();
    static const std::vector<Template>& GetMechanismsItems();

    // The player's own pieces of furniture and those of shared worlds; none outside of a world.
    static std::vector<Template> GetFurnitureItems();
    static std::vector<Template> GetSharedFurnitureItems();
};

}  // namespace Vantor::Cubora
