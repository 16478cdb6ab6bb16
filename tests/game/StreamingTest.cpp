#include "GameSession.h"
#include "frame/records/Constants.h"
#include "frame/settings/PrefsManager.h"

namespace Vantor::Cubora {

using Streaming = GameSession;

TEST_F(Streaming, TheWorldFollowsThePlayer) {
    StartProgram();
    CreateWorld(7);
    EnterWorld();
    Until([&] { return MissingChunks() == 0; });

    // 300 blocks at 20 blocks a second: what is near never runs out, and what is far goes.
    size_t most = 0;
    int missing = 0;
    for (int tick = 0; tick < 300; tick++) {
        Player.Move(20, 0.05f);
        Engine::Step(0.05f);
        Engine::Settle();
        missing = std::max(missing, MissingChunks());
        most = std::max(most, World().GetAllChunksPos().size());
    }
    EXPECT_LE(missing, 2 * Player.Side + 1) << "at most the row that came into reach";
    EXPECT_LE(most, 140u);
    Until([&] { return MissingChunks() == 0; });
    for (Chunk2i address : World().GetAllChunksPos())
        EXPECT_LT(std::abs(address.Pos.z - Player.CurrentPosChunk().z), 16 * 9) << address.ToString();
    LeaveWorld();
    Close();
}

// Digs a shaft with a lit chamber at its end, and builds a tower beside it.
static std::map<Vector3i, BlockData, bool (*)(const Vector3i&, const Vector3i&)> Changes(Vector3i ground) {
    std::map<Vector3i, BlockData, bool (*)(const Vector3i&, const Vector3i&)> cells(
        [](const Vector3i& a, const Vector3i& b) { return std::tie(a.x, a.y, a.z) < std::tie(b.x, b.y, b.z); });
    for (int x = -3; x <= 3; x++)
        for (int z = -3; z <= 3; z++) {
            for (int y = 20; y <= 24; y++) cells[{ground.x + x, y, ground.z + z}] = BlockDatas::AirBlock;
            if (std::max(std::abs(x), std::abs(z)) == 2)
                for (int y = 0; y < 8; y++) cells[ground + Vector3i(x + 8, y, z)] = BlockData(ItemId::Glowstone);
        }
    for (int y = 25; y <= ground.y; y++) cells[{ground.x, y, ground.z}] = BlockDatas::AirBlock;
    cells[{ground.x + 2, 20, ground.z + 2}] = BlockData(ItemId::Glowstone);
    return cells;
}

TEST_F(Streaming, WhatWasDugAndBuiltIsFoundAgain) {
    StartProgram();
    int id = CreateWorld(7);
    EnterWorld();
    Until([&] { return MissingChunks() == 0; });
    TakePicture("1 the new world");

    const int distance = PicturesFolder() ? 500 : 100;
    for (int tick = 0; tick < distance; tick++) {
        Player.Move(20, 0.05f);
        Engine::Step(0.05f);
        Engine::Settle();
    }
    Until([&] { return MissingChunks() == 0; });
    TakePicture("2 after the flight");

    Vector3i ground = Player.CurrentPosChunk() + Vector3i(6, 0, 8);
    Chunk& chunk = *World().GetChunk(ground);
    ground.y = chunk.GetHeight(6, 8);
    auto cells = Changes(ground);
    EvolvedBlocks batch;
    for (auto& [position, cell] : cells) World().AddUpdatedBlock(batch, position, cell);
    ASSERT_TRUE(World().UpdateBlockWithRender(batch, true, true));
    Player.Place(Utils::ToV3(ground + Vector3i(8, 12, -16)), 0, 25);
    TakePicture("3 the tower");
    Player.Place(Utils::ToV3(Vector3i(ground.x - 2, 22, ground.z - 2)), 45, 10);
    TakePicture("4 the chamber");
    auto expectAll = [&](const char* when) {
        Player.Place(Utils::ToV3(ground), 0);
        Until([&] { return MissingChunks() == 0; });
        int lost = 0;
        for (auto& [position, cell] : cells) lost += World().GetBlockData(position) != cell;
        EXPECT_EQ(lost, 0) << when;
    };

    LeaveWorld();
    OpenWorld(id);
    EnterWorld();
    expectAll("after leaving the world");
    World().SetBlock(ground, BlockData(ItemId::Block_of_Gold), true, false);
    cells[ground] = BlockData(ItemId::Block_of_Gold);
    Close();

    StartAgain();
    OpenWorld(id);
    EnterWorld();
    expectAll("after closing the window inside the world");
    Player.Place(Utils::ToV3(ground + Vector3i(8, 12, -16)), 0, 25);
    TakePicture("5 found again");
    Close();
}

// With MEASURE set: how long the player waits on the best devices, for the view they begin with and for the farthest.
TEST_F(Streaming, TheBestDevicesSeeFar) {
    if (!std::getenv("MEASURE")) GTEST_SKIP() << "takes its time";
    StartProgram();
    IGameSettings& settings = *Locator().GameSettings();
    settings.SetPerformance(DevicePerformance::High);
    PrefsManager::I().CreateThresholdParameter.Set(Constants::MaxCreateChunkTaskMulHigh);
    PrefsManager::I().DestroyThresholdParameter.Set(Constants::MaxDestroyChunkTaskMulHigh);
    for (int distance : {17, settings.MaxWorldSize()}) {
        settings.SetRenderDistance(distance);
        Player.Side = OvalHelper::WorldSizeToSideSize(distance);
        CreateWorld(distance);
        // At 60 frames a second, as it is played.
        const double start = Engine::Clock::Stopwatch();
        double frame = start;
        auto play = [&] {
            std::this_thread::sleep_for(std::chrono::duration<double>(frame + 1 / 60.0 - Engine::Clock::Stopwatch()));
            double now = Engine::Clock::Stopwatch();
            Engine::Step(float(now - std::exchange(frame, now)));
        };
        Locator().LoadGame();
        while (!Locator().GameInjected()) play();
        AddPlayer();
        while (!World().IsWorldBuilded()) play();
        std::printf("Render distance %d: built %.2f s after LoadGame\n", distance, Engine::Clock::Stopwatch() - start);
        EXPECT_GE(World().GetAllChunksCount(), Locator().Generator()->RequiredChunksCountForStart());
        LeaveWorld();
    }
    Close();
}

}  // namespace Vantor::Cubora
