#pragma once
#include <atomic>

namespace Vantor::Cubora {

// The base of the game's thin layers over outside services. Each layer by itself has nothing behind it, as on a
// desktop: calls return at once, and answers still come. A port to a phone, or a test, derives from a layer and
// installs it.
template <class Layer>
class OutsideService {
public:
    virtual ~OutsideService() = default;

    // Any thread.
    static Layer& Get() {
        static Layer nothingBehind;
        Layer* installed = _installed.load(std::memory_order_acquire);
        return installed ? *installed : nothingBehind;
    }
    // Before the game starts; null after it has ended.
    static void Install(Layer* layer) { _installed.store(layer, std::memory_order_release); }
    static bool Exists() { return _installed.load(std::memory_order_acquire) != nullptr; }

private:
    static inline std::atomic<Layer*> _installed = nullptr;
};

}  // namespace Vantor::Cubora
