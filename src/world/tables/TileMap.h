#pragma once
#include <array>
#include <cstdint>

#include "shared/types/ItemId.h"

namespace Vantor::Cubora {

using namespace Orbweave;

/// Which six tiles of the block atlas a block kind and decor show. A tile id is one set of six, in the order of
/// Direction for a block that faces south. Built on first use.
class TileMap {
public:
    static constexpr int TileIds = 414, Entries = TileIds * 6 * 2;

    /// Tile ids by what GetTileID answers; 0, six empty tiles, where nothing is mapped.
    static const std::array<uint16_t, 65536>& remap_table();
    /// Column and row of each tile.
    static const std::array<uint8_t, Entries>& tile_map_array_new_32();
    /// The same as texture coordinates of the tile's lowest corner.
    static const std::array<float, Entries>& tile_coords();

    static int GetTileID(ItemId itemId, uint8_t decor);
};

}  // namespace Vantor::Cubora
