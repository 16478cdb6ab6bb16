/*
 * Supplies the goods, stacks and distributor numbers that a game runs on. A new GameRules gets its
 * Goods from DefaultGoods and its Snowballs from Stack through default member initialisers, so
 * each object has lists of its own that can be changed alone. SetTier copies one row of a constant
 * table into a distributor, which then carries its numbers itself.
 */
#include "support/GameRules.h"

#include <algorithm>
#include <iterator>

namespace Vantor::Cubora {

namespace {

constexpr uint8_t AnyTeamsColour = 0, HealingPotion = 9;

struct Tier {
    uint8_t StackCount, DropInterval, UpgradeCost;
};

// Tiers is indexed by tier number, 0 to 3. In the table below the last tier has an UpgradeCost of
// 0, as no row follows it.
struct Resource {
    EntityId Distributor;
    ItemId Item;
    Tier Tiers[4];  // the first stands still
};

constexpr Resource Resources[] = {
    {EntityId::DistributorIron, ItemId::Iron_Ingot, {{0, 0, 10}, {1, 2, 20}, {2, 2, 40}, {4, 2, 0}}},
    {EntityId::DistributorGold, ItemId::Gold_Ingot, {{0, 0, 10}, {1, 6, 15}, {1, 4, 25}, {2, 4, 0}}},
    {EntityId::DistributorDiamond, ItemId::Diamond, {{0, 0, 5}, {1, 20, 8}, {1, 14, 12}, {1, 8, 0}}},
};

}  // namespace

std::vector<MinigameShopItem> GameRules::DefaultGoods() {
    constexpr ItemId Iron = ItemId::Iron_Ingot, Gold = ItemId::Gold_Ingot, Gem = ItemId::Diamond;
    // Rows that stop after the price leave the last field at its default; the wool alone sets it.
    // Wool reads: 16 pieces for 4 iron ingots.
    return {
        // item, decor, potion level, count, currency, its decor, price, in the team's colour
        {ItemId::Wool, AnyTeamsColour, 0, 16, Iron, 0, 4, true},
        {ItemId::Wooden_Planks, 0, 0, 16, Iron, 0, 12},
        {ItemId::Stone, 0, 0, 8, Gold, 0, 3},
        {ItemId::Obsidian, 0, 0, 2, Gem, 0, 2},
        {ItemId::Ladder, 0, 0, 8, Iron, 0, 6},
        {ItemId::Stone_Sword, 0, 0, 1, Iron, 0, 10},
        {ItemId::Iron_Sword, 0, 0, 1, Gold, 0, 7},
        {ItemId::Diamond_Sword, 0, 0, 1, Gem, 0, 5},
        {ItemId::Bow, 0, 0, 1, Gold, 0, 10},
        {ItemId::Arrow, 0, 0, 8, Gold, 0, 2},
        {ItemId::Snowball, 0, 0, 8, Iron, 0, 8},
        {ItemId::Stone_Pickaxe, 0, 0, 1, Iron, 0, 10},
        {ItemId::Iron_Pickaxe, 0, 0, 1, Gold, 0, 5},
        {ItemId::Leather_Tunic, 0, 0, 1, Iron, 0, 15},
        {ItemId::Iron_Helmet, 0, 0, 1, Gold, 0, 5},
        {ItemId::Iron_Chestplate, 0, 0, 1, Gold, 0, 10},
        {ItemId::Iron_Leggings, 0, 0, 1, Gold, 0, 8},
        {ItemId::Iron_Boots, 0, 0, 1, Gold, 0, 5},
        {ItemId::Diamond_Chestplate, 0, 0, 1, Gem, 0, 8},
        {ItemId::Potion, HealingPotion, 0, 1, Gold, 0, 4},
        {ItemId::Potion, HealingPotion, 1, 1, Gem, 0, 1},
    };
}

MinigameItem GameRules::Stack(ItemId item, int32_t count) {
    MinigameItem stack;
    stack.ItemId = item;
    // The maximum equals the count, so the stack is full from the start whatever number is asked
    // for.
    stack.StackCount = stack.MaxStackCount = count;
    return stack;
}

// A distributor whose Id is not in the table stays untouched. A tier beyond the last is cut down:
// 9 for iron becomes 3, which gives a StackCount of 4, a DropInterval of 2 and an UpgradeCost of
// 0.
void GameRules::SetTier(DistributorData& distributor, uint8_t tier) {
    const auto resource = std::ranges::find(Resources, distributor.Id, &Resource::Distributor);
    if (resource == std::end(Resources)) return;
    // Must come before the next line, which limits the tier by it.
    distributor.MaxTier = std::size(resource->Tiers) - 1;
    distributor.Tier = std::min(tier, distributor.MaxTier);
    distributor.Item = resource->Item;
    distributor.MaxDropCount = 16;
    const Tier& numbers = resource->Tiers[distributor.Tier];
    distributor.StackCount = numbers.StackCount;
    distributor.DropInterval = numbers.DropInterval;
    distributor.UpgradeCost = numbers.UpgradeCost;
}

}  // namespace Vantor::Cubora
