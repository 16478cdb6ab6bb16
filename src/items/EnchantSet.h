#pragma once
#include <span>
#include <vector>

#include "shared/types/EnchantElement.h"
#include "shared/types/ItemId.h"

namespace Vantor::Cubora {
using namespace Orbweave;

class Item;

// What enchantments there are, and what each item can take. The tables are for any thread; an item that is enchanted
// belongs to the caller meanwhile.
class EnchantSet {
public:
    struct Enchant {
        Orbweave::EnchantmentType EnchantmentType = Orbweave::EnchantmentType::None;
        uint8_t MaxLevel = 0;        // that merging reaches
        uint8_t MultiplyerItem = 0;  // of the anvil's price, per level taken from another item
        uint8_t MultiplayerBook = 0;
        std::span<const ItemId> Applies;  // the kinds that may carry it
        bool CopiesAllowed = false;       // of no enchantment
    };
    enum class ItemType : int32_t {
        Armor = 0,
        Sword = 1,
        Bow = 2,
        Tool = 3,
        FishingRod = 4,
        Anything = 5,
        Crossbow = 6,
        Trident = 7
    };
    struct EnchantmentWeight {
        EnchantSet::ItemType ItemType;
        Orbweave::EnchantmentType EnchantmentType;
        int Weight;  // in the draw of the enchanting table
        bool Treasure;
    };

    // An empty record for None and unknown ones.
    static const Enchant& GetEnchantData(EnchantmentType enchantmentType);
    // Whether the item may get the enchantment beside those in `data`.
    static bool IsCompatible(const Item& item, const std::vector<EnchantElement>& data, EnchantmentType sacrifice);

    // Merges into `data`: equal levels give one more, up to the maximum; else the higher stays. A level that
    // is there is never lowered.
    static void AddEnchant(const Item& target, std::vector<EnchantElement>& data, EnchantmentType sacrificeEnchantment,
                           int level);
    static std::vector<EnchantElement>& EnchantItem(Item& target, const Item& sacrifice);
    static std::vector<EnchantElement>& EnchantItem(Item& target, EnchantmentType enchantment, int level);

    // -1 for what can't be enchanted.
    static int GetEnchantability(const Item& item);
    static ItemType GetItemType(const Item& item);
    static std::vector<EnchantmentWeight> GetEnchantmentWeight(const Item& item, bool includeTreasure);
    // Each at its highest level for this modified enchantment level.
    static std::vector<EnchantElement> GetPosibleEnchants(const Item& item, int mol, bool treasure);

    // As the enchanting table does at this level.
    static void SetEnchants(Item& item, int level, bool treasure);
    // One, and a low one.
    static void SetRandomEnchant(Item& item);

    // What the enchanting table takes to enchant, and to pay with.
    static bool IsEnchantmentSource(const Item& item);
    static bool IsEnchantmentFuel(const Item& item);
};

}  // namespace Vantor::Cubora
