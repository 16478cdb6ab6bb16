#pragma once

#include <optional>
#include "redstone/components/RedstoneDelayComponent.h"

namespace Vantor::Cubora {

// Reads the signal or the container behind it. It passes that on unless a signal from the side is stronger, or in its
// other mode gives the difference.
class RedstoneComparator : public RedstoneDelayComponent {
public:
    explicit RedstoneComparator(const RedstoneSettings& settings);

    void UpdateBlockData(const BlockData& block) override;
    std::vector<Vector3i> GetRedstoneOpaqueBlocks() const override { return {Output}; }
    bool IsInput(const RedstoneComponent& neighbour, Vector3i relPos) const override;
    void UpdatePowered(int64_t tick) override;

private:
    void SetActiveInactiveBlocks();
    // A container right behind it hides a signal there; one behind a solid block is hidden by it.
    int RearPower(int signal) const;
    std::optional<int> GetComparatorInput(Vector3i worldPos, const BlockData& cell) const;

    uint8_t _outputPower;
};

}  // namespace Vantor::Cubora
