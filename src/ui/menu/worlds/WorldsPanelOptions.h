#pragma once
#include <vector>

#include "frame/panels/PanelOptions.h"
#include "network/webapi/records/ContentRecords.h"
#include "shared/types/GameType.h"

namespace Vantor::Cubora {
using namespace Orbweave;

enum class GameMode : int32_t { Singleplayer = 0, Multiplayer = 1 };

// Which worlds the list shows. The panel changes it while it is open.
struct WorldsPanelOptions : PanelOptions {
    Cubora::GameMode GameMode = Cubora::GameMode::Singleplayer;
    std::vector<GameType> WorldType;  // of the player's own worlds; a new one gets the first
    SharedEditModel SharedWorlds;
};

}  // namespace Vantor::Cubora
