#pragma once

#include "common/Utils.h"

namespace Vantor::Cubora {

// The position one step further.
constexpr Vector3i Shift(Vector3i position, Direction direction) {
    return position + Utils::ToV3i(direction);
}
constexpr Vector3i Up(Vector3i position) {
    return position + Vector3i::Up;
}
constexpr Vector3i Down(Vector3i position) {
    return position + Vector3i::Down;
}

// Whether the two cells share a face.
constexpr bool IsNeighbor(Vector3i a, Vector3i b) {
    return (a - b).manhattan() == 1;
}

}  // namespace Vantor::Cubora
