/*
 * Finds routes for walkers and swimmers, on columns or in a box. The entry points turn down
 * targets too far away, let walkers try a straight line, and otherwise run Wave, which spreads
 * from the start one step at a time and traces the route back from the end. IsPassable answers for
 * each step whether the body fits and where it comes to stand; falls add to a penalty that is
 * limited. An empty route means that none was found, and the Calculate methods hand the result
 * over on the main thread.
 */
#include "entities/ai/paths/LeePathfinder.h"

#include <algorithm>

#include "frame/tasks/ThreadProcessorExtentions.h"
#include "world/blocks/BlockHelper.h"
#include "world/blocks/BlockSet.h"

namespace Vantor::Cubora::Pathfinding {

namespace {

constexpr int WindowMargin = 7, LargestWindowSide = 64, MostStraightPoints = 1025;
// Weights are stored in a byte. Spreading stops here, since a count that wrapped round to 0 would
// read as not reached.
constexpr int HighestWeight = 254;
// In the order in which they are tried; walkers use the first four.
constexpr Vector3i WaveSteps[] = {Vector3i::Left, Vector3i::Forward, Vector3i::Right,
                                  Vector3i::Back, Vector3i::Up,      Vector3i::Down};

LeePathfinder::Medium MediumOf(const PathfindingSettings& settings) {
    return {.hasGravity = !settings.IsFish, .waterOnly = settings.IsFish};
}

// A breadth-first search within a window. One that is a single layer thick knows columns only.
class Wave {
public:
    struct Rules {
        LeePathfinder::Medium medium;
        size_t directions = 4;
        int safeHeight = 0;
    };

    Wave(const PathfindingSettings& settings, Borders3D window, Rules rules, IServiceLocator& container)
        : _settings(settings),
          _rules(rules),
          _container(container),
          _min(window.Min),
          _size(window.Max - window.Min + Vector3i::One) {}

    Route Run() {
        // The box reaches 7 cells beyond both ends, so start and end may lie at most 49 apart on
        // an axis: 49 + 1 + 14 = 64.
        if (std::max({_size.x, _size.y, _size.z}) > LargestWindowSide) return {};
        _grid.resize(size_t(_size.x * _size.y * _size.z));
        // Weights start at 1, which makes the end's weight the number of cells on the route.
        // Heights are kept in a byte and so must lie in 0 to 255.
        At(_settings.Start) = {.Weight = 1, .Y = uint8_t(_settings.Start.y)};
        std::vector<Vector3i> front{_settings.Start}, next;
        // In a flat window this looks at the end's column only, at whatever height the wave came
        // in.
        while (!front.empty() && !At(_settings.End).Weight) {
            for (Vector3i cell : front) Spread(cell, next);
            front.swap(next);
            next.clear();
        }
        return TraceBack();
    }

private:
    struct Point {
        uint8_t Weight = 0;  // of the wave that reached it; 0 for none
        uint8_t Penalty = 0;
        uint8_t Y = 0;  // where the creature stands
        uint8_t Step = 0, PrevY = 0;
    };

    bool IsFlat() const { return _size.y == 1; }
    bool Contains(Vector3i cell) const {
        const Vector3i at = cell - _min;
        return at.x >= 0 && at.x < _size.x && at.z >= 0 && at.z < _size.z &&
               (IsFlat() || (at.y >= 0 && at.y < _size.y));
    }
    // Checks no bounds, so ask Contains first or clamp. Cells along z lie side by side: in a flat
    // window 20 deep, offset (2, 3) is point 2 * 20 + 3 = 43.
    Point& At(Vector3i cell) {
        const Vector3i at = cell - _min;
        return _grid[size_t(((IsFlat() ? 0 : at.y) * _size.x + at.x) * _size.z + at.z)];
    }

    void Spread(Vector3i cell, std::vector<Vector3i>& next) {
        const Point from = At(cell);
        if (from.Weight == HighestWeight) return;
        for (uint8_t step = 0; step < _rules.directions; step++) {
            const Vector3i neighbour = cell + WaveSteps[step];
            // A reached cell is skipped before the costly test of the body; the landing is checked
            // again below, because in a box it can be another cell than the neighbour.
            if (!Contains(neighbour) || At(neighbour).Weight) continue;
            auto landing = LeePathfinder::IsPassable(neighbour, _settings, _rules.medium, _container);
            if (!landing) continue;
            const int penalty = LeePathfinder::GetPenalty(cell.y, landing->y, from.Penalty, _rules.safeHeight);
            // A fall may end below the box, where At would read outside the grid. The penalty is
            // taken before this, so the whole fall counts.
            if (!IsFlat()) landing->y = std::clamp(landing->y, _min.y, _min.y + _size.y - 1);
            if (penalty > int(_settings.MaxAllowedPenalty) || At(*landing).Weight) continue;
            At(*landing) = {uint8_t(from.Weight + 1), uint8_t(penalty), uint8_t(landing->y), step, from.Y};
            next.push_back(*landing);
        }
    }

    Route TraceBack() {
        Vector3i cell = _settings.End;
        // An end that wasn't reached has weight 0, which makes the route empty and skips the loop.
        Route route(At(cell).Weight);
        for (auto place = route.rbegin(); place != route.rend(); ++place) {
            const Point& point = At(cell);
            *place = {cell.x, point.Y, cell.z};
            cell -= WaveSteps[point.Step];
            // The step gives only the direction, so the height before it is stored apart; without
            // it a box would be read at the wrong layer after a fall or climb.
            cell.y = point.PrevY;
        }
        return route;
    }

    // A reference, as is the container, so neither may go away before Run ends; the callers run
    // the wave at once.
    const PathfindingSettings& _settings;
    const Rules _rules;
    IServiceLocator& _container;
    const Vector3i _min, _size;
    std::vector<Point> _grid;
};

// The box whose lowest corner this is.
bool BodyFits(VoxelPtr row, const PathfindingSettings& body, bool waterOnly, IServiceLocator& container) {
    for (int x = 0; x < body.Width; x++) {
        if (x > 0) row.GoRight();
        VoxelPtr column = row;
        for (int z = 0; z < body.Width; z++) {
            if (z > 0) column.GoForward();
            VoxelPtr cell = column;
            for (int y = 0; y < body.Height; y++, cell.GoUp()) {
                const BlockData block = cell.BlockData();
                if (waterOnly && block.ItemId() != ItemId::Flowing_Water) return false;
                if (LeePathfinder::IsPathCollider(cell, block, container, body.ExcludeList)) return false;
            }
        }
    }
    return true;
}

}  // namespace

static bool IsTooFar(const PathfindingSettings& settings) {
    constexpr int Most = LeePathfinder::MaxPathLength;
    // Squares are compared, so no root is needed; height counts as well.
    return Vector3i::SqrDistance(settings.End, settings.Start) > Most * Most;
}

Route LeePathfinder::FindPath(PathfindingSettings settings, IServiceLocator& container) {
    if (settings.IsFish) return Find3DPath(settings, container);
    // Makes the width odd, 2 into 3, so that the body has a middle cell for IsPassable to centre
    // on.
    settings.Width |= 1;
    if (IsTooFar(settings)) return {};
    // A clear line needs no points between, so only the two ends are returned.
    if (GetStraightPath(settings, SafeHeight, container)) return {settings.Start, settings.End};
    return Expansion2DFlat(settings, SafeHeight, container);
}

Route LeePathfinder::Find3DPath(PathfindingSettings settings, IServiceLocator& container) {
    settings.Width |= 1;
    if (IsTooFar(settings)) return {};
    // Swimmers go straight to the wave, without trying the line.
    if (!settings.IsFish && GetStraightPath(settings, SafeHeight, container)) return {settings.Start, settings.End};
    return Expansion3DFlat(settings, SafeHeight, container);
}

static void Answer(LeePathfinder::Callback callback, Route route) {
    // The search has run on the calling thread by now; only the callback waits for the main
    // thread. The lambda is mutable so that the route can be moved out of it.
    ScheduleToMainThread(
        [callback = std::move(callback), route = std::move(route)]() mutable { callback(std::move(route)); });
}

void LeePathfinder::CalculatePath(const PathfindingSettings& settings, Callback callback, IServiceLocator& container) {
    Answer(std::move(callback), FindPath(settings, container));
}

void LeePathfinder::Calculate3DPath(const PathfindingSettings& settings, Callback callback,
                                    IServiceLocator& container) {
    Answer(std::move(callback), Find3DPath(settings, container));
}

// --- The searches

bool LeePathfinder::GetStraightPath(const PathfindingSettings& settings, int safeHeight, IServiceLocator& container) {
    const Route points = GetStraightPoints(settings.Start, settings.End);
    int height = settings.Start.y, penalty = 0;
    // Point 0 is the start itself. Each further column is tested at the height where the one
    // before it ended, so the line follows the ground up and down.
    for (size_t i = 1; i < points.size(); i++) {
        const auto landing = IsPassable({points[i].x, height, points[i].z}, settings, MediumOf(settings), container);
        if (!landing) return false;
        penalty = GetPenalty(height, landing->y, penalty, safeHeight);
        if (float(penalty) > settings.MaxAllowedPenalty) return false;
        height = landing->y;
    }
    // The right column isn't enough: the line must also end at the target's height. No points
    // means that the line was too long.
    return !points.empty() && height == settings.End.y;
}

Route LeePathfinder::Expansion2DFlat(const PathfindingSettings& settings, int safeHeight, IServiceLocator& container) {
    const auto [min, max] = GetBorders(settings);
    // One layer makes the wave flat, so a column keeps the first height at which it was reached.
    const Borders3D window{{min.x, 0, min.z}, {max.x, 0, max.z}};
    return Wave(settings, window, {.medium = MediumOf(settings), .safeHeight = safeHeight}, container).Run();
}

Route LeePathfinder::Expansion3DFlat(const PathfindingSettings& settings, int safeHeight, IServiceLocator& container) {
    PathfindingSettings plain = settings;
    // Cleared in a copy, so the caller's settings stay whole; the copy has to last until Run
    // returns.
    plain.ExcludeList.clear();
    return Wave(plain, GetBorders3D(plain), {.medium = MediumOf(plain), .safeHeight = safeHeight}, container).Run();
}

Route LeePathfinder::Expansion3DVolume(const PathfindingSettings& settings, int safeHeight,
                                       IServiceLocator& container) {
    PathfindingSettings plain = settings;
    plain.ExcludeList.clear();
    // All six steps and no gravity, so the wave can climb and sink through open cells.
    const Wave::Rules rules{{.hasGravity = false}, std::size(WaveSteps), safeHeight};
    return Wave(plain, GetBorders3D(plain), rules, container).Run();
}

// --- Their steps

Route LeePathfinder::GetStraightPoints(Vector3i origin, Vector3i target) {
    const Vector3i way = target - origin;
    // One step for each cell of the longer axis: from (0, 0) to (4, 2) there are 4, each adding 1
    // to x and 0.5 to z. Widened before abs, which can't negate the lowest int.
    const int64_t steps = std::max(std::abs(int64_t(way.x)), std::abs(int64_t(way.z)));
    // Returns before the division by steps below.
    if (steps == 0) return {origin};
    if (steps >= MostStraightPoints) return {};
    const float stepX = float(way.x) / float(steps), stepZ = float(way.z) / float(steps);
    Route points;
    points.reserve(size_t(steps + 1));
    for (float i = 0; i <= float(steps); i++)
        points.emplace_back(float(origin.x) + stepX * i, float(origin.y), float(origin.z) + stepZ * i);
    return points;
}

Borders LeePathfinder::GetBorders(const PathfindingSettings& settings) {
    const auto [min, max] = GetBorders3D(settings);
    return {{min.x, min.z}, {max.x, max.z}};
}

Borders3D LeePathfinder::GetBorders3D(const PathfindingSettings& settings) {
    const Vector3i a = settings.Start, b = settings.End, margin = Vector3i::One * WindowMargin;
    return {Vector3i(std::min(a.x, b.x), std::min(a.y, b.y), std::min(a.z, b.z)) - margin,
            Vector3i(std::max(a.x, b.x), std::max(a.y, b.y), std::max(a.z, b.z)) + margin};
}

int LeePathfinder::GetPenalty(int height, int newHeight, int penalty, int safeHeight) {
    // Climbs are free, and only the part of a drop beyond safeHeight counts: with 3, going from 70
    // to 64 adds 3.
    return penalty + std::max(height - newHeight - safeHeight, 0);
}

std::optional<Vector3i> LeePathfinder::IsPassable(Vector3i position, const PathfindingSettings& body, Medium medium,
                                                  IServiceLocator& container) {
    VoxelPtr middle(container, position), corner = middle;
    // A body 3 wide starts one cell to the left and one back, which puts position in its middle.
    for (int i = 0; i < body.Width / 2; i++) corner = corner.GetLeft().GetBack();
    // Tries the cell itself, then up to StepUp cells higher, and takes the first fit. With a
    // StepUp of 1 and a block at 64, a walker fits at 65 and stands there.
    for (int level = 0; level <= body.StepUp && middle.HasValue(); level++, corner.GoUp(), middle.GoUp())
        if (BodyFits(corner, body, medium.waterOnly, container))
            return medium.hasGravity ? GetGround(middle, container, body.ExcludeList) : position;
    return {};
}

Vector3i LeePathfinder::GetGround(VoxelPtr cell, IServiceLocator& container, const std::vector<ItemId>& excludeList) {
    // Sinks until the cell below holds the body: from 63 over a solid block at 60 it ends at 61.
    // Trapdoors count as ground whatever the collider test says. Only the middle column is looked
    // at, however wide the body.
    for (VoxelPtr below = cell.GetDown(); below.HasValue(); cell = below, below.GoDown()) {
        const BlockData block = below.BlockData();
        if (block.ItemId() == ItemId::Wooden_Trapdoor || block.ItemId() == ItemId::Iron_Trapdoor ||
            IsPathCollider(cell, block, container, excludeList))
            break;
    }
    return cell.WorldPos();
}

bool LeePathfinder::IsPathCollider(const VoxelPtr& cell, const BlockData& block, IServiceLocator& container,
                                   const std::vector<ItemId>& excludeList) {
    bool blocks = false;
    // Custom rules answer first through blocks; the block's own collider counts only when they
    // have no say.
    if (!BlockHelper::IsCustomCollider(cell, block, blocks, container, excludeList))
        blocks = BlockOf(block).IsCollider();
    if (blocks || block.ItemId() == ItemId::Flowing_Lava) return true;
    // An open cell is barred too if lava is the first thing met on the way down, as a fall would
    // end in it. Lava beneath a solid block doesn't matter.
    for (VoxelPtr below = cell.GetDown(); below.HasValue(); below.GoDown()) {
        const BlockData under = below.BlockData();
        if (under.ItemId() == ItemId::Flowing_Lava) return true;
        if (BlockOf(under).IsCollider()) break;
    }
    return false;
}

}  // namespace Vantor::Cubora::Pathfinding
