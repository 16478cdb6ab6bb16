#pragma once
#include "native/terrain/Dice.h"

namespace Vantor::NativePlugin::Terrain {

/// Smooth random values in about -1 to 1, the same on every machine: only sums and products of floats.
class Noise {
public:
    /// `size`: blocks from one hill to the next.
    constexpr Noise(uint64_t seed, uint32_t layer, double size)
        : _seed(uint32_t(Scramble(seed + layer * 0x9E3779B97F4A7C15ull))),
          _frequency(1 / size),
          _shiftX(double(_seed & 0xFFFF) / 0x10000),
          _shiftZ(double(_seed >> 16) / 0x10000) {}

    float At(double x, double z) const;
    float At(double x, double y, double z) const;
    /// Each further octave is half as large and half as strong.
    float Octaves(int count, double x, double z) const;

private:
    uint32_t _seed;
    double _frequency;
    double _shiftX, _shiftZ;  ///< noise is 0 at the corners of its lattice, and no place may be a corner of all
};

}  // namespace Vantor::NativePlugin::Terrain
