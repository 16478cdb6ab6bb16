/*
 * Finds which way a liquid should run to reach the nearest drop, by a breadth-first search on the
 * level of the start cell. Four waves, one for each side, advance a step at a time and share one
 * grid of visited cells. The search ends after the first distance at which a wave finds a passable
 * cell with another passable one beneath it. The waves of that distance all get their turn, so
 * several directions can come back together.
 */
#include "world/processes/liquids/DropSearch.h"

#include <bitset>

#include "world/blocks/Is.h"
#include "world/storage/VoxelPtr.h"

namespace Vantor::Cubora {

namespace {

// Offsets from -5 to 5 on both axes, so 11 cells a side.
constexpr int GridSide = 2 * DropSearch::MaxRadius + 1;

bool IsObstacle(const VoxelPtr& cell, IServiceLocator& container) {
    using enum ItemId;
    // A cell without a value counts as solid, so the search neither passes through it nor takes it
    // for a drop.
    if (!cell.HasValue()) return true;
    const BlockData block = cell.BlockData();
    const ItemId id = block.ItemId();
    if (Is::Liquid(id) && block.Depth() == 0) return true;
    // Answered ahead of the collider tests, so these never stop the search, whatever those tests
    // would say.
    if (Is::OneOf(id, Flower_Pot_Block, Redstone_Repeater_inactive, Redstone_Repeater_active, Redstone_Comparator))
        return false;
    if (bool stops = false; BlockHelper::IsCustomCollider(cell, block, stops, container)) return stops;
    return BlockOf(block).IsCollider();
}

// What one of the four sides has reached, as offsets from the start.
struct Wave {
    LiquidDirection Direction;
    // Exactly 4 * 5 = 20 cells lie 5 steps from the start on one level, so one wave can hold the
    // whole outermost ring.
    std::array<Vector3i, 4 * DropSearch::MaxRadius> Cells{};
    size_t Count = 0;
};

}  // namespace

// `radius` must not exceed MaxRadius: the last ring looked at is `radius - 1`, but its neighbours
// at `radius` are still marked in the grid.
LiquidDirection DropSearch::GetWaterDirections(const BlockDataPosition& start, int radius, IServiceLocator& container) {
    std::bitset<GridSide * GridSide> seen;
    auto isNew = [&](Vector3i offset) {
        // The start (0, 0) gets 5 * 11 + 5 = 60, and the corners (-5, -5) and (5, 5) get 0 and
        // 120.
        const size_t index = size_t((offset.x + MaxRadius) * GridSide + offset.z + MaxRadius);
        return !seen.test(index) && seen.set(index).test(index);
    };
    std::array<Wave, 4> waves{{{LiquidDirection::West, {Vector3i::Left}, 1},
                               {LiquidDirection::North, {Vector3i::Forward}, 1},
                               {LiquidDirection::East, {Vector3i::Right}, 1},
                               {LiquidDirection::South, {Vector3i::Back}, 1}}};
    isNew(Vector3i::Zero);
    for (const Wave& wave : waves) isNew(wave.Cells[0]);

    const VoxelPtr origin(start.Chunk, start.WorldPos);
    auto findsDrop = [&](Wave& wave) {
        // Takes the old ring out and leaves an empty one with the same direction, so that the next
        // ring can be filled while this one is read.
        const Wave reached = std::exchange(wave, {wave.Direction});
        for (size_t i = 0; i < reached.Count; i++) {
            const VoxelPtr cell = origin.GetToDirection(reached.Cells[i]);
            if (IsObstacle(cell, container)) continue;
            if (!IsObstacle(cell.GetDown(), container)) return true;
            for (Vector3i step : Vector3i::Directions4)
                if (isNew(reached.Cells[i] + step)) wave.Cells.at(wave.Count++) = reached.Cells[i] + step;
        }
        return false;
    };
    int found = 0;
    for (int distance = 1; distance < radius && !found; distance++)
        for (Wave& wave : waves)
            if (findsDrop(wave)) found |= int(wave.Direction);
    return LiquidDirection(found);
}

}  // namespace Vantor::Cubora
