#pragma once
#include "support/GameServerInFrames.h"
#include "support/StandInContent.h"

namespace Vantor::Cubora {

// All that minigames need of the world outside: the web API, the maps in its catalogue, and the game server. A map is
// listed for its own game, and among the worlds to visit, where one can watch.
class MinigameServers : public StandInContent {
public:
    MinigameServers();
    // Of a game's map.
    static std::string IdOf(MultiplayerType type) { return std::to_string(200 + int(type)); }

    GameServerInFrames Games;

private:
    void AddMap(MultiplayerType type);
    void AddLists();

    std::map<std::string, std::vector<SharedWorldInfo>> _maps;  // by category
};

}  // namespace Vantor::Cubora
