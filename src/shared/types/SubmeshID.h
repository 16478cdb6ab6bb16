#pragma once

#include "shared/util/NamedEnum.h"

namespace Vantor::Orbweave {

// The part of a section's mesh, and with it the material, that a block's faces go to.
NAMED_ENUM(SubmeshID, uint8_t, Blocks = 0, StillWater = 1, Water = 2, Fire = 3, Painting = 4, StillLava = 5, Lava = 6,
           BlocksTranspert = 7, BlueprintBlocks = 8, Leaves = 9, BlueprintWater = 10, BlueprintLava = 11,
           BlueprintPainting = 12, BlueprintFire = 13)

}  // namespace Vantor::Orbweave
