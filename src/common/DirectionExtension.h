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

constexpr bool IsVertical(Direction direction) {
    return direction == Direction::Up || direction == Direction::Down;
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
    using namespace Wrapping;
    return Add(Add(Multiply(a.x, b.x), Multiply(a.y, b.y)), Multiply(a.z, b.z));
}

// 1 for equal directions, −1 for opposite ones, else 0.
int32_t Dot(Direction a, Direction b);
// The direction of the same axis in which the coordinate grows.
constexpr Direction Abs(Direction direction) {
    const bool falls = direction == Direction::South || direction == Direction::West || direction == Direction::Down;
    return falls ? Anti(direction) : direction;
}

// In the order b × a of the right-handed formula.
constexpr Vector3i Cross(Vector3i a, Vector3i b) {
    using namespace Wrapping;
    return {Subtract(Multiply(a.z, b.y), Multiply(a.y, b.z)), Subtract(Multiply(a.x, b.z), Multiply(a.z, b.x)),
            Subtract(Multiply(a.y, b.x), Multiply(a.x, b.y))};
}

// None for equal and opposite directions and for those that are none.
Direction Cross(Direction a, Direction b);

constexpr std::array<Direction, 4> All4() {
    return {Direction::East, Direction::West, Direction::North, Direction::South};
}

constexpr std::array<Direction, 6> All6() {
    return {Direction::East, Direction::West, Direction::North, Direction::South, Direction::Up, Direction::Down};
}

}  // namespace Vantor::Cubora
