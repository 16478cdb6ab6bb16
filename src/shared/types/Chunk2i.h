#pragma once

#include "shared/types/Vector2i.h"

namespace Vantor::Orbweave {

// The address of a chunk column.
struct Chunk2i {
    Vector2i Pos;  // block coordinates of the column's first block, multiples of 16
    int16_t Dimension = 0;

    constexpr Chunk2i() = default;
    constexpr Chunk2i(int32_t x, int32_t z, int16_t dimension) : Pos(x, z), Dimension(dimension) {}
    constexpr Chunk2i(Vector2i pos, int16_t dimension) : Pos(pos), Dimension(dimension) {}

    constexpr int32_t GetHashCode() const {
        return static_cast<int32_t>(uint32_t(Pos.x) ^ uint32_t(Pos.z) ^ (uint32_t(int32_t{Dimension}) << 2));
    }
    std::string ToString() const;

    friend constexpr bool operator==(Chunk2i, Chunk2i) = default;
};

}  // namespace Vantor::Orbweave

template <>
struct std::hash<Vantor::Orbweave::Chunk2i> {
    size_t operator()(Vantor::Orbweave::Chunk2i c) const { return static_cast<uint32_t>(c.GetHashCode()); }
};
