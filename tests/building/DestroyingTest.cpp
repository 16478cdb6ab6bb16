/*
 * Digs single blocks and checks what stays in the cell, what drops and what happens to the cells
 * around. Most tests set up blocks, dig through the fixture and read the result at once. The fence
 * test and the water test also announce changes themselves, because there the reaction of the
 * listeners is what counts. Tables of cases share one world, so each case clears away what could
 * disturb the next.
 */
#include <thread>

#include "building/BuildingPlay.h"
#include "common/Vector3iExtension.h"
#include "world/blocks/BlockHelper.h"
#include "world/storage/EvolvedBlocks.h"

namespace Vantor::Cubora {

struct Destroying : BuildingPlay {};

TEST_F(Destroying, WhatIsLeftAndWhatFallsOutDependsOnBlockAndTool) {
    using enum ItemId;
    struct Case {
        BlockData block;
        ItemId tool, left;
        Counts drops;
    };
    // The tool decides for Stone, which yields Cobblestone to a pickaxe and nothing to a stick.
    // Ice leaves water behind instead of air, and Bedrock stays where it is.
    const Case cases[] = {
        {BlockData(Dirt), Stick, Air, {{Dirt, 1}}},
        {BlockData(Stone), Stick, Air, {}},
        {BlockData(Stone), Wooden_Pickaxe, Air, {{Cobblestone, 1}}},
        {BlockData(Furnace), Stick, Air, {{Furnace, 1}}},
        {BlockData(Oak_Wood_Stairs), Stick, Air, {{Oak_Wood_Stairs, 1}}},
        {BlockData(Bedrock), Iron_Pickaxe, Bedrock, {}},
        {BlockData(Ice), Stick, Flowing_Water, {}},
        {BlockData({.ItemId = Flower, .AdditionalData = 1}), Stick, Flower, {}},
    };
    // Keyed by x alone, which is enough because each case has an x of its own.
    std::map<int, ItemId> announced;
    World().BlockChanged.Subscribe([&](Chunk*, const std::vector<Vector3i>& places, const std::vector<BlockData>&,
                                       const std::vector<BlockData>& cells) {
        for (size_t i = 0; i < places.size(); i++) announced[places[i].x] = cells[i].ItemId();
    });
    int x = 0;
    for (const Case& c : cases) {
        SCOPED_TRACE(ToString(c.block.ItemId()) + " with " + ToString(c.tool));
        // Steps of two, from 2 up to 16, keep a free cell between neighbouring cases.
        const Vector3i cell = At(x += 2, 0, 8);
        Put(cell, c.block);
        HoldOnly(c.tool);
        Dig(cell);
        EXPECT_EQ(IdAt(cell), c.left);
        EXPECT_EQ(announced[cell.x], c.left);
        EXPECT_EQ(Lying(), c.drops);
        Drops().RemoveAllItems();
    }
    // The subscriber writes into a map that lives in this body, so the game is closed while the
    // map still exists.
    Close();
}

TEST_F(Destroying, NeighboursReact) {
    using enum ItemId;
    // High enough that the floor doesn't hold up what is placed below or beside the block.
    const Vector3i site = At(8, 3, 8);
    // The stored face is the direction's number plus one, so the direction can't be used as it is.
    auto joinedStem = [](Direction toFruit) {
        return BlockData({.ItemId = Melon_Stem, .DecorId = 8, .Face = Direction(int(toFruit) + 1)});
    };
    struct Case {
        const char* what;
        BlockData dug;
        // From the dug cell to its neighbour. The melon's neighbour lies to the right, so a stem
        // joined to the West belongs to it and comes loose, while one joined to the East holds on
        // to another fruit and must stay unchanged.
        Vector3i step;
        BlockData neighbour, becomes;
    };
    const BlockData stone(Stone), air(Air);
    const Case cases[] = {
        {"a standing torch", stone, Vector3i::Up, BlockData(Torch), air},
        {"a hanging lantern", stone, Vector3i::Down, BlockData({.ItemId = Lantern, .Overlay = Direction::Up}), air},
        {"vines", stone, Vector3i::Left, BlockDatas::VinesEast, air},
        {"a ladder on another wall", stone, Vector3i::Left, BlockDatas::LadderNorth, BlockDatas::LadderNorth},
        {"a fire in the air", stone, Vector3i::Right, BlockData(Fire), air},
        {"a rail", stone, Vector3i::Up, BlockData(Rail), air},
        {"a mushroom", BlockDatas::PodzolBlock, Vector3i::Up, BlockData(Red_Mushroom), air},
        {"snowy grass", BlockDatas::SnowBlockThin, Vector3i::Down, BlockDatas::GrassBlockSnow, BlockDatas::GrassBlock},
        {"its stem", BlockData(Melon_block), Vector3i::Right, joinedStem(Direction::West), BlockData(Melon_Stem, 6)},
        {"another's stem", BlockData(Melon_block), Vector3i::Right, joinedStem(Direction::East),
         BlockData(Melon_Stem, 8)},
        {"a piston's base", BlockData({.ItemId = Piston_Head, .Face = Direction::Up}), Vector3i::Down,
         BlockData({.ItemId = Piston_Extension, .Face = Direction::Up}), air},
    };
    for (const Case& c : cases) {
        World().SetBlock(site, c.dug);
        World().SetBlock(site + c.step, c.neighbour);
        Dig(site);
        EXPECT_TRUE(CellAt(site + c.step).EqualBlockWithDecor(c.becomes)) << c.what;
        // The site itself is overwritten by the next case, but the next neighbour may lie
        // elsewhere, so this one is removed.
        World().SetBlock(site + c.step, air);
    }
}

// He joins it anew as something beside it changes.
TEST_F(Destroying, WhatIsDugWhileAWorkerJoinsItStaysGone) {
    // The joining has to happen on a worker beside this thread; run in turn, the two could never
    // overlap.
    RunInTurn(false);
    for (const ItemId id : {ItemId::Oak_Fence, ItemId::Glass_Pane}) {
        const Vector3i cell = At(2, 0, 8), beside = cell + Vector3i::Right;
        for (const Vector3i place : {cell, beside}) Place(id, place + Vector3i::Down);
        Chunk& column = *World().GetChunk(cell);
        // Writes straight into the column's storage and tells nobody, so the worker gets no hint
        // that the cell has changed.
        const auto dig = [&](Vector3i place) {
            StoreCell(column.Blocks()[Utils::ToIndex(BlockHelper::WorldToBlockArrayPos(place))], BlockDatas::AirBlock);
        };
        {
            const std::lock_guard lock(column.SyncBlocks);  // for which he waits once he knows what to write
            dig(beside);
            // Just the cell beside is announced. The worker then works out a new shape for the
            // fence that is still standing and stops at the lock.
            World().RiseOnBlockChanged(&column, {beside}, {BlockData(id)}, {BlockDatas::AirBlock});
            // Gives him time to get as far as the lock. The fence is dug after that, so what he is
            // about to write is out of date, and he must notice it once the lock is free.
            std::this_thread::sleep_for(std::chrono::milliseconds(100));
            dig(cell);
        }
        Engine::Settle();
        EXPECT_EQ(IdAt(cell), ItemId::Air) << ToString(id);
    }
}

TEST_F(Destroying, LanternsFallWithWhatHeldThem) {
    const Vector3i site = At(8, 3, 8);
    World().SetBlock(site, BlockData(ItemId::Stone));
    World().SetBlock(Down(site), BlockData({.ItemId = ItemId::Lantern, .Overlay = Direction::Up}));
    World().SetBlock(Up(site), BlockData({.ItemId = ItemId::Lantern, .Overlay = Direction::None}));
    Dig(site);
    // One hangs below the block and one stands on it; both lose their hold by the same digging.
    EXPECT_EQ(Lying()[ItemId::Lantern], 2);
}

TEST_F(Destroying, SandWithoutGroundIsHandedToTheFallingBlocks) {
    const Vector3i sand = At(8, 2, 8);
    World().SetBlock(sand, BlockDatas::SandBlock);
    World().SetBlock(Down(sand), BlockData(ItemId::Torch));
    // A torch below is enough to keep the sand from falling.
    EXPECT_FALSE(Builder().CheckFallingBlock(sand, true));

    World().SetBlock(Down(sand), BlockDatas::AirBlock);
    // The ladder holds on to the sand's west side, so it loses its wall when the sand goes.
    World().SetBlock(West(sand), BlockDatas::LadderEast);
    EXPECT_TRUE(Builder().CheckFallingBlock(sand, true));
    EXPECT_EQ(IdAt(West(sand)), ItemId::Air) << "what hung on it comes off";
}

TEST_F(Destroying, WaterHardensPowderBesideItAndTakesLilyPadsAlong) {
    const Vector3i water = At(8, 0, 8);
    World().SetBlock(East(water), BlockData(ItemId::Concrete_Powder, 3));
    World().SetBlock(water, BlockDatas::WaterBlock);
    World().SetBlock(Up(water), BlockDatas::BlockLilyPad);
    // The water was set as a plain block; this announces it as a change of liquid, to which the
    // powder reacts.
    World().RiseOnLiquidBlockChanged(World().GetChunk(water), {water}, {BlockDatas::AirBlock},
                                     {BlockDatas::WaterBlock});
    Ticks(1);
    // The decor has to carry over: powder of decor 3 becomes concrete of decor 3.
    EXPECT_TRUE(CellAt(East(water)).EqualBlockWithDecor(BlockData(ItemId::Concrete, 3)));

    // With the water gone the pad has nothing to float on. It must leave its cell and lie there as
    // one item.
    Set(water, ItemId::Air);
    Ticks(1);
    EXPECT_EQ(IdAt(Up(water)), ItemId::Air);
    EXPECT_EQ(Lying(), (Counts{{ItemId::Lily_Pad, 1}}));
}

}  // namespace Vantor::Cubora
