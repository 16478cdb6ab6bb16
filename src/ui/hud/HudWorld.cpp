/*
 * Takes a snapshot of the kind of world from the current game data. The copy does not follow later
 * changes, so a caller that must notice friends joining asks again, as PlayerHUDPanel does in
 * CheckButtons.
 */
#include "ui/hud/HudWorld.h"

#include "common/Utils.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"

namespace Vantor::Cubora {

HudWorld HudWorld::Current() {
    const GameData& game = *IServiceLocator::Current().GameData();
    const WorldData& world = game.WorldData;
    return {.Type = world.MultiplayerType,
            .Creative = world.GameType == GameType::Creative,
            .Multiplayer = world.MultiplayerType != MultiplayerType::None,
            .Minigame = Utils::IsMinigameWorld(world.MultiplayerType),
            .Hosted = Rules::IsShared(game),
            .Shared = world.SharedInfo.IsShared(),
            .Downloaded = world.SharedInfo.IsDownloaded};
}

}  // namespace Vantor::Cubora
