#include <bit>

#include "native/mesh/Drawing.h"

namespace Vantor::NativePlugin::Meshing {
namespace {

constexpr auto CubeCorners = [] {
    std::array<std::array<Vec, 4>, Sides> corners;
    for (int side = 0; side < Sides; side++)
        for (int i = 0; i < 4; i++) {
            Step c = CornerOf(side, i);
            corners[side][i] = {float(c.x) - 0.5f, float(c.y) - 0.5f, float(c.z) - 0.5f};
        }
    return corners;
}();

void DrawSide(const Drawing& d, int cell, int side, Vec centre, const ShownSide& shown, const float* tiles,
              float shift) {
    uint16_t light[4];
    LightCorners(d.grid, cell + CellGrid::StepOf(Steps[side]), side, light);
    Vec* positions = d.mesh.positions.Add(4);
    Colour* colours = d.mesh.colours.Add(4);
    Uv* uvs = d.mesh.uvs.Add(4);
    const float u = tiles[2 * shown.side] + shift, v = tiles[2 * shown.side + 1], size = d.tiles.Size();
    for (int i = 0; i < 4; i++) {
        const Vec& c = CubeCorners[side][i];
        positions[i] = {centre.x + c.x, centre.y + c.y, centre.z + c.z};
        colours[i] = d.shading.Of(Direction(side), light[i]);
        int corner = shown.corner[i];
        uvs[i] = {CornerRight[corner] ? u + size - TileMargin : u + TileMargin,
                  CornerUp[corner] ? v + size - TileMargin : v + TileMargin};
    }
    d.mesh.Join(int(SubmeshID::Blocks), SplitOf(colours), MeshBuffers::Seen::Outside);
}

}  // namespace

void DrawCubes(const Drawing& d) {
    const auto& opaque = d.grid.opaque;
    constexpr uint32_t Inside = 0x1FFFE;
    for (int y = 0; y < 16; y++)
        for (int x = 0; x < 16; x++) {
            const int row = CellGrid::RowAt(x, y);
            const uint32_t cubes = opaque[row] & Inside;
            if (!cubes) continue;
            const uint32_t open[Sides] = {cubes & ~(opaque[row] << 1),           cubes & ~opaque[row + 1],
                                          cubes & ~(opaque[row] >> 1),           cubes & ~opaque[row - 1],
                                          cubes & ~opaque[row + CellGrid::Side], cubes & ~opaque[row - CellGrid::Side]};
            uint32_t seen = open[0] | open[1] | open[2] | open[3] | open[4] | open[5];
            for (; seen; seen &= seen - 1) {
                const int z = std::countr_zero(seen) - 1;
                const int cell = row * CellGrid::Side + z + 1;
                const BlockData& block = d.grid.cells[cell];
                const int tile = d.tiles.IdOf(block._itemId, block._decorId);
                const float shift =
                    float(Tiles::ShiftOf(d.kinds[BlockKinds::SlotOf(block)].shift, block)) * d.tiles.Size();
                const Vec centre = {float(d.origin.x + x), float(d.origin.y + y), float(d.origin.z + z)};
                for (int side = 0; side < Sides; side++)
                    if (open[side] >> (z + 1) & 1)
                        DrawSide(d, cell, side, centre, ShownSides[int(block.FaceDirection())][side], d.tiles.At(tile),
                                 shift);
            }
        }
}

}  // namespace Vantor::NativePlugin::Meshing
