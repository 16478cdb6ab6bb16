#pragma once
#include <cstdint>

#include "native/mesh/CellGrid.h"
#include "native/mesh/MeshBuffers.h"

namespace Vantor::NativePlugin::Meshing {

/// Turns light levels into brightness: each side has its own strength, and corners darken where solid cells meet.
class Shading {
public:
    /// `floor`: the brightness of darkness, 0-255.
    explicit Shading(int floor);

    /// `light` sums four cells; a side of None is a surface that looks nowhere in particular.
    Colour Of(Direction side, uint16_t light) const {
        const int dark = Light::DarkCells(light);
        return {0, _fromLamps[int(side)][dark][Light::Block(light)], _fromSky[int(side)][dark][Light::Sky(light)], 255};
    }

    static const Shading& ForThread(int floor);

private:
    int _floor;
    uint8_t _fromLamps[8][5][64], _fromSky[8][5][64];
};

/// The light at a side's corners, summed over the four cells that meet there in the plane of the cell `plane`.
inline void LightCorners(const CellGrid& grid, int plane, int side, uint16_t (&corners)[4]) {
    const int right = CellGrid::StepOf(Frames[side].right), up = CellGrid::StepOf(Frames[side].up);
    const uint16_t* light = grid.light.data() + plane;
    uint16_t middle = light[0];
    auto corner = [&](int a, int b) {
        uint16_t first = light[a], second = light[b], across = light[a + b];
        // No light comes round two solid cells that touch.
        if (first & second & Light::Dark) across = Light::Dark;
        return uint16_t(middle + first + second + across);
    };
    corners[0] = corner(-right, -up);
    corners[1] = corner(-right, up);
    corners[2] = corner(right, up);
    corners[3] = corner(right, -up);
}

/// Splits a quad along the diagonal whose ends differ less in light.
inline MeshBuffers::Split SplitOf(const Colour* c) {
    auto sum = [](Colour x) { return int(x.g) + int(x.b); };
    auto apart = [&](int i, int k) { return std::abs(sum(c[i]) - sum(c[k])); };
    return apart(0, 2) >= apart(1, 3) ? MeshBuffers::Split::SecondFourth : MeshBuffers::Split::FirstThird;
}

}  // namespace Vantor::NativePlugin::Meshing
