#include <regex>

#include "network/webapi/RestApiClient.h"
#include "player/avatar/IInputController.h"
#include "sharing/SharingTest.h"
#include "support/PlayTest.h"
#include "tools/benchmark/BenchmarkController.h"

namespace Vantor::Cubora {

// Looks the recorder up at each call, so it belongs to whichever service locator is current at
// that moment.
static ActionRecorder& Recorder() {
    return IServiceLocator::Current().Network()->BenchmarkController()->ActionRecorder();
}

// --- Recording

class WalkTest : public PlayTest {
protected:
    WalkTest() : PlayTest(GameType::Creative, {.arguments = {"-record"}}) {}
};

TEST_F(WalkTest, WhatThePlayerDoesIsKeptWithTheWorld) {
    const Engine::Vector3 start = Player().TrPosition();
    HoldKeys({'w'}, 20);
    Player().Look({60, 20});
    HoldKeys({'w'}, 20);
    const Engine::Vector3 end = Player().TrPosition();
    // The path needs the id of the loaded world, so it is put together before leaving, while the
    // file is read only afterwards.
    const std::string file =
        PathHelper::WorldPath("", Locator().GameData()->WorldData.WorldId) + "/" + WalkRecording::FileName;
    LeaveWorld();

    const WalkRecording walk = WalkRecording::Load(file);
    EXPECT_LT(Engine::Distance(walk.StartPos, start), 1.5f);
    const auto looks = std::ranges::count(walk.Actions, ActionType::Look, &RecordedAction::ActionType);
    // Two walks with one turn between them must give exactly one Look. The assertion also makes
    // sure that the search below finds an entry to read.
    ASSERT_EQ(looks, 1);
    EXPECT_EQ(std::ranges::find(walk.Actions, ActionType::Look, &RecordedAction::ActionType)->Direction,
              Engine::Vector3(60, 20, 0));
    ASSERT_EQ(walk.Actions.back().ActionType, ActionType::Move);
    EXPECT_LT(Engine::Distance(*walk.Actions.back().Direction, end), 0.5f);
    // The size is a fixed part plus 71 bytes for each action, so ten actions make 113 + 710 = 823
    // bytes. A change to the format shows up here.
    EXPECT_EQ(fs::file_size(file), 113 + 71 * walk.Actions.size());
}

// --- The benchmark

class BenchmarkTest : public SharingTest {
protected:
    BenchmarkTest() : SharingTest(Engine::Options{}) {}  // thousands of frames aren't drawn
    // The world that comes with the tests: its record and a walk.
    void PublishBenchmarkWorld() {
        constexpr int Id = 9710027;
        const fs::path folder = PathHelper::WorldPath("", Id);
        fs::copy(fs::path(SOURCE_ASSETS) / "../tests/tools/BenchmarkWorld", folder);
        Files::Put(folder / "screenshots/icon.jpg", Files::Picture(6));
        const auto game = std::make_shared<GameData>();
        Locator().SaveManager()->DeserializeWorld("", Id, *game, false);
        Worlds().Upload(Locator(), game, false, [](auto...) {});
        ASSERT_TRUE(Await([&] { return !Api.Worlds.empty() && !IsLoading(); }));
        // The local copy was needed only for the upload. With it gone, the benchmark has to fetch
        // the world from the service.
        fs::remove_all(folder);
        SavedWorlds();
        Name(Api.Worlds[0]);
    }
    void Name(const SharedWorldInfo& world) {
        Api.Answer("GET", "/Benchmark", BenchmarkViewModel{{world}});
        // Without this the client could go on giving the answer it cached before the world was
        // changed.
        RestApiClient::Instance().InvalidateCache();
    }
    static void PressTheButton() {
        // A failed ASSERT leaves only this function, and the calling test goes on.
        ASSERT_TRUE(Go({"SettingsButton", "NetworkTab"}));
        EXPECT_FALSE(Screen::Shows("Benchmark")) << "players have no use for it";
        // The button is switched off, so it is reached through the parent it shares with the
        // version label and switched on by hand.
        Engine::Scenes::Find("Version")->GetTransform().Parent()->Find("Benchmark")->GetObject().SetActive(true);
        Screen::Wait(0.05f);
        ASSERT_TRUE(Screen::Tap("Benchmark/RunButton"));
    }
    // What the result says but for the seconds, which are real ones.
    static std::string AwaitResult() {
        std::string text;
        EXPECT_TRUE(Await([&] {
            if (!Screen::Shows("DialogPanel(Clone)")) return false;
            text = Screen::TextOf("DialogPanel(Clone)");
            return text.starts_with("All tests finished");
        }));
        // Cuts from "Time " up to the next comma, so "Average Time 0.12, Spikes" becomes "Average
        // Time, Spikes" and runs can be compared as text.
        return std::regex_replace(text, std::regex("Time [^,]+"), "Time");
    }
};

TEST_F(BenchmarkTest, TheButtonFetchesTheWorldAndEachRunGivesTheSame) {
    PublishBenchmarkWorld();
    PressTheButton();
    const std::string result = AwaitResult();
    EXPECT_EQ(
        result,
        "All tests finished. Test count = 5, Average Fps 10, Average Time, Spikes count (avg - 5; avg - 10; avg - "
        "15) 0 / 0 / 0");
    const WalkRecording walk = Recorder().Walk();
    const Engine::Vector3 end = Player().TrPosition();
    ASSERT_EQ(walk.Actions.back().ActionType, ActionType::Move);
    EXPECT_LT(Engine::Distance(end, *walk.Actions.back().Direction), 1);
    EXPECT_EQ(Locator().GameData()->WorldData.SharedInfo.UniqeId, Api.Worlds[0].UniqeId);

    ASSERT_TRUE(Go({"OkButton"}));
    EXPECT_FALSE(Screen::Shows("DialogPanel(Clone)"));
    EXPECT_EQ(AwaitResult(), result);
    // Compared exactly, with no tolerance: a replay must end on the very same spot.
    EXPECT_EQ(Player().TrPosition(), end);

    ASSERT_TRUE(Go({"CancelButton"}));
    Until([] { return Locator().MenuInjected() && !IsLoading(); });
    PressTheButton();
    EXPECT_EQ(AwaitResult(), result);
    EXPECT_EQ(Recorder().Walk().Actions.size(), walk.Actions.size());
    EXPECT_EQ(Api.Count("GET", "*/data1.pak"), 1) << "it is on the device now";
}

TEST_F(BenchmarkTest, AnotherWorldTakesThePlaceOfTheOld) {
    PublishBenchmarkWorld();
    PressTheButton();
    AwaitResult();
    ASSERT_TRUE(Go({"CancelButton"}));
    Until([] { return Locator().MenuInjected() && !IsLoading(); });
    SharedWorldInfo newer = Api.Worlds[0];
    newer.UniqeId = "newer";
    // Only the id differs from the first world, so the service now names a world that the device
    // doesn't have under that id.
    Name(newer);
    PressTheButton();
    AwaitResult();
    EXPECT_EQ(Locator().GameData()->WorldData.SharedInfo.UniqeId, "newer");
    EXPECT_EQ(SavedWorlds().size(), 1u);
}

TEST_F(BenchmarkTest, ADamagedWalkIsToldAndThePlayerStaysFree) {
    const int id = CreateWorld(1, GameType::Creative, WorldType::Flat);
    Files::Put(fs::path(PathHelper::WorldPath("", id)) / WalkRecording::FileName, "no walk");
    EnterWorld();
    Until([] { return World().IsWorldBuilded() && !IsLoading(); });
    // The error is expected before the replay is asked for, as the broken file is already noticed
    // on the way into the world.
    ExpectErrors(1);
    EXPECT_TRUE(errors.at(0).starts_with("LoadFromFile failed!")) << errors[0];
    Recorder().ReplayRecord();
    Screen::Wait(2);
    EXPECT_TRUE(Player().InputController()->InGameplay());
}

}  // namespace Vantor::Cubora
