#pragma once
#include <algorithm>

#include "engine/maths/Maths.h"

namespace Vantor::Cubora::SkyColors {

// From channels of 0 to 255.
constexpr Engine::Color Rgb(float r, float g, float b, float alpha = 1) {
    return {r / 255, g / 255, b / 255, alpha};
}

// A colour some seconds further into falling asleep.
constexpr Engine::Color Dimmed(Engine::Color color, float seconds) {
    constexpr float FallAsleepSeconds = 3;
    const float loss = std::max({color.r, color.g, color.b}) / FallAsleepSeconds * seconds;
    return color - Engine::Color(loss, loss, loss, 0);
}

}  // namespace Vantor::Cubora::SkyColors
