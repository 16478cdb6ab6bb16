#pragma once
#include "native/TestWorld.h"
#include "support/GeneratedWorld.h"

// The cells that the terrain generator gives a world of this seed.
inline void FillWithLandscape(TestWorld::World& world, int64_t seed = 7) {
    Tests::GeneratedWorld landscape(seed);
    for (int row = 0; row < world.Size; row++)
        for (int column = 0; column < world.Size; column++)
            world.At(column, row)->Cells = landscape.ColumnAt(16 * column, 16 * row).cells;
}
