#pragma once

#include "shared/util/NamedEnum.h"

namespace Vantor::Cubora {

// What an item in hand was used for; decides how it wears.
NAMED_ENUM(ItemAction, int32_t, None = 0, Breaking = 1, Tilling = 2, Hitting = 3, Shearing = 4, Using = 5, Firing = 6,
           Milking = 7)

}  // namespace Vantor::Cubora
