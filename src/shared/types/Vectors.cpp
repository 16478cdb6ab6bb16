/*
 * Holds the text forms of the vector types, the dimension-aware sum and difference, and the float
 * vector's hash and equality.
 */
#include <bit>
#include <cstdio>

#include "shared/types/Vector3f.h"
#include "shared/types/Vector3iD.h"
#include "shared/util/Errors.h"

namespace Vantor::Orbweave {

std::string Vector2i::ToString() const {
    return "[" + std::to_string(x) + "," + std::to_string(z) + "]";
}

std::string Vector3i::ToString() const {
    return "[" + std::to_string(x) + "," + std::to_string(y) + "," + std::to_string(z) + "]";
}

std::string Chunk2i::ToString() const {
    // The fixed 0 stands where a height would be.
    return "[" + std::to_string(Pos.x) + ",0," + std::to_string(Pos.z) + "," + std::to_string(Dimension) + "]";
}

std::string Vector3iD::ToString() const {
    return "[" + Pos.ToString() + "," + std::to_string(Dim) + "]";
}

Vector3iD operator+(const Vector3iD& a, const Vector3iD& b) {
    if (a.DimIsSet && b.DimIsSet && a.Dim != b.Dim) throw InvalidOperationError("a.Dim != b.Dim");
    // With one side lacking a dimension, the other's is taken.
    return {a.Pos + b.Pos, a.DimIsSet ? a.Dim : b.Dim};
}

Vector3iD operator-(const Vector3iD& a, const Vector3iD& b) {
    Vector3iD negated = -b;
    // Negating goes through the constructor that sets the flag. Without restoring it, a b without
    // a dimension would clash with a's.
    negated.DimIsSet = b.DimIsSet;
    return a + negated;
}

int32_t Vector3f::GetHashCode() const {
    auto bits = [](float value) { return std::bit_cast<int32_t>(value); };
    // The differing shifts make the order of the components count.
    return bits(x) ^ static_cast<int32_t>(static_cast<uint32_t>(bits(y)) << 2) ^ (bits(z) >> 2);
}

std::string Vector3f::ToString() const {
    // Room enough for the largest floats: 39 digits, a sign and one decimal make 42 characters
    // each, 133 in all with punctuation and the ending zero.
    char text[160];
    std::snprintf(text, sizeof text, "(%.1f, %.1f, %.1f)", x, y, z);
    return text;
}

bool operator==(Vector3f a, Vector3f b) {
    // Only not-a-number differs from itself, which is what p != p tests.
    auto same = [](float p, float q) { return p == q || (p != p && q != q); };
    return same(a.x, b.x) && same(a.y, b.y) && same(a.z, b.z);
}

}  // namespace Vantor::Orbweave
