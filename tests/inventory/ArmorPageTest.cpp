/*
 * Drives the armour page by taps and checks three places against each other: the backpack, the
 * worn pieces and the preview figure. Owned leaves out what is worn, so a piece that is put on
 * lowers the count and one that comes off raises it. The cases cover swapping, a full backpack, a
 * binding curse and turning the figure by a drag.
 */
#include <gmock/gmock.h>

#include "InventoryTest.h"
#include "entities/ai/IDropManager.h"
#include "items/DropableItem.h"
#include "player/IArmor.h"
#include "player/avatar/preview/ArmorPreviewProvider.h"

namespace Vantor::Cubora {

namespace {

using ArmorPage = InventoryTest;
const std::string Pieces = "ArmorPage/List", Worn = "ArmorPage/Worn";

TEST_F(ArmorPage, PiecesGoOnSwapAndComeOffWithoutLossOrGain) {
    for (ItemId id : {ItemId::Dirt, ItemId::Iron_Helmet, ItemId::Iron_Helmet, ItemId::Golden_Helmet}) Stow(id);
    OpenInventory("ArmorTab");
    const PlayerModelContainer& figure = Engine::Scenes::FindFirst<ArmorPreviewProvider>()->Model();
    EXPECT_THAT(Shown(Pieces), testing::Not(testing::Contains(ItemId::Dirt)));

    ASSERT_TRUE(TapSlot(SlotOf(Pieces, ItemId::Iron_Helmet)));
    // The second iron helmet swaps with the first: 2 owned, 1 after the first tap, and still 1 now
    // because the worn one came back.
    ASSERT_TRUE(TapSlot(SlotOf(Pieces, ItemId::Iron_Helmet)));
    EXPECT_EQ(Owned(ItemId::Iron_Helmet), 1);
    EXPECT_TRUE(figure.ArmorHelmet->Running());
    EXPECT_FALSE(figure.Hair->Running());

    ASSERT_TRUE(TapSlot(SlotOf(Pieces, ItemId::Golden_Helmet)));
    // The golden helmet pushes the iron one off, which brings the iron count back to 2.
    EXPECT_EQ(Owned(ItemId::Iron_Helmet), 2);
    EXPECT_EQ(Owned(ItemId::Golden_Helmet), 0);
    // The wear is made while the helmet is worn, and must still show after it returns to the list
    // below.
    Player().Armor().Helmet()->ChangeDurability(-3);
    EXPECT_TRUE(ShowsWear(SlotOf(Worn, ItemId::Golden_Helmet)));

    ASSERT_TRUE(TapSlot(SlotOf(Worn, ItemId::Golden_Helmet)));
    EXPECT_EQ(Player().Armor().Helmet(), nullptr);
    EXPECT_EQ(Owned(ItemId::Golden_Helmet), 1);
    EXPECT_TRUE(ShowsWear(SlotOf(Pieces, ItemId::Golden_Helmet)));
    EXPECT_TRUE(figure.Hair->Running());

    ASSERT_TRUE(TapSlot(SlotOf(Pieces, ItemId::Iron_Helmet)));
    Player().ClearInventory();  // as before a new line to a game server
    // No tap is involved here: emptying the inventory has to reach the figure by itself while the
    // page is open.
    EXPECT_FALSE(figure.ArmorHelmet->Running());
}

TEST_F(ArmorPage, AFullBackpackLosesNoPiece) {
    Player().Armor().EquipArmor(Stow(ItemId::Iron_Boots).get());
    Stow(ItemId::Golden_Boots);
    while (Player().Backpack().GetFreeId() >= 0) Stow(ItemId::Dirt, 64);
    OpenInventory("ArmorTab");
    // The swap works without a free slot, since the golden boots leave the very place that the
    // iron ones need.
    ASSERT_TRUE(TapSlot(SlotOf(Pieces, ItemId::Golden_Boots)));
    EXPECT_EQ(Player().Armor().Boots()->ItemId, ItemId::Golden_Boots);
    EXPECT_EQ(Owned(ItemId::Iron_Boots), 1);
    EXPECT_EQ(Owned(ItemId::Golden_Boots), 0);

    // Now the iron boots hold that place, so the golden pair has nowhere to go and must end up
    // lying in the world.
    ASSERT_TRUE(TapSlot(SlotOf(Worn, ItemId::Golden_Boots)));
    EXPECT_EQ(Player().Armor().Boots(), nullptr);
    Ticks(2);
    const auto lying = Locator().DropManager()->Items();
    ASSERT_EQ(lying.size(), 1u);
    EXPECT_EQ(lying.front()->ItemId, ItemId::Golden_Boots);
}

TEST_F(ArmorPage, ACursedPieceStaysOnAndNothingIsDoubled) {
    Stow(ItemId::Iron_Boots)->ItemProperties.Enchantment.Enchantments.push_back({1, EnchantmentType::BindingCurse});
    OpenInventory("ArmorTab");
    ASSERT_TRUE(TapSlot(SlotOf(Pieces, ItemId::Iron_Boots)));
    // The tap itself succeeds; what the curse prevents is the removal. An owned count of 0 then
    // shows that no copy slipped into the backpack.
    ASSERT_TRUE(TapSlot(SlotOf(Worn, ItemId::Iron_Boots)));
    EXPECT_NE(Player().Armor().Boots(), nullptr);
    EXPECT_EQ(Owned(ItemId::Iron_Boots), 0);
}

TEST_F(ArmorPage, ADragTurnsTheOneFigure) {
    OpenInventory("ArmorTab");
    Screen::Escape();
    OpenInventory("ArmorTab");
    const Engine::Transform& container = Engine::Scenes::FindFirst<ArmorPreviewProvider>()->ModelContainer();
    // The page was opened twice, and a second figure left in the container would show up as a
    // second child.
    EXPECT_EQ(container.ChildCount(), 1);
    const float before = container.EulerAngles().y;
    Drag(MiddleOf(*Engine::Scenes::Find("Card/Figure")), {90, 0});
    EXPECT_NEAR(container.EulerAngles().y, before - 90, 20);
}

}  // namespace

}  // namespace Vantor::Cubora
