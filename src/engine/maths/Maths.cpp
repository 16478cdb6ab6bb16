/*
 * Does the engine's arithmetic on numbers, vectors, rotations, matrices, colours, boxes and
 * planes, and draws its random numbers. Angles are degrees for the caller and radians only inside.
 * Matrices are stored column by column, so row r of column c is m[c * 4 + r], and products of
 * matrices or rotations apply the right one first. Rotations are expected to have length 1, and
 * the functions that blend them normalise the result and take the shorter way round. Nothing is
 * remembered between calls but each thread's random generator; SmoothDamp leaves its velocity with
 * the caller.
 */
#include "engine/maths/Maths.h"

#include <cfenv>
#include <random>

namespace Engine {

// The tolerance grows with the values: about 0.001 at 1000. Next to 0 it shrinks to almost
// nothing, so even 1e-30 isn't approximately 0.
bool Approximately(float a, float b) {
    return std::fabs(a - b) < std::max(1e-6f * std::max(std::fabs(a), std::fabs(b)), 8 * 1.401298e-45f);
}

// Within one step it returns the target itself, so it doesn't swing around it: from 2 to 10 by 3
// goes 5, 8, 10.
float MoveTowards(float value, float target, float step) {
    return std::fabs(target - value) <= step ? target : value + std::copysign(step, target - value);
}

// A critically damped spring. The caller keeps the velocity from call to call and must not share
// it between two values.
float SmoothDamp(float value, float target, float& velocity, float smoothTime, float seconds, float maxSpeed) {
    if (seconds <= 0) return value;
    smoothTime = std::max(0.0001f, smoothTime);
    float omega = 2 / smoothTime, x = omega * seconds;
    // Approximates exp(-x) and stays between 0 and 1 for x from 0 up: x = 1 gives 0.3683 instead
    // of 0.3679.
    float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
    float reach = maxSpeed * smoothTime;
    // A far target is replaced by a nearer goal to limit the speed: from 0 to 100 with a reach of
    // 10, the goal is 10.
    float change = Clamp(value - target, -reach, reach), goal = value - change;
    float temp = (velocity + omega * change) * seconds;
    velocity = (velocity - omega * temp) * decay;
    float result = goal + (change + temp) * decay;
    // Having passed the real target, it stops there instead of swinging back.
    if ((target - value > 0) == (result > target)) {
        result = target;
        velocity = 0;
    }
    return result;
}

// Unlike fmod it wraps negative values upwards: -30 in 360 gives 330. A tiny negative value can
// round to the full length, which must count as 0.
float Repeat(float value, float length) {
    float rest = value - std::floor(value / length) * length;
    return rest >= length ? 0 : std::max(rest, 0.0f);
}

// The shorter way, above -180 and up to 180: from 350 to 10 is 20, from 10 to 350 is -20.
float DeltaAngle(float from, float to) {
    float delta = Repeat(to - from, 360);
    return delta > 180 ? delta - 360 : delta;
}

// The limits are the largest floats that fit an int; converting a larger one is undefined. By
// default halves go to the even neighbour: 2.5 gives 2, 3.5 gives 4.
int RoundToInt(float value) {
    return static_cast<int>(std::nearbyint(Clamp(value, -2147483520.0f, 2147483520.0f)));
}

float Vector2::Length() const {
    return std::sqrt(SqrLength());
}
float Vector3::Length() const {
    return std::sqrt(SqrLength());
}

// Too short a vector has no usable direction and gives zero, which callers can test for.
Vector2 Vector2::Normalised() const {
    float length = Length();
    return length > 1e-5f ? *this / length : Vector2{};
}

Vector3 Vector3::Normalised() const {
    float length = Length();
    return length > 1e-5f ? *this / length : Vector3{};
}

Vector2 MoveTowards(Vector2 value, Vector2 target, float step) {
    return MoveTowards(Vector3(value), Vector3(target), step).XY();
}

Vector3 MoveTowards(Vector3 value, Vector3 target, float step) {
    Vector3 way = target - value;
    float length = way.Length();
    // A negative step moves away from the target. The test for 0 keeps that from dividing by zero
    // when both are the same point.
    return length <= step || length == 0 ? target : value + way * (step / length);
}

// Each axis is damped by itself and stops at its own target.
Vector3 SmoothDamp(Vector3 value, Vector3 target, Vector3& velocity, float smoothTime, float seconds) {
    return {SmoothDamp(value.x, target.x, velocity.x, smoothTime, seconds),
            SmoothDamp(value.y, target.y, velocity.y, smoothTime, seconds),
            SmoothDamp(value.z, target.z, velocity.z, smoothTime, seconds)};
}

float Angle(Vector3 a, Vector3 b) {
    float lengths = std::sqrt(a.SqrLength() * b.SqrLength());
    // Rounding can push the cosine just past 1, where acos gives no number, hence the clamp.
    return lengths < 1e-15f ? 0 : std::acos(Clamp(Dot(a, b) / lengths, -1.0f, 1.0f)) * RadiansToDegrees;
}

// The sign says on which side of the axis the cross product lies: from +z to +x around +y is 90,
// the other way -90.
float SignedAngle(Vector3 a, Vector3 b, Vector3 axis) {
    float angle = Angle(a, b);
    return Dot(axis, Cross(a, b)) < 0 ? -angle : angle;
}

Quat Quat::operator*(Quat o) const {
    return {w * o.x + x * o.w + y * o.z - z * o.y, w * o.y + y * o.w + z * o.x - x * o.z,
            w * o.z + z * o.w + x * o.y - y * o.x, w * o.w - x * o.x - y * o.y - z * o.z};
}

// The same as q * v * inverse(q) with fewer multiplications, but only for a rotation of length 1.
Vector3 Quat::operator*(Vector3 v) const {
    Vector3 u{x, y, z}, t = Cross(u, v) * 2;
    return v + t * w + Cross(u, t);
}

// This is the inverse only at length 1; otherwise the squared length would have to be divided out.
Quat Quat::Inverse() const {
    return {-x, -y, -z, w};
}

Quat Quat::Normalised() const {
    float length = std::sqrt(x * x + y * y + z * z + w * w);
    return length > 1e-12f ? Quat{x / length, y / length, z / length, w / length} : Identity;
}

// Undoes Euler: the angles come back in degrees from 0 to below 360, so a pitch of -90 reads 270.
Vector3 Quat::EulerAngles() const {
    // From the matrix of y * x * z: the third column is where +z goes, the second row tells the roll.
    float sinPitch = Clamp(2 * (w * x - y * z), -1.0f, 1.0f);
    Vector3 angles;
    if (std::fabs(sinPitch) > 0.99999f) {  // looking straight up or down: the roll is told as yaw
        angles = {sinPitch > 0 ? Pi / 2 : -Pi / 2, std::atan2(2 * (w * y - x * z), 1 - 2 * (y * y + z * z)), 0};
    } else {
        angles = {std::asin(sinPitch), std::atan2(2 * (x * z + w * y), 1 - 2 * (x * x + y * y)),
                  std::atan2(2 * (x * y + w * z), 1 - 2 * (x * x + z * z))};
    }
    angles = angles * RadiansToDegrees;
    for (int i = 0; i < 3; i++) {
        // Rounding noise just below 0 would otherwise read as nearly 360.
        angles[i] = std::fabs(angles[i]) < 1e-4f ? 0 : Repeat(angles[i], 360);
    }
    return angles;
}

Quat Quat::AngleAxis(float degrees, Vector3 axis) {
    // Half the angle, because rotating a vector applies the quaternion on both sides.
    float half = degrees * DegreesToRadians / 2;
    Vector3 n = axis.Normalised() * std::sin(half);
    return {n.x, n.y, n.z, std::cos(half)};
}

// Rolls around z first, then pitches around x, then yaws around y. EulerAngles relies on this
// order.
Quat Quat::Euler(float x, float y, float z) {
    return AngleAxis(y, Vector3::Up) * AngleAxis(x, Vector3::Right) * AngleAxis(z, Vector3::Forward);
}

// The axes must be perpendicular and of length 1. Each branch divides by a component known to be
// large: a half turn around y has trace -1, so dividing by w would fail, and the third branch
// finds y = 1.
static Quat FromAxes(Vector3 r, Vector3 u, Vector3 f) {
    float trace = r.x + u.y + f.z;
    if (trace > 0) {
        float s = std::sqrt(trace + 1) * 2;
        return {(u.z - f.y) / s, (f.x - r.z) / s, (r.y - u.x) / s, s / 4};
    }
    if (r.x > u.y && r.x > f.z) {
        float s = std::sqrt(1 + r.x - u.y - f.z) * 2;
        return {s / 4, (u.x + r.y) / s, (f.x + r.z) / s, (u.z - f.y) / s};
    }
    if (u.y > f.z) {
        float s = std::sqrt(1 + u.y - r.x - f.z) * 2;
        return {(u.x + r.y) / s, s / 4, (f.y + u.z) / s, (f.x - r.z) / s};
    }
    float s = std::sqrt(1 + f.z - r.x - u.y) * 2;
    return {(f.x + r.z) / s, (f.y + u.z) / s, s / 4, (r.y - u.x) / s};
}

Quat Quat::LookRotation(Vector3 forward, Vector3 up) {
    Vector3 f = forward.Normalised();
    if (f.SqrLength() == 0) return Identity;
    Vector3 r = Cross(up, f);
    // Looking along up leaves no side direction, so another axis helps out. Straight up and
    // straight down both keep +x to the right.
    if (r.SqrLength() < 1e-10f)
        r = Cross(std::fabs(f.y) > 0.5f ? Vector3::Forward : Vector3::Up, f) * (f.y > 0.5f ? -1.0f : 1.0f);
    r = r.Normalised();
    // The up axis is rebuilt from the other two, so the given one may lean and serves as a hint
    // only.
    return FromAxes(r, Cross(f, r), f).Normalised();
}

static float Dot(Quat a, Quat b) {
    return a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w;
}
static Quat Mix(Quat a, float fa, Quat b, float fb) {
    // A weighted sum of two rotations is shorter than 1 unless they agree, so it is stretched
    // again.
    return Quat{a.x * fa + b.x * fb, a.y * fa + b.y * fb, a.z * fa + b.z * fb, a.w * fa + b.w * fb}.Normalised();
}

float Angle(Quat a, Quat b) {
    float dot = std::min(std::fabs(Dot(a, b)), 1.0f);
    return dot > 0.999999f ? 0 : 2 * std::acos(dot) * RadiansToDegrees;
}

Quat LerpUnclamped(Quat a, Quat b, float factor) {
    return Mix(a, 1 - factor, b, Dot(a, b) < 0 ? -factor : factor);
}
Quat Lerp(Quat a, Quat b, float factor) {
    return LerpUnclamped(a, b, Clamp01(factor));
}

static Quat SlerpUnclamped(Quat a, Quat b, float factor) {
    float dot = Dot(a, b), sign = dot < 0 ? -1.0f : 1.0f;
    dot *= sign;
    // So close together the sine nears 0 and the division loses its accuracy; the straight mix
    // hardly differs.
    if (dot > 0.9995f) return LerpUnclamped(a, b, factor);
    float angle = std::acos(dot), sine = std::sin(angle);
    return Mix(a, std::sin((1 - factor) * angle) / sine, b, sign * std::sin(factor * angle) / sine);
}

Quat Slerp(Quat a, Quat b, float factor) {
    return SlerpUnclamped(a, b, Clamp01(factor));
}

Quat RotateTowards(Quat from, Quat to, float maxDegrees) {
    float angle = Angle(from, to);
    // Unclamped, so that a negative limit turns away from the target. With 90 degrees to go and a
    // limit of 30 the factor is 1/3.
    return angle <= maxDegrees || angle == 0 ? to : SlerpUnclamped(from, to, maxDegrees / angle);
}

Matrix4 Matrix4::operator*(const Matrix4& o) const {
    Matrix4 result;
    for (int column = 0; column < 4; column++) {
        for (int row = 0; row < 4; row++) {
            float sum = 0;
            for (int i = 0; i < 4; i++) sum += m[i * 4 + row] * o.m[column * 4 + i];
            result.m[column * 4 + row] = sum;
        }
    }
    return result;
}

// Leaves out the translation, as a direction has no place. Point adds it but doesn't divide by w,
// so neither suits a perspective matrix.
Vector3 Matrix4::Direction(Vector3 d) const {
    return {m[0] * d.x + m[4] * d.y + m[8] * d.z, m[1] * d.x + m[5] * d.y + m[9] * d.z,
            m[2] * d.x + m[6] * d.y + m[10] * d.z};
}

Vector3 Matrix4::Point(Vector3 p) const {
    return Direction(p) + Vector3{m[12], m[13], m[14]};
}

Matrix4 Matrix4::Inverse() const {
    // Gauss-Jordan with row pivoting; a matrix that cannot be inverted gives the identity.
    double a[4][8];
    for (int r = 0; r < 4; r++) {
        for (int c = 0; c < 4; c++) {
            // The left half takes the matrix and the right half the identity. The steps that turn
            // the left into the identity turn the right into the inverse.
            a[r][c] = m[c * 4 + r];
            a[r][c + 4] = r == c;
        }
    }
    for (int c = 0; c < 4; c++) {
        int pivot = c;
        for (int r = c + 1; r < 4; r++) {
            // Dividing by the column's largest value keeps rounding errors small and avoids a 0
            // while another row has something to offer.
            if (std::fabs(a[r][c]) > std::fabs(a[pivot][c])) pivot = r;
        }
        if (a[pivot][c] == 0) return {};
        std::swap(a[c], a[pivot]);
        double scale = 1 / a[c][c];
        for (double& value : a[c]) value *= scale;
        for (int r = 0; r < 4; r++) {
            if (r == c) continue;
            double factor = a[r][c];
            for (int i = 0; i < 8; i++) a[r][i] -= factor * a[c][i];
        }
    }
    Matrix4 result;
    for (int r = 0; r < 4; r++) {
        for (int c = 0; c < 4; c++) result.m[c * 4 + r] = static_cast<float>(a[r][c + 4]);
    }
    return result;
}

// Scales, then rotates, then moves: the columns are where the three scaled axes end up, and the
// position.
Matrix4 Matrix4::Pose(Vector3 position, Quat q, Vector3 scale) {
    Vector3 r = q * Vector3{scale.x, 0, 0}, u = q * Vector3{0, scale.y, 0}, f = q * Vector3{0, 0, scale.z};
    return {{r.x, r.y, r.z, 0, u.x, u.y, u.z, 0, f.x, f.y, f.z, 0, position.x, position.y, position.z, 1}};
}

// Looks along +z, with depth -1 at near and 1 at far after the division by w = z. For near 1 and
// far 3 the depth is (2z - 3) / z.
Matrix4 Matrix4::Perspective(float verticalDegrees, float aspect, float near, float far) {
    float f = 1 / std::tan(verticalDegrees * DegreesToRadians / 2), depth = far - near;
    return {{f / aspect, 0, 0, 0, 0, f, 0, 0, 0, 0, (far + near) / depth, 1, 0, 0, -2 * far * near / depth, 0}};
}

Matrix4 Matrix4::Orthographic(float left, float right, float bottom, float top, float near, float far) {
    return {{2 / (right - left), 0, 0, 0, 0, 2 / (top - bottom), 0, 0, 0, 0, 2 / (far - near), 0,
             -(right + left) / (right - left), -(top + bottom) / (top - bottom), -(far + near) / (far - near), 1}};
}

Color::Color(Color32 c) : r(c.r / 255.0f), g(c.g / 255.0f), b(c.b / 255.0f), a(c.a / 255.0f) {}

// Rounding instead of cutting off brings a byte back unchanged after a trip through Color.
static uint8_t ToByte(float value) {
    return static_cast<uint8_t>(RoundToInt(Clamp01(value) * 255));
}
Color32::Color32(Color c) : r(ToByte(c.r)), g(ToByte(c.g)), b(ToByte(c.b)), a(ToByte(c.a)) {}

bool Box::Contains(Vector3 point) const {
    Vector3 d = point - centre;
    return std::fabs(d.x) <= extents.x && std::fabs(d.y) <= extents.y && std::fabs(d.z) <= extents.z;
}

bool Box::Overlaps(const Box& other) const {
    Vector3 a = Min(), b = Max(), c = other.Min(), d = other.Max();
    return a.x <= d.x && b.x >= c.x && a.y <= d.y && b.y >= c.y && a.z <= d.z && b.z >= c.z;
}

// Narrows the ray to its part between each pair of sides. From x = -5 along +x, a box from -1 to 1
// is entered at 4 and left at 6. Starting inside gives 0, and a box behind is missed. The distance
// counts in lengths of the direction and is written only on a hit.
bool Box::Hit(const Ray& ray, float& distance) const {
    float enter = 0, leave = 3.4e38f;
    Vector3 low = Min(), high = Max();
    for (int i = 0; i < 3; i++) {
        float origin = ray.origin[i], direction = ray.direction[i];
        // Parallel to these sides the ray never crosses them, so the origin alone decides, without
        // a division by 0.
        if (direction == 0) {
            if (origin < low[i] || origin > high[i]) return false;
            continue;
        }
        float a = (low[i] - origin) / direction, b = (high[i] - origin) / direction;
        enter = std::max(enter, std::min(a, b));
        leave = std::min(leave, std::max(a, b));
    }
    if (enter > leave) return false;
    distance = enter;
    return true;
}

void Box::Include(Vector3 point) {
    *this = FromMinMax(Engine::Min(Min(), point), Engine::Max(Max(), point));
}
void Box::Include(const Box& o) {
    *this = FromMinMax(Engine::Min(Min(), o.Min()), Engine::Max(Max(), o.Max()));
}

// A plane behind the ray returns false, yet hit has been written; only a parallel ray leaves it
// alone.
bool Plane::Hit(const Ray& ray, float& hit) const {
    float slope = Dot(ray.direction, normal);
    if (Approximately(slope, 0)) return false;
    hit = -Side(ray.origin) / slope;
    return hit > 0;
}

namespace Random {

static std::mt19937_64& Generator() {
    thread_local std::mt19937_64 generator{std::random_device{}()};
    return generator;
}

// Seeds the calling thread's generator only; the others keep their own sequences.
void Seed(uint64_t seed) {
    Generator().seed(seed);
}

int Range(int min, int max) {
    if (min >= max) return min;
    // Counted in 64 bits because the width can exceed an int. The result can be min but not max.
    uint64_t width = static_cast<uint64_t>(static_cast<int64_t>(max) - min);
    return static_cast<int>(min + static_cast<int64_t>(Generator()() % width));
}

float Range(float min, float max) {
    // The upper 24 bits fit a float exactly, and dividing by their largest value lets both ends
    // occur.
    return min + (max - min) * (static_cast<float>(Generator()() >> 40) / 16777215.0f);
}

Vector3 OnUnitSphere() {
    // Equal slices of height have equal area on a sphere, so an even z spreads the points evenly.
    float z = Range(-1.0f, 1.0f), angle = Range(0.0f, 2 * Pi), r = std::sqrt(1 - z * z);
    return {r * std::cos(angle), r * std::sin(angle), z};
}

Vector2 InUnitCircle() {
    // The area grows with the square of the radius; without the root the points would crowd in the
    // middle.
    float angle = Range(0.0f, 2 * Pi), r = std::sqrt(Value());
    return {r * std::cos(angle), r * std::sin(angle)};
}

}  // namespace Random
}  // namespace Engine
