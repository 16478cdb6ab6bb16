/*
 * The stages of a game, from Pending at 0 to GameEnded.
 */
#pragma once

#include "shared/util/NamedEnum.h"

namespace Vantor::Orbweave {

NAMED_ENUM(WorldState, int32_t, Pending = 0, InGame = 1, GameEnded = 2)

}  // namespace Vantor::Orbweave
