#pragma once

#include "shared/types/BlockData.h"

namespace Vantor::Cubora {

using namespace Orbweave;

// The blocks that signals treat alike.
namespace RedstoneSet {

// A whole block that a signal can power.
bool IsSuitableOpaqueBlock(const BlockData& block);
bool CouldWireBePlacedAbove(const BlockData& block);

}  // namespace RedstoneSet

}  // namespace Vantor::Cubora
