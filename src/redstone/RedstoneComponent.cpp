/*
 * Holds what the kinds of components share: level and activation in memory, links, a delayed
 * action and the way back into the cell. A change raises IsUpdated, and NotifyRecursive hands that
 * flag on to the outputs. RenderChanges packs level and activation into one byte and writes it if
 * it differs from the byte last noted for the cell.
 */
#include "redstone/RedstoneComponent.h"

#include <stdexcept>
#include <utility>
#include "redstone/RedstoneManager.h"
#include "world/blocks/BlockSet.h"

namespace Vantor::Cubora {

// Its power, and whether it is active.
constexpr int VisibleBits = 0x1f;

RedstoneComponent::RedstoneComponent(const RedstoneSettings& settings)
    : WorldPos(settings.WorldPos),
      Container(settings.Container),
      Manager(settings.Manager),
      _blockData(settings.BlockData),
      _powerLevel(BlockOf(settings.BlockData).PowerLevel()),
      _activation(settings.BlockData.ExtraData() >> 4),
      _serializedExtraData(settings.BlockData.ExtraData()) {}

// The cell may be some ticks old, so level and activation aren't taken from it.
void RedstoneComponent::UpdateBlockData(const BlockData& block) {
    StoreCell(_blockData, block);
    _serializedExtraData = block.ExtraData();
    IsUpdated = true;
}

void RedstoneComponent::AddNeighbour(RedstoneComponent& neighbour) {
    if (InOut.Add(neighbour, TakesFrom(neighbour), GivesTo(neighbour))) IsUpdated = true;
}

void RedstoneComponent::RemoveNeighbour(RedstoneComponent& neighbour) {
    if (InOut.Remove(neighbour)) IsUpdated = true;
}

void RedstoneComponent::Relink(RedstoneComponent& neighbour) {
    AddNeighbour(neighbour);
    neighbour.AddNeighbour(*this);
}

void RedstoneComponent::Dispose() {
    InOut.Clear();
    CancelScheduled();
}

void RedstoneComponent::Schedule(uint8_t ticks, std::function<void()> action) {
    _delay = ticks;
    _scheduledAction = std::move(action);
}

void RedstoneComponent::ProcessScheduledActions(int64_t) {
    // Zero means that nothing waits. With a delay of 2, the first call counts down to 1 and the
    // second runs the action.
    if (_delay == 0 || --_delay > 0) return;
    // Moved out before it runs, so the action can schedule its successor without destroying
    // itself.
    std::exchange(_scheduledAction, nullptr)();
    IsUpdated = true;
}

void RedstoneComponent::NotifyRecursive() {
    for (const RedstoneIO& link : InOut.GetAllIOs()) {
        if (!link.IsOutput) continue;
        link.Component->IsUpdated = true;
        // A component that isn't Simple stops at its own outputs, so the walk doesn't run on from
        // one solid block through the next.
        if (link.Type == RedstoneType::Opaque && Type() == RedstoneType::Simple) link.Component->NotifyRecursive();
    }
}

void RedstoneComponent::SetPowerLevel(uint8_t level) {
    if (level > FullSignal) throw std::out_of_range("redstone power setter");
    if (level == PowerLevel()) return;
    _powerLevel.store(level, std::memory_order_relaxed);
    IsUpdated = true;
}

void RedstoneComponent::Emit(uint8_t level) {
    // Goes first because it throws above 15, before the activation is touched.
    SetPowerLevel(level);
    SetActivation(level);
}

void RedstoneComponent::SetBlock(bool isOn) {
    BlockData cell = isOn ? _activatedBlockData : _deactivatedBlockData;
    // The cell keeps the extra data last noted, so a switch doesn't disturb the comparison in
    // RenderChanges.
    cell.SetExtraData(_serializedExtraData);
    Manager->SetBlock(WorldPos, cell);
}

void RedstoneComponent::RenderChanges() {
    const auto value = static_cast<uint8_t>(PowerLevel() | SavedActivation() << 4);
    // Level 7 and activation 15 make 0xF7. Activation falling from 15 to 0 flips bit 4 and is
    // rendered; from 15 to 13 it flips bit 5 alone and is written without render.
    const int changed = std::exchange(_serializedExtraData, value) ^ value;
    if (changed == 0) return;
    // The world may have another block there that the circuit has yet to hear of.
    if (RedstoneBlockHelper::IsSameComponent(Manager->GetBlockData(WorldPos).ItemId(), Block().ItemId()))
        Manager->UpdateExtraData(WorldPos, value, changed & VisibleBits);
}

}  // namespace Vantor::Cubora
