/*
 * Plays through crafting by hand and at a table: choosing a recipe, pressing the button, and
 * comparing what is owned before and after. The list starts with what the backpack can supply, and
 * a switch widens it to recipes whose ingredients are missing. By hand the recipes fit four cells,
 * at the table nine. Most expected numbers follow from the recipes, such as one log giving four
 * planks.
 */
#include <gmock/gmock.h>

#include "InventoryTest.h"
#include "engine/ui/RecyclingList.h"
#include "frame/texts/Localized.h"
#include "player/avatar/PlayerMob.h"
#include "ui/inventory/craft/CraftSlots.h"
#include "ui/inventory/craft/RecipeOutputItemsPanel.h"

namespace Vantor::Cubora {

namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::Not;

class CraftPage : public InventoryTest {
protected:
    static constexpr const char *List = "CraftPage/Areas/Recipes/List", *Preview = "Output/Result/Preview";

    // Looks up the panel afresh on each call and returns its own list by reference, so the
    // contents can change with the next craft, search or switch.
    static const std::vector<RecipeOutputInfo>& Listed() {
        return Engine::Scenes::Find(List)->GetComponent<RecipeOutputItemsPanel>()->Recipes();
    }
    // Selects the recipe once and then presses the button the given number of times. A failed
    // ASSERT ends this helper but not the test that called it.
    static void Craft(ItemId output, int times = 1) {
        ASSERT_TRUE(TapSlot(SlotOf(List, output)));
        for (int i = 0; i < times; i++) ASSERT_TRUE(Screen::Tap("CraftButton"));
    }
};

TEST_F(CraftPage, LogsBecomeATableByHandAndAPickaxeAtTheTable) {
    Stow(ItemId::Wood, 3);
    OpenInventory("CraftTab");
    // The number on a recipe counts items, not crafts: 3 logs at 4 planks each make 12.
    EXPECT_EQ(CountOn(SlotOf(List, ItemId::Wooden_Planks)), "12");
    Craft(ItemId::Wooden_Planks, 3);
    Craft(ItemId::Stick);
    Craft(ItemId::Crafting_Table);
    EXPECT_THAT(Shown(List), Not(Contains(ItemId::Wooden_Pickaxe)));
    Screen::Escape();

    OpenCraftingTable();
    ASSERT_TRUE(Screen::Tap("Visibility/Switch"));
    ASSERT_TRUE(Screen::Type("RecipeSearch", "wooden PICK"));
    Craft(ItemId::Wooden_Pickaxe);
    Screen::Wait(1);
    // From 12 planks, the sticks take 2, the table 4 and the pickaxe 3, which leaves 3. Of the 4
    // sticks the pickaxe takes 2. The table that is opened was placed separately, so the crafted
    // one is still owned.
    const std::pair<ItemId, int> expected[] = {{ItemId::Wood, 0},
                                               {ItemId::Wooden_Planks, 3},
                                               {ItemId::Stick, 2},
                                               {ItemId::Crafting_Table, 1},
                                               {ItemId::Wooden_Pickaxe, 1}};
    for (auto [id, count] : expected) EXPECT_EQ(Owned(id), count) << int(id);
}

TEST_F(CraftPage, WhenARecipeRunsOutNothingElseIsMadeUntilItIsChosen) {
    Stow(ItemId::Wood, 2);
    OpenInventory("CraftTab");
    // Two logs allow two crafts, 8 planks; the other three presses must make nothing, not even
    // from another recipe.
    Craft(ItemId::Wooden_Planks, 5);
    Screen::Wait(3);
    ASSERT_TRUE(Screen::Tap("CraftButton"));
    EXPECT_EQ(Screen::TextOf("Plate/Text"), Localized(UIElement::Select_Recipe));
    EXPECT_EQ(Owned(ItemId::Wooden_Planks), 8);
    // The planks are all that is left in the backpack, so whichever recipe comes first has to use
    // some of them.
    Craft(Listed().front().Recipe->GetOutputItem()->ItemId);
    EXPECT_LT(Owned(ItemId::Wooden_Planks), 8);
}

TEST_F(CraftPage, WhatIsMadeTakesThePlaceInTheBarThatItsIngredientLeft) {
    Player().Backpack().AddItem(ItemSet::GetItemClone(ItemId::Wood, 0, 2));
    // Swords fill the bar from slot 1 on, so slot 0 with the logs is the one place that can become
    // free.
    for (int slot = 1; slot < Player().Hotbar().SlotsCount(); slot++)
        Player().Backpack().AddItem(ItemSet::GetItemClone(ItemId::Iron_Sword, 0, 1));
    ASSERT_EQ(Player().Hotbar().GetEmptySlot(), Hotbar::NoSlot);
    OpenInventory("CraftTab");
    // The second craft uses up the last log and empties slot 0, which the planks must then take.
    Craft(ItemId::Wooden_Planks, 2);
    ASSERT_TRUE(Player().Hotbar().GetItemInSlot(0));
    EXPECT_EQ(Player().Hotbar().GetItemInSlot(0)->ItemId, ItemId::Wooden_Planks);
}

TEST_F(CraftPage, WhatIsMissingIsMarkedAndNothingIsMade) {
    Stow(ItemId::Wooden_Planks, 3);
    OpenCraftingTable();
    // Recipes that can be made come before those that cannot, with no mixing.
    EXPECT_TRUE(std::ranges::is_partitioned(Listed(), [](const auto& info) { return info.AvailableCount > 0; }));
    ASSERT_TRUE(Screen::Tap("Visibility/Switch"));
    ASSERT_TRUE(Screen::Type("RecipeSearch", "crafting table"));
    constexpr ItemId Planks = ItemId::Wooden_Planks, None = ItemId::Air;
    // The two by two recipe sits in the top left of the three by three grid, in cells 0, 1, 3 and
    // 4.
    EXPECT_THAT(Shown("AtTable"), ElementsAre(Planks, Planks, None, Planks, Planks, None, None, None, None));
    std::vector<int> marked;
    const auto cells = Slots("AtTable");
    for (int i = 0; i < 9; i++)
        if (static_cast<RecipeIngredientSlot*>(cells[size_t(i)])->IsMarkedMissing()) marked.push_back(i);
    // Cells are supplied in order: the 3 planks cover 0, 1 and 3, so cell 4 is the one marked as
    // missing.
    EXPECT_THAT(marked, ElementsAre(4));

    ASSERT_TRUE(Screen::Tap("CraftButton"));
    EXPECT_EQ(Screen::TextOf("Plate/Text"), Localized(UIElement::CraftNotEnoughIngridients));
    EXPECT_EQ(Owned(ItemId::Wooden_Planks), 3);
    EXPECT_EQ(Owned(ItemId::Crafting_Table), 0);
}

TEST_F(CraftPage, AnEmptyBackpackOffersNothingUntilAllRecipesAreAskedFor) {
    OpenInventory("CraftTab");
    EXPECT_TRUE(Listed().empty());
    EXPECT_TRUE(Screen::Shows("NoRecipes"));
    EXPECT_FALSE(Engine::Scenes::Find("CraftButton")->GetComponent<Engine::Button>()->Interactable());

    ASSERT_TRUE(Screen::Tap("Visibility/Switch"));
    // Without this check the loop below would pass on an empty list.
    ASSERT_FALSE(Listed().empty());
    // Even with all recipes shown, those for the table stay out when crafting by hand.
    for (const RecipeOutputInfo& info : Listed()) EXPECT_EQ(info.Recipe->GetRecipeSize(), 4);
    EXPECT_FALSE(Screen::Shows("NothingFound"));
    ASSERT_TRUE(Screen::Type("RecipeSearch", "no such thing"));
    EXPECT_TRUE(Screen::Shows("NothingFound"));
}

TEST_F(CraftPage, TheListKeepsItsPlaceOverACraftAndSurvivesShrinking) {
    Stow(ItemId::Wooden_Planks, 64);
    OpenCraftingTable();
    ASSERT_TRUE(Screen::Tap("Visibility/Switch"));
    const auto list = Engine::Scenes::Find(List)->GetComponent<Engine::RecyclingList>();
    ASSERT_TRUE(TapSlot(SlotOf(List, ItemId::Wood_Slab)));
    // Scrolls to entry 200, so that a list rebuilt from the top after the craft would be noticed.
    list->Refill(200);
    ASSERT_TRUE(Screen::Tap("CraftButton"));
    EXPECT_EQ(Owned(ItemId::Wood_Slab), 6);
    EXPECT_EQ(list->FirstVisible(), 200);

    ASSERT_TRUE(Screen::Type("RecipeSearch", "iron sword"));
    // The list shrinks from beyond 200 entries to one, so the old position no longer exists and
    // the view has to come back to the match.
    EXPECT_THAT(Shown(List), ElementsAre(ItemId::Iron_Sword));
}

TEST_F(CraftPage, WhatArrivesMeanwhileCanBeUsedAtOnce) {
    Stow(ItemId::Wood, 2);
    OpenInventory("CraftTab");
    ASSERT_TRUE(TapSlot(SlotOf(List, ItemId::Wooden_Planks)));
    Stow(ItemId::Wood);
    Stow(ItemId::Iron_Ingot, 2);
    Ticks(1);
    // The third log raises the offer from 8 planks to 12 while the page is open.
    EXPECT_EQ(CountOn(SlotOf(List, ItemId::Wooden_Planks)), "12");
    EXPECT_EQ(CountOn(SlotOf(List, ItemId::Shears)), "1");
    ASSERT_TRUE(Screen::Tap("CraftButton"));
    EXPECT_EQ(Owned(ItemId::Wooden_Planks), 4) << "the recipe stays selected";
}

TEST_F(CraftPage, WalkingAwayFromTheTableClosesIt) {
    OpenCraftingTable();
    // The event is raised by hand and the player does not really move. The table stands at At(2),
    // so At(-4) is 6 away and keeps it open, while At(-5) is 7 away and closes it.
    Player().OnPlayerWorldPosChange.Raise(&Player(), At(), At(-4));
    EXPECT_TRUE(IsInventoryOpen());
    Player().OnPlayerWorldPosChange.Raise(&Player(), At(-4), At(-5));
    EXPECT_FALSE(IsInventoryOpen());
    OpenInventory("CraftTab");
    // Opened from the hotbar there is no table to leave, so moving on does not close the page.
    Player().OnPlayerWorldPosChange.Raise(&Player(), At(-5), At(-6));
    EXPECT_TRUE(IsInventoryOpen());
}

}  // namespace

}  // namespace Vantor::Cubora
