#pragma once
#include "shared/util/NamedEnum.h"

// What reports tell of the player's way through the menus. The names stand in the reports.
namespace Vantor::Cubora {

NAMED_ENUM(BigButtonType, int32_t, Singleplayer, Multiplayer, SingleplayerCreative, SingleplayerSurvival,
           SingleplayerPregeneratedCreative, MultiplayerPublicWorlds, MultiplayerMinigames, MultiplayerSnowballFight,
           MultiplayerEggWars, MultiplayerBedWars)
NAMED_ENUM(MainButtons, int32_t, SinglePlayer, MultiPlayer, Creative, Survival, SinglePlayerWorlds, MiniGames,
           MultilayerWorlds, SnowBallFight, EggWars, BedWars)
NAMED_ENUM(CreateWorldSource, int32_t, Created_User, Auto_Created)
NAMED_ENUM(WarsQuitStatus, int32_t, ByMenu, ByDisconect)

}  // namespace Vantor::Cubora
