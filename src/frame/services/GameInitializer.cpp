/*
 * Brings a loaded game scene to life and saves the world when the application pauses. OnStart
 * begins a routine that makes sure the session has an id; a guest first waits for the host's
 * record and prepares the terrain from it. Only then does RegisterGame create the game's services,
 * with the follow-up work depending on their success.
 */
#include "frame/services/GameInitializer.h"

#include "engine/core/Engine.h"
#include "frame/events/Signal.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/TaskErrors.h"
#include "native/NativePlugin.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/IPlayerManager.h"
#include "network/webapi/PregeneratedWorldsController.h"
#include "player/INetworkPlayer.h"
#include "services/AdvertisingController.h"
#include "services/GameAnalyticsController.h"
#include "shared/types/Guid.h"
#include "world/generation/WorldHelper.h"
#include "world/persistence/ISaveManager.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(GameInitializer);

constexpr const char* EndedSession = "exit";  // in place of the id, when the host was lost before it came
constexpr int NativeVersion = 31;             // of the terrain that the native library makes

void GameInitializer::OnStart() {
    StartRoutine(StartGame(this));
}

// Looks up GameData through the locator again at each step, as the record can be replaced or
// dropped while the routine waits between frames.
Engine::Routine GameInitializer::StartGame(Engine::Ref<GameInitializer> self) {
    // An id that is already there is kept. For a guest an empty id means that the record is still
    // to come, so none may be made up here.
    if (!IServiceLocator::Current().GameData()->IsPeer2Peer() &&
        IServiceLocator::Current().GameData()->Peer2PeerId.empty()) {
        IServiceLocator::Current().GameData()->Peer2PeerId = Guid::NewGuid().ToString();
    }
    if (IServiceLocator::Current().GameData()->IsPeer2PeerClient) {
        // The host sends the world's record, which brings the session's id along.
        while (IServiceLocator::Current().GameData() && IServiceLocator::Current().GameData()->Peer2PeerId.empty())
            co_yield Engine::NextFrame;
        // The wait also ends when GameData is gone, so null is tested before the id is read.
        // Either way out leaves the game unregistered.
        if (!IServiceLocator::Current().GameData() ||
            IServiceLocator::Current().GameData()->Peer2PeerId == EndedSession)
            co_return;
        WorldHelper::PrepareLoadWorld();
        // This reference is good only because no co_yield follows while it is used.
        WorldData& world = IServiceLocator::Current().GameData()->WorldData;
        NativePlugin::nInitServer(world.RandomSeed, static_cast<int16_t>(DimensionType::Upper),
                                  static_cast<int32_t>(world.WorldType), "", NativeVersion);
        WorldHelper::GetSpawnPosition(world.WorldSpawnPosition);
    }
    if (!Engine::Quitting()) self->RegisterGame();
}

void GameInitializer::RegisterGame() {
    // Half a game is none: back to the menu.
    if (!LogErrorsOf([this] { IServiceLocator::Current().RegisterGameComponents(_gameComponents); }))
        return IServiceLocator::Current().LoadMenu();
    IServiceLocator::Current().Network()->PregeneratedWorlds()->ClearIconCache();
    AdvertisingController::Instance().TurnOnInterstitial();
    IServiceLocator::Current().EjectedGame().Subscribe(this, &GameInitializer::OnEjectedGame);
    constexpr bool LocationServiceEnabled = false;  // there is none here
    GameAnalyticsController::Instance().SendLocationServiceStatus(LocationServiceEnabled);
}

void GameInitializer::OnPause(bool paused) {
    IServiceLocator* locator = IServiceLocator::Instance();
    IWorld* world = locator ? locator->World() : nullptr;
    // Resuming saves nothing, and neither does a pause before the world is built, when there would
    // be only part of it to write.
    if (_ignorePause || !paused || !world || !world->IsWorldBuilded()) return;
    // Runs ahead of all the saving below, so that the state written is the one after the flow.
    world->SimulateLiquidFlow();
    for (auto* player : locator->Network()->PlayerManager()->GetPlayers()) player->SavePlayer();
    locator->SaveManager()->SerializeWorld(*locator->GameData());
    world->SaveAllChunks(false, true);
}

}  // namespace Vantor::Cubora
