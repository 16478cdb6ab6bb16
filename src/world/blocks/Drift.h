#pragma once

#include <cstdint>

#include "engine/maths/Maths.h"

namespace Vantor::Cubora {

// One block a second. The bits of a liquid's flow: 1 south, 2 east, 4 north, 8 west.
constexpr Engine::Vector3 DriftOf(uint8_t flow) {
    constexpr float Diagonal = 0.7071f;
    switch (flow) {
        case 1: return Engine::Vector3::Back;
        case 2: return Engine::Vector3::Right;
        case 3: return {Diagonal, 0, -Diagonal};
        case 4: return Engine::Vector3::Forward;
        case 6: return {Diagonal, 0, Diagonal};
        case 8: return Engine::Vector3::Left;
        case 9: return {-Diagonal, 0, -Diagonal};
        case 12: return {-Diagonal, 0, Diagonal};
        default: return {};
    }
}

}  // namespace Vantor::Cubora
