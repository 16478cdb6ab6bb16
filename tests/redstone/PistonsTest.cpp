/*
 * Builds small piston circuits from drawn rows, throws their lever and compares the row of blocks
 * afterwards with a string. The fixture reads the world back as signs, so a test states what it
 * expects in nearly the letters it was built from. A throw either runs for a number of ticks or
 * stops while blocks are between cells, which lets the tests save, reload, unload or dig in the
 * middle of a move. The lever toggles, so a result depends on the throws before it.
 */
#include "entities/ai/IDropManager.h"
#include "frame/tasks/ThreadProcessor.h"
#include "items/DropableItem.h"
#include "redstone/CircuitTest.h"
#include "redstone/IRedstoneManager.h"
#include "shared/types/BlockDatas.h"
#include "support/Pictures.h"
#include "tileentities/Chest.h"
#include "tileentities/ITileEntityManager.h"
#include "world/processes/moving/IMovingManager.h"

namespace Vantor::Cubora {

namespace {

class Pistons : public CircuitTest {
protected:
    using CircuitTest::CircuitTest;

    // From x = 1 on, without the air at its end. E is an extended base and = its head.
    std::string Row(int z = 0) const {
        using enum ItemId;
        const std::map<ItemId, char> signs{{Air, ' '},         {Stone, '#'},         {Slime, 's'},
                                           {Piston, 'P'},      {Sticky_Piston, 'S'}, {Piston_Extension, 'E'},
                                           {Piston_Head, '='}, {Chest, 'C'},         {Redstone, '-'}};
        std::string row;
        // An id without a sign, such as obsidian, reads as '?'. The lever or its wire at x = 0 is
        // left out.
        for (int x = 1; x < 17; x++) row += signs.contains(IdAt(x, 0, z)) ? signs.at(IdAt(x, 0, z)) : '?';
        // For a row of nothing but air the search gives npos, and npos + 1 wraps to 0, so the
        // result is empty.
        return row.substr(0, row.find_last_not_of(' ') + 1);
    }
    void Throw(int ticks = 8) const {
        Use(Cell(0, 0, 0));
        Ticks(ticks);
    }
    // Until the blocks have left their cells.
    void ThrowAndStopInMidMove() {
        Use(Cell(0, 0, 0));
        Until([this] { return Locator().MovingManager()->Blocked(Cell(2, 0, 0)); });
    }
};

TEST_F(Pistons, PushAndPullInAllDirections) {
    // A plain piston leaves the blocks where it pushed them, a sticky one takes back just the
    // nearest: S## becomes E=## and then S# #. Dust in the way is lost. The last two rows differ
    // by one stone, which makes the push too long, so the piston stays in.
    const struct {
        std::string Built, Pushed, Pulled;
    } cases[] = {
        {"P", "E=", "P"},
        {"P##", "E=##", "P ##"},
        {"S##", "E=##", "S# #"},
        {"P#-", "E=#", "P #"},
        {"SP#", "E=P#", "SP #"},
        {"P############", "E=############", "P ############"},
        {"P#############", "P#############", "P#############"},
    };
    for (int quarter = 0; quarter < 4; quarter++) {
        UseSite(quarter);
        for (const auto& [built, pushed, pulled] : cases) {
            Draw({"L" + built});
            Ticks(2);
            Throw();
            EXPECT_EQ(Row(), pushed) << quarter;
            Throw();
            EXPECT_EQ(Row(), pulled) << quarter;
            for (int x = 0; x < 17; x++) Put(Cell(x, 0, 0), BlockDatas::AirBlock);
            Ticks(2);
        }
    }
}

TEST_F(Pistons, ADoorClosesFromBothSides) {
    UseSite(1);
    // The wire leaves the lever at x = 0, runs along z = 2 and comes back at x = 8 to the stone
    // and dust behind the right pair of pistons.
    Draw({"LS#  #", "-       -", "---------"});
    Build(ItemId::Redstone, Cell(8, 0, 0));
    Build(ItemId::Stone, Cell(7, 0, 0));
    Build(ItemId::Redstone, Cell(7, 1, 0));
    for (int y : {0, 1}) BuildFacing(ItemId::Sticky_Piston, Cell(6, y, 0), Vector3i::Left);
    Build(ItemId::Stone, Cell(5, 1, 0));
    Ticks(2);
    for (bool isShut : {true, false, true}) {
        Throw();
        EXPECT_EQ(Row(), isShut ? "E=##=E#-" : "S#  #S#-");
        EXPECT_EQ(IdAt(isShut ? 4 : 5, 1, 0), ItemId::Stone);
    }
}

TEST_F(Pistons, SlimeDragsAChestAlongAndABlockedPushWaits) {
    UseSite(0);
    // Raised by one, the slime hangs over air instead of touching ground. Obsidian, which a piston
    // does not move, carries the lever and the piston.
    _site.y++;
    for (int x : {0, 1}) Put(Cell(x, -1, 0), BlockData(ItemId::Obsidian));
    Draw({"LS"});
    Put(Cell(2, 0, 0), BlockData(ItemId::Slime));
    Put(Cell(3, 0, 0), BlockData(ItemId::Obsidian));
    Build(ItemId::Chest, Cell(2, 0, 1), Vector3i::Back);
    Locator().TileEntityManager()->GetChest(Cell(2, 0, 1))->AddItem(ItemSet::GetItemClone(ItemId::Apple, 0, 7));
    Ticks(2);
    Throw();
    EXPECT_EQ(Row(), "Ss?");
    // The lever is still on, so the waiting push goes ahead once the way is free, without a new
    // throw.
    Dig(Cell(3, 0, 0));
    Ticks(8);
    EXPECT_EQ(Row() + Row(1), "E=s  C");
    Throw();
    EXPECT_EQ(Row() + Row(1), "Ss C");
    EXPECT_EQ(Locator().TileEntityManager()->GetChest(Cell(2, 0, 1))->ItemAvailable(ItemId::Apple), 7);
}

TEST_F(Pistons, LiftSandAndLetItFallAndShoveThePlayer) {
    UseSite(0);
    Draw({"L", "", "", "LP#"});
    Put(Cell(1, 0, 0), BlockData({.ItemId = ItemId::Piston, .Face = Direction::Up}));
    for (int y : {1, 2}) Build(ItemId::Sand, Cell(1, y, 0));
    Ticks(2);
    // Pushed out, the head is at y = 1 and the sand at 2 and 3; drawn in, the sand falls back to 1
    // and 2. The 14 ticks cover the fall as well as the move.
    for (int lowest : {2, 1, 2, 1}) {
        Throw(14);
        for (int y = 1; y < 5; y++) EXPECT_EQ(IdAt(1, y, 0) == ItemId::Sand, y == lowest || y == lowest + 1) << y;
    }

    Body().EnableFly(false);
    StandAt(Cell(3, 0, 3));
    Use(Cell(0, 0, 3));
    Ticks(20);
    EXPECT_GT(Player().CurrentPosWorld().x, Cell(3, 0, 3).x);
}

TEST_F(Pistons, LoseNoBlockWhateverCutsTheMoveShort) {
    UseSite(0);
    Draw({"LS##"});
    Ticks(2);
    for (const char* row : {"E=##", "S# #"}) {
        ThrowAndStopInMidMove();
        // The hook has to finish the move at once: the row is read before another tick runs.
        World().PreSaveHook.Raise();
        EXPECT_EQ(Row(), row);
        Ticks(4);
    }

    ThrowAndStopInMidMove();
    PlayAgain();
    EXPECT_EQ(Row(), "E=##");

    // The column of the blocks leaves; the piston's stays.
    ThrowAndStopInMidMove();
    const Chunk2i column = World().GetChunk(Cell(2, 0, 0))->WorldPos();
    Processor.AddTask([column] { World().DestroyChunk(column); }, Priority::High);
    Engine::Settle();
    Ticks(4);
    PlayAgain();
    EXPECT_EQ(Row(), "S# #");

    ThrowAndStopInMidMove();
    Dig(Cell(1, 0, 0));
    Ticks(8);
    // The stone under way still arrives at x = 3, beside the one at x = 4, while piston and head
    // are gone.
    EXPECT_EQ(Row(), "  ##");
    EXPECT_FALSE(Locator().MovingManager()->Blocked(Cell(2, 0, 0)));
}

TEST_F(Pistons, KeepTheirBlocksOnAClockFasterThanThey) {
    UseSite(0);
    Draw({"-S#", "-", "--#)-", "-   -", "-----"});
    Ticks(101);
    // The clock may have caught the piston in mid-move. After the hook exactly one stone must be
    // seen, neither lost nor doubled.
    World().PreSaveHook.Raise();
    EXPECT_EQ(std::ranges::count(Row(), '#'), 1);
    Dig(Cell(3, 0, 2));
    Ticks(12);
    EXPECT_EQ(Row(), "S#");
}

struct CircuitPictures : Pistons {
    CircuitPictures() : Pistons(Pictures::Options(1280, 720)) {}
};

TEST_F(CircuitPictures, MovingBlocksAreSeen) {
    if (!Engine::Graphics::Active()) GTEST_SKIP() << "needs pictures";
    UseSite(0);
    Draw({"LS##", "-", "-->----O", "-", "--#)--O", "-", "-Ps", "-", "--------"});
    Put(Cell(2, -1, 6), BlockData(ItemId::Obsidian));
    Place(Utils::ToV3(Cell(3, 3, -3)), 0, 38);
    Ticks(10);
    const Engine::Picture before = Pictures::Take("Off");
    ThrowAndStopInMidMove();
    Ticks(1);
    EXPECT_GT(Pictures::Differences(before, Pictures::Take("Moving")), 0);
    Ticks(8);
    Pictures::Take("On");
}

}  // namespace

}  // namespace Vantor::Cubora
