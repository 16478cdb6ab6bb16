/*
 * Turns a change of power at a piston into one switch of its engine. IsInput decides which
 * neighbours may power it, and UpdatePowered compares the outcome with the state it remembers.
 * Only a difference reaches Activate, which records the activation and passes the switch to the
 * main thread.
 */
#include "redstone/components/RedstonePiston.h"

#include "common/Utils.h"
#include "frame/services/IServiceLocator.h"
#include "redstone/PistonManager.h"
#include "redstone/RedstoneHelpers.h"
#include "redstone/RedstoneManager.h"
#include "redstone/components/PowerSources.h"
#include "redstone/components/RedstoneDelayComponent.h"
#include "redstone/components/RedstoneOpaqueBlock.h"
#include "redstone/components/RedstoneTorch.h"
#include "redstone/components/RedstoneWire.h"
#include "tileentities/ITileEntityManager.h"

namespace Vantor::Cubora {

using RedstoneHelpers::IsA, RedstoneHelpers::IsUnitStep;

bool RedstonePiston::IsInput(const RedstoneComponent& neighbour, Vector3i relPos) const {
    if (!IsUnitStep(relPos) || relPos == Utils::ToV3i(Block().FaceDirection())) return false;
    // These count only when they give to this cell; the kinds in the next line count from each
    // side but the front.
    if (IsA<RedstoneWire, RedstoneTorch, RedstoneDelayComponent>(neighbour)) return neighbour.GivesTo(*this);
    return IsA<RedstoneBlock, RedstoneOpaqueBlock, PowerComponent>(neighbour);
}

void RedstonePiston::UpdatePowered(int64_t tick) {
    const bool isOn = InOut.IsPoweredAnyhow();
    if (std::exchange(_isPowered, isOn) != isOn) Activate(RedstoneActivationData::ActivationData(isOn), tick);
}

void RedstonePiston::Activate(RedstoneActivationData data, int64_t tick) {
    RedstoneComponent::Activate(data, tick);
    // Place and state are captured by value, so the job needs nothing of this component when it
    // runs.
    const auto switchEngine = [place = WorldPos, isOn = data.IsActive()](IServiceLocator& container) {
        container.TileEntityManager()->PistonManager()->Switch(place, isOn);
    };
    Manager->RunOnMain(switchEngine, Priority::MainThreadLow);
}

}  // namespace Vantor::Cubora
