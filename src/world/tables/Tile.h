#pragma once

#include <cstdint>

namespace Vantor::Cubora {

// A place in the block atlas or the painting texture: column and row.
struct Tile {
    uint8_t X = 0;
    uint8_t Y = 0;

    friend bool operator==(const Tile&, const Tile&) = default;
};

}  // namespace Vantor::Cubora
