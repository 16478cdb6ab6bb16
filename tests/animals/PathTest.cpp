/*
 * Checks how creatures find and walk their ways, on small scenes built from blocks in a running
 * world. The route finder is first asked directly, then real animals follow, panic, swim ashore
 * and roam in a pen, judged by where they end up within a limited time. The last test needs no
 * world and feeds plain numbers to the line and angle helpers. Scenes within one test share the
 * world, so each is built apart from the others or cleared away.
 */
#include <set>

#include "animals/AnimalTest.h"
#include "entities/ai/CreatureActions.h"
#include "entities/ai/EntityRaycastHelper.h"
#include "entities/ai/actions/FleeActions.h"
#include "entities/ai/paths/LeePathfinder.h"
#include "entities/ai/paths/Pathfinder.h"

namespace Vantor::Cubora {
namespace {

using Pathfinding::LeePathfinder;
using Pathfinding::Route;
using Paths = AnimalTest;

TEST_F(Paths, LeadRoundWhatCantBeCrossed) {
    enum Way { Straight, Round, None };
    const struct {
        const char* name;
        ItemId block;
        int low, high, halfWidth;
        Way way;
    } cases[] = {
        {"open", ItemId::Air, 0, 0, 2, Straight},         {"step", ItemId::Stone, 0, 0, 2, Straight},
        {"wall", ItemId::Stone, 0, 1, 2, Round},          {"fence", ItemId::Oak_Fence, 0, 0, 2, Round},
        {"lava", ItemId::Flowing_Lava, -1, -1, 2, Round}, {"wall longer than the window", ItemId::Stone, 0, 1, 8, None},
    };
    for (const auto& row : cases) {
        SCOPED_TRACE(row.name);
        Fill(At(-row.halfWidth, row.low, 6), At(row.halfWidth, row.high, 6), row.block);
        const Route route = LeePathfinder::FindPath({At(0, 0, 3), At(0, 0, 9), 2}, Locator());
        // A straight route holds just its two ends. Going round takes 12 steps without diagonals,
        // 6 forward, 3 aside and 3 back, which makes 13 cells; no way at all gives an empty route.
        EXPECT_EQ(route.size(), row.way == Straight ? 2 : row.way == Round ? 13 : 0);
        if (!route.empty()) {
            EXPECT_EQ(std::pair(route.front(), route.back()), std::pair(At(0, 0, 3), At(0, 0, 9)));
        }
        if (row.way == Round) {
            EXPECT_EQ(LeePathfinder::ExpansionAStar(At(0, 0, 3), At(0, 0, 9), Locator()).size(), 13);
            EXPECT_EQ(LeePathfinder::Find3DPath({At(0, 0, 3), At(0, 0, 9), 2}, Locator()).size(), 13);
        }
        // Clears the widest row, 8 to each side, and mends the floor the lava replaced, so that
        // the next case starts on flat ground.
        Fill(At(-8, 0, 6), At(8, 1, 6), ItemId::Air);
        Fill(At(-8, -1, 6), At(8, -1, 6), ItemId::Dirt);
    }

    EXPECT_EQ(LeePathfinder::FindPath({At(-16), At(16)}, Locator()).size(), 2);
    // The goal hangs one block above the ground, where nothing can stand.
    EXPECT_TRUE(LeePathfinder::FindPath({At(-16), At(16, 1)}, Locator()).empty());
    // The second pass only adds a block to the column. From a top 4 high there is a way down, from
    // 5 there is none.
    for (int height : {4, 5}) {
        Fill(At(5, 0, 0), At(5, height - 1, 0), ItemId::Stone);
        EXPECT_EQ(LeePathfinder::FindPath({At(5, height, 0), At(9)}, Locator()).empty(), height == 5);
    }
}

TEST_F(Paths, AreWalkedRoundAWallAndLateOnesAreDropped) {
    Fill(At(-3, 0, 4), At(3, 1, 4), ItemId::Stone);
    auto& cow = Spawn<CreatureBrains>(EntityId::Cow, At(0, 0, 8));
    CreatureActions::PlayFollowOwner(cow, Body(), 5);
    EXPECT_TRUE(Within(500, [&] { return Apart(cow.Body(), Body()) < 2.5f; }));

    CreatureActions::PlayIdle(cow);
    CreatureAction& pooled = *cow.ActiveAction();
    // The path is asked for and its action released at once, so the answer can only come late. The
    // next idle action must be the same pooled object, or the last check would prove nothing.
    pooled.Path.CreateNewPathAsync(cow.Body(), At(9));
    cow.ReleaseAction();
    CreatureActions::PlayIdle(cow);
    Ticks(3);
    ASSERT_EQ(cow.ActiveAction(), &pooled);
    EXPECT_FALSE(pooled.Path.HasPath());
}

TEST_F(Paths, AnimalsPanicLeaveWaterAndStayInTheirPen) {
    auto& cow = Spawn<CreatureBrains>(EntityId::Cow, At(0, 0, 3));
    cow.Body().ProduceImpact(1, Engine::Vector3::Forward, nullptr, DamageType::Player, &Body());
    Ticks(50);
    EXPECT_TRUE(cow.Doing<PanicCreatureAction>());
    Ticks(15);
    EXPECT_FALSE(cow.Doing<PanicCreatureAction>());

    Fill(At(8, -2, -2), At(12, -1, 2), ItemId::Flowing_Water);
    LivingCreature& pig = Spawn({.Id = EntityId::Pig, .Pos = At(10, -1, 0)});
    Ticks(5);
    EXPECT_TRUE(pig.InWater());
    EXPECT_TRUE(Within(300, [&] { return !pig.InWater() && pig.IsGrounded(); }));

    Fill(At(-12, 0, -3), At(-6, 0, 3), ItemId::Oak_Fence);
    // Hollowing the block of fence leaves a ring 3 cells from the sheep, around 5 by 5 free cells.
    Fill(At(-11, 0, -2), At(-7, 0, 2), ItemId::Air);
    LivingCreature& sheep = Spawn({.Id = EntityId::Sheep, .Pos = At(-9)});
    std::set<std::pair<int, int>> cells;
    EXPECT_FALSE(Within(1200, [&] {
        const Vector3i at = sheep.VoxelPosition() - At(-9);
        cells.emplace(at.x, at.z);
        return std::abs(at.x) > 3 || std::abs(at.z) > 3 || at.y > 0;
    }));
    // A sheep that never moved would also stay inside, so it must have visited at least 7 cells.
    EXPECT_GT(cells.size(), 6);
}

TEST(Lines, NameEachCellOnceAndAlwaysEnd) {
    auto cellsOf = [](Engine::Vector3 start, Engine::Vector3 end) {
        Route cells;
        EntityRaycastHelper::DiscretLine3D(start, end, [&](Vector3i cell) {
            cells.push_back(cell);
            // Returning false ends the walk, so a line that missed its end would stop at 100
            // cells.
            return cells.size() < 100;
        });
        return cells;
    };
    EXPECT_EQ(cellsOf({0, 0, 0}, {0.2f, 0, 0}), Route{Vector3i::Zero});
    // An end at exactly 2.5 still belongs to cell 2, while 2.51 below reaches cell 3.
    EXPECT_EQ(cellsOf({0, 0, 0}, {2.5f, 0, 0}), (Route{{0, 0, 0}, {1, 0, 0}, {2, 0, 0}}));
    EXPECT_EQ(cellsOf({0, 0, 0}, {2.51f, 1.49f, 0.501f}).back(), Vector3i(3, 1, 1));
    EXPECT_TRUE(EntityRaycastHelper::IsPointInFieldOfView({}, {5, 0, 1}, 90, 120));
    // Straight ahead on the map but about 73 degrees up, beyond the 60 to either side: height
    // counts.
    EXPECT_FALSE(EntityRaycastHelper::IsPointInFieldOfView({}, {0, 10, 3}, 0, 120));
    EXPECT_EQ(EntityRaycastHelper::ClampAngle(-180), 180);
    // The result lists steps, not positions; they add up to the goal, with the climb spread around
    // the step forward.
    EXPECT_EQ(Pathfinding::Pathfinder::CalculatePathRelative({}, {0, 2, 1}),
              (Route{Vector3i::Up, Vector3i::Forward, Vector3i::Up}));
}

}  // namespace
}  // namespace Vantor::Cubora
