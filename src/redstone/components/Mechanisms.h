#pragma once

#include "redstone/components/RedstoneOpaqueBlock.h"

namespace Vantor::Cubora {

// Is activated when its power comes or goes, and feeds nothing. What it changes in the world happens on the main
// thread.
class MechanismComponent : public RedstoneComponent, public IMechanismComponent {
public:
    using RedstoneComponent::RedstoneComponent;

    bool IsInput(const RedstoneComponent& neighbour, Vector3i relPos) const override;
    void UpdatePowered(int64_t tick) override;

protected:
    bool _isPowered = false;
};

// Doors and trapdoors. One that is set into a powered place stays as it was set.
class HingedMechanismComponent : public MechanismComponent {
public:
    HingedMechanismComponent(const RedstoneSettings& settings, bool isOpen);

    void Activate(RedstoneActivationData data, int64_t tick) final;

protected:
    virtual void Swing(bool open) = 0;

private:
    const int64_t _creationTick;
};

class DoorMechanismComponent : public HingedMechanismComponent {
public:
    explicit DoorMechanismComponent(const RedstoneSettings& settings);

protected:
    void Swing(bool open) override;
};

class TrapdoorMechanismComponent : public HingedMechanismComponent {
public:
    explicit TrapdoorMechanismComponent(const RedstoneSettings& settings);

protected:
    void Swing(bool open) override;
};

class FenceGateMechanismComponent : public MechanismComponent {
public:
    using MechanismComponent::MechanismComponent;

    void Activate(RedstoneActivationData data, int64_t tick) override;
};

// A powered hopper moves nothing.
class HopperMechanismComponent : public MechanismComponent {
public:
    explicit HopperMechanismComponent(const RedstoneSettings& settings);

    void UpdateTileEntity() override;
    void Activate(RedstoneActivationData data, int64_t tick) override;
};

// A curve turns to its other side at each change of the power.
class RailMechanismComponent : public MechanismComponent {
public:
    explicit RailMechanismComponent(const RedstoneSettings& settings);

    void Activate(RedstoneActivationData data, int64_t tick) override;
};

class TntMechanismComponent : public MechanismComponent {
public:
    explicit TntMechanismComponent(const RedstoneSettings& settings);

    void Activate(RedstoneActivationData data, int64_t tick) override;

private:
    bool _isAlreadyActivated = false;
};

// Ejects one item, two ticks after its power came.
class DropperMechanismComponent : public OpaqueMechanismComponent {
public:
    using OpaqueMechanismComponent::OpaqueMechanismComponent;

    void Activate(RedstoneActivationData data, int64_t tick) override;

protected:
    void OnPowered(int64_t tick, bool isOn) override;
};

// What it does with the item is up to its tile entity.
using DispenserMechanismComponent = DropperMechanismComponent;

}  // namespace Vantor::Cubora
