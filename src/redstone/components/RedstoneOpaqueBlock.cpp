/*
 * Decides how solid blocks, and the mechanisms built on them, take up power and pass it on. The
 * block's questions are answered from its links in InOut, while a mechanism keeps _isPowered as
 * well, so that OnPowered runs only when the power comes or goes.
 */
#include "redstone/components/RedstoneOpaqueBlock.h"

#include <algorithm>
#include "redstone/RedstoneHelpers.h"
#include "redstone/components/PowerSources.h"
#include "redstone/components/RedstoneDelayComponent.h"
#include "redstone/components/RedstonePiston.h"
#include "redstone/components/RedstoneTorch.h"
#include "redstone/components/RedstoneWire.h"
#include "shared/types/BlockDatas.h"

namespace Vantor::Cubora {

using RedstoneHelpers::IsA, RedstoneHelpers::IsUnitStep;

bool RedstoneOpaqueBlock::IsStronglyPowered() const {
    return std::ranges::any_of(InOut.GetAllIOs(), [this](const RedstoneIO& link) {
        // One link has to meet all three: it has power, it powers this cell strongly, and it feeds
        // the block.
        return link.Component->PowerLevel() > 0 && link.Component->PowersStrongly(WorldPos) && InOut.Feeds(link);
    });
}

bool RedstoneOpaqueBlock::IsFedByWire() const {
    return std::ranges::any_of(InOut.GetAllIOs(), [](const RedstoneIO& link) {
        return link.IsInput && link.Type == RedstoneType::Wire && link.Component->PowerLevel() > 0;
    });
}

uint8_t RedstoneOpaqueBlock::GetPowerWithoutSource() const {
    // Wire that merely feeds the block isn't asked about here; IsFedByWire tells of that.
    return RedstoneActivationData::ActivationPower(IsStronglyPowered());
}

bool RedstoneOpaqueBlock::IsInput(const RedstoneComponent& neighbour, Vector3i relPos) const {
    if (!IsUnitStep(relPos)) return false;
    // For these kinds the neighbour itself decides through GivesTo. Power components are taken by
    // their kind alone.
    if (IsA<RedstoneOpaqueBlock, RedstoneTorch, RedstoneWire, RedstoneDelayComponent>(neighbour))
        return neighbour.GivesTo(*this);
    return IsA<PowerComponent>(neighbour);
}

bool RedstoneOpaqueBlock::IsOutput(const RedstoneComponent& neighbour, Vector3i relPos) const {
    return IsUnitStep(relPos) &&
           (IsA<IMechanismComponent, RedstonePiston>(neighbour) ||
            RedstoneHelpers::IsNeighbourInput<RedstoneWire, RedstoneDelayComponent, RedstoneTorch>(*this, neighbour));
}

bool OpaqueMechanismComponent::IsInput(const RedstoneComponent& neighbour, Vector3i relPos) const {
    // A redstone block is no PowerComponent, so the base would turn it away; a mechanism takes it
    // directly.
    return (IsUnitStep(relPos) && IsA<RedstoneBlock>(neighbour)) || RedstoneOpaqueBlock::IsInput(neighbour, relPos);
}

void OpaqueMechanismComponent::UpdatePowered(int64_t tick) {
    const bool isOn = InOut.IsPoweredAnyhow();
    if (std::exchange(_isPowered, isOn) != isOn) OnPowered(tick, isOn);
}

RedstoneLamp::RedstoneLamp(const RedstoneSettings& settings) : OpaqueMechanismComponent(settings) {
    _activatedBlockData = BlockDatas::LampActive;
    _deactivatedBlockData = BlockDatas::LampInactive;
    // Taken from the cell, so that the first update acts only if the real power differs from what
    // the lamp shows.
    _isPowered = Block().ItemId() == ItemId::Active_Redstone_Lamp;
    SetActivation(RedstoneActivationData::ActivationPower(_isPowered));
}

void RedstoneLamp::Activate(RedstoneActivationData data, int64_t tick) {
    OpaqueMechanismComponent::Activate(data, tick);
    SetBlock(data.IsActive());
}

}  // namespace Vantor::Cubora
