/*
 * Gives the sources of redstone power their behaviour. IsOutput decides which neighbours a source
 * feeds, and Activate turns an activation into calls of Emit, followed by an Emit(0) some ticks
 * later where the power is a pulse or has to be held. Those later steps go through Schedule or,
 * for a button's release, through the manager's scheduler. Several constructors take up the power
 * that the cell was saved with and start the step that ends it.
 */
#include "redstone/components/PowerSources.h"

#include <algorithm>
#include "common/Utils.h"
#include "frame/events/EventManager.h"
#include "frame/services/IServiceLocator.h"
#include "items/DropableItem.h"
#include "redstone/RedstoneHelpers.h"
#include "redstone/RedstoneManager.h"
#include "redstone/components/RedstoneOpaqueBlock.h"
#include "redstone/components/RedstonePiston.h"
#include "redstone/components/RedstoneRepeater.h"
#include "redstone/components/RedstoneTorch.h"
#include "redstone/components/RedstoneWire.h"
#include "shared/types/BlockDatas.h"
#include "world/storage/Chunk.h"

namespace Vantor::Cubora {

using RedstoneHelpers::IsA, RedstoneHelpers::IsLevelStep, RedstoneHelpers::IsNeighbourInput,
    RedstoneHelpers::IsUnitStep;

namespace {

constexpr uint8_t LeverOnBit = 1;
constexpr int PressedButtonHeight = 1, ReleasedButtonHeight = 2;
constexpr uint8_t TicksUntilBreakPulse = 5, BreakPulseTicks = 2;

}  // namespace

// --- The block

RedstoneBlock::RedstoneBlock(const RedstoneSettings& settings) : RedstoneComponent(settings) {
    _activatedBlockData = _deactivatedBlockData = BlockDatas::BlockOfRedsone;
}

bool RedstoneBlock::IsOutput(const RedstoneComponent& neighbour, Vector3i relPos) const {
    return IsUnitStep(relPos) &&
           (IsA<RedstoneWire, IMechanismComponent>(neighbour) ||
            IsNeighbourInput<RedstoneDelayComponent, RedstonePiston, RedstoneTorch>(*this, neighbour));
}

// --- Levers, buttons and hooks

TriggerComponent::TriggerComponent(const RedstoneSettings& settings)
    : PowerComponent(settings, Utils::ToV3i(settings.BlockData.OverlayDirection())) {}

// Mechanisms and pistons are fed by their kind alone, while wire, solid blocks and delay
// components must also pass IsNeighbourInput.
bool TriggerComponent::IsOutput(const RedstoneComponent& neighbour, Vector3i relPos) const {
    return IsUnitStep(relPos) &&
           (IsA<IMechanismComponent, RedstonePiston>(neighbour) ||
            IsNeighbourInput<RedstoneWire, RedstoneOpaqueBlock, RedstoneDelayComponent>(*this, neighbour));
}

RedstoneLever::RedstoneLever(const RedstoneSettings& settings) : TriggerComponent(settings) {
    // Both cells start from the present one and differ only in the lowest bit, so that a switch
    // keeps the other bits. With additional data 5, the cell for on has 5 and the one for off has
    // 4.
    _activatedBlockData = _deactivatedBlockData = Block();
    _activatedBlockData.SetAdditionalData(Block().AdditionalData() | LeverOnBit);
    _deactivatedBlockData.SetAdditionalData(Block().AdditionalData() & ~LeverOnBit);
    Emit(RedstoneActivationData::ActivationPower(Block().AdditionalData() & LeverOnBit));
}

// Others may have thrown it. The news of its own switching may come ticks later, so that the world's cell counts.
void RedstoneLever::UpdateBlockData(const BlockData& block) {
    TriggerComponent::UpdateBlockData(block);
    // If the cell no longer holds a lever, the power stays as it is.
    const BlockData cell = Manager->GetBlockData(WorldPos);
    if (cell.ItemId() == ItemId::Lever)
        Emit(RedstoneActivationData::ActivationPower(cell.AdditionalData() & LeverOnBit));
}

void RedstoneLever::Activate(RedstoneActivationData data, int64_t) {
    // Only whether the data is active counts, not its level.
    Emit(RedstoneActivationData::ActivationPower(data.IsActive()));
    SetBlock(data.IsActive());
}

RedstoneButton::RedstoneButton(const RedstoneSettings& settings, int activatedDelay)
    : TriggerComponent(settings), _activatedDelay(activatedDelay) {
    _activatedBlockData = Block();
    // The data is cleared before the copy is made, so that the two cells differ in nothing but
    // their height.
    _activatedBlockData.SetAdditionalData(0);
    _deactivatedBlockData = _activatedBlockData;
    _activatedBlockData.CodeHeight(PressedButtonHeight);
    _deactivatedBlockData.CodeHeight(ReleasedButtonHeight);
    // One that was saved pressed has nobody to release it.
    if (ActivationData().IsActive()) Schedule(1, [this] { Activate({FullSignal}, Manager->RedstoneTick()); });
}

void RedstoneButton::Activate(RedstoneActivationData data, int64_t tick) {
    // Inactive data is ignored: only ReleaseAction ends a press.
    if (!data.IsActive()) return;
    Emit(FullSignal);
    SetBlock(true);
    // A stone button pressed at tick 100 is due for release at 110, a wooden one at 115.
    // ReleaseAction is virtual, so the wooden button can refuse this call while an item holds it
    // down.
    Manager->Scheduler().TellOnce(*this, tick + _activatedDelay,
                                  [](RedstoneComponent& self) { static_cast<RedstoneButton&>(self).ReleaseAction(); });
}

void RedstoneButton::ReleaseAction() {
    // A wooden button also gets here when its item leaves, which can be before the scheduled
    // release. That release is dropped, so that it doesn't fall into a later press.
    Manager->Scheduler().CancelAll(*this);
    Emit(0);
    SetBlock(false);
}

void RedstoneButton::Dispose() {
    // The scheduled release works on this component, so it has to be gone before the component is.
    Manager->Scheduler().CancelAll(*this);
    TriggerComponent::Dispose();
}

// Looks only through the items of the button's own chunk, and counts one whose position falls into
// the button's cell. Without a chunk there is no item.
bool RedstoneWoodenButton::HasItemOnButton() const {
    Chunk* chunk = Manager->GetBlockDataPosition(WorldPos).Chunk;
    return chunk && std::ranges::any_of(chunk->ChunkItems().Items(), [this](const auto& item) {
               return Utils::ToV3i(item->ItemPosition()) == WorldPos;
           });
}

void RedstoneWoodenButton::PrepareRedstoneTick(int64_t tick) {
    const bool hasItem = HasItemOnButton();
    // Only an item's coming or going acts, not its lying there. _pressed has to change before
    // ReleaseAction is called, which does nothing while it is true.
    if (std::exchange(_pressed, hasItem) == hasItem) return;
    if (hasItem)
        Activate({FullSignal}, tick);
    else
        ReleaseAction();
}

void RedstoneWoodenButton::ReleaseAction() {
    // The release that comes due under an item is dropped. The button then goes off when
    // PrepareRedstoneTick finds the item gone.
    if (!_pressed) RedstoneButton::ReleaseAction();
}

TripwireHookMechanismComponent::TripwireHookMechanismComponent(const RedstoneSettings& settings)
    : TriggerComponent(settings) {
    Emit(static_cast<uint8_t>(Block().RedstonePower()));
}

void TripwireHookMechanismComponent::Activate(RedstoneActivationData data, int64_t) {
    Emit(RedstoneActivationData::ActivationPower(data.IsActive()));
}

void TripwireHookMechanismComponent::BreakCircuit() {
    // Torn at tick 100, it goes on at 105 and off at 107. The second step is scheduled only once
    // the first has run.
    Schedule(TicksUntilBreakPulse, [this] {
        Emit(FullSignal);
        Schedule(BreakPulseTicks, [this] { Emit(0); });
    });
}

// --- Plates and detector rails

WeightSensor::WeightSensor(const RedstoneSettings& settings, Hold hold)
    : PowerComponent(settings, Vector3i::Down), _hold(hold) {
    Emit(static_cast<uint8_t>(Block().RedstonePower()));
    // What pressed it when it was saved may be gone, so the hold starts afresh and runs out unless
    // a new press comes.
    Release(Manager->RedstoneTick());
}

// Wire is fed only on the level, and a solid block only if it lies underneath. A neighbour that is
// a mechanism or piston is judged by the first test alone, even if it is solid too.
bool WeightSensor::IsOutput(const RedstoneComponent& neighbour, Vector3i relPos) const {
    if (IsA<IMechanismComponent, RedstonePiston>(neighbour)) return IsUnitStep(relPos);
    if (neighbour.Type() == RedstoneType::Wire) return IsLevelStep(relPos);
    return neighbour.Type() == RedstoneType::Opaque && relPos == Vector3i::Down;
}

void WeightSensor::Activate(RedstoneActivationData data, int64_t tick) {
    if (data.IsActive()) {
        _lastActivateTick = tick;
        // A switch-off that is still waiting would cut this press short.
        CancelScheduled();
        return Emit(data.Data);
    }
    // With a plate's hold of 5 and 10, a press at tick 100 that ends at 102 leaves 8 ticks, so it
    // goes off at 110. If it ends at 108, only 2 would be left, which is raised to 5, and it goes
    // off at 113.
    const int64_t rest = _lastActivateTick + _hold.AfterPress - tick;
    Schedule(static_cast<uint8_t>(std::clamp<int64_t>(rest, _hold.AfterRelease, _hold.AfterPress)),
             [this] { Emit(0); });
}

void WeightSensor::Release(int64_t tick) {
    if (!ActivationData().IsActive()) return;
    _lastActivateTick = tick;
    // The class is named so that the detector rail's override isn't run, which would take the
    // empty data for a new fill level.
    WeightSensor::Activate({}, tick);
}

void RedstoneRailDetector::Activate(RedstoneActivationData data, int64_t tick) {
    // The fill level is apart from the power: comparators hear of a change in it even if the power
    // stays the same.
    if (std::exchange(_level, data.AditionalDataForChestCarts) != data.AditionalDataForChestCarts) {
        if (EventManager* events = Container->EventManager()) events->RaiseComparatorInputPowerChanged(this);
    }
    // A cart that comes while it is going off keeps it on.
    if (data.Data != ActivationData().Data || TicksLeft() > 0) WeightSensor::Activate(data, tick);
}

// --- Observers

RedstoneObserver::RedstoneObserver(const RedstoneSettings& settings)
    : PowerComponent(settings, -Utils::ToV3i(settings.BlockData.FaceDirection())) {
    // A pulse that was saved is given again, so that a clock of observers goes on.
    if (ActivationData().IsActive()) RedstoneObserver::Activate({}, 0);
}

bool RedstoneObserver::IsOutput(const RedstoneComponent& neighbour, Vector3i) const {
    // PowersStrongly ties the output to the side that the constructor gave to the base, opposite
    // the face.
    return PowersStrongly(neighbour.WorldPos) &&
           (IsA<RedstoneOpaqueBlock, RedstoneWire, IMechanismComponent, RedstonePiston>(neighbour) ||
            IsNeighbourInput<RedstoneRepeater>(*this, neighbour));
}

// Activated at tick 20, it goes on at 21 and off at 22. Neither argument is used, which is why the
// constructor can pass empty ones.
void RedstoneObserver::Activate(RedstoneActivationData, int64_t) {
    Schedule(1, [this] {
        Emit(FullSignal);
        Schedule(1, [this] { Emit(0); });
    });
}

}  // namespace Vantor::Cubora
