#pragma once
#include <any>
#include <atomic>
#include <mutex>

#include "engine/core/Event.h"

namespace Vantor::Cubora {

void LogSignalError();

// The game's multicast notification. Handlers run on the thread that fires, in the order of subscribing; one that
// throws ends the firing, and the error reaches whoever fired. Subscribing is safe from any thread and inside handlers.
//
//     locator->EjectedGame().Subscribe(this, &Liquids::OnEjectedGame);
//     auto token = signal.Subscribe([] { ... });   signal.Unsubscribe(token);
template <class... Args>
class Signal {
public:
    template <class T, class Base, class R>
    void Subscribe(T* object, R (Base::*function)(Args...)) {
        _handlers.Add(object, function);
    }
    Engine::HandlerToken Subscribe(std::function<void(Args...)> function) { return _handlers.Add(std::move(function)); }
    // The function goes when its owner does.
    Engine::HandlerToken Subscribe(Engine::Subscriber* owner, std::function<void(Args...)> function) {
        return _handlers.Add(owner, std::move(function));
    }

    // One of equal handlers goes; an absent one is ignored.
    template <class T, class Base, class R>
    void Unsubscribe(T* object, R (Base::*function)(Args...)) {
        _handlers.Remove(object, function);
    }
    void Unsubscribe(Engine::HandlerToken token) { _handlers.Remove(token); }

    void Fire(Args... args) {
        _wasCalled.store(true, std::memory_order_relaxed);
        _handlers.Raise(static_cast<Args>(args)...);
    }
    // A handler that throws is logged, and the others still run.
    void FireGuarded(Args... args) {
        _wasCalled.store(true, std::memory_order_relaxed);
        _handlers.RaiseGuarded(LogSignalError, static_cast<Args>(args)...);
    }
    void Clear() {
        _handlers.Clear();
        ResetSignalState();
    }

    int Count() const { return static_cast<int>(_handlers.Count()); }
    // Fired since the last Clear or ResetSignalState.
    bool WasCalled() const { return _wasCalled.load(std::memory_order_relaxed); }
    void ResetSignalState() { _wasCalled.store(false, std::memory_order_relaxed); }

private:
    Engine::Event<Args...> _handlers;
    std::atomic<bool> _wasCalled{false};
};

// Remembers that it has fired: a late subscriber is called at once, inside Subscribe. Each subscription hears a firing
// exactly once, whatever threads are involved.
class BufferedSignal {
public:
    template <class T, class Base, class R>
    void Subscribe(T* object, R (Base::*function)()) {
        if (AddAndAsk([&] { _handlers.Add(object, function); })) (static_cast<Base*>(object)->*function)();
    }
    Engine::HandlerToken Subscribe(std::function<void()> function) {
        Engine::HandlerToken token;
        if (AddAndAsk([&] { token = _handlers.Add(function); })) function();
        return token;
    }
    Engine::HandlerToken Subscribe(Engine::Subscriber* owner, std::function<void()> function) {
        Engine::HandlerToken token;
        if (AddAndAsk([&] { token = _handlers.Add(owner, function); })) function();
        return token;
    }
    template <class T, class Base, class R>
    void Unsubscribe(T* object, R (Base::*function)()) {
        _handlers.Remove(object, function);
    }
    void Unsubscribe(Engine::HandlerToken token) { _handlers.Remove(token); }

    void Fire();
    void FireGuarded();
    void Clear();
    // Later subscribers wait for the next firing.
    void ResetSignalState();
    int Count() const { return static_cast<int>(_handlers.Count()); }  // spare
    bool WasCalled() const;

private:
    Engine::Event<>::Prepared Called();
    template <class Add>
    bool AddAndAsk(Add add) {
        std::lock_guard lock(_lock);
        add();
        return _wasCalled;
    }

    Engine::Event<> _handlers;
    mutable std::mutex _lock;  // of the flag, and of who counts as late
    bool _wasCalled = false;
};

// A one-shot token that cancels or completes a download: raised once, until Reset arms it again. Any thread.
class SignalHandler {
public:
    Engine::Event<const std::any&> SignalEvent;

    bool Raised() const { return _raised.load(std::memory_order_acquire); }
    // What the last Raise brought along.
    std::any Src() const;  // spare
    void Raise(std::any source = {});
    void Reset();

private:
    mutable std::mutex _lock;
    std::atomic<bool> _raised{false};
    std::any _src;
};

}  // namespace Vantor::Cubora
