/*
 * Starts a game in two stages and saves it on pause. OnStart launches a routine that settles the
 * session's id, for a guest by waiting frame by frame until it arrives, and then calls
 * RegisterGame, which hands the scene's components to the locator. Once the game is ejected, a
 * flag that OnPause checks first keeps later pauses from saving.
 */
#include "start/GameInitializer.h"

#include <algorithm>

#include "engine/core/Engine.h"
#include "frame/events/Signal.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/TaskErrors.h"
#include "native/NativePlugin.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/IPlayerManager.h"
#include "network/sharing/PregeneratedWorldsController.h"
#include "player/INetworkPlayer.h"
#include "services/AdvertisingController.h"
#include "services/GameAnalyticsController.h"
#include "shared/types/Guid.h"
#include "shared/util/EnumNames.h"
#include "world/generation/WorldHelper.h"
#include "world/persistence/ISaveManager.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(GameInitializer);

void GameInitializer::OnStart() {
    StartRoutine(StartGame(this));
}

// For a guest; the menu does it for every other world.
static void PrepareHostsWorld(WorldData& world) {
    WorldHelper::PrepareLoadWorld();
    WorldHelper::PrepareGenerator(world);
    WorldHelper::GetSpawnPosition(world.WorldSpawnPosition);
}

Engine::Routine GameInitializer::StartGame(Engine::Ref<GameInitializer> self) {
    if (Engine::Quitting()) co_return;
    IServiceLocator& locator = IServiceLocator::Current();
    GameData* data = &*locator.GameData();
    // An id that is already there is kept.
    if (!Rules::IsShared(*data) && data->Peer2PeerId.empty()) data->Peer2PeerId = Guid::NewGuid().ToString();
    if (Rules::IsGuest(*data)) {
        // The host sends the world's record, which brings the session's id along.
        while (data && data->Peer2PeerId.empty()) {
            co_yield Engine::NextFrame;
            // Read anew after each frame, since the record may be gone or another one by then.
            data = locator.GameData();
        }
        // Without a record the wait ends and no game is registered.
        if (!data || Engine::Quitting()) co_return;
        PrepareHostsWorld(data->WorldData);
    }
    self->RegisterGame();
}

void GameInitializer::RegisterGame() {
    IServiceLocator& locator = IServiceLocator::Current();
    // Half a game is none: back to the menu.
    if (!LogErrorsOf([&] { locator.RegisterGameComponents(_gameComponents); })) return locator.LoadMenu();
    // Reached only if the registration raised no error.
    locator.Network()->PregeneratedWorlds()->ClearIconCache();
    AdvertisingController::Instance().TurnOnInterstitial();
    locator.EjectedGame().Subscribe(this, &GameInitializer::OnEjectedGame);
    constexpr bool LocationServiceEnabled = false;  // there is none here
    GameAnalyticsController::Instance().SendLocationServiceStatus(LocationServiceEnabled);
}

void GameInitializer::OnPause(bool paused) {
    IServiceLocator* locator = IServiceLocator::Instance();
    IWorld* world = locator ? locator->World() : nullptr;
    // Coming back from a pause saves nothing, nor does a world that isn't fully built.
    if (_ignorePause || !paused || !world || !world->IsWorldBuilded()) return;
    DebugVantor::Log("Save on pause started ...");
    // The hook, the liquid step and the players come before the chunks are saved, and the world's
    // record is written last.
    world->PreSaveHook.Raise();
    world->SimulateLiquidFlow();
    for (auto* player : locator->Network()->PlayerManager()->GetPlayers()) player->SavePlayer();
    std::vector<ChunkSaveResult> results = world->SaveAllChunks({.Forced = true});
    locator->SaveManager()->SerializeWorld(*locator->GameData());  // with the chunks
    DebugVantor::Log("Save on pause completed " + Summary(results));
}

std::string GameInitializer::Summary(const std::vector<ChunkSaveResult>& results) {
    using Group = std::pair<ChunkSaveResult, int>;
    // Kept in order of first appearance; a linear search finds the group of each result.
    std::vector<Group> groups;
    for (ChunkSaveResult result : results) {
        auto group = std::ranges::find(groups, result, &Group::first);
        // Inserting may move the storage, so the iterator is replaced by the one that insert
        // returns.
        if (group == groups.end()) group = groups.insert(group, {result, 0});
        group->second++;
    }
    // Stable, so equal counts keep their order: results A, B, C, B give B:2, A:1, C:1.
    std::ranges::stable_sort(groups, std::greater(), &Group::second);
    std::string text;
    // Each line begins with its line break, so the text can follow a message directly; no results
    // give an empty text.
    for (auto [result, count] : groups) text += "\n" + Orbweave::ToString(result) + ":" + std::to_string(count);
    return text;
}

}  // namespace Vantor::Cubora
