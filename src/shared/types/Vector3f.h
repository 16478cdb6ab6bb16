/*
 * A triple of floats with an exact comparison and a hash over the raw bits, so that it can be a
 * key in unordered containers.
 */
#pragma once

#include <cstdint>
#include <functional>
#include <string>

namespace Vantor::Orbweave {

// The float vector of stored and sent records.
struct Vector3f {
    // The equality operator does not use this; nearly equal vectors count as different.
    static constexpr float Tolerance = 1E-05f;

    float x = 0;
    float y = 0;
    float z = 0;

    constexpr Vector3f() = default;
    constexpr Vector3f(float x, float y, float z = 0) : x(x), y(y), z(z) {}

    static const Vector3f zero;

    int32_t GetHashCode() const;
    std::string ToString() const;

    // Exact; not-a-number equals itself.
    friend bool operator==(Vector3f a, Vector3f b);
};

inline constexpr Vector3f Vector3f::zero{0, 0, 0};

}  // namespace Vantor::Orbweave

template <>
struct std::hash<Vantor::Orbweave::Vector3f> {
    size_t operator()(Vantor::Orbweave::Vector3f v) const { return static_cast<uint32_t>(v.GetHashCode()); }
};
