/*
 * Lets power run along connected rails of one item id and decides what else may feed them. IsInput
 * and IsOutput rule on the links, which UpdateBlockData rebuilds when the track turns, and
 * SupplyOf turns what a link brings into zero or full power. The net settles in
 * FinishRedstoneTick, when wires have already settled theirs in ProcessRedstoneTick.
 */
#include "redstone/components/RedstoneRail.h"

#include "redstone/RedstoneHelpers.h"
#include "redstone/RedstoneManager.h"
#include "redstone/components/PowerSources.h"
#include "redstone/components/RedstoneDelayComponent.h"
#include "redstone/components/RedstoneOpaqueBlock.h"
#include "redstone/components/RedstoneTorch.h"
#include "world/blocks/kinds/RailBlocks.h"

namespace Vantor::Cubora {

using RedstoneHelpers::IsA, RedstoneHelpers::IsLevelStep, RedstoneHelpers::IsUnitStep, RedstoneHelpers::IsWireDirection;

void RedstoneRail::UpdateBlockData(const BlockData& block) {
    // Compared before the base class gets the new block. Links to other rails depend on how the
    // track lies, so a change of the additional data makes them stale.
    const bool hasTurned = block.AdditionalData() != Block().AdditionalData();
    Conductor::UpdateBlockData(block);
    if (!hasTurned) return;
    for (RedstoneComponent* neighbour : Manager->GetRedstoneNeighbours(WorldPos)) Relink(*neighbour);
}

bool RedstoneRail::IsInput(const RedstoneComponent& neighbour, Vector3i relPos) const {
    // Between rails the same test serves both ways, so one that this rail may feed may also feed
    // it.
    if (IsA<RedstoneRail>(neighbour)) return IsOutput(neighbour, relPos);
    if (neighbour.Type() == RedstoneType::Wire) return IsWireDirection(relPos);
    if (IsA<RedstoneOpaqueBlock, RedstoneBlock>(neighbour)) return IsUnitStep(relPos);
    if (IsLevelStep(relPos) && IsA<PowerComponent>(neighbour) && !IsA<RedstoneObserver>(neighbour)) return true;
    return RedstoneHelpers::IsNeighbourOutput<RedstoneTorch, RedstoneDelayComponent, RedstoneObserver>(*this,
                                                                                                       neighbour);
}

bool RedstoneRail::IsOutput(const RedstoneComponent& neighbour, Vector3i relPos) const {
    return IsWireDirection(relPos) && neighbour.Block().ItemId() == Block().ItemId() &&
           BlockRail::IsConnect(WorldPos, relPos);
}

// The step from a wire costs a level too; whatever is left is full power.
uint8_t RedstoneRail::SupplyOf(const RedstoneIO& link) const {
    // A wire at power 1 gives nothing and one at 2 gives full power; for other sources 1 is
    // enough.
    const uint8_t power = link.Component->GetPowerWithoutSource();
    return RedstoneActivationData::ActivationPower(link.Type == RedstoneType::Wire ? power > 1 && InOut.Feeds(link)
                                                                                   : power > 0);
}

void RedstoneRail::FinishRedstoneTick(int64_t tick) {
    if (IsUpdated) SettleNet(tick);
}

}  // namespace Vantor::Cubora
