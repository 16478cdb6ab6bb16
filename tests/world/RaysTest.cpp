/*
 * These tests check spatial queries on a voxel world: pointers that step from cell to cell, walks
 * and rays, boxes that bodies run into, searches for places, and changes kept for chunks that
 * aren't loaded. Cells are centred on whole coordinates, so cell 63 spans 62.5 to 63.5, and many
 * expected numbers come from that half unit. Tests that read terrain load chunks first, because a
 * pointer or ray outside them finds nothing. Box and ray geometry is mostly tested on hand-made
 * cells, which need no loaded chunk.
 */
#include <gmock/gmock.h>

#include "StorageGame.h"
#include "engine/platform/Device.h"
#include "shared/coding/ByteWriter.h"
#include "world/spare/Boundaries.h"
#include "world/spare/BoundsChecker.h"
#include "world/spare/Recti.h"
#include "world/storage/AABBHelper.h"
#include "world/storage/DiffController.h"
#include "world/storage/VoxelCaster.h"

namespace Vantor::Cubora {

using testing::ElementsAre;
using V = Engine::Vector3;

namespace {

// A plain of stone whose highest cells are at 63.
class RaysTest : public StorageTest {
protected:
    // The locator must point at this test's game before a body runs. The destructor clears it
    // while the inherited game still exists, since a derived destructor runs before those of its
    // bases.
    RaysTest() { IServiceLocator::SetInstance(&Game); }
    ~RaysTest() override { IServiceLocator::SetInstance(nullptr); }

    VoxelPtr At(int x, int y, int z) { return {Game, Vector3i(x, y, z)}; }
};

// Both flags stay false here. The door test further down passes other values and gets different
// boxes for the same kinds of block.
SurroundingBlock Cell(Vector3i position, const BlockData& data) {
    return {position, data, false, false};
}
SurroundingBlock Cell(Vector3i position, ItemId id, uint8_t decor = 0) {
    return Cell(position, BlockData(id, decor));
}

const V Down(0, -1, 0), East(1, 0, 0);

}  // namespace

// --- Pointers

TEST_F(RaysTest, APointerWalksFromChunkToChunk) {
    Game.LoadAround();
    // Each way crosses a chunk border at 0 or 16. The last one goes from x = 3 by -19 to -16, the
    // first cell of the chunk to the west, and climbs 20 cells in the same move.
    const struct {
        Vector3i From, Way, To;
    } cases[] = {
        {{15, 5, 3}, {1, 0, 0}, {16, 5, 3}},  {{0, 5, 3}, {-1, 0, 0}, {-1, 5, 3}},
        {{3, 5, 15}, {0, 0, 1}, {3, 5, 16}},  {{3, 5, 0}, {0, 0, -1}, {3, 5, -1}},
        {{1, 5, 1}, {2, -1, -3}, {3, 4, -2}}, {{3, 5, 3}, {-19, 20, 0}, {-16, 25, 3}},
    };
    for (const auto& c : cases) {
        VoxelPtr cell(Game, c.From);
        EXPECT_EQ(cell.GetToDirection(c.Way).WorldPos(), c.To);
        // A pointer that got here by moving must equal one made here directly, so equality can't
        // depend on the path taken.
        EXPECT_EQ(cell.GetToDirection(c.Way), VoxelPtr(Game, c.To));
        EXPECT_EQ(cell.WorldPos(), c.From) << "only the copy moves";
    }
}

TEST_F(RaysTest, APointerLosesItsValueOutsideAndFindsItAgain) {
    Chunk& chunk = Game.LoadAround();
    // The loaded area ends at x = -16, so one step left leaves it. Reads then give void and false
    // instead of failing, and the step back restores the old place.
    VoxelPtr cell = At(-16, 5, 3);
    cell.GoLeft();
    EXPECT_FALSE(cell.HasValue());
    EXPECT_EQ(cell.BlockData(), BlockDatas::VoidBlock);
    EXPECT_EQ(cell.ToString(), "Null");
    EXPECT_FALSE(cell.IsChunkRendered());
    cell.GoRight();
    EXPECT_EQ(cell.WorldPos(), Vector3i(-16, 5, 3));

    // Height 127 is the top cell. A step up gives a pointer equal to an empty one, yet the next
    // step right lands at (16, 127, 0): the refused step didn't change the height, and the chunk
    // border is still crossed.
    VoxelPtr top = At(15, 127, 0);
    top.GoUp();
    EXPECT_EQ(top, VoxelPtr());
    top.GoRight();
    EXPECT_EQ(top.WorldPos(), Vector3i(16, 127, 0));

    // Making a pointer is more lenient than stepping one. At height 130 it can still be read, as
    // air with light 0xFF, and a negative height ends up at local height 0.
    VoxelPtr above = At(1, 130, 1);
    EXPECT_EQ(above.BlockData(), BlockDatas::AirBlock);
    EXPECT_EQ(above.GetLightData(), LightData(0xFF));
    EXPECT_FALSE(above.GetUp().HasValue());
    EXPECT_EQ(At(1, -5, 1).LocalY(), 0);
    // An index of no cell reads nothing that isn't the chunk's.
    EXPECT_EQ(VoxelPtr(chunk, 1 << 20).BlockData(), BlockDatas::AirBlock);
    EXPECT_EQ(VoxelPtr(chunk, -1).GetLightData(), LightData(0xFF));

    // Halves go to the even neighbour, so 63.5 gives 64 but 62.5 gives 62. The result is then held
    // within 0 to 127, which turns 200 into 127 and -3 into 0.
    for (auto [y, expected] : {std::pair(63.5f, 64), {62.5f, 62}, {200.0f, 127}, {-3.0f, 0}}) {
        above.SetY(y);
        EXPECT_EQ(above.LocalPos(), Vector3i(1, expected, 1));
    }
}

TEST_F(RaysTest, AGlobalPointerKeepsItsPlaceEverywhere) {
    // With a single chunk loaded, x = -1 lies outside. This kind of pointer has no chunk there but
    // still knows its position, and picks up the chunk when it steps in.
    Game.Load(0, 0);
    VoxelPtrGlobal cell(Game, {-1, 127, 8});
    EXPECT_EQ(cell.Chunk(), nullptr);
    EXPECT_EQ(cell.GetUp(), cell);
    cell.GoRight();
    EXPECT_EQ(cell.WolrdPos(), Vector3i(0, 127, 8));
    EXPECT_EQ(cell.Chunk(), Game.Blocks.GetChunk(0, 0, 0));
    // From 127 it takes 127 steps to reach 0. The three that are left over must have no effect.
    for (int i = 0; i < 130; i++) cell.GoDown();
    EXPECT_EQ(cell.WolrdPos(), Vector3i(0, 0, 8));
    EXPECT_EQ(cell.BlockData().ItemId(), ItemId::Stone);
}

// --- Walks

TEST_F(RaysTest, ACircleTouchesTheCellsAroundIt) {
    Game.LoadAround();
    using enum Dir9;
    // A circle smaller than a cell can touch up to three neighbours. Cell 10 ends at 10.5, so a
    // centre at 10.25 with radius 0.25 just reaches the border and touches nothing, while 10.251
    // reaches 10.501 and touches cell 11.
    const struct {
        float X, Z, Radius;
        Dir9 Direction;
        std::vector<Vector2i> Touched;
    } cases[] = {
        {10.3f, 4, 0.25f, Right, {{11, 4}}},
        {10, 4, 0.49f, Zero, {}},
        {9.75f, 4, 0.25f, Zero, {}},  // just not
        {9.749f, 4, 0.25f, Left, {{9, 4}}},
        {10.25f, 4, 0.25f, Zero, {}},
        {10.251f, 4, 0.25f, Right, {{11, 4}}},
        {-0.4f, -0.4f, 0.2f, BackLeft, {{-1, 0}, {0, -1}, {-1, -1}}},
        {10.35f, 4.35f, 0.2f, ForwardRight, {{11, 4}, {10, 5}}},  // short of the corner
        {10.4f, 3.6f, 0.2f, BackRight, {{11, 4}, {10, 3}, {11, 3}}},
        {9.6f, 4.4f, 0.2f, ForwardLeft, {{9, 4}, {10, 5}, {9, 5}}},
    };
    for (const auto& c : cases) {
        // The diagonal cell counts only if the circle covers the corner itself. At (10.35, 4.35)
        // the corner is 0.15 away on both axes, which is 0.212 and more than the radius 0.2. At
        // (10.4, 3.6) it is 0.141 away, so the diagonal is touched. The direction names both sides
        // in either case.
        VoxelsQuad quad = VoxelCaster::CirclecastSmall({c.X, 64, c.Z}, c.Radius, Game);
        EXPECT_EQ(quad.QuadDir, c.Direction) << c.X << " " << c.Z;
        std::vector<Vector2i> touched;
        // Moving the quad after the cast carries its neighbours along, so those with a value are
        // at 65 although the cast was made at 64.
        quad.MoveUp();
        // Neighbours that the circle doesn't touch have no value. The order of this list is also
        // the order of the expected cells.
        for (const VoxelPtr& cell : {quad.Horizontal, quad.Vertical, quad.Diagonal}) {
            if (!cell.HasValue()) continue;
            EXPECT_EQ(cell.LocalY(), 65);
            touched.emplace_back(cell.WorldPos().x, cell.WorldPos().z);
        }
        EXPECT_EQ(touched, c.Touched) << c.X << " " << c.Z;
    }
    // The circle reaches 100.7 and so crosses the border at 100.5, but with no chunk under its
    // centre the quad is empty and has no direction.
    VoxelsQuad nowhere = VoxelCaster::CirclecastSmall({100.4f, 64, 0}, 0.3f, Game);
    EXPECT_FALSE(nowhere.Main.HasValue());
    EXPECT_EQ(nowhere.QuadDir, Zero);
}

TEST_F(RaysTest, AWayEntersOneCellAfterTheOther) {
    Game.LoadAround();
    // The starting cell is reported too, even for a way of no length. A way through a corner takes
    // one step on each axis, so that cells following each other share a side: from (0, 0) to (2,
    // 2) it passes (1, 0), (1, 1) and (2, 1).
    const struct {
        V From, To;
        std::vector<Vector2i> Cells;
    } cases[] = {
        {{0, 64, 0}, {3, 64, 0}, {{0, 0}, {1, 0}, {2, 0}, {3, 0}}},
        {{0, 64, 0}, {0, 70, -2}, {{0, 0}, {0, -1}, {0, -2}}},
        {{0, 64, 0}, {2, 64, 2}, {{0, 0}, {1, 0}, {1, 1}, {2, 1}, {2, 2}}},
        {{1, 64, 1}, {1.3f, 64, 0.8f}, {{1, 1}}},
        {{1, 64, 1}, {1, 64, 1}, {{1, 1}}},
        {{0, 64, 0}, {-3, 64, 1}, {{0, 0}, {-1, 0}, {-1, 1}, {-2, 1}, {-3, 1}}},
    };
    for (const auto& c : cases) {
        std::vector<Vector2i> cells;
        VoxelCaster::RaycastXZ2(
            c.From, c.To,
            [&](const VoxelPtr& cell) {
                // The walk stays at the height of its start. The second case ends at 70, yet its
                // cells are at 64.
                EXPECT_EQ(cell.LocalY(), 64);
                cells.emplace_back(cell.WorldPos().x, cell.WorldPos().z);
            },
            Game);
        EXPECT_EQ(cells, c.Cells);
    }
}

// --- Rays

TEST_F(RaysTest, ARayMeetsTheGroundWhereAPlayerDigsAndBuilds) {
    Game.LoadAround();
    // The ray drops 2.5 from 66 to the top of the plain at 63.5. It moves 0.3 sideways per unit of
    // drop, so it lands at x = 5.2 + 0.75 = 5.95, which is in cell 6 and not in the cell below the
    // eye.
    const Engine::Ray look({5.2f, 66, 5.1f}, {0.3f, -1, 0});
    // Picking takes two calls: this one gathers the cells within reach of the ray, and the next
    // finds the nearest hit among them.
    std::vector<SurroundingBlock> near = AABBHelper::GetDigBlocks(Game, look, 6);
    AABBRaycastResult hit = AABBHelper::AABBGetNearestHit(look, near);
    ASSERT_NE(hit, AABBRaycastResult::None);
    EXPECT_EQ(hit.Normal, V::Up);
    EXPECT_FLOAT_EQ(hit.Point.y, 63.5f);
    EXPECT_EQ(IWorld::GetBlockPos(hit), Vector3i(6, 63, 5));
    // Digging takes the cell that was hit. Building takes the one on the other side of the face,
    // here one higher.
    EXPECT_EQ(IWorld::GetWorldBlockPos(hit, true), Vector3i(6, 64, 5));
    EXPECT_EQ(IWorld::GetBlockId(hit), ItemId::Stone);
    EXPECT_EQ(IWorld::GetBlockId(AABBRaycastResult::None), ItemId::Air);

    // Height 140 is above the top cell at 127 and the ray runs level, so it meets no cell even
    // over loaded chunks.
    EXPECT_TRUE(AABBHelper::GetDigBlocks(Game, {{0, 140, 0}, East}, 5).empty());
    EXPECT_TRUE(AABBHelper::GetDigBlocks(Game, {{100, 50, 0}, East}, 5).empty()) << "nothing is loaded there";
    // Both blueprints lie within the ray's reach of 3, at x = 1 and 2. The nearer one isn't marked
    // visible and must be left out of the result.
    BlockData hidden(ItemId::Wool), shown(ItemId::Wool);
    hidden.SetIsBlueprint(true);
    shown.SetIsBlueprint(true);
    shown.SetIsVisible(true);
    Game.Blocks.SetBlock({1, 70, 0}, hidden);
    Game.Blocks.SetBlock({2, 70, 0}, shown);
    near = AABBHelper::GetDigBlocks(Game, {{0.2f, 70.4f, 0.1f}, East}, 3);
    ASSERT_EQ(near.size(), 1u);
    EXPECT_EQ(near[0].Position(), Vector3i(2, 70, 0));
}

TEST_F(RaysTest, AHitOnAFaceLiesBetweenTwoCells) {
    // A point on a face has a half coordinate, which rounding alone could put on either side. The
    // normal decides: 2.5 with a normal towards +x belongs to cell 2, and its neighbour is 3. The
    // top of a slab at 63.1 lies inside its cell, so there both answers are 63.
    const struct {
        V Point, Normal;
        Vector3i Hit, Adjacent;
    } cases[] = {
        {{2.5f, 4, 4}, {1, 0, 0}, {2, 4, 4}, {3, 4, 4}},
        {{-2.5f, 4, 4}, {-1, 0, 0}, {-2, 4, 4}, {-3, 4, 4}},
        {{4, 63.5f, 4.4f}, {0, 1, 0}, {4, 63, 4}, {4, 64, 4}},
        {{4, 63.1f, 4}, {0, 1, 0}, {4, 63, 4}, {4, 63, 4}},  // on a slab
    };
    for (const auto& c : cases) {
        // The block in this result is empty, so the positions have to come from the point and the
        // normal.
        AABBRaycastResult hit{{}, c.Normal, c.Point, 1};
        EXPECT_EQ(IWorld::GetWorldBlockPos(hit, false), c.Hit);
        EXPECT_EQ(IWorld::GetWorldBlockPos(hit, true), c.Adjacent);
    }
}

TEST_F(RaysTest, TheNearestCellThatCountsIsHit) {
    const Engine::Ray east({0, 0, 0}, East);
    BlockData planned(ItemId::Torch);
    planned.SetIsBlueprint(true);
    const SurroundingBlock far = Cell({6, 0, 0}, ItemId::Stone);
    // A cell that doesn't stop the ray lets it go on to the stone at x = 6, so the x of the hit
    // tells the two outcomes apart.
    const struct {
        BlockData Data;
        bool Stops;
    } cases[] = {{BlockData(ItemId::Sapling), false},
                 {BlockData(ItemId::Cobweb), true},
                 {BlockData(ItemId::Portal), true},
                 {BlockData({.ItemId = ItemId::Snow, .Height = 15}), true},
                 {planned, true},
                 {BlockData(ItemId::Dirt), true}};
    for (const auto& c : cases) {
        // The farther cell comes first in the list, so the nearer one has to win by distance and
        // not by order.
        const std::vector cells = {far, Cell({3, 0, 0}, c.Data)};
        EXPECT_EQ(AABBHelper::AABBGetFirstColliderHit(east, cells).SurroundingBlock.Position().x, c.Stops ? 3 : 6)
            << c.Data.ToString();
    }
    AABBRaycastResult hit = AABBHelper::AABBGetNearestHit(east, std::vector{far, Cell({3, 0, 0}, ItemId::Dirt)});
    // The near face of cell 3 is at 2.5, and its normal points back towards the start of the ray.
    EXPECT_EQ(hit.Point, V(2.5f, 0, 0));
    EXPECT_FLOAT_EQ(hit.Distance, 2.5f);
    EXPECT_EQ(hit.Normal, V::Left);
    hit = AABBHelper::AABBGetNearestHit(east, std::vector{far, Cell({6, 0, 0}, ItemId::Dirt)});
    EXPECT_EQ(IWorld::GetBlockId(hit), ItemId::Dirt) << "the last of equals";
    // The optional predicate says which cells count. If it turns down the only cell, the outcome
    // is the same as for a ray that meets nothing.
    EXPECT_EQ(AABBHelper::AABBGetNearestHit(east, std::vector{far}, [](auto&) { return false; }),
              AABBRaycastResult::None);
    // From inside a cell the ray meets it at once.
    hit = AABBHelper::AABBGetNearestHit(east, std::vector{Cell({0, 0, 0}, ItemId::Dirt)});
    // Distance 0 is a real hit here and still ranks above None. Code that asks for a distance
    // greater than 0 would take it for a miss.
    EXPECT_GT(hit, AABBRaycastResult::None);
    EXPECT_EQ(hit.Distance, 0);

    const std::vector doors = {Cell({3, 0, 0}, ItemId::Wooden_door, 2), Cell({5, 0, 0}, ItemId::Wooden_door, 5)};
    const Engine::Ray through({-1, 0, 0}, {1, 0, 0.0001f});
    // With the last argument true, one of the two doors no longer counts as hit, so the two forms
    // of the call can't replace each other.
    EXPECT_EQ(AABBHelper::AABBRaycastAll(through, doors, false).size(), 2u);
    EXPECT_EQ(AABBHelper::AABBRaycastAll(through, doors, true).size(), 1u);
}

TEST_F(RaysTest, ABoxIsHitWhereTheRayEntersIt) {
    // The boxes are centred on the origin, so size 6 has its faces at 3 and -3, and a ray from -10
    // travels 7. From inside, the result is the face where the ray leaves, with its outward
    // normal, unlike AABBGetNearestHit, which gave distance 0.
    const struct {
        float Size, Distance;
        V Start, Dir, Point, Normal;
    } cases[] = {
        {1, 9.5f, {-10, 0, 0}, East, {-0.5f, 0, 0}, V::Left},
        {6, 7, {-10, 0, 0}, East, {-3, 0, 0}, V::Left},
        {6, 7, {1, 10, 2}, Down, {1, 3, 2}, V::Up},
        {6, 2, {1, 0, 0}, East, {3, 0, 0}, V::Right},  // from inside to where it leaves
    };
    for (const auto& c : cases) {
        const Engine::Box box({}, V::One * (c.Size / 2));
        // The direction is three times too long on purpose of the check below: distances must come
        // out in world units whatever its length.
        AABBRaycastResult hit = AABBHelper::AabbRaycast(c.Start, c.Dir * 3, 100, {{box}});
        EXPECT_EQ(hit.Point, c.Point);
        EXPECT_EQ(hit.Normal, c.Normal);
        EXPECT_FLOAT_EQ(hit.Distance, c.Distance);
        // A range 0.1 short of the face must give no hit.
        EXPECT_EQ(AABBHelper::AabbRaycast(c.Start, c.Dir, c.Distance - 0.1f, {{box}}), AABBRaycastResult::None);
    }
    // A quarter turn about y swaps width and depth, so the size (2, 1, 4) becomes (4, 1, 2). A box
    // holds half sizes, hence (2, 0.5, 1).
    EXPECT_EQ(AABBHelper::ToAABounds({2, 1, 4}, Engine::Quat::Euler(0, 90, 0)), Engine::Box({}, {2, 0.5f, 1}));
}

TEST_F(RaysTest, TheNearestCreatureInSightIsFound) {
    struct Creature : TestPlayer {
        V At;
        explicit Creature(V at) : At(at) {}
        V Position() const override { return At; }
        Engine::Box RealBoundBox() const override { return {At, V::One * 0.5f}; }
        Engine::Box RealBoundBoxHead() const override { return {At + V::Up, V::One * 0.2f}; }
    } near({4, 0, 0}), far({8, 0, 0});
    // The far creature comes first and one entry is null, so the search has to compare distances
    // and skip empty entries.
    const std::vector<Entity*> all = {&far, nullptr, &near};
    float distance;
    EXPECT_EQ(AABBHelper::AabbEntityRaycast({}, East, 20, all, distance, false), &near);
    // The creature stands at 4 and its box reaches 0.5 to each side, so the ray meets it at 3.5.
    EXPECT_FLOAT_EQ(distance, 3.5f);
    // The heads span heights 0.8 to 1.2, and with the last argument true this ray at height 0
    // finds nobody. The distance then comes back as the full range.
    EXPECT_EQ(AABBHelper::AabbEntityRaycast({}, East, 20, all, distance, true), nullptr);
    EXPECT_EQ(distance, 20);
    EXPECT_EQ(AABBHelper::AabbEntityRaycast({}, East, 3, all), nullptr);

    Engine::Device::SetScreenSize(1920, 1080);
    for (auto [degrees, isSeen] : {std::pair(58.0f, true), std::pair(59.0f, false)}) {
        V look = Engine::Quat::Euler(0, degrees, 0) * East;
        EXPECT_EQ(AABBHelper::AabbEntityRaycastWithAngle({}, look, 5, 60, all, distance), isSeen ? &near : nullptr);
        // Here the distance is measured to the creature's position, 4, and not to its near face at
        // 3.5 as with the plain ray. When nobody is in sight it is the range, 5.
        EXPECT_FLOAT_EQ(distance, isSeen ? 4 : 5);
    }
}

// --- What a moving body runs into

TEST_F(RaysTest, DoorsFencesAndSlabsHaveBoxesOfTheirOwn) {
    Game.LoadAround();
    // The box of a cell can depend on what lies above it. With this carpet the fence at (4, 70, 4)
    // ends at 70.5, while the one at x = 5 reaches 71. The carpet has to be in the world before
    // the boxes are asked for.
    Game.Blocks.SetBlock({4, 71, 4}, BlockData(ItemId::Carpet));
    // A door is 0.2 thick and stops 0.1 short of the cell's edges, against the side that its decor
    // id and face choose. A trapdoor is 0.25 thick and lies flat or stands upright depending on
    // its additional data. The slab with height 7 fills the lower half, so its box ends at the
    // cell's centre.
    const struct {
        BlockData Data;
        V Min, Max;  // from the cell's centre
    } cases[] = {
        {BlockData({.ItemId = ItemId::Wooden_door, .DecorId = 0, .Face = Direction::South}),
         {-0.4f, -0.4f, 0.3f},
         {0.4f, 0.4f, 0.5f}},
        {BlockData({.ItemId = ItemId::Wooden_door, .DecorId = 5, .Face = Direction::East}),
         {-0.4f, -0.4f, -0.5f},
         {0.4f, 0.4f, -0.3f}},
        {BlockData({.ItemId = ItemId::Iron_Trapdoor, .AdditionalData = 2}),
         {-0.5f, -0.5f, -0.5f},
         {0.5f, -0.25f, 0.5f}},
        {BlockData({.ItemId = ItemId::Iron_Trapdoor, .Face = Direction::East, .AdditionalData = 1}),
         {-0.5f, -0.5f, -0.5f},
         {-0.25f, 0.5f, 0.5f}},
        {BlockData({.ItemId = ItemId::Stone_Slab, .Height = 7}), {-0.5f, -0.5f, -0.5f}, {0.5f, 0, 0.5f}},
        {BlockData(ItemId::Oak_Fence), {-0.5f, -0.5f, -0.5f}, {0.5f, 0.5f, 0.5f}},
    };
    const Vector3i place(4, 70, 4);
    for (const auto& c : cases) {
        Engine::Box box = Cell(place, c.Data).BoundBox();
        EXPECT_EQ(box.Min(), Utils::ToV3(place) + c.Min) << c.Data.ToString();
        EXPECT_EQ(box.Max(), Utils::ToV3(place) + c.Max) << c.Data.ToString();
    }
    EXPECT_FLOAT_EQ(Cell({5, 70, 4}, ItemId::Oak_Fence).BoundBox().Max().y, 71) << "without a carpet on it";
    EXPECT_EQ(SurroundingBlock::GetDoorColliderType(8, Direction::East), 0);

    SurroundingBlock door(place, BlockData(ItemId::Wooden_door), false, true);
    EXPECT_TRUE(door.IsMovementCollider());
    EXPECT_TRUE(door.BoundBox().Overlaps({Utils::ToV3(place), V::One}));
    // With both flags true the box is out of reach: even a box reaching 100 units each way from
    // the same cell doesn't overlap it.
    SurroundingBlock own(place, BlockData(ItemId::Stone), true, true);
    EXPECT_FALSE(own.BoundBox().Overlaps({Utils::ToV3(place), V::One * 100}));
}

TEST(BoundsChecker, BringsFacesTogether) {
    const BoundsChecker checker(0.3f);
    auto block = [](Vector3i at, bool stops = true) {
        return SurroundingBlock(at, BlockData(ItemId::Stone), stops, false);
    };
    const Engine::Box body({0, 10, 0}, {0.4f, 1, 0.4f});
    const std::vector floor = {block({0, 8, 0})};  // its top is at 8.5
    for (float gap : {-0.1f, 0.1f}) {
        // The body reaches 1 below its centre, so at 9.5 it stands exactly on the floor at 8.5.
        // Sunk in by 0.1 it is pushed up by 0.1, and floating 0.1 above it is pulled down by 0.1.
        // The reported height is that of the cell, 8, not of its top.
        BoundsCorrection result = checker.GetBottomCorrection({{0, 9.5f + gap, 0}, body.extents}, floor, 2);
        EXPECT_TRUE(result.Collided);
        EXPECT_NEAR(result.Correction.y, -gap, 1e-5);
        EXPECT_EQ(result.CollisionMaximumHeight, 8);
    }
    // A block that doesn't stop the body causes no collision but still counts as touched.
    const std::vector air = {block({1, 10, 0}, false)};
    // The body reaches x = 0.2 + 0.4 = 0.6 and the block's face is at 0.5. That overlap of 0.1 is
    // what the correction of -0.1 takes back.
    const Engine::Box beside({0.2f, 10, 0}, body.extents);
    EXPECT_FALSE(checker.GetSidesCollision(90, beside, air, 2).Collided);
    EXPECT_EQ(checker.GetContactBlocks(beside, air).size(), 1u);
    const std::vector wall = {block({1, 10, 0})};
    EXPECT_NEAR(checker.GetAllCollisions(false, 45, beside, wall, true).Correction.x, -0.1f, 1e-5);
    // At -90 degrees the body heads left, away from the wall, so the same overlap isn't reported.
    EXPECT_FALSE(checker.GetSidesCollision(-90, beside, wall, 2).Collided);
    // The quick check lets a slight overlap pass: reaching 0.51 isn't a collision with the face at
    // 0.5, but reaching 0.7 is.
    EXPECT_FALSE(BoundsChecker::GetFastCheck({{0.11f, 10, 0}, body.extents}, wall).Collided);
    EXPECT_TRUE(BoundsChecker::GetFastCheck({{0.3f, 10, 0}, body.extents}, wall).Collided);

    using enum BoundsCheckerSide;
    auto sides = [](std::span<const BoundsCheckerSide> all) { return std::vector(all.begin(), all.end()); };
    EXPECT_THAT(sides(BoundsChecker::SidesOf(-90)), ElementsAre(Left));
    // A right angle missed by 0.0005 still gives a single side. Just below 360, however, the angle
    // isn't taken for 0 and gives both sides of the last quarter.
    EXPECT_THAT(sides(BoundsChecker::SidesOf(90.0005f)), ElementsAre(Right));
    EXPECT_THAT(sides(BoundsChecker::SidesOf(359.9995f)), ElementsAre(Left, Forward));
    // Here the circle is cut into eighths, and a border such as 22.5 or 67.5 goes to the single
    // side next to it. Between 202.5 and 247.5 both neighbours are near, as at 240.
    EXPECT_THAT(sides(BoundsChecker::SidesNear(22.5f)), ElementsAre(Forward));
    EXPECT_THAT(sides(BoundsChecker::SidesNear(67.5f)), ElementsAre(Right));
    EXPECT_THAT(sides(BoundsChecker::SidesNear(240)), ElementsAre(Back, Left));
    EXPECT_THAT(sides(BoundsChecker::SidesNear(337.5f)), ElementsAre(Forward));
}

// --- Areas and places

TEST(Boundaries, APlaceIsFoundInsideTheCircleOrNone) {
    // The edge belongs to the circle: (120, -50) is exactly 20 from the centre.
    const CircleBoundaries circle({100, -50}, 20);
    EXPECT_TRUE(circle.Check({120, -50}));
    EXPECT_FALSE(circle.Check({121, -50}));
    EXPECT_FALSE(CircleBoundaries({}, 1e10f).Check(Vector2i::Undefined));
    // Places are random, hence the many tries. The start is 15 from the centre of a circle of 20,
    // so part of the ring from 4 to 10 around it lies outside, and a place must satisfy both
    // limits.
    for (int i = 0; i < 200; i++) {
        Vector2i place = circle.GetNearRandomPosition({115, -50}, 10, 4);
        float distance = (place - Vector2i(115, -50)).magnitude();
        EXPECT_TRUE(circle.Check(place) && distance >= 4 && distance <= 10) << place.ToString();
    }
    // A range that can't be met gives the centre back here, whereas the next call throws when no
    // place fits: a circle of radius 0 has nothing at distance 1 or more from its own centre.
    EXPECT_EQ(circle.GetRandomPosition(circle.Center(), -3, 2), circle.Center());
    EXPECT_THROW(CircleBoundaries({}, 0).GetNearRandomPosition({}, 5, 1), BoundariesException);
}

TEST(Recti, EndsBeforeItsMaximum) {
    EXPECT_TRUE(Recti(0, 0, 4, 4).Contains(Vector2i(3, 3)));
    EXPECT_FALSE(Recti(0, 0, 4, 4).Contains(Vector2i(4, 0)));
    EXPECT_FALSE(Recti(0, 0, 4, 4).Overlaps({4, 0, 4, 4}));
    // A negative width is not put in order by the constructor. Contains finds the cells of such a
    // rectangle only when its second argument is true, or after OrderMinMax has turned it into (0,
    // 0, 2, 1).
    const Recti inverse(2, 0, -2, 1);
    EXPECT_FALSE(inverse.Contains(Vector2i(1, 0)));
    EXPECT_TRUE(inverse.Contains(Vector2i(1, 0), true));
    EXPECT_EQ(Recti::OrderMinMax(inverse), Recti(0, 0, 2, 1));
    // Halves are cut towards zero, so -3 / 2 is -1 and 5 / 2 is 2.
    EXPECT_EQ(Recti(0, 0, -3, 5).center(), Vector2i(-1, 2));
}

TEST_F(RaysTest, CreaturesFindDryGroundAndFishWater) {
    Chunk& chunk = Game.LoadAround();
    Vector3i found;
    const Vector3i from(8, 70, 8);
    for (int i = 0; i < 50; i++) {
        ASSERT_TRUE(chunk.FindPositionWithoutWater(from, found));
        Vector3i way = found - from;
        // The plain ends at 63, so the first free cell is at 64, although the search starts at 70.
        // The place lies two to six steps away, straight or on an exact diagonal.
        EXPECT_EQ(found.y, 64);
        int steps = std::max(std::abs(way.x), std::abs(way.z));
        EXPECT_TRUE(steps >= 2 && steps <= 6 && (!way.x || !way.z || std::abs(way.x) == std::abs(way.z)));
    }
    EXPECT_FALSE(chunk.GetRandomWaterNearPosition(from, 3, 1, found));
    // Without water the lowest height is one above the start and the highest is one below it. The
    // bottom being above the top is how a caller can tell that there is none.
    EXPECT_EQ(chunk.GetBotWaterY(from), 71);
    EXPECT_EQ(chunk.GetTopWaterY(from), 69);

    // A lake, 10 deep.
    for (int x = -8; x < 24; x++)
        for (int z = -8; z < 24; z++)
            for (int y = 64; y < 74; y++) Game.Blocks.SetBlock({x, y, z}, BlockData(ItemId::Flowing_Water));
    EXPECT_EQ(chunk.GetBotWaterY(from), 64);
    EXPECT_EQ(chunk.GetTopWaterY(from), 73);
    // The lake spans -8 to 23 on both axes, and the start is at 8. No place within six steps is
    // dry.
    EXPECT_FALSE(chunk.FindPositionWithoutWater(from, found));
    for (int i = 0; i < 50; i++) {
        ASSERT_TRUE(chunk.GetRandomWaterNearPosition(from, 5, 2, found));
        EXPECT_EQ(Game.Blocks.GetBlockData(found).ItemId(), ItemId::Flowing_Water);
        EXPECT_LE(std::abs(found.y - from.y), 3);
        EXPECT_GE(Vector2i(found.x - from.x, found.z - from.z).magnitude(), 2);
    }
}

// --- What peers changed while the host was elsewhere

TEST_F(RaysTest, ChangesOfPeersComeIntoTheWorldWithTheirChunk) {
    DiffController& diffs = *Game.GameData()->Diffs;
    // The cell (-1, 70, -17) lies at (15, 70, 15) in the chunk whose corner is (-16, -32), which
    // isn't loaded yet.
    BlockDataPosition unloaded = Game.Blocks.GetBlockDataPosition(Vector3i(-1, 70, -17), true);
    diffs.Add(unloaded, 0, BlockData(ItemId::Dirt));
    diffs.Add(unloaded, 0, BlockData(ItemId::Wool));
    diffs.Add(unloaded, 1, BlockData(ItemId::Netherrack));  // the other dimension isn't kept
    diffs.Add({{-2, 900, -17}, Chunk2i(-16, -32, 0), {14, 900, 15}, BlockData(ItemId::Dirt)});
    diffs.SetTile({-3, 70, -17}, {0, 0, 0, 0});
    const Chunk2i address(-16, -32, 0);
    // Both changes of the same cell are kept in order, so applying them in turn ends with wool.
    // The third is the one at height 900, outside the chunk, and loading has to cope with it.
    ASSERT_EQ(diffs.GetDiffs(address).size(), 3u);
    EXPECT_EQ(diffs.GetDiffs(address)[1].Block.ItemId(), ItemId::Wool);
    EXPECT_TRUE(diffs.GetDiffs(Chunk2i(-16, -32, 1)).empty());
    EXPECT_EQ(diffs.GetTiles(address).count({-3, 70, -17}), 1u);
    EXPECT_FALSE(diffs.ChunkHasTiles(Chunk2i(0, -32, 0)));
    EXPECT_FALSE(diffs.TryApplyDiff(Game.Load(0, 0)));

    // Loading the chunk is what applies the waiting changes and takes them out of the store. It
    // also marks the chunk as changed.
    Chunk& chunk = Game.Load(-16, -32);
    EXPECT_EQ(chunk.GetBlock(Vector3i(15, 70, 15)).ItemId(), ItemId::Wool);
    EXPECT_TRUE(chunk.IsChanged());
    EXPECT_TRUE(diffs.GetDiffs(address).empty()) << "a second time they would undo what came after";
    EXPECT_EQ(diffs.GetTile({-3, 70, -17}), std::nullopt);
    EXPECT_EQ(DiffController::SerializeTile(ItemId::Chest, {-3, 70, -17}, Game), std::nullopt);
}

TEST(ChangesOfPeers, AreManyButNeverMoreThanAMessageHolds) {
    constexpr int Cells = 250'000, Tiles = 300;
    constexpr size_t LargestMessage = 64 << 20;
    DiffController diffs;
    for (int i = 0; i < Cells; i++) {
        // The bits of i are split into x, z and y, and every 32768 cells the next line moves on by
        // one chunk, so no two changes share a cell. For example, 32768 gives (16, 0, 0). In all,
        // 250,000 cells fill seven columns and part of an eighth.
        ChunkDiff diff{.WorldPos = {i & 15, i >> 8 & 127, i >> 4 & 15}, .Block = BlockData(ItemId::Stone)};
        diff.WorldPos.x += i >> 15 << 4;
        // The chunk address and the place inside it are derived from the world position, so this
        // has to follow the shift of x.
        DiffController::FillPlaces(diff);
        diffs.Add(diff);
    }
    size_t kept = 0;
    for (const Chunk2i column : diffs.Columns()) kept += diffs.GetDiffs(column).size();
    EXPECT_EQ(kept, size_t(Cells));

    // A single content of 30 MiB is refused and leaves nothing behind.
    diffs.SetTile({0, 1, 0}, DiffController::Bytes(30 << 20));
    EXPECT_FALSE(diffs.GetTile({0, 1, 0}));
    // Together these are 75,000,000 bytes, more than the 67,108,864 of the largest message. The
    // record must still stay below half of that limit.
    for (int i = 0; i < Tiles; i++) diffs.SetTile({i, 1, 0}, DiffController::Bytes(250'000));
    ByteWriter record;
    diffs.SerializeTileEntities(record);
    EXPECT_LT(record.Size(), LargestMessage / 2);
    for (const Chunk2i column : diffs.Columns()) {
        for (const auto& diff : diffs.GetDiffs(column)) diffs.Forget(column, diff.InChunkPos);
        // Forget takes the place inside the column, hence the mask: x = 35 is 3 in the column at
        // 32.
        for (const auto& [place, content] : diffs.GetTiles(column)) diffs.Forget(column, {place.x & 15, 1, 0});
    }
    // A column with neither changes nor tiles left must no longer be listed.
    EXPECT_TRUE(diffs.Columns().empty());
}

}  // namespace Vantor::Cubora
