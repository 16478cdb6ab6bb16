#pragma once
#include <atomic>
#include <memory>
#include <vector>

#include "engine/core/Event.h"
#include "shared/types/Chunk2i.h"
#include "world/render/CullerGizmo.h"

namespace Engine {
struct Vector3;
}

namespace Vantor::Cubora {
using namespace Orbweave;

class IServiceLocator;

enum class CullingAlgorithms : int32_t { SphericalWaveCulling = 0, SphericalWaveAndFiltering = 1 };

// Hides the sections that can't be seen from where the camera is, whatever way it looks: those to which no open way
// leads through the sections between. Main thread.
class WorldCuller : public Engine::Subscriber {
public:
    // The greatest side of the area that is looked at, in chunks.
    static constexpr int MaxWorldSize = 43;
    // Ticks between two looks while the camera stays in its section. Few, or what is dug open shows a hole.
    static constexpr int64_t CullingRate = 4;

    explicit WorldCuller(IServiceLocator* container);

    CullingAlgorithms CullingAlgorithm = CullingAlgorithms::SphericalWaveCulling;

    // While it is off, everything is on show. Any thread.
    bool CullingIsOn() const { return _cullingIsOn; }
    void SetCullingIsOn(bool value);

    // The camera's place, each frame. Does nothing while nothing has changed, unless forced.
    void UpdatePosition(Engine::Vector3 position, bool force);

private:
    class ApplyCullInfoTask;
    // What was found for the camera's place; read by a worker while the next look waits.
    struct Sight {
        std::vector<int32_t> masks;  // of the area's columns, eight sections each
        Chunk2i corner;
        int side = 0;
        std::atomic<bool> isBeingApplied{false};
        // 0 outside of the area.
        int32_t MaskOf(Chunk2i chunk, int section) const;
    };
    void OnWorldBuilded();
    void OnEjectedGame();
    void Look(Chunk2i centre, int section);
    void ShowGizmo(Vector3i eye, bool force);
    void Apply();

    IServiceLocator* _container;
    std::atomic<bool> _cullingIsOn{true};
    std::shared_ptr<Sight> _sight = std::make_shared<Sight>();
    CullerGizmo _gizmo;

    std::atomic<bool> _mustLook{true};  // whatever has changed or not
    Chunk2i _lastChunkPos;
    int _lastChunklet = 0;
    int32_t _lastVisibilityMaskVersion = 0;
    int64_t _nextCullingTime = 0;
};

}  // namespace Vantor::Cubora
