/*
 * Drives MovementController through built terrain and checks where bodies end up, how high and low
 * they get and what state they are in. A Walker stands in for a creature: Wish turns a heading
 * into input, Move computes the step, Moved hands the new position back, and UpdateInPlace reads
 * the cells there before the next step. Movement builds the terrain in cells relative to At() and
 * sets the frame length, from which Walk counts its frames. A replaced operator new counts
 * allocations for the maze test.
 */
#include <gtest/gtest.h>

#include <cstdlib>

#include "common/ResourceManager.h"
#include "common/Utils.h"
#include "entities/movement/MovementController.h"
#include "frame/RandomManager.h"
#include "support/PlayTest.h"
#include "world/blocks/BlockSet.h"
#include "world/storage/Chunk.h"

namespace {
// One count per thread, so allocations by other threads don't disturb the maze test's comparison.
thread_local int Allocations = 0;
}

#ifndef SANITIZED  // the sanitizers have allocators of their own
// Replaces the global allocation for the whole program; plain new[] comes through here too. Zero
// bytes are raised to one, since malloc(0) may return null, and that would be taken for a lack of
// memory.
[[gnu::noinline]] void* operator new(size_t size) {
    Allocations++;
    if (void* memory = std::malloc(size ? size : 1)) return memory;
    throw std::bad_alloc();
}
[[gnu::noinline]] void operator delete(void* memory) noexcept {
    std::free(memory);
}
[[gnu::noinline]] void operator delete(void* memory, size_t) noexcept {
    std::free(memory);
}
#endif

namespace Vantor::Cubora {
namespace {

using Engine::Vector3;

// Degrees about the vertical: 0 looks along +z, 90 along +x.
constexpr float North = 0, East = 90, South = 180, West = 270;
const BlockData StoneCell(ItemId::Stone), AirCell(ItemId::Air), WaterCell(ItemId::Flowing_Water);

// A body with the numbers of a kind, and nothing else.
class Walker : public IMovable {
public:
    // The info is kept by reference, so it must outlive the Walker. The first UpdateInPlace reads
    // the cells at the start, before a step relies on them.
    Walker(Vector3 origin, EntityId kind, Vector3 start)
        : _info(IServiceLocator::Current().ResourceManager()->GetInfo(kind)),
          _origin(origin),
          _position(origin + start),
          Legs(*this, _info.MovementData, IServiceLocator::Instance(), _info.IsFatMove) {
        Legs.UpdateInPlace();
    }

    Engine::Box BoundBox() const override { return _info.BoundBox; }
    Vector3 Position() const override { return _position; }
    void GroundedChanged() override { GroundedChanges++; }
    // After construction the position changes only here; tests also call it to put a body
    // elsewhere.
    void Moved(Vector3 pos, bool) override { _position = pos; }

    // Input is relative to the heading: forward 1 walks along yaw, 0 asks for no step, though
    // gravity, currents and ice still move the body.
    MovementUpdateData Wish(float yaw, float forward) const {
        const Engine::Quat rotation = Engine::Quat::Euler(0, yaw, 0);
        return {
            .Position = _position, .Forward = rotation * Vector3::Forward, .Rotation = rotation, .Input = {0, forward}};
    }
    // As in the game, where the view has the cells read again after each step.
    void Frame(float yaw, float forward = 1) {
        Legs.Move(Wish(yaw, forward));
        Legs.UpdateInPlace();
        Highest = std::max(Highest, Place().y);
        Lowest = std::min(Lowest, Place().y);
    }
    void Walk(float yaw, float seconds, float forward = 1) {
        // At 1/30 s a walk of 1.5 s has 45 frames. The quotient is rounded because a float a
        // little below 45 would otherwise lose one.
        for (int left = Engine::RoundToInt(seconds / Engine::Clock::Delta()); left > 0; left--) Frame(yaw, forward);
    }
    void Stand(float seconds) { Walk(0, seconds, 0); }
    // From the origin of the test.
    Vector3 Place() const { return _position - _origin; }

private:
    const CreatureInfo& _info;
    Vector3 _origin, _position;

public:
    // Declared after _info and _position, since members are built in that order and Legs is given
    // *this and the info. The counters below get their values later still.
    MovementController Legs;
    int GroundedChanges = 0;
    float Highest = -1000, Lowest = 1000;
};

class Movement : public PlayTest {
protected:
    void SetUp() override {
        PlayTest::SetUp();
        FramesOf(1 / 30.0f);
    }
    // Walkers take their steps between frames, all of the last one's length.
    static void FramesOf(float seconds) { Engine::Step(seconds); }
    static Walker Body(Vector3 start = {}, EntityId kind = EntityId::Player) {
        // Built straight in the caller's variable, without a copy: Legs is given *this, which
        // would otherwise be the address of a temporary.
        return Walker(Utils::ToV3(At()), kind, start);
    }
    static void Fill(Vector3i from, Vector3i to, const BlockData& block) {
        // Both corners are included; from must not exceed to on any axis, or nothing is set.
        for (int x = from.x; x <= to.x; x++)
            for (int y = from.y; y <= to.y; y++)
                for (int z = from.z; z <= to.z; z++) World().SetBlock(At(x, y, z), block);
    }
    static void Set(Vector3i cell, const BlockData& block) { Fill(cell, cell, block); }
};

TEST_F(Movement, WalksAtItsSpeedAndJumpsOncePerPress) {
    Walker body = Body();
    // A diagonal walk of one second covers 4.3 in all, not 4.3 on each axis.
    body.Walk(45, 1);
    EXPECT_NEAR(body.Place().Length(), 4.3f, 0.01f);
    EXPECT_EQ(body.Highest, 0);
    EXPECT_EQ(body.GroundedChanges, 0);

    body.Legs.Jump(1);
    body.Stand(1);
    EXPECT_NEAR(body.Highest, 1.3f, 0.08f);
    EXPECT_EQ(body.Place().y, 0);
    EXPECT_EQ(body.GroundedChanges, 3) << "up, falling, landed";
    body.Legs.Jump(1);
    EXPECT_EQ(body.Legs.State(), StateKind::OnGround) << "the button is still held";
}

TEST_F(Movement, ClimbsWhatIsLowEnoughAndStopsAtTheRest) {
    constexpr float Stopped = -1;
    const struct {
        const char* what;
        BlockData low, high;
        bool autoJump;
        float height;
    } cases[] = {
        {"block", StoneCell, AirCell, true, 1},
        {"block without auto-jump", StoneCell, AirCell, false, Stopped},
        {"two blocks", StoneCell, StoneCell, true, Stopped},
        {"block at the head", AirCell, StoneCell, true, Stopped},
        {"slab", BlockData(ItemId::Stone_Slab), AirCell, false, 0.5f},
        {"upper slab", BlockData({.ItemId = ItemId::Stone_Slab, .AdditionalData = 1}), AirCell, false, Stopped},
        {"stairs", BlockData({.ItemId = ItemId::Oak_Wood_Stairs, .Face = Direction::South}), AirCell, false, 1},
        {"back of stairs", BlockData({.ItemId = ItemId::Oak_Wood_Stairs, .Face = Direction::North}), AirCell, false,
         Stopped},
        {"thin snow", BlockData({.ItemId = ItemId::Snow, .Height = 3}), AirCell, false, 0},
        {"deep snow", BlockData({.ItemId = ItemId::Snow, .Height = 9}), AirCell, false, 0.5f},
        {"fence", BlockData(ItemId::Oak_Fence), AirCell, true, Stopped},
        {"closed gate", BlockData(ItemId::Oak_fence_gate), AirCell, true, Stopped},
        {"open gate", BlockData({.ItemId = ItemId::Oak_fence_gate, .AdditionalData = 1}), AirCell, true, 0},
        {"trapdoor overhead", AirCell, BlockData({.ItemId = ItemId::Wooden_Trapdoor, .Height = 2}), true, 0},
        {"open trapdoor",
         BlockData({.ItemId = ItemId::Wooden_Trapdoor, .Width = 2, .Overlay = Direction::South, .AdditionalData = 1}),
         AirCell, false, Stopped},
    };
    for (const auto& test : cases) {
        SCOPED_TRACE(test.what);
        Set({0, 0, 2}, test.low);
        Set({0, 1, 2}, test.high);
        Walker body = Body();
        body.Legs.EnableStepUp(test.autoJump);
        body.Walk(North, 1.5f);
        if (test.height == Stopped) {
            // The cell at z = 2 begins at 1.5; half a body's width of 0.3 and a gap of 0.01 leave
            // 1.19. Later tests use the same number.
            EXPECT_NEAR(body.Place().z, 1.19f, 0.001f);
            EXPECT_EQ(body.Highest, 0);
        } else {
            EXPECT_GT(body.Place().z, 5);
            // The climb must reach exactly the obstacle's top, and past it the body is on the
            // floor again: for a slab 0.5, then 0.
            EXPECT_EQ(body.Highest, test.height);
            EXPECT_EQ(body.Place().y, 0);
        }
    }
}

TEST_F(Movement, NobodyJumpsAFence) {
    Fill({-3, 0, 2}, {3, 0, 2}, BlockData(ItemId::Oak_Fence));
    Walker body = Body();
    for (int frame = 0; frame < 150; frame++) {
        body.Legs.Jump(1);
        // Released each frame so that the next press counts as a new one. A jump rises about 1.3,
        // so the fence has to stop bodies above its own cell.
        body.Legs.JumpRelease();
        body.Frame(North);
    }
    EXPECT_NEAR(body.Place().z, 1.19f, 0.001f);
}

TEST_F(Movement, DoesNotTrembleAgainstWallsAndCorners) {
    Fill({2, 0, -8}, {2, 2, 8}, StoneCell);
    Fill({-3, 0, 2}, {-3, 2, 2}, StoneCell);
    // The axis is the one on which the obstacle stops the body: 0 is x, 2 is z. The starts at z =
    // -7 leave wall enough: 0.5 s and 40 frames at 30 a second make 1.83 s, or about 7.9 blocks at
    // 4.3, and the wall goes on to 8.5.
    const struct {
        const char* what;
        Vector3 start;
        float yaw;
        int axis;
    } cases[] = {
        {"straight at a wall", {1.1f, 0, 0}, East, 0},
        {"aslant", {1.1f, 0, -7}, 45, 0},
        {"nearly along it", {1.19f, 0, -7}, 2, 0},
        {"at a pillar's corner", {-2.45f, 0, 1.1f}, North, 2},
    };
    for (float rate : {30.0f, 60.0f, 120.0f}) {
        FramesOf(1 / rate);
        for (bool sneaks : {false, true}) {
            for (const auto& test : cases) {
                Walker body = Body(test.start);
                body.Legs.EnableSneaking(sneaks);
                body.Walk(test.yaw, 0.5f);
                for (int frame = 0; frame < 40; frame++) {
                    body.Frame(test.yaw);
                    ASSERT_NEAR(body.Place()[test.axis], 1.19f, 0.004f)
                        << test.what << " at " << rate << ", " << sneaks;
                }
            }
        }
    }
}

TEST_F(Movement, ASneakingPlayerPassesAnOpenDoorCalmlyAndAHungryOneDoesNotRun) {
    Fill({-2, 0, 2}, {2, 2, 2}, StoneCell);
    Fill({0, 0, 2}, {0, 1, 2}, BlockData({.ItemId = ItemId::Wooden_door, .DecorId = 4}));
    StandAt(At());
    FramesOf(1 / 60.0f);
    PlayerMob& body = PlayTest::Body();
    MovementController& legs = body.MovementController();
    legs.EnableSneaking(true);
    float sideways = 0;
    for (int frame = 0; frame < 180; frame++) {
        const float before = body.Position().x;
        body.Input = {0, 1};
        legs.Move(body.MovementData());
        // Sums the size of each sideways move, so trembling to and fro adds up instead of
        // cancelling.
        sideways += std::abs(body.Position().x - before);
    }
    EXPECT_GT(body.VoxelPosition().z, At(0, 0, 3).z);
    EXPECT_LT(sideways, 0.1f);

    legs.EnableSneaking(false);
    for (int hunger : {6, 5}) {
        Stats().SetHunger(hunger);
        legs.EnableRunning(true);
        EXPECT_EQ(body.IsRunning(), hunger == 6);
    }
}

TEST_F(Movement, ClosedDoorsStopFromBothSidesAndOpenOnesLetPass) {
    constexpr uint8_t Closed = 0, Open = 4;
    Fill({-2, 0, 2}, {2, 2, 2}, StoneCell);
    for (Direction face : {Direction::South, Direction::North}) {
        for (float side : {-1.0f, 1.0f}) {
            for (uint8_t state : {Closed, Open}) {
                Fill({0, 0, 2}, {0, 1, 2}, BlockData({.ItemId = ItemId::Wooden_door, .DecorId = state, .Face = face}));
                Walker body = Body({0, 0, 2 + 2 * side});
                body.Walk(side < 0 ? North : South, 1.5f);
                // Positive on the starting side, negative past the door: a body that walks from z
                // = 0 to 5 has side -1 and (5 - 2) * -1 = -3, which is below -1. One that is
                // stopped stays positive.
                EXPECT_EQ((body.Place().z - 2) * side < -1, state == Open) << int(face) << ", " << side;
                EXPECT_EQ(body.Highest, 0);
            }
        }
    }
}

TEST_F(Movement, SneakingKeepsToEveryEdge) {
    Set({0, 2, 0}, StoneCell);
    for (float yaw = 0; yaw < 360; yaw += 15) {
        Walker body = Body({0, 3, 0});
        body.Legs.EnableSneaking(true);
        body.Walk(yaw, 4);
        EXPECT_EQ(body.Lowest, 3) << yaw;
        // A sneaker's middle may pass the block's edge at 0.5 by 48% of its half width 0.3, so it
        // ends at 0.644. The larger axis is taken, as the heading decides which edge holds the
        // body.
        EXPECT_NEAR(std::max(std::abs(body.Place().x), std::abs(body.Place().z)), 0.5f + 0.48f * 0.3f, 0.01f) << yaw;
        body.Legs.EnableSneaking(false);
        body.Walk(yaw, 1);
        EXPECT_EQ(body.Place().y, 0) << yaw;
    }
}

TEST_F(Movement, LaddersCarryUpHoldASneakerAndLetSlideDown) {
    Fill({0, 0, 2}, {0, 4, 6}, StoneCell);
    Fill({0, 0, 1}, {0, 4, 1}, BlockData({.ItemId = ItemId::Ladder, .Overlay = Direction::North}));
    Walker body = Body({0, 0, 1});
    body.Walk(North, 1);
    EXPECT_NEAR(body.Place().y, 2.4f, 0.1f);
    body.Stand(0.5f);
    EXPECT_NEAR(body.Place().y, 1.8f, 0.1f);
    body.Legs.EnableSneaking(true);
    body.Stand(1);
    EXPECT_NEAR(body.Place().y, 1.8f, 0.1f);
    body.Legs.EnableSneaking(false);
    // At about 2.4 a second the 3.2 blocks from 1.8 to the top take 1.33 s, which leaves time to
    // step onto the wall.
    body.Walk(North, 1.5f);
    EXPECT_EQ(body.Place().y, 5);
    EXPECT_EQ(body.Legs.State(), StateKind::OnGround);
}

TEST_F(Movement, SwimmersRiseBobDriftAndClimbOut) {
    Fill({-3, 0, -3}, {3, 4, 8}, StoneCell);
    Fill({-2, 0, -2}, {2, 4, 2}, WaterCell);
    Walker body = Body();
    body.Stand(1);
    EXPECT_NEAR(body.Place().y, 2, 0.1f);
    body.Stand(3);
    for (int frame = 0; frame < 60; frame++) {
        body.Frame(0, 0);
        ASSERT_NEAR(body.Place().y + 1.8f - 5, 0.365f, 0.11f) << "its top above the surface";
    }
    EXPECT_TRUE(body.Legs.IsInLiquid());

    Fill({-2, 0, -2}, {2, 4, 2}, BlockData({.ItemId = ItemId::Flowing_Water, .AdditionalData = 3}));
    body.Stand(1);
    // The current runs aslant between +x and -z at 1.4 a second, so each axis gets 1.4 * 0.7071 =
    // 0.99.
    EXPECT_NEAR(body.Place().x, 1.4f * 0.7071f, 0.01f);
    EXPECT_NEAR(body.Place().z, -1.4f * 0.7071f, 0.01f);

    Fill({-2, 0, -2}, {2, 4, 2}, WaterCell);
    body.Walk(North, 2.5f);
    EXPECT_EQ(body.Place().y, 5);
    EXPECT_EQ(body.Legs.State(), StateKind::OnGround);
}

TEST_F(Movement, IceSlidesSlimeBouncesAndWebsHold) {
    Fill({0, -1, 0}, {0, -1, 9}, BlockData(ItemId::Ice));
    Walker skater = Body();
    skater.Walk(North, 0.5f);
    const float letGo = skater.Place().z;
    skater.Stand(3);
    EXPECT_NEAR(skater.Place().z - letGo, 3, 0.1f);

    Set({3, -1, 0}, BlockData(ItemId::Slime));
    Walker jumper = Body({3, 4, 0});
    jumper.Stand(0.7f);
    // Forgets the drop from 4, so that only the bounce is measured, about 4 * 0.81 = 3.24.
    jumper.Highest = 0;
    jumper.Stand(1);
    EXPECT_NEAR(jumper.Highest, 4 * 0.81f, 0.4f);

    Fill({6, 0, 0}, {6, 5, 0}, BlockData(ItemId::Cobweb));
    Walker fly = Body({6, 4, 0});
    fly.Stand(2);
    EXPECT_NEAR(fly.Place().y, 2, 0.1f);
    EXPECT_FLOAT_EQ(fly.Legs.GetSpeed(), 4.3f * 0.15f);
}

TEST_F(Movement, LongFramesSkipNeitherFloorsNorWalls) {
    FramesOf(1 / 3.0f);
    // The slab is half a block thick: at a third of a second per frame, a fall faster than 1.5
    // blocks a second crosses it within one step.
    Fill({-2, 3, -2}, {2, 3, 2}, BlockData(ItemId::Stone_Slab));
    for (EntityId kind : {EntityId::Player, EntityId::Chicken, EntityId::Cow, EntityId::Elephant}) {
        Walker faller = Body({0, 50, 0}, kind);
        faller.Stand(6);
        EXPECT_EQ(faller.Lowest, 3.5f) << int(kind);
    }
    Fill({-2, 0, 8}, {2, 2, 8}, StoneCell);
    Walker thrown = Body({0, 0, 4});
    const InstantFlyResult flight = thrown.Legs.InstantFly(Vector3::Forward, 30, Vector3::Forward, 0.1f, true);
    EXPECT_NEAR(thrown.Place().z, 7.19f, 0.001f);
    // The result also names the cell that stopped the flight, here the wall.
    EXPECT_EQ(flight.ConstrainPtr.WorldPos().z, At(0, 0, 8).z);
}

TEST_F(Movement, WaitsOverAMissingOrEmptyColumnAndStopsBeforeOne) {
    const Vector3i far = At(2000);
    for (const bool isEmpty : {false, true}) {
        // The second round puts an empty column where there was none. & ~15 rounds down to the
        // column's corner, for negative coordinates as well: -5 becomes -16.
        if (isEmpty) World().CreateChunk(Chunk2i(far.x & ~15, far.z & ~15, 0), Chunk::Heights());
        ASSERT_EQ(IsStable(World().GetChunk(far)), isEmpty);
        for (EntityId kind : {EntityId::Player, EntityId::Horse, EntityId::Elephant}) {
            Walker lost = Body({2000, 5, 0}, kind);
            lost.Walk(North, 0.5f);
            EXPECT_EQ(lost.Place(), Vector3(2000, 5, 0)) << int(kind) << isEmpty;
        }
    }

    Walker wanderer = Body();
    wanderer.Walk(West, 60);
    EXPECT_EQ(wanderer.Lowest, 0);
    // 60 s at 4.3 would lead 258 blocks away; ending short of 200 shows that the missing land
    // stopped it.
    EXPECT_GT(wanderer.Place().x, -200);
    EXPECT_TRUE(wanderer.Legs.FeetPtr().IsChunkRendered());
}

// A column comes before its neighbours, as to animals whose pen the player has just come back to.
TEST_F(Movement, NobodyIsPushedAwayByLandThatIsNotShownYet) {
    const Vector3i far = At(320);
    StandAt(far);
    Until([] { return MissingChunks() == 0; });
    StandAt(At());
    Until([&] { return !World().GetChunk(far); });
    // Set anew after the waits, as Walk counts its frames by the current length.
    FramesOf(1 / 30.0f);
    World().CreateChunk(Chunk2i(far.x & ~15, far.z & ~15, 0), false);
    const Chunk* column = World().GetChunk(far);
    ASSERT_TRUE(IsStable(column) && !column->IsRendered());
    const Vector3 middle(float((far.x & ~15) + 8 - At().x), 0, float((far.z & ~15) + 8 - At().z));
    for (EntityId kind : {EntityId::Cow, EntityId::Elephant}) {
        Walker early = Body(middle, kind);
        // The four legs make a closed square, so a body that walks freely comes back to the
        // middle, and a large distance at the end means that it was pushed.
        for (float yaw : {North, East, South, West}) early.Walk(yaw, 0.5f);
        EXPECT_LT(Distance(early.Place(), middle), 2) << int(kind);
    }
}

TEST_F(Movement, AMoveThatIsRefusedLeavesNoTrace) {
    Set({0, 0, 0}, StoneCell);
    // The block ends at z = 0.5 and the body reaches back to 0.45, so it just stands on it; a step
    // of 1 takes it off.
    Walker body = Body({0, 1, 0.75f});
    MoveDataStash stash;
    body.Legs.Move(body.Wish(North, 1), Vector3(0, 0, 1), true);
    EXPECT_TRUE(body.Legs.PositionWillChange(stash));
    // The state changes before the step is confirmed, so ConfirmMove(false) has to put it back.
    EXPECT_EQ(body.Legs.State(), StateKind::Falling);
    body.Legs.ConfirmMove(false);
    EXPECT_EQ(body.Legs.State(), StateKind::OnGround);
    EXPECT_EQ(body.Place(), Vector3(0, 1, 0.75f));

    body.Moved(Utils::ToV3(At(4, 0, 0)), true);
    // The body was moved by hand, so the cells around the new place must be read before the next
    // step.
    body.Legs.UpdateInPlace();
    body.Legs.Move(body.Wish(North, 0), {}, true);
    body.Legs.ConfirmMove(true);
    EXPECT_EQ(body.Place(), Vector3(4, 0, 0)) << "a step without a way doesn't lead to where the last one did";
}

TEST_F(Movement, FatBodiesStopAtTheirSideSpanHolesAndTakeSteps) {
    Fill({-9, 0, -9}, {-9, 3, 9}, StoneCell);
    Set({-3, -1, 0}, AirCell);
    Walker giant = Body({}, EntityId::Elephant);
    giant.Walk(West, 12);
    // The wall's face is at -8.5; a gap of 0.01 and half the giant's width, 1.1, give -7.39. With
    // 2.2 in all it is wider than the hole in the floor, so it must not sink in there.
    EXPECT_NEAR(giant.Place().x, -8.49f + 1.1f, 0.001f);
    EXPECT_EQ(giant.Lowest, 0);

    Set({2, 0, 0}, BlockData(ItemId::Stone_Slab));
    giant.Walk(East, 12);
    EXPECT_EQ(giant.Highest, 0.5f);
    EXPECT_GT(giant.Place().x, 4);
    EXPECT_EQ(giant.Place().y, 0);
}

TEST_F(Movement, RandomStepsInAMazeNeverEndInABlockAndAllocateNothing) {
    const BlockData clutter[] = {StoneCell,
                                 StoneCell,
                                 StoneCell,
                                 BlockData(ItemId::Stone_Slab),
                                 BlockData(ItemId::Oak_Fence),
                                 BlockData(ItemId::Oak_Wood_Stairs),
                                 WaterCell,
                                 BlockData(ItemId::Wooden_door)};
    // With a fixed seed the maze and the steps are the same in each run, so a failure comes back
    // at the same frame.
    RandomManager::SetSeed(7);
    Fill({-9, 0, -9}, {9, 9, 9}, StoneCell);
    Fill({-8, 0, -8}, {8, 8, 8}, AirCell);
    for (int i = 0; i < 220; i++)
        Set(RandomManager::NextVector3i(17, 4, 17) - Vector3i(8, 0, 8),
            clutter[RandomManager::Next(std::size(clutter))]);

    for (EntityId kind : {EntityId::Player, EntityId::Chicken, EntityId::Pig}) {
        Walker body = Body({0, 6, 0}, kind);
        // Read after the Walker is built, so that only the 30000 frames are held to zero
        // allocations.
        const int allocationsBefore = Allocations;
        float yaw = 0;
        for (int frame = 0; frame < 30000; frame++) {
            if (frame % 20 == 0) {
                yaw = RandomManager::NextFloat(0, 360);
                body.Legs.EnableSneaking(RandomManager::Next(5) == 0);
                body.Legs.JumpRelease();
                if (RandomManager::Next(3) == 0) body.Legs.Jump(1);
            }
            body.Frame(yaw);
            if (body.Legs.FeetPtr().BlockData() == StoneCell || body.Legs.HeadPtr().BlockData() == StoneCell)
                FAIL() << int(kind) << " in frame " << frame << " at " << body.Legs.FeetPtr().ToString();
        }
        EXPECT_EQ(Allocations, allocationsBefore);
        // Shows both that the body came down to the floor from its start at 6 and that it never
        // sank below it.
        EXPECT_EQ(body.Lowest, 0);
    }
}

}  // namespace
}  // namespace Vantor::Cubora
