/*
 * Checks the rules that single kinds of blocks follow when they are placed or tapped: what they
 * stand on, which shape they take, how they join neighbours and what they turn into. Each test
 * prepares cells with Blocks.Put, which sets them directly, then acts through Build, Place or Tap
 * and reads the cell back with At. Build with true as its last argument only asks whether the
 * block may stand. Tap depends on the item the player holds, so the tests choose it first with
 * Player.Hold.
 */
#include <gtest/gtest.h>

#include "TestWorld.h"

using namespace Vantor::Cubora;

namespace {

using enum ItemId;

// Above lies directly over Ground, so a block placed at Above stands on whatever Ground holds.
constexpr Vector3i Ground(4, 10, 4), Above(4, 11, 4);

struct BlockKindsTest : testing::Test, TestGame {};

}  // namespace

// --- Standing

TEST_F(BlockKindsTest, EachKindChoosesItsGround) {
    // Each row names the block, the cell under it and what already fills the target. Equal
    // saplings refuse each other, while one of another decor replaces the first. Snow needs a full
    // top: the slab with data 1 and the stairs with data 5 lie in the upper half and carry it.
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
        // Asks first without building; the next check shows that the target is untouched. The real
        // attempt afterwards must give the same answer.
        EXPECT_EQ(Build(Above, c.Placed, true), c.Stands) << c.Placed.ToString() << " on " << c.Ground.ToString();
        EXPECT_EQ(At(Above), c.Target);
        EXPECT_EQ(Build(Above, c.Placed), c.Stands);
        // A refused block leaves the former content of the target in place.
        EXPECT_EQ(At(Above).ItemId(), c.Stands ? c.Placed.ItemId() : c.Target.ItemId()) << c.Placed.ToString();
    }
}

// --- Shapes

TEST_F(BlockKindsTest, StairsAndSlabsTakeTheTappedHalf) {
    // Tapping from above or below fixes the half whatever the height. At a side the results fit
    // comparing the height with its nearest whole number, halves going to the even one: 11.3 is
    // above 11 and upper, 10.8 below 11 and lower, 10.5 above 10 and upper, 11.5 below 12 and
    // lower.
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
        // Stairs mark the upper half with 5 and slabs with 1. The decor 3 given for the stairs
        // does not reach the cell.
        EXPECT_EQ(At(Above), BlockData({.ItemId = Oak_Wood_Stairs, .AdditionalData = uint8_t(c.IsUpper ? 5 : 0)}))
            << c.HitHeight;
        EXPECT_TRUE(Place(Above, Stone_Slab, 4, c.NormalDirInv, c.HitHeight));
        EXPECT_EQ(
            At(Above),
            BlockData({.ItemId = Stone_Slab, .DecorId = 4, .Height = 7, .AdditionalData = uint8_t(c.IsUpper ? 1 : 0)}))
            << c.HitHeight;
        // The next case needs an empty cell, as the slab would otherwise still be in the way of
        // the stairs.
        Blocks.Put(Above, Air);
    }
}

TEST_F(BlockKindsTest, EqualSlabsMerge) {
    // The whole block depends on slab and decor together. Only the wood slab hands its decor on;
    // the stone slabs turn into different ids.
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
    // Slabs of unlike decor do not merge: Place still succeeds, but the cell keeps a slab.
    Blocks.Put(Above, BlockData({.ItemId = Stone_Slab, .DecorId = 1, .Height = 7}));
    EXPECT_TRUE(Place(Above, Stone_Slab, 4));
    EXPECT_EQ(At(Above).ItemId(), Stone_Slab);
}

TEST_F(BlockKindsTest, TrowelTurnsASlopeThroughItsTwentyShapes) {
    // The surface normal sets the facing: Left gives East. The new slope starts at shape 3.
    EXPECT_TRUE(Place(Above, SlopeStone, 3, Direction::Down, 0, Engine::Vector3::Left));
    BlockData placed = At(Above);
    EXPECT_EQ(placed, BlockData({.ItemId = SlopeStone, .DecorId = 3, .Face = Direction::East, .AdditionalData = 3}));

    EXPECT_FALSE(Tap(Above));
    Player.Hold(Trowel);
    EXPECT_TRUE(Tap(Above));
    EXPECT_EQ(At(Above).AdditionalData(), 4);
    // The trowel may change the facing along with the shape, so a full round has to restore both.
    EXPECT_EQ(At(Above).FaceDirection(), Direction::Up);
    // Together with the tap above this makes 20, which leads back to the first shape.
    for (int i = 0; i < 19; ++i) Tap(Above);
    EXPECT_EQ(At(Above), placed);
}

TEST_F(BlockKindsTest, SnowGrowsIntoABlock) {
    Blocks.Put(Ground, Stone);
    // Each layer adds 2 to the height and 1 to the data, so three layers have height 6 and data 3.
    // The eighth layer, placed after the loop, replaces the cell with a full snow block.
    for (int layers = 1; layers < 8; ++layers) {
        EXPECT_TRUE(Place(Above, Snow));
        EXPECT_EQ(At(Above), BlockData({.ItemId = Snow, .Height = 2 * layers, .AdditionalData = uint8_t(layers)}));
    }
    EXPECT_TRUE(Place(Above, Snow));
    EXPECT_EQ(At(Above), BlockData(Snow_Block));

    Blocks.Put(Above, Fire);
    // Even the mere question puts out the fire: the answer is no, yet the cell is air afterwards.
    EXPECT_FALSE(Build(Above, BlockData(Snow), true));
    EXPECT_EQ(At(Above), BlockDatas::AirBlock);
    EXPECT_EQ(Blocks.Announced.size(), 1u);
}

// --- Joined blocks

TEST_F(BlockKindsTest, FencesJoinTheirFamilyAndWalls) {
    Blocks.Put(Above + Vector3i::Left, Oak_Fence);
    Blocks.Put(Above + Vector3i::Right, Cobblestone_Wall);
    Blocks.Put(Above + Vector3i::Forward, ItemId::Chest);
    Blocks.Put(Above + Vector3i::Back, Stone);
    EXPECT_TRUE(Place(Above, Oak_Fence, 2));
    // 1 is the fence at the left and 8 the stone at the back. The cobblestone wall would have
    // added 4 and the chest 2, but neither is joined.
    EXPECT_EQ(At(Above).AdditionalData(), 1 | 8);
    // The neighbour is updated from its own point of view: the new fence is on its right, which is
    // bit 4. The cobblestone wall keeps 0.
    EXPECT_EQ(At(Above + Vector3i::Left).AdditionalData(), 4);
    EXPECT_EQ(At(Above + Vector3i::Right).AdditionalData(), 0);
    EXPECT_EQ(Blocks.Announced.size(), 2u);
}

TEST_F(BlockKindsTest, PanesJoinBarsAndGlass) {
    Blocks.Put(Above + Vector3i::Left, Iron_Bars);
    Blocks.Put(Above + Vector3i::Right, Glass);
    Blocks.Put(Above + Vector3i::Forward, Ice);
    EXPECT_TRUE(Place(Above, Glass_Pane, 4));
    // Bars at the left give 1 and glass at the right gives 4; ice is not joined, though it is a
    // whole block too.
    EXPECT_EQ(At(Above), BlockData({.ItemId = Glass_Pane, .DecorId = 4, .AdditionalData = 1 | 4}));
    EXPECT_EQ(At(Above + Vector3i::Left).AdditionalData(), 4);
}

// --- Taps

TEST_F(BlockKindsTest, CocoaGrowsOnJungleLogs) {
    // x 15 is the last row of its chunk, so the cell at its right belongs to a chunk that is not
    // loaded.
    Blocks.Put({15, 10, 4}, Wood, 3);
    Player.Hold(Cocoa);
    // Without a side the tap plants nothing.
    EXPECT_FALSE(Tap({15, 10, 4}));
    EXPECT_FALSE(Tap({15, 10, 4}, Engine::Vector3::Right));  // nothing is loaded there
    // The pod goes into the cell next to the tapped side, faces away from the log and names the
    // log's side in Overlay.
    EXPECT_TRUE(Tap({15, 10, 4}, Engine::Vector3::Left));
    EXPECT_EQ(At({14, 10, 4}),
              BlockData({.ItemId = Cocoa, .Width = 7, .Face = Direction::West, .Overlay = Direction::East}));
    // The same block with decor 0 takes no cocoa.
    Blocks.Put(Ground, Wood, 0);
    EXPECT_FALSE(Tap(Ground, Engine::Vector3::Left));
}

TEST_F(BlockKindsTest, NetherWartGrowsOnSoulSandOfAnyShape) {
    Player.Hold(Nether_Wart_Item);
    // The slope with decor 15 must behave like the full block.
    for (BlockData soulSand : {BlockData(Soul_Sand_Block), BlockData(SlopeSpecial, 15)}) {
        Blocks.Put(Ground, soulSand);
        Blocks.Put(Above, Air);
        EXPECT_TRUE(Tap(Ground));
        EXPECT_EQ(At(Above), BlockData(Nether_Wart));
        // The cell above is taken now, so a second tap plants nothing.
        EXPECT_FALSE(Tap(Ground));
    }
    // With another item in hand soul sand does nothing, so not even fire appears on it.
    Player.Hold(Flint_and_Steel);
    Blocks.Put(Ground, Soul_Sand_Block);
    Blocks.Put(Above, Air);
    EXPECT_FALSE(Tap(Ground));
}

TEST_F(BlockKindsTest, ConcretePowderHardensInLiquids) {
    // Full blocks and slopes each have their own hardened id, and the decor 11 must survive the
    // change.
    for (auto [powder, solid] : {std::pair(Concrete_Powder, Concrete), std::pair(SlopeConcretePowder, SlopeConcrete)}) {
        Blocks.Put(Above, Flowing_Lava);
        EXPECT_TRUE(Place(Above, powder, 11));
        EXPECT_EQ(At(Above).ItemId(), solid);
        EXPECT_EQ(At(Above).DecorId(), 11);
        // Clears the hardened block so that the second placement is dry and the powder stays
        // powder.
        Blocks.Put(Above, Air);
        EXPECT_TRUE(Place(Above, powder, 11));
        EXPECT_EQ(At(Above).ItemId(), powder);
    }
}

TEST_F(BlockKindsTest, ObsidianLightsNoFireAmongPeers) {
    Blocks.Put(Ground, Obsidian);
    Player.Hold(Flint_and_Steel);
    // The refused tap comes first, so the cell above is still empty when the same tap is allowed.
    Game.IsPeer2PeerServer = true;
    EXPECT_FALSE(Tap(Ground));
    Game.IsPeer2PeerServer = false;
    EXPECT_TRUE(Tap(Ground));
    EXPECT_EQ(At(Above), BlockDatas::FireBlock);
}
