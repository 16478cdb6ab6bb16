/*
 * Tests which cell each kind of building block makes when it is placed, what it accepts below it
 * or in its own cell, and how it answers a held item. The fixture is the game itself, as it
 * inherits TestGame: Place and Build act on its world, Tap uses the held item, and counters record
 * announcements and falling checks. Several tests use the same cell for several steps, so refused
 * steps come before the one that changes it.
 */
#include <gtest/gtest.h>

#include "TestWorld.h"
#include "world/blocks/kinds/SlopeBlocks.h"

using namespace Vantor::Cubora;

namespace {

using enum ItemId;

constexpr Vector3i Ground(4, 10, 4), Above(4, 11, 4);

struct BuildingKindsTest : testing::Test, TestGame {};

}  // namespace

TEST_F(BuildingKindsTest, EachKindMakesItsCell) {
    // The expected cell is given as bytes so that every stored part is compared. Place is always
    // handed decor 1, yet stairs and snow expect 0: they drop it. The last two columns count what
    // a single placing sets off.
    const struct {
        ItemId Id;
        uint8_t Decor, HeightWidth, Directions, Additional;
        int Announced, FallingChecks;
    } cases[] = {
        {Stone, 1, 0xFF, 0x39, 0, 0, 1},     {Brick_Stairs, 0, 0xFF, 0x39, 0, 1, 0},
        {Wood_Slab, 1, 0x7F, 0x38, 0, 0, 0}, {SlopeWool, 1, 0xFF, 0x39, 3, 0, 1},
        {Oak_Fence, 1, 0xFF, 0x39, 0, 1, 0}, {Nether_Brick_Fence, 1, 0xF1, 0x39, 0, 1, 0},
        {Iron_Bars, 1, 0xFF, 0x38, 0, 1, 0}, {Cobblestone_Wall, 1, 0xFF, 0x39, 0, 1, 0},
        {Carpet, 1, 0x1F, 0x38, 0, 0, 0},    {Snow, 0, 0x2F, 0x38, 1, 0, 0},
    };
    Blocks.Put(Ground, Stone);
    for (const auto& c : cases) {
        SCOPED_TRACE(ToString(c.Id));
        const auto cell =
            BlockData::FromBytes(uint8_t(c.Id), c.Decor, 0, c.HeightWidth, c.Directions, c.Additional, 0, 0);
        // Each row starts from an empty cell and zeroed counters, otherwise the kind placed before
        // would decide the result.
        Blocks.Put(Above, Air);
        Blocks.Announced.clear();
        FallingChecks = 0;

        // The trial build must leave the cell empty. It runs after the counters are cleared, so
        // anything it announced would spoil the counts below.
        EXPECT_TRUE(Build(Above, cell, true));
        EXPECT_EQ(At(Above), BlockDatas::AirBlock);
        // Cleared so that the true read below can only stem from the Place that follows.
        SendsChanges = false;
        EXPECT_TRUE(Place(Above, c.Id, 1, Direction::Down, 0, Engine::Vector3::Left));
        EXPECT_EQ(At(Above), cell);
        EXPECT_TRUE(SendsChanges);
        EXPECT_EQ(int(Blocks.Announced.size()), c.Announced);
        EXPECT_EQ(FallingChecks, c.FallingChecks);
    }
}

TEST_F(BuildingKindsTest, PlannedBlocksAreNoGround) {
    BlockData planned(ItemId::Chest);
    planned.SetIsBlueprint(true);
    Blocks.Put(Ground, planned);
    EXPECT_FALSE(Place(Above, Carpet));
    EXPECT_FALSE(Place(Above, Snow));
    // A pane asks for no ground, so the planned chest does not stop it.
    EXPECT_TRUE(Place(Above, Glass_Pane));
}

TEST_F(BuildingKindsTest, CarpetKeepsSnowAndBrickFencesOut) {
    Blocks.Put(Ground, Stone);
    Blocks.Put(Above, Carpet);
    EXPECT_FALSE(Place(Above, Snow));
    EXPECT_FALSE(Place(Above, Nether_Brick_Fence));
    // Comes last because it succeeds, while the refusals before it need the carpet still in place.
    EXPECT_TRUE(Place(Above, Oak_Fence));
}

TEST_F(BuildingKindsTest, SnowGrowsWhateverItLiesOn) {
    Blocks.Put(Ground, Ice);
    Blocks.Put(Above, BlockDatas::SnowBlockThin);
    EXPECT_TRUE(Place(Above, Snow));
    EXPECT_EQ(At(Above), BlockData({.ItemId = Snow, .Height = 2, .AdditionalData = 1}));
}

TEST_F(BuildingKindsTest, OnlyWoodenFencesCatchFireAndTheTapGoesOn) {
    Player.Hold(Flint_and_Steel);
    // The oak fence has to be last: its fire stays at Above, where the other two expect air.
    for (ItemId id : {Cobblestone_Wall, Nether_Brick_Fence, Oak_Fence}) {
        Blocks.Put(Ground, id);
        // The tap returns false even when the fence catches fire, so the result does not tell
        // whether a fire was lit. The cell above does.
        EXPECT_FALSE(Tap(Ground));
        EXPECT_EQ(At(Above).ItemId(), id == Oak_Fence ? Fire : Air) << ToString(id);
    }
}

TEST_F(BuildingKindsTest, CocoaReachesIntoTheNextChunk) {
    // The log stands at x = 0, so its left neighbour at x = -1 belongs to another chunk.
    Blocks.Put({0, 10, 4}, Wood, 3);
    Player.Hold(Cocoa);
    EXPECT_TRUE(Tap({0, 10, 4}, Engine::Vector3::Left));
    // The cocoa from the first tap is in the way now. One item spent and one announcement show
    // that this tap had no effect.
    EXPECT_FALSE(Tap({0, 10, 4}, Engine::Vector3::Left));
    EXPECT_EQ(At({-1, 10, 4}).ItemId(), Cocoa);
    EXPECT_EQ(Player.Spent, 1);
    ASSERT_EQ(Blocks.Announced.size(), 1u);
    EXPECT_EQ(Blocks.Announced[0].Position, Vector3i(-1, 10, 4));
}

TEST_F(BuildingKindsTest, SoulSandSlopeStillTakesTheTrowel) {
    Blocks.Put(Ground, BlockData({.ItemId = SlopeSpecial, .DecorId = 15, .AdditionalData = 255}));
    Player.Hold(Trowel);
    EXPECT_TRUE(Tap(Ground));
    // The trowel turns AdditionalData from 255 to 0 and sets the face, while the decor has to
    // survive.
    EXPECT_EQ(At(Ground), BlockData({.ItemId = SlopeSpecial, .DecorId = 15, .Face = Direction::North}));
    EXPECT_EQ(Sounds, std::vector<std::string>{"TrowelUse"});
    EXPECT_EQ(BlockSlopeBase::DirToAdditional(Direction::None), 4);
}
