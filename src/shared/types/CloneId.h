/*
 * Gives each named clone a bit of its own, so that values combine into a set; All has the 32 bits
 * set.
 */
#pragma once

#include "shared/util/NamedEnum.h"

namespace Vantor::Orbweave {

NAMED_ENUM(CloneId, uint32_t, Undefined = 0, Stoneholm = 1, Brightholm = 2, Emberholm = 4, Mossholm = 8, Clayholm = 16,
           Fernholm = 32, Ashholm = 64, Ironholm = 128, Reedholm = 256, Dustholm = 512, StoneholmAr = 1024,
           All = 4294967295)
ENUM_FLAGS(CloneId)

}  // namespace Vantor::Orbweave
