/*
 * Moves a chunk from state to state in two ways. ChangeTo sets the next state whatever the present
 * one is, and serves binding, caching and the end. Change serves filling and lighting: it first
 * checks the present state under the lock, so a result that comes late can't bring back a chunk
 * that is already being disposed.
 */
#include "world/storage/ChunkStateMachine.h"

#include "shared/util/EnumNames.h"

namespace Vantor::Cubora {

template <class Next>
void ChunkStateMachine::Change(ChunkStateType above, Next next) {
    std::lock_guard lock(_lock);
    ChunkStateType previous = State();
    if (previous <= above) return;
    ChunkStateType current = next(previous);
    _state.store(current, std::memory_order_release);
    // Handlers may change the state again, so State() can already differ from the `current` that
    // later handlers are given.
    ChunkStateChanged.Raise(previous, current);
}

void ChunkStateMachine::ChangeTo(ChunkStateType next) {
    std::lock_guard lock(_lock);
    ChunkStateType previous = _state.exchange(next, std::memory_order_acq_rel);
    ChunkStateChanged.Raise(previous, next);
}

void ChunkStateMachine::OnChunkInited() {
    ChangeTo(ChunkStateType::Inited);
}
void ChunkStateMachine::OnChunkFilled() {
    // From HasLight it goes straight to ReadyToLight; any other state from Inited up, Rendered
    // included, becomes Filled.
    Change(ChunkStateType::IsDisposing, [](ChunkStateType state) {
        return state == ChunkStateType::HasLight ? ChunkStateType::ReadyToLight : ChunkStateType::Filled;
    });
}
void ChunkStateMachine::OnChunkReadyToLight() {
    Change(ChunkStateType::Inited, [](ChunkStateType) { return ChunkStateType::ReadyToLight; });
}
void ChunkStateMachine::OnLightCalculated() {
    Change(ChunkStateType::Inited, [](ChunkStateType) { return ChunkStateType::HasLight; });
}
void ChunkStateMachine::OnStartPuttingToCache() {
    ChangeTo(ChunkStateType::IsDisposing);
}
void ChunkStateMachine::OnPutToPool() {
    ChangeTo(ChunkStateType::Cached);
}
void ChunkStateMachine::OnDestroyed() {
    ChangeTo(ChunkStateType::Destroyed);
}

std::string ChunkStateMachine::ToString() const {
    return "[State: " + Orbweave::ToString(State()) + "]";
}

}  // namespace Vantor::Cubora
