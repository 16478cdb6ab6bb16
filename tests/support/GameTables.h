#pragma once

#include "support/TestColumns.h"
#include "world/tables/BlockMap.h"
#include "world/tables/TileMap.h"

namespace Tests {

// What the game tells the world library about its blocks' looks.
inline MeshTables GameTables() {
    using namespace Vantor::Cubora;
    return {BlockMap::config().data(), BlockMap::face_config().data(), TileMap::tile_coords().data(),
            TileMap::remap_table().data()};
}

}  // namespace Tests
