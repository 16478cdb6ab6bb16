/*
 * Works out which chunks around a player belong to the loaded area, which of them are in view and
 * which must be there at the start. IsChunkInRange takes the simple tests first: dimension, near
 * square, circle. Then it turns the chunk into the player's view, where y is ahead, and compares
 * its corners with a parabola built from the field of view.
 */
#include "world/generation/OvalHelper.h"

#include <cmath>
#include <limits>

namespace Vantor::Cubora::OvalHelper {

using Engine::Vector2;

namespace {

constexpr int ChunkSide = 16;

// Not in integers: corners may lie at their ends.
double SqrDistance(Vector2i a, Vector2i b) {
    double x = double(a.x) - b.x, z = double(a.z) - b.z;
    return x * x + z * z;
}

// Side 1 covers 3 by 3 chunks, side 2 covers 5 by 5.
bool IsInSquare(Vector2i center, Vector2i corner, int side) {
    return std::max(std::abs(int64_t(corner.x) - center.x), std::abs(int64_t(corner.z) - center.z)) <= side * ChunkSide;
}

Vector2 ToFloats(Vector2i point) {
    return {float(point.x), float(point.z)};
}

// The angle is first brought within ±180, for example 725 to 5, so that a large yaw doesn't blur
// the sine.
float Radians(float degrees) {
    return std::remainder(degrees, 360.0f) * Engine::DegreesToRadians;
}

}  // namespace

bool GreaterThen(Chunk2i centralPos, Chunk2i pos, float dist) {
    // The limit is √2 · `dist` chunks, as far as the corner of a square with that side: for 8,
    // about 181 blocks.
    return centralPos.Dimension != pos.Dimension ||
           2 * dist * dist * ChunkSide * ChunkSide < float(SqrDistance(centralPos.Pos, pos.Pos));
}

ChunkInRangeResultType IsChunkInRange(int sideSize, Chunk2i center, float yaw, float fov, Chunk2i chunkPos) {
    using enum ChunkInRangeResultType;
    if (center.Dimension != chunkPos.Dimension) return NotValid;
    // Stands before the circle, which at side 2 would cut off the chunk at (2, 2), as 8 is more
    // than 4.
    if (IsInSquare(center.Pos, chunkPos.Pos, sideSize < 2 ? 1 : 2)) return Visible;
    double reach = double(sideSize) * ChunkSide;
    if (SqrDistance(center.Pos, chunkPos.Pos) > reach * reach) return NotValid;

    // From the player, so that floats are as exact far out as at the origin.
    Vector2i step = chunkPos.Pos - center.Pos;
    if (TransformPoint(ToFloats(step), {}, yaw).y < 0) return Invisible;
    // The parabola meets the edges of the view where the loaded area ends.
    LineFunc edge = GetLineFuncParams(fov, {}, true);
    // For a field of 60 and a reach of 128, the edge has k = 1.732 and gets there at x = 73.9, so
    // the parabola's factor is 0.0234.
    return CheckChunk(step, edge.k / FindX(edge, float(reach)), {}, yaw) ? Visible : Invisible;
}

int GetChunksCount(bool insideCircle, int sideSize) {
    int count = 0;
    for (int x = -sideSize; x <= sideSize; x++)
        for (int z = -sideSize; z <= sideSize; z++) {
            // Yaw and field only part Visible from Invisible, so their values don't affect the
            // count. At side 3, 29 of the 49 chunks belong.
            auto result = IsChunkInRange(sideSize, {}, 0, 60, Chunk2i(ChunkSide * x, ChunkSide * z, 0));
            count += (result != ChunkInRangeResultType::NotValid) == insideCircle;
        }
    return count;
}

int GetMinimalSideSize(int renderDistance) {
    struct Step {
        int below, side;
    };
    // The first larger bound decides: 10 gives 2, 16 gives 4, and 24 or more gives 7.
    for (Step step : {Step{10, 1}, {12, 2}, {16, 3}, {18, 4}, {22, 5}, {24, 6}})
        if (renderDistance < step.below) return step.side;
    return 7;
}

bool IsChunkContainedInMinimalStartOval(Chunk2i centralPos, Chunk2i pos, int renderDistance) {
    return centralPos.Dimension == pos.Dimension &&
           IsInSquare(centralPos.Pos, pos.Pos, GetMinimalSideSize(renderDistance));
}

int GetChunksCountContainedInMinimalStartOval(int renderDistance) {
    int minimal = GetMinimalSideSize(renderDistance), side = WorldSizeToSideSize(renderDistance), count = 0;
    for (int x = -minimal; x <= minimal; x++)
        for (int z = -minimal; z <= minimal; z++) count += x * x + z * z <= side * side;
    return count;
}

Vector2 TransformPoint(Vector2 point, Vector2 offset, float angle) {
    float sine = std::sin(Radians(angle)), cosine = std::cos(Radians(angle));
    Vector2 step = point - offset;
    // The result stays relative to `offset`; at 90 degrees, (1, 0) becomes (0, 1).
    return {step.x * cosine - step.y * sine, step.x * sine + step.y * cosine};
}

LineFunc GetLineFuncParams(float fov, Vector2 point, bool positive) {
    float k = std::tan(Radians(90 - fov / 2)) * (positive ? 1.0f : -1.0f);
    return {k, point.y - point.x * k};
}

float FindX(LineFunc func, float y) {
    using Floats = std::numeric_limits<float>;
    if (std::abs(func.k) > Floats::denorm_min()) return (y - func.b) / func.k;
    // A level line that lies at y meets it everywhere, so there is no single x to return.
    return std::abs(y - func.b) > Floats::denorm_min() ? -Floats::infinity() : Floats::quiet_NaN();
}

bool CheckChunk(Vector2i chunkPos, float k, Vector2 offset, float angle) {
    for (Vector2i corner : {Vector2i(0, 0), Vector2i(1, 0), Vector2i(1, 1), Vector2i(0, 1)}) {
        Vector2 seen = TransformPoint(ToFloats(chunkPos + corner * ChunkSide), offset, angle);
        // One corner is enough, so a chunk partly in view counts.
        if (seen.y >= k * seen.x * seen.x) return true;
    }
    return false;
}

}  // namespace Vantor::Cubora::OvalHelper
