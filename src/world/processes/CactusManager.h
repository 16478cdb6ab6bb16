#pragma once

#include "shared/types/BlockData.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class IServiceLocator;

// Breaks cacti that are touched by other blocks.
class CactusManager {
public:
    explicit CactusManager(IServiceLocator* container);

    // Whether a cactus can't stand beside the block.
    static bool CanDestroyCactus(const BlockData& block);
};

}  // namespace Vantor::Cubora
