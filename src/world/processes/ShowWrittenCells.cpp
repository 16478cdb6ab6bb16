/*
 * Compares a written batch with the blocks that stand now, drops the cells that differ and passes
 * the rest on to be rendered.
 */
#include "world/processes/ShowWrittenCells.h"

#include "world/storage/Chunk.h"
#include "world/storage/EvolvedBlocks.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

void ShowWrittenCells(IWorld& world, EvolvedBlocks written) {
    for (Chunk* chunk : written.Chunks) {
        // Columns that aren't stable are not compared; their cells stay in the batch as they are.
        const auto found = chunk->IsStable() ? written.Blocks.find(chunk->WorldPos().Pos) : written.Blocks.end();
        if (found == written.Blocks.end()) continue;
        auto& [corner, cells] = *found;
        UpdatedBlocks standing;
        for (size_t i = 0; i < cells.WorldPositions.size(); i++)
            if (chunk->GetBlock(cells.WorldPositions[i] - corner) == cells.NewBlocks[i])
                standing.Add(cells.WorldPositions[i], cells.OldBlocks[i], cells.NewBlocks[i]);
        cells = std::move(standing);
        // Erasing ends the life of corner and cells, so it has to come last.
        if (cells.WorldPositions.empty()) written.Blocks.erase(found);
    }
    world.UpdateBlockWithRender(written, {.Considered = false});
}

}  // namespace Vantor::Cubora
