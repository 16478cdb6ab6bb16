#pragma once

#include <vector>

#include "world/blocks/Block.h"

namespace Vantor::Cubora {

struct EvolvedBlocks;

// Soaks up the water around it when it is dry.
class BlockSponge : public Block {
public:
    using Block::Block;

    bool Build(const BlockBuilding& building, bool& sendChanges) const override;

    // Turns the water around a dry sponge into air; true when there was some. The sponge stays as it is, and the caller
    // announces the batch.
    static bool TryDryWater(EvolvedBlocks& updated, Chunk* chunk, Vector3i localPos, IServiceLocator& container);

private:
    // The sponge, and the water that it reaches through water.
    static std::vector<BlockDataPosition> FillWaters(const BlockDataPosition& sponge);
};

}  // namespace Vantor::Cubora
