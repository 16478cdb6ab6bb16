/*
 * Inverts the power of the cell that holds the torch. UpdatePowered looks at the input links and
 * calls Activate when the torch should change; that swaps the block at once and schedules the new
 * power level. SetBlock also hands the new cell to the tile entity on the main thread.
 */
#include "redstone/components/RedstoneTorch.h"

#include <algorithm>
#include "common/Utils.h"
#include "frame/services/IServiceLocator.h"
#include "redstone/RedstoneHelpers.h"
#include "redstone/RedstoneManager.h"
#include "redstone/components/PowerSources.h"
#include "redstone/components/RedstonePiston.h"
#include "redstone/components/RedstoneRepeater.h"
#include "tileentities/ITileEntityManager.h"

namespace Vantor::Cubora {

using RedstoneHelpers::IsA, RedstoneHelpers::IsLevelStep, RedstoneHelpers::IsUnitStep;

// A torch without an overlay direction stands on the block below; otherwise the direction leads to
// the block it hangs on.
static Vector3i StepToTorchSupport(const BlockData& torch) {
    return torch.OverlayDirection() == Direction::None ? Vector3i::Down : Utils::ToV3i(torch.OverlayDirection());
}

RedstoneTorch::RedstoneTorch(const RedstoneSettings& settings)
    : PowerComponent(settings, Vector3i::Up), Input(WorldPos + StepToTorchSupport(settings.BlockData)) {
    // Both cells are copies of its own block with another item id, so the direction survives each
    // switch.
    _activatedBlockData = _deactivatedBlockData = Block();
    _activatedBlockData.SetItemId(ItemId::Redstone_Torch_active);
    _deactivatedBlockData.SetItemId(ItemId::Redstone_Torch_inactive);
    SetActivation(PowerLevel());
}

bool RedstoneTorch::IsInput(const RedstoneComponent& neighbour, Vector3i) const {
    return neighbour.WorldPos == Input && !IsA<RedstoneObserver>(neighbour);
}

bool RedstoneTorch::IsOutput(const RedstoneComponent& neighbour, Vector3i relPos) const {
    if (!IsUnitStep(relPos) || neighbour.WorldPos == Input) return false;
    // Must come before the test for opaque blocks: a lamp is both a mechanism and opaque, and is
    // fed from the side too, not only from below.
    if (IsA<IMechanismComponent, RedstonePiston>(neighbour)) return true;
    if (neighbour.Type() == RedstoneType::Wire) return relPos != Vector3i::Up;
    if (neighbour.Type() == RedstoneType::Opaque) return relPos == Vector3i::Up;
    return IsA<RedstoneRepeater>(neighbour) && IsLevelStep(relPos);
}

void RedstoneTorch::UpdatePowered(int64_t tick) {
    // With no input link there is nothing to judge by, so the torch stays as it is.
    if (std::ranges::none_of(InOut.GetAllIOs(), &RedstoneIO::IsInput)) return;
    // The comparison is with the activation, not with the power level, which lags a tick behind
    // and would make a second update in that tick start the same change again.
    const bool shouldBurn = !InOut.IsPoweredAnyhow();
    if (shouldBurn != ActivationData().IsActive()) Activate(RedstoneActivationData::ActivationData(shouldBurn), tick);
}

void RedstoneTorch::Activate(RedstoneActivationData data, int64_t tick) {
    PowerComponent::Activate(data, tick);
    SetBlock(data.IsActive());
    Schedule(1, [this, data] { SetPowerLevel(RedstoneActivationData::ActivationPower(data.IsActive())); });
}

void RedstoneTorch::SetBlock(bool isOn) {
    PowerComponent::SetBlock(isOn);
    // Copies of the place and the cell go along, so the job doesn't depend on the torch when it
    // runs.
    Manager->RunOnMain([place = WorldPos, cell = isOn ? _activatedBlockData : _deactivatedBlockData](auto& container) {
        container.TileEntityManager()->UpdateTileEntityData(ItemId::Torch, place, cell);
    });
}

}  // namespace Vantor::Cubora
