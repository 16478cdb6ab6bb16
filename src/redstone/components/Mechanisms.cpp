/*
 * Turns power at the inputs into actions of doors, gates, hoppers, rails, TNT and droppers.
 * UpdatePowered notices a change of the input and calls Activate, where each kind first lets its
 * base class take the new state and then acts on the world. Most of that work is handed to the
 * manager's RunOnMain with the place copied in, so the steps look the block up anew and don't
 * depend on the component. Constructors set the starting state, which decides whether power that
 * is already there counts as a change.
 */
#include "redstone/components/Mechanisms.h"

#include "frame/DebugVantor.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "redstone/RedstoneHelpers.h"
#include "redstone/RedstoneManager.h"
#include "tileentities/Door.h"
#include "tileentities/Hopper.h"
#include "tileentities/ITileEntityManager.h"
#include "tileentities/TrapdoorHelper.h"
#include "world/blocks/kinds/RailBlocks.h"
#include "world/processes/FenceGateHelper.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

constexpr uint8_t EjectDelay = 2;

// Two of the values mean open, so a test for non-zero would be wrong here.
bool IsOpenTrapdoor(const BlockData& cell) {
    return cell.AdditionalData() == 1 || cell.AdditionalData() == 3;
}

// The door's tile entity knows best. Without one, the flag saved in the cell has to do.
bool IsOpenDoor(const RedstoneSettings& settings) {
    const auto door = settings.Container->TileEntityManager()->GetDoor(settings.WorldPos);
    return door ? !door->IsClosed() : settings.BlockData.RedstoneActive();
}

// Null if there is no hopper or if it is of another class, so callers have to check.
std::shared_ptr<Hopper> HopperAt(IServiceLocator& container, Vector3i worldPos) {
    return std::dynamic_pointer_cast<Hopper>(container.TileEntityManager()->GetHopper(worldPos));
}

}  // namespace

// Any direct neighbour may power a mechanism, whichever way it is turned.
bool MechanismComponent::IsInput(const RedstoneComponent&, Vector3i relPos) const {
    return RedstoneHelpers::IsUnitStep(relPos);
}

void MechanismComponent::UpdatePowered(int64_t tick) {
    const bool isOn = InOut.IsPoweredAnyhow();
    // The input is remembered even when nothing follows. If power comes to something that is
    // active already, _isPowered becomes true but Activate isn't called; it is called once the
    // power goes.
    if (std::exchange(_isPowered, isOn) != isOn && isOn != ActivationData().IsActive())
        Activate(RedstoneActivationData::ActivationData(isOn), tick);
}

// --- What opens

HingedMechanismComponent::HingedMechanismComponent(const RedstoneSettings& settings, bool isOpen)
    : MechanismComponent(settings), _creationTick(Manager->RedstoneTick()) {
    // Starts from how the block stands, so one that is open already isn't opened again by power.
    SetActivation(RedstoneActivationData::ActivationPower(isOpen));
}

void HingedMechanismComponent::Activate(RedstoneActivationData data, int64_t tick) {
    // Power in the tick of creation is ignored, and the activation stays as it was. Switching off
    // isn't held back.
    if (data.IsActive() && tick == _creationTick) return;
    MechanismComponent::Activate(data, tick);
    Swing(data.IsActive());
}

DoorMechanismComponent::DoorMechanismComponent(const RedstoneSettings& settings)
    : HingedMechanismComponent(settings, IsOpenDoor(settings)) {}

void DoorMechanismComponent::Swing(bool open) {
    Manager->RunOnMain([place = WorldPos, open](IServiceLocator& container) {
        const auto door = container.TileEntityManager()->GetDoor(place);
        // The door is compared when the step runs, since a player may have used it in between.
        // Closed while it should be open, or the reverse, means that one toggle is due; without
        // this test a toggle could turn it the wrong way.
        if (door && door->IsClosed() == open) door->TryOpenCloseDoor();
    });
}

TrapdoorMechanismComponent::TrapdoorMechanismComponent(const RedstoneSettings& settings)
    : HingedMechanismComponent(settings, IsOpenTrapdoor(settings.BlockData)) {}

void TrapdoorMechanismComponent::Swing(bool open) {
    Manager->RunOnMain([place = WorldPos, open](IServiceLocator& container) {
        // Same idea as for doors: the helper toggles, so it is called only if the cell differs
        // from what is wanted.
        if (IsOpenTrapdoor(container.World()->GetBlockData(place)) != open)
            TrapdoorHelper::UseTrapdoor(place, container, nullptr);
    });
}

void FenceGateMechanismComponent::Activate(RedstoneActivationData data, int64_t tick) {
    MechanismComponent::Activate(data, tick);
    Manager->RunOnMain([place = WorldPos, open = data.IsActive()](IServiceLocator& container) {
        // For gates any value but zero means open, unlike for trapdoors.
        const bool isOpen = container.World()->GetBlockData(place).AdditionalData() != 0;
        if (isOpen != open) FenceGateHelper::UseFenceGate(place, container);
    });
}

// --- Hoppers, rails and TNT

HopperMechanismComponent::HopperMechanismComponent(const RedstoneSettings& settings) : MechanismComponent(settings) {
    // Takes the saved state as the last input. If the power is still there after loading, nothing
    // happens; if it is gone, the first update switches the hopper off as a mechanism, which lets
    // it work again.
    _isPowered = ActivationData().IsActive();
}

void HopperMechanismComponent::UpdateTileEntity() {
    const auto hopper = HopperAt(*Container, WorldPos);
    if (!hopper) return;
    // Reversed on purpose: power stops a hopper.
    hopper->SetEnable(!ActivationData().IsActive());
    hopper->ResetPipes();
}

void HopperMechanismComponent::Activate(RedstoneActivationData data, int64_t tick) {
    MechanismComponent::Activate(data, tick);
    // A missing hopper is an error only while the cell still says that there should be one.
    if (const auto hopper = HopperAt(*Container, WorldPos))
        hopper->SetEnable(!data.IsActive());
    else if (Manager->GetBlockData(WorldPos).ItemId() == ItemId::Hopper)
        DebugVantor::LogError("cant find hopper");
}

RailMechanismComponent::RailMechanismComponent(const RedstoneSettings& settings) : MechanismComponent(settings) {
    _isPowered = ActivationData().IsActive();
}

void RailMechanismComponent::Activate(RedstoneActivationData data, int64_t tick) {
    MechanismComponent::Activate(data, tick);
    // Runs for power coming and going alike; the direction of the change isn't passed on.
    Manager->RunOnMain([place = WorldPos](IServiceLocator& container) { BlockRail::Switch(container, place); });
}

TntMechanismComponent::TntMechanismComponent(const RedstoneSettings& settings) : MechanismComponent(settings) {
    // Whatever was saved is dropped, so that power which is already there counts as new and sets
    // it off.
    SetActivation(0);
}

void TntMechanismComponent::Activate(RedstoneActivationData data, int64_t tick) {
    // Once lit, it ignores everything further. Being switched off doesn't set the flag, so only
    // the first power counts.
    if (_isAlreadyActivated) return;
    MechanismComponent::Activate(data, tick);
    if (!data.IsActive()) return;
    _isAlreadyActivated = true;
    Manager->RunOnMain([place = WorldPos](IServiceLocator& container) {
        ScheduleToMainThread([place, &container] {
            // Looked up again at the last moment, because the block may be gone by the time this
            // step runs.
            if (container.World()->GetBlockData(place).ItemId() == ItemId::TNT)
                Cubora::Block::IgniteTNT(place, container, nullptr);
        });
    });
}

// --- Droppers and dispensers

void DropperMechanismComponent::OnPowered(int64_t tick, bool isOn) {
    if (isOn == ActivationData().IsActive()) return;
    // The delayed call gets the tick in which the power changed, not the one in which it runs.
    Schedule(EjectDelay, [this, tick, isOn] { Activate(RedstoneActivationData::ActivationData(isOn), tick); });
}

void DropperMechanismComponent::Activate(RedstoneActivationData data, int64_t tick) {
    OpaqueMechanismComponent::Activate(data, tick);
    // Switching off only stores the state. That is needed too, as OnPowered would otherwise take
    // the next power for no change and nothing would be ejected.
    if (!data.IsActive()) return;
    Manager->RunOnMain([place = WorldPos, id = Block().ItemId()](IServiceLocator& container) {
        ITileEntityManager& tiles = *container.TileEntityManager();
        // Both kinds share this code, and the id that was copied in picks the right lookup.
        if (const auto dropper = id == ItemId::Dispenser ? tiles.GetDispenser(place) : tiles.GetDropper(place))
            dropper->Eject();
    });
}

}  // namespace Vantor::Cubora
