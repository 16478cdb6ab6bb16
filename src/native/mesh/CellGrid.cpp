#include "native/mesh/CellGrid.h"

#include <algorithm>
#include <bit>

namespace Vantor::NativePlugin::Meshing {
namespace {

/// The columns around a section by x and z: before, at and after it.
struct Columns {
    const BlockData* cells[3][3];
    const LightData* light[3][3];

    explicit Columns(const MeshBuilderConfig& r)
        : cells{{r.bdat_backward_left_ptr, r.bdat_left_ptr, r.bdat_forward_left_ptr},
                {r.bdat_backward_ptr, r.bdat_current_ptr, r.bdat_forward_ptr},
                {r.bdat_backward_right_ptr, r.bdat_right_ptr, r.bdat_forward_right_ptr}},
          light{{r.ldat_backward_left_ptr, r.ldat_left_ptr, r.ldat_forward_left_ptr},
                {r.ldat_backward_ptr, r.ldat_current_ptr, r.ldat_forward_ptr},
                {r.ldat_backward_right_ptr, r.ldat_right_ptr, r.ldat_forward_right_ptr}} {}
};

/// What a cell means to those around it.
struct Meaning {
    bool isOpaque, covers, isOther, darkens;
    uint8_t grass;
};

Meaning MeaningOf(const BlockData& cell, const BlockKind& kind) {
    // Planned blocks are ghosts: drawn when shown, and in nobody's way.
    const bool isBuilt = !cell.IsBlueprint(), isFull = isBuilt && cell.GetHeight() == 15;
    const bool isUpperSlab = kind.shape == BlockType::Slab && cell._additionalData == 1;
    Meaning meaning;
    meaning.isOpaque = kind.opaque && isFull;
    meaning.covers = meaning.isOpaque || (kind.covers && isBuilt && !isUpperSlab);
    meaning.isOther = kind.drawn && !meaning.isOpaque && !cell.IsInvisibleBlueprint();
    meaning.darkens = kind.darkens && isFull;
    meaning.grass = uint8_t(GrassOf(cell));
    return meaning;
}

/// Where cells that follow each other lie in the world, and their light; null for air under open sky.
struct Stretch {
    const BlockData* cells = nullptr;
    const LightData* light = nullptr;

    void Copy(int count, BlockData* toCells, uint8_t* toLight) const {
        for (int i = 0; i < count; i++) toCells[i] = cells ? Orbweave::LoadCell(cells[i]) : BlockData();
        for (int i = 0; i < count; i++)
            toLight[i] = (light ? Orbweave::LoadLight(light[i]) : LightData::ResetLight)._light;
    }
};

}  // namespace

/// Gives the grid's rows their meaning and light. Cells that follow each other are mostly alike, so they are read in
/// runs.
class CellGrid::Reader {
public:
    Reader(CellGrid& grid, const BlockKinds& kinds) : _grid(grid), _kinds(kinds) { grid.grasses = 0; }

    void Read(size_t row, const uint8_t* levels) {
        const BlockData* cells = &_grid.cells[row * Side];
        uint16_t* light = &_grid.light[row * Side];
        for (int i = 0; i < Side; i++) light[i] = Light::Of(levels[i] >> 4, levels[i] & 15);
        uint32_t ends = 1u << Side, opaque = 0, covering = 0, others = 0, dark = 0;
        for (int i = 1; i < Side; i++)
            ends |= uint32_t(std::bit_cast<uint64_t>(cells[i]) != std::bit_cast<uint64_t>(cells[i - 1])) << i;
        for (int start = 0, end; ends; start = end, ends &= ends - 1) {
            end = std::countr_zero(ends);
            const Meaning meaning = MeaningOfKnown(cells[start]);
            const uint32_t run = (1u << end) - (1u << start);
            opaque |= run * meaning.isOpaque;
            covering |= run * meaning.covers;
            others |= run * meaning.isOther;
            dark |= run * meaning.darkens;
            _grid.grasses |= meaning.grass;
        }
        _grid.opaque[row] = opaque;
        _grid.covering[row] = covering;
        _grid.others[row] = others;
        if (!dark) return;
        for (int i = 0; i < Side; i++) light[i] = dark & Bits[i] ? Light::Dark : light[i];
    }

private:
    static constexpr auto Bits = [] {
        std::array<uint32_t, Side> bits;
        for (int i = 0; i < Side; i++) bits[i] = 1u << i;
        return bits;
    }();
    struct Known {
        uint64_t bytes = 0;  // air
        Meaning meaning{};
    };
    Meaning MeaningOfKnown(const BlockData& cell) {
        const auto bytes = std::bit_cast<uint64_t>(cell);
        Known& known = _known[cell._itemId % _known.size()];
        if (known.bytes != bytes) known = {bytes, MeaningOf(cell, _kinds[BlockKinds::SlotOf(cell)])};
        return known.meaning;
    }

    CellGrid& _grid;
    const BlockKinds& _kinds;
    std::array<Known, 32> _known;
};

// All is copied first, in a loop without decisions, so that the processor fetches many rows from memory at once.
void CellGrid::TakeSection(const MeshBuilderConfig& request, const BlockKinds& kinds) {
    const Columns columns(request);
    const bool isSimple = request.simple_light != 0;
    uint8_t levels[Cells];
    for (int y = -1; y <= 16; y++) {
        const int worldY = 16 * request.chunklet_idx + y;
        for (int x = -1; x <= 16; x++) {
            auto take = [&](int part, int z, int count) {
                Stretch from;
                if (worldY >= 0 && worldY < ChunkSizeY) {
                    const int column = x < 0 ? 0 : x < 16 ? 1 : 2, first = CellIndex(x & 15, worldY, z & 15);
                    if (columns.cells[column][part]) from.cells = columns.cells[column][part] + first;
                    if (columns.light[column][part] && !isSimple) from.light = columns.light[column][part] + first;
                }
                from.Copy(count, &cells[At(x, y, z)], &levels[At(x, y, z)]);
            };
            take(0, -1, 1);
            take(1, 0, 16);
            take(2, 16, 1);
        }
    }
    Reader reader(*this, kinds);
    for (size_t row = 0; row < opaque.size(); row++) reader.Read(row, &levels[row * Side]);
    // Nobody sees the world's underside.
    if (request.chunklet_idx == 0) std::fill_n(opaque.begin(), Side, (1u << Side) - 1);
}

void CellGrid::TakeModel(const MeshBuilderConfig& request, const BlockKinds& kinds, int x0, int y0, int z0) {
    Reader reader(*this, kinds);
    // Fully lit by sky and blocks: its renderer tints it.
    uint8_t levels[Side];
    std::ranges::fill(levels, 0xFF);
    cells.fill({});
    for (int y = -1; y <= 16; y++)
        for (int x = -1; x <= 16; x++) {
            // z fastest, then x, then y
            const int64_t first = (int64_t(y0 + y) * request.sizeX + x0 + x) * request.sizeZ + z0;
            if (unsigned(x0 + x) < unsigned(request.sizeX) && unsigned(y0 + y) < unsigned(request.sizeY))
                for (int z = -1; z <= 16; z++)
                    if (unsigned(z0 + z) < unsigned(request.sizeZ))
                        cells[At(x, y, z)] = Orbweave::LoadCell(request.bdat_current_ptr[first + z]);
            reader.Read(RowAt(x, y), levels);
        }
}

}  // namespace Vantor::NativePlugin::Meshing
