/*
 * Checks where torches, lanterns, campfires and fire can go and what cell data they leave behind.
 * A test lays the supporting cells itself, then places, taps or builds at a cell and compares the
 * result. Place and Tap act for the fixture's player, while BuildForNobody hands over a finished
 * cell, so missing support has to be noticed there once more.
 */
#include "KindsTest.h"

using namespace Vantor::Cubora;
using testing::ElementsAre;

namespace {

using enum ItemId;

using LightKindsTest = KindsTest;

}  // namespace

TEST_F(LightKindsTest, TorchFindsItsHold) {
    Blocks.Put(Ground, Stone);
    EXPECT_TRUE(Place(Above, ItemId::Torch));
    EXPECT_EQ(At(Above), BlockData({.ItemId = ItemId::Torch, .Width = 1}));
    EXPECT_EQ(TileEntities.Registered.size(), 1u);

    const Vector3i north = Above + Vector3i::Forward;
    // The standing torch is cleared so that the refusal which follows comes from the missing wall.
    Blocks.Put(Above, Air);
    EXPECT_FALSE(Place(Above, ItemId::Torch, 0, Direction::North));
    Blocks.Put(north, Stone);
    EXPECT_TRUE(Place(Above, ItemId::Torch, 0, Direction::North));
    // A wall torch has DecorId 1 and keeps the side of its support in Overlay; a standing one
    // leaves both at their defaults.
    const BlockData onWall({.ItemId = ItemId::Torch, .DecorId = 1, .Width = 1, .Overlay = Direction::North});
    EXPECT_EQ(At(Above), onWall);

    // In a fire it looks for a wall itself, in tall grass it stands.
    Blocks.Put(Above, Fire);
    EXPECT_TRUE(Place(Above, ItemId::Torch));
    EXPECT_EQ(At(Above), onWall);
    Blocks.Put(north, Ladder);
    Blocks.Put(Above, Sunflower, 2);
    EXPECT_TRUE(Place(Above, ItemId::Torch, 0, Direction::North));
    EXPECT_EQ(At(Above).DecorId(), 0);

    Blocks.Put(Above, Air);
    Blocks.Put(Ground, Leaves);
    EXPECT_FALSE(Place(Above, ItemId::Torch));
}

TEST_F(LightKindsTest, LanternStandsOrHangs) {
    Blocks.Put(Ground, Stone);
    // The stone below would hold a standing lantern, but the side asked for counts, and a lantern
    // can't hang on a wall.
    EXPECT_FALSE(Place(Above, Lantern, 0, Direction::North));
    EXPECT_TRUE(Place(Above, Lantern));
    EXPECT_EQ(At(Above), BlockData({.ItemId = Lantern, .Overlay = Direction::None}));
    EXPECT_TRUE(Place({4, 9, 4}, Lantern, 0, Direction::Up));
    EXPECT_EQ(At({4, 9, 4}).OverlayDirection(), Direction::Up);
}

TEST_F(LightKindsTest, CampfireNeedsFullGround) {
    Blocks.Put(Ground, Glass_Pane);
    EXPECT_FALSE(Place(Above, ItemId::Campfire));
    Blocks.Put(Ground, Stone);
    EXPECT_TRUE(Place(Above, ItemId::Campfire));
    EXPECT_EQ(At(Above).GetHeight(), 11);
    EXPECT_EQ(TileEntities.Registered.size(), 1u);
}

TEST_F(LightKindsTest, TapPutsFireOut) {
    Blocks.Put(Above, Fire);
    Player.Hold(Stone);
    EXPECT_FALSE(Tap(Above));
    Player.Hold(Flint_and_Steel);
    // Flint and steel on fire counts as handled but leaves it burning; it takes an empty hand to
    // put it out.
    EXPECT_TRUE(Tap(Above));
    EXPECT_EQ(At(Above).ItemId(), Fire);
    Player.Held = nullptr;
    EXPECT_TRUE(Tap(Above));
    EXPECT_EQ(At(Above), BlockDatas::AirBlock);
}

TEST_F(LightKindsTest, WhatNoPlayerPlacesIsCheckedWhenItIsBuilt) {
    const BlockData torch({.ItemId = Redstone_Torch_active, .DecorId = 1, .Width = 1, .Overlay = Direction::North});
    const BlockData lantern({.ItemId = Lantern, .Overlay = Direction::Up});
    EXPECT_FALSE(BuildForNobody(Above, torch));
    EXPECT_FALSE(BuildForNobody(Above, lantern));
    Blocks.Put(North, Stone);
    Blocks.Put(Above + Vector3i::Up, Stone);
    EXPECT_TRUE(BuildForNobody(Above, torch));
    EXPECT_TRUE(BuildForNobody(Above, lantern));
    // The lantern was built as well, yet the torch alone registers a tile entity.
    EXPECT_THAT(TileEntities.Registered,
                ElementsAre(Registration{Redstone_Torch_active, Above, "given name", nullptr}));
}
