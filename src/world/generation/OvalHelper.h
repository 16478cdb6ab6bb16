#pragma once
#include "engine/maths/Maths.h"
#include "shared/types/Chunk2i.h"

namespace Vantor::Cubora {
using namespace Orbweave;

enum class ChunkInRangeResultType : uint8_t { NotValid = 0, Visible = 1, Invisible = 2 };

// Which chunks around a player are worth having. Sides are in chunks, angles in degrees.
namespace OvalHelper {

// The half of the loaded area's edge, without the player's own chunk.
constexpr int WorldSizeToSideSize(int worldSize) {
    return (worldSize - 1) / 2;
}

// Whether a loaded chunk may go: it lies in another dimension, or well outside the loaded area, so that it doesn't come
// and go with every step.
bool GreaterThen(Chunk2i centralPos, Chunk2i pos, float dist);

// Whether the chunk belongs to the loaded area around `center`, and then whether it is in front of a player at that
// corner who looks in the direction `yaw`. Those beside the player always count as visible.
ChunkInRangeResultType IsChunkInRange(int sideSize, Chunk2i center, float yaw, float fov, Chunk2i chunkPos);
// Of the square around a player, those that belong to the loaded area, or those that don't.
int GetChunksCount(bool insideCircle, int sideSize);

// The square that must be on show before the player can start.
int GetMinimalSideSize(int renderDistance);
bool IsChunkContainedInMinimalStartOval(Chunk2i centralPos, Chunk2i pos, int renderDistance);
int GetChunksCountContainedInMinimalStartOval(int renderDistance);

// --- The view, on the map. x is aside and y ahead.

// y = k·x + b
struct LineFunc {
    float k = 0, b = 0;
};
// As it is seen from `offset` in the direction `angle`.
Engine::Vector2 TransformPoint(Engine::Vector2 point, Engine::Vector2 offset, float angle);
// The right edge of the field of view from a point, or the left one.
LineFunc GetLineFuncParams(float fov, Engine::Vector2 point, bool positive);
// Minus infinity where a level line never gets there.
float FindX(LineFunc func, float y);
// Whether a corner of the chunk is seen inside the parabola y = k·x².
bool CheckChunk(Vector2i chunkPos, float k, Engine::Vector2 offset, float angle);

}  // namespace OvalHelper

}  // namespace Vantor::Cubora
