/*
 * Runs the whole program through its scenes, from the start scene to the menu, into a world and
 * back, and compares the order in which the service locator signals that a scope has been injected
 * or ejected. StartProgram has to come first, since it subscribes to those signals; EnterWorld,
 * LeaveWorld and Close then each ask for a change and step frames until it has happened. Other
 * tests interrupt or break a change midway and expect the program to end in the menu or to close.
 */
#include <gtest/gtest.h>

#include "common/TemplateManager.h"
#include "common/pools/IPoolManager.h"
#include "engine/core/Scenes.h"
#include "engine/graphics/Graphics.h"
#include "engine/resources/Assets.h"
#include "entities/EntityGo.h"
#include "frame/events/IEngineEvents.h"
#include "frame/events/Signal.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/IPlayerManager.h"
#include "player/avatar/IInputController.h"
#include "support/GameTest.h"

using namespace Vantor::Cubora;

namespace {

// Null until the start scene has made the locator, so conditions that may run earlier have to test
// for that.
IServiceLocator* Locator() {
    return IServiceLocator::Instance();
}

// Walks through the program as a player does, noting the signals of the scopes.
struct SceneFlowTest : GameTest {
    std::string signals;

    // Gives up after 2000 frames, 100 seconds of game time. A failed assertion leaves only this
    // helper, so the calling test goes on after it.
    template <class Condition>
    void Until(Condition reached) {
        for (int i = 0; i < 2000 && !reached(); i++) {
            Frames(1, 0.05f);
            Engine::Settle();
        }
        ASSERT_TRUE(reached()) << "in scene " << Engine::Scenes::ActiveName() << " after " << signals;
    }
    void StartProgram() {
        Engine::Scenes::Load(0);
        Until([] { return Locator() != nullptr; });
        // The handlers keep a pointer to this fixture, so the signals must not fire once it is
        // gone. They are subscribed before the menu is injected, or its first signal would be
        // missed.
        auto note = [this](const char* name) { return [this, name] { (signals += name) += " "; }; };
        Locator()->InjectedMenu().Subscribe(note("InjectedMenu"));
        Locator()->EjectedMenu().Subscribe(note("EjectedMenu"));
        Locator()->InjectedGame().Subscribe(note("InjectedGame"));
        Locator()->EjectedGame().Subscribe(note("EjectedGame"));
        Locator()->ApplicationClosed().Subscribe(note("ApplicationClosed"));
        Until([] { return Locator()->MenuInjected(); });
        EXPECT_EQ(Engine::Scenes::ActiveName(), "Menu");
    }
    void EnterWorld() {
        // Close enough to 24000 that the 20 frames of Session, with a tick each, carry the clock
        // past it.
        Locator()->GameData()->WorldData.Time = 23990;
        Locator()->LoadGame();
        Until([] { return Locator()->GameInjected(); });
        EXPECT_EQ(Engine::Scenes::ActiveName(), "Main");
        EXPECT_NE(Locator()->World(), nullptr);
        EXPECT_NE(Locator()->Network()->PlayerManager()->GetLocalPlayer(), nullptr);
    }
    void LeaveWorld() {
        Locator()->LeaveWorldRequest();
        Until([] { return Locator()->MenuInjected(); });
        EXPECT_EQ(Engine::Scenes::ActiveName(), "Menu");
        EXPECT_EQ(Locator()->World(), nullptr);
        EXPECT_NE(Locator()->InputController(), nullptr);
    }
    void Close() {
        Engine::Quit();
        Until([] { return Engine::Exited(); });
    }
};

}  // namespace

// The whole program, as its player sees it.
struct Session : SceneFlowTest {
    // Overriding the body makes the fixture an ordinary class that can be created and run outside
    // the test registry.
    void TestBody() override {
        StartProgram();
        EnterWorld();
        Frames(20, 0.05f);
        EXPECT_GT(Locator()->EngineEvents()->Time(), 24000);
        LeaveWorld();
        EXPECT_EQ(Locator()->GameData()->WorldData.Time, 0) << "the menu begins with a record of its own";
        EnterWorld();
        LeaveWorld();
        Close();
        EXPECT_EQ(signals,
                  "InjectedMenu EjectedMenu InjectedGame EjectedGame InjectedMenu EjectedMenu InjectedGame EjectedGame "
                  "InjectedMenu EjectedMenu ApplicationClosed ");
    }
};

TEST(SceneFlow, RunsTwiceInOneProcess) {
    // Calling the body directly skips SetUp and TearDown, so what the run needs must come from
    // constructors and destructors. The temporary is destroyed before the second run begins.
    for (int run = 0; run < 2; run++) Session().TestBody();
}

TEST_F(SceneFlowTest, ClosingInsideAWorldLeavesItFirst) {
    StartProgram();
    EnterWorld();
    Close();
    EXPECT_EQ(signals, "InjectedMenu EjectedMenu InjectedGame EjectedGame ApplicationClosed ");
}

TEST_F(SceneFlowTest, ClosingWhileAWorldIsEnteredOrLeftEndsToo) {
    StartProgram();
    Locator()->LoadGame();
    // No frame has passed since the request, so the menu is ejected but the world is never
    // injected, and no signal of a game is sent.
    Close();
    EXPECT_EQ(signals, "InjectedMenu EjectedMenu ApplicationClosed ");
}

TEST_F(SceneFlowTest, ClosingWhileTheWorldIsLeftEndsOnce) {
    StartProgram();
    EnterWorld();
    Locator()->LoadMenu();
    // The repeated request must not eject the world a second time, and closing keeps the menu from
    // being injected again.
    Locator()->LoadMenu();
    Close();
    EXPECT_EQ(signals, "InjectedMenu EjectedMenu InjectedGame EjectedGame ApplicationClosed ");
}

TEST_F(SceneFlowTest, AGuestWhoCannotJoinEndsInTheMenu) {
    ExpectErrors(1);
    StartProgram();
    GameData& data = *Locator()->GameData();
    data.IsPeer2PeerClient = true;
    data.Peer2PeerId = "session";
    data.WorldData.MultiplayerType = MultiplayerType::Peer2Peer;
    Locator()->LoadGame();
    // The join fails before the world is injected, so an ejected game is signalled without an
    // injected one before it.
    Until([&] { return signals.find("EjectedGame InjectedMenu") != std::string::npos; });
    EXPECT_EQ(signals, "InjectedMenu EjectedMenu EjectedGame InjectedMenu ");
    EXPECT_EQ(Engine::Scenes::ActiveName(), "Menu");
    Close();
}

TEST_F(SceneFlowTest, AGuestWhoLosesTheHostWhileWaitingEndsInTheMenu) {
    StartProgram();
    Locator()->GameData()->IsPeer2PeerClient = true;
    Locator()->LoadGame();
    // A guest without a session id gets as far as the main scene and waits there, with the game
    // not yet injected. Leaving now signals only the menu, unlike a join that failed.
    Until([] { return Engine::Scenes::ActiveName() == "Main"; });
    Frames(5);
    Locator()->GameData()->Peer2PeerId = "exit";
    Locator()->LoadMenu();
    Until([] { return Locator()->MenuInjected(); });
    EXPECT_EQ(signals, "InjectedMenu EjectedMenu InjectedMenu ");
    // The menu starts with a fresh record, so the guest's flag is gone and an ordinary world can
    // be entered.
    EnterWorld();
    Close();
}

TEST_F(SceneFlowTest, AFailedServiceLeadsBackToTheMenu) {
    ExpectErrors(1);
    StartProgram();
    Locator()->LoadGame();
    // The reference is used again after the failure, so it relies on the player manager outliving
    // the world that is torn down.
    auto& added = Locator()->Network()->PlayerManager()->OnPlayerAdded;
    auto fails = added.Add([](INetworkPlayer*) { throw std::runtime_error("broken"); });
    Until([&] { return signals.find("EjectedGame InjectedMenu") != std::string::npos; });
    // The handler would make the next entry fail as well.
    added.Remove(fails);
    EnterWorld();
    Close();
}

TEST_F(SceneFlowTest, AWorldHasViewsForItsEntities) {
    ExpectErrors(1);  // of the kind without one
    StartProgram();
    EnterWorld();
    // The templates may still be loading when the world is injected, and the pools need them for
    // their views.
    Until([] { return Locator()->TemplateManager()->LoadCompleted.WasCalled(); });
    IPoolManager& pools = *Locator()->PoolManager();
    auto pig = pools.GetEntityGo(EntityId::Pig, 0), other = pools.GetEntityGo(EntityId::Pig, 0);
    ASSERT_TRUE(pig && other && pig != other);
    EXPECT_EQ(pig->Id, EntityId::Pig);
    pools.Put(pig.Get());
    EXPECT_FALSE(pig->GetObject().ActiveSelf());
    // A view that was put back is switched off and kept, and the next request for the same kind
    // and variant gets that very object, switched on again.
    EXPECT_EQ(pools.GetEntityGo(EntityId::Pig, pig->TemplateVariant), pig);
    EXPECT_TRUE(pig->GetObject().ActiveSelf());
    EXPECT_FALSE(pools.GetEntityGo(EntityId::NotSet, 0));
    Entity* boat = pools.GetEntity(EntityId::Boat);
    EXPECT_TRUE(boat);
    pools.Put(boat, EntityId::Boat);
    pools.Put(pig.Get());
    LeaveWorld();
    EXPECT_FALSE(pig) << "the world's views go with it";
    Close();
}

TEST_F(SceneFlowTest, ALaunchIntoAnotherSceneBeginsInTheStartScene) {
    Engine::Scenes::Load(1);
    Until([] { return Locator() && Locator()->MenuInjected(); });
    Close();
}

TEST_F(SceneFlowTest, ATaskHoldsUpTheNextScene) {
    StartProgram();
    // Both flags are captured by reference and touched across threads. The worker spins until it
    // is released, so the test must set the flag before these variables go out of scope.
    std::atomic<bool> release{false}, completed{false};
    Processor.AddTask(
        [&] {
            while (!release) std::this_thread::yield();
        },
        [&] { completed = true; }, Priority::Low);
    Locator()->LoadGame();
    // The 20 frames would give the change of scene time to happen, but the task that is still
    // running holds it back.
    Frames(20, 0.05f);
    EXPECT_EQ(Engine::Scenes::ActiveName(), "Menu");
    release = true;
    Until([] { return Engine::Scenes::ActiveName() == "Main"; });
    // The callback of the task has to run before the main scene becomes active, not merely the
    // task itself.
    EXPECT_TRUE(completed);
    Close();
}

TEST_F(SceneFlowTest, EveryTemplateIsComplete) {
    EXPECT_EQ(Engine::Assets::CheckAll(), std::vector<std::string>{});
}

#ifndef SANITIZED  // the graphics driver leaks by itself

// SCENES names a folder that gets pictures of the scenes.
struct ScenePicturesTest : EngineTest {
    ScenePicturesTest() : EngineTest({.mode = Engine::RunMode::Offscreen, .width = 1280, .height = 720}) {}
};

TEST_F(ScenePicturesTest, TheStartScreenShowsTheTitle) {
    Engine::Preferences::SetInt("PerformanceAfterTests", 1);
    Engine::Scenes::Load(0);
    // The start screen must still be there after these 3.3 seconds.
    for (int i = 0; i < 3; i++) Engine::Step(1.1f);
    ASSERT_TRUE(Engine::Scenes::Find("StartScreen"));
    if (const char* folder = std::getenv("SCENES")) Engine::SaveScreenshot(std::string(folder) + "/start.png");
}

#endif
