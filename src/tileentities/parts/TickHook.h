#pragma once

#include <atomic>
#include <functional>
#include <memory>

#include "engine/core/Event.h"

namespace Vantor::Cubora {

class IServiceLocator;

// Brings the game's ticks to a tile entity, and keeps it alive during each: workers unload columns at any time.
class TickHook {
public:
    // In place of the last start.
    template <class Entity>
    void Start(IServiceLocator& container, const std::shared_ptr<Entity>& entity) {
        Subscribe(container, [weak = std::weak_ptr(entity)](int64_t tick) {
            if (const auto self = weak.lock()) self->OnTick(tick);
        });
    }
    void Stop();

private:
    void Subscribe(IServiceLocator& container, std::function<void(int64_t)> handler);

    IServiceLocator* _container = nullptr;
    std::atomic<Engine::HandlerToken> _token{0};
};

}  // namespace Vantor::Cubora
