/*
 * Numbers four sides, then up and down; a zeroed value is South, not None.
 */
#pragma once

#include "shared/util/NamedEnum.h"

namespace Vantor::Orbweave {

NAMED_ENUM(Direction, uint8_t, South = 0, East = 1, North = 2, West = 3, Up = 4, Down = 5, Default = 6, None = 7)

}  // namespace Vantor::Orbweave
