#pragma once

#include "shared/util/NamedEnum.h"

namespace Vantor::Orbweave {

// The group of the creative inventory that an item belongs to.
NAMED_ENUM(BlockInventoryType, uint8_t, None = 0, BuildingBlock = 1, NormalItem = 2, Tool = 3, DecorativeBlock = 4,
           Furniture = 5, SharedFurniture = 6, Food = 7, Equipment = 8, Decoration = 9, Blocks = 10, Other = 11,
           Mechanisms = 12)

}  // namespace Vantor::Orbweave
