/*
 * Checks how things pass between the world, the backpack, the hand and the ground, mostly through
 * simulated input. A test sets up blocks and items, aims with LookAt, then taps, holds or walks,
 * and lets ticks pass where drops and pick-ups need them. Afterwards it compares counts from Owned
 * and Lying with what was there before.
 */
#include "SurvivalPlay.h"
#include "common/Vector3Extension.h"
#include "frame/texts/UIElement.h"
#include "items/ItemGO.h"
#include "ui/hud/ActionButtonPanelOptions.h"

namespace Vantor::Cubora {

using Handling = SurvivalPlay;
using Picking = CreativePlay;

TEST_F(Handling, WhatIsDugIsPickedUpAndBuiltAgain) {
    const Vector3i cell = At(0, 0, 1);
    Put(cell, BlockData(ItemId::Dirt));
    LookAt(cell);
    HoldUntil([&] { return IdAt(cell) == ItemId::Air; });
    Until([] { return Owned(ItemId::Dirt) == 1; });
    ASSERT_NE(Player().ItemInHand(), nullptr);
    LookAt(At(0, -1, 3));
    Tap();
    EXPECT_EQ(IdAt(At(0, 0, 3)), ItemId::Dirt);
    EXPECT_EQ(Player().ItemInHand(), nullptr);
}

TEST_F(Handling, ABetterToolDigsFasterAndBreaksInTheEnd) {
    const Vector3i cell = At(0, 1, 3);
    // Puts the stone back for every run, so that the three durations differ by the tool in the
    // hand and nothing else.
    auto dig = [&] {
        Put(cell, BlockData(ItemId::Stone));
        LookAt(cell, Vector3i::Back);
        Ticks(6);
        return HoldUntil([&] { return IdAt(cell) == ItemId::Air; });
    };
    const int byHand = dig();
    Give(ItemId::Wooden_Pickaxe);
    const int byWood = dig();
    // One point of durability is used up by the single block dug below. The damage has to be read
    // before that, because it falls back to 1 with the pickaxe gone.
    Give(ItemId::Iron_Pickaxe)->ItemProperties.SetDurability(1);
    EXPECT_GT(Stats().Damage(), 1);
    const int byIron = dig();
    EXPECT_TRUE(byIron < byWood && byWood < byHand && byHand < 600) << byIron << " " << byWood << " " << byHand;
    EXPECT_EQ(Owned(ItemId::Iron_Pickaxe), 0);
    EXPECT_EQ(Stats().Damage(), 1);
}

TEST_F(Handling, AFullBackpackTakesOnlyWhatFits) {
    // The started stack of 39 has room for 64 - 39 = 25 more, so of the 40 dropped 15 stay on the
    // ground.
    Give(ItemId::Stone, 39);
    FillBackpack();
    Locator().DropManager()->DropItem(At(), ItemSet::GetItemClone(ItemId::Stone, 0, 40));
    Ticks(100);
    EXPECT_EQ(Owned(ItemId::Stone), 64);
    EXPECT_EQ(Lying(ItemId::Stone), 15);
}

TEST_F(Handling, WhatFindsNoRoomOnArrivalLiesWhereItIsSeen) {
    FillBackpack();
    // Frees one slot for two different items that cannot share it, so one of them must stay
    // outside.
    Player().Backpack().RemoveItem(*Player().Backpack().GetItems()[0], 64);
    StandAt(At(0, 0, -6));
    for (const ItemId id : {ItemId::Dirt, ItemId::Cobblestone})
        Locator().DropManager()->DropItem(At(), ItemSet::GetItemClone(id, 0, 1));
    Ticks(60);
    LookAt(At());
    HoldKeys({'w'}, 25);
    Ticks(100);
    EXPECT_EQ(Lying(ItemId::Dirt) + Lying(ItemId::Cobblestone), 1);
    // The object that is drawn and the recorded position must agree on the cell, or the refused
    // item would be seen where it does not lie.
    for (const auto& lying : Locator().DropManager()->Items())
        EXPECT_EQ(RoundToV3i(lying->ItemGO->GetTransform().Position()), RoundToV3i(lying->ItemPosition()));
}

TEST_F(Handling, TheLongerASlotIsHeldTheMoreIsDropped) {
    Player().RequestDropOnHotbarViewerHold(Give(ItemId::Stone, 64), 0.5f);
    EXPECT_TRUE(Owned(ItemId::Stone) == 32 && Lying(ItemId::Stone) == 32);
    const auto stick = Give(ItemId::Stick);
    // 0.9 of a single stick is less than one whole piece, so nothing falls.
    Player().RequestDropOnHotbarViewerHold(stick, 0.9f);
    EXPECT_EQ(Lying(ItemId::Stick), 0);
    // The second call comes with the slot already emptied and must not drop the stick again.
    for (int i = 0; i < 2; i++) Player().RequestDropOnHotbarViewerHold(stick, 1);
    EXPECT_EQ(Lying(ItemId::Stick), 1);
    EXPECT_EQ(Player().ItemInHand(), nullptr);
}

TEST_F(Handling, ScatteredThingsLieAroundUnlessTheyVanish) {
    Give(ItemId::Stone, 5);
    Give(ItemId::Iron_Sword)->ItemProperties.Enchantment.Enchantments.push_back({1, EnchantmentType::VanishingCurse});
    Player().ThrowItems(Player().Backpack().GetItems());
    EXPECT_TRUE(Player().Backpack().IsEmpty());
    EXPECT_TRUE(Lying(ItemId::Stone) == 5 && Lying(ItemId::Iron_Sword) == 0);
}

TEST_F(Handling, ABrokenCarrotOnAStickLeavesItsRodInTheHand) {
    Give(ItemId::Carrot_On_A_Stick)->ItemProperties.SetDurability(0);
    ASSERT_NE(Player().ItemInHand(), nullptr);
    EXPECT_EQ(Player().ItemInHand()->ItemId, ItemId::Fishing_Rod);
    EXPECT_EQ(Player().Backpack().GetItems().size(), 1u);
    EXPECT_EQ(Player().ActionButtonPanelOptions()->UIElement, UIElement::FishButton);
}

TEST_F(Picking, ThePickerTakesAFullStackOfWhatItPointsAt) {
    Hotbar& hotbar = Player().Hotbar();
    for (auto [block, item] : {std::pair(ItemId::Bricks, ItemId::Bricks), {ItemId::Burning_Furnace, ItemId::Furnace}}) {
        Give(ItemId::Picker);
        Put(At(0, 1, 3), BlockData(block));
        LookAt(At(0, 1, 3), Vector3i::Back);
        Tap();
        EXPECT_EQ(Player().ItemInHand()->ItemId, item);
        EXPECT_EQ(Owned(item), 64);
        hotbar.NextSlot();
    }
    // Bricks are in slot 0 and the furnace in the selected slot 1. Choosing bricks that the hotbar
    // already has makes the two change places.
    hotbar.SelectItem(1);
    Player().SelectItemInCreativeBackpack(ItemSet::GetItem(ItemId::Bricks, 0).get());
    EXPECT_EQ(hotbar.GetItemInSlot(0)->ItemId, ItemId::Furnace);
    EXPECT_EQ(Player().ItemInHand()->ItemId, ItemId::Bricks);
}

}  // namespace Vantor::Cubora
