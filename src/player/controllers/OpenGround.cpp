/*
 * Searches columns for a place where a player can stand under the open sky. FindOpenGround scans a
 * square around a point, gets each surface from BareGroundHeight, and weighs the way against the
 * width of the clearing and a deep drop near by; the cheapest column wins. FindGroundBelow goes
 * straight down and turns to that search only when it would land on a liquid.
 */
#include "player/controllers/OpenGround.h"

#include <cstdlib>

#include "frame/services/IServiceLocator.h"
#include "world/blocks/BlockHelper.h"
#include "world/blocks/Is.h"
#include "world/storage/Chunk.h"
#include "world/storage/IWorld.h"
#include "world/storage/Standing.h"

namespace Vantor::Cubora {

namespace {

constexpr int OpenGroundReach = 24;  // blocks to each side
constexpr int WidestClearing = 2;
// So many blocks of a longer way are worth a clearing that is one block wider.
constexpr int WayForAWiderClearing = 16;
// Nobody should step over an edge in the dark, and come back to it after each death.
constexpr int WayFromAnAbyss = 1000, AbyssReach = 7, AbyssDepth = 8;

}  // namespace

std::optional<int> BareGroundHeight(IWorld& world, Vector3i column) {
    using enum ItemId;
    const Chunk* chunk = world.GetChunk(column);
    if (!chunk) return {};
    const Vector3i local = BlockHelper::WorldToBlockArrayPos(column);
    const int height = chunk->GetHeight(local.x, local.z);
    auto idAt = [&](int y) { return world.GetBlockData({column.x, y, column.z}).ItemId(); };
    // A layer of snow is looked through: with Snow at 70 the block at 69 must be land, yet 70 is
    // returned, so that the feet go to 71.
    const int land = idAt(height) == Snow ? height - 1 : height;
    const bool isLand = Is::OneOf(idAt(land), Grass_Block, Dirt, Sand, Gravel, Stone, Sandstone, Snow_Block, Mycelium,
                                  Grass_Path, Hardened_Clay, Stained_Clay);
    if (!isLand || Is::Liquid(idAt(height + 1))) return {};
    return height;
}

namespace {

// Whether the land so many blocks around is bare too, and a slope that can be walked.
bool IsClearing(IWorld& world, Vector3i ground, int radius) {
    for (int dx = -radius; dx <= radius; dx++)
        for (int dz = -radius; dz <= radius; dz++) {
            const auto height = BareGroundHeight(world, ground + Vector3i(dx, 0, dz));
            // The height allowed against the middle grows with the radius: 1 block at radius 1, 2
            // at radius 2.
            if (!height || std::abs(*height - ground.y) > radius) return false;
        }
    return true;
}

bool IsByAnAbyss(IWorld& world, Vector3i ground) {
    for (int dx = -AbyssReach; dx <= AbyssReach; dx++)
        for (int dz = -AbyssReach; dz <= AbyssReach; dz++) {
            const Vector3i column = ground + Vector3i(dx, 0, dz);
            const Chunk* chunk = world.GetChunk(column);
            // A column without a chunk can't be judged, and doesn't count as a drop.
            if (!chunk) continue;
            const Vector3i local = BlockHelper::WorldToBlockArrayPos(column);
            if (chunk->GetHeight(local.x, local.z) < ground.y - AbyssDepth) return true;
        }
    return false;
}

}  // namespace

std::optional<Vector3i> FindOpenGround(IWorld& world, Vector3i around) {
    std::optional<Vector3i> best;
    int leastCost = 0;
    for (int dx = -OpenGroundReach; dx <= OpenGroundReach; dx++)
        for (int dz = -OpenGroundReach; dz <= OpenGroundReach; dz++) {
            Vector3i ground = around + Vector3i(dx, 0, dz);
            const auto height = BareGroundHeight(world, ground);
            if (!height) continue;
            ground.y = *height;
            int radius = 0;
            while (radius < WidestClearing && IsClearing(world, ground, radius + 1)) radius++;
            // A clearing of radius 2 that is 20 blocks away costs 20 - 32 = -12, and beats a spot
            // without one right here, which costs 0.
            int cost = std::abs(dx) + std::abs(dz) - radius * WayForAWiderClearing;
            // The look for an abyss reads 15 x 15 columns, so a candidate that has lost already
            // skips it. It can only raise the cost, hence the second comparison. On equal cost the
            // earlier column stays.
            if (best && cost >= leastCost) continue;
            if (IsByAnAbyss(world, ground)) cost += WayFromAnAbyss;
            if (best && cost >= leastCost) continue;
            best = ground + Vector3i::Up;
            leastCost = cost;
        }
    return best;
}

Vector3i FindGroundBelow(IServiceLocator& container, Vector3i feet) {
    IWorld& world = *container.World();
    const Vector3i landing = Standing::Below(container, feet);
    const bool isOnLiquid = Is::Liquid(world.GetBlockData(landing + Vector3i::Down).ItemId());
    return isOnLiquid ? FindOpenGround(world, landing).value_or(landing) : landing;
}

}  // namespace Vantor::Cubora
