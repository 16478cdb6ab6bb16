#pragma once

#include "frame/events/BaseBlockChangeMonitoringManager.h"

namespace Vantor::Cubora {

// Breaks cacti that are touched by other blocks.
class CactusManager : public BaseBlockChangeMonitoringManager {
public:
    using BaseBlockChangeMonitoringManager::BaseBlockChangeMonitoringManager;

    void OnBlockChanged(Chunk* chunk, const std::vector<Vector3i>& positions, const std::vector<BlockData>& oldData,
                        const std::vector<BlockData>& newData) override;

    // Whether a cactus can't stand beside the block.
    static bool CanDestroyCactus(const BlockData& block);

private:
    void CheckCactus(const BlockDataPosition& place, const BlockData& newBlock) const;
    void Break(Vector3i cactus) const;
};

}  // namespace Vantor::Cubora
