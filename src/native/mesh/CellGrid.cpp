#include "native/mesh/CellGrid.h"

#include <atomic>
#include <bit>

namespace Vantor::NativePlugin::Meshing {
namespace {

constexpr uint8_t FullSky = LightData::ResetLight.AllLight();

uint8_t LoadLight(const LightData* light, int index) {
    if (!light) return FullSky;
    return std::atomic_ref<uint8_t>(const_cast<LightData*>(light)[index]._light).load(std::memory_order_relaxed);
}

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

inline void CellGrid::Put(int row, int z, BlockData cell, int lightByte, const BlockKinds& kinds) {
    const BlockKind& kind = kinds[BlockKinds::SlotOf(cell)];
    // Planned blocks are ghosts: drawn when shown, and in nobody's way.
    bool planned = cell.IsBlueprint();
    bool isFull = cell.GetHeight() == 15;
    uint32_t isOpaque = kind.opaque && isFull && !planned;
    uint32_t isOther = kind.drawn && !isOpaque && (!planned || cell.IsVisible());
    uint16_t darkens = kind.darkens && isFull && !planned;
    int at = row * Side + z + 1;
    cells[at] = cell;
    light[at] = darkens ? Light::Dark : Light::Of(lightByte >> 4, lightByte & 15);
    opaque[row] |= isOpaque << (z + 1);
    others[row] |= isOther << (z + 1);
}

void CellGrid::TakeSection(const MeshBuilderConfig& request, const BlockKinds& kinds) {
    Columns columns(request);
    const bool simple = request.simple_light != 0;
    const int bottom = 16 * request.chunklet_idx;
    for (int y = -1; y <= 16; y++) {
        int worldY = bottom + y;
        for (int x = -1; x <= 16; x++) {
            int row = RowAt(x, y);
            opaque[row] = others[row] = 0;
            if (worldY < 0 || worldY >= ChunkSizeY) {
                // Nobody sees the world's underside; above it is open sky.
                for (int z = -1; z <= 16; z++) Put(row, z, Air, FullSky, kinds);
                if (worldY < 0) opaque[row] = (1 << Side) - 1;
                continue;
            }
            int column = x < 0 ? 0 : x < 16 ? 1 : 2;
            int first = CellIndex(x & 15, worldY, 0);
            auto take = [&](int part, int z) {
                const BlockData* from = columns.cells[column][part];
                int index = first + (z & 15);
                Put(row, z, from ? Orbweave::LoadCell(from[index]) : Air,
                    simple ? FullSky : LoadLight(columns.light[column][part], index), kinds);
            };
            take(0, -1);
            for (int z = 0; z < 16; z++) take(1, z);
            take(2, 16);
        }
    }
}

void CellGrid::TakeModel(const MeshBuilderConfig& request, const BlockKinds& kinds, int x0, int y0, int z0) {
    for (int y = -1; y <= 16; y++)
        for (int x = -1; x <= 16; x++) {
            int row = RowAt(x, y);
            opaque[row] = others[row] = 0;
            bool inside = unsigned(x0 + x) < unsigned(request.sizeX) && unsigned(y0 + y) < unsigned(request.sizeY);
            for (int z = -1; z <= 16; z++) {
                bool here = inside && unsigned(z0 + z) < unsigned(request.sizeZ);
                // z fastest, then x, then y
                size_t index = here ? (size_t(y0 + y) * request.sizeX + x0 + x) * request.sizeZ + z0 + z : 0;
                // Fully lit by sky and blocks: its renderer tints it.
                Put(row, z, here ? Orbweave::LoadCell(request.bdat_current_ptr[index]) : Air, 0xFF, kinds);
            }
        }
}

}  // namespace Vantor::NativePlugin::Meshing
