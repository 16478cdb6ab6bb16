/*
 * Checks what ground or support plants and soil blocks need, which cell data they get, and how
 * taps with tools, seeds and bone meal targets turn out. Many tests run a table against the same
 * two cells, Ground and Above, and rewrite them in each round so that rounds don't influence one
 * another. Placing and tapping are separate paths: a lily pad, for one, isn't laid by Place. Two
 * lookups, for the foot of a cane and for the plant in a pot, are called directly.
 */
#include "KindsTest.h"
#include "world/blocks/kinds/PlantBlocks.h"
#include "world/blocks/kinds/SoilBlocks.h"

using namespace Vantor::Cubora;

namespace {

using enum ItemId;

using PlantKindsTest = KindsTest;

}  // namespace

TEST_F(PlantKindsTest, EachMakesItsCell) {
    // Held is placed over Ground and must leave Cell at Above. A Shrub with DecorId 0 turns into a
    // Dead_Bush, and leaves need no ground but get AdditionalData 1.
    const struct {
        BlockData Held;
        ItemId Ground;
        BlockData Cell;
    } cases[] = {
        {BlockData(Sapling, 4), Dirt, BlockData({.ItemId = Sapling, .DecorId = 4, .Face = Direction::East})},
        {BlockData(Shrub, 0), Dirt, BlockData({.ItemId = Dead_Bush, .Face = Direction::East})},
        {BlockData(Shrub, 2), Grass_Block, BlockData({.ItemId = Shrub, .DecorId = 2, .Face = Direction::East})},
        {BlockData(Red_Mushroom), Mycelium, BlockData(Red_Mushroom)},
        {BlockData(Leaves, 2), Air,
         BlockData({.ItemId = Leaves, .DecorId = 2, .Face = Direction::East, .AdditionalData = 1})},
        {BlockData(Flower_Pot_Block), Stone, BlockData({.ItemId = Flower_Pot_Block, .Height = 6, .Width = 6})},
        {BlockData(Lily_Pad), Flowing_Water, BlockDatas::AirBlock},
    };
    for (const auto& c : cases) {
        Blocks.Put(Ground, c.Ground);
        Blocks.Put(Above, Air);
        // The look goes west, so plants that store a Face get East. The result isn't compared,
        // since the lily pad's row expects the cell to stay air.
        Place(Above, c.Held.ItemId(), c.Held.DecorId(), Direction::Down, 0, Engine::Vector3::Left);
        EXPECT_EQ(At(Above), c.Cell) << c.Held.ToString();
    }
}

TEST_F(PlantKindsTest, NoFireStartsAtWhatTakesBoneMealOrSeeds) {
    Player.Hold(Flint_and_Steel);
    for (ItemId id : {Sapling, Sunflower, Flower, Dandelion, Crops, Melon_Stem, Cocoa, Sugar_Canes, Farmland}) {
        Blocks.Put(Ground, id);
        EXPECT_FALSE(Tap(Ground)) << NameOf(id);
    }
    for (ItemId id : {Dead_Bush, Vines, Grass_Block}) {
        Blocks.Put(Ground, id);
        // What an earlier tap left above the ground is cleared, so that it can't stop the next
        // fire.
        Blocks.Put(Above, Air);
        EXPECT_TRUE(Tap(Ground)) << NameOf(id);
    }
}

TEST_F(PlantKindsTest, HoeTillsGrassAndPathsUnderAir) {
    Player.HoldTool(Iron_Hoe, ToolType::Hoe);
    for (ItemId id : {Grass_Block, Grass_Path}) {
        Blocks.Put(Ground, id);
        // Even a torch on top keeps the soil from being tilled; the cell above has to be air.
        Blocks.Put(Above, ItemId::Torch);
        EXPECT_FALSE(Tap(Ground));
        Blocks.Put(Above, Air);
        EXPECT_TRUE(Tap(Ground));
        EXPECT_EQ(At(Ground), BlockData(Farmland));
    }
}

TEST_F(PlantKindsTest, PlannedFlowerMayStandInAnEmptyCell) {
    Blocks.Put(Ground, Grass_Block);
    for (auto [id, stands] : {std::pair(Flower, true), std::pair(Sapling, false)}) {
        BlockData planned(id);
        // Both plants stand over the same grass and carry the same blueprint mark, so the
        // difference comes from the kind of plant.
        planned.SetIsBlueprint(true);
        EXPECT_EQ(Build(Above, planned, true), stands) << ToString(id);
    }
}

TEST_F(PlantKindsTest, CaneNeedsWaterBesideItsGround) {
    Blocks.Put(Ground, Sand);
    // Water touching the ground block only at a corner doesn't count; it has to share a side.
    Blocks.Put(Ground + Vector3i(1, 0, 1), Flowing_Water);
    EXPECT_FALSE(Place(Above, Sugar_Canes));
    Blocks.Put(Ground + Vector3i::Right, Flowing_Water);
    EXPECT_TRUE(Place(Above, Sugar_Canes));

    Blocks.Put(Above + Vector3i(0, 2, 0), Sugar_Canes);
    BlockDataPosition top = Blocks.GetBlockDataPosition(Above + Vector3i(0, 3, 0), false);
    // The search starts one cell over the upper cane and has to come down to the lowest one, at
    // Above.
    EXPECT_EQ(BlockSugarCane::GetLowerSugarCaneWorldPos(top), Above);
}

TEST_F(PlantKindsTest, CactusStandsAlone) {
    Blocks.Put(Ground, Sand);
    for (auto [id, stands] : {std::pair(Stone, false), std::pair(Standing_Sign, false),
                              std::pair(Flower_Pot_Block, true), std::pair(ItemId::Torch, true)}) {
        // Stone and a standing sign beside the cactus prevent it, while a flower pot and a torch
        // don't.
        Blocks.Put(Above + Vector3i::Forward, id);
        EXPECT_EQ(Build(Above, BlockData(Cactus), true), stands) << ToString(id);
    }
}

TEST_F(PlantKindsTest, VinesHangOnWhatHoldsThem) {
    // The support is what decides, and differently for each plant: wool holds vines and garlands
    // but no ladder, and a glass pane holds garlands but no vines.
    const struct {
        ItemId Placed, Support;
        bool Hangs;
    } cases[] = {
        {Vines, Stone, true},        {Vines, Glass_Pane, false},      {Vines, Wood_Slab, false},
        {Vines, Wool, true},         {Ladder, Wool, false},           {Ladder, Oak_Fence, false},
        {Ladder, Stone, true},       {Ladder, Quartz_Stairs, false},  {Garland, Wool, true},
        {Garland, Glass_Pane, true}, {Garland, ItemId::Torch, false},
    };
    for (const auto& c : cases) {
        Blocks.Put(Above + Vector3i::Forward, c.Support);
        Blocks.Put(Above, Air);
        EXPECT_EQ(Place(Above, c.Placed, 0, Direction::North), c.Hangs)
            << ToString(c.Placed) << " on " << ToString(c.Support);
        // A refused placement must leave the cell as air, not half written.
        EXPECT_EQ(At(Above), c.Hangs ? BlockData({.ItemId = c.Placed, .Width = 1, .Overlay = Direction::North})
                                     : BlockDatas::AirBlock);
    }
    // From the top of a block the sides are tried in turn.
    Blocks.Put(Above + Vector3i::Forward, Stone);
    Blocks.Put(Above + Vector3i::Right, Stone);
    EXPECT_TRUE(Place(Above, Vines, 0, Direction::Down));
    // North and east both offer stone here, and East wins, so it is tried before North.
    EXPECT_EQ(At(Above).OverlayDirection(), Direction::East);
    EXPECT_FALSE(Place({-4, 20, -4}, Vines, 0, Direction::Down));
}

TEST_F(PlantKindsTest, SeedsGoOntoFarmland) {
    Blocks.Put(Ground, Farmland);
    Player.Hold(Wheat);
    // Wheat isn't a seed, so farmland ignores it.
    EXPECT_FALSE(Tap(Ground));
    Player.Hold(Pumpkin_Seeds);
    EXPECT_TRUE(Tap(Ground));
    EXPECT_EQ(At(Above), BlockData({.ItemId = Pumpkin_Stem, .Height = 1}));
    EXPECT_EQ(Player.Spent, 1);
    // The stem from the first tap fills the cell above, so a second seed is refused and not spent.
    EXPECT_FALSE(Tap(Ground));

    Blocks.Put(Above, Air);
    Game.WorldData.GameType = GameType::Creative;
    EXPECT_TRUE(Tap(Ground));
    EXPECT_EQ(Player.Spent, 1);

    // The stem would have to go to height 128, and the tap is refused there.
    Blocks.Put({4, 127, 4}, Farmland);
    EXPECT_FALSE(Tap({4, 127, 4}));
}

TEST_F(PlantKindsTest, PotHoldsOnePlant) {
    Blocks.Put(Ground, Stone);
    EXPECT_TRUE(Place(Above, Flower_Pot_Block));
    Player.Hold(Sapling, 2);
    Player.Sneaks = true;
    // Sneaking alone makes this fail.
    EXPECT_FALSE(Tap(Above));
    Player.Sneaks = false;
    Player.Hold(Shrub, 1);
    EXPECT_FALSE(Tap(Above));
    Player.Hold(Flower, 1);
    EXPECT_TRUE(Tap(Above));
    EXPECT_EQ(At(Above).AdditionalData(), 0x11);
    EXPECT_EQ(At(Above).HeightWidth(), 0x55);
    Player.Hold(Dandelion);
    EXPECT_FALSE(Tap(Above));

    // In these codes the upper four bits hold the decor and the lower four the kind of plant: 0x53
    // is kind 3, a Sapling, with decor 5, and 11 is a Shrub with decor 0. The codes 4 and 0 stand
    // for no plant.
    const struct {
        uint8_t Code;
        ItemId Plant;
        uint8_t Decor;
    } cases[] = {{0x11, Flower, 1}, {11, Shrub, 0}, {10, Dead_Bush, 0}, {0x53, Sapling, 5}, {4, Air, 0}, {0, Air, 0}};
    for (const auto& c : cases) {
        // Both variables start without a value, so GetPlant must write them even when it returns
        // false: Air and 0.
        ItemId plant;
        uint8_t decor;
        EXPECT_EQ(BlockFlowerPot::GetPlant(c.Code, plant, decor), c.Plant != Air);
        EXPECT_EQ(plant, c.Plant);
        EXPECT_EQ(decor, c.Decor);
    }
}
