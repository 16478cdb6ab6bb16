#pragma once
#include "engine/core/Event.h"

namespace Vantor::Cubora {

// A value whose changes are told. One thread.
//
//     ReactiveValue<int> experience;
//     auto token = experience.SubscribeOnChange([](int now) { ... });
template <class T>
class ReactiveValue {
public:
    const T& Value() const { return _value; }
    void SetValue(T value) {
        _inited = true;
        if (_value == value) return;
        _value = std::move(value);
        _listeners.Raise(_value);
    }
    // Whether it was ever set.
    bool Inited() const { return _inited; }

    // A listener who comes after the first value is told that at once.
    Engine::HandlerToken SubscribeOnChange(std::function<void(const T&)> listener) {
        auto token = _listeners.Add(listener);
        if (_inited) listener(_value);
        return token;
    }
    // The listeners go; the value stays.
    void Dispose() {
        _listeners.Clear();
        _inited = false;
    }

private:
    T _value{};
    bool _inited = false;
    Engine::Event<const T&> _listeners;
};

}  // namespace Vantor::Cubora
