/*
 * Numbers the animations without gaps, from Stop at 0 to Crossbow at 12.
 */
#pragma once

#include "shared/util/NamedEnum.h"

namespace Vantor::Orbweave {

NAMED_ENUM(AnimantionType, int32_t, Stop = 0, Walk = 1, Eat = 2, Fall = 3, Idle = 4, Attack = 5, Dead = 6, Fly = 7,
           Run = 8, Shoot = 9, Put = 10, Dig = 11, Crossbow = 12)

}  // namespace Vantor::Orbweave
