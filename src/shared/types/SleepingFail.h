/*
 * Why sleeping was refused; None, the zero value, stands for no refusal.
 */
#pragma once

#include "shared/util/NamedEnum.h"

namespace Vantor::Orbweave {

NAMED_ENUM(SleepingFail, int32_t, None = 0, Time = 1, Enemies = 2, Position = 3, Fire = 4, Busy = 5)

}  // namespace Vantor::Orbweave
