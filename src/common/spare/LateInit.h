#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include <functional>
#include <optional>

namespace Vantor::Cubora {

// A value that is looked up when it is first asked for.
template <class T>
class LateInit {
public:
    explicit LateInit(std::function<T()> resolver) : _resolver(std::move(resolver)) {}
    const T& Value() {
        if (!_value) _value = _resolver();
        return *_value;
    }
    // Looks it up anew, the next time or at once.
    void Reset() { _value.reset(); }
    const T& Reinit() {
        Reset();
        return Value();
    }

private:
    std::function<T()> _resolver;
    std::optional<T> _value;
};

}  // namespace Vantor::Cubora
