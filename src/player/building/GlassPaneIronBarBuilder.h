#pragma once

#include "shared/types/BlockData.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

struct EvolvedBlocks;
class IWorld;

// Writes panes and bars, and joins them to what stands around. The caller announces the batch.
class GlassPaneIronBarBuilder {
public:
    static bool Build(BlockData newBlock, Vector3i worldPos, EvolvedBlocks& updated, IWorld& world, bool checkOnly);
    // Whether a pane joins the block.
    static bool CanChangePane(const BlockData& block);
};

}  // namespace Vantor::Cubora
