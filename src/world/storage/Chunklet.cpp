/*
 * Runs a section's cycle from changed light to a mesh on show. SetChunkletDirty raises a flag,
 * OnUpdate finds it and has RequestMesh queue the section, and RenderChunklet or RetryMesh ends
 * the wait so that the next request can go out. One lock guards the flags and the render task,
 * another the view; RenderChunklet takes them one after the other.
 */
#include "world/storage/Chunklet.h"

#include "frame/DebugVantor.h"
#include "frame/pools/IPoolManager.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/ThreadTask.h"
#include "network/p2p/INetworkContainer.h"
#include "world/render/ChunkletGO.h"
#include "world/render/IMeshBuilderUpdater.h"
#include "world/render/MeshData.h"
#include "world/storage/Chunk.h"

namespace Vantor::Cubora {

namespace {
constexpr int FrameLockTimeout = 1000;
}

void Chunklet::Init(Vector3i worldPos) {
    WorldPos = worldPos;
    VisibilityMask = OpenToAllSides;
    _isShown = true;
    std::lock_guard lock(_lock);
    _isLightDirty = true;
    // A request made for the former column must not hold back the first one for this column.
    _updateInProgress = false;
}

void Chunklet::SetChunkletDirty() {
    std::lock_guard lock(_lock);
    _isLightDirty = true;
}

void Chunklet::SetMeshChunkletDirty() {
    std::lock_guard lock(_lock);
    _isMeshDirty = true;
}

void Chunklet::SetShown(bool value) {
    // The exchange lets only a real flip through. A section shown again has given its view away,
    // so it needs a new mesh.
    if (_isShown.exchange(value) == value) return;
    if (value)
        SetChunkletDirty();
    else
        DetachGo();
}

void Chunklet::OnUpdate() {
    if (!_isLightDirty) return;  // most are clean, and thousands of locks a frame would cost
    TryLockAndRun(
        _lock, [this] { RequestMesh(); }, FrameLockTimeout);
}

void Chunklet::RequestMesh() {
    if (_updateInProgress || !_isLightDirty) return;
    // The flag stays up here, so the next frame tries again.
    if (!Chunk.State().IsHasLight() || !Chunk.IsLightReady()) return;
    // Cleared before the request goes out: light that changes during the build raises it again and
    // brings one more mesh.
    _isLightDirty = false;
    _updateInProgress = true;
    Chunk.Container().MeshUpdater()->AddChunkletToRender(&Chunk, Index, false);
}

void Chunklet::RenderChunklet(MeshData* meshData, bool dataValid) {
    if (!meshData) return;
    auto giveBack = [](MeshData* data) { data->Dispose(); };
    // Gives the mesh back on each way out below, early returns included.
    std::unique_ptr<MeshData, decltype(giveBack)> mesh(meshData, giveBack);
    {
        std::lock_guard lock(_lock);
        _updateInProgress = false;
    }
    std::unique_lock viewLock(_viewLock);
    // Checked under the view lock, so that a chunk already on its way out gets no new view.
    if (!Chunk.IsStable()) return;
    INetworkContainer* network = Chunk.Container().Network();
    if (dataValid && _isShown && !(network && network->IsRenderOff())) {
        // A view is fetched only for a mesh that has layers, but an existing view is handed an
        // empty mesh too, or it would go on showing the old one.
        if (!_chunkletGo && mesh->Layers()) {
            AttachGo();
            if (!_chunkletGo) return;
            _chunkletGo->Init(WorldPos, this);
        }
        if (_chunkletGo) _chunkletGo->RenderMesh(*mesh);
    }
    // Released first, so that handlers don't run under the view lock.
    viewLock.unlock();
    ChunkletRendered.Raise(WorldPos);
}

void Chunklet::RetryMesh() {
    std::lock_guard lock(_lock);
    _updateInProgress = false;
    _isLightDirty = true;
}

void Chunklet::SetRenderTask(ThreadTask* task) {
    std::lock_guard lock(_lock);
    if (_renderTask) _renderTask->Cancel();
    _renderTask = task;
}

void Chunklet::ClearRenderTask(ThreadTask* task) {
    std::lock_guard lock(_lock);
    // A newer task may have taken the place by now; a task that ends late must not remove it.
    if (_renderTask == task) _renderTask = nullptr;
}

void Chunklet::CancelRenderTask() {
    SetRenderTask(nullptr);
}

Engine::Ref<ChunkletGO> Chunklet::ChunkletGo() const {
    std::lock_guard lock(_viewLock);
    return _chunkletGo;
}

void Chunklet::AttachGo() {
    // RenderChunklet already holds this lock when it calls, and DetachGo takes it once more, so it
    // has to be re-entrant.
    std::lock_guard lock(_viewLock);
    if (_chunkletGo) {
        DebugVantor::LogError("ChunkletGo != null !");
        DetachGo();
    }
    _chunkletGo = Chunk.Container().PoolManager()->GetChunkletGo();
    if (_chunkletGo) _chunkletGo->Attach();
}

void Chunklet::DetachGo() {
    std::lock_guard lock(_viewLock);
    // The member is emptied before Detach, so a view is detached only once even if two threads
    // ask.
    if (Engine::Ref<ChunkletGO> view = std::exchange(_chunkletGo, {})) view->Detach();
}

void Chunklet::RequestCulling(bool hidden, int64_t tick) {
    std::lock_guard lock(_viewLock);
    if (_chunkletGo) _chunkletGo->SetDesiredCullingState(hidden, tick);
}

void Chunklet::ResetChunklet() {
    // Raised first, so that builds still under way count as old before the view and the task go.
    Life++;
    DetachGo();
    CancelRenderTask();
    CanEvolve = HasFlowingLava = HasFire = false;
    MeshUpdatedTime = 0;
    CanChangeRenderState = true;
}

std::string Chunklet::ToString() const {
    return "[WorldPos: " + WorldPos.ToString() + ", Index: " + std::to_string(Index) + ", Chunk: " + Chunk.ToString() +
           "]";
}

}  // namespace Vantor::Cubora
