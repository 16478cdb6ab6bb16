/*
 * Checks how rails choose their shape, join, switch, rotate, guide carts and vanish with their
 * support. The shape is kept in the cell's AdditionalData. Lay places a rail as a player would, so
 * it and its neighbours turn to each other, while Shape writes a fixed shape and leaves the
 * neighbours alone. Tests of joining and guiding use Shape to get exact pairs, and tests of
 * turning use Lay.
 */
#include "KindsTest.h"
#include "world/blocks/kinds/RailBlocks.h"

using namespace Vantor::Cubora;

namespace {

using R = BlockRail;

constexpr Vector3i Middle(4, 11, 4);

// All on stone.
struct RailTest : KindsTest {
    // These are steps from one cell to the next. North hides the fixture's name for a whole
    // position, so here it has to be added to a cell.
    static constexpr Vector3i West{-1, 0, 0}, North{0, 0, 1}, East{1, 0, 0}, South{0, 0, -1}, Up{0, 1, 0};

    EvolvedBlocks Updated;

    void SetUp() override {
        // The floor lies at height 10, right below Middle, and reaches far enough for the
        // neighbours on each side.
        for (int x = 0; x < 10; ++x)
            for (int z = 0; z < 10; ++z) Blocks.Put({x, 10, z}, Id::Stone);
    }
    // Returns the shape after the rail has turned to its neighbours; it can change again when the
    // next one is laid.
    int Lay(Vector3i pos, ItemId id = Id::Rail) {
        EXPECT_TRUE(Place(pos, id));
        return ShapeAt(pos);
    }
    int ShapeAt(Vector3i pos) { return At(pos).AdditionalData(); }
    void Shape(Vector3i pos, int shape) {
        Blocks.Put(pos, BlockData({.ItemId = Id::Rail, .AdditionalData = static_cast<uint8_t>(shape)}));
    }
};

}  // namespace

TEST_F(RailTest, TurnsToItsNeighbours) {
    EXPECT_EQ(Lay(Middle), R::NORTH_SOUTH);
    EXPECT_EQ(At(Middle).GetHeight(), 1);
    // The first rail turns to the second, and then to both.
    EXPECT_EQ(Lay(Middle + East), R::EAST_WEST);
    EXPECT_EQ(ShapeAt(Middle), R::EAST_WEST);
    EXPECT_EQ(Lay(Middle + North), R::NORTH_SOUTH);
    EXPECT_EQ(ShapeAt(Middle), R::NORTH_EAST);
    // Joined to two already.
    Lay(Middle + West);
    EXPECT_EQ(ShapeAt(Middle), R::NORTH_EAST);
}

TEST_F(RailTest, PoweredRailsKeepStraightAndTheirSignal) {
    Lay(Middle + North);
    Lay(Middle + East);
    // With rails in the north and east an ordinary rail would become a curve, but a powered one
    // has to stay straight.
    EXPECT_EQ(Lay(Middle, Id::Powered_Rail), R::NORTH_SOUTH);
    BlockData powered = At(Middle);
    // Laying the next rail makes this one look for its shape again, and the extra data must
    // survive that.
    powered.SetExtraData(0x1F);
    Blocks.Put(Middle, powered);
    EXPECT_EQ(Lay(Middle + South), R::NORTH_SOUTH);
    EXPECT_EQ(At(Middle).ExtraData(), 0x1F);
}

TEST_F(RailTest, ClimbsToTheNextBlock) {
    Blocks.Put(Middle + North, Id::Stone);
    Lay(Middle + North + Up);
    EXPECT_EQ(Lay(Middle), R::ASCENDING_NORTH);
    // A slope is 15 high, a flat rail 1.
    EXPECT_EQ(At(Middle).GetHeight(), 15);
    EXPECT_EQ(R::ConnectNums(Middle), 1);
}

TEST_F(RailTest, IsJoinedWhereBothEndsMeet) {
    // A pair is joined when each rail has an end at the other. SOUTH_EAST in the north has a south
    // end towards Middle, while EAST_WEST there has none. ASCENDING_SOUTH in the north fails too,
    // because its south end is raised and passes over Middle.
    const struct {
        int Shape, Neighbour;
        Vector3i Step;
        bool IsJoined;
    } cases[] = {
        {R::NORTH_SOUTH, R::SOUTH_EAST, North, true},       {R::NORTH_SOUTH, R::EAST_WEST, North, false},
        {R::EAST_WEST, R::NORTH_SOUTH, North, false},       {R::NORTH_SOUTH, R::ASCENDING_NORTH, North, true},
        {R::NORTH_SOUTH, R::ASCENDING_SOUTH, North, false}, {R::ASCENDING_WEST, R::EAST_WEST, West + Up, true},
        {R::EAST_WEST, R::EAST_WEST, West + Up, false},     {R::EAST_WEST, R::ASCENDING_WEST, East - Up, true},
        {R::EAST_WEST, R::EAST_WEST, East - Up, false},     {R::NORTH_EAST, R::SOUTH_WEST, North + East, false},
    };
    for (const auto& c : cases) {
        Shape(Middle, c.Shape);
        Shape(Middle + c.Step, c.Neighbour);
        EXPECT_EQ(R::IsConnect(Middle, c.Step), c.IsJoined) << c.Shape << " " << c.Neighbour;
        // CanConnect asks only for a rail in that cell, so it holds for the pairs that aren't
        // joined as well.
        EXPECT_TRUE(R::CanConnect(Middle, c.Step));
        Blocks.Put(Middle + c.Step, Id::Stone);
        EXPECT_FALSE(R::CanConnect(Middle, c.Step));
    }
}

TEST_F(RailTest, UnforcedOnlyReshapesWhatLiesThere) {
    Shape(Middle + East, R::NORTH_SOUTH);
    // Force isn't set, so an empty cell stays empty even though an id is given.
    R::BuildRails(*this, Middle, Updated, Id::Rail, 0, {.Check = true});
    EXPECT_EQ(At(Middle), BlockDatas::AirBlock);
    EXPECT_FALSE(Updated.Success);

    Blocks.Put(Middle, BlockData({.ItemId = Id::Detector_Rail, .AdditionalData = R::NORTH_SOUTH}));
    // Without an id the rail keeps its own kind, here a detector, and only its shape and height
    // are renewed.
    R::BuildRails(*this, Middle, Updated, std::nullopt, 0, {});
    EXPECT_EQ(At(Middle), BlockData({.ItemId = Id::Detector_Rail, .Height = 1, .AdditionalData = R::EAST_WEST}));
    // Without Check the neighbour keeps its old shape; the next call, with Check set, turns it
    // too.
    EXPECT_EQ(ShapeAt(Middle + East), R::NORTH_SOUTH);
    R::BuildRails(*this, Middle, Updated, std::nullopt, 0, {.Check = true});
    EXPECT_EQ(ShapeAt(Middle + East), R::EAST_WEST);
}

TEST_F(RailTest, NeedsWholeGround) {
    // The top of the ground must be whole: a lower slab or upright stairs fail, while an upper
    // slab and turned stairs hold. Glass is refused though it fills its cell, and a hopper is
    // accepted.
    const std::pair<BlockData, bool> grounds[] = {
        {BlockData(Id::Farmland), false},
        {BlockData(Id::Air), false},
        {BlockData(Id::Glass), false},
        {BlockData(Id::Hopper), true},
        {BlockData({.ItemId = Id::Stone_Slab, .Height = 7}), false},
        {BlockData({.ItemId = Id::Stone_Slab, .Height = 7, .AdditionalData = 1}), true},
        {BlockData(Id::Brick_Stairs), false},
        {BlockData({.ItemId = Id::Brick_Stairs, .AdditionalData = 5}), true},
    };
    for (const auto& [ground, holds] : grounds) {
        Blocks.Put(Middle - Up, ground);
        EXPECT_EQ(Build(Middle, BlockData(Id::Rail), true), holds) << ground.ToString();
    }
}

TEST_F(RailTest, SwitchSwingsACurve) {
    Lay(Middle + East);
    Shape(Middle, R::NORTH_WEST);
    EXPECT_TRUE(R::Switch(*this, Middle));
    // The curve keeps its north end and swaps west for east, where a rail now lies. With that rail
    // gone there is nothing to swing to, and Switch returns false.
    EXPECT_EQ(ShapeAt(Middle), R::NORTH_EAST);
    Blocks.Put(Middle + East, Id::Air);
    EXPECT_FALSE(R::Switch(*this, Middle));
    Lay(Middle + South);
    // Laying the rail in the south may have turned Middle, so the curve is set again.
    Shape(Middle, R::NORTH_WEST);
    EXPECT_TRUE(R::Switch(*this, Middle));
    EXPECT_EQ(ShapeAt(Middle), R::SOUTH_WEST);
}

TEST_F(RailTest, LeadsCarts) {
    const Vector3i Down = -Up;
    // Heading north, west, south and east.
    const struct {
        int Shape;
        Vector3i Out[4];
    } cases[] = {
        {R::NORTH_WEST, {North, West, West, North}},
        {R::EAST_WEST, {West, West, West, East}},
        {R::NORTH_EAST, {North, North, East, East}},
        {R::SOUTH_WEST, {West, West, South, South}},
        {R::NORTH_SOUTH, {North, North, South, North}},
        {R::SOUTH_EAST, {East, South, South, East}},
        {R::ASCENDING_WEST, {West + Up, West + Up, West + Up, East + Down}},
        {R::ASCENDING_NORTH, {North + Up, North + Up, South + Down, North + Up}},
        {R::ASCENDING_EAST, {West + Down, West + Down, West + Down, East + Up}},
        {R::ASCENDING_SOUTH, {North + Down, North + Down, South + Up, North + Down}},
    };
    const Vector3i headings[] = {North, West, South, East};
    for (const auto& c : cases) {
        Shape(Middle, c.Shape);
        for (int i = 0; i < 4; ++i) EXPECT_EQ(R::GetDir(Middle, headings[i]), c.Out[i]) << c.Shape << " " << i;
    }
    // Where no rail lies the answer is a zero step, which callers have to expect.
    EXPECT_EQ(R::GetDir(Middle + East, North), Vector3i());
    // An angle counts for a direction when it is less than 10 degrees away: 9.9 is still north, 10
    // is nothing, and 265 is 5 away from west at 270.
    EXPECT_EQ(R::LookAngle2Dir(9.9f), North);
    EXPECT_EQ(R::LookAngle2Dir(10), Vector3i());
    EXPECT_EQ(R::LookAngle2Dir(265), West);
}

TEST_F(RailTest, TurnsWithItsBlueprint) {
    using enum BlueprintRotation;
    const BlockData curve({.ItemId = Id::Rail, .AdditionalData = R::NORTH_WEST});
    // A quarter turn goes clockwise: north becomes east and west becomes north, so NORTH_WEST
    // turns into NORTH_EAST.
    EXPECT_EQ(R::Rotate(curve, Degree90).AdditionalData(), R::NORTH_EAST);
    EXPECT_EQ(R::Rotate(curve, Degree270).AdditionalData(), R::SOUTH_WEST);
    const BlockData slope({.ItemId = Id::Rail, .AdditionalData = R::ASCENDING_SOUTH});
    EXPECT_EQ(R::Rotate(slope, Degree90).AdditionalData(), R::ASCENDING_WEST);
    // A value that isn't one of the turnable shapes has to come back unchanged.
    const BlockData shapeless({.ItemId = Id::Rail, .AdditionalData = 7});
    EXPECT_EQ(R::Rotate(shapeless, Degree180), shapeless);
}

TEST_F(RailTest, GoesWithTheBlockThatHeldIt) {
    // A block with a rail on top and slopes against three sides; one of them is higher on the other side.
    Shape(Middle + Up, R::NORTH_SOUTH);
    // The rails in the south and east climb towards Middle and lean on it. The one in the west
    // climbs away from it, so it stays, and three rails are dropped.
    Shape(Middle + South, R::ASCENDING_NORTH);
    Shape(Middle + East, R::ASCENDING_WEST);
    Shape(Middle + West, R::ASCENDING_WEST);
    R::CheckAndRemoveRailsNear(*this, Middle, Updated, true);
    for (Vector3i gone : {Up, South, East}) EXPECT_EQ(At(Middle + gone).ItemId(), Id::Air);
    EXPECT_EQ(At(Middle + West).ItemId(), Id::Rail);
    EXPECT_EQ(Signals.Dropped, std::vector(3, Id::Rail));
}
