/*
 * Weather choices; a zeroed field reads as WaitForEvent, since there is no None.
 */
#pragma once

#include "shared/util/NamedEnum.h"

namespace Vantor::Orbweave {

NAMED_ENUM(WeatherType, int32_t, WaitForEvent = 0, Rain = 1, Snow = 2, Lightning = 3, Automatic = 4)

}  // namespace Vantor::Orbweave
