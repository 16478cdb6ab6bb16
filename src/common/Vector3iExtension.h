/*
 * Compile-time steps from one integer cell to the next, and a test for adjacent cells. The compass
 * helpers go through Shift, while Up and Down add the vector constants directly.
 */
#pragma once

#include <algorithm>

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
constexpr Vector3i South(Vector3i position) {
    return Shift(position, Direction::South);
}
constexpr Vector3i North(Vector3i position) {
    return Shift(position, Direction::North);
}
constexpr Vector3i East(Vector3i position) {
    return Shift(position, Direction::East);
}
constexpr Vector3i West(Vector3i position) {
    return Shift(position, Direction::West);
}

constexpr Vector3i MultiplyComponents(Vector3i a, Vector3i b) {  // spare
    return Utils::Scale(a, b);
}

// Whether the two cells share a face.
constexpr bool IsNeighbor(Vector3i a, Vector3i b) {
    // Two cells share a face when their difference is a unit step: (3, 5, 2) and (3, 4, 2) give
    // (0, 1, 0). Equal cells give zero and don't count.
    const Vector3i step = a - b;
    return std::find(Vector3i::Directions6.begin(), Vector3i::Directions6.end(), step) != Vector3i::Directions6.end();
}

}  // namespace Vantor::Cubora
