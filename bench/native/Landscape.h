#pragma once
#include "native/TestWorld.h"
#include "support/GeneratedWorld.h"

// Far enough apart for other biomes.
inline constexpr int Sites = 24, BetweenSites = 1600;

// The cells that the terrain generator gives a world, at one of its sites.
inline void FillWithLandscape(TestWorld::World& world, int site = 0) {
    Tests::GeneratedWorld landscape(7);
    for (int row = 0; row < world.Size; row++)
        for (int column = 0; column < world.Size; column++)
            world.At(column, row)->Cells = landscape.ColumnAt(site * BetweenSites + 16 * column, 16 * row).cells;
}
