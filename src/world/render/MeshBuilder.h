#pragma once
#include <atomic>
#include <cstdint>
#include <vector>

#include "shared/types/BlockData.h"
#include "shared/types/Vector3i.h"

namespace Engine {
class MeshRenderer;
struct Vector3;
}  // namespace Engine

namespace Vantor::Cubora {
using namespace Orbweave;

class Chunk;
struct FurnitureInfo;
class MeshData;

// Builds block meshes with the world library: of sections on workers, of models on the caller's thread.
class MeshBuilder {
public:
    // Rises with every section that was built: the culler then looks at what can be seen through it.
    static inline std::atomic<int32_t> VisibilityMaskVersion{0};

    // --- Sections
    // Queues the build of one; its mesh is put on show when it is ready. Main thread.
    static void CreateAndRenderChunkletMesh(Chunk& chunk, int chunkletIndex, bool isHighPriority);
    // The build itself, on a worker: brings the chunk's light up to date first. The mesh comes from the pool.
    static MeshData* CreateChunkletMesh(Chunk& chunk, int chunkletIndex);
    // Drops the queued work.
    static void ClearTasks();
    // For the end of a world and of the program. The builder holds nothing that would have to end with them.
    static void Stop() {}
    static void Finalize() {}

    // --- Models: free-standing arrays of cells
    // Null without cells, or when their number doesn't match. The caller gives the mesh back with Dispose. A model of
    // furniture is remembered by the world library, for the sections where it stands.
    static MeshData* CreateMesh(const std::vector<BlockData>& blocks, Vector3i dimensions,
                                const FurnitureInfo* customInfo = nullptr);
    // Shows a blueprint: each vertex at (its place + shift) · scaleFactor. Without cells to show nothing changes.
    // With `newMesh` the renderer keeps its materials.
    static void GetBlueprintMesh(const std::vector<BlockData>& blocks, Vector3i size, Engine::MeshRenderer& renderer,
                                 Engine::Vector3 shift, float scaleFactor, bool newMesh = false);

    // Keep the world library's furniture in step with the list.
    static void UpdateAllFurniture(const std::vector<FurnitureInfo*>& infos);
    static void AddFurniture(const FurnitureInfo& info);
    static void RemoveFurniture(uint8_t id);
};

}  // namespace Vantor::Cubora
