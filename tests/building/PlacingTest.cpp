/*
 * Checks which cell a placed block ends up in, which way it faces and what it does to its
 * neighbours. Place acts for the player and returns whether it worked and where the block went;
 * the tests then read that cell, Carried() for the price and Lying() for what digging yields.
 * Cases that could disturb one another get their own ground from NextSite, while the run through
 * the catalogue reuses two spots and clears them after each try. The last test drives BuilderTool,
 * which writes into a chunk without the player.
 */
#include <bit>
#include <set>

#include "building/BuildingPlay.h"
#include "common/DirectionExtension.h"
#include "common/Vector3iExtension.h"
#include "items/EnchantSet.h"
#include "player/spare/BuilderTool.h"
#include "support/Pictures.h"
#include "world/blocks/BlockSet.h"
#include "world/blocks/Is.h"

namespace Vantor::Cubora {

struct Placing : BuildingPlay {
    // A cell of the ground with room around it, another at each call.
    Vector3i NextSite() {
        // Twelve sites make a row, with x from -22 to 22 in steps of 4, and the rows lie in turn
        // south and north of the start. Index 0 gives z -4, index 13 gives x -18 and z 4, and
        // index 24 begins the next row at z -8. No site has z 0, where the player starts.
        const int index = _sites++;
        return At(-22 + 4 * (index % 12), -1, index / 12 % 2 ? 4 + 4 * (index / 24) : -4 - 4 * (index / 24));
    }
    static void DigWithFortune(Vector3i cell) {
        const auto pickaxe = ItemSet::GetItemClone(ItemId::Diamon_Pickaxe, 0, 1);
        // Fortune raises what a block yields, which makes this the hardest test for a block that
        // must not give back more than itself.
        EnchantSet::EnchantItem(*pickaxe, EnchantmentType::Fortune, 3);
        Player().ClearInventory();
        Player().TakeItemInHand(pickaxe);
        Dig(cell);
    }

private:
    int _sites = 0;
};

TEST_F(Placing, BlocksWithAFrontFaceThePlayer) {
    using enum ItemId;
    for (ItemId id : {Furnace, Pumpkin, Chest, Dispenser, Piston}) {
        for (Direction look : All4()) {
            const Vector3i ground = NextSite();
            ASSERT_TRUE(Place(id, ground, Direction::Up, look).Success) << ToString(id);
            EXPECT_EQ(IdAt(Up(ground)), id);
            // The front looks back at the player, so a block set while looking north faces south.
            EXPECT_EQ(ToString(CellAt(Up(ground)).FaceDirection()), ToString(Anti(look))) << ToString(id);
            EXPECT_TRUE(Carried().empty()) << "it is paid for";
        }
    }
}

struct PlacingOnScreen : BuildingPlay {
    PlacingOnScreen() : BuildingPlay(GameType::Survival, Pictures::Options(1280, 720)) {}
};

TEST_F(PlacingOnScreen, ShapedBlocksStandAnotherWayForEachLook) {
    using enum ItemId;
    int x = -4;
    for (ItemId id : {Oak_Wood_Stairs, Oak_fence_gate, Anvil, Furnace, SlopeConcrete}) {
        std::set<uint64_t> cells;
        int z = 2;
        for (Direction look : All4()) {
            const NetBuildResult result = Place(id, At(x, -1, z += 2), Direction::Up, look);
            // The whole block value is compared as one 64-bit number, so any difference in its
            // state counts. bit_cast compiles only while BlockData is trivially copyable and
            // exactly that size.
            cells.insert(std::bit_cast<uint64_t>(CellAt(result.WorldPos)));
        }
        // Four different values show that each look matters, without saying which value belongs to
        // which look.
        EXPECT_EQ(cells.size(), 4u) << ToString(id);
        x += 2;
    }
    Set(At(0, 3, 0), Stone);
    StandAt(At(0, 4, 0));
    LookAt(At(0, -1, 6));
    Pictures::Take("BuiltBlocks");
}

TEST_F(Placing, AttachedBlocksHoldOnToEachWallAndComeOffWithIt) {
    using enum ItemId;
    for (ItemId id : {Torch, Ladder, Lever, Stone_Button, Tripwire_Hook, Redstone_Torch_active}) {
        for (Direction face : All4()) {
            SCOPED_TRACE(ToString(id) + " " + ToString(face));
            const Vector3i wall = Up(NextSite()), place = Shift(wall, face);
            Set(wall, Stone);
            ASSERT_TRUE(Place(id, wall, face, Anti(face)).Success);
            // The overlay direction points from the attached block back to its wall, against the
            // face that was clicked.
            EXPECT_EQ(CellAt(place).OverlayDirection(), Anti(face));
            Dig(wall);
            EXPECT_EQ(IdAt(place), Air);
            // Only the attached item may lie there; the stone of the wall is not expected among
            // the drops.
            EXPECT_EQ(Lying(), (Counts{{id, 1}}));
            Drops().RemoveAllItems();
        }
    }
}

TEST_F(Placing, EveryBlockOfTheCatalogueIsBuiltOrKeptAndCanBeDugAgain) {
    // Left out: what is no block to dig, and what opens a panel or needs a design.
    std::set tried{ItemId::Air, ItemId::Void, ItemId::Bedrock, ItemId::Sign_item, ItemId::Furniture};
    int built = 0;
    const Vector3i ground = At(8, -1, 8), wall = At(8, 0, -8);
    for (const auto& item : ItemSet::GetAllItems()) {
        // The set holds both the exclusions and the ids already done. insert reports false for
        // either, so an id that the catalogue lists several times is tried once.
        if (!item->IsBlock || item->DecorId != 0 || !tried.insert(item->ItemId).second) continue;
        for (Direction look : All4()) {
            for (bool onWall : {false, true}) {
                SCOPED_TRACE(ToString(item->ItemId) + " " + ToString(look) + (onWall ? " on a wall" : ""));
                // Ground and wall are renewed for each of the eight tries, since the building and
                // digging before may have changed them.
                Set(ground, ItemId::Grass_Block);
                Set(wall, ItemId::Stone);
                const NetBuildResult result = onWall ? Place(item->ItemId, wall, Anti(look), look)
                                                     : Place(item->ItemId, ground, Direction::Up, look);
                // The item has to leave the hand exactly when the block was built; a refused one
                // must not be lost.
                EXPECT_EQ(Carried().empty(), result.Success);
                built += result.Success;
                if (result.Success) {
                    DigWithFortune(result.WorldPos);
                    EXPECT_LE(Lying()[item->ItemId], 1) << "or it could be doubled without end";
                }
                // Some blocks fill or change more than one cell, so all cells around the building
                // place are emptied. The layer below, with y -1, is spared because it holds the
                // ground.
                for (Vector3i step : Vector3i::Directions27)
                    if (const Vector3i cell = (onWall ? wall : Up(ground)) + step;
                        step.y >= 0 && IdAt(cell) != ItemId::Air)
                        Set(cell, ItemId::Air);
                // In the tries on the wall the sweep runs sixteen cells away and does not reach
                // this cell.
                if (IdAt(Up(ground)) != ItemId::Air) Set(Up(ground), ItemId::Air);
                Engine::Settle();
                Drops().RemoveAllItems();
            }
        }
        Ticks(1);
    }
    // Guards against a Place that refuses everything, which the checks in the loop would accept.
    // With at most eight successes an id, more than 800 takes at least 101 kinds of block.
    EXPECT_GT(built, 800);
}

TEST_F(Placing, WhatStandsThereDecidesWhereTheBlockGoes) {
    using enum ItemId;
    struct Case {
        BlockData hit;
        ItemId id;
        Direction face;
        // Where the block appears, counted from the clicked cell. Zero means that it takes that
        // cell itself, and no value means that building is refused.
        std::optional<Vector3i> offset;
    };
    // Tall grass gives way but a poppy does not. A slab clicked on its top takes the second slab
    // into the same cell, but clicked on its side it sends it to the next one. A fence carries a
    // torch on top but no ladder on its side.
    const Case cases[] = {
        {BlockDatas::TallGrassBlock, Stone, Direction::East, Vector3i::Zero},
        {BlockDatas::PoppyBlock, Stone, Direction::East, Vector3i::Right},
        {BlockData({.ItemId = Stone_Slab, .Height = 7}), Stone_Slab, Direction::Up, Vector3i::Zero},
        {BlockData({.ItemId = Stone_Slab, .Height = 7}), Stone_Slab, Direction::East, Vector3i::Right},
        {BlockData(Oak_Fence), Torch, Direction::Up, Vector3i::Up},
        {BlockData(Oak_Fence), Ladder, Direction::East, {}},
        {BlockData(Glass), Lever, Direction::Up, {}},
        {BlockDatas::CakeBlock, Stone, Direction::Up, {}},
    };
    for (const Case& c : cases) {
        const Vector3i site = Up(NextSite());
        Put(site, c.hit);
        const NetBuildResult result = Place(c.id, site, c.face);
        // A refusal becomes an empty optional, so one comparison covers both a wrong cell and a
        // wrong answer.
        EXPECT_EQ(result.Success ? std::optional(result.WorldPos - site) : std::nullopt, c.offset)
            << ToString(c.id) << " at " << ToString(c.hit.ItemId());
    }
    EXPECT_FALSE(Place(Stone, At(0, -1, 0)).Success) << "the player stands there";

    // Building on top would need height 127 and fails, while the cell beside it at 126 still takes
    // a block.
    const Vector3i top(At(5).x, 126, At(5).z);
    Set(top, Stone);
    EXPECT_FALSE(Place(Stone, top).Success);
    EXPECT_TRUE(Place(Stone, top, Direction::East).Success);
}

TEST_F(Placing, WhatTakesThePlaceOfAPlantStandsOnTheGround) {
    auto placed = [&](ItemId id) {
        const Vector3i site = Up(NextSite());
        Put(site, BlockDatas::TallGrassBlock);
        // The click meets the side of the grass, which then vanishes. The new block must not keep
        // to that side: stairs and slab stand upright, and the lever holds on to the ground.
        EXPECT_TRUE(Place(id, site, Direction::East, Direction::West, 0.3f).Success) << ToString(id);
        return CellAt(site);
    };
    EXPECT_FALSE(Is::StairsLikeBlockUpsideDown(placed(ItemId::Brick_Stairs)));
    EXPECT_FALSE(Is::SlabUpsideDown(placed(ItemId::Stone_Slab)));
    EXPECT_EQ(placed(ItemId::Lever).OverlayDirection(), Direction::Down);
}

TEST_F(Placing, ABucketIsEmptiedAndKept) {
    ASSERT_TRUE(Place(ItemId::Water_Bucket, At(5, -1, 5)).Success);
    EXPECT_EQ(IdAt(At(5, 0, 5)), ItemId::Flowing_Water);
    // Other blocks leave the hand empty once built; here the empty bucket stays.
    EXPECT_EQ(Carried(), (Counts{{ItemId::Bucket, 1}}));
}

TEST_F(Placing, FencesAndPanesJoinTheirNeighboursAndLetGo) {
    // Bits of AdditionalData that tell which sides are joined. Between two neighbours the middle
    // block has 1 | 4 = 5, and 1 once the eastern one is dug away.
    constexpr uint8_t ToWest = 1, ToEast = 4;
    for (ItemId id : {ItemId::Oak_Fence, ItemId::Cobblestone_Wall, ItemId::Glass_Pane, ItemId::Iron_Bars}) {
        SCOPED_TRACE(ToString(id));
        const Vector3i ground = NextSite(), middle = Up(ground);
        Place(id, ground);
        // The neighbours come after the middle block, so it has to take up joints that did not
        // exist when it was placed.
        Place(id, West(ground));
        Place(ItemId::Stone, East(ground));
        EXPECT_EQ(CellAt(middle).AdditionalData(), ToWest | ToEast);
        EXPECT_EQ(CellAt(West(middle)).AdditionalData(), ToEast);
        Dig(East(middle));
        EXPECT_EQ(CellAt(middle).AdditionalData(), ToWest);
        Dig(middle);
        EXPECT_EQ(CellAt(West(middle)).AdditionalData(), 0);
    }
}

TEST_F(Placing, TheToolWritesTemplatesFencesAndWays) {
    Chunk& chunk = *World().GetChunk(At(20, 0, 20));
    const Vector3i corner = Vector3i(0, At().y, 0) + chunk.WorldPos().Pos, middle = corner + Vector3i(8, 0, 8);
    BuilderTool tool(Locator());
    auto write = [&](const BuilderTool::Template& data, Chunk* target) {
        BuildResult result{};
        // The result arrives through the callback, which refers to a local. This works because the
        // tool calls it before it returns.
        tool.ProccessBuilingBlocks(data, target, corner.y, [&](BuildResult told) { result = told; });
        return result;
    };
    Set(middle, ItemId::Leaves);
    Set(North(middle), ItemId::Stone);
    // The three entries land on the cells south of the middle, on it and north of it. Air in a
    // template clears the stone but leaves the leaves standing.
    const BuilderTool::Template row{{{BlockData(ItemId::Glass), BlockDatas::AirBlock, BlockDatas::AirBlock}}};
    EXPECT_EQ(write(row, nullptr), BuildResult::GivenChunkIsNull);
    // Seventeen rows are too many for a chunk and are refused with the same result as missing
    // data.
    EXPECT_EQ(write(BuilderTool::Template(17, row[0]), &chunk), BuildResult::GivenDataIsNull);
    EXPECT_EQ(write(row, &chunk), BuildResult::SuccessfulyBuilded);
    EXPECT_EQ((std::array{IdAt(South(middle)), IdAt(middle), IdAt(North(middle))}),
              (std::array{ItemId::Glass, ItemId::Leaves, ItemId::Air}));

    tool.BuildFence(chunk, corner.y, 0, 0, 6, 6, true);
    EXPECT_EQ(IdAt(corner + Vector3i(2, 0, 0)), ItemId::Oak_fence_gate);
    // The same bits as for single fences: 4 for east and 2 for north make 6, as this corner joins
    // the two sides that start there.
    EXPECT_EQ(CellAt(corner).AdditionalData(), 6) << "east and north";

    // The way is 3 wide and starts at z 0, so it covers z 0 to 2 and leaves z 3 untouched.
    BuilderTool::BuildWay(chunk, {4, corner.y - 1, 0}, Direction::South, 3, BlockDatas::GravelBlock);
    EXPECT_EQ(IdAt(corner + Vector3i(6, -1, 2)), ItemId::Gravel);
    EXPECT_NE(IdAt(corner + Vector3i(6, -1, 3)), ItemId::Gravel);
}

}  // namespace Vantor::Cubora
