#pragma once
#include <string>
#include <vector>

#include "shared/types/BlockData.h"
#include "shared/types/Vector2i.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {
using namespace Orbweave;

// A piece of furniture that was made out of blocks, shown inside one block.
struct FurnitureInfo {
    int Id = -1;  // 0-255 once stored
    std::string Name;
    int BoxSize = 0;  // cells along the edge of the cube that is shown in the block
    Vector3i Dimensions;
    Vector2i Offset;  // inside the cube, in cells
    int Angle = 3;    // quarter turns
    bool Flip = false;
    bool ShowInBackpack = true;
    int BackpackId = 0;
    std::vector<BlockData> BlockDatas;  // at z + Dimensions.z·(x + Dimensions.x·y)

    // Without air.
    int BlocksCount() const;
};

}  // namespace Vantor::Cubora
