#pragma once
#include "shared/util/NamedEnum.h"

namespace Vantor::Cubora {

// What is being loaded, and how far it is.
NAMED_ENUM(LoadingType, int32_t, MainMenu, StartGame)
NAMED_ENUM(LoadingStepName, int32_t, Start, End, Cancel)

}  // namespace Vantor::Cubora
