#pragma once
#include "common/LockExtensions.h"
#include "engine/core/Event.h"
#include "engine/core/Object.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {
using namespace Orbweave;

class Chunk;
class ChunkletGO;
class IServiceLocator;
class MeshData;
class ThreadTask;

// A section of a chunk, 16 cells each way: the unit of meshing and drawing.
//
// When its light has changed it asks for a new mesh, and asks again only after that mesh has come.
class Chunklet {
public:
    static constexpr int SIZE_X = 16, SIZE_Y = 16, SIZE_Z = 16;
    static constexpr int BLOCKS_COUNT = SIZE_X * SIZE_Y * SIZE_Z;

    Chunklet(Cubora::Chunk& chunk, int index) : Chunk(chunk), Index(index) {}
    void Init(Vector3i worldPos);

    Cubora::Chunk& Chunk;
    const int Index;
    // Of the lowest corner cell.
    Vector3i WorldPos;

    // The light changed. Any thread.
    void SetChunkletDirty();
    // The mesh that is shown doesn't fit the section any more.
    void SetMeshChunkletDirty();  // spare
    // Each frame.
    void OnUpdate();
    // Off while only players on other devices see the section: it counts as rendered without any mesh.
    void SetShown(bool value);
    bool IsShown() const { return _isShown; }
    // Puts a finished mesh on show and gives it back to its pool. Main thread.
    void RenderChunklet(MeshData* meshData, bool dataValid);
    // A finished mesh was handled, shown or not.
    Engine::Event<Vector3i> ChunkletRendered;

    // A build failed. The section asks again.
    void RetryMesh();

    // The queued task that will bring the next mesh; it takes itself back when it ends.
    void SetRenderTask(ThreadTask* task);
    void ClearRenderTask(ThreadTask* task);
    void CancelRenderTask();

    // Null while there is nothing to show. Any thread.
    Engine::Ref<ChunkletGO> ChunkletGo() const;
    void AttachGo();
    void DetachGo();
    // The chunk leaves its column.
    void ResetChunklet();

    // The culler's wish for the view, if there is one. Any thread.
    void RequestCulling(bool hidden, int64_t tick);
    // What the mesher saw through the section, and what the culler made of it. Until it was meshed, it hides nothing.
    static constexpr int32_t OpenToAllSides = (1 << 21) - 1;
    std::atomic<int32_t> VisibilityMask{OpenToAllSides};
    std::atomic<uint8_t> WaveMask{0};
    // Whether the view may switch its renderer on and off.
    std::atomic<bool> CanChangeRenderState{true};
    // Hints for the random ticks, only ever raised while the chunk is in use.
    std::atomic<bool> CanEvolve{false}, HasFlowingLava{false}, HasFire{false};

    // The local date at which its last build was started; 0 before the first.
    std::atomic<int64_t> MeshUpdatedTime{0};

    std::string ToString() const;  // spare

    // For the mesh builder. Rises when the chunk leaves its column: older work is void.
    std::atomic<int> Life{0};
    // The builds of this section, counted when they began to look at the cells, and the newest that is done.
    std::atomic<uint32_t> BuildsStarted{0};
    uint32_t NewestBuild = 0;
    // For the mesh updater: its place among the waiting requests, from 1 on.
    int MeshRequest = 0;

private:
    void RequestMesh();

    mutable TimedLock _lock;  // of changes to the flags, and of the task
    std::atomic<bool> _isLightDirty{false}, _isShown{true};
    bool _isMeshDirty = false, _updateInProgress = false;
    ThreadTask* _renderTask = nullptr;
    mutable TimedLock _viewLock;  // of the view, which the chunk's end on a worker takes away
    Engine::Ref<ChunkletGO> _chunkletGo;
};

}  // namespace Vantor::Cubora
