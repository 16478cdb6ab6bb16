/*
 * What to do in a sync; a zeroed field reads as Download.
 */
#pragma once

#include "shared/util/NamedEnum.h"

namespace Vantor::Orbweave {

NAMED_ENUM(SyncAction, int32_t, Download = 0, Upload = 1, Keep = 2)

}  // namespace Vantor::Orbweave
