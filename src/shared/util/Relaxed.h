#pragma once
#include <atomic>
#include <concepts>
#include <type_traits>

namespace Vantor::Orbweave {

// A number of a copied record that several threads read and write without a lock. It tells nothing of other data.
template <class T>
class Relaxed {
public:
    Relaxed(T value = {}) : _value(value) {}
    Relaxed(const Relaxed& other) : Relaxed(T(other)) {}
    Relaxed& operator=(const Relaxed& other) { return *this = T(other); }
    Relaxed& operator=(T value) {
        _value.store(value, std::memory_order_relaxed);
        return *this;
    }
    operator T() const { return _value.load(std::memory_order_relaxed); }
    template <std::integral Number>
    requires std::is_enum_v<T>
    explicit operator Number() const { return static_cast<Number>(T(*this)); }

    Relaxed& operator+=(T amount) requires std::integral<T> {
        _value.fetch_add(amount, std::memory_order_relaxed);
        return *this;
    }

private:
    std::atomic<T> _value;
};

}  // namespace Vantor::Orbweave
