/*
 * Checks that the backpack page and the hotbar agree about the same stacks, while the page is open
 * and after it is opened anew. Stacks are compared by pointer, so a copy with equal contents would
 * not pass. One case replaces a slot's callbacks with counters to tell taps, holds and drags
 * apart.
 */
#include <gmock/gmock.h>

#include "InventoryTest.h"
#include "engine/input/Input.h"
#include "ui/UIManager.h"
#include "ui/inventory/slots/SurvivalItemsPanel.h"

namespace Vantor::Cubora {

namespace {

using BackpackPage = InventoryTest;
const std::string Backpack36 = "BackpackPage/List";

TEST_F(BackpackPage, TapsMoveStacksOnAndOffTheHotbarAndLoseNothing) {
    const auto dirt = Stow(ItemId::Dirt, 40), torches = Stow(ItemId::Torch, 5);
    OpenInventory();
    ASSERT_EQ(Slots(Backpack36).size(), 36u);
    Hotbar& hotbar = Player().Hotbar();
    const auto hotbarSlots = Slots("HotbarPanel(Clone)");

    ASSERT_TRUE(TapSlot(SlotOf(Backpack36, ItemId::Dirt)));
    ASSERT_TRUE(TapSlot(*hotbarSlots[1]));
    ASSERT_TRUE(TapSlot(SlotOf(Backpack36, ItemId::Torch)));
    // Dirt is found in the list a second time, so the page goes on showing stacks that are on the
    // bar. The four taps must end with torches in slot 0 and dirt in slot 1.
    ASSERT_TRUE(TapSlot(SlotOf(Backpack36, ItemId::Dirt)));
    EXPECT_EQ(hotbar.GetItemInSlot(0), torches);
    EXPECT_EQ(hotbar.GetItemInSlot(1), dirt);
    // Tapping an empty backpack slot clears the bar's slot 1; the dirt itself stays owned, as the
    // count of 40 shows below.
    ASSERT_TRUE(TapSlot(SlotOf(Backpack36, ItemId::Air)));
    EXPECT_EQ(hotbar.GetItemInSlot(1), nullptr);

    Screen::Escape();
    EXPECT_FALSE(IsInventoryOpen());
    PlayAgain();
    EXPECT_EQ(Owned(ItemId::Dirt), 40);
    EXPECT_EQ(Owned(ItemId::Torch), 5);
}

TEST_F(BackpackPage, FollowsTheBackpackWhileOpen) {
    const auto apples = Stow(ItemId::Apple, 2), bread = Stow(ItemId::Bread), pickaxe = Stow(ItemId::Iron_Pickaxe);
    OpenInventory();
    // The viewers are fetched once and read again after the changes, so the page must update them
    // in place.
    const auto slots = Slots(Backpack36);
    EXPECT_EQ(CountOn(*slots[0]), "2");
    EXPECT_FALSE(ShowsWear(*slots[2]));

    Player().Backpack().RemoveItem(*apples, 1);
    Player().Backpack().RemoveItem(*bread, 1);
    pickaxe->ChangeDurability(-10);
    EXPECT_EQ(CountOn(*slots[0]), "");
    EXPECT_EQ(slots[1]->Item(), nullptr);
    EXPECT_TRUE(ShowsWear(*slots[2]));
    const auto stick = Stow(ItemId::Stick);
    // The stick fills the gap that the bread left at index 1. On reopening, the gap is closed and
    // the stick follows apples and pickaxe at index 2.
    EXPECT_EQ(slots[1]->Stack(), stick);

    ASSERT_TRUE(Screen::Tap("Container/CloseButton"));
    OpenInventory();
    EXPECT_EQ(Slots(Backpack36).size(), 36u);
    EXPECT_EQ(Slots(Backpack36)[2]->Stack(), stick);
}

TEST_F(BackpackPage, ASlotTellsTapsFromHolds) {
    const auto apples = Stow(ItemId::Apple, 9);
    OpenInventory();
    BaseItemViewer& slot = *Slots(Backpack36)[0];
    int taps = 0;
    std::vector<float> holds;
    slot.Initialize(apples, {.Clicked = [&](BaseItemViewer&) { taps++; },
                             .Held = [&](BaseItemViewer&, float fill) { holds.push_back(fill); }});

    // Of these three presses the 0.1 second one counts as a tap; the other two report a hold.
    for (float seconds : {0.1f, 0.7f, 2.0f}) ASSERT_TRUE(Screen::Hold(slot.GetObject(), seconds));
    Drag(MiddleOf(slot.GetObject()), {0, -200});
    Screen::Wait(2);
    EXPECT_EQ(taps, 1);

    Engine::Input::MoveMouse(MiddleOf(slot.GetObject()));
    Engine::Input::PressMouse();
    // Two long frames keep the button down for 0.6 seconds, and the release must still count as a
    // tap.
    for (int frame = 0; frame < 2; frame++) Engine::Step(0.3f);
    Engine::Input::ReleaseMouse();
    Engine::Step(0.3f);
    EXPECT_EQ(taps, 2) << "however long the frames take";
    // Exactly two reports: the 0.7 second press filled about half, the 2 second press filled
    // wholly. The drag and the slow tap add none.
    EXPECT_THAT(holds, testing::ElementsAre(testing::FloatNear(0.5f, 0.1f), 1));
}

TEST_F(BackpackPage, HasNoCatalogueInSurvival) {
    OpenInventory();
    EXPECT_FALSE(Screen::Tap("BlocksTab"));
}

}  // namespace

}  // namespace Vantor::Cubora
