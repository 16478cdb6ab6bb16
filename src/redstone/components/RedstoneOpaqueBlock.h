#pragma once

#include "redstone/RedstoneComponent.h"

namespace Vantor::Cubora {

// A solid block in a circuit. Powered in any way it drives mechanisms, torches and repeaters; only a strongly powered
// one feeds wires. Its own power level is always 0.
class RedstoneOpaqueBlock : public TransmissionComponent {
public:
    using TransmissionComponent::TransmissionComponent;

    // By a source that is fixed to it or aims at it.
    bool IsStronglyPowered() const;
    // Only by a wire.
    bool IsWeaklyPowered() const { return !IsStronglyPowered() && IsFedByWire(); }  // spare
    bool IsPowered() const { return IsStronglyPowered() || IsFedByWire(); }

    RedstoneType Type() const override { return RedstoneType::Opaque; }
    bool IsInput(const RedstoneComponent& neighbour, Vector3i relPos) const override;
    bool IsOutput(const RedstoneComponent& neighbour, Vector3i relPos) const override;
    uint8_t GetPowerWithoutSource() const override;
    uint8_t Pass(uint8_t signal) const override { return signal; }

private:
    bool IsFedByWire() const;
};

// A solid block that also acts on power.
class OpaqueMechanismComponent : public RedstoneOpaqueBlock, public IMechanismComponent {
public:
    explicit OpaqueMechanismComponent(const RedstoneSettings& settings)
        : RedstoneOpaqueBlock(settings), _isPowered(ActivationData().IsActive()) {}

    bool IsInput(const RedstoneComponent& neighbour, Vector3i relPos) const override;
    void UpdatePowered(int64_t tick) override;

protected:
    // Its power came or went.
    virtual void OnPowered(int64_t tick, bool isOn) = 0;

    bool _isPowered;
};

class RedstoneLamp : public OpaqueMechanismComponent {
public:
    explicit RedstoneLamp(const RedstoneSettings& settings);

    void Activate(RedstoneActivationData data, int64_t tick) override;

protected:
    void OnPowered(int64_t tick, bool isOn) override { Activate(RedstoneActivationData::ActivationData(isOn), tick); }
};

}  // namespace Vantor::Cubora
