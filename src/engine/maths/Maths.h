#pragma once
#include <cstdint>

// The engine's maths. Left-handed: +x east, +y up, +z north. Angles in degrees; yaw 90 looks east, positive pitch
// looks down.
namespace Engine {

constexpr float Pi = 3.14159265f;
constexpr float DegreesToRadians = Pi / 180.0f;
constexpr float RadiansToDegrees = 180.0f / Pi;

// Equal but for rounding errors.
bool Approximately(float a, float b);
// Tests the lower bound first, so it wins when the bounds cross.
template <class T>
constexpr T Clamp(T value, T low, T high) {
    return value < low ? low : value > high ? high : value;
}
constexpr float Clamp01(float value) {
    return Clamp(value, 0.0f, 1.0f);
}
constexpr float Lerp(float a, float b, float factor) {
    return a + (b - a) * Clamp01(factor);
}
// Towards `target` by at most `step`, never past it.
float MoveTowards(float value, float target, float step);
// Towards `target` like a critically damped spring; the caller keeps `velocity` between calls.
float SmoothDamp(float value, float target, float& velocity, float smoothTime, float seconds, float maxSpeed = 1e30f);
// The shortest turn from one heading to another, in -180 to 180.
float DeltaAngle(float from, float to);
float Repeat(float value, float length);
// To the nearest whole number, halves to the even one.
int RoundToInt(float value);

struct Vector2 {
    float x = 0, y = 0;
    constexpr Vector2() = default;
    constexpr Vector2(float x, float y) : x(x), y(y) {}
    constexpr Vector2 operator+(Vector2 o) const { return {x + o.x, y + o.y}; }
    constexpr Vector2 operator-(Vector2 o) const { return {x - o.x, y - o.y}; }
    constexpr Vector2 operator-() const { return {-x, -y}; }
    constexpr Vector2 operator*(float f) const { return {x * f, y * f}; }
    constexpr Vector2 operator*(Vector2 o) const { return {x * o.x, y * o.y}; }
    constexpr Vector2 operator/(float f) const { return {x / f, y / f}; }
    constexpr Vector2& operator+=(Vector2 o) { return *this = *this + o; }
    constexpr Vector2& operator-=(Vector2 o) { return *this = *this - o; }
    constexpr Vector2& operator*=(float f) { return *this = *this * f; }
    // Equal up to a squared distance of 1e-10, like all vectors here.
    constexpr bool operator==(Vector2 o) const { return (*this - o).SqrLength() < 1e-10f; }
    constexpr float SqrLength() const { return x * x + y * y; }
    float Length() const;
    Vector2 Normalised() const;
    static const Vector2 Zero, One, Up, Right;
};
constexpr Vector2 Vector2::Zero{0, 0}, Vector2::One{1, 1}, Vector2::Up{0, 1}, Vector2::Right{1, 0};

struct Vector3 {
    float x = 0, y = 0, z = 0;
    constexpr Vector3() = default;
    constexpr Vector3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
    constexpr explicit Vector3(Vector2 v, float z = 0) : x(v.x), y(v.y), z(z) {}
    constexpr Vector2 XY() const { return {x, y}; }
    constexpr Vector3 operator+(Vector3 o) const { return {x + o.x, y + o.y, z + o.z}; }
    constexpr Vector3 operator-(Vector3 o) const { return {x - o.x, y - o.y, z - o.z}; }
    constexpr Vector3 operator-() const { return {-x, -y, -z}; }
    constexpr Vector3 operator*(float f) const { return {x * f, y * f, z * f}; }
    constexpr Vector3 operator*(Vector3 o) const { return {x * o.x, y * o.y, z * o.z}; }
    constexpr Vector3 operator/(float f) const { return {x / f, y / f, z / f}; }
    constexpr Vector3& operator+=(Vector3 o) { return *this = *this + o; }
    constexpr Vector3& operator-=(Vector3 o) { return *this = *this - o; }
    constexpr Vector3& operator*=(float f) { return *this = *this * f; }
    constexpr bool operator==(Vector3 o) const { return (*this - o).SqrLength() < 1e-10f; }
    constexpr float& operator[](int i) { return i == 0 ? x : i == 1 ? y : z; }
    constexpr float operator[](int i) const { return i == 0 ? x : i == 1 ? y : z; }
    constexpr float SqrLength() const { return x * x + y * y + z * z; }
    float Length() const;
    // The zero vector stays zero.
    Vector3 Normalised() const;
    static const Vector3 Zero, One, Up, Down, Right, Left, Forward, Back;
};
constexpr Vector3 Vector3::Zero{0, 0, 0}, Vector3::One{1, 1, 1}, Vector3::Up{0, 1, 0}, Vector3::Down{0, -1, 0},
    Vector3::Right{1, 0, 0}, Vector3::Left{-1, 0, 0}, Vector3::Forward{0, 0, 1}, Vector3::Back{0, 0, -1};

struct Vector4 {
    float x = 0, y = 0, z = 0, w = 0;
    constexpr bool operator==(const Vector4&) const = default;
};

constexpr float Dot(Vector2 a, Vector2 b) {
    return a.x * b.x + a.y * b.y;
}
constexpr float Dot(Vector3 a, Vector3 b) {
    return a.x * b.x + a.y * b.y + a.z * b.z;
}
constexpr Vector3 Cross(Vector3 a, Vector3 b) {
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}
inline float Distance(Vector3 a, Vector3 b) {
    return (a - b).Length();
}
inline float Distance(Vector2 a, Vector2 b) {
    return (a - b).Length();
}
constexpr Vector2 Lerp(Vector2 a, Vector2 b, float factor) {
    return a + (b - a) * Clamp01(factor);
}
constexpr Vector3 Lerp(Vector3 a, Vector3 b, float factor) {
    return a + (b - a) * Clamp01(factor);
}
constexpr Vector3 Min(Vector3 a, Vector3 b) {
    return {a.x < b.x ? a.x : b.x, a.y < b.y ? a.y : b.y, a.z < b.z ? a.z : b.z};
}
constexpr Vector3 Max(Vector3 a, Vector3 b) {
    return {a.x > b.x ? a.x : b.x, a.y > b.y ? a.y : b.y, a.z > b.z ? a.z : b.z};
}
Vector2 MoveTowards(Vector2 value, Vector2 target, float step);  // spare
Vector3 MoveTowards(Vector3 value, Vector3 target, float step);
Vector3 SmoothDamp(Vector3 value, Vector3 target, Vector3& velocity, float smoothTime, float seconds);
// Between two directions, 0 to 180.
float Angle(Vector3 a, Vector3 b);
// From a to b about `axis`; about the up axis a turn to the right is positive.
float SignedAngle(Vector3 a, Vector3 b, Vector3 axis);

// A rotation. `Quat{}` is all zero, which no rotation is; `Quat::Identity` turns nothing.
struct Quat {
    float x = 0, y = 0, z = 0, w = 0;
    constexpr bool operator==(const Quat&) const = default;
    // `a * b` turns by b first, then by a.
    Quat operator*(Quat o) const;
    Vector3 operator*(Vector3 v) const;
    Quat Inverse() const;
    Quat Normalised() const;
    // Each angle in [0, 360); the pitch in 0-90 or 270-360.
    Vector3 EulerAngles() const;
    // Turns about z first, then x, then y.
    static Quat Euler(float x, float y, float z);
    static Quat Euler(Vector3 degrees) { return Euler(degrees.x, degrees.y, degrees.z); }
    static Quat AngleAxis(float degrees, Vector3 axis);
    static Quat LookRotation(Vector3 forward, Vector3 up = Vector3::Up);
    static const Quat Identity;
};
constexpr Quat Quat::Identity{0, 0, 0, 1};

float Angle(Quat a, Quat b);
Quat Lerp(Quat a, Quat b, float factor);
Quat LerpUnclamped(Quat a, Quat b, float factor);
Quat Slerp(Quat a, Quat b, float factor);
Quat RotateTowards(Quat from, Quat to, float maxDegrees);

// Column-major, as the graphics interface takes it.
struct Matrix4 {
    float m[16] = {1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};
    Matrix4 operator*(const Matrix4& o) const;
    // A point, moved by the translation too.
    Vector3 Point(Vector3 p) const;
    Vector3 Direction(Vector3 d) const;
    Matrix4 Inverse() const;
    static Matrix4 Pose(Vector3 position, Quat rotation, Vector3 scale);
    // Left-handed: looks along +z, depth -1 to 1.
    static Matrix4 Perspective(float verticalDegrees, float aspect, float near, float far);
    static Matrix4 Orthographic(float left, float right, float bottom, float top, float near, float far);
};

struct Color32;
struct Color {
    float r = 0, g = 0, b = 0, a = 0;
    constexpr Color() = default;
    constexpr Color(float r, float g, float b, float a = 1) : r(r), g(g), b(b), a(a) {}
    Color(Color32 c);
    constexpr bool operator==(const Color&) const = default;
    constexpr Color operator+(Color o) const { return {r + o.r, g + o.g, b + o.b, a + o.a}; }
    constexpr Color operator-(Color o) const { return {r - o.r, g - o.g, b - o.b, a - o.a}; }
    constexpr Color operator*(Color o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
    constexpr Color operator*(float f) const { return {r * f, g * f, b * f, a * f}; }
    static const Color White, Black, Clear, Red, Green, Blue, Yellow, Grey;
};
constexpr Color Color::White{1, 1, 1}, Color::Black{0, 0, 0}, Color::Clear{0, 0, 0, 0}, Color::Red{1, 0, 0},
    Color::Green{0, 1, 0}, Color::Blue{0, 0, 1}, Color::Yellow{1, 0.92156863f, 0.015686275f},
    Color::Grey{0.5f, 0.5f, 0.5f};
constexpr Color Lerp(Color a, Color b, float factor) {
    return a + (b - a) * Clamp01(factor);
}

struct Color32 {
    uint8_t r = 0, g = 0, b = 0, a = 0;
    constexpr Color32() = default;
    constexpr Color32(uint8_t r, uint8_t g, uint8_t b, uint8_t a = 255) : r(r), g(g), b(b), a(a) {}
    Color32(Color c);
    constexpr bool operator==(const Color32&) const = default;
};

// A rectangle from its lower left corner.
struct Rect {
    float x = 0, y = 0, width = 0, height = 0;
    constexpr bool operator==(const Rect&) const = default;
    constexpr float XMax() const { return x + width; }
    constexpr float YMax() const { return y + height; }
    constexpr Vector2 Centre() const { return {x + width / 2, y + height / 2}; }
    constexpr Vector2 Size() const { return {width, height}; }
    constexpr bool Contains(Vector2 p) const { return p.x >= x && p.y >= y && p.x < XMax() && p.y < YMax(); }
    constexpr bool Overlaps(const Rect& o) const {
        return o.XMax() > x && o.x < XMax() && o.YMax() > y && o.y < YMax();
    }
};

struct Ray {
    Vector3 origin;
    Vector3 direction = Vector3::Forward;
    Ray() = default;
    Ray(Vector3 origin, Vector3 direction) : origin(origin), direction(direction.Normalised()) {}
    Vector3 Point(float distance) const { return origin + direction * distance; }
};

// An axis-aligned box. What touches it overlaps it and is inside.
struct Box {
    Vector3 centre, extents;
    constexpr Box() = default;
    // From its centre and half its size.
    constexpr Box(Vector3 centre, Vector3 extents) : centre(centre), extents(extents) {}
    static constexpr Box FromMinMax(Vector3 min, Vector3 max) { return {(min + max) * 0.5f, (max - min) * 0.5f}; }
    constexpr bool operator==(const Box&) const = default;
    constexpr Vector3 Min() const { return centre - extents; }
    constexpr Vector3 Max() const { return centre + extents; }
    constexpr Vector3 Size() const { return extents * 2; }
    bool Contains(Vector3 point) const;
    bool Overlaps(const Box& other) const;
    // The distance at which the ray enters; 0 from inside.
    bool Hit(const Ray& ray, float& distance) const;
    void Include(Vector3 point);
    void Include(const Box& other);  // spare
};

struct Plane {
    Vector3 normal = Vector3::Up;
    float distance = 0;  // of the origin, along the normal
    Plane() = default;
    Plane(Vector3 normal, Vector3 point) : normal(normal.Normalised()), distance(-Dot(this->normal, point)) {}
    float Side(Vector3 point) const { return Dot(normal, point) + distance; }
    bool Hit(const Ray& ray, float& distance) const;
};

// Draws from one generator per thread, apart from the game's own.
namespace Random {
void Seed(uint64_t seed);
int Range(int min, int max);        // max left out
float Range(float min, float max);  // both ends possible
inline float Value() {
    return Range(0.0f, 1.0f);
}
Vector3 OnUnitSphere();
Vector2 InUnitCircle();
}  // namespace Random

}  // namespace Engine
