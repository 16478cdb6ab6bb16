#include "native/mesh/CellGrid.h"

#include <bit>

namespace Vantor::NativePlugin::Meshing {
namespace {

constexpr uint8_t FullSky = LightData::ResetLight.AllLight();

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

constexpr BlockData Air;

}  // namespace

/// Fills one row. Cells that follow each other are mostly alike, so what a cell means is kept for the next one.
class CellGrid::Row {
public:
    Row(CellGrid& grid, const BlockKinds& kinds, int x, int y)
        : _grid(grid),
          _kinds(kinds),
          _row(RowAt(x, y)),
          _cells(&grid.cells[size_t(_row * Side + 1)]),
          _light(&grid.light[size_t(_row * Side + 1)]) {}
    ~Row() {
        _grid.opaque[size_t(_row)] = _opaque;
        _grid.others[size_t(_row)] = _others;
    }

    void Put(int z, BlockData cell, uint8_t light) {
        if (const auto bytes = std::bit_cast<uint64_t>(cell); bytes != _bytes) {
            _bytes = bytes;
            Read(cell);
        }
        _cells[z] = cell;
        _light[z] = _darkens ? Light::Dark : Light::Of(light >> 4, light & 15);
        _opaque |= _isOpaque << (z + 1);
        _others |= _isOther << (z + 1);
    }
    void Close() { _opaque = (1u << Side) - 1; }

private:
    void Read(const BlockData& cell) {
        const BlockKind& kind = _kinds[BlockKinds::SlotOf(cell)];
        // Planned blocks are ghosts: drawn when shown, and in nobody's way.
        const bool isSolid = cell.GetHeight() == 15 && !cell.IsBlueprint();
        _isOpaque = kind.opaque && isSolid;
        _darkens = kind.darkens && isSolid;
        _isOther = kind.drawn && !_isOpaque && !cell.IsInvisibleBlueprint();
    }

    CellGrid& _grid;
    const BlockKinds& _kinds;
    const int _row;
    BlockData* const _cells;
    uint16_t* const _light;
    uint64_t _bytes = 0;  // air
    uint32_t _isOpaque = 0, _isOther = 0, _opaque = 0, _others = 0;
    bool _darkens = false;
};

void CellGrid::TakeSection(const MeshBuilderConfig& request, const BlockKinds& kinds) {
    Columns columns(request);
    const bool simple = request.simple_light != 0;
    const int bottom = 16 * request.chunklet_idx;
    for (int y = -1; y <= 16; y++) {
        int worldY = bottom + y;
        for (int x = -1; x <= 16; x++) {
            Row row(*this, kinds, x, y);
            if (worldY < 0 || worldY >= ChunkSizeY) {
                // Nobody sees the world's underside; above it is open sky.
                for (int z = -1; z <= 16; z++) row.Put(z, Air, FullSky);
                if (worldY < 0) row.Close();
                continue;
            }
            int column = x < 0 ? 0 : x < 16 ? 1 : 2;
            int first = CellIndex(x & 15, worldY, 0);
            auto take = [&](int part, int z, int end) {
                const BlockData* from = columns.cells[column][part];
                const LightData* lit = simple ? nullptr : columns.light[column][part];
                for (; z < end; z++) {
                    const int index = first + (z & 15);
                    row.Put(z, from ? Orbweave::LoadCell(from[index]) : Air,
                            lit ? Orbweave::LoadLight(lit[index])._light : FullSky);
                }
            };
            take(0, -1, 0);
            take(1, 0, 16);
            take(2, 16, 17);
        }
    }
}

void CellGrid::TakeModel(const MeshBuilderConfig& request, const BlockKinds& kinds, int x0, int y0, int z0) {
    for (int y = -1; y <= 16; y++)
        for (int x = -1; x <= 16; x++) {
            Row row(*this, kinds, x, y);
            bool inside = unsigned(x0 + x) < unsigned(request.sizeX) && unsigned(y0 + y) < unsigned(request.sizeY);
            for (int z = -1; z <= 16; z++) {
                bool here = inside && unsigned(z0 + z) < unsigned(request.sizeZ);
                // z fastest, then x, then y
                size_t index = here ? (size_t(y0 + y) * request.sizeX + x0 + x) * request.sizeZ + z0 + z : 0;
                // Fully lit by sky and blocks: its renderer tints it.
                row.Put(z, here ? Orbweave::LoadCell(request.bdat_current_ptr[index]) : Air, 0xFF);
            }
        }
}

}  // namespace Vantor::NativePlugin::Meshing
