#include "world/generation/OvalHelper.h"

#include <cmath>

#include "engine/maths/Maths.h"

namespace Vantor::Cubora::OvalHelper {

namespace {

int MinimalSideSize(int renderDistance) {
    struct Step {
        int below, side;
    };
    for (Step step : {Step{10, 1}, {12, 2}, {16, 3}, {18, 4}, {22, 5}, {24, 6}})
        if (renderDistance < step.below) return step.side;
    return 7;
}

// In 64 bits: corners may lie at the ends of the world.
int64_t SqrDistance(Vector2i a, Vector2i b) {
    int64_t x = int64_t(a.x) - b.x, z = int64_t(a.z) - b.z;
    return x * x + z * z;
}

}  // namespace

bool GreaterThen(Chunk2i centralPos, Chunk2i pos, float dist) {
    return centralPos.Dimension != pos.Dimension || dist * dist * 512 < float(SqrDistance(centralPos.Pos, pos.Pos));
}

ChunkInRangeResultType IsChunkInRange(int sideSize, Chunk2i center, float yaw, float fov, Chunk2i chunkPos) {
    using enum ChunkInRangeResultType;
    if (center.Dimension != chunkPos.Dimension) return NotValid;
    Vector2i step = chunkPos.Pos - center.Pos;
    int core = sideSize < 2 ? 16 : 32;
    if (std::abs(step.x) <= core && std::abs(step.z) <= core) return Visible;
    if (SqrDistance(center.Pos, chunkPos.Pos) > int64_t(sideSize) * sideSize * 256) return NotValid;

    // Seen from the player: how far aside, and how far ahead.
    float sine = std::sin(yaw * Engine::DegreesToRadians), cosine = std::cos(yaw * Engine::DegreesToRadians);
    auto turned = [&](int x, int z) {
        return Engine::Vector2(float(x) * cosine - float(z) * sine, float(x) * sine + float(z) * cosine);
    };
    if (turned(step.x, step.z).y < 0) return Invisible;
    // The parabola that meets the edges of the view where the loaded area ends.
    float slope = std::tan((90 - fov / 2) * Engine::DegreesToRadians);
    float curve = slope * slope / float(16 * sideSize);
    for (Vector2i corner : {Vector2i(0, 0), Vector2i(16, 0), Vector2i(16, 16), Vector2i(0, 16)}) {
        Engine::Vector2 place = turned(step.x + corner.x, step.z + corner.z);
        if (place.y >= curve * place.x * place.x) return Visible;
    }
    return Invisible;
}

int GetChunksCount(int sideSize) {
    int count = 0;
    for (int x = -sideSize; x <= sideSize; x++)
        for (int z = -sideSize; z <= sideSize; z++)
            count +=
                IsChunkInRange(sideSize, {}, 0, 60, Chunk2i(16 * x, 16 * z, 0)) != ChunkInRangeResultType::NotValid;
    return count;
}

bool IsChunkContainedInMinimalStartOval(Chunk2i centralPos, Chunk2i pos, int renderDistance) {
    int limit = 16 * MinimalSideSize(renderDistance);
    Vector2i step = pos.Pos - centralPos.Pos;
    return centralPos.Dimension == pos.Dimension && std::abs(step.x) <= limit && std::abs(step.z) <= limit;
}

int GetChunksCountContainedInMinimalStartOval(int renderDistance) {
    int minimal = MinimalSideSize(renderDistance), side = WorldSizeToSideSize(renderDistance), count = 0;
    for (int x = -minimal; x <= minimal; x++)
        for (int z = -minimal; z <= minimal; z++) count += x * x + z * z <= side * side;
    return count;
}

}  // namespace Vantor::Cubora::OvalHelper
