/*
 * Searches for a way cell by cell, taking the one with the least cost so far plus estimate first,
 * and settles for the nearest cell it reached when the target is out of reach. The heap orders the
 * work, while the point map holds each cell's cost and the cell before it, from which the route is
 * read backwards. Both the rounds and the way's length are bounded.
 */
#include <algorithm>
#include <queue>
#include <unordered_map>

#include "entities/ai/paths/LeePathfinder.h"
#include "frame/DebugVantor.h"

namespace Vantor::Cubora::Pathfinding {

namespace {

constexpr int MostRounds = 299, LeastLengthLimit = 50;
constexpr Vector3i NeighbourSteps[] = {Vector3i::Left, Vector3i::Forward, Vector3i::Right,
                                       Vector3i::Back, Vector3i::Up,      Vector3i::Down};

struct PathPoint {
    int totalPathCost = 0;
    Vector3i previous;
    bool visited = false;
};

struct Candidate {
    int distanceToTarget;  // the way so far and the estimate of the rest
    Vector3i cell;
    // std::greater uses this to put the lowest sum on top of the heap.
    bool operator>(const Candidate& other) const { return distanceToTarget > other.distanceToTarget; }
};
using PathHeap = std::priority_queue<Candidate, std::vector<Candidate>, std::greater<>>;

}  // namespace

Route LeePathfinder::ExpansionAStar(Vector3i from, Vector3i to, IServiceLocator& container) {
    const PathfindingSettings walker{.Height = 2};
    // A target 10 away allows 50, one 40 away allows 80.
    const int lengthLimit = std::max(LeastLengthLimit, 2 * (to - from).manhattan());
    std::unordered_map<Vector3i, PathPoint> points{{from, {}}};
    PathHeap heap;
    heap.push({0, from});
    Vector3i best = from;
    for (int rounds = 0; rounds < MostRounds && !heap.empty() && best != to;) {
        const Vector3i cell = heap.top().cell;
        heap.pop();
        // A cell can be in the heap twice once a cheaper way was found; the later entry is dropped
        // and costs no round.
        if (std::exchange(points[cell].visited, true)) continue;
        rounds++;
        if ((to - cell).manhattan() < (to - best).manhattan()) best = cell;
        for (Vector3i step : NeighbourSteps) {
            const auto next = IsPassable(cell + step, walker, {}, container);
            if (!next) continue;
            if (*next == Vector3i::Zero) DebugVantor::LogError("[LeePathfinder] - ExpansionAStar Zero");
            // Height counts too: a step aside that lands two lower costs 3.
            const int cost = points[cell].totalPathCost + (*next - cell).manhattan();
            const auto known = points.find(*next);
            // The start's cost of 0 can't be undercut, so it never gets a previous cell. A step
            // that lands back in its own cell costs nothing more and is dropped here as well.
            if (cost >= lengthLimit || (known != points.end() && known->second.totalPathCost <= cost)) continue;
            // Replacing the point clears visited, so a cell reached more cheaply is expanded
            // again.
            points[*next] = {cost, cell};
            heap.push({cost + (to - *next).manhattan(), *next});
        }
    }
    // Also the answer when start and target are the same.
    if (best == from) return {};
    Route route{best};
    while (route.back() != from) route.push_back(points[route.back()].previous);
    std::ranges::reverse(route);
    return route;
}

}  // namespace Vantor::Cubora::Pathfinding
