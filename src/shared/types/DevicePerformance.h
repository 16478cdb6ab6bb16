/*
 * Ranks devices; ExtraLow lies below zero, so numeric order follows the rank.
 */
#pragma once

#include "shared/util/NamedEnum.h"

namespace Vantor::Orbweave {

NAMED_ENUM(DevicePerformance, int32_t, ExtraLow = -1, Low = 0, Medium = 1, High = 2)

}  // namespace Vantor::Orbweave
