#pragma once
#include <filesystem>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "shared/types/GameType.h"
#include "shared/types/Vector2i.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Orbweave {
struct WorldData;
class PlayerData;
struct SharedWorldInfo;
}  // namespace Vantor::Orbweave

namespace Vantor::Cubora {
using namespace Orbweave;

class Blueprint;
struct GameData;
class IServiceLocator;

// The worlds on this device: making, finding and deleting them, and questions to the terrain generator about the one
// that was prepared last.
class WorldHelper {
public:
    // The ids of shared worlds from before there were accounts begin like this, in any case.
    static constexpr const char* LegacyPrefix = "legacy_";
    static constexpr size_t MaxNameLength = 50;  // characters
    // The generator version of worlds whose options the player chose.
    static constexpr int ChosenOptionsVersion = 1;
    // The landmarks that the terrain generator can build, and those that it does.
    struct VersionBit {
        static constexpr int DesertPyramid = 1, JunglePyramid = 2, SwampHut = 4, WoodlandMansion = 8, Igloo = 16,
                             NetherBridge = 32;
    };
    static constexpr int Version = VersionBit::DesertPyramid | VersionBit::JunglePyramid | VersionBit::SwampHut |
                                   VersionBit::WoodlandMansion | VersionBit::Igloo;

    // --- New worlds
    // Makes the locator's game data one of a new world and prepares the generator for it. Without a name it gets one.
    static GameData& CreateRandomWorld(GameType gameType, IServiceLocator& container, std::string worldName);
    // For a record that has its game type, world type, seed and generator options: gives it name, id, spawn position
    // and first player, and prepares the generator for it.
    static void CompleteNewWorld(GameData& game, const std::string& worldName);
    // With the options that the player chose for the world, if any.
    static void PrepareGenerator(const WorldData& world);
    // Shortens the name, and tells whether a world may have it.
    static bool CheckName(std::string& worldName);
    // By the id in the name.
    static bool IsWorldExist(const std::string& worldName);
    // An id that no world on this device has.
    static bool IsFreeWorldId(int worldId);
    static int DrawFreeWorldId();
    // Forgets what is left of the last world.
    static void PrepareLoadWorld();

    // --- Saved worlds
    // Unreadable ones are left alone and out, and their folders named; those of other hosts are deleted.
    static std::vector<std::shared_ptr<GameData>> GetSavedWorldsFromFS(IServiceLocator& container,
                                                                       std::vector<std::string>* unreadable = nullptr);
    // Folders of older versions carry the world's name; they get a free id and the name that belongs to it.
    static void CorrectWorldNames(IServiceLocator& container);
    // Older versions kept the icons of shared worlds beside the worlds. True when the record got the digest of one.
    static bool ImportLagacyIcon(GameData& gameData);
    static bool SavesExist();  // spare
    static void SortWorldsByLastPlayedTime(std::vector<std::shared_ptr<GameData>>& worlds);
    // Shows its progress; calls back on the main thread, with false when the world is still there.
    static void DeleteData(const GameData& gameData, std::function<void(bool)> onComplete);
    // Its part on a worker: the files one by one, then the folder.
    static void DeleteWorld(const std::string& path);
    // Adds a folder's own files, then those of each folder in it.
    static void GetFiles(const std::filesystem::path& directory, std::vector<std::filesystem::path>& files);
    static bool IsLegacy(const GameData& gameData);
    static bool IsLegacy(const Blueprint&) { return false; }  // spare
    // Reads a world again that was downloaded anew, and brings its record up to date.
    static std::shared_ptr<GameData> UpdateDownloadedGameData(const GameData& data, const SharedWorldInfo& worldInfo);
    // The record of the world's owner; false when there was none and it had to be made.
    static bool GetActualPlayerData(GameData& gameData, std::shared_ptr<PlayerData>& player);

    // --- Questions to the generator
    // At the greatest height.
    static void GetSpawnPosition(Vector3i& position);
    // In hundredths. At 15 and above it doesn't freeze, and rain is no snow.
    static int GetTemperature(Vector2i pos);
    static constexpr int GetFreezingTemperature() { return 15; }  // spare
    static constexpr int GetMinRainTemperature() { return 15; }   // spare
    static constexpr int GetMaxSnowTemperature() { return 15; }
    // 0 when there is none in the radius.
    static int FindNearestVillage(Vector2i pos, int radius, Vector2i& villagePos);
};

}  // namespace Vantor::Cubora
