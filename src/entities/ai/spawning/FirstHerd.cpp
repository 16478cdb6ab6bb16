/*
 * Walks breadth first from the start over cells where a body two blocks high can stand, collects
 * the places on grass, then sets pigs on some of them around one chosen middle. The order of the
 * walk matters: the list runs from few steps to many, and both the choice of the middle and the
 * filling of the herd take the first place that fits. Without grass in reach nothing happens.
 */
#include "entities/ai/spawning/FirstHerd.h"

#include <algorithm>
#include <deque>
#include <optional>
#include <unordered_set>
#include <vector>

#include "entities/ai/SpawnManagerBase.h"
#include "frame/services/IServiceLocator.h"
#include "world/blocks/Block.h"
#include "world/blocks/BlockSet.h"
#include "world/blocks/Is.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

constexpr int HerdSize = 4;
// Blocks: from the start, and between the animals.
constexpr float Farthest = 48, NotBeside = 12, HerdSpread = 8, ElbowRoom = 2;

bool IsFree(IWorld& world, Vector3i cell) {
    const BlockData block = world.GetBlockData(cell);
    return !BlockOf(block).IsCollider() && !Is::Liquid(block.ItemId());
}

// Level, one block up or one down.
std::optional<Vector3i> StepFrom(IWorld& world, Vector3i from, Vector3i side) {
    for (int rise : {0, 1, -1}) {
        // The head needs room at the higher end: climbing from y 10 to 11 also asks for y 12 above
        // the old cell, dropping to 9 for y 11 above the new one.
        const Vector3i to = from + side + Vector3i::Up * rise, overhead = (rise > 0 ? from : to) + Vector3i::Up * 2;
        if (IsFree(world, to) && IsFree(world, to + Vector3i::Up) && (rise == 0 || IsFree(world, overhead)) &&
            BlockOf(world.GetBlockData(to + Vector3i::Down)).IsCollider())
            return to;
    }
    return std::nullopt;
}

// The nearest on foot first.
std::vector<Vector3i> FindPastures(IWorld& world, Vector3i start) {
    std::vector<Vector3i> pastures;
    // Cells enter this set when they are queued, so none is queued twice; together with the
    // distance limit that ends the walk.
    std::unordered_set<Vector3i> seen{start};
    for (std::deque<Vector3i> open{start}; !open.empty(); open.pop_front()) {
        const Vector3i place = open.front();
        if (world.GetBlockData(place + Vector3i::Down).ItemId() == ItemId::Grass_Block) pastures.push_back(place);
        for (Vector3i side : {Vector3i::Forward, Vector3i::Right, Vector3i::Back, Vector3i::Left})
            if (const auto next = StepFrom(world, place, side);
                next && Vector3i::Distance(*next, start) < Farthest && seen.insert(*next).second)
                open.push_back(*next);
    }
    return pastures;
}

}  // namespace

void SpawnFirstHerd(IServiceLocator& container, Vector3i start) {
    SpawnManagerBase& spawner = *container.SpawnManager();
    if (spawner.DisableSpawn) return;
    IWorld& world = *container.World();
    const std::vector<Vector3i> pastures = FindPastures(world, start);
    if (pastures.empty()) return;
    auto middle =
        std::ranges::find_if(pastures, [=](Vector3i place) { return Vector3i::Distance(place, start) > NotBeside; });
    // All the grass is close by, so the last place, the most steps away, has to do. The list isn't
    // empty here.
    if (middle == pastures.end()) --middle;

    std::vector<Vector3i> herd;
    for (Vector3i place : pastures) {
        if (herd.size() == HerdSize) break;
        // Side by side (1) and diagonal (1.41) are too close; two apart in a row is enough.
        const bool isTaken =
            std::ranges::any_of(herd, [=](Vector3i other) { return Vector3i::Distance(place, other) < ElbowRoom; });
        // Spawning is tried last, and a refused place doesn't count, so the next one gets its
        // turn.
        if (!isTaken && Vector3i::Distance(place, *middle) < HerdSpread &&
            spawner.SpawnEntity(EntityId::Pig, world.GetChunk(place), place, {}, false))
            herd.push_back(place);
    }
}

}  // namespace Vantor::Cubora
