/*
 * Numbers the difficulties in rising order, from peaceful at 0 to hard at 3.
 */
#pragma once

#include "shared/util/NamedEnum.h"

namespace Vantor::Orbweave {

NAMED_ENUM(LevelDifficulty, int32_t, Peaceful = 0, Easy = 1, Normal = 2, Hard = 3)

}  // namespace Vantor::Orbweave
