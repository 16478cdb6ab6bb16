#pragma once
#include <memory>
#include <string>

namespace Vantor::Cubora {

struct GameData;

// The ways from a listed world into the game. They go on when the panel that began them has closed.
class WorldLauncher {
public:
    // Reads a saved world and leaves the menu for it. When it can't be read, the player is told, and stays.
    static bool LoadData(const GameData& listed);
    // Fetches a world of the catalogue under a new id, then enters it. For one player, it stops being a multiplayer
    // world.
    static void DownloadData(const GameData& listed, bool singleplayer);
    // Enters a copy of a saved catalogue world, made for one player. Should copying fail, `listed` is downloaded.
    static void CopySingleplayerWorld(const GameData& saved, std::shared_ptr<GameData> listed);
    // Deletes an outdated copy of a catalogue world; false when that failed, which is logged.
    static bool DeleteOldCopy(const GameData& saved);
};

}  // namespace Vantor::Cubora
