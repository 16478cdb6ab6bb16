#pragma once
#include <atomic>
#include <mutex>
#include <optional>

#include "common/pools/IPoolable.h"
#include "engine/core/Component.h"
#include "engine/maths/Maths.h"
#include "shared/types/Vector3i.h"

namespace Engine {
class MeshRenderer;
}

namespace Vantor::Cubora {
using namespace Orbweave;

class Chunklet;
class IServiceLocator;
class MeshData;

// A culling decision that is on its way.
enum class CullStateType : uint8_t {
    None = 0,
    TurningOff = 1,  // the section will be shown
    TurningOn = 2,   // it will be hidden once the delay has passed
};

// The pooled scene object that shows a section of a chunk. Main thread, but for Detach and what the culler asks.
class ChunkletGO : public Engine::Component, public Pool::IPoolable {
public:
    // An object at this height counts as parked.
    static constexpr Engine::Vector3 CachePos{0, -10000, 0};
    // So many chunks around the player's are near.
    static constexpr int NearChunks = 2;

    void OnCreate() override;

    void Init(Vector3i worldPos, Chunklet* chunklet);
    // A section takes it, and gives it back to its pool.
    void Attach() { _linkCount++; }
    void Detach();
    int ChunkletLinkCount() const { return _linkCount; }
    // Drops the section and its mesh.
    void Disable();
    bool Disabled() const { return _disabled; }

    // Shows the mesh, even where the culler had hidden the section. An empty one shows nothing.
    void RenderMesh(MeshData& meshData);
    // For when the texture set has changed, or who is near: there, leaves have gaps.
    void RefreshMaterials();
    // Of the mesh on show.
    int VertexCount() const;
    bool IsCloseToPlayer() const;
    static bool IsCloseToPlayer(IServiceLocator& container, Vector3i corner);

    // The culler's wish. It is fulfilled on a game tick: showing on the next one, hiding only when nobody has asked
    // otherwise for HideDelay ticks. Any thread.
    static constexpr int64_t HideDelay = 40;
    void SetDesiredCullingState(bool hidden, int64_t tick);
    bool Culled() const { return _culled; }
    CullStateType CullState() const { return _cullState; }

    bool RendererEnabled() const;
    // Does nothing while the chunklet keeps its state, as for the minimap.
    void SetRendererEnabled(bool enabled);

    void OnPoolInitialize() override;
    void OnPutToPool() override { Disable(); }

private:
    void OnTick(int64_t tick);
    void CheckLinks(const Chunklet& chunklet);
    void DisableWhenForgotten();
    void Cull(const Chunklet& chunklet, int64_t tick);
    bool TakeCullingStep(int64_t tick);

    Engine::Ref<Engine::MeshRenderer> _renderer;
    std::atomic<Chunklet*> _chunklet{nullptr};  // null: it sleeps
    std::atomic<int> _linkCount{0};
    std::optional<float> _unlinkedSince;
    bool _disabled = true;
    bool _isLinkChecked = false;
    Vector3i _worldPos;
    uint16_t _layers = 0;  // of the mesh on show
    int _outerLeafIndices = 0;
    bool _lacksInnerLeaves = false;

    std::mutex _cullLock;  // of changes to what follows
    std::atomic<CullStateType> _cullState{CullStateType::None};
    std::atomic<bool> _culled{false};
    int64_t _cullTimer = 0;  // the tick of the wish to hide
};

}  // namespace Vantor::Cubora
