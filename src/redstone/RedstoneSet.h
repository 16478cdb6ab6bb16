#pragma once

#include <memory>
#include "shared/types/BlockData.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class RedstoneComponent;
struct RedstoneSettings;

// The blocks that signals treat alike.
namespace RedstoneSet {

// A new component for the cell. Null for a block that has no part in circuits, and for one that is turned a way that
// its kind can't be.
std::shared_ptr<RedstoneComponent> GetRedstoneComponent(const RedstoneSettings& settings);

// Whether it makes or carries power, rather than only using it.
bool IsPoweredRedstoneItemId(ItemId id);
// A whole block that a signal can power.
bool IsSuitableOpaqueBlock(const BlockData& block);
bool CouldWireBePlacedAbove(const BlockData& block);
// Of the block under the higher one of two wires.
bool CouldSpreadSignalUp(const BlockData& block);
bool CouldSpreadSignalDown(const BlockData& block);
// Of the block above the lower one.
bool IsBlockerForSpreadingSignalDown(const BlockData& block);

}  // namespace RedstoneSet

}  // namespace Vantor::Cubora
