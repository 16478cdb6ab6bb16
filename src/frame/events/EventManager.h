#pragma once
#include <mutex>
#include <vector>

#include "engine/core/Event.h"
#include "frame/events/Signal.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Orbweave {
struct BlockData;
}

namespace Vantor::Cubora {
using namespace Orbweave;

class Chunk;
class ClientPlayerController;
class IComparatorInput;
class INetworkPlayer;

// Tells every subscriber of every player once, in the order of their registration, whoever came first.
class PlayerRegisteredEvent {
public:
    template <class T, class Base, class R>
    void Add(T* object, R (Base::*function)(INetworkPlayer*)) {
        for (auto* player : AddAndAsk([&] { _handlers.Add(object, function); })) {
            (static_cast<Base*>(object)->*function)(player);
        }
    }
    template <class T, class Base, class R>
    void Remove(T* object, R (Base::*function)(INetworkPlayer*)) {
        _handlers.Remove(object, function);
    }

private:
    friend class EventManager;
    template <class Add>
    std::vector<INetworkPlayer*> AddAndAsk(Add add) {
        std::lock_guard lock(_lock);
        add();
        return _players;
    }

    std::mutex _lock;
    std::vector<INetworkPlayer*> _players;
    Engine::Event<INetworkPlayer*> _handlers;
};

// What happens in the world being played and has no owner to subscribe to. Handlers run on the raiser's thread, and
// their errors reach it.
class EventManager {
public:
    // The local player entered another block.
    Engine::Event<ClientPlayerController*, Vector3i> PlayerMoved;
    // One of its sections was rendered.
    Engine::Event<Chunk*> ChunkRendered;
    Engine::Event<Chunk*> ChunkDisposed;
    Engine::Event<> LightMultiplierChanged;
    // Position, the old block, and whether it leaves an item.
    Engine::Event<Vector3i, const BlockData&, bool> NonSolidBlockDestroyedByWater;
    // Calls each subscriber once; late ones at once.
    BufferedSignal WorldPreGenerationFinished;
    PlayerRegisteredEvent PlayerRegistered;
    // Parts of the user interface go away (true) or come back.
    Engine::Event<bool> DisableUiRequested;
    Engine::Event<IComparatorInput*> ComparatorInputPowerChanged;

    void RaisePlayerMovedEvent(ClientPlayerController* player, Vector3i position) {
        PlayerMoved.Raise(player, position);
    }
    void RaiseChunkRendered(Chunk* chunk) { ChunkRendered.Raise(chunk); }
    void RaiseChunkDisposed(Chunk* chunk) { ChunkDisposed.Raise(chunk); }
    void RaiseLightMultiplierChanged() { LightMultiplierChanged.Raise(); }  // spare
    void RaiseNonSolidBlockDestroyedByWater(Vector3i position, const BlockData& oldBlock, bool drop) {
        NonSolidBlockDestroyedByWater.Raise(position, oldBlock, drop);
    }
    void RaiseWorldPreGenerationFinished();
    void RaisePlayerRegistered(INetworkPlayer* player);
    // Later subscribers won't hear of the player.
    void RaisePlayerDisposed(INetworkPlayer* player);
    void RaiseDisableUiRequested(bool state) { DisableUiRequested.Raise(state); }
    void RaiseComparatorInputPowerChanged(IComparatorInput* input) { ComparatorInputPowerChanged.Raise(input); }
};

}  // namespace Vantor::Cubora
