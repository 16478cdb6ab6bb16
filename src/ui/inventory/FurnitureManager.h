#pragma once

#include <memory>
#include <vector>

namespace Vantor::Cubora {

struct BlockDataPosition;
struct FurnitureInfo;
class FurnitureSerializer;

// The furniture that players made out of blocks.
class FurnitureManager {
public:
    explicit FurnitureManager(std::shared_ptr<FurnitureSerializer> serializer = nullptr, bool editable = false);

    // The piece that these cells form; null when it is too large.
    std::shared_ptr<FurnitureInfo> IsFurnitureCanBeBuilt(const std::vector<BlockDataPosition>& blocks);
};

}  // namespace Vantor::Cubora
