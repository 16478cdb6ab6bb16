/*
 * Checks the recipe tables that the shared CraftManager builds: crafting ids and patterns, furnace
 * and campfire results, and potion brewing. The tests read the one instance through Recipes() and
 * change nothing in it, so they can run in any order. Some compare samples against fixed ids or
 * rows, others walk the whole crafting list looking for a broken rule. Since an id follows from a
 * recipe's place in the table, a recipe inserted in the middle shows up here as a run of wrong
 * results after it.
 */
#include "crafting/CraftManager.h"

#include <gtest/gtest.h>

#include "items/Item.h"
#include "items/RichItemId.h"
#include "player/Backpack.h"
#include "shared/util/EnumNames.h"

namespace Vantor::Cubora {

using enum ItemId;

namespace {
CraftManager& Recipes() {
    return CraftManager::Instance();
}
}  // namespace

// Ids are found in stored and shown things.
TEST(CraftManager, RecipesKeepTheirIds) {
    // A row such as {24, Wooden_Planks, 2, 4} says that recipe 24 yields four Wooden_Planks of
    // decor 2.
    struct Case {
        int id;
        ItemId result;
        int decor, count;
    };
    // The samples run in rising order up to 823, the highest id. If a recipe is inserted or lost,
    // the rows before it still match and those after it fail, so the first failing row shows
    // roughly where the table shifted.
    for (Case c : {Case{0, Stick, 0, 4},
                   Case{24, Wooden_Planks, 2, 4},
                   Case{65, Wooden_door, 0, 3},
                   Case{71, Stone_Slab, 1, 6},
                   Case{87, Painting, 0, 1},
                   Case{183, Bed, 0, 1},
                   Case{187, Furnace, 0, 1},
                   Case{197, Moss_Stone, 0, 1},
                   Case{209, Quartz_Stairs, 0, 4},
                   Case{218, Melon_block, 0, 1},
                   Case{227, Stained_Clay, 0, 8},
                   Case{237, String, 0, 9},
                   Case{252, Wool, 5, 1},
                   Case{265, Sandstone, 1, 1},
                   Case{276, Stone_Slab, 7, 6},
                   Case{282, Block_of_Diamond, 0, 1},
                   Case{289, Gold_Ingot, 0, 1},
                   Case{301, Dye, 13, 3},
                   Case{306, Dye, 7, 2},
                   Case{320, Dye, 3, 1},
                   Case{338, Cake_Block, 0, 1},
                   Case{347, Observer, 0, 1},
                   Case{373, Carpet, 15, 3},
                   Case{390, Dark_Oak_fence_gate, 0, 3},
                   Case{403, Stone_Pressure_Plate, 0, 1},
                   Case{443, Redstone_Repeater_inactive, 0, 1},
                   Case{457, Stone_Button, 0, 1},
                   Case{470, Crossbow, 0, 1},
                   Case{485, Lead, 0, 2},
                   Case{533, Glass_Pane, 16, 16},
                   Case{549, Concrete_Powder, 15, 8},
                   Case{600, Rocket, 50, 3},
                   Case{684, SlopeGlass, 16, 1},
                   Case{717, SlopeSpecial, 30, 1},
                   Case{730, SlopeSpecial, 27, 1},
                   Case{734, SlopeSpecial, 34, 1},
                   Case{758, Campfire, 0, 1},
                   Case{782, Trident, 0, 1},
                   Case{783, Wooden_Pickaxe, 0, 1},
                   Case{803, Wooden_Sword, 0, 1},
                   Case{823, Diamond_Boots, 0, 1}}) {
        auto recipe = Recipes().GetRecipe(c.id);
        // An ASSERT, since the checks below dereference both the recipe and its output. A missing
        // one ends the test instead of crashing it.
        ASSERT_TRUE(recipe && recipe->GetOutputItem()) << c.id;
        EXPECT_EQ(recipe->Id(), c.id);
        EXPECT_EQ(recipe->GetOutputItem()->ItemId, c.result) << c.id;
        EXPECT_EQ(recipe->GetOutputItem()->DecorId, c.decor) << c.id;
        EXPECT_EQ(recipe->GetOutputItem()->StackCount(), c.count) << c.id;
    }
    // Ids start at 0, so 824 recipes end at id 823, and 824 is the first id that finds nothing.
    // Adding recipes at the end means changing both numbers here, and also the 824 and 825 used in
    // the crafting tests.
    EXPECT_EQ(Recipes().GetCraftRecipes().size(), 824u);
    EXPECT_FALSE(Recipes().GetRecipe(824));
}

TEST(CraftManager, EveryRecipeCanBeMade) {
    for (const auto& recipe : Recipes().GetCraftRecipes()) {
        EXPECT_TRUE(recipe->GetRecipeSize() == 4 || recipe->GetRecipeSize() == 9) << recipe->Id();
        // An empty list of stacked ingredients would mean a recipe that costs the player nothing.
        EXPECT_FALSE(Backpack::StackRecipeIngredients(recipe->GetInputItems(), recipe->ConsiderDecor()).empty())
            << recipe->Id();
    }
}

// The expected text gives the cells in grid order, with "-" for an empty one. "exact: Wood/2 - -
// -" is a four-cell recipe that wants Wood of decor 2 in its first cell. For "any" recipes the
// text still pins the decor stored in the cell, although crafting accepts others: recipe 0 stores
// planks of decor 0 but can be made from decor 3 and 4.
TEST(CraftManager, RecipesTakeTheirIngredients) {
    const std::pair<int, const char*> cases[] = {
        {0, "any: - Wooden_Planks/0 - Wooden_Planks/0"},
        {24, "exact: Wood/2 - - -"},
        {183, "any: - - - Wool/15 Wool/15 Wool/15 Wooden_Planks/5 Wooden_Planks/5 Wooden_Planks/5"},
        {208,
         "any: - - Block_of_Quartz/1 - Block_of_Quartz/1 Block_of_Quartz/1 Block_of_Quartz/1 Block_of_Quartz/1 "
         "Block_of_Quartz/1"},
        {238, "exact: Wool/0 Dye/1 - -"},
        {417, "any: - - Wooden_Planks/2 Wooden_Planks/1"},
        {461, "exact: - Pumpkin/1 - Torch/0"},
        {470, "exact: Stick/0 Iron_Ingot/0 Stick/0 String/0 Tripwire_Hook/0 String/0 - Stick/0 -"},
        {600, "exact: - Gunpowder/0 - Paper/0 Gunpowder/0 Dye/0 - Gunpowder/0 -"},
        {717, "exact: - - - - Block_of_Quartz/2 - - - -"},
        {789, "any: Cobblestone/0 Cobblestone/0 - Cobblestone/0 Stick/0 - - Stick/0 -"},
        {804, "any: - Gold_Ingot/0 - - Gold_Ingot/0 - - Stick/0 -"},
        {823, "any: - - - Diamond/0 - Diamond/0 Diamond/0 - Diamond/0"},
    };
    for (auto [id, expected] : cases) {
        auto recipe = Recipes().GetRecipe(id);
        std::string text = recipe->ConsiderDecor() ? "exact:" : "any:";
        for (const auto& cell : recipe->GetInputItems())
            text += " " + (cell ? RichItemId(cell->ItemId, cell->DecorId).ToString() : "-");
        EXPECT_EQ(text, expected) << id;
    }
}

// Two recipes that take the same things for different results would leave the player to chance.
TEST(CraftManager, NoTwoResultsFromTheSameExactIngredients) {
    // Holds the first recipe found for each pattern. The plain pointers stay good because the
    // manager owns the recipes and nothing here changes its list.
    std::map<std::string, const IRecipe*> known;
    for (const auto& recipe : Recipes().GetCraftRecipes()) {
        if (!recipe->ConsiderDecor()) continue;
        std::string pattern;
        for (const auto& cell : recipe->GetInputItems()) {
            // Empty cells are written too, so the same items in other cells, or in a grid of
            // another size, make a different key. Id 5 with decor 2 in the first of four cells
            // gives "5_2 - - - ".
            pattern += cell ? std::to_string(static_cast<int>(cell->ItemId)) + "_" + std::to_string(cell->DecorId) + " "
                            : "- ";
        }
        // When the key is already there, emplace() keeps the old entry and returns it in place, so
        // a repeat is compared with the first recipe of that pattern. Repeats may share a result;
        // the comparison covers the item id, not decor or count.
        auto [place, added] = known.emplace(pattern, recipe.get());
        if (added) continue;
        EXPECT_EQ(place->second->GetOutputItem()->ItemId, recipe->GetOutputItem()->ItemId)
            << place->second->Id() << " and " << recipe->Id();
    }
}

TEST(CraftManager, FurnaceAndCampfireGoByTheKindOfItem) {
    auto cooked = [](ItemId id, uint8_t decor = 0) { return Recipes().GetCookedItem(*ItemSet::GetItem(id, decor)); };
    EXPECT_EQ(Recipes().GetFurnaceRecipes().size(), 54u);
    EXPECT_EQ(cooked(Sponge)->ItemId, Sponge);
    // The result's decor belongs to the furnace recipe and is not copied from the input: Wood of
    // decor 4 gives an item of decor 1.
    EXPECT_EQ(cooked(Wood, 4)->DecorId, 1);
    EXPECT_EQ(cooked(Iron_Sword)->ItemId, Iron_nugget);
    EXPECT_FALSE(cooked(Stick));
    EXPECT_EQ(Recipes().GetCampfireProduct(Raw_Beef)->ItemId, Steak);
    EXPECT_FALSE(Recipes().CanCookOnCampfire(Iron_Ore));
}

TEST(CraftManager, BrewsPotions) {
    EXPECT_EQ(Recipes().GetPotionRecipes().size(), 99u);
    EXPECT_EQ(Recipes().PotionIngridients().size(), 14u);
    EXPECT_EQ(Recipes().PotionIngridients().back()->ItemId, Gunpowder);
    EXPECT_EQ(Recipes().Potions().size(), 35u);

    // Rows count from 1, hence the row - 1 below. The number after # is the potion's level, so row
    // 17 turns Swiftness of level 1 into level 2. In rows 50 and 76 Gunpowder keeps potion and
    // level and changes just the item to Splash_Potion.
    const std::pair<size_t, const char*> rows[] = {
        {1, "WaterBottle#0 + Nether_Wart_Item: Potion Akward#0"},
        {17, "Swiftness#1 + Glowstone_Dust: Potion Swiftness#2"},
        {49, "Swiftness#0 + Glowstone_Dust: Potion Swiftness#2"},
        {50, "WaterBottle#0 + Gunpowder: Splash_Potion WaterBottle#0"},
        {76, "Harming#2 + Gunpowder: Splash_Potion Harming#2"},
    };
    for (auto [row, text] : rows) {
        const PotionRecipes& recipe = *Recipes().GetPotionRecipes()[row - 1];
        const Item& output = *recipe.GetOutputItem();
        EXPECT_EQ(recipe.Bottle()->ItemProperties.Potion.ToString() + " + " + ToString(recipe.Ingridient()->ItemId) +
                      ": " + ToString(output.ItemId) + " " + output.ItemProperties.Potion.ToString(),
                  text);
    }
}

}  // namespace Vantor::Cubora
