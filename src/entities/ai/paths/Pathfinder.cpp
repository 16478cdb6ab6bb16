/*
 * Finds routes and random goals for creatures. A route request becomes a low-priority job that
 * hands its settings and callback to LeePathfinder. Random goals are drawn by the chunks
 * themselves: from the accepted chunks around a creature that keeps to a home, otherwise from the
 * chunk at the origin. A failed search gives back the origin, so the caller recognises it by a
 * goal equal to where it began.
 */
#include "entities/ai/paths/Pathfinder.h"

#include "entities/LivingCreature.h"
#include "entities/ai/paths/LeePathfinder.h"
#include "frame/RandomManager.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora::Pathfinding {

namespace {

constexpr float FarthestTarget = 7, NearestTarget = 1;
constexpr int HomeAttempts = 30, WaterAttempts = 100;

// Of the nine around the origin, those that a creature with a home keeps to.
std::vector<Chunk*> HomeChunks(Vector3i origin, IWorld& world, LivingCreature& creature) {
    std::vector<Chunk*> chunks;
    // An empty list stands for a creature without a home as well as for a home with no accepted
    // chunk near; GetRandomNearTarget then uses the origin's chunk.
    if (!creature.CheckChunkForPath(nullptr, true)) return chunks;
    auto offer = [&](Vector3i cell) {
        Chunk* chunk = world.GetChunk(cell);
        if (chunk && creature.CheckChunkForPath(chunk, false)) chunks.push_back(chunk);
    };
    offer(origin);
    for (Vector3i side : Vector3i::Directions8xz) offer(origin + side * Chunk::SIZE_X);
    return chunks;
}

}  // namespace

void Pathfinder::CalculatePathAsync(PathfindingSettings settings, std::function<void(Route)> callback,
                                    IServiceLocator& container) {
    // The container is held by reference, so it must outlive the queued job.
    Schedule([settings = std::move(settings), callback = std::move(callback),
              &container] { LeePathfinder::CalculatePath(settings, callback, container); },
             Priority::Low);
}

std::vector<Vector3i> Pathfinder::CalculatePathRelative(Vector3i begin, Vector3i end) {
    std::vector<Vector3i> steps;
    // Every round takes one step on each axis that has some way left: (2, 0, -1) gives +x, -z, +x.
    for (Vector3i rest = end - begin; rest != Vector3i::Zero;) {
        for (int32_t Vector3i::*axis : {&Vector3i::x, &Vector3i::y, &Vector3i::z}) {
            if (rest.*axis == 0) continue;
            Vector3i& step = steps.emplace_back();
            step.*axis = rest.*axis > 0 ? 1 : -1;
            rest -= step;
        }
    }
    return steps;
}

Vector3i Pathfinder::GetRandomNearTarget(Vector3i origin, IWorld& world, LivingCreature& creature) {
    Vector3i found;
    if (const std::vector<Chunk*> homes = HomeChunks(origin, world, creature); !homes.empty()) {
        for (int attempt = 0; attempt < HomeAttempts; attempt++)
            if (homes[size_t(RandomManager::Next(int(homes.size())))]->FindPositionWithoutWater(origin, found))
                return found;
        return origin;
    }
    const Chunk* chunk = world.GetChunk(origin);
    return chunk && chunk->GetNearRandomPosition(origin, FarthestTarget, NearestTarget, found) ? found : origin;
}

Vector3i Pathfinder::GetRandomNearFishTarget(Vector3i origin, IWorld& world) {
    Chunk* chunk = world.GetChunk(origin);
    Vector3i found;
    // The cell may lie across the border, in a chunk that isn't there; such a find counts as a
    // failed try.
    for (int attempt = 0; chunk && attempt < WaterAttempts; attempt++)
        if (chunk->GetRandomWaterNearPosition(origin, FarthestTarget, NearestTarget, found) && world.GetChunk(found))
            return found;
    return origin;
}

}  // namespace Vantor::Cubora::Pathfinding
