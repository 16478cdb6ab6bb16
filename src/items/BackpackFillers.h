#pragma once

#include "items/ItemSet.h"
#include "shared/types/BlockInventoryType.h"

namespace Vantor::Cubora {

// The items of each tab of the creative inventory, without groups. They are templates: give players copies.
class CreativeBackpackFiller {
public:
    // Null for None; throws std::out_of_range for what is no tab.
    const ItemSet::Templates* GetCreativeBackpackItems(BlockInventoryType type) const;
};

}  // namespace Vantor::Cubora
