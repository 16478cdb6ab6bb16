/*
 * Builds a square of 16 * side blocks from sines and remainders, without dice, so equal arguments
 * give equal land. Light is spread last, once the blocks it depends on stand.
 */
#pragma once
#include <cmath>

#include "support/TestColumns.h"

namespace Tests {

/// Grassy hills with ores, plants, a lake and, if asked for, trees.
inline TestColumns Landscape(int side, bool hasTrees, const Vantor::Orbweave::Configuration* blocks) {
    using enum Vantor::Orbweave::ItemId;
    const int size = 16 * side;
    TestColumns world(side);
    for (int x = 0; x < size; x++)
        for (int z = 0; z < size; z++) {
            // Lies between 64 and 76; x = 0, z = 0 gives 73. Water fills up to 67, so only lower
            // ground becomes lake.
            const int top = 70 + int(std::lround(3 * std::sin(x * 0.21) + 3 * std::cos(z * 0.17)));
            for (int y = 0; y <= top; y++)
                world.At(x, y, z) = BlockData(y == top                   ? Grass_Block
                                              : y > top - 4              ? Dirt
                                              : (x * 7 + y * 3 + z) % 40 ? Stone
                                                                         : Coal_Ore);
            for (int y = top + 1; y <= 67; y++) world.At(x, y, z) = BlockData(Flowing_Water);
            if (top > 67 && (x * 31 + z * 17) % 13 == 0)
                world.At(x, top + 1, z) = BlockData({.ItemId = Shrub, .DecorId = 1, .Height = 8});
            // Trees stand 7 apart for crowns 5 wide. Starting at 3 and ending at size - 4 keeps
            // the crowns inside the world.
            if (!hasTrees || top <= 67 || x % 7 != 3 || z % 7 != 3 || x > size - 4 || z > size - 4) continue;
            for (int y = top + 1; y < top + 6; y++) world.At(x, y, z) = BlockData(Wood);
            for (int dx = -2; dx <= 2; dx++)
                for (int dz = -2; dz <= 2; dz++)
                    for (int y = top + 4; y < top + 6; y++)
                        if (dx || dz) world.At(x + dx, y, z + dz) = BlockData(Leaves);
        }
    world.SpreadLight(blocks);
    return world;
}

}  // namespace Tests
