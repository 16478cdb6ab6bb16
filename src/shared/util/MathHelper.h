#pragma once

#include <cmath>
#include <cstdint>

namespace Vantor::Orbweave {

// Numeric rules that come out the same on every device and on the servers.
class MathHelper {
public:
    // Beyond 32 bits these three give the nearest end; not-a-number gives 0.

    // To the nearest, halves to the even neighbour.
    static constexpr int32_t RoundToInt(float value) {
        // At this size a double has no room for fractions, so the sum is rounded.
        constexpr double NoFractions = 6755399441055744.0;
        double d = value;
        if (!(d > -2147483648.0 && d < 2147483647.0)) return Truncate(d);
        return static_cast<int32_t>((d + NoFractions) - NoFractions);
    }
    // Towards zero.
    static constexpr int32_t Truncate(double value) {
        if (value > -2147483648.0 && value < 2147483647.0) return static_cast<int32_t>(value);
        return value < 0 ? INT32_MIN : value > 0 ? INT32_MAX : 0;
    }
    static constexpr int32_t Floor(float value) {
        int32_t whole = Truncate(value);
        return static_cast<float>(whole) > value && whole != INT32_MIN ? whole - 1 : whole;
    }

    static int64_t Floor(double value) {
        double floor = std::floor(value);
        if (floor > -9223372036854775808.0 && floor < 9223372036854775808.0) return static_cast<int64_t>(floor);
        return floor < 0 ? INT64_MIN : floor > 0 ? INT64_MAX : 0;
    }

    // Result in 0 … m − 1 for positive m.
    static constexpr int32_t Mod(int32_t x, int32_t m) {
        int32_t rest = x % m;
        return rest < 0 ? rest + m : rest;
    }
    static float Mod(float x, int32_t m) {
        float rest = std::fmod(x, static_cast<float>(m));
        return rest < 0 ? rest + m : rest;
    }

    // Throws ArgumentError when min is above max.
    static float Clamp(float value, float min, float max);
    static float Sqrt(float value) { return std::sqrt(value); }
    static float Pow(float value, float power) { return static_cast<float>(std::pow(double{value}, double{power})); }
};

}  // namespace Vantor::Orbweave
