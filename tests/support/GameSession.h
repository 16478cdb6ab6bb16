#pragma once
#include "engine/core/Scenes.h"
#include "engine/platform/Folders.h"
#include "entities/ai/SpawnManagerActor.h"
#include "frame/events/EventManager.h"
#include "frame/events/IEngineEvents.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "native/NativePlugin.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/IPlayerManager.h"
#include "player/ClientPlayerController.h"
#include "player/avatar/CameraController.h"
#include "shared/types/PlayerData.h"
#include "support/Frames.h"
#include "support/GameTest.h"
#include "world/generation/IGenerator.h"
#include "world/generation/OvalHelper.h"
#include "world/generation/WorldHelper.h"
#include "world/persistence/ISaveManager.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

// The program from its start scene on. What a test plays repeats exactly.
class GameSession : public GameTest {
protected:
    explicit GameSession(Engine::Options options = {}) : GameTest(options), _options(options) { RunInTurn(true); }

    // Not in benchmarks, under the race detector or with free workers: they are about workers that run beside the
    // frames, as players have them.
    static bool CanRepeat();
    // Tests of what happens between threads do without it. For a time when no task waits.
    void RunInTurn(bool inTurn) {
        inTurn = inTurn && CanRepeat();
        Processor.SetInTurn(inTurn);
        SpawnManagerActorContext::Instance().SetUseMainThread(inTurn);
    }

    static IServiceLocator& Locator() { return IServiceLocator::Current(); }
    static IWorld& World() { return *Locator().World(); }
    static ClientPlayerController& Player() { return dynamic_cast<ClientPlayerController&>(*Locator().LocalPlayer()); }

    template <class Condition>
    static void Until(Condition reached, float frame = 0.05f) {
        for (int i = 0; i < 3000 && !reached(); i++) {
            PassFrame(frame);
        }
        ASSERT_TRUE(reached()) << "in scene " << Engine::Scenes::ActiveName();
    }
    static void StartProgram(int renderDistance = 9) {
        Engine::Scenes::Load(0);
        Until([] { return IServiceLocator::Instance() && Locator().MenuInjected(); });
        Locator().GameSettings()->SetRenderDistance(renderDistance);
    }
    // As the menu does it. Returns the world's id. Flat land is bare: nothing but grass.
    static int CreateWorld(int64_t seed, GameType type = GameType::Creative, WorldType land = WorldType::Endless);
    static void OpenWorld(int id);
    // Into the prepared world; its chunks are still to come.
    static void EnterWorld() {
        Locator().LoadGame();
        Until([] { return Locator().GameInjected(); });
    }
    static void LeaveWorld() {
        Locator().LeaveWorldRequest();
        Until([] { return Locator().MenuInjected(); });
    }
    static void Close() {
        Engine::Quit();
        Until([] { return Engine::Exited(); });
    }
    // The next start of the program, with what the last one left on the disk.
    void StartAgain() {
        Engine::Options options = _options;
        options.assets = SOURCE_ASSETS;
        options.data = Engine::Folders::Persistent();
        Engine::Stop();
        Engine::Start(options);
        StartProgram();
    }

    // Of the loaded area around the player, those that have no light yet.
    static int MissingChunks();
    // Puts the player's feet there, flying where the world allows it. The chunks follow as after a walk.
    static void Place(Engine::Vector3 position, float yaw, float pitch = 0);
    // The same straight ahead, as far as so many seconds bring it.
    static void Move(float speed, float seconds);

private:
    Engine::Options _options;
};

}  // namespace Vantor::Cubora
