#pragma once
#include <cstdint>

namespace Vantor::NativePlugin::Terrain {

constexpr uint64_t Scramble(uint64_t value) {
    value = (value ^ value >> 30) * 0xBF58476D1CE4E5B9ull;
    value = (value ^ value >> 27) * 0x94D049BB133111EBull;
    return value ^ value >> 31;
}

/// The random numbers of one place in the world: they depend on nothing else.
class Dice {
public:
    constexpr Dice(uint64_t seed, uint32_t purpose, int x, int z)
        : _state(Scramble(Scramble(seed + purpose * 0x9E3779B97F4A7C15ull) ^
                          (uint64_t(uint32_t(x)) << 32 | uint32_t(z)))) {}

    constexpr uint32_t Next() {
        _state += 0x9E3779B97F4A7C15ull;
        return uint32_t(Scramble(_state) >> 32);
    }
    /// 0 to count - 1.
    constexpr int Below(int count) { return int(uint64_t(Next()) * uint32_t(count) >> 32); }
    /// Both ends included.
    constexpr int Between(int low, int high) { return low + Below(high - low + 1); }
    constexpr float Unit() { return float(Next() >> 8) * (1.0f / 16777216); }
    constexpr bool Chance(float probability) { return Unit() < probability; }

private:
    uint64_t _state;
};

}  // namespace Vantor::NativePlugin::Terrain
