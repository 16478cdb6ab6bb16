#pragma once
#include <array>
#include <cstdint>

#include "shared/types/BlockData.h"
#include "shared/types/Vector2i.h"
#include "world/tables/Tile.h"

namespace Vantor::Cubora {

using namespace Orbweave;

/// Column (x) and row (z) of a block's six tiles, in the order of Direction for a block that faces south.
using FaceTiles = std::array<Vector2i, 6>;

/// The tiles of the block atlas for the cube around a head that is stuck in a block. The world's own faces have theirs
/// from TileMap.
class TileSet {
public:
    /// Six empty tiles for what isn't known. The same row for the same question.
    static const FaceTiles& GetTiles(ItemId itemId, int decorId, uint8_t addData);
};

/// The tiles of the painting texture: a grid of its own, 16 x 16.
class PaintingTileSet {
public:
    /// `addData` is the part of the picture; one that it doesn't have shows the empty tile.
    static FaceTiles GetTile(ItemId id, int decorId, uint8_t addData);
};

/// The tile that a cell, planned or not, shows towards `direction` when it is turned to `faceDirection`. Without a real
/// face direction it counts as unturned.
Tile TexturePosition(const BlockData& cell, Direction direction, Direction faceDirection, uint8_t addData);

}  // namespace Vantor::Cubora
