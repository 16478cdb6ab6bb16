#pragma once
#include "shared/types/Chunk2i.h"

namespace Vantor::Cubora {
using namespace Orbweave;

enum class ChunkInRangeResultType : uint8_t { NotValid = 0, Visible = 1, Invisible = 2 };

// Which chunks around a player are worth having. Distances are in chunks, angles in degrees.
namespace OvalHelper {

// The half of the loaded area's edge, without the player's own chunk.
constexpr int WorldSizeToSideSize(int worldSize) {
    return (worldSize - 1) / 2;
}

// Whether a loaded chunk may go: it lies in another dimension, or well outside the loaded area, so that it doesn't come
// and go with every step.
bool GreaterThen(Chunk2i centralPos, Chunk2i pos, float dist);

// Whether the chunk belongs to the loaded area around `center`, and then whether it is in front of a player there who
// looks in the direction `yaw`. Those beside the player always count as visible.
ChunkInRangeResultType IsChunkInRange(int sideSize, Chunk2i center, float yaw, float fov, Chunk2i chunkPos);
int GetChunksCount(int sideSize);

// The square that must be on show before the player can start.
bool IsChunkContainedInMinimalStartOval(Chunk2i centralPos, Chunk2i pos, int renderDistance);
int GetChunksCountContainedInMinimalStartOval(int renderDistance);

}  // namespace OvalHelper

}  // namespace Vantor::Cubora
