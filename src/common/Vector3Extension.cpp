/*
 * Turns float vectors into directions, cells and chunk corners, compares them within a tolerance
 * and finds where a segment crosses a plane. The three GetIntermediate functions differ only in
 * the axis that they hand to Crossing.
 */
#include "common/Vector3Extension.h"

namespace Vantor::Cubora {

Direction ToDirection4(Engine::Vector3 look) {
    Engine::Vector3 size = Utils::Abs(look);
    if (size.x > size.z) return look.x > 0 ? Direction::East : Direction::West;
    // A zero vector ends here as South.
    return look.z > 0 ? Direction::North : Direction::South;
}

Direction ToDirection6(Engine::Vector3 look) {
    Engine::Vector3 size = Utils::Abs(look);
    // The comparisons include equality, so ties go to x, and a zero vector gives West.
    if (size.x >= size.z && size.x >= size.y) return look.x > 0 ? Direction::East : Direction::West;
    if (size.z >= size.x && size.z >= size.y) return look.z > 0 ? Direction::North : Direction::South;
    return look.y > 0 ? Direction::Up : Direction::Down;
}

Vector3i ChunkCornerOf(Engine::Vector3 position) {
    // Rounds down, not towards zero: -1 belongs to the chunk at -16, while a plain cast would give
    // 0.
    auto corner = [](float value) { return static_cast<int>(std::floor(value / 16)) * 16; };
    return {corner(position.x), 0, corner(position.z)};
}

Vector3i RoundToV3i(Engine::Vector3 v, Engine::Vector3 direction) {
    for (int axis = 0; axis < 3; axis++) {
        // Cells are centred on whole numbers, so borders lie at halves: 2.5 becomes 3 going up and
        // 2 going down. An axis without movement is left to the final rounding.
        if (direction[axis] > 0) v[axis] = std::floor(v[axis] + 0.5f);
        if (direction[axis] < 0) v[axis] = std::ceil(v[axis] - 0.5f);
    }
    return RoundToV3i(v);
}

bool EqualToByPrecision(Engine::Vector3 a, Engine::Vector3 b, float precision) {
    const Engine::Vector3 apart = Utils::Abs(a - b);
    // Strictly less, so a precision of 0 makes even equal vectors differ.
    return apart.x < precision && apart.y < precision && apart.z < precision;
}

bool EqualTo(Engine::Vector3 a, Engine::Vector3 b) {
    constexpr float Epsilon = 0.1f;
    return EqualToByPrecision(a, b, Epsilon);
}

static std::optional<Engine::Vector3> Crossing(Engine::Vector3 from, Engine::Vector3 to, int axis, float value) {
    // Avoids a division by zero; a segment lying in the plane itself also gives none.
    if (from[axis] == to[axis]) return std::nullopt;
    const float share = (value - from[axis]) / (to[axis] - from[axis]);
    // Both ends count as crossed. From 2 to 6 with value 3 the share is 0.25, while 7 gives 1.25
    // and so none.
    if (share < 0 || share > 1) return std::nullopt;
    return Engine::Lerp(from, to, share);
}

std::optional<Engine::Vector3> GetIntermediateWithXValue(Engine::Vector3 from, Engine::Vector3 to, float x) {
    return Crossing(from, to, 0, x);
}
std::optional<Engine::Vector3> GetIntermediateWithYValue(Engine::Vector3 from, Engine::Vector3 to, float y) {
    return Crossing(from, to, 1, y);
}
std::optional<Engine::Vector3> GetIntermediateWithZValue(Engine::Vector3 from, Engine::Vector3 to, float z) {
    return Crossing(from, to, 2, z);
}

}  // namespace Vantor::Cubora
