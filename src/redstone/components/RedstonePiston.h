#pragma once

#include "redstone/RedstoneComponent.h"

namespace Vantor::Cubora {

// Switches the piston's engine. It takes no power from the cell that it faces.
class RedstonePiston : public RedstoneComponent {
public:
    explicit RedstonePiston(const RedstoneSettings& settings)
        : RedstoneComponent(settings), _isPowered(Block().ItemId() == ItemId::Piston_Extension) {}

    bool IsInput(const RedstoneComponent& neighbour, Vector3i relPos) const override;
    void Activate(RedstoneActivationData data, int64_t tick) override;
    void UpdatePowered(int64_t tick) override;

private:
    bool _isPowered;
};

}  // namespace Vantor::Cubora
