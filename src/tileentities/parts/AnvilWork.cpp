/*
 * Works out what an anvil makes of a target, an optional sacrifice and an optional name; the
 * changes go to a clone of the target. Plan lets the sacrifice decide the way: Combine for gear
 * and enchanted books, RepairWithMaterial for the rest. Either fills in result, cost and actions,
 * or returns false when it achieves nothing, which ends the plan. A rename comes last, on top of
 * that result.
 */
#include "tileentities/parts/AnvilWork.h"

#include <algorithm>
#include <cmath>

#include "items/EnchantSet.h"
#include "items/Item.h"

namespace Vantor::Cubora {

namespace {

// Shares of durability: a quarter of the maximum for a piece of material, and 12 % of what the
// target has left for combining.
constexpr float RepairPerMaterial = 0.25f, CombiningBonus = 0.12f;
constexpr int CostOfCombinedRepair = 2;

constexpr std::pair<ItemMaterial, ItemId> RawMaterials[] = {
    {ItemMaterial::Wooden, ItemId::Wooden_Planks}, {ItemMaterial::Stone, ItemId::Cobblestone},
    {ItemMaterial::Iron, ItemId::Iron_Ingot},      {ItemMaterial::Dimond, ItemId::Diamond},
    {ItemMaterial::Golden, ItemId::Gold_Ingot},    {ItemMaterial::Leather, ItemId::Leather},
};

// Looks for the exact pair: iron gear takes iron ingots, and a material without a row can't be
// repaired this way.
bool IsSameMaterial(const Item& target, const Item& sacrifice) {
    return std::ranges::count(RawMaterials, std::pair(target.ItemProperties.ItemMaterial(), sacrifice.ItemId)) > 0;
}

bool IsCombinable(const Item& item) {
    const ItemProperties& properties = item.ItemProperties;
    return properties.Armor.ArmorType != ArmorType::None || properties.Tool.ToolType != ToolType::None ||
           properties.Weapon.WeaponType != WeaponType::None || item.ItemId == ItemId::Enchanted_Book;
}

bool IsWorn(const Item& item) {
    return item.ItemProperties.Durability() < item.ItemProperties.MaxDurability();
}

void Mend(Item& item, float durability) {
    item.ItemProperties.SetDurability(std::min(durability, item.ItemProperties.MaxDurability()));
}

// Needs the result after merging, as a compatible enchantment costs its multiplier times the
// merged level: a multiplier of 2 at level 3 costs 6. An incompatible one still costs 1.
int CostOfEnchantments(const Item& target, const Item& sacrifice, const Item& result) {
    int cost = 0;
    for (const EnchantElement& offered : sacrifice.ItemProperties.Enchantment.Enchantments) {
        const EnchantmentType type = offered.EnchantmentType;
        if (EnchantSet::IsCompatible(target, target.ItemProperties.Enchantment.Enchantments, type))
            cost += EnchantSet::GetEnchantData(type).MultiplyerItem * result.ItemProperties.Enchantment.LevelOf(type);
        else
            cost++;
    }
    return cost;
}

bool Combine(AnvilWork& work, const Item& target, const Item& sacrifice) {
    const bool isBook = sacrifice.ItemId == ItemId::Enchanted_Book, isAlike = sacrifice.ItemId == target.ItemId;
    if (!isBook && !isAlike) return false;

    Item& result = *work.Result;
    const EnchantProperties &own = target.ItemProperties.Enchantment, &offered = sacrifice.ItemProperties.Enchantment;
    const std::vector<EnchantElement>& merged = EnchantSet::EnchantItem(result, sacrifice);
    const float durability = target.ItemProperties.Durability();
    if (isAlike) {
        // A target with 100 left and a sacrifice with 50 give 100 + 50 + 12 = 162, capped at the
        // maximum.
        Mend(result, durability + sacrifice.ItemProperties.Durability() + CombiningBonus * durability);
        work.Actions.push_back(ItemActionType::Repair);
    }
    if (merged.size() == own.Enchantments.size() + offered.Enchantments.size())
        work.Actions.push_back(isBook ? ItemActionType::Enchant : ItemActionType::Enchant_Combine);

    work.Cost = (IsWorn(target) ? CostOfCombinedRepair : 0) + CostOfEnchantments(target, sacrifice, result) +
                own.WorkPenalty + offered.WorkPenalty;
    // The higher penalty counts: 1 and 3 give 2 * 3 + 1 = 7, which makes the next work dearer.
    result.ItemProperties.Enchantment.WorkPenalty = 2 * std::max(own.WorkPenalty, offered.WorkPenalty) + 1;
    // False when the enchantments are the same and the durability hasn't risen, as with two plain
    // swords without wear.
    return !own.IsSame(merged) || result.ItemProperties.Durability() > durability;
}

bool RepairWithMaterial(AnvilWork& work, const Item& target, const Item& material) {
    if (!IsSameMaterial(target, material) || !IsWorn(target)) return false;
    const ItemProperties& worn = target.ItemProperties;
    const float perPiece = RepairPerMaterial * worn.MaxDurability();
    // With 100 of 250 left, a piece mends 62.5 and 150 are missing, so 2.4 rounds up to 3 pieces.
    // Of five pieces 3 are used; two are both used and reach 225.
    const int needed = static_cast<int>(std::ceil((worn.MaxDurability() - worn.Durability()) / perPiece));
    Mend(*work.Result, worn.Durability() + perPiece * static_cast<float>(material.StackCount()));
    work.MaterialUsed = std::min(needed, material.StackCount());
    work.Cost = work.MaterialUsed + worn.Enchantment.WorkPenalty;
    work.Result->ItemProperties.Enchantment.WorkPenalty = 2 * worn.Enchantment.WorkPenalty + 1;
    work.Actions.push_back(ItemActionType::Repair);
    return true;
}

}  // namespace

std::optional<AnvilWork> AnvilWork::Plan(const Item& target, const Item* sacrifice,
                                         const std::optional<std::string>& newName) {
    AnvilWork work{.Result = target.Clone()};
    if (!sacrifice && !newName) return {};
    // A sacrifice without effect cancels the whole plan, even when there is a new name.
    if (sacrifice && !(IsCombinable(*sacrifice) ? Combine : RepairWithMaterial)(work, target, *sacrifice)) return {};
    if (!newName) return work;

    int32_t& penalty = work.Result->ItemProperties.Enchantment.WorkPenalty;
    // A rename alone costs twice the penalty, so 6 for a penalty of 3, and at least 1; after a
    // sacrifice it adds 1.
    work.Cost += sacrifice ? 1 : std::max(2 * penalty, 1);
    penalty++;
    work.Result->ItemName = *newName;
    work.Actions.push_back(ItemActionType::Rename);
    return work;
}

}  // namespace Vantor::Cubora
