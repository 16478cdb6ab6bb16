#pragma once
#include <cstdint>

namespace Vantor::NativePlugin::Terrain {

/// Smooth random values in about -1 to 1, the same on every machine: only sums and products of floats.
class Noise {
public:
    /// `size`: blocks from one hill to the next.
    constexpr Noise(uint64_t seed, uint32_t layer, double size)
        : _seed(uint32_t(seed) * 0x9E3779B1u ^ uint32_t(seed >> 32) * 0x85EBCA77u ^ layer * 0xC2B2AE3Du),
          _frequency(1 / size) {}

    float At(double x, double z) const;
    float At(double x, double y, double z) const;
    /// Each further octave is half as large and half as strong.
    float Octaves(int count, double x, double z) const;

private:
    uint32_t _seed;
    double _frequency;
};

}  // namespace Vantor::NativePlugin::Terrain
