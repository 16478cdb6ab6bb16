#pragma once

#include <optional>

#include "common/Utils.h"

namespace Vantor::Cubora {

// The straight direction that a look vector follows most: of four, z before x when both are equal; of six, x before z
// before y.
Direction ToDirection4(Engine::Vector3 look);
Direction ToDirection6(Engine::Vector3 look);

// To the nearest, halves to even.
constexpr Vector3i RoundToV3i(Engine::Vector3 v) {
    return Utils::ToV3i(v);
}

constexpr Engine::Vector3 RoundToV3(Engine::Vector3 v) {
    return Utils::ToV3(RoundToV3i(v));
}
// The corner of the chunk that holds the point.
Vector3i ChunkCornerOf(Engine::Vector3 position);
// A point on the border of two cells goes to the one that the direction leads into.
Vector3i RoundToV3i(Engine::Vector3 v, Engine::Vector3 direction);

// Whether every component differs by less than the precision; for EqualTo that is 0.1.
bool EqualToByPrecision(Engine::Vector3 a, Engine::Vector3 b, float precision);
bool EqualTo(Engine::Vector3 a, Engine::Vector3 b);

constexpr Engine::Vector3 InvertXCoord(Engine::Vector3 v) {  // spare
    return {-v.x, v.y, v.z};
}
constexpr float SquareDistanceTo(Engine::Vector3 a, Engine::Vector3 b) {
    return (a - b).SqrLength();
}

// The point between the two that has this coordinate; none when the way doesn't cross it.
std::optional<Engine::Vector3> GetIntermediateWithXValue(Engine::Vector3 from, Engine::Vector3 to, float x);  // spare
std::optional<Engine::Vector3> GetIntermediateWithYValue(Engine::Vector3 from, Engine::Vector3 to, float y);  // spare
std::optional<Engine::Vector3> GetIntermediateWithZValue(Engine::Vector3 from, Engine::Vector3 to, float z);  // spare

}  // namespace Vantor::Cubora
