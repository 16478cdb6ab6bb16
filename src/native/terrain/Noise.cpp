/*
 * Lattice noise in two and three dimensions. At scales and shifts a position, Place splits each
 * coordinate into a cell and an offset, and Hash picks a gradient for each surrounding corner. The
 * products of gradient and offset are then blended by smooth weights, and Octaves adds up finer
 * copies of the flat noise. Nothing is stored between calls, so equal seeds and places give equal
 * values.
 */
#include "native/terrain/Noise.h"

namespace Vantor::NativePlugin::Terrain {

namespace {

struct Gradient {
    float x, y, z;
};

constexpr float C = 0.92387953f, S = 0.38268343f, D = 0.70710678f;
constexpr Gradient FlatGradients[16] = {{1, 0, 0},  {C, 0, S},  {D, 0, D},  {S, 0, C},   {0, 0, 1},   {-S, 0, C},
                                        {-D, 0, D}, {-C, 0, S}, {-1, 0, 0}, {-C, 0, -S}, {-D, 0, -D}, {-S, 0, -C},
                                        {0, 0, -1}, {S, 0, -C}, {D, 0, -D}, {C, 0, -S}};
constexpr Gradient Solid[16] = {{1, 1, 0},  {-1, 1, 0},  {1, -1, 0}, {-1, -1, 0}, {1, 0, 1},  {-1, 0, 1},
                                {1, 0, -1}, {-1, 0, -1}, {0, 1, 1},  {0, -1, 1},  {0, 1, -1}, {0, -1, -1},
                                {1, 1, 0},  {0, -1, 1},  {-1, 1, 0}, {0, -1, -1}};

// Unsigned products wrap, so negative cells hash as well as positive ones. The final mask gives 0
// to 15, which must match the 16 entries of both gradient tables.
uint32_t Hash(uint32_t seed, int32_t x, int32_t y, int32_t z) {
    uint32_t h = seed ^ uint32_t(x) * 0x9E3779B1u ^ uint32_t(y) * 0x85EBCA77u ^ uint32_t(z) * 0xC2B2AE3Du;
    h = (h ^ h >> 15) * 0x2C1B3C6Du;
    h = (h ^ h >> 13) * 0x297A2D39u;
    return (h ^ h >> 16) & 15;
}

/// The lattice point below a coordinate, and how far above it the coordinate lies.
struct Place {
    int32_t cell;
    float offset, weight;
    explicit Place(double at) {
        cell = int32_t(at);
        // The cast cuts towards zero, so negative coordinates need one step down: -2.3 becomes -2,
        // then -3 with an offset of 0.7.
        cell -= at < cell;
        offset = float(at - cell);
        weight = offset * offset * offset * (offset * (offset * 6 - 15) + 10);
    }
};

float Blend(float a, float b, float t) {
    return a + (b - a) * t;
}

}  // namespace

float Noise::At(double x, double z) const {
    const Place px(x * _frequency + _shiftX), pz(z * _frequency + _shiftZ);
    auto corner = [&](int dx, int dz) {
        const Gradient& g = FlatGradients[Hash(_seed, px.cell + dx, 0, pz.cell + dz)];
        return g.x * (px.offset - float(dx)) + g.z * (pz.offset - float(dz));
    };
    // With all four gradients aimed at the middle of a cell the blend reaches 0.707, which 1.5
    // lifts to about 1.06.
    return 1.5f *
           Blend(Blend(corner(0, 0), corner(1, 0), px.weight), Blend(corner(0, 1), corner(1, 1), px.weight), pz.weight);
}

float Noise::At(double x, double y, double z) const {
    const Place px(x * _frequency + _shiftX), py(y * _frequency), pz(z * _frequency + _shiftZ);
    auto corner = [&](int dx, int dy, int dz) {
        const Gradient& g = Solid[Hash(_seed, px.cell + dx, py.cell + dy, pz.cell + dz)];
        return g.x * (px.offset - float(dx)) + g.y * (py.offset - float(dy)) + g.z * (pz.offset - float(dz));
    };
    auto edge = [&](int dy, int dz) { return Blend(corner(0, dy, dz), corner(1, dy, dz), px.weight); };
    return Blend(Blend(edge(0, 0), edge(1, 0), py.weight), Blend(edge(0, 1), edge(1, 1), py.weight), pz.weight);
}

float Noise::Octaves(int count, double x, double z) const {
    float sum = 0, strength = 1;
    double scale = 1;
    for (int i = 0; i < count; i++, strength *= 0.5f, scale *= 2) {
        // The shift keeps the lattices of the octaves apart.
        const double shift = 37.3 * i / _frequency;
        // At multiplies by the frequency again, so octave i is moved by 37.3 * i cells whatever
        // the size of the noise.
        sum += strength * At(x * scale + shift, z * scale - shift);
    }
    return sum;
}

}  // namespace Vantor::NativePlugin::Terrain
