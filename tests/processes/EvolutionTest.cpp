/*
 * Drives EvolutionPass cell by cell instead of waiting for chance to pick a cell, and checks what
 * plants, soil, fungi, fire, snow and ice turn into. A typical test builds a small scene, lets it
 * settle for a few ticks, and draws a box so often that unlikely steps can be expected to have
 * happened. One test leaves the drawing to the running world, and others look at bone meal and at
 * the chance itself.
 */
#include "common/Vector3Extension.h"
#include "crafting/CraftManager.h"
#include "frame/events/IEngineEvents.h"
#include "processes/ProcessTest.h"
#include "world/blocks/BlockSet.h"
#include "world/processes/FarmHelper.h"
#include "world/processes/ShowWrittenCells.h"
#include "world/processes/evolution/EvolutionPass.h"

namespace Vantor::Cubora {

class RandomTicks : public ProcessTest {
protected:
    // Every cell of the box is drawn, so many times.
    static void Draw(Vector3i low, Vector3i high, int times, EvolutionScene scene = {}) {
        EvolutionPass pass(Locator());
        for (int i = 0; i < times; i++) {
            EvolvedBlocks evolved;
            ForBox(low, high, [&](Vector3i cell) {
                pass.ProcessBlock(evolved, World().GetBlockDataPosition(cell, false), scene);
            });
            World().UpdateBlockWithRender(evolved);
            Engine::Settle();
        }
        Ticks(2);
    }
    static void SetTime(int64_t tick) {
        Locator().EngineEvents()->SetTime(tick);
        Ticks(2);
    }
};

TEST_F(RandomTicks, AFarmGrowsFromSeedToBread) {
    SetTime(1000);
    Set(0, -1, 3, Flowing_Water);
    for (ItemId tool : {Wooden_Hoe, Seeds}) {
        Give(tool, tool == Seeds ? 3 : 1);
        for (int x = -1; x <= 1; x++) {
            LookAt(At(x, -1, 2), {0, 1, 0});
            Tap();
            Ticks(6);
        }
    }
    ASSERT_EQ(Count({-1, 0, 2}, {1, 0, 2}, Crops), 3);

    SetTime(14'000);
    Draw({-1, -1, 2}, {1, 0, 2}, 30);
    EXPECT_EQ(BlockAt(0, -1, 2).DecorId(), 7) << "wet";
    EXPECT_EQ(BlockAt(0, 0, 2).DecorId(), 0) << "nothing grows at night";
    SetTime(25'000);
    Draw({-1, 0, 2}, {1, 0, 2}, 150);
    for (int x = -1; x <= 1; x++) {
        ASSERT_EQ(BlockAt(x, 0, 2), BlockData(Crops, 7));
        StandAt(At(x, 0, 1));
        LookAt(At(x, -1, 2));
        HoldUntil([&] { return IdAt(x, 0, 2) == Air; });
        StandAt(At(x, 0, 2));
        Ticks(40);
    }
    ASSERT_EQ(Owned(Wheat), 3);
    for (const auto& recipe : CraftManager::Instance().GetCraftRecipes())
        if (recipe->GetOutputItem()->ItemId == Bread) CraftManager::Instance().Craft(Player(), *recipe, Locator());
    EXPECT_EQ(Owned(Bread), 1);
}

TEST_F(RandomTicks, ComeByThemselvesAlsoAfterTheWorldWasRebuilt) {
    Fill({-15, 8, -15}, {15, 8, 15}, Leaves);
    auto leaves = [] { return Count({-15, 8, -15}, {15, 8, 15}, Leaves); };
    Ticks(60);
    const int left = leaves();
    // No wood is near, so a drawn leaf vanishes: 961 * 60 / 1365 is about 42, which leaves about
    // 919.
    EXPECT_NEAR(left, 920, 25) << "each of 961 is drawn once in 1365 ticks";
    Locator().GameSettings()->SetRenderDistance(9);
    Player().Resurrect();
    Ticks(80);
    // 80 more ticks should take about 920 * 80 / 1365 = 54 leaves, so asking for 10 tells a
    // ticking world from a still one despite chance.
    EXPECT_LT(leaves(), left - 10);
}

TEST_F(RandomTicks, PlantsAndSoilFollowTheirRules) {
    SetTime(1000);
    Set(3, 0, 3, Wood);
    // Nine leaves in a row beside the wood; those more than seven steps away, at x 11 and 12,
    // wither.
    Fill({4, 0, 3}, {12, 0, 3}, Leaves);
    Set(3, -1, 6, Sand);
    Set(3, 0, 6, Cactus);
    Set(6, -1, 7, Flowing_Water);
    Set(6, 0, 6, Sugar_Canes);
    Set(9, 0, 6, Sugar_Canes);
    // Six cells from the water at x 6, so it dries up and the crops on it go. The soil at x 3 is
    // three cells from that water and keeps its stem.
    Set(12, -1, 6, Farmland);
    Set(12, 0, 6, Crops);
    Set(3, -1, 9, Farmland);
    Set(3, 0, 9, Melon_Stem);
    Set(9, -1, 9, Dirt);
    Set(12, 0, 9, Stone);
    Set(8, 0, 16, Sapling);
    Ticks(3);
    Draw({2, -1, 2}, {13, 3, 16}, 150);

    EXPECT_EQ(Count({4, 0, 3}, {12, 0, 3}, Leaves), 7);
    EXPECT_EQ(Count({3, 0, 6}, {3, 9, 6}, Cactus), 3);
    EXPECT_EQ(Count({6, 0, 6}, {6, 9, 6}, Sugar_Canes), 3);
    EXPECT_EQ(Count({9, 0, 6}, {9, 9, 6}, Sugar_Canes), 1) << "no water";
    EXPECT_NE(IdAt(12, -1, 6), Farmland) << "dried up";
    EXPECT_EQ(IdAt(12, 0, 6), Air);
    EXPECT_EQ(IdAt(4, 0, 9), Melon_block);
    EXPECT_EQ(BlockAt(3, 0, 9).DecorId(), 8);
    EXPECT_EQ(IdAt(9, -1, 9), Grass_Block);
    EXPECT_EQ(IdAt(12, -1, 9), Dirt);
    EXPECT_EQ(IdAt(8, 0, 16), Wood);
}

TEST_F(RandomTicks, FungiSpreadWartRipensAndLavaLightsWhatIsNear) {
    SetTime(1000);
    Fill({3, -1, 3}, {9, 2, 9}, Stone);
    // Hollows the stone into a closed room of 5 by 2 by 5, since the mushroom needs the dark to
    // spread.
    Fill({4, 0, 4}, {8, 1, 8}, Air);
    Ticks(5);  // until the room is dark
    Set(6, 0, 6, Brown_Mushroom);
    Fill({11, 0, 3}, {12, 0, 3}, Dirt, 1);
    Set(11, 0, 3, Mycelium);
    Set(12, -1, 6, Soul_Sand_Block);
    Set(12, 0, 6, Nether_Wart);
    Ticks(3);
    Draw({3, 0, 3}, {12, 0, 9}, 400);
    EXPECT_GT(Count({4, 0, 4}, {8, 0, 8}, Brown_Mushroom), 1);
    EXPECT_EQ(IdAt(12, 0, 3), Mycelium);
    EXPECT_EQ(BlockAt(12, 0, 6).DecorId(), 3);

    for (int x : {-6, -12}) Set(x, -1, 6, Flowing_Lava);
    Set(-7, -1, 6, Wool);
    Set(-13, 0, 6, TNT);
    // Leaves out the TNT at y 0, so the lava at x -12 must be what sets it off.
    Draw({-12, -1, 6}, {-6, -1, 6}, 60);
    EXPECT_GT(Count({-8, 0, 4}, {-4, 2, 8}, Fire), 0);
    EXPECT_NE(IdAt(-13, 0, 6), TNT);
}

TEST_F(RandomTicks, BringNothingBackThatWasDugDuringTheirPass) {
    Set(3, 0, 3, Cocoa);
    EvolvedBlocks evolved;
    // The pass writes the new stage into the world at once, and evolved remembers the cell.
    // Showing it later must go by what the cell holds then, or the dug cocoa would return.
    EvolutionPass(Locator()).ProcessBlock(evolved, World().GetBlockDataPosition(At(3, 0, 3), false), {});
    ASSERT_EQ(BlockAt(3, 0, 3).DecorId(), 1);
    Set(3, 0, 3, Air);
    ShowWrittenCells(World(), evolved);
    EXPECT_EQ(IdAt(3, 0, 3), Air);
}

TEST_F(RandomTicks, SnowPilesUpAndIceGrowsAndBothMeltBesideATorch) {
    const int y = 95 - At().y;
    Fill({3, y - 1, 3}, {9, y, 7}, Stone);
    // A pond of 3 by 3: its middle at x 6, z 5 has water on four sides and stays open, while the
    // cell at x 5 touches stone and freezes.
    Fill({5, y, 4}, {7, y, 6}, Flowing_Water);
    Ticks(3);
    Draw({6, y, 5}, {6, y, 5}, 1, {.IsSnowing = true});
    EXPECT_EQ(IdAt(6, y, 5), Flowing_Water) << "no shore";
    Draw({4, y, 5}, {5, y, 5}, 3, {.IsSnowing = true});
    EXPECT_EQ(BlockAt(4, y + 1, 5).AdditionalData(), 3);
    EXPECT_EQ(IdAt(5, y, 5), Ice);

    Set(4, y + 1, 4, Torch);
    Ticks(3);
    Draw({4, y, 5}, {5, y + 1, 5}, 1);
    EXPECT_EQ(IdAt(4, y + 1, 5), Air);
    EXPECT_EQ(IdAt(5, y, 5), Flowing_Water);
}

TEST_F(RandomTicks, FieldsFencesAndWaterStayAsTheyWereWhileTheLandBesideThemIsAway) {
    SetTime(1000);
    // Columns are 16 cells wide. With At().x = 5, last is 10 (world x 15) and away is 11 (world x
    // 16, in the next column). Along z, field and pond sit at 1 and 12 within their column, which
    // leaves room for the fences between them and keeps everything inside one column.
    const int last = 15 - (At().x & 15), away = last + 1, field = 1 - (At().z & 15), pond = field + 11;
    const int high = 95 - At().y;
    Set(last, -1, field, Farmland, 7);
    Set(away, -1, field, Flowing_Water);
    const auto build = [](ItemId id, int x, int z) {
        bool isAnnounced = true;
        const BlockDataPosition place = World().GetBlockDataPosition(At(x, 0, z), false);
        BlockOf(BlockData(id)).Build({BlockData(id), place, Locator()}, isAnnounced);
    };
    std::map<int, BlockData> fences;
    int z = field;
    for (ItemId fence : {Oak_Fence, Cobblestone_Wall, Glass_Pane, Iron_Bars}) {
        z += 2;
        build(fence, last, z);
        build(fence, away, z);
        fences[z] = BlockAt(last, 0, z);
        EXPECT_NE(fences[z].AdditionalData(), 0) << z;
    }
    Fill({last - 2, high - 1, pond - 1}, {away, high, pond + 1}, Stone);
    Set(last - 1, high, pond, Flowing_Water);
    // The light on the pond comes from the column that will leave, so the water must not freeze
    // just because its lamp is out of reach.
    Set(away, high + 1, pond, Glowstone);
    Ticks(5);

    // Steps west until the away column is unloaded and stops at once, so that the column with the
    // fields stays.
    for (int x = -16; World().GetChunk(At(away)); x -= 16) {
        Place(Utils::ToV3(At(x)), 0);
        Ticks(4);
    }
    // Puts a change beside each fence, which must not cost it the link to the half that is away.
    for (const auto& [z, fence] : fences) Set(last, 0, z + 1, Crops);
    Draw({last, -1, field}, {last, -1, field}, 20);
    Draw({last - 1, high, pond}, {last - 1, high, pond}, 20, {.IsSnowing = true});
    EXPECT_EQ(BlockAt(last, -1, field), BlockData(Farmland, 7));
    EXPECT_EQ(IdAt(last - 1, high, pond), Flowing_Water);
    for (const auto& [z, fence] : fences) EXPECT_EQ(BlockAt(last, 0, z), fence) << z;
}

TEST_F(RandomTicks, FireEatsAForestAndEndsButBurnsOnNetherrack) {
    const Vector3i low{5, 0, 5}, high{20, 6, 20};
    Fill(low, {20, 2, 20}, Wool);
    Fill({5, 3, 5}, {20, 3, 20}, Fire);
    Set(-5, -1, 5, Netherrack);
    Set(-5, 0, 5, Fire);
    Draw({-5, 0, 4}, {21, 7, 21}, 80);
    // Less than one of the three layers of wool may be left.
    EXPECT_LT(Count(low, high, Wool), 16 * 16);
    EXPECT_EQ(Count(low, high, Fire), 0);
    EXPECT_EQ(BlockAt(-5, 0, 5), BlockDatas::FireBlock);
}

TEST_F(RandomTicks, BoneMealIsUsedUpOnlyWhereItWorks) {
    Give(Dye, 10, 15);
    auto apply = [](int x, int y, int z) { return FarmHelper::TryUseBoneMeal(&Player(), At(x, y, z), Locator()); };
    Set(3, -1, 0, Farmland);
    Set(3, 0, 0, Crops, 6);
    Set(5, 0, 0, Sugar_Canes);
    // Empties 11 * 11 = 121 cells, so that the plants the bone meal brings up can be counted by
    // the missing air.
    Fill({-5, 0, 7}, {5, 0, 17}, Air);
    EXPECT_TRUE(apply(3, 0, 0));
    EXPECT_FALSE(apply(3, 0, 0));
    EXPECT_TRUE(apply(5, 0, 0));
    EXPECT_FALSE(apply(5, 0, 0));
    EXPECT_TRUE(apply(0, -1, 12));
    EXPECT_EQ(BlockAt(3, 0, 0).DecorId(), 7);
    EXPECT_EQ(Count({5, 0, 0}, {5, 5, 0}, Sugar_Canes), 3);
    EXPECT_EQ(Count({-5, 0, 7}, {5, 0, 17}, Air), 121 - 3);
    EXPECT_EQ(Owned(Dye), 7);
}

TEST(RandomTickReach, FallsWithTheDistanceFromThePlayer) {
    struct Case {
        int WorldSize, Distance;
        float Chance;
    };
    // At 16 cells a column, width 9 reaches (9 - 1) / 2 = 4 columns, so 64 is the rim and gets 0,
    // while 48 still gets 0.9. Width 15 reaches 112, yet 96 already gets 0.
    for (auto [size, distance, chance] :
         {Case{5, 16, 1}, {5, 32, 0}, {9, 48, 0.9f}, {9, 64, 0}, {15, 32, 1}, {15, 80, 0.7f}, {15, 96, 0}, {11, 80, 0}})
        EXPECT_EQ(EvolutionPass::ChanceOf({-distance, 16}, {{{0, 16}, size}}), chance) << size << " " << distance;
}

}  // namespace Vantor::Cubora
