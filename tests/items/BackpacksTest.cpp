/*
 * Checks how the creative backpack sorts the item templates into tabs and groups, and what the
 * survival filler hands out. The creative backpack is asked for its groups and its full lists,
 * while its filler is asked for the list behind a tab. Most of these lists come from ItemSet, but
 * the furniture depends on the locator that exists at the time, so that test asks both before and
 * after one is made.
 */
#include "ItemWorld.h"
#include "furniture/FurnitureManager.h"
#include "items/BackpackFillers.h"
#include "items/CreativeBackpack.h"
#include "items/spare/SurvivalBackpackFiller.h"
#include "support/PlayerWithBag.h"

namespace Vantor::Cubora {

using Backpacks = ItemWorld;
using Tab = BlockInventoryType;

TEST_F(Backpacks, TheCreativeOneGroupsTheCatalogue) {
    // The strings fix the order of the groups as well as their sizes. The sizes of a tab add up to
    // its list in ItemSet, for example 15 + 6 + 13 + 6 = 40 for food.
    const std::pair<Tab, const char*> tabs[] = {
        {Tab::Food, "None 15, Vegetables 6, Meat 13, Fish 6, "},
        {Tab::Equipment,
         "None 15, Swords 5, Axes 5, Pickaxes 5, Shovels 5, Hoes 5, Helmets 4, Chestplates 4, Leggings 4, Boots 4, "
         "Potions 36, SplashPotions 36, TippedArrows 31, EnchantedBooks 96, "},
        {Tab::Other, "SpawnEgg 24, None 35, Seeds 4, Dyes 16, OreItems 6, Rockets 51, "},
        {Tab::Mechanisms, "None 32, Rails 4, Carts 4, PressurePlates 4, "},
    };
    CreativeBackpack backpack;
    for (auto [tab, expected] : tabs) {
        std::string groups;
        for (const auto& [group, items] : *backpack.GetContainers(tab))
            groups += ToString(group) + " " + std::to_string(items.size()) + ", ";
        EXPECT_EQ(groups, expected);
    }
    EXPECT_FALSE(backpack.GetContainers(Tab::Furniture));
    // This is the sum of the six lists that ItemSetTest counts: 40 + 255 + 132 + 288 + 136 + 44 =
    // 895.
    EXPECT_EQ(backpack.GetAllItems().size(), 895u);
    ASSERT_EQ(backpack.GetAllItemsByNames().size(), 895u);
    // The names are the localized ones in capitals, so the "Яблоко" of ItemWorld checks that
    // letters beyond ASCII are raised too.
    EXPECT_EQ(backpack.GetAllItemsByNames()[1], std::pair(std::string("ЯБЛОКО"), ItemSet::GetItem(ItemId::Apple, 0)));
}

TEST_F(Backpacks, TheTabsAreTheListsOfTheirOwners) {
    CreativeBackpackFiller filler;
    // Three kinds of answer have to be told apart: null for None, an empty list for Tool, and an
    // exception for a value outside of the enum.
    EXPECT_FALSE(filler.GetCreativeBackpackItems(Tab::None));
    EXPECT_TRUE(filler.GetCreativeBackpackItems(Tab::Tool)->empty());
    // Comparing addresses shows that the filler hands out the list of ItemSet itself and not a
    // copy.
    EXPECT_EQ(filler.GetCreativeBackpackItems(Tab::Blocks), &ItemSet::GetBlocksItems());
    EXPECT_THROW(filler.GetCreativeBackpackItems(Tab(13)), std::out_of_range);
    EXPECT_TRUE(filler.GetCreativeBackpackItems(Tab::Furniture)->empty()) << "outside of a world";
    EXPECT_TRUE(ItemSet::GetEditorsFurnitureItems().empty());

    // Constructing this locator is enough for the same filler to find the furniture of Own.
    struct Furnished : TestLocator {
        mutable Cubora::FurnitureManager Own;

        ServicePtr<Cubora::FurnitureManager> FurnitureManager() const override { return &Own; }
    } world;
    EXPECT_EQ(filler.GetCreativeBackpackItems(Tab::Furniture), &world.Own.FurnitureItems());
    EXPECT_NE(filler.GetCreativeBackpackItems(Tab::SharedFurniture), &world.Own.FurnitureItems());
}

TEST_F(Backpacks, TheSurvivalFillerGivesFullStacks) {
    SurvivalBackpackFiller filler;
    PlayerWithBag player;
    filler.AddItems(player);
    const auto& items = player.Bag.Items;
    ASSERT_EQ(items.size(), 2u);
    EXPECT_EQ(items[0]->ItemId, ItemId::Stone);
    EXPECT_EQ(items[0]->StackCount(), 64);
    EXPECT_EQ(items[1]->ItemProperties.Potion.ToString(), "Swiftness#2");
    EXPECT_EQ(items[1]->StackCount(), 1);
    // The level of -3 is raised to 1, the lowest that an enchantment gets here.
    EXPECT_EQ(filler.GetItem(ItemId::Bow, 0, 1, 0, -3, EnchantmentType::Power)->ItemProperties.Enchantment.ToString(),
              "Power#1");
}

}  // namespace Vantor::Cubora
