#pragma once

#include "shared/types/BlockData.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class IServiceLocator;

// Puts a block that fell from `start` into the world at `cell`, or breaks it into an item there. Main thread.
void LandFallenBlock(IServiceLocator& container, Vector3i start, Vector3i cell, BlockData block);

}  // namespace Vantor::Cubora
