#pragma once
#include <cstdint>

#include "shared/types/Chunk2i.h"

namespace Vantor::Cubora {

// For tables of columns in which much is looked up: neighbours fall into different buckets. By their plain hash, those
// on one diagonal share theirs.
struct ColumnHash {
    size_t operator()(Orbweave::Chunk2i column) const {
        const uint64_t x = uint32_t(column.Pos.x), z = uint32_t(column.Pos.z), dimension = uint16_t(column.Dimension);
        return size_t(((x << 32 | z) + dimension) * 0x9E3779B97F4A7C15u >> 24);
    }
};

}  // namespace Vantor::Cubora
