#include "world/storage/IWorld.h"

#include "world/storage/EvolvedBlocks.h"

namespace Vantor::Cubora {

void IWorld::AddUpdatedBlock(EvolvedBlocks& updated, Chunk* chunk, Vector3i worldPos, const BlockData& oldData,
                             const BlockData& newData) {
    updated.Success = true;
    updated.AddUpdatedBlock(chunk, worldPos, oldData, newData);
}

}  // namespace Vantor::Cubora
