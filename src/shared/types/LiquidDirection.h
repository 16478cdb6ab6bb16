#pragma once
#include <cstdint>

namespace Vantor::Orbweave {

// Where a liquid flows: flags in the additional data of its cell.
enum class LiquidDirection : uint8_t {
    None = 0,
    South = 1,
    East = 2,
    North = 4,
    West = 8,
    SE = 3,
    NE = 6,
    SW = 9,
    NW = 12
};

}  // namespace Vantor::Orbweave
