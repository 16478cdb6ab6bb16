/*
 * Checks that blocks built in a world are found again although saving or loading is disturbed: by
 * a full disk, a file that can't be opened, a peer's change, a damaged file, or building while the
 * world is saved and unloaded. The fixture notes in Built what each cell should hold, and
 * ExpectAllBuilt travels to those cells and compares. In between, a test moves far away or leaves
 * the world, so that the columns have to be brought back.
 */
#include <filesystem>
#include <fstream>
#include <random>

#include "common/PathHelper.h"
#include "support/GameSession.h"
#include "world/persistence/SafeFile.h"
#include "world/persistence/SaveStore.h"
#include "world/storage/DiffController.h"

namespace Vantor::Cubora {

namespace {

#ifdef THREADS_SANITIZED
constexpr double StormSeconds = 30;
#else
constexpr double StormSeconds = 3;
#endif

class Saving : public GameSession {
protected:
    Saving() {
        RunInTurn(false);
        StartProgram();
        Id = CreateWorld(11);
        EnterWorld();
        Start = Player().TrPosition();
        GoTo(0);
    }
    // The hook is static and outlives the fixture, while the test that sets it captures its own
    // locals, so it mustn't stay for the next test.
    ~Saving() override { SafeFile::BeforeStep = nullptr; }

    // So many blocks north of the start.
    void GoTo(float north) {
        Place(Start + Engine::Vector3(0, 0, north), 0);
        Until([&] { return MissingChunks() == 0; });
    }
    void Build(Vector3i place, ItemId id) {
        World().SetBlock(place, BlockData(id), {.Render = true});
        Built[place] = id;
    }
    void ExpectAllBuilt(const char* when) {
        std::map<int, std::vector<Vector3i>> stretches;  // of 64 blocks
        // Rounds to the nearest stretch, so that one stop serves many cells: a cell 200 blocks
        // north gives 3.125, hence stretch 3, and is looked at from 192. Cells are at most 32
        // blocks north or south of the stop.
        for (const auto& [place, id] : Built)
            stretches[int(std::lround((float(place.z) - Start.z) / 64))].push_back(place);
        int lost = 0;
        for (const auto& [stretch, places] : stretches) {
            GoTo(64 * float(stretch));
            for (Vector3i place : places) lost += World().GetBlockData(place).ItemId() != Built[place];
        }
        EXPECT_EQ(lost, 0) << "of " << Built.size() << " " << when;
    }
    void ComeBack() {
        OpenWorld(Id);
        EnterWorld();
    }

    int Id = 0;
    Engine::Vector3 Start;
    std::unordered_map<Vector3i, ItemId> Built;
};

}  // namespace

TEST_F(Saving, AFullDiskIsReportedAndLosesNothing) {
    std::atomic<bool> isFull{true};
    std::atomic<int> reports{0};
    SafeFile::BeforeStep = [&](const char* step) {
        if (isFull && !std::strcmp(step, "write")) throw std::system_error(ENOSPC, std::generic_category());
    };
    Locator().SaveManager()->Files().Trouble.Add([&](SaveTrouble what) { reports += what == SaveTrouble::DiskFull; });
    const Vector3i place = Player().CurrentPosChunk() + Vector3i(3, 110, 3);
    Build(place, ItemId::Bricks);
    GoTo(200);
    // Up to here each "write" step has failed, so the column leaves the loaded area without having
    // reached its file.
    Until([&] { return !World().GetChunk(place); });
    ExpectAllBuilt("after its column had left");

    Build(place + Vector3i::Up, ItemId::Glass);
    int64_t tick = Locator().EngineEvents()->Time();
    LeaveWorld();
    EXPECT_GT(reports, 0);
    ComeBack();
    EXPECT_GE(Locator().GameData()->WorldData.Time, tick);
    ExpectAllBuilt("after the world was left");
    LeaveWorld();
    errors.clear();

    // There is room again just before the end.
    isFull = false;
    // The last chance to write what was held back: the program started next has only the files to
    // go by.
    Close();
    StartAgain();
    ComeBack();
    ExpectAllBuilt("after the next start");
    Close();
}

TEST_F(Saving, ColumnsThatCantBeOpenedNowAreReadLater) {
    const Vector3i place = Player().CurrentPosChunk() + Vector3i(3, 110, 3);
    const std::string path =
        PathHelper::WorldFilePath(PathHelper::GetChunkName(World().GetChunk(place)->WorldPos()) + ".scs", "", Id);
    Build(place, ItemId::Bricks);
    GoTo(200);
    // Waits for the file to be written as well as for the column to go. Otherwise there might be
    // nothing to rename, or a late write could disturb the link.
    Until([&] { return !World().GetChunk(place) && !Locator().SaveManager()->Files().IsUnwritten(path); });

    // A link to itself can't be opened by anybody.
    std::filesystem::rename(path, path + ".aside");
    std::filesystem::create_symlink(path, path);
    // Place instead of GoTo, which would wait for missing chunks while one of them can't be read.
    Place(Start, 0);
    for (int frame = 0; frame < 20; frame++) {
        Engine::Step(0.05f);
        Engine::Settle();
    }
    std::filesystem::rename(path + ".aside", path);
    EXPECT_FALSE(errors.empty());
    ExpectAllBuilt("once it can be opened");
    Close();
    errors.clear();
}

TEST_F(Saving, APeersChangeComesOnceAndNeverOverANewerBlock) {
    const Vector3i far = Player().CurrentPosChunk() + Vector3i(0, 110, 320);
    DiffController& diffs = *Locator().GameData()->Diffs;
    auto record = [&](Vector3i place) {
        diffs.Add(World().GetBlockDataPosition(place, true), 0, BlockData(ItemId::Wool));
    };
    for (int x = -32; x <= 32; x += 16)
        for (int z = -32; z <= 32; z += 16) {
            record(far + Vector3i(x, 0, z));
            Built[far + Vector3i(x, 0, z)] = ItemId::Wool;
        }
    const Vector3i near = Player().CurrentPosChunk() + Vector3i(3, 110, 3);
    // The peer's wool is recorded before the bricks are built and isn't noted in Built, so the
    // newer bricks are what must be found after the column has gone and come back.
    record(near);
    Build(near, ItemId::Bricks);
    GoTo(320);
    Until([&] { return !World().GetChunk(near); });
    ExpectAllBuilt("in new columns and in a live one");
    Close();
}

TEST_F(Saving, ADamagedColumnGrowsAgainAndTheRestLoads) {
    const Vector3i place = Player().CurrentPosChunk() + Vector3i(3, 110, 3);
    const int ground = World().GetChunk(place)->GetHeight(5, 5);
    // Not through Build, because this block is meant to be lost with its column. The one 16 blocks
    // further on lies in the next column and has to survive.
    World().SetBlock(place, BlockData(ItemId::Bricks), {.Render = true});
    Build(place + Vector3i(16, 0, 0), ItemId::Bricks);
    std::string path =
        PathHelper::WorldFilePath(PathHelper::GetChunkName(World().GetChunk(place)->WorldPos()) + ".scs", "", Id);
    LeaveWorld();
    std::filesystem::resize_file(path, std::filesystem::file_size(path) - 1);

    ComeBack();
    ExpectAllBuilt("beside it");
    Chunk& chunk = *World().GetChunk(place);
    EXPECT_EQ(World().GetBlockData(place).ItemId(), ItemId::Air);
    EXPECT_EQ(chunk.GetHeight(5, 5), ground);
    EXPECT_EQ(chunk.GetLightData({5, 0, 5}).SkyLight(), 0) << "its light is computed";
    EXPECT_TRUE(std::filesystem::exists(path + ".bak.error"));
    ExpectErrors(2);
    Close();
}

// The player flies to and fro, so that chunks are generated, lit, meshed, saved, disposed and read again, while a
// thread builds around it and the whole world is saved now and then.
TEST_F(Saving, EveryChangeIsKeptWhileAllThreadsWork) {
    std::atomic<bool> isOver{false};
    std::thread builder([&] {
        std::mt19937 random(1);
        for (int i = 0; !isOver; i++) {
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
            // Read once, so that place and chunk belong to the same column even if the player
            // moves on meanwhile.
            Vector3i corner = Player().CurrentPosChunk();
            Vector3i place = corner + Vector3i(int(random() % 16), 100 + int(random() % 20), int(random() % 16));
            Chunk* chunk = World().GetChunk(corner.x, corner.z, 0);
            if (!IsStable(chunk) || !chunk->State().IsHasLight()) continue;
            ItemId id = std::array{ItemId::Bricks, ItemId::Glowstone, ItemId::Glass}[random() % 3];
            // The three ways of changing a cell take turns: i = 3 uses a buffer, 4 a deferred
            // change and 5 a direct one.
            if (i % 3 == 0) {
                Chunk::UpdateBuffer buffer(Locator());
                buffer.SetBlock(*chunk, place, BlockData(id), true);
                buffer.Flush();
            } else {
                World().SetBlock(place, BlockData(id), {.Render = true, .Deferred = i % 3 == 1});
            }
            Built[place] = id;
        }
    });

    // Each way out is longer than the one before, and long enough for the start to be unloaded.
    const double end = Engine::Clock::Stopwatch() + StormSeconds;
    int turns = 0;
    for (int frame = 1; turns < 2 || Engine::Clock::Stopwatch() < end; frame++) {
        float north = Player().TrPosition().z - Start.z;
        // Even turns lead north and odd ones back past the start. The ways out end beyond 128, 160
        // and 192 blocks for turns 0, 2 and 4.
        if (turns % 2 ? north < 0 : north > float(128 + 16 * turns)) turns++;
        Place(Player().TrPosition(), turns % 2 ? 180 : 0);
        // Never ahead of the world.
        Chunk* below = World().GetChunk(Player().CurrentPosChunk());
        if (IsStable(below) && below->State().IsHasLight()) Move(40, 0.05f);
        if (frame % 100 == 0) World().SaveWorld(nullptr);
        Engine::Step(0.05f);
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }
    isOver = true;
    // Built has no lock and belongs to the builder until it has ended, so it may be read only
    // after this.
    builder.join();

    std::printf("%zu cells built in %d turns\n", Built.size(), turns);
    EXPECT_GT(Built.size(), 50u);
    LeaveWorld();
    ComeBack();
    ExpectAllBuilt("in the end");
    Close();
}

}  // namespace Vantor::Cubora
