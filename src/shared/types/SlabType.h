/*
 * Tells an upper slab from a lower one, with 0 for neither.
 */
#pragma once

#include "shared/util/NamedEnum.h"

namespace Vantor::Orbweave {

NAMED_ENUM(SlabType, int32_t, None = 0, Up = 1, Down = 2)

}  // namespace Vantor::Orbweave
