/*
 * Checks the free functions that turn world positions into chunk addresses, calculate with
 * directions, classify blocks and search the surroundings of a cell. The plain TEST cases need no
 * world. The others put a few blocks into the small world of TestGame and pass the fixture itself
 * as the game. Many expectations fix what happens at an edge: below zero, at a chunk's border, in
 * a column that is not loaded, or at a search limit.
 */
#include "world/blocks/BlockHelper.h"

#include <gtest/gtest.h>

#include "TestWorld.h"

using namespace Vantor::Cubora;

namespace {

// Deriving from TestGame lets the tests pass *this wherever a helper asks for the game.
struct BlockHelperTest : testing::Test, TestGame {};

}  // namespace

TEST(BlockHelper, AddressesBelowZeroRoundDown) {
    // -17 is -2 * 16 + 15, so its place within the chunk is 15, not -1.
    EXPECT_EQ(BlockHelper::WorldToBlockArrayPos({-1, 5, -17}), Vector3i(15, 5, 15));
    EXPECT_EQ(BlockHelper::WorldToChunkPosition(Vector3i(-1, 5, -17)), Vector2i(-16, -32));
    // Both results fit rounding to the nearest multiple of 128: -65 is nearer to -128 than to 0,
    // and 64, exactly halfway, goes up to 128.
    EXPECT_EQ(BlockHelper::WorldToBiomePosition({-65, 64}), Vector2i(-128, 128));
}

TEST(BlockHelper, DirectionsTurnEachInTheirOwnWay) {
    using enum Direction;
    using namespace BlockHelper;
    // The two functions part ways on Default: Inverse keeps it, GetOppositeDirection answers
    // South. One cannot replace the other.
    EXPECT_EQ(Inverse(Default), Default);
    EXPECT_EQ(GetOppositeDirection(Default), South);
    EXPECT_EQ(GetOppositeDirection(Up), Down);
    EXPECT_EQ(GetPlus90Direction(South), West);
    EXPECT_EQ(GetMinus90Direction(West), South);
    // Quarter turns go around the vertical axis, so Up stays Up.
    EXPECT_EQ(GetPlus90Direction(Up), Up);
    EXPECT_EQ(GetDirectionToBlock({}, {0, 3, 0}, true), Up);
    // With the last flag off a difference in height is ignored, and a block straight above falls
    // back to South.
    EXPECT_EQ(GetDirectionToBlock({}, {0, 3, 0}, false), South);
    EXPECT_EQ(GetDirectionFromNormal(Engine::Vector3::Left), West);
    EXPECT_EQ(GetDirectionFromNormal(Engine::Vector3::Left, true), East);
    // The neighbour at z - 1 sets bit 8. In the next line the neighbour at x - 1 clears bit 1, so
    // 15 becomes 14.
    EXPECT_EQ(AddDirectionToByte(0, {5, 0, 5}, {5, 0, 4}), 8);
    EXPECT_EQ(RemoveDirectionFromByte(15, {5, 0, 5}, {4, 0, 5}), 14);
}

TEST(BlockHelper, TellsFamiliesApart) {
    using namespace BlockHelper;
    EXPECT_TRUE(IsIce(BlockData(ItemId::SlopeSpecial, 17)));
    EXPECT_FALSE(IsIce(BlockData(ItemId::SlopeSpecial, 16)));
    EXPECT_FALSE(IsUpperTrapDoor(BlockData({.ItemId = ItemId::Iron_Trapdoor, .AdditionalData = 1})));
    BlockData planned(ItemId::Wooden_door);
    // A planned door is no door to the helper, although its id still says so.
    planned.SetIsBlueprint(true);
    EXPECT_FALSE(IsDoor(planned));
    // Comparing for equality checks both ways: a shape the helper misses fails, and so does one it
    // wrongly takes in.
    for (ItemId id : ValuesOf<ItemId>())
        if (id <= ItemId::Painting) {
            BlockType shape = BlockOf(BlockData(id)).BlockType();
            EXPECT_EQ(IsStairs(BlockData(id)), shape == BlockType::Stairs) << ToString(id);
            EXPECT_EQ(IsFenceGate(BlockData(id)), shape == BlockType::FenceGate) << ToString(id);
        }
}

TEST_F(BlockHelperTest, AreaSpreadsThroughFacesUpToItsLimit) {
    for (int x = 0; x < 5; ++x) Blocks.Put({x, 127, 0}, ItemId::Stone);
    auto isStone = [](const BlockData& cell) { return cell.ItemId() == ItemId::Stone; };
    EXPECT_EQ(BlockHelper::GetBlocksArea({0, 127, 0}, Blocks, isStone, 301).size(), 5u);
    EXPECT_EQ(BlockHelper::GetBlocksArea({2, 127, 0}, Blocks, isStone, 1).size(), 1u);
    // The limit stops the spreading but does not cut the result: from the middle both neighbours
    // are added in one step, so a limit of 2 yields 3 cells.
    EXPECT_EQ(BlockHelper::GetBlocksArea({2, 127, 0}, Blocks, isStone, 2).size(), 3u);
}

TEST_F(BlockHelperTest, WhatIsNotLoadedIsVoid) {
    using namespace BlockHelper;
    EXPECT_EQ(GetBlock({16, 5, 0}, *this), ItemId::Void);
    EXPECT_EQ(GetBlock(BlockDataPosition()), ItemId::Void);
    // In the corner of the only loaded chunk the neighbours at x 16 and z 16 drop out, which
    // leaves 4 of 6.
    EXPECT_EQ(GetAdjacentBlocks({15, 5, 15}, *this).size(), 4u);
    auto isAir = [](const BlockData& cell) { return cell.ItemId() == ItemId::Air; };
    EXPECT_EQ(GetBlocksArea({15, 5, 15}, Blocks, isAir, 2).size(), 5u);
}

TEST_F(BlockHelperTest, ReadsOneStepAcrossAChunksBorder) {
    Blocks.Put({-1, 5, 3}, ItemId::Stone);
    Blocks.Put({-1, 5, -1}, ItemId::Sand);
    Chunk& chunk = *Blocks.GetChunk(Vector2i(0, 0));
    EXPECT_EQ(BlockHelper::GetBlock(&chunk, -1, 5, 3), ItemId::Stone);
    // This overload crosses one border only. A cell diagonally across two gives Void, although
    // sand was put there.
    EXPECT_EQ(BlockHelper::GetBlock(&chunk, -1, 5, -1), ItemId::Void);
    EXPECT_EQ(BlockHelper::GetBlock(&chunk, 16, 5, 3), ItemId::Void);

    // The first callback gets the owning chunk and a place inside it, the second the world
    // position when no chunk is loaded. Returning -x shows which of them ran.
    auto value = [&](Vector3i place) {
        return BlockHelper::GetBlockValue(
            chunk, place, [](Chunk& owner, Vector3i inChunk) { return int(owner.GetBlockId(inChunk)); },
            [](Chunk&, Vector3i inWorld) { return -inWorld.x; }, *this);
    };
    // Unlike the chunk overload of GetBlock, this one does reach the diagonal chunk.
    EXPECT_EQ(value({-1, 5, -1}), int(ItemId::Sand));
    EXPECT_EQ(value({17, 5, 3}), -17);
}

TEST_F(BlockHelperTest, DoorsAndTheLikeCollideByTheirState) {
    // Expects the cell to have a rule of its own and returns what that rule says. isSolid starts
    // as true, so a false result was really written.
    auto rule = [&](BlockData cell, std::vector<ItemId> excluded = {}) {
        bool isSolid = true;
        EXPECT_TRUE(BlockHelper::IsCustomCollider(VoxelPtr(*this, {0, 10, 0}), cell, isSolid, *this, excluded));
        return isSolid;
    };
    EXPECT_TRUE(rule(BlockData(ItemId::Iron_Door)));
    EXPECT_FALSE(rule(BlockData(ItemId::Iron_Door), {ItemId::Iron_Door}));
    // A door's state is read from its tile entity, not from the cell, so the same BlockData now
    // gives another answer.
    TileEntities.AnyDoor->Closed = false;
    EXPECT_FALSE(rule(BlockData(ItemId::Iron_Door)));
    // Trapdoors carry their state in the cell: 2 is solid and 3 is not, so the lowest bit decides.
    EXPECT_TRUE(rule(BlockData({.ItemId = ItemId::Wooden_Trapdoor, .AdditionalData = 2})));
    EXPECT_FALSE(rule(BlockData({.ItemId = ItemId::Wooden_Trapdoor, .AdditionalData = 3})));
    EXPECT_TRUE(rule(BlockData(ItemId::Portal)));
    EXPECT_FALSE(rule(BlockData(ItemId::Cocoa)));
}

TEST_F(BlockHelperTest, FindsTheNearestAirInScanningOrder) {
    for (int x = -2; x <= 2; ++x)
        for (int y = 8; y <= 12; ++y)
            for (int z = -2; z <= 2; ++z) Blocks.Put({x, y, z}, ItemId::Stone);
    Vector3i centre(0, 10, 0);
    // The stone fills two cells each way, so the first air is three away. The corner with the
    // smallest x, y and z is scanned first: (0 - 3, 10 - 3, 0 - 3).
    EXPECT_EQ(BlockHelper::GetNearestEmptyBlock(centre, false, false, *this), Vector3i(-3, 7, -3));
    Blocks.Put({1, 10, 0}, ItemId::Air);
    EXPECT_EQ(BlockHelper::GetNearestEmptyBlock(centre, false, false, *this), Vector3i(1, 10, 0));
    // With the last flag set a hole of a single cell is passed over, and the corner outside the
    // stone is found again.
    EXPECT_EQ(BlockHelper::GetNearestEmptyBlock(centre, false, true, *this), Vector3i(-3, 7, -3));
    Blocks.Put({0, 11, 0}, ItemId::Air);
    // Both holes are one step away; the one with the smaller x is scanned first and wins.
    EXPECT_EQ(BlockHelper::GetNearestEmptyBlock(centre, false, false, *this), Vector3i(0, 11, 0));
    // A start below the world comes back unchanged.
    EXPECT_EQ(BlockHelper::GetNearestEmptyBlock({0, -1, 0}, false, false, *this), Vector3i(0, -1, 0));
}

TEST_F(BlockHelperTest, FenceReachesIntoTheCellAbove) {
    const struct {
        BlockData Below;
        bool IsCustom, IsSolid;
    } cases[] = {
        {BlockData(ItemId::Cobblestone_Wall), true, true},
        {BlockData(ItemId::Oak_fence_gate), true, true},
        {BlockData({.ItemId = ItemId::Oak_fence_gate, .AdditionalData = 1}), true, false},
        {BlockData(ItemId::Stone), false, false},
    };
    for (const auto& c : cases) {
        Blocks.Put({0, 10, 0}, c.Below);
        // Without a starting value here, the function has to write isSolid even when it returns
        // false, as in the stone case.
        bool isSolid;
        EXPECT_EQ(BlockHelper::IsCustomCollider({0, 11, 0}, isSolid, *this), c.IsCustom) << c.Below.ToString();
        EXPECT_EQ(isSolid, c.IsSolid) << c.Below.ToString();
    }
}

TEST_F(BlockHelperTest, FindsTheGroundBelow) {
    Blocks.Put({0, 5, 0}, ItemId::Stone);
    EXPECT_TRUE(BlockHelper::CheckBlockUnder({0, 20, 0}, *this).IsOk);
    EXPECT_EQ(BlockHelper::CheckBlockUnder({0, 20, 0}, *this).Position, Engine::Vector3(0, 6, 0));
    // A column with no ground gives height 0 and not a failure; only a column that is not loaded,
    // as below, is not Ok.
    EXPECT_EQ(BlockHelper::CheckBlockUnder({1, 20, 0}, *this).Position, Engine::Vector3(1, 0, 0));
    EXPECT_FALSE(BlockHelper::CheckBlockUnder({100, 20, 0}, *this).IsOk);
    // A start inside the stone moves up to the free cell on top of it. A start in an unloaded
    // column is returned as it is.
    EXPECT_EQ(BlockHelper::FindNearestFloor({0, 5, 0}, *this), Vector3i(0, 6, 0));
    EXPECT_EQ(BlockHelper::FindNearestFloor({100, 20, 0}, *this), Vector3i(100, 20, 0));
    EXPECT_EQ(BlockHelper::FindNearestFloor({0, 20, 0}, *this), Vector3i(0, 6, 0));
}
