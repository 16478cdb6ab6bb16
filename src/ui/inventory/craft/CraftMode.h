#pragma once

#include "shared/util/NamedEnum.h"

namespace Vantor::Cubora {

// By hand, in a grid of 2 by 2, or at a table, in one of 3 by 3.
NAMED_ENUM(CraftMode, int32_t, Default = 0, CraftTable = 1)

}  // namespace Vantor::Cubora
