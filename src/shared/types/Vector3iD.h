/*
 * Pairs a block position with an optional dimension and a flag telling whether one was given.
 * Adding and subtracting look at the flag to decide which side's dimension counts, and refuse to
 * mix two different ones. Equality and hash look only at the position and Dim.
 */
#pragma once

#include "shared/types/Chunk2i.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Orbweave {

// A block position that may carry a dimension.
struct Vector3iD {
    static constexpr int16_t NoDimension = INT16_MIN;

    Vector3i Pos;
    int16_t Dim = NoDimension;
    bool DimIsSet = false;

    constexpr Vector3iD() = default;
    // Not explicit, so a plain Vector3i can be passed where a Vector3iD is wanted; it then carries
    // no dimension.
    constexpr Vector3iD(Vector3i pos) : Pos(pos) {}
    constexpr Vector3iD(Vector3i pos, int16_t dimension) : Pos(pos), Dim(dimension), DimIsSet(true) {}
    // Takes the chunk's x and z as they are, without scaling them to blocks, and puts the height
    // at 0.
    constexpr Vector3iD(Chunk2i chunk) : Vector3iD(Vector3i(chunk.Pos.x, chunk.Pos.z), chunk.Dimension) {}

    constexpr int32_t x() const { return Pos.x; }
    constexpr int32_t y() const { return Pos.y; }
    constexpr int32_t z() const { return Pos.z; }

    constexpr int32_t GetHashCode() const {
        // DimIsSet is left out, as in the comparison, so equal values get equal codes.
        return static_cast<int32_t>((uint32_t(Pos.GetHashCode()) * 397) ^ uint32_t(int32_t{Dim}));
    }
    std::string ToString() const;

    // Whether the dimension was given doesn't count.
    friend constexpr bool operator==(const Vector3iD& a, const Vector3iD& b) {
        return a.Pos == b.Pos && a.Dim == b.Dim;
    }
};

// Throws InvalidOperationError when both sides have a dimension and these differ.
Vector3iD operator+(const Vector3iD& a, const Vector3iD& b);
constexpr Vector3iD operator-(const Vector3iD& a) {
    return {-a.Pos, a.Dim};
}
Vector3iD operator-(const Vector3iD& a, const Vector3iD& b);

}  // namespace Vantor::Orbweave

template <>
struct std::hash<Vantor::Orbweave::Vector3iD> {
    size_t operator()(const Vantor::Orbweave::Vector3iD& v) const { return static_cast<uint32_t>(v.GetHashCode()); }
};
