/*
 * Tells survival from creative play; a zeroed value means survival.
 */
#pragma once

#include "shared/util/NamedEnum.h"

namespace Vantor::Orbweave {

NAMED_ENUM(GameType, int32_t, Survival = 0, Creative = 1)

}  // namespace Vantor::Orbweave
