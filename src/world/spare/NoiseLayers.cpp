/*
 * Turns raw noise into values within given bounds. NoiseGenerator asks the native plugin for
 * smooth noise and Hash makes unrelated values from a sine; the Convert methods then stretch
 * either to the bounds. GetSixOctaveNoise adds up octaves and bends the sum before that last step.
 */
#include "world/spare/NoiseLayers.h"

#include <cmath>

#include "engine/maths/Maths.h"
#include "native/NativePlugin.h"

namespace Vantor::Cubora {

constexpr int Seeds = 256;

// Crossed bounds are no error.
static float Within(float value, float min, float max) {
    // With min 5 and max 3 the answer is 5, where std::clamp would be undefined.
    return std::max(min, std::min(value, max));
}

float BaseLayerGen::ConvertNoiseToVal11(float noise, float min, float max) {
    return Within((min + max) / 2 + (max - min) / 2 * noise, min, max);
}
int BaseLayerGen::ConvertNoiseToVal11(float noise, int min, int max) {
    return Engine::RoundToInt(ConvertNoiseToVal11(noise, float(min), float(max)));
}

float BaseLayerGen::ConvertNoiseToVal01(float noise, float min, float max) {
    return Within((max - min) * noise + min, min, max);
}
int BaseLayerGen::ConvertNoiseToVal01(float noise, int min, int max) {
    return Engine::RoundToInt(ConvertNoiseToVal01(noise, float(min), float(max)));
}

float BaseLayerGen::PowNoise(float value, float exponent) {
    // Exponent 2 takes -1 to -1, 0 to -0.5 and 1 to 1.
    float half = std::pow(2.0f, exponent - 1);
    return (std::pow(value + 1, exponent) - half) / half;
}

float BaseLayerGen::Hash(float xy, int z) const {
    float wave = std::sin(xy * 12.9898f + (float(z) + float(Seed % Seeds)) * 78.233f) * 43758.546875f;
    return wave - std::floor(wave);
}

float BaseLayerGen::NoiseGenerator(float x, float y, float z) const {
    return NativePlugin::nNoiseGenerate(x, y, z, Seed % Seeds);
}

int BaseLayerGen::GetSixOctaveNoise(int x, int z, int min, int max, int xOffset, float scale,
                                    std::span<const float> eFloats, float exp) const {
    float total = 0, weights = 0;
    for (float weight : eFloats) {
        if (weight > 0) {
            weights += weight;
            total += weight * NoiseGenerator((float(x) + float(xOffset)) * scale, 0, float(z) * scale);
        }
        // Doubles for skipped weights too, so weights 1, 0, 1 use the scale and four times the
        // scale.
        scale *= 2;
    }
    float noise = PowNoise(total / weights, exp);
    // Without a positive weight this is 0 / 0; the fallback of -0.1 then gives 45 for bounds 0 and
    // 100.
    return ConvertNoiseToVal11(std::isnan(noise) ? -0.1f : noise, min, max);
}

}  // namespace Vantor::Cubora
