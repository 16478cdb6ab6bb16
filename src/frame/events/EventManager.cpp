/*
 * Raises the world events that need more than a plain call: one that fires once, and the registry
 * of players.
 */
#include "frame/events/EventManager.h"

namespace Vantor::Cubora {

void EventManager::RaiseWorldPreGenerationFinished() {
    if (!WorldPreGenerationFinished.WasCalled()) WorldPreGenerationFinished.Fire();
}

void EventManager::RaisePlayerRegistered(INetworkPlayer* player) {
    // Add takes the same lock, so a new subscriber is either among these handlers or finds the
    // player in the list, never both.
    std::unique_lock lock(PlayerRegistered._lock);
    PlayerRegistered._players.push_back(player);
    auto handlers = PlayerRegistered._handlers.Prepare();
    lock.unlock();
    handlers.Raise(player);
}

void EventManager::RaisePlayerDisposed(INetworkPlayer* player) {
    std::lock_guard lock(PlayerRegistered._lock);
    std::erase(PlayerRegistered._players, player);
}

}  // namespace Vantor::Cubora
