#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include "shared/types/BlockData.h"
#include "world/generation/FeatureGeneratorManager.h"

namespace Vantor::Cubora {

// One block in a free cell. Notes no change.
class SingleBlockFeatureGenerator : public BaseFeatureGenerator {
public:
    SingleBlockFeatureGenerator(ItemId mainBlockId, uint8_t mainDecorId, int height = 15)
        : BaseFeatureGenerator(mainBlockId, mainDecorId),
          Block({.ItemId = mainBlockId, .DecorId = mainDecorId, .Height = height}) {}
    bool GenerateFeature(Chunk& chunk, Vector3i position, bool checkNeighbour, EvolvedBlocks& updated) override;

    const BlockData Block;

protected:
    // Whether it may stand on such a block.
    virtual bool CheckGround(ItemId below) const { return true; }
};

}  // namespace Vantor::Cubora
