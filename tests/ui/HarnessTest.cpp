/*
 * Tests the play test runner by handing it small scenarios, some of which have to fail, and
 * comparing the results and the log it leaves. A scenario is a coroutine method of SampleSuite
 * that yields its steps; RunScenarios gives the runner a callback that moves the engine on by 0.02
 * s whenever time has to pass. One longer scenario starts a game, builds a block and digs it up,
 * and is run twice to show that the first run leaves nothing that disturbs the second.
 */
#include <fstream>

#include "common/Utils.h"
#include "engine/platform/Folders.h"
#include "engine/platform/Preferences.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "items/CatalogueItems.h"
#include "player/ClientPlayerController.h"
#include "player/avatar/CameraController.h"
#include "shared/types/NetRecords.h"
#include "support/GameTest.h"
#include "tools/spare/playtests/PlayTestRunner.h"
#include "tools/spare/playtests/PlayTestUtils.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora::PlayTests {

using Engine::Routine;
using U = PlayTestUtils;

class SampleSuite : public PlayTestBase {
public:
    void OneTimeSetUp() override {
        PlayTestBase::OneTimeSetUp();
        RegisterScheduledTest("Nightly");
    }
    Routine Nightly() {
        TestStarted("Nightly");
        // Makes the method a coroutine although it has no step to yield.
        co_return;
    }
    Routine ClicksNothing() {
        TestStarted("ClicksNothing");
        // No object has this name, so the click fails inside the yielded routine, and the failure
        // has to travel through this scenario to the runner.
        Routine click = U::ClickAndSleep(U::CreateContext(), Widget::Button, "Nowhere");
        co_yield click;
    }
    Routine Waits() {
        TestStarted("Waits");
        Routine wait = U::WaitForActive(U::CreateContext(), "Nowhere", 0.5f);
        co_yield wait;
    }
    Routine Plays() {
        TestStarted("Plays");
        U utils(Name(), "Plays");
        Engine::Preferences::SetInt("PerformanceAfterTests", 1);
        Engine::Preferences::SetInt("DeviceTotalPerformance", 1);
        Context context = U::CreateContext();
        // The order matters, as each step builds on the one before: a started game, a world in it,
        // the world loaded, and the loading screen gone so that it cannot catch the gestures
        // below.
        std::vector<Routine> start{U::StartGame(context), U::CreateWorld(context, 0, 7, "Scripted"),
                                   U::WaitForWorldLoaded(context),
                                   U::WaitForDeactive(context, "LoadingScreenPanel(Clone)", 30), U::Sleep(context, 1)};
        for (Routine& step : start) co_yield step;

        IServiceLocator& locator = IServiceLocator::Current();
        EXPECT_EQ(locator.GameData()->WorldData.WorldType, WorldType::Flat);
        EXPECT_EQ(locator.GameData()->WorldData.RandomSeed, 7);
        auto& player = dynamic_cast<ClientPlayerController&>(*locator.LocalPlayer());
        // Beside and ahead of the player at his own height, so the block does not overlap him and
        // can be looked at.
        const Vector3i place = player.CurrentPosWorld() + Vector3i(1, 0, 3);
        U::BuildBlock(player, place, Utils::GetItemClone(ItemId::Dirt, 0));
        EXPECT_EQ(locator.World()->GetBlockData(place).ItemId(), ItemId::Dirt);
        // The digging hits whatever is at the centre of the screen, so the view has to be turned
        // to the block first.
        std::vector<Routine> dig{U::LookAtWithGesture(context, Utils::ToV3(place), &player),
                                 U::DestroyBlockAtCenter(context)};
        for (Routine& step : dig) co_yield step;
        EXPECT_EQ(locator.World()->GetBlockData(place).ItemId(), ItemId::Air);
    }
};

class Harness : public GameTest {
protected:
    std::vector<PlayTestRunner::Result> RunScenarios() {
        return runner.Run([] {
            Engine::Step(0.02f);
            Engine::Settle();
        });
    }
    PlayTestRunner runner;
};

TEST_F(Harness, FailuresAreToldAndTheRunGoesOn) {
    const std::string log = Engine::Folders::Persistent() + "/run.log";
    // The path is wrapped in blanks and quotes on purpose. The file is opened below by its bare
    // name, so the runner has to strip them.
    setenv("CUSTOM_LOG_FILE_PATH", (" \"" + log + "\" ").c_str(), 1);
    // Keeps Nightly refused even when these tests themselves run in a scheduled job.
    unsetenv("SCHEDULED_JOB");
    runner.Add("Sample", "Nightly", &SampleSuite::Nightly);
    runner.Add("Sample", "ClicksNothing", &SampleSuite::ClicksNothing);
    runner.Add("Sample", "Waits", &SampleSuite::Waits);
    // The same scenario with a limit of its own, which strikes before the half second of the wait
    // is over; the failure then comes from the runner and begins with Timeout.
    runner.Add("Sample", "Waits", &SampleSuite::Waits, 100);
    auto results = RunScenarios();
    unsetenv("CUSTOM_LOG_FILE_PATH");

    EXPECT_EQ(results.at(0).Failure, "This test will run only on scheduled job. Nightly");
    EXPECT_TRUE(results.at(1).Failure.ends_with("name: Nowhere\ncaused by: Click fail! Obj is: null"))
        << results[1].Failure;
    EXPECT_TRUE(results.at(2).Failure.starts_with("WaitForActive: timeout! Obj is: Nowhere\n\n---\n"));
    EXPECT_TRUE(results.at(3).Failure.starts_with("Timeout"));
    std::ifstream file(log);
    std::string line;
    // Each read overwrites the line, so the third one is left: the first of the four scenarios
    // added.
    for (int i = 0; i < 3; i++) std::getline(file, line);
    EXPECT_EQ(line, ">>> [001/004 (001/001+001)] Sample::Nightly: Test started. <<<");
}

TEST_F(Harness, APlayersOwnFolderIsNeverEmptied) {
    EXPECT_THROW(U::Clear(), PlayTestFailure);
}

TEST_F(Harness, AScenarioPlaysFromACleanStartTwice) {
    // Both paths are taken before the restart, because the engine then gets another data folder.
    const std::filesystem::path before = std::filesystem::current_path(), folder = Engine::Folders::Persistent();
    Engine::Stop();
    Engine::Start({.assets = SOURCE_ASSETS, .data = folder / "save"});
    std::filesystem::current_path(folder);
    runner.Add("Sample", "Plays", &SampleSuite::Plays);
    runner.Add("Sample", "Plays", &SampleSuite::Plays);
    // Expectations rather than assertions, so that a failed run still reaches the line that
    // restores the working directory for later tests.
    for (const auto& result : RunScenarios()) EXPECT_TRUE(result.Passed) << result.Failure;
    std::filesystem::current_path(before);
}

}  // namespace Vantor::Cubora::PlayTests
