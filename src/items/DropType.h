#pragma once

#include "shared/util/NamedEnum.h"

namespace Vantor::Cubora {

// How an item came to lie in the world.
NAMED_ENUM(DropType, int32_t, InstantPlace = 0, Throw = 1, Fall = 2, ProjectileStuckInBlock = 3)

}  // namespace Vantor::Cubora
