#pragma once

#include "shared/types/BlockData.h"

namespace Vantor::Cubora {

using namespace Orbweave;

// Breaks cacti that are touched by other blocks.
class CactusManager {
public:
    // Whether a cactus can't stand beside the block.
    static bool CanDestroyCactus(const BlockData& block);
};

}  // namespace Vantor::Cubora
