/*
 * Draws a grid's opaque full cells as quads, leaving out the sides that a neighbour hides.
 * DrawCubes compares whole rows of cells as bit masks and passes each cell with an open side to
 * DrawCube, which appends four vertices a side and joins them into a layer. Tile, turn and light
 * are looked up for each side, and grass tops get a last change of colour where green and dry
 * grass meet. The grid's border layer must be filled in beforehand, since open sides, light and
 * grass are all read from neighbours.
 */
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

/// The grass that lies at a place, or a step higher or lower.
Grass GrassAround(const CellGrid& grid, int cell) {
    // The cell's own level wins, then the one above, then the one below, so grass still blends
    // across a step of one block.
    for (int at : {cell, cell + CellGrid::Y, cell - CellGrid::Y})
        if (const Grass grass = GrassOf(grid.cells[at]); grass != Grass::None) return grass;
    return Grass::None;
}

/// Green grass and that of dry land turn into each other: at a corner both take the colour of what meets there.
void BlendGrass(const CellGrid& grid, int cell, Colour* corners) {
    constexpr int Own = 136, Whole = 119;  // as the shader reads them
    const Grass own = GrassOf(grid.cells[cell]);
    if (own == Grass::None) return;
    const int right = CellGrid::StepOf(Frames[int(Direction::Up)].right),
              up = CellGrid::StepOf(Frames[int(Direction::Up)].up);
    // In the order of a quad's corners: lower left, upper left, upper right, lower right.
    const int sides[4][2] = {{-right, -up}, {-right, up}, {right, up}, {right, -up}};
    for (int i = 0; i < 4; i++) {
        const auto [a, b] = sides[i];
        // The cell counts itself, so `all` is never zero; neighbours without grass don't count.
        int dry = own == Grass::Dry, all = 1;
        for (int at : {cell + a, cell + b, cell + a + b}) {
            const Grass grass = GrassAround(grid, at);
            dry += grass == Grass::Dry;
            all += grass != Grass::None;
        }
        // The dry share, measured from the cell's own kind. With one dry cell among four, 119 * 1
        // / 4 = 29: green grass gets 136 + 29 = 165, dry grass 136 + 29 - 119 = 46.
        const int lean = Whole * dry / all - (own == Grass::Dry ? Whole : 0);
        if (lean != 0) corners[i].r = uint8_t(Own + lean);
    }
}

}  // namespace

void DrawCube(const Drawing& d, int x, int y, int z, uint32_t sides, int layer) {
    const int cell = CellGrid::At(x, y, z);
    const BlockData& block = d.grid.cells[cell];
    const float* tiles = d.tiles.At(d.tiles.IdOf(block._itemId, block._decorId));
    const float shift = float(Tiles::ShiftOf(d.kinds[BlockKinds::SlotOf(block)].shift, block)) * d.tiles.Size();
    const float tileEnd = d.tiles.Size() - TileMargin;
    const Vec centre = {float(d.origin.x + x), float(d.origin.y + y), float(d.origin.z + z)};
    const int count = 4 * std::popcount(sides);
    Vec* positions = d.mesh.positions.Add(count);
    Colour* colours = d.mesh.colours.Add(count);
    Uv* uvs = d.mesh.uvs.Add(count);
    int first = d.mesh.positions.Count() - count;
    for (; sides; sides &= sides - 1, positions += 4, colours += 4, uvs += 4, first += 4) {
        const int side = std::countr_zero(sides);
        const ShownSide& shown = ShownSides[int(block.FaceDirection())][side];
        const float u = tiles[2 * shown.side] + shift, v = tiles[2 * shown.side + 1];
        const float across[2] = {u + TileMargin, u + tileEnd}, along[2] = {v + TileMargin, v + tileEnd};
        uint16_t light[4];
        // Light comes from the cell in front of the side, as the cube itself is solid.
        LightCorners(d.grid, cell + CellGrid::StepOf(Steps[side]), side, light);
        for (int i = 0; i < 4; i++) {
            const Vec& c = CubeCorners[side][i];
            const int corner = shown.corner[i];
            positions[i] = {centre.x + c.x, centre.y + c.y, centre.z + c.z};
            colours[i] = d.shading.Of(Direction(side), light[i]);
            uvs[i] = {across[CornerRight[corner]], along[CornerUp[corner]]};
        }
        // With a single kind in the grid every lean would be 0. Blending comes before SplitOf,
        // which reads the final colours.
        if (side == int(Direction::Up) && d.grid.grasses == uint8_t(Grass::Both)) BlendGrass(d.grid, cell, colours);
        d.mesh.Join(first, layer, SplitOf(colours), MeshBuffers::Seen::Outside);
    }
}

void DrawCubes(const Drawing& d) {
    const auto& opaque = d.grid.opaque;
    // Bits 1 to 16 are z 0 to 15; bits 0 and 17 belong to the border, which hides sides but isn't
    // drawn.
    constexpr uint32_t Inside = 0x1FFFE;
    for (int y = 0; y < 16; y++)
        for (int x = 0; x < 16; x++) {
            const int row = CellGrid::RowAt(x, y);
            const uint32_t cubes = opaque[row] & Inside;
            if (!cubes) continue;
            // In the order of Direction. Shifting puts the neighbour's bit on the cell's own: for
            // solid cells at z 0 and 1 the row is 0b110, shifted left 0b1100, which leaves 0b010,
            // so only z 0 shows its south side. Upwards `covering` is asked, as some cells hide
            // the top below them without being opaque.
            const uint32_t open[Sides] = {cubes & ~(opaque[row] << 1),
                                          cubes & ~opaque[row + 1],
                                          cubes & ~(opaque[row] >> 1),
                                          cubes & ~opaque[row - 1],
                                          cubes & ~d.grid.covering[row + CellGrid::Side],
                                          cubes & ~opaque[row - CellGrid::Side]};
            uint32_t seen = open[0] | open[1] | open[2] | open[3] | open[4] | open[5];
            for (; seen; seen &= seen - 1) {
                const int bit = std::countr_zero(seen);
                uint32_t sides = 0;
                for (int side = 0; side < Sides; side++) sides |= (open[side] >> bit & 1) << side;
                DrawCube(d, x, y, bit - 1, sides, int(SubmeshID::Blocks));
            }
        }
}

}  // namespace Vantor::NativePlugin::Meshing
