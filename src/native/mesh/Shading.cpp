#include "native/mesh/Shading.h"

#include <algorithm>

namespace Vantor::NativePlugin::Meshing {
namespace {

// South, east, north, west, up, down, then what has no side.
constexpr int SkyStrength[8] = {220, 190, 220, 190, 255, 95, 240, 240};
// A ceiling turns away from the sky, but not from the lamp below it.
constexpr int LampStrength[8] = {220, 190, 220, 190, 255, 200, 240, 240};
// By the number of solid cells at a corner.
constexpr float CornerStrength[5] = {1, 0.8f, 0.64f, 0.5f, 0.5f};

}  // namespace

Shading::Shading(int floor) : _floor(floor) {
    const float slope = float(255 - floor) / 15;
    for (int side = 0; side < 8; side++)
        for (int dark = 0; dark < 5; dark++)
            for (int sum = 0; sum < 64; sum++) {
                const float level = std::min(float(sum) / float(std::max(4 - dark, 1)), 15.0f);
                const float value = (slope * level + float(floor)) * CornerStrength[dark];
                const auto brightness = [&](int strength) {
                    return uint8_t(std::clamp(value * float(strength) / 255, float(floor), 255.0f));
                };
                _fromSky[side][dark][sum] = brightness(SkyStrength[side]);
                _fromLamps[side][dark][sum] = brightness(LampStrength[side]);
            }
}

const Shading& Shading::ForThread(int floor) {
    thread_local Shading shading(floor);
    if (shading._floor != floor) shading = Shading(floor);
    return shading;
}

}  // namespace Vantor::NativePlugin::Meshing
