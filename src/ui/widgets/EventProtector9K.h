#pragma once
#include <functional>
#include <initializer_list>
#include <map>
#include <vector>

#include "engine/core/Event.h"

namespace Vantor::Cubora {

// An event on which no subscriber hangs twice, however often it subscribes. Main thread.
//
//     viewer.OnItemClickEvent.Subscribe(this, [this](ItemViewer* touched) { … });
template <class... Args>
class EventProtector9K {
public:
    using Handler = std::function<void(Args...)>;

    // Ignored for one that has subscribed, even with other handlers. They end with their subscriber.
    void Subscribe(Engine::Subscriber* subscriber, std::initializer_list<Handler> subscriptions) {
        if (!subscriber || !_subscribers[subscriber].Alive.expired()) return;
        Container& container = _subscribers[subscriber];
        auto alive = std::make_shared<bool>();
        container = {alive, {}};
        for (const Handler& handler : subscriptions) {
            if (!handler) continue;
            container.Tokens.push_back(_event.Add(subscriber, [alive, handler](Args... args) { handler(args...); }));
        }
    }
    void Subscribe(Engine::Subscriber* subscriber, Handler handler) { Subscribe(subscriber, {std::move(handler)}); }
    template <class T, class Base>
    void Subscribe(T* subscriber, void (Base::*function)(Args...)) {
        Subscribe(subscriber, Handler([subscriber, function](Args... args) { (subscriber->*function)(args...); }));
    }

    void Unsubscribe(const Engine::Subscriber* subscriber) {
        auto container = _subscribers.extract(subscriber);
        if (!container) return;
        for (Engine::HandlerToken token : container.mapped().Tokens) _event.Remove(token);
    }
    void RaiseEvent(Args... args) const { _event.Raise(args...); }
    void Clear() {
        _subscribers.clear();
        _event.Clear();
    }

private:
    struct Container {
        std::weak_ptr<bool> Alive;  // as long as its handlers: a later object at the same address may subscribe
        std::vector<Engine::HandlerToken> Tokens;
    };

    std::map<const Engine::Subscriber*, Container> _subscribers;
    Engine::Event<Args...> _event;
};

}  // namespace Vantor::Cubora
