/*
 * Places one block in an air cell if CheckGround accepts the block below, and otherwise returns
 * false with the chunk unchanged.
 */
#include "world/spare/SingleBlockFeatureGenerator.h"

#include "world/storage/Chunk.h"
#include "world/storage/EvolvedBlocks.h"

namespace Vantor::Cubora {

bool SingleBlockFeatureGenerator::GenerateFeature(Chunk& chunk, Vector3i position, bool, EvolvedBlocks& updated) {
    // Emptied before the checks, so a refusal leaves no old entries either.
    updated = {};
    if (chunk.GetBlockId(position) != ItemId::Air || !CheckGround(chunk.GetBlockId(position + Vector3i::Down)))
        return false;
    chunk.SetBlock(position, Block);
    return true;
}

}  // namespace Vantor::Cubora
