#pragma once

#include <array>

#include "shared/types/Direction.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

// South is −z, North +z, East +x, West −x. Default and None have no unit step, no opposite and no turn.

constexpr Direction Anti(Direction direction) {
    constexpr Direction Opposites[] = {Direction::North, Direction::West, Direction::South,
                                       Direction::East,  Direction::Down, Direction::Up};
    size_t index = static_cast<size_t>(direction);
    return index < std::size(Opposites) ? Opposites[index] : Direction::None;
}

// In degrees.
constexpr float RotationY(Direction direction) {
    switch (direction) {
        case Direction::East: return 270;
        case Direction::North: return 180;
        case Direction::West: return 90;
        default: return 0;
    }
}

constexpr int32_t Dot(Vector3i a, Vector3i b) {
    return a.x * b.x + a.y * b.y + a.z * b.z;
}

// In the order b × a of the right-handed formula.
constexpr Vector3i Cross(Vector3i a, Vector3i b) {
    return {a.z * b.y - a.y * b.z, a.x * b.z - a.z * b.x, a.y * b.x - a.x * b.y};
}

// None for equal and opposite directions and for those that are none.
Direction Cross(Direction a, Direction b);

inline constexpr std::array<Direction, 4> All4{Direction::East, Direction::West, Direction::North, Direction::South};

}  // namespace Vantor::Cubora
