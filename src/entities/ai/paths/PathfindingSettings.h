#pragma once

#include <vector>

#include "shared/types/ItemId.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora::Pathfinding {

using namespace Orbweave;

// Who wants to go where. Sizes in cells.
struct PathfindingSettings {
    Vector3i Start, End;
    int Height = 1, Width = 1;
    int StepUp = 1;
    // How many cells all its falls together may exceed the safe height by.
    float MaxAllowedPenalty = 1;
    bool IsPlayer = false;
    // It keeps to water, and doesn't sink.
    bool IsFish = false;
    // Kinds of blocks that it passes as if they were open.
    std::vector<ItemId> ExcludeList;
};

// Cells from the start to the goal; empty when there is no way.
using Route = std::vector<Vector3i>;

}  // namespace Vantor::Cubora::Pathfinding
