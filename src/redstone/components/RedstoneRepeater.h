#pragma once

#include "redstone/components/RedstoneDelayComponent.h"

namespace Vantor::Cubora {

// Gives any signal on at full power, one to four ticks later; a shorter pulse doesn't get through. A powered repeater
// beside it holds it as it is.
class RedstoneRepeater : public RedstoneDelayComponent {
public:
    explicit RedstoneRepeater(const RedstoneSettings& settings);

    void UpdateBlockData(const BlockData& block) override;
    void AddNeighbour(RedstoneComponent& neighbour) override;
    void RemoveNeighbour(RedstoneComponent& neighbour) override;
    std::vector<Vector3i> GetRedstoneOpaqueBlocks() const override { return {Input, Output}; }
    bool IsInput(const RedstoneComponent& neighbour, Vector3i relPos) const override;
    void UpdatePowered(int64_t tick) override;

protected:
    // While it counts down, the ticks that are left, and in the lowest bit whether it is on. Without them, pulses in a
    // clock would grow and shrink whenever its land comes back.
    uint8_t SavedActivation() const override;

private:
    void SetActiveInactiveBlocks();

    std::vector<const RedstoneComponent*> _locks;
    bool _isPowered;  // the input that it last accepted
};

}  // namespace Vantor::Cubora
