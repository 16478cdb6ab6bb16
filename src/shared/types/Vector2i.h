/*
 * Provides the integer pair of x and z, with its arithmetic, distances, direction constants and
 * hash. The operators and lengths go through the Wrapping helpers, which compute in unsigned
 * numbers so that an overflow is defined, also in constant expressions. Vector3i builds on the
 * same helpers.
 */
#pragma once

#include <array>
#include <functional>
#include <string>

#include "shared/util/MathHelper.h"

namespace Vantor::Orbweave {

// A horizontal position. Arithmetic wraps around at 32 bits.
struct Vector2i {
    int32_t x = 0;
    int32_t z = 0;

    constexpr Vector2i() = default;
    constexpr Vector2i(int32_t x, int32_t z) : x(x), z(z) {}
    // Cuts the fractions off; Vector3i rounds.
    constexpr Vector2i(float x, float z) : x(MathHelper::Truncate(x)), z(MathHelper::Truncate(z)) {}

    static const Vector2i Zero, One, Forward, Back, Left, Right;
    static const Vector2i Undefined;
    static const std::array<Vector2i, 4> Directions;  // Forward, Back, Right, Left

    // The squared sum has to fit an int32_t: (3, 4) gives 25 and so 5.
    float magnitude() const { return std::sqrt(static_cast<float>(sqrMagnitude())); }
    // Only declared here, since the body needs Wrapping, which follows the struct.
    constexpr int32_t sqrMagnitude() const;
    static constexpr int32_t TaxicabDistance(Vector2i a, Vector2i b);

    constexpr int32_t GetHashCode() const {
        // Shifting as unsigned keeps a negative z well defined. Different positions may share a
        // code: (1, 0) and (5, 1) both give 1.
        return static_cast<int32_t>(static_cast<uint32_t>(x) ^ (static_cast<uint32_t>(z) << 2));
    }
    std::string ToString() const;

    friend constexpr bool operator==(Vector2i, Vector2i) = default;
};

// 32-bit arithmetic that wraps around.
namespace Wrapping {
constexpr int32_t Add(int32_t a, int32_t b) {
    // Signed overflow would be undefined; unsigned sums wrap, so INT32_MAX + 1 becomes INT32_MIN.
    return static_cast<int32_t>(uint32_t(a) + uint32_t(b));
}
constexpr int32_t Subtract(int32_t a, int32_t b) {
    return static_cast<int32_t>(uint32_t(a) - uint32_t(b));
}
constexpr int32_t Multiply(int32_t a, int32_t b) {
    return static_cast<int32_t>(uint32_t(a) * uint32_t(b));
}
constexpr int32_t Absolute(int32_t a) {
    // INT32_MIN has no positive counterpart and comes back unchanged, still negative.
    return a < 0 ? Subtract(0, a) : a;
}
}  // namespace Wrapping

constexpr Vector2i operator+(Vector2i a, Vector2i b) {
    return {Wrapping::Add(a.x, b.x), Wrapping::Add(a.z, b.z)};
}
constexpr Vector2i operator-(Vector2i a, Vector2i b) {
    return {Wrapping::Subtract(a.x, b.x), Wrapping::Subtract(a.z, b.z)};
}
constexpr Vector2i operator-(Vector2i a) {
    return Vector2i() - a;
}
constexpr Vector2i operator*(Vector2i a, int32_t b) {
    return {Wrapping::Multiply(a.x, b), Wrapping::Multiply(a.z, b)};
}
constexpr Vector2i& operator+=(Vector2i& a, Vector2i b) {
    return a = a + b;
}
constexpr Vector2i& operator-=(Vector2i& a, Vector2i b) {
    return a = a - b;
}

constexpr int32_t Vector2i::sqrMagnitude() const {
    return Wrapping::Add(Wrapping::Multiply(x, x), Wrapping::Multiply(z, z));
}
constexpr int32_t Vector2i::TaxicabDistance(Vector2i a, Vector2i b) {
    // From (1, 2) to (4, -2) the difference is (-3, 4) and the distance 7.
    Vector2i d = a - b;
    return Wrapping::Add(Wrapping::Absolute(d.x), Wrapping::Absolute(d.z));
}

// The constants are defined out here because the struct is still incomplete inside its own body.
inline constexpr Vector2i Vector2i::Zero{0, 0};
inline constexpr Vector2i Vector2i::One{1, 1};
inline constexpr Vector2i Vector2i::Forward{0, 1};
inline constexpr Vector2i Vector2i::Back{0, -1};
inline constexpr Vector2i Vector2i::Left{-1, 0};
inline constexpr Vector2i Vector2i::Right{1, 0};
// An ordinary value to the operators: adding One wraps it to INT32_MIN, so compare with it before
// calculating.
inline constexpr Vector2i Vector2i::Undefined{INT32_MAX, INT32_MAX};
// Has to follow the four constants it is built from.
inline constexpr std::array<Vector2i, 4> Vector2i::Directions{Forward, Back, Right, Left};

}  // namespace Vantor::Orbweave

template <>
struct std::hash<Vantor::Orbweave::Vector2i> {
    // Going through uint32_t keeps a negative code from being sign-extended in a 64-bit size_t.
    size_t operator()(Vantor::Orbweave::Vector2i v) const { return static_cast<uint32_t>(v.GetHashCode()); }
};
