#pragma once
#include "common/LockExtensions.h"
#include "engine/core/Event.h"
#include "shared/util/NamedEnum.h"

namespace Vantor::Cubora {

NAMED_ENUM(ChunkStateType, uint8_t,
           Destroyed = 0,     // the pool let go of the object
           Cached = 1,        // in the pool, bound to no column
           IsDisposing = 2,   // on its way there
           Inited = 3,        // bound to a column of air
           Filled = 4,        // loaded or generated
           ReadyToLight = 5,  // its neighbours are filled too, and its light is being computed
           HasLight = 6, Rendered = 7)

// Where a chunk stands in its life. Each change runs its handlers under the machine's lock, on the thread that made it;
// a handler may make the next change.
class ChunkStateMachine {
public:
    // Previous and current state. A change to the same state counts too.
    Engine::Event<ChunkStateType, ChunkStateType> ChunkStateChanged;

    ChunkStateType State() const { return _state.load(std::memory_order_acquire); }
    bool IsStable() const { return State() > ChunkStateType::IsDisposing; }
    bool IsBiomeInited() const { return State() > ChunkStateType::Inited; }
    bool CanBeSaved() const { return State() > ChunkStateType::Inited; }
    bool IsHasLight() const { return State() > ChunkStateType::ReadyToLight; }

    void OnChunkInited();
    // New cells, or a neighbour that became ready: a chunk that has light gets it anew.
    void OnChunkFilled();
    void OnChunkReadyToLight();
    void OnLightCalculated();
    void OnStartPuttingToCache();
    void OnPutToPool();
    void OnDestroyed();  // spare

    std::string ToString() const;

private:
    // Nothing happens from a state up to `above`.
    template <class Next>
    void Change(ChunkStateType above, Next next);
    void ChangeTo(ChunkStateType next);

    TimedLock _lock;
    std::atomic<ChunkStateType> _state{ChunkStateType::Cached};
};

}  // namespace Vantor::Cubora
