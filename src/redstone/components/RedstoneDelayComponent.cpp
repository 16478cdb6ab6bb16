/*
 * Holds what repeaters and comparators share: the cells at both ends, the kinds of neighbour that
 * they take from and give to, and the delayed change of their output. Input and Output are fixed
 * at construction, and the other checks compare positions with them.
 */
#include "redstone/components/RedstoneDelayComponent.h"

#include "common/Utils.h"
#include "redstone/RedstoneHelpers.h"
#include "redstone/components/PowerSources.h"
#include "redstone/components/RedstoneOpaqueBlock.h"
#include "redstone/components/RedstonePiston.h"
#include "redstone/components/RedstoneWire.h"

namespace Vantor::Cubora {

using RedstoneHelpers::IsA, RedstoneHelpers::IsLevelStep;

RedstoneDelayComponent::RedstoneDelayComponent(const RedstoneSettings& settings)
    : TransmissionComponent(settings),
      Input(WorldPos + Utils::ToV3i(settings.BlockData.FaceDirection())),
      Output(WorldPos - Utils::ToV3i(settings.BlockData.FaceDirection())) {}

bool RedstoneDelayComponent::IsBeside(Vector3i worldPos) const {
    // Of the level neighbours, leaving out the two ends leaves the left and the right.
    return IsLevelStep(worldPos - WorldPos) && worldPos != Input && worldPos != Output;
}

bool RedstoneDelayComponent::Accepts(const RedstoneComponent& neighbour) const {
    // Another delay component counts only if its front is this very cell; one that faces elsewhere
    // gives nothing here.
    if (const auto* other = dynamic_cast<const RedstoneDelayComponent*>(&neighbour)) return other->Output == WorldPos;
    return IsA<PowerComponent, RedstoneOpaqueBlock, RedstoneWire, RedstoneBlock>(neighbour);
}

bool RedstoneDelayComponent::IsOutput(const RedstoneComponent& neighbour, Vector3i) const {
    return neighbour.WorldPos == Output &&
           (IsA<RedstoneOpaqueBlock, RedstoneWire, IMechanismComponent, RedstonePiston>(neighbour) ||
            RedstoneHelpers::IsNeighbourInput<RedstoneDelayComponent>(*this, neighbour));
}

void RedstoneDelayComponent::EmitLater(uint8_t ticks, uint8_t level) {
    // The level is copied into the step, so what is emitted is the value from the time of the
    // call, not a later one.
    Schedule(ticks, [this, level] {
        SetPowerLevel(level);
        SetActivation(RedstoneActivationData::ActivationPower(level > 0));
        SetBlock(level > 0);
    });
}

}  // namespace Vantor::Cubora
