#pragma once

#include "world/storage/EvolvedBlocks.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

// Writes a cell of a loaded chunk and notes the change in a batch.
inline void WriteCell(const BlockDataPosition& position, const BlockData& newBlock, EvolvedBlocks& updated) {
    BlockData oldBlock = position.SetBlock(newBlock, {.Render = true});
    IWorld::AddUpdatedBlock(updated, position.Chunk, position.WorldPos, oldBlock, newBlock);
}

}  // namespace Vantor::Cubora
