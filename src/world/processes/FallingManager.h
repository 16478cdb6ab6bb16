#pragma once

#include <vector>

#include "shared/types/BlockData.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class IServiceLocator;

// What falling blocks do to the blocks that they meet.
struct FBI {
    // Whether it breaks the block that it lands on.
    static bool DropsGroundedBlock(const BlockData& falling, const BlockData& grounded);
};

// Sand, gravel and anvils on their way down. The general build manager owns it.
class FallingManager {
public:
    explicit FallingManager(IServiceLocator* container);

    void OnInjectedGame();
    void Dispose();
    // Takes over one column, from the bottom up; its cells are marked as falling. Any thread.
    void ProcessFallingBlocks(const std::vector<BlockData>& blocks, const std::vector<Vector3i>& positions);
};

}  // namespace Vantor::Cubora
