#pragma once
#include <functional>
#include <utility>

namespace Vantor::Cubora {

// A value that is made when it is first asked for, from an argument if there is one. One thread only.
template <class T, class... TArg>
class DeferredContainer {
public:
    DeferredContainer() = default;
    explicit DeferredContainer(std::function<T(TArg...)> make, TArg... argument) {
        if (make) _make = std::bind_front(std::move(make), std::move(argument)...);
    }

    T& Value() {
        if (auto make = std::exchange(_make, nullptr)) _value = make();
        return _value;
    }

private:
    T _value{};
    std::function<T()> _make;
};

}  // namespace Vantor::Cubora
