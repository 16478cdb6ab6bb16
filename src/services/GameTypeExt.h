#pragma once

#include "shared/util/NamedEnum.h"

namespace Vantor::Cubora {

// The kinds of play that reports tell apart; their names stand in the reports.
NAMED_ENUM(GameTypeExt, int32_t, Survival = 0, Creative = 1, PregeneratedEditorsChoise = 2, PregeneratedUserSharing = 3,
           MultiplayerSpectator = 4, NoneOrBenchmark = 5, MultiplayerPeer2Peer = 6, MultiplayerSnowballFight = 7,
           MultiplayerEggWars = 8, MultiplayerBedWars = 9)

}  // namespace Vantor::Cubora
