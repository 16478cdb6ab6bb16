/*
 * Whether a world is running; a zeroed field reads as Offline.
 */
#pragma once

#include "shared/util/NamedEnum.h"

namespace Vantor::Orbweave {

NAMED_ENUM(WorldStatus, int32_t, Offline = 0, Loading = 1, Online = 2)

}  // namespace Vantor::Orbweave
