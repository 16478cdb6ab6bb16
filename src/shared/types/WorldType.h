/*
 * Two kinds of world; a zeroed field reads as Endless.
 */
#pragma once

#include "shared/util/NamedEnum.h"

namespace Vantor::Orbweave {

NAMED_ENUM(WorldType, int32_t, Endless = 0, Flat = 1)

}  // namespace Vantor::Orbweave
