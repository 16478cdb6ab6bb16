/*
 * Where a spawn belongs: surface, cave or water, with 0 for none.
 */
#pragma once

#include "shared/util/NamedEnum.h"

namespace Vantor::Orbweave {

NAMED_ENUM(TerrainSpawnType, int32_t, None = 0, Surface = 1, Cave = 2, Water = 3)

}  // namespace Vantor::Orbweave
