/*
 * Picks the chunks whose nearness changed with a move of the player and has their sections choose
 * materials again. ChunksToRefresh does the picking from two chunk corners alone, and
 * RefreshMaterials visits the result.
 */
#include "player/controllers/PlayerRefreshMaterialsController.h"

#include "frame/DebugVantor.h"
#include "frame/services/IServiceLocator.h"
#include "world/render/ChunkletGO.h"
#include "world/storage/Chunklet.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

// Also bounds the search after a single step, so it must be at least NearChunks + 1 to reach the
// chunks just left behind.
constexpr int ChunksAfterAJump = 3;

bool IsWithin(Vector2i chunk, Vector3i centre, int chunks) {
    return std::abs(chunk.x - centre.x) <= chunks * Chunk::SIZE_X &&
           std::abs(chunk.z - centre.z) <= chunks * Chunk::SIZE_X;
}

}  // namespace

std::vector<Vector2i> PlayerRefreshMaterialsController::ChunksToRefresh(Vector3i prev, Vector3i next) {
    // More than one chunk along x or z is a jump and refreshes the whole square of 7 by 7. After a
    // single step only chunks that changed sides count: if NearChunks were 1, a step along x would
    // give the 3 that came near and the 3 that fell behind.
    const bool isJump = !IsWithin({prev.x, prev.z}, next, 1);
    std::vector<Vector2i> chunks;
    for (int dx = -ChunksAfterAJump; dx <= ChunksAfterAJump; dx++)
        for (int dz = -ChunksAfterAJump; dz <= ChunksAfterAJump; dz++) {
            const Vector2i chunk(next.x + dx * Chunk::SIZE_X, next.z + dz * Chunk::SIZE_X);
            if (isJump ||
                IsWithin(chunk, prev, ChunkletGO::NearChunks) != IsWithin(chunk, next, ChunkletGO::NearChunks))
                chunks.push_back(chunk);
        }
    return chunks;
}

void PlayerRefreshMaterialsController::RefreshMaterials(Vector3i prevChunkPos, Vector3i newChunkPos) const {
    // A failure is logged and ends this pass, leaving the remaining chunks as they were.
    try {
        for (Vector2i chunk : ChunksToRefresh(prevChunkPos, newChunkPos)) RefreshMaterialOnChunk(chunk);
    } catch (const std::exception&) {
        DebugVantor::LogException();
    }
}

void PlayerRefreshMaterialsController::RefreshMaterialOnChunk(Vector2i chunkPos) const {
    const Chunk* chunk = _container.World()->GetChunk(chunkPos);
    if (!chunk) return;
    for (const auto& section : chunk->Chunklets())
        if (const auto view = section ? section->ChunkletGo() : nullptr) view->RefreshMaterials();
}

}  // namespace Vantor::Cubora
