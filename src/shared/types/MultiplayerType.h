/*
 * A one-byte kind of multiplayer; a zeroed field reads as None.
 */
#pragma once

#include "shared/util/NamedEnum.h"

namespace Vantor::Orbweave {

NAMED_ENUM(MultiplayerType, uint8_t, None = 0, Spectator = 1, SnowballFight = 2, EggWars = 3, Peer2Peer = 4,
           BedWars = 5)

}  // namespace Vantor::Orbweave
