/*
 * Holds one subscription to the engine's ticks, which Subscribe replaces and Stop ends.
 */
#include "tileentities/parts/TickHook.h"

#include "frame/events/IEngineEvents.h"
#include "frame/events/Signal.h"
#include "frame/services/IServiceLocator.h"

namespace Vantor::Cubora {

void TickHook::Subscribe(IServiceLocator& container, std::function<void(int64_t)> handler) {
    Stop();
    _container = &container;
    _token = container.EngineEvents()->OnTick().Subscribe(std::move(handler));
}

void TickHook::Stop() {
    // Taking the token out atomically lets just one of several concurrent Stop calls unsubscribe;
    // 0 means none is held.
    const Engine::HandlerToken token = _token.exchange(0);
    if (token && _container->EngineEvents()) _container->EngineEvents()->OnTick().Unsubscribe(token);
}

}  // namespace Vantor::Cubora
