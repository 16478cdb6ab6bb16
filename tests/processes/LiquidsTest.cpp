/*
 * Places sources of water and lava and checks how far they spread, what they turn into and whether
 * the flow goes on after unloaded land, kills and saves. Depth is the measure: 0 at a source and
 * one more for each step away on flat ground, up to 7 for water and 3 for lava. Liquids move over
 * many ticks, so the tests wait before they read.
 */
#include "frame/events/IEngineEvents.h"
#include "processes/ProcessTest.h"

namespace Vantor::Cubora {

class Liquids : public ProcessTest {
protected:
    // -1 where it is dry.
    static int DepthAt(int x, int y, int z, ItemId liquid = Flowing_Water) {
        return IdAt(x, y, z) == liquid ? BlockAt(x, y, z).Depth() : -1;
    }

    // The lowest x near the spawn point that begins a column.
    static int Border() { return ((At().x + 8) & ~15) - At().x; }
    static void Travel(int x) {
        StandAt(At(x));
        Ticks(10);
        Until([] { return MissingChunks() == 0; });
    }
    // East, until the column west of the border is gone, and no farther.
    static void LeaveTheWest() {
        const auto stands = [](int x) { return World().GetChunk(At(Border() + x)); };
        for (int x = 32; stands(-1); x += 16) Travel(x);
        // With both columns gone, no flow would be left to watch.
        ASSERT_TRUE(stands(0));
    }
};

TEST_F(Liquids, SpreadFromASourceAndDryUpWithoutIt) {
    Fill({-14, -1, 8}, {-6, -1, 16}, Stone);
    Set(12, 0, 12, Flowing_Water);
    Set(-10, 0, 12, Flowing_Lava);
    Ticks(130);
    for (int x = -8; x <= 8; x++)
        for (int z = -8; z <= 8; z++) {
            const int distance = std::abs(x) + std::abs(z);
            EXPECT_EQ(DepthAt(12 + x, 0, 12 + z), distance < 8 ? distance : -1) << x << " " << z;
            EXPECT_EQ(DepthAt(-10 + x, 0, 12 + z, Flowing_Lava), distance < 4 ? distance : -1) << x << " " << z;
        }
    EXPECT_EQ(BlockAt(13, 0, 13).AdditionalData(), 6) << "north and east";

    Set(12, 0, 12, Air);
    Set(-10, 0, 12, Air);
    Ticks(300);
    EXPECT_EQ(Count({-20, 0, 0}, {22, 0, 22}, Flowing_Water), 0);
    EXPECT_EQ(Count({-20, 0, 0}, {22, 0, 22}, Flowing_Lava), 0);
}

TEST_F(Liquids, WaterSeeksHolesMakesSourcesAndWashesThingsAway) {
    // Two cells from the source, so the water takes just the straight way over x 10 to 12 and
    // starts again at depth 1 in the hole.
    Set(12, -1, 0, Air);
    Set(10, 0, 0, Flowing_Water);
    // A trench with a source at both ends; the cell between them has two source neighbours and
    // becomes a source itself, depth 0.
    Fill({-12, -1, 0}, {-10, -1, 0}, Air);
    Set(-12, -1, 0, Flowing_Water);
    Set(-10, -1, 0, Flowing_Water);
    Set(0, 0, 17, Carpet);
    Set(2, 0, 15, Dandelion);
    Set(0, 0, 15, Flowing_Water);
    Set(0, 0, -17, Sponge);
    Set(0, 0, -15, Flowing_Water);
    Ticks(80);

    EXPECT_EQ(DepthAt(12, -1, 0), 1);
    EXPECT_EQ(Count({5, 0, -5}, {15, 0, 5}, Flowing_Water), 3) << "only towards the hole";
    EXPECT_EQ(DepthAt(-11, -1, 0), 0) << "between two sources";
    EXPECT_EQ(DepthAt(0, 0, 17), 2);
    EXPECT_EQ(Lying(Carpet), 1);
    EXPECT_EQ(Lying(Dandelion), 1);
    EXPECT_EQ(BlockAt(0, 0, -17), BlockData(Sponge, 1));
}

TEST_F(Liquids, WaterAndLavaMakeRock) {
    Fill({-20, -1, 8}, {20, 0, 24}, Sandstone);
    constexpr int LavaStep = 30;
    // Ends one tick past a multiple of 30: at time 72, 72 % 30 is 12, and 31 - 12 = 19 ticks lead
    // to 91.
    Ticks(LavaStep + 1 - int(Locator().EngineEvents()->Time() % LavaStep));  // lava and water mustn't step at once
    auto channel = [](int x, int length) { Fill({x, 0, 10}, {x, 0, 9 + length}, Air); };
    channel(0, 3);
    Set(0, 0, 10, Flowing_Lava);
    Set(0, 0, 12, Flowing_Water);
    channel(4, 9);
    Set(4, 0, 10, Flowing_Lava);
    Set(4, 0, 18, Flowing_Water);
    channel(8, 1);
    Set(8, 0, 10, Flowing_Water);
    // A shaft: the lava at y 2 falls through the air at y 1 onto the water at y 0.
    Fill({7, 1, 9}, {9, 2, 11}, Sandstone);
    Set(8, 1, 10, Air);
    Set(8, 2, 10, Flowing_Lava);
    Ticks(150);

    EXPECT_EQ(IdAt(0, 0, 10), Obsidian) << "water runs onto a source";
    EXPECT_EQ(Count({4, 0, 11}, {4, 0, 17}, Cobblestone), 1) << "two flows meet";
    EXPECT_EQ(IdAt(8, 0, 10), Stone) << "lava falls onto water";
}

TEST_F(Liquids, GoOnWhereLandWasAway) {
    const int border = Border();
    Fill({border - 4, -1, -8}, {border + 4, -1, 0}, Stone);
    Set(border - 3, 0, 10, Flowing_Water);
    Ticks(100);
    ASSERT_EQ(DepthAt(border + 3, 0, 10), 6);
    // Placed just before leaving, so it has to flow on to border - 2, three steps away, once the
    // west is back.
    Set(border + 1, 0, -4, Flowing_Lava);
    LeaveTheWest();
    // A change beside the flow makes it look for its supply again while the source is unloaded.
    Set(border, 0, 11, Stone);
    Ticks(200);
    EXPECT_EQ(DepthAt(border + 3, 0, 10), 6) << "its source is away, not dry";

    Travel(0);
    Ticks(130);
    EXPECT_EQ(DepthAt(border - 2, 0, -4, Flowing_Lava), 3);
    EXPECT_EQ(DepthAt(border + 3, 0, 10), 6);
}

TEST_F(Liquids, GoOnAfterAKill) {
    Set(12, 0, 12, Flowing_Water);
    Ticks(25);
    World().SaveNow(nullptr);
    Ticks(2);
    PlayAgainAfterAKill();
    Ticks(130);
    EXPECT_EQ(DepthAt(12, 0, 19), 7);
    EXPECT_EQ(DepthAt(5, 0, 12), 7);
}

TEST_F(Liquids, ALakeLetIntoACaveComesToRestBeforeTheSave) {
    Fill({4, 20, -14}, {32, 24, 14}, Stone);
    Fill({5, 21, -13}, {31, 24, 13}, Flowing_Water);
    Ticks(30);
    // Nine by nine holes in the floor, three cells apart. The lake consists of sources, so it
    // stays full however much runs out.
    for (int x = 6; x < 31; x += 3)
        for (int z = -12; z < 13; z += 3) Set(x, 20, z, Air);
    Ticks(15);
    ASSERT_EQ(Count({0, 0, -20}, {36, 0, 20}, Flowing_Water), 0);

    // Saves with the water still in the air; it must first come to rest, covering the 25 by 25
    // cells between the outermost holes.
    PlayAgain();
    EXPECT_EQ(Count({6, 0, -12}, {30, 0, 12}, Flowing_Water), 25 * 25);
    EXPECT_EQ(Count({5, 21, -13}, {31, 24, 13}, Flowing_Water), 27 * 27 * 4);
}

}  // namespace Vantor::Cubora
