#pragma once

#include "redstone/RedstoneComponent.h"
#include "tileentities/IComparatorInput.h"

namespace Vantor::Cubora {

// Always on. It doesn't power the solid blocks around it.
class RedstoneBlock : public RedstoneComponent {
public:
    explicit RedstoneBlock(const RedstoneSettings& settings);

    bool IsOutput(const RedstoneComponent& neighbour, Vector3i relPos) const override;
    void Activate(RedstoneActivationData, int64_t) override { SetActivation(FullSignal); }
};

// A source that feeds all six sides.
class TriggerComponent : public PowerComponent {
public:
    using PowerComponent::PowerComponent;
    // One that strongly powers the block that it is fixed to.
    explicit TriggerComponent(const RedstoneSettings& settings);

    bool IsOutput(const RedstoneComponent& neighbour, Vector3i relPos) const override;
};

class RedstoneLever : public TriggerComponent {
public:
    explicit RedstoneLever(const RedstoneSettings& settings);

    void UpdateBlockData(const BlockData& block) override;
    void Activate(RedstoneActivationData data, int64_t tick) override;
};

// Springs back some ticks after it was pressed.
class RedstoneButton : public TriggerComponent {
public:
    RedstoneButton(const RedstoneSettings& settings, int activatedDelay);

    void Activate(RedstoneActivationData data, int64_t tick) override;
    void Dispose() override;

protected:
    virtual void ReleaseAction();

private:
    const int _activatedDelay;
};

class RedstoneStoneButton : public RedstoneButton {
public:
    explicit RedstoneStoneButton(const RedstoneSettings& settings) : RedstoneButton(settings, 10) {}
};

// An item that lies on it keeps it pressed.
class RedstoneWoodenButton : public RedstoneButton {
public:
    explicit RedstoneWoodenButton(const RedstoneSettings& settings) : RedstoneButton(settings, 15) {}

    void PrepareRedstoneTick(int64_t tick) override;

protected:
    void ReleaseAction() override;

private:
    bool HasItemOnButton() const;

    bool _pressed = false;  // by an item
};

// It stays as it was saved until the TripwireHookManager tells it.
class TripwireHookMechanismComponent : public TriggerComponent {
public:
    explicit TripwireHookMechanismComponent(const RedstoneSettings& settings);

    void Activate(RedstoneActivationData data, int64_t tick) override;
    // The wire was torn: a short pulse follows after a moment.
    void BreakCircuit();
};

// A source that something stands on. It goes on at once, and off after a moment.
class WeightSensor : public PowerComponent {
public:
    // The least ticks that it stays on, counting the one of the activation.
    struct Hold {
        int AfterRelease, AfterPress;
    };
    WeightSensor(const RedstoneSettings& settings, Hold hold);

    bool IsOutput(const RedstoneComponent& neighbour, Vector3i relPos) const override;
    void Activate(RedstoneActivationData data, int64_t tick) override;
    // It goes off, unless it is pressed again within its hold.
    void Release(int64_t tick);

private:
    const Hold _hold;
    int64_t _lastActivateTick = 0;
};

// Of all four kinds; the PressurePlateManager tells it its power.
class RedstonePressurePlate : public WeightSensor {
public:
    explicit RedstonePressurePlate(const RedstoneSettings& settings)
        : WeightSensor(settings, {.AfterRelease = 5, .AfterPress = 10}) {}
};

// Carts switch it, and tell it how full they are.
class RedstoneRailDetector : public WeightSensor, public IComparatorInput {
public:
    explicit RedstoneRailDetector(const RedstoneSettings& settings)
        : WeightSensor(settings, {.AfterRelease = 2, .AfterPress = 4}) {}

    void Activate(RedstoneActivationData data, int64_t tick) override;
    uint8_t Level() const override { return _level; }

private:
    uint8_t _level = 0;
};

// Gives a pulse of one tick out of its back for each activation.
class RedstoneObserver : public PowerComponent {
public:
    explicit RedstoneObserver(const RedstoneSettings& settings);

    bool IsOutput(const RedstoneComponent& neighbour, Vector3i relPos) const override;
    void Activate(RedstoneActivationData data, int64_t tick) override;
};

}  // namespace Vantor::Cubora
