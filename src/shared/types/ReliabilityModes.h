/*
 * Two delivery modes; a zeroed field reads as ReliableOrdered, the stricter one.
 */
#pragma once

#include "shared/util/NamedEnum.h"

namespace Vantor::Orbweave {

NAMED_ENUM(ReliabilityModes, int32_t, ReliableOrdered = 0, Unreliable = 1)

}  // namespace Vantor::Orbweave
