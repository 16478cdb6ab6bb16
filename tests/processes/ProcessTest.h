/*
 * Lets tests lay down, read and count blocks in boxes of cells measured from the spawn point. The
 * box helpers share one walker, ForBox, which hands world cells to a callback that fills or
 * counts, and the frame and beacon builders are made of such fills. A fill is gathered first and
 * reaches the world as one update.
 */
#pragma once

#include "entities/ai/IDropManager.h"
#include "items/DropableItem.h"
#include "shared/types/BlockDatas.h"
#include "support/PlayTest.h"
#include "world/storage/EvolvedBlocks.h"

namespace Vantor::Cubora {

// The real game, with ways to build and to look at whole boxes of cells. Places count from the spawn point.
class ProcessTest : public PlayTest {
protected:
    using PlayTest::PlayTest;
    using enum ItemId;

    static BlockData BlockAt(int x, int y, int z) { return World().GetBlockData(At(x, y, z)); }
    static ItemId IdAt(int x, int y, int z) { return BlockAt(x, y, z).ItemId(); }
    static void Set(int x, int y, int z, ItemId id, uint8_t decor = 0) { Put(At(x, y, z), BlockData(id, decor)); }

    // Both corners belong to the box, so equal corners visit one cell. If high lies below low on
    // some axis, nothing is visited.
    static void ForBox(Vector3i low, Vector3i high, const std::function<void(Vector3i)>& visit) {
        for (int y = low.y; y <= high.y; y++)
            for (int x = low.x; x <= high.x; x++)
                for (int z = low.z; z <= high.z; z++) visit(At(x, y, z));
    }
    static void Fill(Vector3i low, Vector3i high, ItemId id, uint8_t decor = 0) {
        EvolvedBlocks box;
        ForBox(low, high, [&](Vector3i cell) { World().AddUpdatedBlock(box, cell, BlockData(id, decor)); });
        World().UpdateBlockWithRender(box);
    }
    static int Count(Vector3i low, Vector3i high, ItemId id) {
        int count = 0;
        ForBox(low, high, [&](Vector3i cell) { count += World().GetBlockData(cell).ItemId() == id; });
        return count;
    }
    // Along x, with its lowest corner there.
    static void BuildFrame(Vector3i corner, int width = 4, int height = 5) {
        Fill(corner, corner + Vector3i(width - 1, height - 1, 0), Obsidian);
        // Hollows out the solid slab and leaves a border one block thick: the default 4 by 5 gets
        // an opening of 2 by 3.
        Fill(corner + Vector3i(1, 1, 0), corner + Vector3i(width - 2, height - 2, 0), Air);
    }
    // Layers lie below top and widen downwards: layer 1 is 3 by 3 iron one block down, layer 2 is
    // 5 by 5 gold two blocks down.
    static void BuildBeacon(Vector3i top, int layers) {
        for (int layer = 1; layer <= layers; layer++)
            Fill(top + Vector3i(-layer, -layer, -layer), top + Vector3i(layer, -layer, layer),
                 layer % 2 ? Block_of_Iron : Block_of_Gold);
        Set(top.x, top.y, top.z, Beacon);
    }
};

}  // namespace Vantor::Cubora
