#pragma once
#include <array>
#include <cstdint>

#include "native/mesh/BlockKinds.h"
#include "native/mesh/Geometry.h"

namespace Vantor::NativePlugin::Meshing {

/// Light of a cell or the sum over four cells: sky light, block light and how many cells are dark for being solid.
struct Light {
    static constexpr uint16_t Dark = 1 << 12;
    static constexpr uint16_t Of(int sky, int block) { return uint16_t(sky | block << 6); }
    static constexpr int Sky(int light) { return light & 63; }
    static constexpr int Block(int light) { return light >> 6 & 63; }
    static constexpr int DarkCells(int light) { return light >> 12; }
};

enum class Grass { None = 0, Green = 1, Dry = 2, Both = 3 };
inline Grass GrassOf(const BlockData& cell) {
    if (cell._itemId != uint8_t(ItemId::Grass_Block)) return Grass::None;
    return cell._decorId == 0 ? Grass::Green : cell._decorId == 2 ? Grass::Dry : Grass::None;
}

/// A section's cells and light with the layer of cells around them, copied once so that everything that follows sees
/// one state of the world. z is the fastest axis.
struct CellGrid {
    static constexpr int Side = 18, X = Side, Y = Side * Side, Cells = Side * Side * Side;
    static constexpr int StepOf(Step s) { return s.x * X + s.y * Y + s.z; }
    /// x, y and z are -1 to 16.
    static constexpr int At(int x, int y, int z) { return (y + 1) * Y + (x + 1) * X + z + 1; }
    static constexpr int RowAt(int x, int y) { return (y + 1) * Side + x + 1; }

    std::array<BlockData, Cells> cells;
    std::array<uint16_t, Cells> light;
    /// A bit for each cell of a row, z + 1: hides what lies behind; hides the top of the block below; isn't opaque but
    /// drawn.
    std::array<uint32_t, Side * Side> opaque, covering, others;
    /// Which kinds of grass there are, a bit each.
    uint8_t grasses;

    void TakeSection(const MeshBuilderConfig& request, const BlockKinds& kinds);
    /// Sixteen cells a side of a model, from (x0, y0, z0) on; air lies around it.
    void TakeModel(const MeshBuilderConfig& request, const BlockKinds& kinds, int x0, int y0, int z0);

    bool IsOpaque(int cell) const { return opaque[cell / Side] >> (cell % Side) & 1; }

private:
    class Reader;
};

}  // namespace Vantor::NativePlugin::Meshing
