#pragma once

#include <cstdint>
#include <optional>

namespace Vantor::Cubora {

// For creatures that water hurts: at once, and then at intervals for as long as they are wet.
class WetSpell {
public:
    static constexpr float Damage = 1;

    // Each tick.
    bool Stings(bool isWet, int64_t tick) {
        _start = isWet ? std::optional(_start.value_or(tick)) : std::nullopt;
        return _start && (tick - *_start) % Interval == 0;
    }

private:
    static constexpr int Interval = 10;

    std::optional<int64_t> _start;
};

}  // namespace Vantor::Cubora
