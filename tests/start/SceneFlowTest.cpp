/*
 * Runs the whole program from its start scene through menu and world to its end, and checks which
 * services exist at each stage and in which order the scopes announce themselves. The helpers of
 * SceneFlowTest form a path: StartProgram, then EnterWorld and LeaveWorld as often as needed, then
 * Close. Each waits, frame by frame, until the program reports the new state. Handlers subscribed
 * by StartProgram append to one string, which many tests compare as a whole, so a missing, doubled
 * or misplaced signal shows up. Other tests break the path on purpose, by closing early, failing a
 * service or losing a host.
 */
#include <gtest/gtest.h>

#include <latch>

#include "engine/core/Scenes.h"
#include "engine/graphics/Graphics.h"
#include "engine/resources/Assets.h"
#include "entities/TemplateManager.h"
#include "entities/views/EntityGo.h"
#include "frame/events/IEngineEvents.h"
#include "frame/events/Signal.h"
#include "frame/pools/IPoolManager.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "frame/settings/PrefsManager.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/IPlayerManager.h"
#include "player/IClientPlayerController.h"
#include "player/IPlayerController.h"
#include "player/avatar/IInputController.h"
#include "shared/Eventually.h"
#include "start/GameInitializer.h"
#include "support/GameTest.h"
#include "support/Pictures.h"
#include "world/generation/GeneratorClientLocal.h"
#include "world/generation/GeneratorMinigame.h"
#include "world/generation/GeneratorWholeWorld.h"
#include "world/persistence/ISaveManager.h"

using namespace Vantor::Cubora;

namespace {

// Asked anew on each call, since there may be no locator yet when a test begins; StartProgram
// waits for one.
IServiceLocator* Locator() {
    return IServiceLocator::Instance();
}

// Calls each accessor in turn and adds 1 for each that does not return null. At least one must be
// named, because a fold over + cannot be empty.
template <auto... Services>
int CountOf() {
    return (((Locator()->*Services)() != nullptr) + ...);
}

// How many services of the common, the menu's and the game's scope are there.
std::array<int, 3> Services() {
    using L = IServiceLocator;
    // The lists hold 14, 1 and 33 accessors. The tests compare with these totals, so a service
    // added here changes the expected numbers there.
    return {
        CountOf<&L::Network, &L::CoinsController, &L::GameSettings, &L::SaveManager, &L::WorldObjects, &L::PoolManager,
                &L::SoundsManager, &L::LocalizationController, &L::DataCache, &L::SkinsManager, &L::UpgradeController,
                &L::WorldsSizeCalc, &L::ColoursDatabase, &L::ResourceManager>(),
        CountOf<&L::PromoManager>(),
        CountOf<&L::EngineEvents, &L::EventManager, &L::ParticleManager, &L::PortalManager, &L::Generator, &L::World,
                &L::WorldCuller, &L::ItemMeshBuilder, &L::DayNightTime, &L::TileEntityManager, &L::DropManager,
                &L::WeatherController, &L::FurnitureManager, &L::SharedFurnitureManager, &L::EditorsFurnitureManager,
                &L::SeasonEvents, &L::BlueprintCamera, &L::SpawnManager, &L::TemplateManager, &L::FeatureGenManager,
                &L::Light, &L::ExplosionManager, &L::RedstoneManager, &L::ObserverManager, &L::TripwireHookManager,
                &L::PressurePlateManager, &L::GeneralBuildManager, &L::MovingManager, &L::BlueprintManager,
                &L::MeshUpdater, &L::BlueprintsProgressController, &L::ConsoleController, &L::BeaconManager>()};
}

// Walks through the program as a player does, noting the signals of the scopes.
struct SceneFlowTest : GameTest {
    std::string signals;

    // Game time passes only while no task is open, so a busy machine runs into none of the game's time-outs.
    void Until(const std::function<bool()>& reached) {
        // The condition is tested before a frame is run, so a state already reached costs no time.
        // Settling after the frame finishes the open tasks before the next look.
        auto frame = [&] {
            if (reached()) return true;
            Frames(1, 0.05f);
            Engine::Settle();
            return false;
        };
        // A failed assertion leaves only this function. The calling test goes on, and its next
        // steps may then meet a state that was never reached.
        ASSERT_TRUE(Eventually(frame)) << "in scene " << Engine::Scenes::ActiveName() << " after " << signals;
    }
    void StartProgram() {
        Engine::Scenes::Load(0);
        // Waits for the locator alone, not for the menu: the handlers below must be in place
        // before the first InjectedMenu, or the string would lack it.
        Until([] { return Locator() != nullptr; });
        // Each name is followed by a space, so the expected strings end with one too.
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
        // Ten short of 24000, so a short stay in the world already carries the clock past that
        // mark.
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
        // Quit only asks for the end; frames must still run until the program has left its scopes.
        Engine::Quit();
        Until([] { return Engine::Exited(); });
    }
};

}  // namespace

// The whole program, as its player sees it.
struct Session : SceneFlowTest {
    // Public here, so that the body can also be called on an object made by hand.
    void TestBody() override {
        StartProgram();
        EnterWorld();
        // Twenty frames of 0.05 make one second of game time, enough to bring the clock from 23990
        // beyond 24000.
        Frames(20, 0.05f);
        EXPECT_GT(Locator()->EngineEvents()->Time(), 24000);
        LeaveWorld();
        EXPECT_EQ(Locator()->GameData()->WorldData.Time, 0) << "the menu begins with a record of its own";
        EnterWorld();
        LeaveWorld();
        Close();
        // A scope is ejected before the next is injected, and the menu is ejected once more before
        // the application closes.
        EXPECT_EQ(signals,
                  "InjectedMenu EjectedMenu InjectedGame EjectedGame InjectedMenu EjectedMenu InjectedGame EjectedGame "
                  "InjectedMenu EjectedMenu ApplicationClosed ");
    }
};

TEST(SceneFlow, RunsTwiceInOneProcess) {
    // A new object for each run begins with an empty string of signals. Anything left over in the
    // process from the first run would disturb the second.
    for (int run = 0; run < 2; run++) Session().TestBody();
}

TEST_F(SceneFlowTest, EachScopeHasAllOfItsServicesAndNoOthers) {
    StartProgram();
    EXPECT_EQ(Services(), (std::array{14, 1, 0}));
    EXPECT_EQ(PrefsManager::I().SessionId.Get(), 0);
    EXPECT_EQ(PrefsManager::I().DestroyThresholdParameter.Get(), 3) << "of a device of the medium class";
    // Set in the menu, so that the player created on entering the world can take it over.
    Locator()->GameSettings()->SetGender(0);
    EnterWorld();
    EXPECT_EQ(Services(), (std::array{14, 0, 33}));
    EXPECT_EQ(Locator()->Network()->PlayerManager()->GetLocalPlayer()->Gender, 0);
    EXPECT_FALSE(Locator()->GameData()->Peer2PeerId.empty());
    LeaveWorld();
    EXPECT_EQ(Services(), (std::array{14, 1, 0}));
    Close();
    // The locator can still be asked after closing, but even the common services are gone.
    EXPECT_EQ(Services(), (std::array{0, 0, 0}));
}

TEST_F(SceneFlowTest, TheKindOfWorldChoosesItsServices) {
    // One kind of world with what is expected of it. The type_info is held by reference because it
    // cannot be copied.
    struct Case {
        MultiplayerType type;
        bool whole, host;
        const std::type_info& generator;
        bool hasMode;
    };
    using enum MultiplayerType;
    StartProgram();
    for (const Case& world : {Case{None, false, false, typeid(GeneratorClientLocal), false},
                              Case{Peer2Peer, false, true, typeid(GeneratorClientLocal), false},
                              Case{EggWars, false, false, typeid(GeneratorMinigame), true},
                              Case{BedWars, true, false, typeid(GeneratorWholeWorld), true}}) {
        SCOPED_TRACE(static_cast<int>(world.type));
        // Fetched again in each round, because the menu begins with a new record after a world has
        // been left.
        GameData& data = *Locator()->GameData();
        data.WorldData.MultiplayerType = world.type;
        data.WorldData.LoadWholeWorld = world.whole;
        data.IsPeer2PeerServer = world.host;
        EnterWorld();
        // Bound to a reference so that typeid gives the class of the object behind the interface.
        IGenerator& generator = *Locator()->Generator();
        EXPECT_EQ(typeid(generator), world.generator);
        // Beacons exist only in the world without multiplayer, while the managers of mode and chat
        // come with the two minigames and not with Peer2Peer.
        EXPECT_EQ(Locator()->BeaconManager() != nullptr, world.type == None);
        EXPECT_EQ(Locator()->Network()->MultiplayerManager() != nullptr, world.hasMode);
        EXPECT_EQ(Locator()->Network()->ChatManager() != nullptr, world.hasMode);
        LeaveWorld();
    }
    Close();
}

TEST_F(SceneFlowTest, LeavingStoresTheClockAndThatTheReviewIsDone) {
    StartProgram();
    // The test keeps its own hold on the record, because the locator has another one by the time
    // the menu is back.
    auto data = std::make_shared<GameData>();
    data->WorldData.SharedInfo.NeedReview = true;
    Locator()->SetGameData(data);
    EnterWorld();
    Locator()->SaveManager()->SetSaveSettings({});
    Locator()->EngineEvents()->SetTime(50000);
    LeaveWorld();
    EXPECT_GE(data->WorldData.Time, 50000);
    // The time of day is what remains after two whole days of 24000: a clock of 50000 gives 2000.
    // The clock runs on a little before the world is left, hence the comparison with the stored
    // time instead of a fixed number.
    EXPECT_EQ(data->WorldData.DayTime, data->WorldData.Time - 48000);
    EXPECT_TRUE(data->WorldData.SharedInfo.IsReviewed);
    EXPECT_FALSE(data->WorldData.SharedInfo.NeedReview);
    Close();
}

TEST_F(SceneFlowTest, CancellingTheLoadingCountsOnceTheGameIsThere) {
    StartProgram();
    Locator()->LoadGame();
    // This first request comes while the game is still loading, and the game is injected all the
    // same. Only the second one, made when the services are there, leads back to the menu.
    Locator()->RaiseGameSceneLoadingCancelled();
    Until([] { return Locator()->GameInjected(); });
    Locator()->RaiseGameSceneLoadingCancelled();
    Until([] { return Locator()->MenuInjected(); });
    Close();
}

TEST_F(SceneFlowTest, ResetSettingsAreNewOnesWhileTheOldStayReadable) {
    StartProgram();
    // The old pointer is kept on purpose: the reset must put new settings in place without
    // destroying those that somebody may still be reading.
    IGameSettings* old = Locator()->GameSettings();
    old->SetLeftHand(true);
    Locator()->ResetGameSettings();
    EXPECT_FALSE(Locator()->GameSettings()->LeftHand());
    EXPECT_TRUE(old->LeftHand());
    Close();
}

TEST(GameInitializer, SumsUpASaveByTheMostFrequentResult) {
    using enum ChunkSaveResult;
    // The results are ordered by how often they occur, each on a line of its own that begins with
    // the line break. Error and Success both occur once, and Error comes first.
    EXPECT_EQ(GameInitializer::Summary({Error, NotChanged, Success, NotChanged}), "\nNotChanged:2\nError:1\nSuccess:1");
}

// In whichever frame of the start.
struct EarlyClosingTest : SceneFlowTest, testing::WithParamInterface<int> {};
// The end of the range is excluded, so the program is closed after 0, 1, 2, 3 and 4 frames.
INSTANTIATE_TEST_SUITE_P(Frame, EarlyClosingTest, testing::Range(0, 5));

TEST_P(EarlyClosingTest, EndsTheProgram) {
    Engine::Scenes::Load(0);
    // StartProgram would wait for the menu; here the frames are counted blindly, so that the end
    // can fall before there is even a locator.
    Frames(GetParam());
    Engine::Quit();
    Until([] { return Engine::Exited(); });
    EXPECT_EQ(Engine::Run(), 0) << "not by running out of patience";
}

TEST_F(SceneFlowTest, WithoutATargetRateTheFramesStillPause) {
    // Hides the fixture's method of the same name inside this test.
    constexpr int Frames = 4;
    // Queues itself again until the clock has passed frame 4, then ends the run. It captures
    // itself by reference and so has to live until Run returns.
    std::function<void()> count = [&] { Engine::Clock::Frame() > Frames ? Engine::Exit() : Engine::RunOnMain(count); };
    Engine::RunOnMain(count);
    double start = Engine::Clock::Stopwatch();
    Engine::Run();
    // Four pauses of a thirtieth of a second make at least 0.133 seconds.
    EXPECT_GE(Engine::Clock::Stopwatch() - start, Frames / 30.0);
}

TEST_F(SceneFlowTest, ClosingInsideAWorldLeavesItFirst) {
    StartProgram();
    EnterWorld();
    Close();
    // The game is ejected before the application closes, and the menu is not injected in between.
    EXPECT_EQ(signals, "InjectedMenu EjectedMenu InjectedGame EjectedGame ApplicationClosed ");
}

TEST_F(SceneFlowTest, ClosingWhileAWorldIsEnteredOrLeftEndsToo) {
    StartProgram();
    Locator()->LoadGame();
    // The end is asked for before the world exists, so neither signal of the game appears.
    Close();
    EXPECT_EQ(signals, "InjectedMenu EjectedMenu ApplicationClosed ");
}

TEST_F(SceneFlowTest, ClosingWhileTheWorldIsLeftEndsOnce) {
    StartProgram();
    EnterWorld();
    Locator()->LoadMenu();
    // A second request while the first is under way must not eject the game twice.
    Locator()->LoadMenu();
    Close();
    EXPECT_EQ(signals, "InjectedMenu EjectedMenu InjectedGame EjectedGame ApplicationClosed ");
}

TEST_F(SceneFlowTest, AGuestWhoCannotJoinEndsInTheMenu) {
    // Failing to join is logged once, and the fixture is told to expect it.
    ExpectErrors(1);
    StartProgram();
    GameData& data = *Locator()->GameData();
    data.IsPeer2PeerClient = true;
    data.Peer2PeerId = "session";
    data.WorldData.MultiplayerType = MultiplayerType::Peer2Peer;
    Locator()->LoadGame();
    // Waits for the signals and not for MenuInjected, which could still be true from before the
    // loading began.
    Until([&] { return signals.find("EjectedGame InjectedMenu") != std::string::npos; });
    // EjectedGame appears without an InjectedGame before it: the scope is cleared although it was
    // never completed.
    EXPECT_EQ(signals, "InjectedMenu EjectedMenu EjectedGame InjectedMenu ");
    EXPECT_EQ(Engine::Scenes::ActiveName(), "Menu");
    Close();
}

TEST_F(SceneFlowTest, AGuestWhoLosesTheHostWhileWaitingEndsInTheMenu) {
    StartProgram();
    Locator()->GameData()->IsPeer2PeerClient = true;
    Locator()->LoadGame();
    // The main scene must be there first. The guest then waits for a host, so the game is not
    // injected and neither of its signals is noted.
    Until([] { return Engine::Scenes::ActiveName() == "Main"; });
    Frames(5);
    Locator()->LoadMenu();
    Until([] { return Locator()->MenuInjected(); });
    EXPECT_EQ(signals, "InjectedMenu EjectedMenu InjectedMenu ");
    // A further world shows that the abandoned attempt left nothing behind that blocks the next
    // one.
    EnterWorld();
    Close();
}

TEST_F(SceneFlowTest, AFailedServiceLeadsBackToTheMenu) {
    ExpectErrors(1);
    StartProgram();
    Locator()->LoadGame();
    // The network belongs to the common services, so this reference still holds after the return
    // to the menu.
    auto& added = Locator()->Network()->PlayerManager()->OnPlayerAdded;
    auto fails = added.Add([](INetworkPlayer*) { throw std::runtime_error("broken"); });
    Until([&] { return signals.find("EjectedGame InjectedMenu") != std::string::npos; });
    // Removed before the next world, which would otherwise fail in the same way.
    added.Remove(fails);
    EnterWorld();
    Close();
}

TEST_F(SceneFlowTest, AWorldHasViewsForItsEntities) {
    ExpectErrors(1);  // of the kind without one
    StartProgram();
    EnterWorld();
    // The templates may still be loading when the game is injected, and the views below are made
    // from them.
    Until([] { return Locator()->TemplateManager()->LoadCompleted.WasCalled(); });
    IPoolManager& pools = *Locator()->PoolManager();
    auto pig = pools.GetEntityGo(EntityId::Pig, 0), other = pools.GetEntityGo(EntityId::Pig, 0);
    ASSERT_TRUE(pig && other && pig != other);
    EXPECT_EQ(pig->Id, EntityId::Pig);
    // An idle view is switched off, and the next request for its look returns the same one
    // switched on again.
    pools.Put(pig.Get());
    EXPECT_FALSE(pig->GetObject().ActiveSelf());
    EXPECT_EQ(pools.GetEntityGo(EntityId::Pig, pig->TemplateVariant), pig);
    EXPECT_TRUE(pig->GetObject().ActiveSelf());
    // This kind has no view, which causes the one expected error.
    EXPECT_FALSE(pools.GetEntityGo(EntityId::NotSet, 0));
    Entity* boat = pools.GetEntity(EntityId::Boat);
    EXPECT_TRUE(boat);
    pools.Put(boat, EntityId::Boat);
    // Idle again before the world is left, so that its end comes from the pool.
    pools.Put(pig.Get());
    LeaveWorld();
    EXPECT_FALSE(pig) << "the world's views go with it";
    Close();
}

TEST_F(SceneFlowTest, ALaunchIntoAnotherSceneBeginsInTheStartScene) {
    Engine::Scenes::Load(1);
    // The locator is tested first, because there may be none during the first frames.
    Until([] { return Locator() && Locator()->MenuInjected(); });
    Close();
}

TEST_F(SceneFlowTest, ATaskHoldsUpTheNextScene) {
    StartProgram();
    std::latch release(1);
    std::atomic<bool> completed{false};
    // The worker stays blocked until the latch is released, and the task keeps references to both
    // locals.
    Processor.AddTask([&] { release.wait(); }, [&] { completed = true; }, Priority::Low);
    Locator()->LoadGame();
    // Plain frames instead of Until, which settles the tasks after each frame and would wait for
    // this one without end.
    Frames(20, 0.05f);
    EXPECT_EQ(Engine::Scenes::ActiveName(), "Menu");
    release.count_down();
    Until([] { return Engine::Scenes::ActiveName() == "Main"; });
    // The task's completion has run by the time the new scene is active, so its result was not
    // lost in the change.
    EXPECT_TRUE(completed);
    Close();
}

TEST_F(SceneFlowTest, EveryTemplateIsComplete) {
    // Compared with an empty list, so that a failure prints the entries found.
    EXPECT_EQ(Engine::Assets::CheckAll(), std::vector<std::string>{});
}

struct ScenePicturesTest : EngineTest {
    ScenePicturesTest() : EngineTest({.mode = Pictures::Mode, .width = 1280, .height = 720}) {}
};

TEST_F(ScenePicturesTest, TheStartScreenShowsTheTitle) {
    if (!Engine::Graphics::Active()) GTEST_SKIP() << "needs pictures";
    Engine::Preferences::SetInt("PerformanceAfterTests", 1);
    Engine::Scenes::Load(0);
    // Three steps of 1.1 seconds pass before the picture is taken; the start screen must still be
    // there after these 3.3 seconds.
    for (int i = 0; i < 3; i++) Engine::Step(1.1f);
    ASSERT_TRUE(Engine::Scenes::Find("StartScreen"));
    Pictures::Take("start");
}
