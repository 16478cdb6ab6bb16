#pragma once
#include <algorithm>
#include <vector>

#include "engine/core/Engine.h"

namespace Vantor::Cubora {

// Lets each sender through so many times a second. Main thread.
class RateLimit {
public:
    explicit RateLimit(int most) : _most(most) {}
    bool Admits(int64_t sender) {
        const float now = Engine::Clock::RealNow();
        std::erase_if(_admitted, [&](const Admitted& each) { return now - each.At > 1; });
        if (std::ranges::count(_admitted, sender, &Admitted::Sender) >= _most) return false;
        _admitted.push_back({sender, now});
        return true;
    }

private:
    struct Admitted {
        int64_t Sender;
        float At;
    };
    const int _most;
    std::vector<Admitted> _admitted;  // in the last second
};

}  // namespace Vantor::Cubora
