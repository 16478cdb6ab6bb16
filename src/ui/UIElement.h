#pragma once

#include "shared/util/NamedEnum.h"

namespace Vantor::Cubora {

// The keys of all texts that a player sees.
NAMED_ENUM(UIElement, int32_t, None = 0, FurnitureTooLarge = 541)

}  // namespace Vantor::Cubora
