/*
 * Gives its input on at full power after a delay. UpdatePowered notes a changed input in
 * _isPowered at once and leaves the output to EmitLater, so during a countdown _isPowered differs
 * from what PowerLevel shows. SavedActivation recognises a pending change by that difference, and
 * the constructor takes it up again.
 */
#include "redstone/components/RedstoneRepeater.h"

#include <algorithm>
#include "redstone/RedstoneHelpers.h"

namespace Vantor::Cubora {

constexpr int LongestRepeaterDelay = 4;

RedstoneRepeater::RedstoneRepeater(const RedstoneSettings& settings)
    : RedstoneDelayComponent(settings), _isPowered(Block().ItemId() == ItemId::Redstone_Repeater_active) {
    SetActiveInactiveBlocks();
    Emit(RedstoneActivationData::ActivationPower(_isPowered));
    // Saved ticks from 1 to 4 mean that a change was pending, so the accepted input is the
    // opposite of what the block shows. An inactive block with 2 ticks left emits 0 now and full
    // power 2 ticks later.
    const int ticksLeft = Block().ExtraData() >> 5;
    if (ticksLeft == 0 || ticksLeft > LongestRepeaterDelay) return;
    _isPowered = !_isPowered;
    EmitLater(static_cast<uint8_t>(ticksLeft), RedstoneActivationData::ActivationPower(_isPowered));
}

uint8_t RedstoneRepeater::SavedActivation() const {
    const bool isOn = PowerLevel() > 0;
    return isOn == _isPowered ? ActivationData().Data : static_cast<uint8_t>(TicksLeft() << 1 | isOn);
}

void RedstoneRepeater::SetActiveInactiveBlocks() {
    _activatedBlockData = _deactivatedBlockData = Block();
    _activatedBlockData.SetItemId(ItemId::Redstone_Repeater_active);
    _deactivatedBlockData.SetItemId(ItemId::Redstone_Repeater_inactive);
}

void RedstoneRepeater::UpdateBlockData(const BlockData& block) {
    RedstoneDelayComponent::UpdateBlockData(block);
    SetActiveInactiveBlocks();
}

void RedstoneRepeater::AddNeighbour(RedstoneComponent& neighbour) {
    RedstoneDelayComponent::AddNeighbour(neighbour);
    // Erased first, so that a neighbour that is added again is held only once.
    std::erase(_locks, &neighbour);
    if (IsBeside(neighbour.WorldPos) && RedstoneHelpers::IsA<RedstoneRepeater>(neighbour)) _locks.push_back(&neighbour);
}

void RedstoneRepeater::RemoveNeighbour(RedstoneComponent& neighbour) {
    RedstoneDelayComponent::RemoveNeighbour(neighbour);
    std::erase(_locks, &neighbour);
}

bool RedstoneRepeater::IsInput(const RedstoneComponent& neighbour, Vector3i) const {
    return neighbour.WorldPos == Input && Accepts(neighbour);
}

void RedstoneRepeater::UpdatePowered(int64_t) {
    // Returns before _isPowered is touched, so a change of input during the lock still counts as
    // new at the first update after it.
    if (std::ranges::any_of(_locks, [](const RedstoneComponent* lock) { return lock->PowerLevel() > 0; })) return;
    const bool isOn = InOut.IsPoweredAnyhow();
    if (std::exchange(_isPowered, isOn) == isOn) return;
    // Additional data 0 gives 1 tick and 3 gives 4; anything higher is cut to 4.
    const int delay = std::min(Block().AdditionalData() + 1, LongestRepeaterDelay);
    EmitLater(static_cast<uint8_t>(delay), RedstoneActivationData::ActivationPower(isOn));
}

}  // namespace Vantor::Cubora
