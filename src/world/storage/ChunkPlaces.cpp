/*
 * Finds places near a point by random trial and measures how far water reaches up and down. The
 * search for ground drops a VoxelPtr into a random column and walks it to the surface, while the
 * search for water picks a cell between the limits that GetBotWaterY and GetTopWaterY return. Both
 * searches write newPos as they go, so it means something only when they return true.
 */
#include <cmath>

#include "engine/core/Object.h"
#include "frame/RandomManager.h"
#include "world/storage/Chunk.h"
#include "world/storage/IWorld.h"
#include "world/storage/VoxelPtr.h"

namespace Vantor::Cubora {

namespace {

constexpr int GroundAttempts = 10, WaterAttempts = 11;
constexpr int WaterRange = 3;  // up and down

bool IsWater(const VoxelPtr& cell) {
    return cell.BlockData().ItemId() == ItemId::Flowing_Water;
}

}  // namespace

// In the chunk's own dimension, whatever the local player's is.
VoxelPtr Chunk::PointerAt(Vector3i worldPos) const {
    return {World()->GetChunk(worldPos, _worldPos.Dimension), worldPos};
}

// Walks down to the first collider, then up to the first cell that is none, so the result is the
// free cell on top of the ground; a start inside rock skips the first walk and climbs out. A walk
// that leaves the loaded cells, or ends in water, costs one attempt.
bool Chunk::GetNearRandomPosition(Vector3i pos, float maxDist, float minDist, Vector3i& newPos) const {
    newPos = pos;
    for (int attempt = 0; attempt < GroundAttempts; attempt++) {
        float angle = Engine::Random::Range(0.0f, 2 * Engine::Pi);
        int distance = Engine::Random::Range(MathHelper::Truncate(minDist), MathHelper::Truncate(maxDist));
        newPos = pos + Vector3i(std::cos(angle), 0.0f, std::sin(angle)) * distance;
        VoxelPtr cell = PointerAt(newPos);
        while (cell.HasValue() && !cell.IsCollider()) cell.GoDown();
        while (cell.HasValue() && cell.IsCollider()) cell.GoUp();
        if (!cell.HasValue() || IsWater(cell)) continue;
        newPos = cell.WorldPos();
        return true;
    }
    return false;
}

bool Chunk::FindPositionWithoutWater(Vector3i origin, Vector3i& pos) const {
    // Only the height comes from origin; the search starts from the middle of this chunk.
    const Vector3i centre(_worldPos.Pos.x + SIZE_X / 2, origin.y, _worldPos.Pos.z + SIZE_Z / 2);
    return GetNearRandomPosition(centre, 7, 2, pos);
}

// The walk stops one cell below the water, hence the + 1. With water from 58 to 62 and a start at
// 60 it stops at 57 and returns 58; GetTopWaterY returns 62. From a dry start at 60 the two return
// 61 and 59, a range with nothing in it.
int Chunk::GetBotWaterY(Vector3i pos) const {
    VoxelPtr cell = PointerAt(pos);
    while (cell.LocalY() > 0 && IsWater(cell)) cell.GoDown();
    return cell.LocalY() + 1;
}

int Chunk::GetTopWaterY(Vector3i pos) const {
    VoxelPtr cell = PointerAt(pos);
    while (cell.LocalY() < SIZE_Y - 1 && IsWater(cell)) cell.GoUp();
    return cell.LocalY() - 1;
}

bool Chunk::GetRandomWaterNearPosition(Vector3i pos, float maxDist, float minDist, Vector3i& newPos) {
    newPos = pos;
    const int range = MathHelper::Truncate(maxDist);
    for (int attempt = 0; attempt < WaterAttempts; attempt++) {
        const int x = RandomManager::Next(-range, range + 1), z = RandomManager::Next(-range, range + 1);
        const Vector2i column(pos.x + x, pos.z + z);
        const Chunk* chunk = GetNeighbourChunk(column);
        // What lies to the east is left to the chunk there.
        const Vector2i local = column - _worldPos.Pos;
        if (!chunk || local.z + SIZE_Z * local.x >= COLUMNS_COUNT) return false;

        const Vector3i level(column.x, pos.y, column.z);
        const int low = std::max(pos.y - WaterRange, chunk->GetBotWaterY(level));
        const int high = std::min(pos.y + WaterRange, chunk->GetTopWaterY(level));
        // An empty range means there is no water at this height, and it ends the whole search, not
        // just this attempt.
        if (low > high) return false;
        newPos = {column.x, RandomManager::Next(low, high + 1), column.z};
        const Vector3i inChunk = newPos - chunk->_worldPos.Pos;
        // Offsets come from a square, so with a range of 7 the corner (7, 7) is nearly 10 away;
        // only the lower limit is checked as a distance.
        if (Vector2i(x, z).magnitude() >= minDist && chunk->GetBlockId(inChunk) == ItemId::Flowing_Water) return true;
    }
    return false;
}

}  // namespace Vantor::Cubora
