#pragma once

#include "redstone/RedstoneComponent.h"

namespace Vantor::Cubora {

// Burns while the block that holds it has no power. Its cell switches at once, its power one tick later.
class RedstoneTorch : public PowerComponent {
public:
    explicit RedstoneTorch(const RedstoneSettings& settings);

    // The cell that holds it.
    const Vector3i Input;

    std::vector<Vector3i> GetRedstoneOpaqueBlocks() const override { return {WorldPos + Vector3i::Up, Input}; }
    bool IsInput(const RedstoneComponent& neighbour, Vector3i relPos) const override;
    bool IsOutput(const RedstoneComponent& neighbour, Vector3i relPos) const override;
    void Activate(RedstoneActivationData data, int64_t tick) override;
    void UpdatePowered(int64_t tick) override;

protected:
    void SetBlock(bool isOn) override;
};

}  // namespace Vantor::Cubora
