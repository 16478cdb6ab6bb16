#include <gtest/gtest.h>

#include "TestWorld.h"
#include "world/blocks/kinds/PlantBlocks.h"
#include "world/blocks/kinds/SoilBlocks.h"

using namespace Vantor::Cubora;

namespace {

using enum ItemId;

constexpr Vector3i Ground(4, 10, 4), Above(4, 11, 4);

struct BlockKindsTest : testing::Test, TestGame {};

}  // namespace

// --- Standing

TEST_F(BlockKindsTest, EachKindChoosesItsGround) {
    const struct {
        BlockData Placed, Ground, Target;
        bool Stands;
    } cases[] = {
        {BlockData(Sapling), BlockData(Dirt), {}, true},
        {BlockData(Sapling), BlockData(Farmland), {}, false},
        {BlockData(Sapling), BlockData(Dirt), BlockData(Carpet), false},
        {BlockData(Sapling), BlockData(Dirt), BlockData(Sapling), false},
        {BlockData(Sapling, 1), BlockData(Dirt), BlockData(Sapling), true},
        {BlockData(Dead_Bush), BlockData(Stone), {}, false},
        {BlockData(Dead_Bush), BlockData(Hardened_Clay), {}, true},
        {BlockData(Sugar_Canes), BlockData(Sand), {}, false},
        {BlockData(Sugar_Canes), BlockData(Sugar_Canes), {}, true},
        {BlockData(Cactus), BlockData(Sand), {}, true},
        {BlockData(Cactus), BlockData(Grass_Block), {}, false},
        {BlockData(Melon_block), BlockData(Air), {}, true},
        {BlockData(Pumpkin), BlockData(Air), {}, false},
        {BlockData(Melon_block), BlockData(Piston_Head), {}, true},
        {BlockData(Pumpkin), BlockData(Piston_Head), {}, false},
        {BlockData(Flower_Pot_Block), BlockData(Stone), {}, true},
        {BlockData(Flower_Pot_Block), BlockData(Glass), {}, false},
        {BlockData(Flower_Pot_Block), BlockData(Stone), BlockData(Lantern), false},
        {BlockData(Carpet), BlockData(Air), {}, false},
        {BlockData(Carpet), BlockData(Stone), {}, true},
        {BlockData(Snow), BlockData(Glass), {}, false},
        {BlockData(Snow), BlockData({.ItemId = Stone_Slab, .Height = 7}), {}, false},
        {BlockData(Snow), BlockData({.ItemId = Stone_Slab, .Height = 7, .AdditionalData = 1}), {}, true},
        {BlockData(Snow), BlockData(Oak_Wood_Stairs), {}, false},
        {BlockData(Snow), BlockData({.ItemId = Oak_Wood_Stairs, .AdditionalData = 5}), {}, true},
        {BlockData(Nether_Brick_Fence), BlockData(Flower_Pot_Block), {}, false},
        {BlockData(Glass_Pane), BlockData(ItemId::Chest), {}, false},
        {BlockData(Glass_Pane), BlockData(Stone), {}, true},
    };
    for (const auto& c : cases) {
        Blocks.Put(Ground, c.Ground);
        Blocks.Put(Above, c.Target);
        EXPECT_EQ(Build(Above, c.Placed, true), c.Stands) << c.Placed.ToString() << " on " << c.Ground.ToString();
        EXPECT_EQ(At(Above), c.Target);
        EXPECT_EQ(Build(Above, c.Placed), c.Stands);
        EXPECT_EQ(At(Above).ItemId(), c.Stands ? c.Placed.ItemId() : c.Target.ItemId()) << c.Placed.ToString();
    }
}

TEST_F(BlockKindsTest, PlannedFlowerMayStandInAnEmptyCell) {
    Blocks.Put(Ground, Grass_Block);
    for (auto [id, stands] : {std::pair(Flower, true), std::pair(Sapling, false)}) {
        BlockData planned(id);
        planned.SetIsBlueprint(true);
        EXPECT_EQ(Build(Above, planned, true), stands) << ToString(id);
    }
}

TEST_F(BlockKindsTest, CaneNeedsWaterBesideItsGround) {
    Blocks.Put(Ground, Sand);
    Blocks.Put(Ground + Vector3i(1, 0, 1), Flowing_Water);
    EXPECT_FALSE(Place(Above, Sugar_Canes));
    Blocks.Put(Ground + Vector3i::Right, Flowing_Water);
    EXPECT_TRUE(Place(Above, Sugar_Canes));

    Blocks.Put(Above + Vector3i(0, 2, 0), Sugar_Canes);
    BlockDataPosition top = Blocks.GetBlockDataPosition(Above + Vector3i(0, 3, 0), false);
    EXPECT_EQ(BlockSugarCane::GetLowerSugarCaneWorldPos(top), Above);
}

TEST_F(BlockKindsTest, CactusStandsAlone) {
    Blocks.Put(Ground, Sand);
    for (auto [id, stands] : {std::pair(Stone, false), std::pair(Standing_Sign, false),
                              std::pair(Flower_Pot_Block, true), std::pair(Torch, true)}) {
        Blocks.Put(Above + Vector3i::Forward, id);
        EXPECT_EQ(Build(Above, BlockData(Cactus), true), stands) << ToString(id);
    }
}

// --- Shapes

TEST_F(BlockKindsTest, StairsAndSlabsTakeTheTappedHalf) {
    const struct {
        Direction NormalDirInv;
        float HitHeight;
        bool IsUpper;
    } cases[] = {
        {Direction::Down, 11.4f, false}, {Direction::Up, 10.6f, true},    {Direction::West, 11.3f, true},
        {Direction::West, 10.8f, false}, {Direction::West, 11.0f, false}, {Direction::West, 10.5f, true},
        {Direction::West, 11.5f, false},
    };
    for (const auto& c : cases) {
        EXPECT_TRUE(Place(Above, Oak_Wood_Stairs, 3, c.NormalDirInv, c.HitHeight));
        EXPECT_EQ(At(Above), BlockData({.ItemId = Oak_Wood_Stairs, .AdditionalData = uint8_t(c.IsUpper ? 5 : 0)}))
            << c.HitHeight;
        EXPECT_TRUE(Place(Above, Stone_Slab, 4, c.NormalDirInv, c.HitHeight));
        EXPECT_EQ(
            At(Above),
            BlockData({.ItemId = Stone_Slab, .DecorId = 4, .Height = 7, .AdditionalData = uint8_t(c.IsUpper ? 1 : 0)}))
            << c.HitHeight;
        Blocks.Put(Above, Air);
    }
}

TEST_F(BlockKindsTest, EqualSlabsMerge) {
    const struct {
        ItemId Slab;
        uint8_t Decor;
        BlockData Whole;
    } cases[] = {
        {Stone_Slab, 5, BlockData(Stone_Bricks)},
        {Stone_Slab, 2, BlockData(Wood_Slab)},
        {Stone_Slab, 9, BlockData(Stone)},
        {Wood_Slab, 3, BlockData(Wooden_Planks, 3)},
        {Red_Sandstone_Slab, 0, BlockData(Red_Sandstone)},
    };
    for (const auto& c : cases) {
        Blocks.Put(Above, BlockData({.ItemId = c.Slab, .DecorId = c.Decor, .Height = 7}));
        EXPECT_TRUE(Place(Above, c.Slab, c.Decor));
        EXPECT_EQ(At(Above), c.Whole);
    }
    Blocks.Put(Above, BlockData({.ItemId = Stone_Slab, .DecorId = 1, .Height = 7}));
    EXPECT_TRUE(Place(Above, Stone_Slab, 4));
    EXPECT_EQ(At(Above).ItemId(), Stone_Slab);
}

TEST_F(BlockKindsTest, TrowelTurnsASlopeThroughItsTwentyShapes) {
    EXPECT_TRUE(Place(Above, SlopeStone, 3, Direction::Down, 0, Engine::Vector3::Left));
    BlockData placed = At(Above);
    EXPECT_EQ(placed, BlockData({.ItemId = SlopeStone, .DecorId = 3, .Face = Direction::East, .AdditionalData = 3}));

    EXPECT_FALSE(Tap(Above));
    Player.Hold(Trowel);
    EXPECT_TRUE(Tap(Above));
    EXPECT_EQ(At(Above).AdditionalData(), 4);
    EXPECT_EQ(At(Above).FaceDirection(), Direction::Up);
    for (int i = 0; i < 19; ++i) Tap(Above);
    EXPECT_EQ(At(Above), placed);
}

TEST_F(BlockKindsTest, SnowGrowsIntoABlock) {
    Blocks.Put(Ground, Stone);
    for (int layers = 1; layers < 8; ++layers) {
        EXPECT_TRUE(Place(Above, Snow));
        EXPECT_EQ(At(Above), BlockData({.ItemId = Snow, .Height = 2 * layers, .AdditionalData = uint8_t(layers)}));
    }
    EXPECT_TRUE(Place(Above, Snow));
    EXPECT_EQ(At(Above), BlockData(Snow_Block));

    Blocks.Put(Above, Fire);
    EXPECT_FALSE(Build(Above, BlockData(Snow), true));
    EXPECT_EQ(At(Above), BlockDatas::AirBlock);
    EXPECT_EQ(Blocks.Announced.size(), 1u);
}

TEST_F(BlockKindsTest, VinesHangOnWhatHoldsThem) {
    const struct {
        ItemId Placed, Support;
        bool Hangs;
    } cases[] = {
        {Vines, Stone, true},  {Vines, Glass_Pane, false},  {Vines, Wood_Slab, false}, {Vines, Wool, true},
        {Ladder, Wool, false}, {Ladder, Oak_Fence, false},  {Ladder, Stone, true},     {Ladder, Quartz_Stairs, false},
        {Garland, Wool, true}, {Garland, Glass_Pane, true}, {Garland, Torch, false},
    };
    for (const auto& c : cases) {
        Blocks.Put(Above + Vector3i::Forward, c.Support);
        Blocks.Put(Above, Air);
        EXPECT_EQ(Place(Above, c.Placed, 0, Direction::North), c.Hangs)
            << ToString(c.Placed) << " on " << ToString(c.Support);
        EXPECT_EQ(At(Above), c.Hangs ? BlockData({.ItemId = c.Placed, .Width = 1, .Overlay = Direction::North})
                                     : BlockDatas::AirBlock);
    }
    // From the top of a block the sides are tried in turn.
    Blocks.Put(Above + Vector3i::Forward, Stone);
    Blocks.Put(Above + Vector3i::Right, Stone);
    EXPECT_TRUE(Place(Above, Vines, 0, Direction::Down));
    EXPECT_EQ(At(Above).OverlayDirection(), Direction::East);
    EXPECT_FALSE(Place({-4, 20, -4}, Vines, 0, Direction::Down));
}

// --- Joined blocks

TEST_F(BlockKindsTest, FencesJoinTheirFamilyAndWalls) {
    Blocks.Put(Above + Vector3i::Left, Oak_Fence);
    Blocks.Put(Above + Vector3i::Right, Cobblestone_Wall);
    Blocks.Put(Above + Vector3i::Forward, ItemId::Chest);
    Blocks.Put(Above + Vector3i::Back, Stone);
    EXPECT_TRUE(Place(Above, Oak_Fence, 2));
    EXPECT_EQ(At(Above).AdditionalData(), 1 | 8);
    EXPECT_EQ(At(Above + Vector3i::Left).AdditionalData(), 4);
    EXPECT_EQ(At(Above + Vector3i::Right).AdditionalData(), 0);
    EXPECT_EQ(Blocks.Announced.size(), 2u);
}

TEST_F(BlockKindsTest, PanesJoinBarsAndGlass) {
    Blocks.Put(Above + Vector3i::Left, Iron_Bars);
    Blocks.Put(Above + Vector3i::Right, Glass);
    Blocks.Put(Above + Vector3i::Forward, Ice);
    EXPECT_TRUE(Place(Above, Glass_Pane, 4));
    EXPECT_EQ(At(Above), BlockData({.ItemId = Glass_Pane, .DecorId = 4, .AdditionalData = 1 | 4}));
    EXPECT_EQ(At(Above + Vector3i::Left).AdditionalData(), 4);
}

// --- Taps

TEST_F(BlockKindsTest, SeedsGoOntoFarmland) {
    Blocks.Put(Ground, Farmland);
    Player.Hold(Wheat);
    EXPECT_FALSE(Tap(Ground));
    Player.Hold(Pumpkin_Seeds);
    EXPECT_TRUE(Tap(Ground));
    EXPECT_EQ(At(Above), BlockData({.ItemId = Pumpkin_Stem, .Height = 1}));
    EXPECT_EQ(Player.Spent, 1);
    EXPECT_FALSE(Tap(Ground));

    Blocks.Put(Above, Air);
    Game.WorldData.GameType = GameType::Creative;
    EXPECT_TRUE(Tap(Ground));
    EXPECT_EQ(Player.Spent, 1);

    Blocks.Put({4, 127, 4}, Farmland);
    EXPECT_FALSE(Tap({4, 127, 4}));
}

TEST_F(BlockKindsTest, CocoaGrowsOnJungleLogs) {
    Blocks.Put({15, 10, 4}, Wood, 3);
    Player.Hold(Cocoa);
    EXPECT_FALSE(Tap({15, 10, 4}));
    EXPECT_FALSE(Tap({15, 10, 4}, Engine::Vector3::Right));  // nothing is loaded there
    EXPECT_TRUE(Tap({15, 10, 4}, Engine::Vector3::Left));
    EXPECT_EQ(At({14, 10, 4}),
              BlockData({.ItemId = Cocoa, .Width = 7, .Face = Direction::West, .Overlay = Direction::East}));
    Blocks.Put(Ground, Wood, 0);
    EXPECT_FALSE(Tap(Ground, Engine::Vector3::Left));
}

TEST_F(BlockKindsTest, NetherWartGrowsOnSoulSandOfAnyShape) {
    Player.Hold(Nether_Wart_Item);
    for (BlockData soulSand : {BlockData(Soul_Sand_Block), BlockData(SlopeSpecial, 15)}) {
        Blocks.Put(Ground, soulSand);
        Blocks.Put(Above, Air);
        EXPECT_TRUE(Tap(Ground));
        EXPECT_EQ(At(Above), BlockData(Nether_Wart));
        EXPECT_FALSE(Tap(Ground));
    }
    Player.Hold(Flint_and_Steel);
    Blocks.Put(Ground, Soul_Sand_Block);
    Blocks.Put(Above, Air);
    EXPECT_FALSE(Tap(Ground));
}

TEST_F(BlockKindsTest, ConcretePowderHardensInLiquids) {
    for (auto [powder, solid] : {std::pair(Concrete_Powder, Concrete), std::pair(SlopeConcretePowder, SlopeConcrete)}) {
        Blocks.Put(Above, Flowing_Lava);
        EXPECT_TRUE(Place(Above, powder, 11));
        EXPECT_EQ(At(Above).ItemId(), solid);
        EXPECT_EQ(At(Above).DecorId(), 11);
        Blocks.Put(Above, Air);
        EXPECT_TRUE(Place(Above, powder, 11));
        EXPECT_EQ(At(Above).ItemId(), powder);
    }
}

TEST_F(BlockKindsTest, ObsidianLightsNoFireAmongPeers) {
    Blocks.Put(Ground, Obsidian);
    Player.Hold(Flint_and_Steel);
    Game.IsPeer2PeerServer = true;
    EXPECT_FALSE(Tap(Ground));
    Game.IsPeer2PeerServer = false;
    EXPECT_TRUE(Tap(Ground));
    EXPECT_EQ(At(Above), BlockDatas::FireBlock);
}

TEST_F(BlockKindsTest, PotHoldsOnePlant) {
    Blocks.Put(Ground, Stone);
    EXPECT_TRUE(Place(Above, Flower_Pot_Block));
    Player.Hold(Sapling, 2);
    Player.Sneaks = true;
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

    const struct {
        uint8_t Code;
        ItemId Plant;
        uint8_t Decor;
    } cases[] = {{0x11, Flower, 1}, {11, Shrub, 0}, {10, Dead_Bush, 0}, {0x53, Sapling, 5}, {4, Air, 0}, {0, Air, 0}};
    for (const auto& c : cases) {
        ItemId plant;
        uint8_t decor;
        EXPECT_EQ(BlockFlowerPot::GetPlant(c.Code, plant, decor), c.Plant != Air);
        EXPECT_EQ(plant, c.Plant);
        EXPECT_EQ(decor, c.Decor);
    }
}

// --- Liquids

TEST_F(BlockKindsTest, BucketScoopsOnlySources) {
    Player.Hold(Bucket);
    for (ItemId liquid : {Flowing_Water, Flowing_Lava}) {
        Blocks.Put(Ground, BlockData({.ItemId = liquid, .Height = 13}));
        EXPECT_FALSE(Tap(Ground));
        Blocks.Put(Ground, liquid);
        EXPECT_TRUE(Tap(Ground));
        EXPECT_EQ(At(Ground), BlockDatas::AirBlock);
    }
    EXPECT_EQ(Player.Spent, 2);
    Game.WorldData.GameType = GameType::Creative;
    Blocks.Put(Ground, Flowing_Water);
    EXPECT_TRUE(Tap(Ground));
    EXPECT_EQ(Player.Spent, 2);
}

TEST_F(BlockKindsTest, LilyPadLiesOnWater) {
    Player.Hold(Lily_Pad);
    Blocks.Put(Ground, Flowing_Water);
    EXPECT_TRUE(Tap(Ground, Engine::Vector3::Right));
    EXPECT_EQ(Player.Spent, 0);
    EXPECT_TRUE(Tap(Ground));
    EXPECT_TRUE(Tap(Ground));
    EXPECT_EQ(At(Above).ItemId(), Lily_Pad);
    EXPECT_EQ(Player.Spent, 1);
}

TEST_F(BlockKindsTest, PouredLiquidWashesPlantsAway) {
    std::vector<ItemId> washed;
    Events.NonSolidBlockDestroyedByWater.Add(
        [&](Vector3i, const BlockData& old, bool) { washed.push_back(old.ItemId()); });
    for (ItemId target : {Air, Flowing_Lava, Torch, Flower}) {
        Blocks.Put(Above, target);
        EXPECT_TRUE(Place(Above, Water_Bucket));
        EXPECT_EQ(At(Above).ItemId(), Flowing_Water);
    }
    EXPECT_EQ(washed, (std::vector{Torch, Flower}));
}

TEST_F(BlockKindsTest, SpongeSoaksUpWhatItReaches) {
    EXPECT_TRUE(Place(Above, Sponge));
    EXPECT_EQ(At(Above).DecorId(), 0);

    for (int x = -15; x < 16; ++x) Blocks.Put({x, 20, 0}, Flowing_Water);
    EXPECT_TRUE(Place({0, 20, 0}, Sponge));
    EXPECT_EQ(At({0, 20, 0}), BlockData(Sponge, 1));
    EXPECT_EQ(At({7, 20, 0}), BlockDatas::AirBlock);
    EXPECT_EQ(At({8, 20, 0}).ItemId(), Flowing_Water);

    for (int x = -8; x < 8; ++x)
        for (int z = -8; z < 8; ++z) Blocks.Put({x, 30, z}, Flowing_Water);
    Blocks.Announced.clear();
    EXPECT_TRUE(Place({0, 30, 0}, Sponge));
    EXPECT_EQ(Blocks.Announced.size(), 65u);
}

// --- Lights

TEST_F(BlockKindsTest, TorchFindsItsHold) {
    Blocks.Put(Ground, Stone);
    EXPECT_TRUE(Place(Above, Torch));
    EXPECT_EQ(At(Above), BlockData({.ItemId = Torch, .Width = 1}));
    EXPECT_EQ(TileEntities.Registered.size(), 1u);

    const Vector3i north = Above + Vector3i::Forward;
    Blocks.Put(Above, Air);
    EXPECT_FALSE(Place(Above, Torch, 0, Direction::North));
    Blocks.Put(north, Stone);
    EXPECT_TRUE(Place(Above, Torch, 0, Direction::North));
    const BlockData onWall({.ItemId = Torch, .DecorId = 1, .Width = 1, .Overlay = Direction::North});
    EXPECT_EQ(At(Above), onWall);

    // In a fire it looks for a wall itself, in tall grass it stands.
    Blocks.Put(Above, Fire);
    EXPECT_TRUE(Place(Above, Torch));
    EXPECT_EQ(At(Above), onWall);
    Blocks.Put(north, Ladder);
    Blocks.Put(Above, Sunflower, 2);
    EXPECT_TRUE(Place(Above, Torch, 0, Direction::North));
    EXPECT_EQ(At(Above).DecorId(), 0);

    Blocks.Put(Above, Air);
    Blocks.Put(Ground, Leaves);
    EXPECT_FALSE(Place(Above, Torch));
}

TEST_F(BlockKindsTest, LanternStandsOrHangs) {
    Blocks.Put(Ground, Stone);
    EXPECT_FALSE(Place(Above, Lantern, 0, Direction::North));
    EXPECT_TRUE(Place(Above, Lantern));
    EXPECT_EQ(At(Above), BlockData({.ItemId = Lantern, .Overlay = Direction::None}));
    EXPECT_TRUE(Place({4, 9, 4}, Lantern, 0, Direction::Up));
    EXPECT_EQ(At({4, 9, 4}).OverlayDirection(), Direction::Up);
}

TEST_F(BlockKindsTest, CampfireNeedsFullGround) {
    Blocks.Put(Ground, Glass_Pane);
    EXPECT_FALSE(Place(Above, ItemId::Campfire));
    Blocks.Put(Ground, Stone);
    EXPECT_TRUE(Place(Above, ItemId::Campfire));
    EXPECT_EQ(At(Above).GetHeight(), 11);
    EXPECT_EQ(TileEntities.Registered.size(), 1u);
}

TEST_F(BlockKindsTest, TapPutsFireOut) {
    Blocks.Put(Above, Fire);
    Player.Hold(Stone);
    EXPECT_FALSE(Tap(Above));
    Player.Hold(Flint_and_Steel);
    EXPECT_TRUE(Tap(Above));
    EXPECT_EQ(At(Above).ItemId(), Fire);
    Player.Held = nullptr;
    EXPECT_TRUE(Tap(Above));
    EXPECT_EQ(At(Above), BlockDatas::AirBlock);
}
