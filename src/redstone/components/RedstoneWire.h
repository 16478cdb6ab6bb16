#pragma once

#include <bitset>
#include "redstone/components/Conductor.h"

namespace Vantor::Cubora {

// Carries power along the ground and up and down steps. It powers the block that it lies on, and those beside it that
// it points at.
class RedstoneWire : public Conductor {
public:
    using Conductor::Conductor;

    RedstoneType Type() const override { return RedstoneType::Wire; }
    void AddNeighbour(RedstoneComponent& neighbour) override;
    void RemoveNeighbour(RedstoneComponent& neighbour) override;
    void UpdateShape() override;
    std::vector<Vector3i> GetRedstoneOpaqueBlocks() const override;
    bool IsInput(const RedstoneComponent& neighbour, Vector3i relPos) const override;
    bool IsOutput(const RedstoneComponent& neighbour, Vector3i relPos) const override;
    void ProcessRedstoneTick(int64_t tick) override;

    // Whether it is joined to a wire there.
    bool IsWireToWireConnected(Vector3i relPos) const;
    bool PointsTo(Vector3i side) const;

protected:
    bool Conducts(const RedstoneIO& link) const override;
    uint8_t SupplyOf(const RedstoneIO& link) const override;

private:
    using Sides = std::bitset<4>;  // in the order of Vector3i::Directions4

    bool IsDrawnTo(const RedstoneComponent& neighbour, Vector3i relPos) const;
    Sides FindConnections() const;

    Sides _connectionsMap;
};

}  // namespace Vantor::Cubora
