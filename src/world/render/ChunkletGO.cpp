/*
 * Shows one chunk section through a renderer that is reused from section to section. Init binds
 * the section, RenderMesh fills the mesh and RefreshMaterials picks materials by the distance to
 * the player; Detach, or a timeout without links, puts the object to sleep. The culler only leaves
 * a wish under the lock, and OnTick carries it out. While _chunklet is null, ticks and
 * SetRendererEnabled do nothing.
 */
#include "world/render/ChunkletGO.h"

#include <bit>

#include "common/Utils.h"
#include "engine/core/Engine.h"
#include "engine/graphics/Mesh.h"
#include "engine/graphics/Renderer.h"
#include "frame/DebugVantor.h"
#include "frame/events/IEngineEvents.h"
#include "frame/events/Signal.h"
#include "frame/pools/IPoolManager.h"
#include "frame/services/IServiceLocator.h"
#include "player/IClientPlayerController.h"
#include "world/render/MeshData.h"
#include "world/render/WorldCuller.h"
#include "world/render/WorldObjects.h"
#include "world/storage/Chunk.h"
#include "world/storage/Chunklet.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(ChunkletGO);

namespace {
// Seconds for which an object that no section holds stays on show.
constexpr float AutoDisableTimeout = 0.1f;

}  // namespace

void ChunkletGO::OnCreate() {
    _renderer = GetComponent<Engine::MeshRenderer>();
    _renderer->SetMesh(Engine::Make<Engine::Mesh>());
    _renderer->GetMesh()->SetReadable(false);
    _renderer->SetEnabled(false);
}

void ChunkletGO::Init(Vector3i worldPos, Chunklet* chunklet) {
    _worldPos = worldPos;
    _chunklet = chunklet;
    _disabled = _isLinkChecked = false;
    _unlinkedSince.reset();
    GetTransform().SetLocalPosition(Utils::ToV3(worldPos));
}

void ChunkletGO::Detach() {
    _chunklet = nullptr;
    {
        std::lock_guard lock(_cullLock);
        _cullState = CullStateType::None;
        _culled = false;
    }
    _linkCount--;
    // Comes last, since from here on the pool may give the object to another section, and its
    // culling state must be reset by then.
    IServiceLocator::Current().PoolManager()->Put(this);
}

void ChunkletGO::Disable() {
    // Works once per Init: the timeout and the return to the pool may both call it.
    if (std::exchange(_disabled, true)) return;
    if (!_renderer) return DebugVantor::LogError("was already destroyed");
    _chunklet = nullptr;
    _layers = 0;
    // Set directly, because SetRendererEnabled does nothing once _chunklet is null.
    _renderer->SetEnabled(false);
    _renderer->GetMesh()->Clear();
}

// --- What is shown

void ChunkletGO::RenderMesh(MeshData& meshData) {
    Engine::Mesh& mesh = *_renderer->GetMesh();
    _layers = meshData.Layers();
    if (_layers) {
        _outerLeafIndices = meshData.OuterLeafIndices();
        meshData.MoveSectionTo(mesh);
        _lacksInnerLeaves = meshData.LacksInnerLeaves;
        RefreshMaterials();
    } else {
        mesh.Clear();
    }
    SetRendererEnabled(_layers != 0);
}

void ChunkletGO::RefreshMaterials() {
    const WorldObjects& objects = *IServiceLocator::Current().WorldObjects();
    bool isNear = IsCloseToPlayer();
    if (Chunklet* chunklet = _chunklet; chunklet && isNear && _layers && _lacksInnerLeaves) {
        chunklet->SetChunkletDirty();
        isNear = false;  // until the new mesh is there
    }
    const auto& shown = _renderer->SharedMaterials();
    // One material for each set bit: layers 0b101 need two. If the count differs, isChanged is
    // true from the start, which also keeps the loop from indexing past the end of shown.
    bool isChanged = shown.size() != size_t(std::popcount(_layers));
    // Runs in full even if the materials stay the same, as the index limit of the leaves depends
    // on isNear too.
    ForEachLayer(_layers, [&](int layer, int subMesh) {
        isChanged = isChanged || shown[size_t(subMesh)] != objects.ChunkletMaterial(layer, isNear);
        // Far leaves have no gaps, and hide what lies between them.
        if (layer == int(SubmeshID::Leaves))
            _renderer->GetMesh()->SetIndexLimit(subMesh, isNear ? INT32_MAX : _outerLeafIndices);
    });
    if (!isChanged) return;
    std::vector<Engine::Ref<Engine::Material>> materials;
    ForEachLayer(_layers, [&](int layer, int) { materials.push_back(objects.ChunkletMaterial(layer, isNear)); });
    _renderer->SetMaterials(std::move(materials));
}

bool ChunkletGO::IsCloseToPlayer() const {
    return IsCloseToPlayer(IServiceLocator::Current(), _worldPos);
}

bool ChunkletGO::IsCloseToPlayer(IServiceLocator& container, Vector3i corner) {
    const IPlayerController* player = container.LocalPlayer();
    if (!player) return false;
    const Vector3i way = player->CurrentPosChunk() - corner;
    // Whole chunks between the two, height left out: two chunks off is still near, three isn't.
    return std::abs(way.x / Chunk::SIZE_X) <= NearChunks && std::abs(way.z / Chunk::SIZE_Z) <= NearChunks;
}

int ChunkletGO::VertexCount() const {
    return _renderer->GetMesh()->VertexCount();
}

bool ChunkletGO::RendererEnabled() const {
    return _renderer->Enabled();
}

void ChunkletGO::SetRendererEnabled(bool enabled) {
    // Read once: Detach on another thread may null the field between the test and the use.
    const Chunklet* chunklet = _chunklet;
    if (chunklet && chunklet->CanChangeRenderState) _renderer->SetEnabled(enabled);
}

// --- Culling

void ChunkletGO::SetDesiredCullingState(bool hidden, int64_t tick) {
    std::lock_guard lock(_cullLock);
    if (hidden == _culled) {
        // Only a wish to hide can be taken back: what was to be shown may be in sight already.
        if (!hidden) _cullState = CullStateType::None;
    } else if (_cullState == CullStateType::None) {
        // The tick is noted only for a new wish, so repeating it doesn't stretch the delay: hide
        // at 100 and again at 120 still hides at 140. A call to show at 120 drops the wish, and
        // one to hide at 130 then waits until 170.
        _cullState = hidden ? CullStateType::TurningOn : CullStateType::TurningOff;
        _cullTimer = tick;
    }
}

// Returns whether the renderer must be switched. With culling turned off, a pending wish is
// dropped and a hidden section comes back without delay.
bool ChunkletGO::TakeCullingStep(int64_t tick) {
    std::lock_guard lock(_cullLock);
    const WorldCuller* culler = IServiceLocator::Current().WorldCuller();
    if (culler && !culler->CullingIsOn()) {
        _cullState = CullStateType::None;
        return _culled.exchange(false);
    }
    if (_cullState == CullStateType::None) return false;
    if (_cullState == CullStateType::TurningOn && tick - _cullTimer < HideDelay) return false;
    _culled = _cullState == CullStateType::TurningOn;
    _cullState = CullStateType::None;
    return true;
}

void ChunkletGO::Cull(const Chunklet& chunklet, int64_t tick) {
    // Read without the lock to spare idle objects; a wish missed here is seen on the next tick.
    if (!_culled && _cullState == CullStateType::None) return;
    // Tested before the step is taken: a step used up while SetRendererEnabled refuses would be
    // lost.
    if (!chunklet.Chunk.IsStable() || !chunklet.CanChangeRenderState) return;
    if (TakeCullingStep(tick)) SetRendererEnabled(!_culled);
}

// --- Each tick

void ChunkletGO::OnPoolInitialize() {
    IServiceLocator::Current().EngineEvents()->OnTick().Subscribe(this, &ChunkletGO::OnTick);
}

void ChunkletGO::OnTick(int64_t tick) {
    const Chunklet* chunklet = _chunklet;
    if (!chunklet) return;
    CheckLinks(*chunklet);
    Cull(*chunklet, tick);
}

void ChunkletGO::CheckLinks(const Chunklet& chunklet) {
    const int links = _linkCount;
    if (links == 0) return DisableWhenForgotten();
    if (links < 0) return DebugVantor::LogError("ChunkletLinkCount < 0 || _prevChunkletLinkCount < 0");
    _unlinkedSince.reset();
    if (links > 1) return DebugVantor::LogError("ChunkletLinkCount = " + std::to_string(links));
    if (std::exchange(_isLinkChecked, true)) return;
    // A worker may have detached it just now; then it sleeps by the time that the section answers.
    if (chunklet.ChunkletGo() != this && _chunklet) DebugVantor::LogError("Incorrect chunklet ref");
}

void ChunkletGO::DisableWhenForgotten() {
    // Real time, counted from the first tick without links: noticed at 5.0 s, the object is
    // switched off on the first tick after 5.1 s.
    const float now = Engine::Clock::RealNow();
    if (!_unlinkedSince) _unlinkedSince = now;
    if (now - *_unlinkedSince > AutoDisableTimeout) Disable();
}

}  // namespace Vantor::Cubora
