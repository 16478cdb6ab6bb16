/*
 * Provides the integer block vector with its arithmetic, lengths, hash and tables of neighbour
 * offsets. Integer operations wrap through the helpers of Vector2i.h, while scaling by a float
 * goes through the rounding constructor. A Vector2i can be added or subtracted directly and leaves
 * the height alone. The direction tables are built at compile time from the named constants, so
 * their order of definition matters.
 */
#pragma once

#include "shared/types/Vector2i.h"

namespace Vantor::Orbweave {

// A block position or an offset; y is the height. Arithmetic wraps around at 32 bits.
struct Vector3i {
    int32_t x = 0;
    int32_t y = 0;
    int32_t z = 0;

    constexpr Vector3i() = default;
    constexpr Vector3i(int32_t x, int32_t y, int32_t z) : x(x), y(y), z(z) {}
    // Two numbers are x and z, not x and y; the height stays 0.
    constexpr Vector3i(int32_t x, int32_t z) : x(x), z(z) {}
    // Rounds to the nearest, halves to even.
    constexpr Vector3i(float x, float y, float z)
        : x(MathHelper::RoundToInt(x)), y(MathHelper::RoundToInt(y)), z(MathHelper::RoundToInt(z)) {}

    static const Vector3i Zero, One, Forward, Back, Up, Down, Left, Right;
    static const Vector3i ForwardLeft, ForwardRight, BackLeft, BackRight;
    static const Vector3i Undefined;  // the marker for no position

    static const std::array<Vector3i, 0> EmptyArray;
    static const std::array<Vector3i, 8> Directions8xz;  // clockwise seen from above, from Forward
    static const std::array<Vector3i, 8> Directions8xzCircle10;
    static const std::array<Vector3i, 6> Directions6;    // Right, Left, Forward, Back, Up, Down
    static const std::array<Vector3i, 4> Directions4;    // Right, Left, Forward, Back
    static const std::array<Vector3i, 26> Directions27;  // all neighbours, without the block itself

    static float SqrDistance(Vector3i a, Vector3i b);
    static float Distance(Vector3i a, Vector3i b) { return std::sqrt(SqrDistance(a, b)); }

    // As with sqrMagnitude, the squared sum has to fit an int32_t; Distance squares in floats
    // instead.
    float magnitude() const { return std::sqrt(static_cast<float>(sqrMagnitude())); }
    constexpr int32_t sqrMagnitude() const {
        using namespace Wrapping;
        // (1, 2, 3) gives 1 + 4 + 9 = 14.
        return Add(Add(Multiply(x, x), Multiply(y, y)), Multiply(z, z));
    }
    constexpr int32_t manhattan() const {
        using namespace Wrapping;
        // (-1, 2, -3) gives 1 + 2 + 3 = 6.
        return Add(Add(Absolute(x), Absolute(y)), Absolute(z));
    }

    constexpr int32_t GetHashCode() const {
        // The product binds tighter than ^, so x is multiplied before y is mixed in. For (1, 2,
        // 3): 397 ^ 2 = 399, times 397 is 158403, ^ 3 gives 158400.
        return static_cast<int32_t>(((uint32_t(x) * 397 ^ uint32_t(y)) * 397) ^ uint32_t(z));
    }
    std::string ToString() const;

    friend constexpr bool operator==(Vector3i, Vector3i) = default;
};

constexpr Vector3i operator+(Vector3i a, Vector3i b) {
    return {Wrapping::Add(a.x, b.x), Wrapping::Add(a.y, b.y), Wrapping::Add(a.z, b.z)};
}
constexpr Vector3i operator-(Vector3i a, Vector3i b) {
    return {Wrapping::Subtract(a.x, b.x), Wrapping::Subtract(a.y, b.y), Wrapping::Subtract(a.z, b.z)};
}
constexpr Vector3i operator+(Vector3i a, Vector2i b) {
    // The two-number constructor sets y to 0, so the height of a is kept.
    return a + Vector3i(b.x, b.z);
}
constexpr Vector3i operator-(Vector3i a, Vector2i b) {
    return a - Vector3i(b.x, b.z);
}
constexpr Vector3i operator-(Vector3i a) {
    return Vector3i() - a;
}
constexpr Vector3i operator*(Vector3i a, int32_t b) {
    return {Wrapping::Multiply(a.x, b), Wrapping::Multiply(a.y, b), Wrapping::Multiply(a.z, b)};
}
inline Vector3i operator*(Vector3i a, float b) {
    // Three floats pick the rounding constructor: (1, 3, 5) * 0.5f is 0.5, 1.5, 2.5 and becomes
    // (0, 2, 2).
    return {static_cast<float>(a.x) * b, static_cast<float>(a.y) * b, static_cast<float>(a.z) * b};
}
inline Vector3i operator/(Vector3i a, float b) {
    // Multiplies by the reciprocal and rounds as above, so 10 / 4 becomes 2.5 and then 2. b must
    // not be 0, which would make the reciprocal infinite.
    return a * (1 / b);
}
constexpr Vector3i& operator+=(Vector3i& a, Vector3i b) {
    return a = a + b;
}
constexpr Vector3i& operator-=(Vector3i& a, Vector3i b) {
    return a = a - b;
}

inline float Vector3i::SqrDistance(Vector3i a, Vector3i b) {
    // The difference is taken in whole numbers, exact even far from the origin, and only then
    // squared as floats: 50000 blocks apart gives about 2.5E9, which an int32_t could not hold.
    Vector3i d = a - b;
    float x = static_cast<float>(d.x), y = static_cast<float>(d.y), z = static_cast<float>(d.z);
    return x * x + y * y + z * z;
}

inline constexpr Vector3i Vector3i::Zero{0, 0, 0};
inline constexpr Vector3i Vector3i::One{1, 1, 1};
inline constexpr Vector3i Vector3i::Forward{0, 0, 1};
inline constexpr Vector3i Vector3i::Back{0, 0, -1};
inline constexpr Vector3i Vector3i::Up{0, 1, 0};
inline constexpr Vector3i Vector3i::Down{0, -1, 0};
inline constexpr Vector3i Vector3i::Left{-1, 0, 0};
inline constexpr Vector3i Vector3i::Right{1, 0, 0};
inline constexpr Vector3i Vector3i::ForwardLeft{-1, 0, 1};
inline constexpr Vector3i Vector3i::ForwardRight{1, 0, 1};
inline constexpr Vector3i Vector3i::BackLeft{-1, 0, -1};
inline constexpr Vector3i Vector3i::BackRight{1, 0, -1};
inline constexpr Vector3i Vector3i::Undefined{INT32_MAX, INT32_MAX, INT32_MAX};

inline constexpr std::array<Vector3i, 0> Vector3i::EmptyArray{};
// The opposite of entry i is entry (i + 4) % 8.
inline constexpr std::array<Vector3i, 8> Vector3i::Directions8xz{Forward, ForwardRight, Right, BackRight,
                                                                 Back,    BackLeft,     Left,  ForwardLeft};
// A diagonal step is about 1.41 long, so 7 of them reach about 9.9, close to the 10 of the
// straight ones.
inline constexpr std::array<Vector3i, 8> Vector3i::Directions8xzCircle10{
    Forward * 10, ForwardRight * 7, Right * 10, BackRight * 7, Back * 10, BackLeft * 7, Left * 10, ForwardLeft * 7};
// Opposites stand side by side, so index ^ 1 turns a direction around; the first four match
// Directions4.
inline constexpr std::array<Vector3i, 6> Vector3i::Directions6{Right, Left, Forward, Back, Up, Down};
inline constexpr std::array<Vector3i, 4> Vector3i::Directions4{Right, Left, Forward, Back};
// Entries 0 to 7 are the level ring, 8 is Up and 9 to 16 the ring above, 17 is Down and 18 to 25
// the ring below: 8 + 2 * 9 = 26.
inline constexpr std::array<Vector3i, 26> Vector3i::Directions27 = [] {
    std::array<Vector3i, 26> all;
    size_t next = 0;
    for (Vector3i d : Directions8xz) all[next++] = d;
    for (Vector3i level : {Up, Down}) {
        all[next++] = level;
        for (Vector3i d : Directions8xz) all[next++] = level + d;
    }
    return all;
}();

}  // namespace Vantor::Orbweave

template <>
struct std::hash<Vantor::Orbweave::Vector3i> {
    // Widened without its sign, as for Vector2i.
    size_t operator()(Vantor::Orbweave::Vector3i v) const { return static_cast<uint32_t>(v.GetHashCode()); }
};
