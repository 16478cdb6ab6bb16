#pragma once

#include "shared/types/BlockData.h"

namespace Vantor::Cubora {

using namespace Orbweave;

// What falling blocks do to the blocks that they meet. Anvils and snow have rules of their own; the rest falls as sand.
struct FBI {
    // Whether it breaks the block below it.
    static bool DropsGroundedBlock(const BlockData& falling, const BlockData& grounded);
    // Whether it breaks into an item on that block.
    static bool DropsFallingBlock(const BlockData& falling, const BlockData& grounded);
    static bool AllowFallThrough(const BlockData& falling, const BlockData& grounded);
    // Whether it ends in a cell that holds this, and breaks it.
    static bool DestroysFallingThroughBlock(const BlockData& falling, const BlockData& blockOnSamePosition);
    static bool IsStopsFalling(const BlockData& falling, const BlockData& blockUnder,
                               const BlockData& blockOnSamePosition);
};

}  // namespace Vantor::Cubora
