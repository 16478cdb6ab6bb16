/*
 * Who may enter a world; a zeroed field reads as Public.
 */
#pragma once

#include "shared/util/NamedEnum.h"

namespace Vantor::Orbweave {

NAMED_ENUM(WorldAccessLevel, int32_t, Public = 0, Protected = 1, Private = 2, BadWorld = 3)

}  // namespace Vantor::Orbweave
