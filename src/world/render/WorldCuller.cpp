/*
 * Gathers the openings of the sections around the camera into one array, lets the native filter
 * turn them into what can be seen, and has a worker pass the result to the sections.
 * UpdatePosition decides whether a look is due, then runs Look and Apply. The array is shared
 * between the threads without a lock: isBeingApplied alone keeps the main thread from writing
 * while the worker reads.
 */
#include "world/render/WorldCuller.h"

#include "common/Utils.h"
#include "frame/events/IEngineEvents.h"
#include "frame/events/Signal.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "frame/tasks/ThreadProcessor.h"
#include "frame/tasks/ThreadTaskPool.h"
#include "native/NativePlugin.h"
#include "world/render/ChunkletGO.h"
#include "world/render/MeshBuilder.h"
#include "world/storage/Chunk.h"
#include "world/storage/Chunklet.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

// The top bit decides, which is the sign. The 0 that MaskOf gives outside of the area therefore
// means hidden.
static bool IsVisible(int32_t mask) {
    return mask < 0;
}

// Tells every section what was found; there are too many of them for the main thread.
class WorldCuller::ApplyCullInfoTask : public ThreadTask {
public:
    std::shared_ptr<Sight> Found;
    IWorld* World = nullptr;
    int64_t Tick = 0;

    void Execute() override {
        for (Chunk* chunk : World->GetAllChunks()) {
            if (!chunk->IsStable()) continue;
            for (const auto& chunklet : chunk->Chunklets())
                chunklet->RequestCulling(!IsVisible(Found->MaskOf(chunk->WorldPos(), chunklet->Index)), Tick);
        }
    }

protected:
    void OnDispose() override {
        // Clearing the flag lets UpdatePosition look again. Moving the pointer out keeps the
        // pooled task from holding the sight, and makes a second call harmless.
        if (auto found = std::move(Found)) found->isBeingApplied = false;
    }
};

int32_t WorldCuller::Sight::MaskOf(Chunk2i chunk, int section) const {
    const int x = (chunk.Pos.x - corner.Pos.x) / Chunk::SIZE_X, z = (chunk.Pos.z - corner.Pos.z) / Chunk::SIZE_Z;
    const bool isInside = chunk.Dimension == corner.Dimension && x >= 0 && x < side && z >= 0 && z < side;
    // Same order as Look writes: x, then z, then section. With side 5 and eight sections, x = 1, z
    // = 2, section 3 is entry (5 + 2) * 8 + 3 = 59.
    return isInside ? masks[size_t((x * side + z) * Chunk::CHUNKLET_COUNT + section)] : 0;
}

WorldCuller::WorldCuller(IServiceLocator* container) : _container(container) {
    _container->World()->WorldBuilded.Subscribe(this, &WorldCuller::OnWorldBuilded);
    _container->EjectedGame().Subscribe(this, &WorldCuller::OnEjectedGame);
}

void WorldCuller::OnWorldBuilded() {
    _mustLook = true;
}

void WorldCuller::SetCullingIsOn(bool value) {
    _cullingIsOn = value;
    // Only a request: the next UpdatePosition acts on it. While culling is off that returns before
    // taking the flag, so the request lasts until it is on again.
    _mustLook = true;
}

void WorldCuller::OnEjectedGame() {
    DropSubscriptions();
    _gizmo.Clear();
    // From here on UpdatePosition returns early.
    _container = nullptr;
}

void WorldCuller::UpdatePosition(Engine::Vector3 position, bool force) {
    if (force) _mustLook = true;
    if (!CullerGizmo::Enabled) _gizmo.Clear();
    // These returns come before _mustLook is taken, so a request made meanwhile isn't lost.
    if (!_cullingIsOn || !_container || _sight->isBeingApplied) return;
    const Vector3i cell = Utils::ToV3i(position);
    const Chunk* chunk = _container->World()->GetChunk(cell);
    if (!chunk) return;
    const Chunk2i centre = chunk->WorldPos();
    // Sections are 16 high: y = 70 lies in section 4. A camera below or above the world counts as
    // in the lowest or highest one.
    const int section = std::clamp(cell.y >> 4, 0, Chunk::CHUNKLET_COUNT - 1);
    const int64_t tick = _container->EngineEvents()->Time();

    const bool hasMoved = centre != _lastChunkPos || section != _lastChunklet;
    // Changed openings wait for the rate, so after a look at tick 100 they are seen from 104 on.
    // Moving to another section doesn't wait.
    const bool isStale = _lastVisibilityMaskVersion != MeshBuilder::VisibilityMaskVersion && tick >= _nextCullingTime;
    // The exchange stands first so that it always runs. Behind the other tests it could be
    // skipped, and the flag left over would cause a needless look in the next frame.
    if (!_mustLook.exchange(false) && !hasMoved && !isStale) return;
    _nextCullingTime = tick + CullingRate;
    _lastChunkPos = centre;
    _lastChunklet = section;
    // Noted before Look reads the openings, so a version raised during the look brings another
    // one.
    _lastVisibilityMaskVersion = MeshBuilder::VisibilityMaskVersion;
    Look(centre, section);
    if (CullerGizmo::Enabled) ShowGizmo(cell, force);
    Apply();
}

void WorldCuller::Look(Chunk2i centre, int section) {
    Sight& sight = *_sight;
    const int side = sight.side = std::clamp(_container->GameSettings()->RenderDistance(), 1, MaxWorldSize);
    // Puts the camera's chunk at index side / 2 both ways. Side 5 reaches two chunks to each side;
    // side 6 reaches three back and two ahead.
    sight.corner =
        Chunk2i(centre.Pos.x - side / 2 * Chunk::SIZE_X, centre.Pos.z - side / 2 * Chunk::SIZE_Z, centre.Dimension);
    sight.masks.resize(size_t(side * side * Chunk::CHUNKLET_COUNT));
    int32_t* mask = sight.masks.data();
    for (int x = 0; x < side; x++) {
        for (int z = 0; z < side; z++) {
            const Chunk* chunk = _container->World()->GetChunk(Chunk2i(
                sight.corner.Pos.x + x * Chunk::SIZE_X, sight.corner.Pos.z + z * Chunk::SIZE_Z, centre.Dimension));
            // A chunk that isn't there must not block the view to those behind it.
            for (int i = 0; i < Chunk::CHUNKLET_COUNT; i++)
                *mask++ = chunk ? chunk->Chunklets()[size_t(i)]->VisibilityMask.load() : Chunklet::OpenToAllSides;
        }
    }
    // Works in place: the openings go in, and the masks that MaskOf and IsVisible read come out.
    NativePlugin::ChunkletVisibilityFilter(int(CullingAlgorithm), sight.masks.data(), side, section);
}

void WorldCuller::ShowGizmo(Vector3i eye, bool force) {
    std::vector<CullerGizmo::Section> sections;
    for (const Chunk* chunk : _container->World()->GetAllChunks()) {
        for (const auto& chunklet : chunk->Chunklets()) {
            chunklet->WaveMask = uint8_t(uint32_t(_sight->MaskOf(chunk->WorldPos(), chunklet->Index)) >> 24);
            const auto view = chunklet->ChunkletGo();
            if (!view) continue;
            if (force) view->SetRendererEnabled(true);
            sections.push_back({chunklet->WorldPos, uint32_t(chunklet->VisibilityMask), chunklet->WaveMask});
        }
    }
    _gizmo.Show(sections, eye);
}

void WorldCuller::Apply() {
    // Set before the task is queued. Otherwise a quick worker could clear it first, and it would
    // then stay set and stop all further looks.
    _sight->isBeingApplied = true;
    // Short, and behind busy queues there would be holes in the world.
    auto* task = ThreadTaskPool<ApplyCullInfoTask>::Get(Priority::ExtraHigh);
    // Shared, so the masks stay alive even if the culler goes before the task has run.
    task->Found = _sight;
    task->World = _container->World();
    task->Tick = _container->EngineEvents()->Time();
    ThreadProcessor::Instance().AddTask(task);
}

}  // namespace Vantor::Cubora
