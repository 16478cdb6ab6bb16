#pragma once

#include <functional>
#include "engine/core/Event.h"
#include "redstone/TripwireHookPair.h"

namespace Vantor::Cubora {

// Finds the hooks that face each other, and runs their traps. What other threads tell it is done on the main one.
class TripwireHookManager : public Engine::Subscriber {
public:
    // In test mode it listens to nothing and does everything at once.
    TripwireHookManager(IServiceLocator* container, bool testModeEnabled);

    // Nothing happens for a hook that is known. Any thread.
    void Register(Vector3i worldPos, Direction overlayDirection);
    // Any thread.
    void OnBlockChanged(Chunk* chunk, const std::vector<Vector3i>& worldBlockPos, const std::vector<BlockData>& oldData,
                        const std::vector<BlockData>& newData);
    // Cuts every line between two hooks that passes there.
    void CutWire(Vector3i worldPos);
    const std::vector<TripwireHookPair>& Pairs() const { return _pairs; }

private:
    void OnInjectedGame();
    void OnTick(int64_t tick);
    void OnChunkDisposed(Chunk* chunk);
    void OnColumnAwoke();
    void RunOnMain(std::function<void()> step) const;
    void Add(TripwireHook hook);
    void Remove(Vector3i worldPos);
    void FindPair(TripwireHook hook);
    void EndPairOf(Vector3i worldPos);
    // One whose partner may be in land that is away stays as it is.
    void SwitchOffIfSingle(const TripwireHook& hook) const;

    IServiceLocator* const _container;
    const bool _testModeEnabled;
    std::vector<TripwireHook> _registered;
    std::vector<TripwireHookPair> _pairs;
};

}  // namespace Vantor::Cubora
