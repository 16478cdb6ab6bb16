#include "sharing/SharingTest.h"
#include "support/PlayTest.h"
#include "tools/benchmark/BenchmarkController.h"

namespace Vantor::Cubora {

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
    HoldKeys({Engine::Key::W}, 20);
    Player().Look({60, 20});
    HoldKeys({Engine::Key::W}, 20);
    const Engine::Vector3 end = Player().TrPosition();
    const std::string file =
        PathHelper::WorldPath("", Locator().GameData()->WorldData.WorldId) + "/" + WalkRecording::FileName;
    LeaveWorld();

    const WalkRecording walk = WalkRecording::Load(file);
    EXPECT_LT(Engine::Distance(walk.StartPos, start), 1.5f);
    const auto looks = std::ranges::count(walk.Actions, ActionType::Look, &RecordedAction::ActionType);
    ASSERT_EQ(looks, 1);
    EXPECT_EQ(std::ranges::find(walk.Actions, ActionType::Look, &RecordedAction::ActionType)->Direction,
              Engine::Vector3(60, 20, 0));
    ASSERT_EQ(walk.Actions.back().ActionType, ActionType::Move);
    EXPECT_LT(Engine::Distance(*walk.Actions.back().Direction, end), 0.5f);
    EXPECT_EQ(fs::file_size(file), 113 + 71 * walk.Actions.size());
}

// --- The benchmark

class BenchmarkTest : public SharingTest {
protected:
    // The world that comes with the tests, as the server's.
    void PublishBenchmarkWorld() {
        const auto game = std::make_shared<GameData>();
        const fs::path folder = FolderOf(*game);
        fs::copy(fs::path(SOURCE_ASSETS) / "../tests/tools/BenchmarkWorld", folder);
        Locator().SaveManager()->DeserializeWorld("", game->WorldData.WorldId, *game, false);
    }
    static void PressTheButton() {
        ASSERT_TRUE(Go({"SettingsButton", "NetworkTab"}));
        EXPECT_FALSE(Screen::Shows("Benchmark")) << "only developers get to it";
    }
};

}  // namespace Vantor::Cubora
