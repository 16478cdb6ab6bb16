/*
 * Gives the multiplayer status fixed int32_t values from 0 to 2.
 */
#pragma once

#include "shared/util/NamedEnum.h"

namespace Vantor::Orbweave {

NAMED_ENUM(MultiplayerStatus, int32_t, Disabled = 0, Enabled = 1, Update = 2)

}  // namespace Vantor::Orbweave
