#pragma once

#include <memory>
#include <vector>

namespace Vantor::Cubora {

struct BlockDataPosition;
struct FurnitureInfo;

// The furniture that players made out of blocks.
class FurnitureManager {
public:
    // The piece that these cells form; null when it is too large.
    std::shared_ptr<FurnitureInfo> IsFurnitureCanBeBuilt(const std::vector<BlockDataPosition>& blocks);
};

}  // namespace Vantor::Cubora
