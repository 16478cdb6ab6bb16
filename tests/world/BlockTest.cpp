/*
 * Tests what a block does when it is dug, tapped, lit or placed, and which box a cell fills. The
 * fixture doubles as the game: it is passed as *this where a block needs one. A test puts cells
 * with Blocks.Put, acts through Tap, Place, Build or a direct call, then reads the cells and what
 * was recorded in Sounds, Spawned, Blocks.Announced and Player.Worn. The framework builds a new
 * fixture for each test, but within one test these records pile up, so the order of steps matters.
 */
#include "world/blocks/Block.h"

#include <gtest/gtest.h>

#include "TestWorld.h"

using namespace Vantor::Cubora;

namespace {

constexpr Vector3i Ground(4, 10, 4), Above(4, 11, 4);

struct BlockTest : testing::Test, TestGame {};

}  // namespace

TEST_F(BlockTest, DiggingTimeFollowsToolMaterialAndWater) {
    using enum ToolType;
    using M = ItemMaterial;
    using W = WeaponType;
    // The seconds are written as factors to show where they come from. Stone with a stone pickaxe
    // takes 1.5 * 1.5 / 4 = 0.5625, by hand 1.5 * 5 = 7.5. Obsidian under a golden pickaxe keeps
    // the slow factor 5 and is still divided by the tool's 12.
    const struct {
        ItemId Id;
        ToolType Tool;
        W Weapon;
        M Material;
        float Seconds;
    } cases[] = {
        {ItemId::Glowstone, None, W::None, M::None, 0.3f * 1.5f},
        {ItemId::Stone, Pickaxe, W::None, M::Stone, 1.5f * 1.5f / 4},
        {ItemId::Stone, None, W::None, M::None, 1.5f * 5},
        {ItemId::Obsidian, Pickaxe, W::None, M::Golden, 50 * 5.0f / 12},
        {ItemId::Wool, Shears, W::None, M::None, 0.8f * 1.5f / 5},
        {ItemId::Leaves, Shears, W::None, M::None, 0.2f * 1.5f / 15},
        {ItemId::Cobweb, None, W::Sword, M::Iron, 4 * 1.5f / 15},
        {ItemId::Torch, None, W::None, M::None, 0.05f},
    };
    for (const auto& c : cases)
        EXPECT_FLOAT_EQ(BlockSet::GetBlock(c.Id, 0).DiggingTime(nullptr, c.Tool, c.Weapon, c.Material), c.Seconds)
            << ToString(c.Id);

    const Block& planks = BlockSet::GetBlock(ItemId::Wooden_Planks, 0);
    // Asks again on each call, so the changes made to Player between the calls show in the result.
    auto time = [&] { return planks.DiggingTime(&Player, None, W::None, M::None); };
    EXPECT_FLOAT_EQ(time(), 3);
    Player.SetWaterState(InLiquidState::Full);
    EXPECT_FLOAT_EQ(time(), 15);
    // The player is still under water, and the three effects are set together, so just their joint
    // result is pinned: 15 seconds drop to 1.2, less than the 3 it takes on dry land.
    Player.Effect.Aqua = true;
    Player.Effect.DigBonus = 1;
    Player.Effect.Haste = 0.8f;
    EXPECT_FLOAT_EQ(time(), 1.2f);
}

TEST_F(BlockTest, OnlyTheRightToolMakesABlockDrop) {
    using enum ToolType;
    using M = ItemMaterial;
    const Block& gold = BlockSet::GetBlock(ItemId::Gold_Ore, 0);
    EXPECT_TRUE(gold.CanDrop(Pickaxe, WeaponType::None, M::Iron));
    EXPECT_FALSE(gold.CanDrop(Pickaxe, WeaponType::None, M::Stone));
    // Iron is good enough here, so the refusal comes from the wrong kind of tool.
    EXPECT_FALSE(gold.CanDrop(Axe, WeaponType::Sword, M::Iron));
    EXPECT_FALSE(gold.CanDrop(Player));
    // The same player gets a drop from dirt, so the refusal for gold ore above depends on the
    // block.
    EXPECT_TRUE(BlockSet::GetBlock(ItemId::Dirt, 0).CanDrop(Player));
    EXPECT_FALSE(BlockSet::GetBlock(ItemId::Cake_Block, 0).CanDrop(Player));
}

TEST_F(BlockTest, InstantlyBreaksWhatHasNoHardness) {
    auto breaks = [](ItemId id) {
        return BlockSet::GetBlock(id, 0).IsBreakingInstantly(nullptr, ToolType::None, WeaponType::None,
                                                             ItemMaterial::None);
    };
    EXPECT_TRUE(breaks(ItemId::Flower));
    EXPECT_FALSE(breaks(ItemId::Snow));
    EXPECT_FALSE(breaks(ItemId::Bedrock));
}

TEST_F(BlockTest, FireNeedsFlintAirAndSomethingToStandOn) {
    Blocks.Put(Ground, ItemId::Stone);
    Player.Hold(ItemId::Stick);
    EXPECT_FALSE(Tap(Ground));
    EXPECT_TRUE(Sounds.empty());

    Player.Hold(ItemId::Flint_and_Steel);
    // A tap on the side of stone lights nothing, yet the flint is heard. The stick made no sound,
    // so the count is exactly one.
    EXPECT_FALSE(Tap(Ground, Engine::Vector3::Right));
    EXPECT_EQ(Sounds.size(), 1u);
    // The water is not in the cell where the fire would go but one higher, and that is enough to
    // stop it. Failed tries must not wear the flint.
    Blocks.Put(Above + Vector3i::Up, ItemId::Flowing_Water);
    EXPECT_FALSE(Tap(Ground));
    EXPECT_EQ(Player.Worn, 0);

    Blocks.Put(Above + Vector3i::Up, ItemId::Air);
    EXPECT_TRUE(Tap(Ground));
    EXPECT_EQ(At(Above), BlockDatas::FireBlock);
    EXPECT_EQ(Player.Worn, 1);
    // Neither Put nor the failed taps may announce anything, so the one entry belongs to the fire.
    // The assertion ends the test before an empty list is indexed.
    ASSERT_EQ(Blocks.Announced.size(), 1u);
    EXPECT_EQ(Blocks.Announced[0].Position, Above);

    // Wood also burns on its sides.
    Blocks.Put(Ground, ItemId::Wooden_Planks);
    // The same tap on stone returned false above, so the block itself makes the difference.
    EXPECT_TRUE(Tap(Ground, Engine::Vector3::Right));
}

TEST_F(BlockTest, HammerStartsFurnitureOnlyOfBuildingBlocks) {
    Blocks.Put(Ground, ItemId::Wooden_Planks);
    Player.Hold(ItemId::Hammer);
    EXPECT_FALSE(Tap(Ground));
    Game.WorldData.GameType = GameType::Creative;
    EXPECT_TRUE(Tap(Ground));
    // The game type is still Creative, so the refusal now comes from the hay bale.
    Blocks.Put(Ground, ItemId::Hay_Bale);
    EXPECT_FALSE(Tap(Ground));
}

TEST_F(BlockTest, FireSparesPlannedBlocksAndGlass) {
    // Hands the cell straight to its block, so it need not stand at Ground. What lies at Above is
    // still read from the world.
    auto ignite = [&](BlockData cell) {
        return BlockOf(cell).Ignite(nullptr, cell, Ground, Engine::Vector3::Up, *this);
    };
    BlockData planned(ItemId::Stone);
    planned.SetIsBlueprint(true);
    for (BlockData cell : {planned, BlockDatas::AirBlock, BlockData(ItemId::Glass)})
        EXPECT_FALSE(ignite(cell)) << cell.ToString();
    // A planned block takes up the room for the fire as well, even over plain stone. Clearing it
    // is the one change before the call that succeeds.
    Blocks.Put(Above, planned);
    EXPECT_FALSE(ignite(BlockData(ItemId::Stone)));
    Blocks.Put(Above, ItemId::Air);
    EXPECT_TRUE(ignite(BlockData(ItemId::Stone)));
}

TEST_F(BlockTest, HoeTillsDirtUnderAir) {
    Blocks.Put(Ground, ItemId::Dirt, 1);
    Player.HoldTool(ItemId::Iron_Hoe, ToolType::Hoe);
    // A torch over the dirt is enough to stop the hoe. The single point of wear at the end shows
    // that the refused tap cost nothing.
    Blocks.Put(Above, ItemId::Torch);
    EXPECT_FALSE(Tap(Ground));
    Blocks.Put(Above, ItemId::Air);
    EXPECT_TRUE(Tap(Ground));
    // Equality covers the whole cell, so the 1 given along with the dirt must not be carried over
    // into the farmland.
    EXPECT_EQ(At(Ground), BlockData(ItemId::Farmland));
    EXPECT_EQ(Player.Worn, 1);
}

TEST_F(BlockTest, PrimedTntTakesTheBlocksPlace) {
    Blocks.Put(Ground, ItemId::TNT);
    Block::IgniteTNT(Ground, *this, &Player);
    EXPECT_EQ(At(Ground), BlockDatas::AirBlock);
    // The entity is read by index below, so the test has to stop here if none was spawned.
    ASSERT_EQ(Spawned.size(), 1u);
    EXPECT_EQ(Spawned[0].Id, EntityId::PrimedTNT);
    EXPECT_EQ(Spawned[0].AdditionalData, std::vector<int32_t>{80});
    EXPECT_EQ(Spawned[0].StrData, "player");
}

TEST_F(BlockTest, PlacedBlockFacesThePlayerAndMayFall) {
    // The vector lies exactly between two sides, 0.7 along x and 0.7 against z. This pins how the
    // tie is settled: the block faces North.
    EXPECT_TRUE(Place(Ground, ItemId::Sand, 1, Direction::Down, 0, {0.7f, 0, -0.7f}));
    EXPECT_EQ(At(Ground), BlockData({.ItemId = ItemId::Sand, .DecorId = 1, .Face = Direction::North}));
    EXPECT_TRUE(SendsChanges);
    LetsFall = true;
    EXPECT_TRUE(Place(Ground, ItemId::Sand));
    EXPECT_FALSE(SendsChanges);
    // With true as its last argument, Build answers that the cell could be built and leaves the
    // world as it was, so Above is still air.
    EXPECT_TRUE(Build(Above, BlockData(ItemId::Sand), true));
    EXPECT_EQ(At(Above), BlockDatas::AirBlock);
}

TEST(Block, BoxFollowsTheCell) {
    // Centres are measured from the middle of the cell. A slab of Height 7 is (7 + 1) / 16 = 0.5
    // high, so on the floor its centre is -0.5 + 0.25 = -0.25. AdditionalData 1 moves it to the
    // upper half, at 0.25.
    const struct {
        BlockData Cell;
        Engine::Vector3 Centre, Size;
    } cases[] = {
        {BlockData(ItemId::Stone), {0, 0, 0}, {1, 1, 1}},
        {BlockData({.ItemId = ItemId::Stone_Slab, .Height = 7}), {0, -0.25f, 0}, {1, 0.5f, 1}},
        {BlockData({.ItemId = ItemId::Stone_Slab, .Height = 7, .AdditionalData = 1}), {0, 0.25f, 0}, {1, 0.5f, 1}},
        {BlockData({.ItemId = ItemId::Ladder, .Width = 1, .Overlay = Direction::North}),
         {0, 0, 0.4375f},
         {1, 1, 0.125f}},
        {BlockData({.ItemId = ItemId::Snow, .Height = 2, .AdditionalData = 1}), {0, -0.40625f, 0}, {1, 0.1875f, 1}},
        {BlockData({.ItemId = ItemId::Wooden_Trapdoor, .Height = 2}), {0, 0.40625f, 0}, {1, 0.1875f, 1}},
        {BlockData({.ItemId = ItemId::Wooden_Trapdoor, .Height = 2, .AdditionalData = 2}),
         {0, -0.40625f, 0},
         {1, 0.1875f, 1}},
        {BlockData({.ItemId = ItemId::Flower_Pot_Block, .Height = 6, .Width = 6}),
         {0, -0.375f, 0},
         {0.375f, 0.375f, 0.375f}},
    };
    for (const auto& c : cases) {
        Engine::Box box = GetBoundBox(c.Cell);
        // The expected numbers are whole thirty-seconds, which a float holds exactly, so no
        // tolerance is needed.
        EXPECT_EQ(box.centre, c.Centre) << c.Cell.ToString();
        EXPECT_EQ(box.Size(), c.Size) << c.Cell.ToString();
    }
}
