#pragma once
#include <functional>
#include <type_traits>

#include "common/pools/IPoolable.h"

namespace Engine {
[[noreturn]] void ThrowMissing();
}

namespace Vantor::Pool {

// Keeps a pooled object for later: a target, a rider, the subject of a late answer. Reads as null once the object went
// back to its pool, also when it has been handed out again or destroyed since; following it then throws. Any thread
// may test it.
template <class T>
class Pooled {
public:
    Pooled() = default;
    Pooled(std::nullptr_t) {}
    Pooled(T* object) {
        const IPoolable* poolable = AsPoolable(object);
        if (!poolable || poolable->_idle.load(std::memory_order_relaxed)) return;
        _object = object;
        _turns = poolable->_turn;
        _turn = _turns->load(std::memory_order_acquire);
    }
    template <class U>
    requires(!std::is_same_v<U, T> && std::is_convertible_v<U*, T*>) Pooled(const Pooled<U>& other)
        : Pooled(static_cast<T*>(other.Get())) {}

    T* Get() const { return _turns && _turns->load(std::memory_order_acquire) == _turn ? _object : nullptr; }
    explicit operator bool() const { return Get() != nullptr; }
    T* operator->() const {
        T* object = Get();
        if (!object) Engine::ThrowMissing();
        return object;
    }
    T& operator*() const { return *operator->(); }

    // Two handles are equal when they were made for one turn of one object, also after its end; so is their hash.
    bool operator==(const Pooled& other) const { return _turns == other._turns && _turn == other._turn; }
    bool operator==(std::nullptr_t) const { return !Get(); }
    bool operator==(const T* object) const { return Get() == object; }

private:
    friend struct std::hash<Pooled>;

    // T may also be an interface that the pooled object implements.
    static const IPoolable* AsPoolable(T* object) {
        if constexpr (std::is_convertible_v<T*, const IPoolable*>) {
            return object;
        } else {
            return dynamic_cast<const IPoolable*>(object);
        }
    }

    T* _object = nullptr;
    std::shared_ptr<const std::atomic<uint32_t>> _turns;
    uint32_t _turn = 0;
};

}  // namespace Vantor::Pool

template <class T>
struct std::hash<Vantor::Pool::Pooled<T>> {
    size_t operator()(const Vantor::Pool::Pooled<T>& handle) const { return std::hash<const void*>()(handle._object); }
};

namespace Vantor::Cubora {
using Pool::Pooled;
}
