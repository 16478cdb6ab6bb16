/*
 * Counts the solid cells of a piece by running over its flat list of blocks; an empty list gives
 * 0.
 */
#include "ui/inventory/FurnitureInfo.h"

#include <algorithm>

namespace Vantor::Cubora {

int FurnitureInfo::BlocksCount() const {
    return static_cast<int>(
        std::ranges::count_if(BlockDatas, [](const BlockData& cell) { return cell.ItemId() != ItemId::Air; }));
}

}  // namespace Vantor::Cubora
