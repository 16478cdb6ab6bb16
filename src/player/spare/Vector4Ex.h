#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include "engine/maths/Maths.h"

namespace Vantor::Cubora {

namespace Vector4Ex {

constexpr Engine::Color ToColor(Engine::Vector4 vec) {
    return {vec.x, vec.y, vec.z, vec.w};
}

}  // namespace Vector4Ex

}  // namespace Vantor::Cubora
