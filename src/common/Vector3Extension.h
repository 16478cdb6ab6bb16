#pragma once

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

}  // namespace Vantor::Cubora
