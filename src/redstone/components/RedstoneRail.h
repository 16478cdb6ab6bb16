#pragma once

#include "redstone/components/Conductor.h"

namespace Vantor::Cubora {

// A powered or an activator rail. It passes power on along the track to rails of its own kind.
class RedstoneRail : public Conductor, public IMechanismComponent {
public:
    using Conductor::Conductor;

    void UpdateBlockData(const BlockData& block) override;
    bool IsInput(const RedstoneComponent& neighbour, Vector3i relPos) const override;
    bool IsOutput(const RedstoneComponent& neighbour, Vector3i relPos) const override;
    // After the wires, which feed it.
    void FinishRedstoneTick(int64_t tick) override;

protected:
    bool Conducts(const RedstoneIO& link) const override { return link.IsOutput; }
    uint8_t SupplyOf(const RedstoneIO& link) const override;
};

}  // namespace Vantor::Cubora
