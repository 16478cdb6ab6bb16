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
    return meaning;
}

/// The cells of one row and their light, on the way into the grid.
struct Row {
    BlockData cells[CellGrid::Side];
    uint8_t light[CellGrid::Side];

    /// From z on; without cells there is air, without light open sky.
    void Take(int z, int count, const BlockData* from, const LightData* lit) {
        BlockData* toCells = cells + z + 1;
        uint8_t* toLight = light + z + 1;
        if (!from)
            std::fill_n(toCells, count, BlockData());
        else
            for (int i = 0; i < count; i++) toCells[i] = Orbweave::LoadCell(from[i]);
        if (!lit)
            std::fill_n(toLight, count, LightData::ResetLight._light);
        else
            for (int i = 0; i < count; i++) toLight[i] = Orbweave::LoadLight(lit[i])._light;
    }
};

}  // namespace

/// Reads rows into the grid. Cells that follow each other are mostly alike, so they are read in runs.
class CellGrid::Reader {
public:
    Reader(CellGrid& grid, const BlockKinds& kinds) : _grid(grid), _kinds(kinds) {}

    void Put(int x, int y, const Row& row) {
        const auto at = size_t(RowAt(x, y));
        _grid.opaque[at] = _grid.covering[at] = _grid.others[at] = 0;
        std::copy_n(row.cells, Side, &_grid.cells[at * Side]);
        uint16_t* light = &_grid.light[at * Side];
        for (int i = 0; i < Side; i++) light[i] = Light::Of(row.light[i] >> 4, row.light[i] & 15);
        for (int start = 0, end; start < Side; start = end) {
            const auto bytes = std::bit_cast<uint64_t>(row.cells[start]);
            for (end = start + 1; end < Side && std::bit_cast<uint64_t>(row.cells[end]) == bytes;) end++;
            if (bytes != _last) _meaning = MeaningOf(row.cells[start], _kinds[BlockKinds::SlotOf(row.cells[start])]);
            _last = bytes;
            const uint32_t run = (1u << end) - (1u << start);
            if (_meaning.isOpaque) _grid.opaque[at] |= run;
            if (_meaning.covers) _grid.covering[at] |= run;
            if (_meaning.isOther) _grid.others[at] |= run;
            if (_meaning.darkens) std::fill(light + start, light + end, Light::Dark);
        }
    }

private:
    CellGrid& _grid;
    const BlockKinds& _kinds;
    uint64_t _last = 0;  // air
    Meaning _meaning{};
};

void CellGrid::TakeSection(const MeshBuilderConfig& request, const BlockKinds& kinds) {
    const Columns columns(request);
    const bool isSimple = request.simple_light != 0;
    Reader reader(*this, kinds);
    for (int y = -1; y <= 16; y++) {
        const int worldY = 16 * request.chunklet_idx + y;
        for (int x = -1; x <= 16; x++) {
            Row row;
            auto take = [&](int part, int z, int count) {
                const int column = x < 0 ? 0 : x < 16 ? 1 : 2, first = CellIndex(x & 15, worldY, z & 15);
                const BlockData* cells = columns.cells[column][part];
                const LightData* light = isSimple ? nullptr : columns.light[column][part];
                row.Take(z, count, cells ? cells + first : nullptr, light ? light + first : nullptr);
            };
            if (worldY >= 0 && worldY < ChunkSizeY) {
                take(0, -1, 1);
                take(1, 0, 16);
                take(2, 16, 1);
            } else {
                row.Take(-1, Side, nullptr, nullptr);
            }
            reader.Put(x, y, row);
        }
    }
    // Nobody sees the world's underside.
    if (request.chunklet_idx == 0) std::fill_n(opaque.begin(), Side, (1u << Side) - 1);
}

void CellGrid::TakeModel(const MeshBuilderConfig& request, const BlockKinds& kinds, int x0, int y0, int z0) {
    Reader reader(*this, kinds);
    for (int y = -1; y <= 16; y++)
        for (int x = -1; x <= 16; x++) {
            Row row{};
            // Fully lit by sky and blocks: its renderer tints it.
            std::fill_n(row.light, Side, uint8_t(0xFF));
            // z fastest, then x, then y
            const int64_t first = (int64_t(y0 + y) * request.sizeX + x0 + x) * request.sizeZ + z0;
            if (unsigned(x0 + x) < unsigned(request.sizeX) && unsigned(y0 + y) < unsigned(request.sizeY))
                for (int z = -1; z <= 16; z++)
                    if (unsigned(z0 + z) < unsigned(request.sizeZ))
                        row.cells[z + 1] = Orbweave::LoadCell(request.bdat_current_ptr[first + z]);
            reader.Put(x, y, row);
        }
}

}  // namespace Vantor::NativePlugin::Meshing
