#pragma once

#include <atomic>
#include <functional>
#include <vector>
#include "redstone/RedstoneActivationData.h"
#include "redstone/RedstoneIoRepository.h"
#include "shared/types/BlockData.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class IServiceLocator;
class RedstoneManager;

struct RedstoneSettings {
    IServiceLocator* Container = nullptr;
    RedstoneManager* Manager = nullptr;
    Vector3i WorldPos;
    Orbweave::BlockData BlockData;
};

// A cell that takes part in a signal circuit. It lives in the signal tick; other threads only read its power level, its
// activation and its cell. Level and activation are all that is saved of it, in the cell's extra data.
//
// Sources change their level before the phases or in the first one, wires follow in the fourth, and consumers look
// only after that. So no result depends on the order in which the components take their turns.
class RedstoneComponent {
public:
    explicit RedstoneComponent(const RedstoneSettings& settings);
    virtual ~RedstoneComponent() = default;
    RedstoneComponent(const RedstoneComponent&) = delete;
    RedstoneComponent& operator=(const RedstoneComponent&) = delete;

    const Vector3i WorldPos;
    RedstoneIoRepository InOut{*this};
    // It or its inputs changed in this tick.
    bool IsUpdated = true;
    // The strength that is left here of a signal from land that is away, and there of one from here, at most. Where
    // neither fades on the way, it may be part of a loop through that land, and rests as it is.
    uint8_t FromAway = 0, ToAway = 0;
    bool IsResting() const { return FromAway > 0 && ToAway > 0; }
    // Such a signal when it has passed the component; most kinds renew it.
    virtual uint8_t Pass(uint8_t signal) const { return RenewedSignal; }
    static constexpr uint8_t RenewedSignal = FullSignal + 1;

    // Its own copy of its cell.
    BlockData Block() const { return LoadCell(_blockData); }
    // 0 to 15.
    uint8_t PowerLevel() const { return _powerLevel.load(std::memory_order_relaxed); }
    RedstoneActivationData ActivationData() const { return {_activation.load(std::memory_order_relaxed)}; }
    // What its cell is while it is off; air for kinds that never replace their cell.
    const BlockData& DeactivatedBlockData() const { return _deactivatedBlockData; }
    virtual RedstoneType Type() const { return RedstoneType::Simple; }

    // --- Coming and going
    // Its cell was rewritten and is still of its kind.
    virtual void UpdateBlockData(const BlockData& block);
    // When it is new, and when it has a new neighbour.
    virtual void UpdateTileEntity() {}
    // Links it as input, output or not at all, at this end only.
    virtual void AddNeighbour(RedstoneComponent& neighbour);
    virtual void RemoveNeighbour(RedstoneComponent& neighbour);
    // Finds where it leads by what is around it. Also while it rests.
    virtual void UpdateShape() {}
    // The cells that join the circuit with it, if they are solid.
    virtual std::vector<Vector3i> GetRedstoneOpaqueBlocks() const { return {}; }
    virtual void Dispose();

    // --- Who gives power to whom. `relPos` leads from this component to the neighbour.
    virtual bool IsInput(const RedstoneComponent& neighbour, Vector3i relPos) const { return false; }
    virtual bool IsOutput(const RedstoneComponent& neighbour, Vector3i relPos) const { return false; }
    bool TakesFrom(const RedstoneComponent& other) const { return IsInput(other, other.WorldPos - WorldPos); }
    bool GivesTo(const RedstoneComponent& other) const { return IsOutput(other, other.WorldPos - WorldPos); }
    // Whether a solid block there that it feeds passes the power on to wires.
    virtual bool PowersStrongly(Vector3i worldPos) const { return false; }
    // What a wire or a rail gets from it; never the echo of their own power.
    virtual uint8_t GetPowerWithoutSource() const { return PowerLevel(); }

    // --- A signal tick. Activations come before the phases, which follow in this order.
    virtual void Activate(RedstoneActivationData data, int64_t tick) { SetActivation(data.Data); }
    virtual void ProcessScheduledActions(int64_t tick);
    virtual void PrepareRedstoneTick(int64_t tick) {}
    // These two only for updated ones. The first marks those that it feeds as updated too, also through a solid block.
    void NotifyRecursive();
    virtual void ProcessRedstoneTick(int64_t tick) {}
    virtual void FinishRedstoneTick(int64_t tick) {}
    virtual void UpdatePowered(int64_t tick) {}
    // Writes level and activation into the cell if they changed.
    void RenderChanges();

protected:
    // Throws std::out_of_range above 15.
    void SetPowerLevel(uint8_t level);
    void SetActivation(uint8_t value) { _activation.store(value, std::memory_order_relaxed); }
    // Level and activation at once.
    void Emit(uint8_t level);
    // What its cell keeps beside its level.
    virtual uint8_t SavedActivation() const { return ActivationData().Data; }
    // Writes the activated or the deactivated cell.
    virtual void SetBlock(bool isOn);
    // Asks both ends anew whether they are linked.
    void Relink(RedstoneComponent& neighbour);

    // Runs the action when the first phase comes for the `ticks`th time, in place of one that is waiting.
    void Schedule(uint8_t ticks, std::function<void()> action);
    void CancelScheduled() { Schedule(0, nullptr); }
    uint8_t TicksLeft() const { return _delay; }

    IServiceLocator* const Container;
    RedstoneManager* const Manager;
    BlockData _activatedBlockData, _deactivatedBlockData;

private:
    BlockData _blockData;
    std::atomic<uint8_t> _powerLevel{0}, _activation{0};
    uint8_t _serializedExtraData;  // what the world's cell has
    uint8_t _delay = 0;
    std::function<void()> _scheduledAction;
};

// Marks the kinds that act on power; sources and wires feed them all alike.
class IMechanismComponent {
public:
    virtual ~IMechanismComponent() = default;
};

// Carries power on: wires, rails, solid blocks, repeaters and comparators.
class TransmissionComponent : public RedstoneComponent {
public:
    using RedstoneComponent::RedstoneComponent;
};

// Puts power into a circuit.
class PowerComponent : public RedstoneComponent {
public:
    // `powered` leads to the block that it powers strongly.
    PowerComponent(const RedstoneSettings& settings, Vector3i powered)
        : RedstoneComponent(settings), _poweredBlock(settings.WorldPos + powered) {}

    std::vector<Vector3i> GetRedstoneOpaqueBlocks() const override { return {_poweredBlock}; }
    bool PowersStrongly(Vector3i worldPos) const override { return worldPos == _poweredBlock; }

private:
    const Vector3i _poweredBlock;
};

}  // namespace Vantor::Cubora
