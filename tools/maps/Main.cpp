// Makes the maps of the minigames, as a content server gives them out: maps FOLDER
#include <cstdio>
#include <filesystem>

#include "Maps.h"
#include "engine/core/Engine.h"
#include "engine/core/Scenes.h"
#include "engine/graphics/Graphics.h"
#include "engine/platform/Folders.h"
#include "engine/platform/Preferences.h"
#include "entities/ai/SpawnManagerBase.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "network/p2p/INetworkContainer.h"
#include "network/sharing/PregeneratedWorldsController.h"
#include "player/ClientPlayerController.h"
#include "player/PlayerTeleportationController.h"
#include "player/avatar/CameraController.h"
#include "player/avatar/PlayerMob.h"
#include "player/avatar/ScreenshotCamera.h"
#include "shared/types/PlayerData.h"
#include "shared/util/EnumNames.h"
#include "tools/EggWarsWorldCreator.h"
#include "ui/LoadingScreenPanel.h"
#include "ui/UIManager.h"
#include "world/generation/WorldHelper.h"
#include "world/persistence/ISaveManager.h"
#include "world/storage/IWorld.h"

using namespace Vantor::Cubora;
namespace fs = std::filesystem;

namespace {

IServiceLocator& Locator() {
    return IServiceLocator::Current();
}

// Steps the engine until the condition holds, for at most 20,000 steps of 0.05, which is 1000
// seconds of game time. After that it throws, and main ends the run with code 1.
template <class Condition>
void Until(const char* what, Condition reached) {
    for (int i = 0; i < 20'000 && !reached(); i++) {
        Engine::Step(0.05f);
        Engine::Settle();
    }
    if (!reached()) throw std::runtime_error(std::string("In vain: until ") + what);
}

void Enter() {
    Locator().LoadGame();
    Until("the game scene", [] { return Locator().GameInjected(); });
    // Set before the next wait, as that wait already runs the game.
    Locator().SpawnManager()->DisableSpawn = true;  // creatures would go into the map
    Until("the world stands",
          [] { return Locator().World()->IsWorldBuilded() && !UIManager::Instance().LoadingScreenPanel().IsOpen(); });
}

void Leave() {
    Locator().LeaveWorldRequest();
    Until("the menu is back", [] { return Locator().MenuInjected(); });
}

// In bare flat land. Returns its id.
int EnterNewWorld(const std::string& name) {
    GameData& game = WorldHelper::CreateRandomWorld(GameType::Creative, Locator(), name);
    game.WorldData.WorldType = WorldType::Flat;
    game.WorldData.GeneratorVersion = WorldHelper::ChosenOptionsVersion;
    game.WorldData.GeneratorData = {};
    // The type and options have to be chosen before this, and the spawn point is asked for only
    // afterwards. Everything is then in the record when it is saved.
    WorldHelper::PrepareGenerator(game.WorldData);
    WorldHelper::GetSpawnPosition(game.WorldData.WorldSpawnPosition);
    for (auto& player : game.GetPlayers())
        player->SpawnPosition = player->RespawnPosition = game.WorldData.WorldSpawnPosition;
    Locator().SaveManager()->SerializeWorld(game);
    const int id = game.WorldData.WorldId;
    Enter();
    return id;
}

void EnterAgain(int id) {
    // Reads the saved world into the current record, so changes that were not saved before leaving
    // are gone.
    Locator().SaveManager()->DeserializeWorld("", id, *Locator().GameData(), false);
    WorldHelper::PrepareGenerator(Locator().GameData()->WorldData);
    Enter();
}

// From there, so many blocks away and above, towards the middle.
void Look(Vector3i middle, Engine::Vector3 away) {
    auto& player = dynamic_cast<ClientPlayerController&>(*Locator().LocalPlayer());
    const Engine::Vector3 target{float(middle.x), float(middle.y), float(middle.z)};
    // Looks back along the way it came: from {14, 9, -22} the view goes towards (-14, -9, 22). The
    // body takes only the turn around y, the camera the tilt as well.
    const Engine::Vector3 angles = Engine::Quat::LookRotation(away * -1).EulerAngles();
    player.EnableFly(true);
    player.Teleportation().TeleportTo(target + away, {.dontRebuild = true});
    player.PlayerMob().SetLook(angles.y);
    player.Camera()->SetLook(angles.y, angles.x);
    // Two seconds of game time for the new place to settle before a picture.
    for (int i = 0; i < 40; i++) Engine::Step(0.05f), Engine::Settle();
}

void TakePicture(Vector3i middle, Engine::Vector3 away) {
    Look(middle, away);
    // The callback writes to this local variable, so the function has to wait for it before it
    // returns.
    bool isTaken = false;
    auto& player = dynamic_cast<ClientPlayerController&>(*Locator().LocalPlayer());
    player.Camera()->ScreenshotCamera()->TakeAutoScreenshot([&](const ScreenshotData&) { isTaken = true; });
    Until("the picture is taken", [&] { return isTaken; });
}

// For whoever works on the maps: with PICTURES set to a folder, views are left there.
void Show(const std::string& name, Vector3i middle, Engine::Vector3 away) {
    const char* folder = std::getenv("PICTURES");
    // Without the variable the player is not even moved.
    if (!folder) return;
    Look(middle, away);
    Engine::SaveScreenshot(std::string(folder) + "/" + name + ".png");
}

void Publish(MultiplayerType type, const fs::path& folder) {
    EggWarsWorldCreator::Save(true, type);
    // Lets the engine settle what the save began before the pack is made from it.
    Engine::Settle();
    const GameData& game = *Locator().GameData();
    auto& packs = Locator().Network()->PregeneratedWorlds()->PackController();
    packs.Pack(game, false, false);
    const fs::path target = folder / ToString(type);
    // Empties the type's own folder first, so that nothing of an earlier run mixes with the new
    // files. Whatever else was kept in it is lost.
    fs::remove_all(target);
    fs::create_directories(target);
    fs::copy(packs.GetPakDirectoryPath(game, false), target, fs::copy_options::recursive);
    std::printf("%s\n", target.c_str());
}

void MakeIslands(MultiplayerType type, const std::string& name, const fs::path& folder) {
    // Two visits: the first sets the places and stores the treasures, the second paints the world
    // as it was read back. The picture is taken and the world published while it is still open, as
    // both use the loaded game.
    const int id = EnterNewWorld(name);
    EggWarsWorldCreator::Create();
    Maps::KeepTeamTreasures(type);
    Leave();
    EnterAgain(id);
    Maps::PaintIslands(type);
    const WorldData& world = Locator().GameData()->WorldData;
    // A map without a first team makes at() throw, which ends the run instead of publishing it.
    const Vector3i spawn = world.TeamSpawnPoints.at(Team::Team_1);
    TakePicture(spawn, {14, 9, -22});
    Show(ToString(type), spawn, {14, 9, -22});
    Show(ToString(type) + "Trader", world.Traders.at(0).Position, {5, 2, 1});
    Show(ToString(type) + "Treasure", world.TeamSacredObjectPoints.at(Team::Team_1), {3, 3, 6});
    Show(ToString(type) + "Centre", world.WorldSpawnPosition, {-26, 16, -30});
    Show(ToString(type) + "Island", spawn, {5, 3, 20});
    Show(ToString(type) + "FromAbove", world.WorldSpawnPosition, {-80, 60, -120});
    Publish(type, folder);
    Leave();
}

void MakeArena(const std::string& name, const fs::path& folder) {
    EnterNewWorld(name);
    Maps::PaintArena();
    // Read after painting, so it is the raised spawn on the bridge, two above the field.
    const Vector3i middle = Locator().GameData()->WorldData.WorldSpawnPosition;
    TakePicture(middle, {-14, 9, -22});
    Show("SnowballFight", middle, {-14, 9, -22});
    Show("SnowballFightField", middle, {0, 3, -18});
    // One down from the bridge is y 1 of the field, and z -28 is the first team's spawn inside its
    // fort. The camera stands 14 nearer to the middle and sees the front at z -25.
    Show("SnowballFightFort", middle + Vector3i(0, -1, -28), {0, 2, 14});
    Publish(MultiplayerType::SnowballFight, folder);
    Leave();
}

}  // namespace

int main(int count, char** arguments) try {
    // Code 2 stands for a wrong call, 1 for a run that failed and 0 for finished maps.
    if (count != 2) return std::fprintf(stderr, "maps FOLDER\n"), 2;
    const fs::path folder = fs::absolute(arguments[1]), data = fs::temp_directory_path() / "ironholm-maps";
    // Each run begins with an empty data folder. A failed one leaves its folder behind until the
    // next start.
    fs::remove_all(data);
    Engine::Options options;
    options.mode = Engine::RunMode::Offscreen;
    options.assets = SOURCE_ASSETS;
    options.data = data;
    Engine::Start(options);
    // Written before the scene loads, so that its code finds them from the beginning.
    for (const char* key : {"PerformanceAfterTests", "DeviceTotalPerformance", "TutorialBasicCreativePassed"})
        Engine::Preferences::SetInt(key, 1);
    Engine::Scenes::Load(0);
    // Instance() is tested first because Locator() hands out a reference and needs one to exist.
    Until("the menu is there", [] { return IServiceLocator::Instance() && Locator().MenuInjected(); });
    Locator().GameSettings()->SetRenderDistance(9);
    MakeIslands(MultiplayerType::EggWars, "Feather Isles", folder);
    MakeIslands(MultiplayerType::BedWars, "Drowsy Mesas", folder);
    MakeArena("Frosty Hollow", folder);
    // Quitting takes further steps, so the engine runs on until it reports its end. Only then is
    // it stopped, and its data folder deleted last.
    Engine::Quit();
    Until("it has ended", [] { return Engine::Exited(); });
    Engine::Stop();
    fs::remove_all(data);
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    // Ends at once without running static destructors, as the engine may have been interrupted
    // halfway.
    std::_Exit(1);
}
