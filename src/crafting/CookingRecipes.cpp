/*
 * Enters the furnace and campfire recipes from two separate tables. A furnace row becomes two item
 * templates, each with its variant, while a campfire row passes on only the two kinds.
 * CraftManager keeps both lists in the order of the tables and answers a lookup with the first
 * entry of the fitting kind.
 */
#include "crafting/CraftManager.h"
#include "crafting/RecipeBooks.h"

namespace Vantor::Cubora {

namespace {

using enum ItemId;

// One smelting step from an item variant to another: {Wood, 3, Coal, 1} turns wood of variant 3
// into coal of variant 1. A row that names no OutputDecor yields variant 0.
struct FurnaceRow {
    ItemId Input;
    uint8_t InputDecor;
    ItemId Output;
    uint8_t OutputDecor = 0;
};

// clang-format off
// The first row of a kind decides for all its variants.
constexpr FurnaceRow FurnaceRows[] = {
    {Raw_Porkchop, 0, Cooked_Porkchop},
    {Sand, 0, Glass},
    {Sand, 1, Glass},
    {Raw_Beef, 0, Steak},
    {Raw_Bear, 0, Cooked_Bear},
    {Raw_Lion, 0, Cooked_Lion},
    {Raw_Fish, 0, Cooked_Fish},
    {Raw_Chicken, 0, Cooked_Chicken},
    {Raw_Fish, 0, Cooked_Fish},
    {Raw_Salmon, 0, Cooked_Salmon},
    {Potato_Item, 0, Baked_Potato},
    {Raw_Rabbit, 0, Cooked_Rabbit},
    {Iron_Ore, 0, Iron_Ingot},
    {Gold_Ore, 0, Gold_Ingot},
    {Cobblestone, 0, Stone},
    {Clay, 0, Brick},
    {Netherrack, 0, Nether_Brick_item},
    {Clay_Block, 0, Hardened_Clay},
    {Stone_Bricks, 0, Stone_Bricks, 2},
    {Diamond_Ore, 0, Diamond},
    {Lapis_Lazuli_Ore, 0, Dye, 4},
    {Coal_Ore, 0, Coal},
    {Emerald_Ore, 0, Emerald},
    {Nether_Quartz_Ore, 0, Nether_Quartz},
    {Wood, 0, Coal, 1},
    {Wood, 1, Coal, 1},
    {Wood, 2, Coal, 1},
    {Wood, 3, Coal, 1},
    {Wood, 4, Coal, 1},
    {Wood, 5, Coal, 1},
    {Cactus, 0, Dye, 2},
    {Sponge, 1, Sponge},
    {Redstone_Ore, 0, Redstone},
    {Iron_Axe, 0, Iron_nugget},
    {Iron_Boots, 0, Iron_nugget},
    {Iron_Chestplate, 0, Iron_nugget},
    {Iron_Helmet, 0, Iron_nugget},
    {Iron_Hoe, 0, Iron_nugget},
    {Iron_Leggings, 0, Iron_nugget},
    {Iron_Pickaxe, 0, Iron_nugget},
    {Iron_Shovel, 0, Iron_nugget},
    {Iron_Sword, 0, Iron_nugget},
    {HorseArmorIron, 0, Iron_nugget},
    {Golden_Axe, 0, Gold_Nugget},
    {Golden_Boots, 0, Gold_Nugget},
    {Golden_Chestplate, 0, Gold_Nugget},
    {Golden_Helmet, 0, Gold_Nugget},
    {Golden_Hoe, 0, Gold_Nugget},
    {Golden_Leggings, 0, Gold_Nugget},
    {Golden_Pickaxe, 0, Gold_Nugget},
    {Golden_Shovel, 0, Gold_Nugget},
    {Golden_Sword, 0, Gold_Nugget},
    {HorseArmorGolden, 0, Gold_Nugget},
    {SlopeSpecial, 33, SlopeStone},
};

// Every pair here also stands in the furnace table, but nothing links the two: a dish meant for
// both has to be entered in both.
constexpr CampfireRecipe CampfireRows[] = {
    {Raw_Porkchop, Cooked_Porkchop},
    {Raw_Beef, Steak},
    {Raw_Chicken, Cooked_Chicken},
    {Raw_Bear, Cooked_Bear},
    {Raw_Lion, Cooked_Lion},
    {Raw_Rabbit, Cooked_Rabbit},
    {Raw_Fish, Cooked_Fish},
    {Raw_Salmon, Cooked_Salmon},
    {Potato_Item, Baked_Potato},
};
// clang-format on

}  // namespace

void FurnaceRecipesBook::AddRecipe(CraftManager& manager) {
    // The rows go in from top to bottom, and GetCookedItem relies on that order to find the first
    // one of a kind.
    for (const FurnaceRow& row : FurnaceRows)
        manager.AddFurnaceRecipe(ItemSet::GetItem(row.Input, row.InputDecor),
                                 ItemSet::GetItem(row.Output, row.OutputDecor));
}

void CampfireRecipesBook::AddRecipes(CraftManager& manager) {
    for (const CampfireRecipe& row : CampfireRows) manager.AddCampfireRecipe(row.Input, row.Output);
}

}  // namespace Vantor::Cubora
