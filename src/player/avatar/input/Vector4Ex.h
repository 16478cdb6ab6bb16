/*
 * Reads a four-part vector as a colour, in the order x, y, z, w.
 */
#pragma once
#include "engine/maths/Maths.h"

namespace Vantor::Cubora {

namespace Vector4Ex {

constexpr Engine::Color ToColor(Engine::Vector4 vec) {
    return {vec.x, vec.y, vec.z, vec.w};
}

}  // namespace Vector4Ex

}  // namespace Vantor::Cubora
