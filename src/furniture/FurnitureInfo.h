#pragma once
#include <span>
#include <string>
#include <vector>

#include "shared/types/BlockData.h"
#include "shared/types/Vector2i.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

// A piece of furniture that was made out of blocks, shown inside one block.
struct FurnitureInfo {
    static constexpr int NoId = -1;
    static constexpr int Turns = 4;

    int Id = NoId;  // 0-255 once stored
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
    int LargestDimension() const;
    // Brings size and offset to where the turned piece lies inside its cube.
    void FitIntoBox();
    // Same place in the cube, same kinds of blocks.
    bool LooksLike(const FurnitureInfo& other) const;
    // The same name too.
    bool HasDesignOf(const FurnitureInfo& other) const { return Name == other.Name && LooksLike(other); }

    std::vector<uint8_t> Serialize() const;
    // Throws for a record that is cut short, or whose sizes don't agree.
    static FurnitureInfo Deserialize(std::span<const uint8_t> bytes);
};

}  // namespace Vantor::Cubora
