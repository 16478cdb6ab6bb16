/*
 * Lets sand, gravel, anvils and the like fall and checks where they end: as a block, as a lying
 * item, or as damage to the player. A block in flight is in no cell until it lands, so the tests
 * with saves look for one that is lost or out of order after the world is entered again.
 */
#include "player/building/IBuildManager.h"
#include "processes/ProcessTest.h"
#include "world/blocks/BlockHelper.h"

namespace Vantor::Cubora {

class FallingBlocks : public ProcessTest {
protected:
    static void LetFall(int x, int y, int z) { Locator().GeneralBuildManager()->CheckFallingBlock(At(x, y, z), true); }
};

TEST_F(FallingBlocks, LandOrBreakByWhatTheyMeet) {
    struct Case {
        ItemId Falling, Below, EndsBelow, EndsAbove;
    };
    const Case cases[] = {
        {Sand, Stone, Stone, Sand},
        {Sand, Shrub, Sand, Air},
        {Sand, Flowing_Water, Sand, Air},
        {Gravel, Stone_Slab, Stone_Slab, Air},
        {Sand, Torch, Torch, Air},
        {Concrete_Powder, Flowing_Water, Concrete, Air},
        {Anvil, Stone_Pressure_Plate, Stone_Pressure_Plate, Air},
        {Anvil, Stone, Stone, Anvil},
    };
    Fill({-2, -1, 7}, {26, 0, 9}, Dirt);
    // Three cells per case, with what lies below sunk into the dirt at y 0, so that water can't
    // run over to the neighbour.
    for (int x = 0; const Case& one : cases) {
        Set(x, 0, 8, one.Below);
        Set(x, 6, 8, one.Falling);
        LetFall(x, 6, 8);
        x += 3;
    }
    Ticks(25);
    for (int x = 0; const Case& one : cases) {
        SCOPED_TRACE(x / 3);
        EXPECT_EQ(IdAt(x, 0, 8), one.EndsBelow);
        EXPECT_EQ(IdAt(x, 1, 8), one.EndsAbove);
        EXPECT_EQ(IdAt(x, 6, 8), Air);
        x += 3;
    }
    // One sand, from the torch, and one anvil, from the pressure plate, break into items.
    EXPECT_EQ(Lying(Sand), 1);
    EXPECT_EQ(Lying(Anvil), 1);
}

TEST_F(FallingBlocks, AColumnKeepsItsOrderAlsoThroughASave) {
    auto kindAt = [](int i) { return i % 3 ? Sand : Gravel; };
    auto drop = [&](int x) {
        for (int i = 0; i < 12; i++) Set(x, 20 + i, 5, kindAt(i));
        // Starting the lowest is enough: the others follow as their support goes, and must land in
        // the same order.
        LetFall(x, 20, 5);
    };
    drop(3);
    Ticks(50);
    drop(5);
    Ticks(10);
    PlayAgain();
    for (int x : {3, 5})
        for (int i = 0; i < 32; i++) EXPECT_EQ(IdAt(x, i, 5), i < 12 ? kindAt(i) : Air) << x << " " << i;
    EXPECT_EQ(Lying(Sand), 0);
}

TEST_F(FallingBlocks, AreNotLostToATimedSaveOrToARebuild) {
    auto sandAt = [](int x) { return Count({x, 0, 5}, {x, 56, 5}, Sand); };
    Set(3, 56, 5, Sand);
    World().SaveWorld(nullptr);
    Ticks(2);
    // The column's own save is due between 100 and 200 ticks after this change.
    Set(3, -2, 5, Stone);
    Ticks(97);
    LetFall(3, 56, 5);
    // 97 + 105 = 202 ticks after the change the column's save is past, with the sand neither in
    // its old cell nor landed.
    Ticks(105);
    ASSERT_EQ(sandAt(3), 0) << "still falling";
    PlayAgainAfterAKill();
    EXPECT_EQ(sandAt(3), 1);

    Set(5, 56, 5, Sand);
    LetFall(5, 56, 5);
    Ticks(5);
    World().DestroyAllChunk(Chunk2i(BlockHelper::WorldToChunkPosition(At(1000, 0, 0)), 0));
    PlayAgain();
    EXPECT_EQ(sandAt(5), 1);
}

TEST_F(FallingBlocks, AnAnvilHurtsByItsHeightAndACactusBreaksBesideABlock) {
    Set(6, -1, 0, Sand);
    Fill({6, 0, 0}, {6, 1, 0}, Cactus);
    StandAt(At());
    Set(0, 6, 0, Anvil);
    LetFall(0, 6, 0);
    // Breaks the lower cactus; the upper one loses its support, hence two items.
    Set(7, 0, 0, Stone);
    Ticks(12);
    EXPECT_LE(Body().CurHealth(), 14);
    EXPECT_GE(Body().CurHealth(), 10);
    EXPECT_EQ(Count({6, 0, 0}, {6, 1, 0}, Cactus), 0);
    EXPECT_EQ(Lying(Cactus), 2);
}

}  // namespace Vantor::Cubora
