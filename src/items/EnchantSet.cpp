/*
 * Decides which enchantments an item may carry, merges them from other items, and draws them by
 * chance as an enchanting table does. Constant tables hold the facts: which kinds take an
 * enchantment, which ones exclude each other, how much each weighs in the draw and at which levels
 * it is offered. SetEnchants leads the draw: GetEnchantability, then DrawModifiedLevel, then in
 * each round GetPosibleEnchants for the candidates and DrawByWeight for one of them. What is drawn
 * or merged ends in AddEnchant, which asks IsCompatible before it adds a new type. Results are
 * kept in the item's own list.
 */
#include "items/EnchantSet.h"

#include <algorithm>
#include <optional>

#include "frame/RandomManager.h"
#include "items/Item.h"

namespace Vantor::Cubora {

namespace {

using enum ItemId;
using Type = EnchantmentType;
using For = EnchantSet::ItemType;

// clang-format off
constexpr ItemId AllArmour[] = {Leather_Cap, Leather_Tunic, Leather_Pants, Leather_Boots, Golden_Helmet, Golden_Chestplate, Golden_Leggings,
                                Golden_Boots, Iron_Helmet, Iron_Chestplate, Iron_Leggings, Iron_Boots, Diamond_Helmet, Diamond_Chestplate,
                                Diamond_Leggings, Diamond_Boots, Enchanted_Book, Book};
// IsCompatible refuses an item whose kind isn't in the enchantment's list. A new list needs both
// Enchanted_Book and Book if books are to carry the enchantment too.
constexpr ItemId Boots[] = {Leather_Boots, Golden_Boots, Iron_Boots, Diamond_Boots, Enchanted_Book, Book};
constexpr ItemId Helmets[] = {Leather_Cap, Golden_Helmet, Iron_Helmet, Diamond_Helmet, Enchanted_Book, Book};
// An axe without a WeaponType counts as a tool in GetItemType, so the draw doesn't offer it the
// sword rows; it gets these enchantments by merging.
constexpr ItemId SwordsAndAxes[] = {Wooden_Sword, Wooden_Axe, Stone_Sword, Stone_Axe, Iron_Sword, Iron_Axe, Golden_Sword, Golden_Axe,
                                    Diamond_Sword, Diamon_Axe, Enchanted_Book, Book};
constexpr ItemId Swords[] = {Wooden_Sword, Stone_Sword, Iron_Sword, Golden_Sword, Diamond_Sword, Enchanted_Book, Book};
// Shears must stay last, because DiggingTools cuts them off by count.
constexpr ItemId DiggingToolsAndShears[] = {Wooden_Pickaxe, Wooden_Shovel, Wooden_Axe, Stone_Pickaxe, Stone_Shovel, Stone_Axe, Iron_Pickaxe,
                                            Iron_Shovel, Iron_Axe, Golden_Pickaxe, Golden_Shovel, Golden_Axe, Diamon_Pickaxe, Diamond_Shovel,
                                            Diamon_Axe, Enchanted_Book, Book, Shears};
// 15 tools and the two books make 17. A kind put in before Shears has to raise this number too, or
// Book drops out.
constexpr std::span<const ItemId> DiggingTools = std::span(DiggingToolsAndShears).first(17);
// Crossbow isn't among these, so IsCompatible refuses it Unbreaking and Mending although their
// rows are offered to every item type. Shield must stay last for the cut below.
constexpr ItemId Durable[] = {Wooden_Sword, Wooden_Hoe, Wooden_Pickaxe, Wooden_Shovel, Wooden_Axe, Stone_Sword, Stone_Hoe, Stone_Pickaxe,
                              Stone_Shovel, Stone_Axe, Iron_Sword, Iron_Hoe, Iron_Pickaxe, Iron_Shovel, Iron_Axe, Golden_Sword, Golden_Hoe,
                              Golden_Pickaxe, Golden_Shovel, Golden_Axe, Diamond_Sword, Diamond_Hoe, Diamon_Pickaxe, Diamond_Shovel, Diamon_Axe,
                              Leather_Cap, Leather_Tunic, Leather_Pants, Leather_Boots, Golden_Helmet, Golden_Chestplate, Golden_Leggings,
                              Golden_Boots, Iron_Helmet, Iron_Chestplate, Iron_Leggings, Iron_Boots, Diamond_Helmet, Diamond_Chestplate,
                              Diamond_Leggings, Diamond_Boots, ItemId::Bow, Shears, Flint_and_Steel, Enchanted_Book, Book, Fishing_Rod,
                              ItemId::Trident, Shield};
// The list has 49 kinds, and only the Shield at its end is left out.
constexpr std::span<const ItemId> DurableWithoutShield = std::span(Durable).first(48);
constexpr ItemId Bows[] = {ItemId::Bow, Enchanted_Book, Book};
constexpr ItemId Rods[] = {Fishing_Rod, Enchanted_Book, Book};
// Neither this list nor Crossbows names a book. A Book passes the item test for these rows in
// GetPosibleEnchants, but IsCompatible then drops them.
constexpr ItemId Tridents[] = {ItemId::Trident};
constexpr ItemId Crossbows[] = {ItemId::Crossbow};

// In the order of their numbers.
constexpr EnchantSet::Enchant Enchants[] = {
    {},
    {Type::Protection, 4, 1, 1, AllArmour},
    {Type::FireProtection, 4, 2, 1, AllArmour},
    {Type::FeatherFalling, 4, 2, 1, Boots},
    {Type::BlastProtection, 4, 4, 2, AllArmour},
    {Type::ProjectileProtection, 4, 2, 1, AllArmour},
    {Type::Respiration, 3, 4, 2, Helmets},
    {Type::AquaAffinity, 1, 4, 2, Helmets},
    {Type::Thorns, 3, 8, 4, AllArmour},
    {Type::DepthStrider, 3, 4, 2, Boots},
    {Type::FrostWalker, 2, 4, 2, Boots},
    {Type::BindingCurse, 1, 8, 4, AllArmour},
    {Type::Sharpness, 5, 1, 1, SwordsAndAxes},
    {Type::Smite, 5, 2, 1, SwordsAndAxes},
    {Type::BaneOfArthropods, 5, 2, 1, SwordsAndAxes},
    {Type::Knockback, 2, 2, 1, Swords},
    {Type::FireAspect, 2, 4, 2, Swords},
    {Type::Looting, 3, 4, 2, Swords},
    {Type::Efficiency, 5, 1, 1, DiggingToolsAndShears},
    {Type::SilkTouch, 1, 8, 4, DiggingToolsAndShears},
    {Type::Unbreaking, 3, 2, 1, Durable},
    {Type::Fortune, 3, 4, 2, DiggingTools},
    {Type::Power, 5, 1, 1, Bows},
    {Type::Punch, 2, 4, 2, Bows},
    {Type::Flame, 1, 4, 2, Bows},
    {Type::Infinity, 1, 8, 4, Bows},
    {Type::LuckOfTheSea, 3, 4, 2, Rods},
    {Type::Lure, 3, 4, 2, Rods},
    {Type::Mending, 1, 4, 2, Durable},
    {Type::VanishingCurse, 1, 8, 4, DurableWithoutShield},
    {Type::Loyalty, 3, 1, 1, Tridents},
    {Type::Impaler, 3, 1, 1, Tridents},
    {Type::Riptide, 3, 1, 1, Tridents},
    {Type::Channeling, 3, 1, 1, Tridents},
    {Type::QuickCharge, 3, 1, 1, Crossbows},
    {Type::Multishot, 1, 1, 1, Crossbows},
    {Type::Piercing, 4, 1, 1, Crossbows},
};

// Loyalty and Channeling stand in separate pairs with Riptide, so that the two can go together
// while Riptide excludes both; one group of three would forbid that. Unlike the constexpr tables,
// these vectors are filled at start-up, so IsCompatible must not be called while another source
// file's globals are still being initialised.
const std::vector<Type> IncompatibleSet[] = {
    {Type::Sharpness, Type::Smite, Type::BaneOfArthropods},
    {Type::Fortune, Type::SilkTouch},
    {Type::Protection, Type::FireProtection, Type::ProjectileProtection, Type::BlastProtection},
    {Type::DepthStrider, Type::FrostWalker},
    {Type::Riptide, Type::Loyalty},
    {Type::Riptide, Type::Channeling},
    {Type::Multishot, Type::Piercing},
};

// Weights count only against those of the other candidates and need no fixed sum. If just
// Sharpness (10) and Unbreaking (5) are possible, Sharpness comes with 10 / 15. Each type has one
// row, which WeightOf relies on.
constexpr EnchantSet::EnchantmentWeight Weights[] = {
    {For::Armor, Type::Protection, 10, false},
    {For::Armor, Type::FeatherFalling, 5, false},
    {For::Armor, Type::FireProtection, 5, false},
    {For::Armor, Type::ProjectileProtection, 5, false},
    {For::Armor, Type::AquaAffinity, 2, false},
    {For::Armor, Type::BlastProtection, 2, false},
    {For::Armor, Type::Respiration, 2, false},
    {For::Armor, Type::DepthStrider, 2, false},
    {For::Armor, Type::FrostWalker, 2, true},
    {For::Armor, Type::Thorns, 1, false},
    {For::Armor, Type::BindingCurse, 1, true},
    {For::Sword, Type::Sharpness, 10, false},
    {For::Sword, Type::BaneOfArthropods, 5, false},
    {For::Sword, Type::Knockback, 5, false},
    {For::Sword, Type::Smite, 5, false},
    {For::Sword, Type::FireAspect, 2, false},
    {For::Sword, Type::Looting, 2, false},
    {For::Tool, Type::Efficiency, 10, false},
    {For::Tool, Type::Fortune, 2, false},
    {For::Tool, Type::SilkTouch, 1, false},
    {For::Bow, Type::Power, 10, false},
    {For::Bow, Type::Flame, 5, false},
    {For::Bow, Type::Punch, 2, false},
    {For::Bow, Type::Infinity, 1, false},
    {For::FishingRod, Type::LuckOfTheSea, 2, false},
    {For::FishingRod, Type::Lure, 2, false},
    {For::Anything, Type::Mending, 2, true},
    {For::Anything, Type::VanishingCurse, 1, true},
    {For::Anything, Type::Unbreaking, 5, false},
    {For::Crossbow, Type::QuickCharge, 10, false},
    {For::Crossbow, Type::Multishot, 3, false},
    {For::Crossbow, Type::Piercing, 30, false},
    {For::Trident, Type::Loyalty, 5, false},
    {For::Trident, Type::Impaler, 2, false},
    {For::Trident, Type::Riptide, 2, false},
    {For::Trident, Type::Channeling, 1, false},
};

// The modified enchantment levels at which each level is offered: the first level's window, moved on by `step` a level.
struct LevelRow {
    For item;
    Type type;
    // Level n, counted from 0, is offered from min + n * step up to max + n * step, both ends
    // included. Protection with 1, 21 and 11 gives 1 to 21, 12 to 32, 23 to 43 and 34 to 54.
    int levels, min, max, step;
};
// With a step of 0 all levels share one window, so the highest is found at once: QuickCharge comes
// at level 3 anywhere from 1 to 100. No window starts below 1, and the loop in SetEnchants needs
// this to end.
constexpr LevelRow Levels[] = {
    {For::Armor, Type::Protection, 4, 1, 21, 11},
    {For::Armor, Type::FireProtection, 4, 10, 22, 8},
    {For::Armor, Type::FeatherFalling, 4, 5, 15, 6},
    {For::Armor, Type::BlastProtection, 4, 5, 17, 8},
    {For::Armor, Type::ProjectileProtection, 4, 3, 18, 6},
    {For::Armor, Type::Respiration, 3, 10, 40, 10},
    {For::Armor, Type::AquaAffinity, 1, 1, 41, 0},
    {For::Armor, Type::Thorns, 3, 10, 60, 20},
    {For::Armor, Type::DepthStrider, 3, 10, 25, 10},
    {For::Armor, Type::FrostWalker, 2, 10, 25, 10},
    {For::Armor, Type::BindingCurse, 1, 25, 50, 0},
    {For::Sword, Type::Sharpness, 5, 1, 21, 11},
    {For::Sword, Type::Smite, 5, 5, 25, 8},
    {For::Sword, Type::BaneOfArthropods, 5, 5, 25, 8},
    {For::Sword, Type::Knockback, 2, 5, 55, 20},
    {For::Sword, Type::FireAspect, 2, 10, 60, 20},
    {For::Sword, Type::Looting, 3, 15, 65, 9},
    {For::Bow, Type::Power, 5, 1, 16, 10},
    {For::Bow, Type::Punch, 2, 12, 37, 20},
    {For::Bow, Type::Flame, 1, 20, 50, 0},
    {For::Bow, Type::Infinity, 1, 20, 50, 0},
    {For::Crossbow, Type::QuickCharge, 3, 1, 100, 0},
    {For::Crossbow, Type::Multishot, 1, 1, 100, 0},
    {For::Crossbow, Type::Piercing, 4, 1, 100, 0},
    {For::Tool, Type::Efficiency, 5, 1, 51, 10},
    {For::Tool, Type::SilkTouch, 1, 15, 65, 0},
    {For::Tool, Type::Fortune, 3, 15, 65, 9},
    {For::FishingRod, Type::LuckOfTheSea, 3, 15, 65, 9},
    {For::FishingRod, Type::Lure, 3, 15, 65, 9},
    {For::Anything, Type::Unbreaking, 3, 5, 55, 8},
    {For::Anything, Type::Mending, 1, 25, 75, 0},
    {For::Anything, Type::VanishingCurse, 1, 25, 80, 0},
    {For::Trident, Type::Loyalty, 3, 1, 100, 0},
    {For::Trident, Type::Impaler, 5, 1, 100, 0},
    {For::Trident, Type::Riptide, 3, 1, 100, 0},
    {For::Trident, Type::Channeling, 1, 1, 100, 0},
};
// clang-format on

template <class List, class Value>
bool Holds(const List& list, const Value& value) {
    // std::begin and std::end let this take arrays, spans and vectors alike. An empty list holds
    // nothing, which is how the empty record of None fits no item.
    return std::find(std::begin(list), std::end(list), value) != std::end(list);
}

// A reference into the item and no copy: iterators over it go stale when AddEnchant adds or
// erases, so copy the list before changing it in a loop.
const std::vector<EnchantElement>& Carried(const Item& item) {
    return item.ItemProperties.Enchantment.Enchantments;
}

// 0 for one that isn't among them.
int WeightOf(EnchantmentType type, const std::vector<EnchantSet::EnchantmentWeight>& weights) {
    // Rows that GetEnchantmentWeight left out, such as treasures, give 0 here too. The callers use
    // this as the test for whether a type is allowed.
    auto row = std::ranges::find(weights, type, &EnchantSet::EnchantmentWeight::EnchantmentType);
    return row == weights.end() ? 0 : row->Weight;
}

// The level that is asked for, raised by how well the item takes enchantments, and up to 15 % more or less.
int DrawModifiedLevel(int enchantmentLevel, int enchantability) {
    // For level 30 and an enchantability of 14, 14 / 4 + 1 is 4, so each of the next two draws
    // adds 0 to 3 and the level lands between 31 and 37.
    int level = enchantmentLevel + 1;
    level += RandomManager::Next(enchantability / 4 + 1);
    level += RandomManager::Next(enchantability / 4 + 1);
    // Two draws make a middling result likelier than an extreme one. Their sum less 1 lies between
    // -1 and 1, so the factor runs from 0.85 to 1.15.
    float first = RandomManager::NextFloat(), second = RandomManager::NextFloat();
    // At least 1, since no row is offered below that.
    return std::max(Engine::RoundToInt(static_cast<float>(level) * (1 + 0.15f * (first + second - 1))), 1);
}

std::optional<EnchantElement> DrawByWeight(const std::vector<EnchantElement>& candidates,
                                           const std::vector<EnchantSet::EnchantmentWeight>& weights) {
    // Only the candidates count, so the probabilities below add up to 1 however many rows are
    // missing.
    int sum = 0;
    for (const EnchantElement& candidate : candidates) sum += WeightOf(candidate.EnchantmentType, weights);
    // Each candidate takes its share off the draw until one covers the rest. With weights 10, 5
    // and 5 and a draw of 0.6, the first share of 0.5 is too small, 0.1 remains, and the second
    // share of 0.25 covers it.
    float draw = RandomManager::NextFloat();
    for (const EnchantElement& candidate : candidates) {
        int weight = WeightOf(candidate.EnchantmentType, weights);
        // If no candidate has a weight, the sum is 0, and this also keeps it from being divided
        // by.
        if (weight == 0) continue;
        float probability = static_cast<float>(weight) / static_cast<float>(sum);
        if (probability > draw) return candidate;
        draw -= probability;
    }
    // Reached for an empty list, for one without weights, and when rounding leaves a rest that no
    // share covers.
    return std::nullopt;
}

}  // namespace

const EnchantSet::Enchant& EnchantSet::GetEnchantData(EnchantmentType enchantmentType) {
    // The enum's number is the row's index, so a row out of place would give every later type the
    // wrong data. A negative number turns into a huge index and ends at row 0 like any unknown
    // one.
    auto index = static_cast<size_t>(enchantmentType);
    return Enchants[index < std::size(Enchants) ? index : 0];
}

bool EnchantSet::IsCompatible(const Item& item, const std::vector<EnchantElement>& data, EnchantmentType sacrifice) {
    // Comes first, as nothing else matters for the wrong kind of item.
    if (!Holds(GetEnchantData(sacrifice).Applies, item.ItemId)) return false;
    // The groups of all that it carries make one pool.
    std::vector<EnchantmentType> pool;
    // The pool comes from what the item carries, the conflict is looked for in `data`; the two may
    // be the same list, as they are in EnchantItem.
    for (const EnchantElement& carried : Carried(item)) {
        for (const auto& group : IncompatibleSet) {
            if (Holds(group, carried.EnchantmentType)) pool.insert(pool.end(), group.begin(), group.end());
        }
    }
    // For a sword with Sharpness the pool is Sharpness, Smite and BaneOfArthropods. Looting isn't
    // in it and is allowed at once.
    if (!Holds(pool, sacrifice)) return true;
    // Smite is in that pool and meets Sharpness in `data`, so it is refused. Sharpness itself is
    // let through, because a type doesn't conflict with its own kind.
    return std::none_of(data.begin(), data.end(), [&](const EnchantElement& other) {
        return other.EnchantmentType != sacrifice && Holds(pool, other.EnchantmentType);
    });
}

void EnchantSet::AddEnchant(const Item& target, std::vector<EnchantElement>& data, EnchantmentType type, int level) {
    // A type that is there already is merged without asking IsCompatible again. Only a new one is
    // checked, and it goes in at the level given, without a limit.
    auto present =
        std::find_if(data.begin(), data.end(), [&](const EnchantElement& e) { return e.EnchantmentType == type; });
    if (present == data.end() || GetEnchantData(type).CopiesAllowed) {
        if (IsCompatible(target, data, type)) data.push_back({level, type});
        return;
    }
    // Must be read before the erase, which makes `present` invalid.
    int old = present->Level;
    data.erase(present);
    int merged = level == old ? old + 1 : level;
    // A level already above the maximum stays, and the bounds of the clamp below keep their order,
    // which std::clamp requires.
    int maximum = std::max<int>(old, GetEnchantData(type).MaxLevel);
    // With a maximum of 5, 3 and 3 give 4, 3 and 2 stay 3, and 5 and 5 stay 5. The merged one
    // moves to the end of the list.
    data.push_back({std::clamp(merged, old, maximum), type});
}

std::vector<EnchantElement>& EnchantSet::EnchantItem(Item& target, const Item& sacrifice) {
    auto& data = target.ItemProperties.Enchantment.Enchantments;
    // Walks over a copy, because the list would change under the loop if an item were merged with
    // itself. Each addition is checked against those before it, so of two that exclude each other
    // the first wins.
    for (const EnchantElement& added : std::vector(Carried(sacrifice)))
        AddEnchant(target, data, added.EnchantmentType, added.Level);
    return data;
}

std::vector<EnchantElement>& EnchantSet::EnchantItem(Item& target, EnchantmentType enchantment, int level) {
    auto& data = target.ItemProperties.Enchantment.Enchantments;
    AddEnchant(target, data, enchantment, level);
    return data;
}

int EnchantSet::GetEnchantability(const Item& item) {
    const ItemProperties& properties = item.ItemProperties;
    // The special kinds come before the general tests: a bow is a weapon but no sword, and would
    // end at -1 below.
    if (item.ItemId == Book) return 1;
    if (item.ItemId == ItemId::Bow || item.ItemId == Fishing_Rod || item.ItemId == ItemId::Crossbow ||
        item.ItemId == ItemId::Trident)
        return 15;
    if (properties.Armor.ArmorType != ArmorType::None) {
        // Must come before the materials, since the catalogue's shield is Iron and would get 9.
        if (properties.Armor.ArmorType == ArmorType::Shield) return 10;
        switch (properties.ItemMaterial()) {
            case ItemMaterial::Iron: return 9;
            case ItemMaterial::Dimond: return 10;
            case ItemMaterial::Golden: return 25;
            case ItemMaterial::Leather: return 15;
            default: return -1;
        }
    }
    constexpr ToolType Tools[] = {ToolType::Axe, ToolType::Hoe, ToolType::Pickaxe, ToolType::Shovel};
    // Shears and flint and steel leave here with -1, so SetEnchants does nothing to them.
    if (properties.Weapon.WeaponType != WeaponType::Sword && !Holds(Tools, properties.Tool.ToolType)) return -1;
    switch (properties.ItemMaterial()) {
        case ItemMaterial::Wooden: return 15;
        case ItemMaterial::Stone: return 5;
        case ItemMaterial::Iron: return 14;
        case ItemMaterial::Dimond: return 10;
        case ItemMaterial::Golden: return 22;
        default: return -1;
    }
}

EnchantSet::ItemType EnchantSet::GetItemType(const Item& item) {
    // These four are told by their ids first, since their properties would make a rod a tool and
    // the other three swords. The order of the tests below decides for an item that has more than
    // one type.
    if (item.ItemId == Fishing_Rod) return For::FishingRod;
    if (item.ItemId == ItemId::Bow) return For::Bow;
    if (item.ItemId == ItemId::Crossbow) return For::Crossbow;
    if (item.ItemId == ItemId::Trident) return For::Trident;
    if (item.ItemProperties.Armor.ArmorType != ArmorType::None) return For::Armor;
    if (item.ItemProperties.Weapon.WeaponType != WeaponType::None) return For::Sword;
    return item.ItemProperties.Tool.ToolType != ToolType::None ? For::Tool : For::Anything;
}

std::vector<EnchantSet::EnchantmentWeight> EnchantSet::GetEnchantmentWeight(const Item& item, bool includeTreasure) {
    std::vector<EnchantmentWeight> weights;
    ItemType type = GetItemType(item);
    for (const EnchantmentWeight& row : Weights) {
        // A Book takes the rows of every item type.
        bool fits = row.ItemType == For::Anything || row.ItemType == type || item.ItemId == Book;
        if (fits && (includeTreasure || !row.Treasure)) weights.push_back(row);
    }
    return weights;
}

std::vector<EnchantElement> EnchantSet::GetPosibleEnchants(const Item& item, int mol, bool treasure) {
    auto weights = GetEnchantmentWeight(item, treasure);
    ItemType type = GetItemType(item);
    std::vector<EnchantElement> possible;
    for (const LevelRow& row : Levels) {
        bool fits = row.item == type || row.item == For::Anything || item.ItemId == Book;
        // A type without a weight is one that the item type or the treasure flag rules out. What
        // the item carries already can be possible again.
        if (!fits || WeightOf(row.type, weights) == 0 || !IsCompatible(item, Carried(item), row.type)) continue;
        int highest = 0;
        for (int level = 0; level < row.levels; level++) {
            // Windows overlap, and a later hit replaces an earlier one: at 20, Protection fits
            // both 1 to 21 and 12 to 32 and comes at level 2.
            if (row.min + level * row.step <= mol && mol <= row.max + level * row.step) highest = level + 1;
        }
        if (highest) possible.push_back({highest, row.type});
    }
    return possible;
}

void EnchantSet::SetEnchants(Item& item, int enchantmentLevel, bool treasure) {
    int enchantability = GetEnchantability(item);
    if (enchantability < 0) return;
    // Treasures never come out of the draw.
    const auto weights = GetEnchantmentWeight(item, false);
    // Each round works with half the level, say 30, 15, 7, 3, 1. At 0 nothing is possible, so the
    // loop ends there at the latest.
    for (int modified = DrawModifiedLevel(enchantmentLevel, enchantability);; modified /= 2) {
        auto chosen = DrawByWeight(GetPosibleEnchants(item, modified, treasure), weights);
        if (!chosen) return;
        // Written before the next round, so that its candidates are checked against this one.
        EnchantItem(item, chosen->EnchantmentType, chosen->Level);
        // At 30 the chance of another round is 31 / 50, at 15 it is 16 / 50; from 49 on it is
        // certain.
        bool goesOn = RandomManager::NextFloat() <= static_cast<float>(modified + 1) / 50;
        if (!goesOn || item.ItemId == Book) return;
    }
}

void EnchantSet::SetRandomEnchant(Item& item) {
    // At 1 just the rows whose window starts there are possible, such as Protection, Sharpness or
    // Efficiency. A fishing rod has none and stays as it is.
    auto possible = GetPosibleEnchants(item, 1, false);
    if (possible.empty()) return;
    // All that are possible have the same chance here; Weights isn't used.
    EnchantmentType type =
        possible[static_cast<size_t>(RandomManager::Next(static_cast<int>(possible.size())))].EnchantmentType;
    int level = RandomManager::Next(1, GetEnchantData(type).MaxLevel);
    if (IsCompatible(item, Carried(item), type)) EnchantItem(item, type, level);
}

bool EnchantSet::IsEnchantmentSource(const Item& item) {
    // The shield passes as armour, while a hoe isn't among the tools.
    constexpr ItemId Kinds[] = {Fishing_Rod, ItemId::Bow, Book, ItemId::Crossbow};
    constexpr ToolType Tools[] = {ToolType::Axe, ToolType::Pickaxe, ToolType::Shovel};
    const ItemProperties& properties = item.ItemProperties;
    WeaponType weapon = properties.Weapon.WeaponType;
    return Holds(Kinds, item.ItemId) || properties.Armor.ArmorType != ArmorType::None || weapon == WeaponType::Sword ||
           weapon == WeaponType::Trident || Holds(Tools, properties.Tool.ToolType);
}

bool EnchantSet::IsEnchantmentFuel(const Item& item) {
    // Only this decor of the dye pays; how many there are is for the caller to check.
    return item.ItemId == Dye && item.DecorId == 4;
}

}  // namespace Vantor::Cubora
