/*
 * Builds small worlds in memory and has the native library mesh them. TestColumns owns cells and
 * light; a test fills them, lets SpreadLight work out the light and gets from Request a
 * configuration that points into them. BlockMesh::Make runs such a request and copies the result
 * into lists of its own. ModelRequest does the same for a loose box of cells without light or
 * neighbours. Requests own nothing, so columns, cells and tables must outlive the meshing.
 */
#pragma once
#include <algorithm>
#include <array>
#include <memory>
#include <vector>

#include "native/NativePlugin.h"
#include "shared/types/BlockDatas.h"

namespace Tests {

namespace Plugin = Vantor::NativePlugin;
using Vantor::Orbweave::BlockData;
using Vantor::Orbweave::LightData;

/// A meshing result, copied as the game copies it.
struct BlockMesh {
    // CopyMeshArray writes straight into lists of these structs, so their fields and order have to
    // stay as the library lays them out.
    struct Position {
        float x, y, z;
    };
    struct Colour {
        uint8_t r, g, b, a;
    };
    struct Uv {
        float u, v;
    };
    std::vector<Position> positions;
    std::vector<Colour> colours;
    std::vector<Uv> uvs;
    std::array<std::vector<int32_t>, Vantor::NativePlugin::SubmeshCount> indices;
    int visibility = 0;

    /// Meshes the request and frees what the library held.
    static BlockMesh Make(const Vantor::NativePlugin::MeshBuilderConfig& request) {
        using namespace Vantor::NativePlugin;
        MeshResult result{};
        std::vector<uint8_t> scratch(32768);
        // The library works in this buffer, which is owned here and lives until the result has
        // been freed.
        result.cull_ptr = scratch.data();
        CalculateMesh(&result, &request);
        BlockMesh mesh;
        // The list gets its size first, because the library writes into its memory. The type picks
        // the array: 0 to 2 for the vertices' data, and from 3 on one for each submesh, so layer 1
        // is array 4.
        auto copy = [&](auto& list, int count, int type) {
            list.resize(static_cast<size_t>(count));
            if (count > 0) CopyMeshArray(list.data(), &result, type);
        };
        copy(mesh.positions, result.vertex_count, 0);
        copy(mesh.colours, result.vertex_count, 1);
        copy(mesh.uvs, result.vertex_count, 2);
        for (int layer = 0; layer < SubmeshCount; layer++)
            copy(mesh.indices[static_cast<size_t>(layer)], result.index_count[layer], 3 + layer);
        mesh.visibility = result.visibility_flags;
        // Only after the last copy, since the arrays are read through the result until then.
        FreeNativeRes(&result);
        return mesh;
    }
    int Triangles() const {
        size_t count = 0;
        // Three indices make a triangle: lists of 6 and 12 give 2 + 4 = 6.
        for (const auto& list : indices) count += list.size() / 3;
        return static_cast<int>(count);
    }
};

/// The tables that a meshing request points to.
struct MeshTables {
    // Borrowed pointers, which are handed on to the requests as they are.
    const Vantor::Orbweave::Configuration* blocks;
    const Vantor::Orbweave::FaceConfiguration* boxes;
    const float* tileCoordinates;
    const uint16_t* remap;
};

/// A square of columns with cells and light, to mesh sections of. Positions count from the first column's corner.
class TestColumns {
public:
    explicit TestColumns(int side = 1) : _side(side), _columns(size_t(side * side)) {
        for (auto& column : _columns) column = std::make_unique<Column>();
    }

    int Side() const { return _side; }

    // x = 18 is cell 2 of column 1. Coordinates must lie within the square, and nothing checks
    // them here: -1 / 16 is 0, so -1 would mean cell 15 of the first column.
    BlockData& At(int x, int y, int z) {
        return Of(x / 16, z / 16)->cells[size_t(Plugin::CellIndex(x & 15, y, z & 15))];
    }
    LightData& LightAt(int x, int y, int z) {
        return Of(x / 16, z / 16)->light[size_t(Plugin::CellIndex(x & 15, y, z & 15))];
    }
    // Both ends belong to the box: 0 to 15 are sixteen cells, and an end below its start fills
    // nothing.
    void Fill(int x0, int x1, int y0, int y1, int z0, int z1, BlockData cell) {
        for (int y = y0; y <= y1; y++)
            for (int x = x0; x <= x1; x++)
                for (int z = z0; z <= z1; z++) At(x, y, z) = cell;
    }

    /// Sky light from above that weakens by one a step sideways; `blocks` tells what stops it and what glows.
    void SpreadLight(const Vantor::Orbweave::Configuration* blocks) {
        const int size = 16 * _side;
        struct Place {
            int x, y, z;
        };
        std::vector<Place> sky, lamps;
        auto slot = [&](const BlockData& cell) -> const auto& {
            return blocks[Vantor::Orbweave::Configuration::SlotOf(cell._itemId, cell._decorId)];
        };
        // Air never stops light, and another block does only when it has neither kind of
        // transparency. The row is that of the item alone, while the glow is looked up by item and
        // decor.
        auto stops = [&](const BlockData& cell) {
            const auto& row = blocks[cell._itemId];
            return cell._itemId != 0 && !row.transparency && !row.light_transparency;
        };
        for (int x = 0; x < size; x++)
            for (int z = 0; z < size; z++) {
                // Goes from the top down: the first block that stops light closes all below it.
                bool isOpen = true;
                for (int y = 127; y >= 0; y--) {
                    isOpen = isOpen && !stops(At(x, y, z));
                    const uint8_t glow = At(x, y, z)._itemId ? slot(At(x, y, z)).light_level : 0;
                    // Sky light sits in the upper four bits, lamp light in the lower: an open cell
                    // with glow 14 gets 0xFE. This overwrites what was there, so light set by hand
                    // before is lost.
                    LightAt(x, y, z) = LightData(uint8_t((isOpen ? 0xF0 : 0) | glow));
                    if (isOpen) sky.push_back({x, y, z});
                    if (glow) lamps.push_back({x, y, z});
                }
            }
        // The list grows while it is read and so serves as a queue. Only the target cell is asked
        // whether it stops light, so a lamp in a solid block still shines out of it.
        auto spread = [&](std::vector<Place>& places, int shift) {
            for (size_t i = 0; i < places.size(); i++) {
                // A copy, because push_back below may move the list's memory.
                const Place from = places[i];
                const int level = (LightAt(from.x, from.y, from.z)._light >> shift & 15) - 1;
                constexpr int Steps[6][3] = {{1, 0, 0}, {-1, 0, 0}, {0, 1, 0}, {0, -1, 0}, {0, 0, 1}, {0, 0, -1}};
                for (const auto& s : Steps) {
                    const Place to = {from.x + s[0], from.y + s[1], from.z + s[2]};
                    if (to.x < 0 || to.x >= size || to.z < 0 || to.z >= size || to.y < 0 || to.y > 127) continue;
                    uint8_t& light = LightAt(to.x, to.y, to.z)._light;
                    // Light is only ever raised, which brings the spreading to an end; at level 0
                    // no neighbour is darker.
                    if (stops(At(to.x, to.y, to.z)) || (light >> shift & 15) >= level) continue;
                    // Changes one half and keeps the other: 0x3E with sky level 9 becomes 0x9E.
                    light = uint8_t((light & ~(15 << shift)) | level << shift);
                    places.push_back(to);
                }
            }
        };
        spread(sky, 4);
        spread(lamps, 0);
    }

    /// The request that the game makes for a section; columns outside the square are missing.
    Plugin::MeshBuilderConfig Request(const MeshTables& tables, int columnX, int columnZ, int section) {
        Plugin::MeshBuilderConfig r{};
        r.bcfg_ptr = tables.blocks;
        r.face_ptr = tables.boxes;
        r.tcoord_ptr = tables.tileCoordinates;
        r.remap_ptr = tables.remap;
        r.tile_scale = 0.03125f;
        r.max_sky_light = 0x1111;
        r.light_scale_b = 0x15555;
        r.light_scale_k = 397;
        r.night_sky_light = 48;
        r.sizeX = r.sizeY = r.sizeZ = 16;
        r.isChunk = 1;
        r.chunklet_idx = section;
        // Writes into the request's own pointers, for cells and light alike. Later changes to the
        // columns are seen through them, as they aren't copies.
        auto set = [&](int dx, int dz, const BlockData*& cells, const LightData*& light) {
            Column* column = Of(columnX + dx, columnZ + dz);
            cells = column ? column->cells.data() : nullptr;
            light = column ? column->light.data() : nullptr;
        };
        set(0, 0, r.bdat_current_ptr, r.ldat_current_ptr);
        set(0, 1, r.bdat_forward_ptr, r.ldat_forward_ptr);
        set(1, 1, r.bdat_forward_right_ptr, r.ldat_forward_right_ptr);
        set(-1, 1, r.bdat_forward_left_ptr, r.ldat_forward_left_ptr);
        set(0, -1, r.bdat_backward_ptr, r.ldat_backward_ptr);
        set(1, -1, r.bdat_backward_right_ptr, r.ldat_backward_right_ptr);
        set(-1, -1, r.bdat_backward_left_ptr, r.ldat_backward_left_ptr);
        set(1, 0, r.bdat_right_ptr, r.ldat_right_ptr);
        set(-1, 0, r.bdat_left_ptr, r.ldat_left_ptr);
        return r;
    }

private:
    struct Column {
        std::vector<BlockData> cells =
            std::vector<BlockData>(Plugin::ChunkCells, Vantor::Orbweave::BlockDatas::AirBlock);
        std::vector<LightData> light = std::vector<LightData>(Plugin::ChunkCells, LightData::ResetLight);
    };

    Column* Of(int x, int z) {
        // Each coordinate is checked by itself: with a side of 2, column (1, -1) would otherwise
        // get index 1, which is column (0, 1).
        return x >= 0 && z >= 0 && x < _side && z < _side ? _columns[size_t(x * _side + z)].get() : nullptr;
    }

    int _side;
    std::vector<std::unique_ptr<Column>> _columns;
};

/// A model outside the world: z fastest, then x, then y.
inline Plugin::MeshBuilderConfig ModelRequest(const MeshTables& tables, const std::vector<BlockData>& cells, int sizeX,
                                              int sizeY, int sizeZ) {
    Plugin::MeshBuilderConfig r{};
    r.bcfg_ptr = tables.blocks;
    r.face_ptr = tables.boxes;
    r.tcoord_ptr = tables.tileCoordinates;
    r.remap_ptr = tables.remap;
    // Must hold sizeX * sizeY * sizeZ cells. In a model of 2 by 3 by 4, the cell (1, 2, 3) has
    // index (2 * 2 + 1) * 4 + 3 = 23, the last one. Light and neighbours stay null.
    r.bdat_current_ptr = cells.data();
    r.tile_scale = 0.03125f;
    r.simple_light = -1;
    r.sizeX = sizeX;
    r.sizeY = sizeY;
    r.sizeZ = sizeZ;
    r.customId = r.customSize = -1;
    return r;
}

}  // namespace Tests
