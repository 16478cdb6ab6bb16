#pragma once
#include <functional>
#include <utility>

namespace Vantor::Cubora {

// A value that is made when it is first asked for. One thread only.
template <class T>
class DeferredContainer {
public:
    DeferredContainer() = default;
    explicit DeferredContainer(std::function<T()> make) : _make(std::move(make)) {}

    T& Value() {
        if (auto make = std::exchange(_make, nullptr)) _value = make();
        return _value;
    }

private:
    T _value{};
    std::function<T()> _make;
};

}  // namespace Vantor::Cubora
