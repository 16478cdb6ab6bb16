/*
 * Checks how chunks are loaded, lit, changed, announced, saved and unloaded, and ends with a plain
 * file written and read back. Most tests load the column at the origin with its eight neighbours,
 * act on it, and compare what the game noted. Results of background tasks may be read only after
 * Settle, and those of deferred work only after Frames. Several tests rely on unloaded chunks
 * going back to a pool, where the object lives on and may be used again for another column.
 */
#include <gmock/gmock.h>
#include <future>

#include "StorageGame.h"
#include "world/storage/NativeFileIO.h"

namespace Vantor::Cubora {

using testing::ElementsAre;

TEST_F(StorageTest, AChunkGetsItsLightOnceItsNeighboursAreThere) {
    Chunk& chunk = Game.LoadAround();
    EXPECT_EQ(chunk.State().State(), ChunkStateType::HasLight);
    EXPECT_TRUE(chunk.IsLightReady());
    EXPECT_TRUE(chunk.MeAllNeigboursHaveLight());
    // Stone ends at 63, so this is the first open cell and has the full light of the sky.
    EXPECT_EQ(chunk.GetLightData(Vector3i(8, 64, 8)).SkyLight(), 15);
    EXPECT_EQ(chunk.GetLightData(Vector3i(8, 40, 8)), LightData(0)) << "the hollow is closed";
    // Each section of the nine columns has asked once, also in the outer columns, which lack some
    // neighbours.
    EXPECT_EQ(Game.TakeMeshes().size(), 9u * Chunk::CHUNKLET_COUNT);
    Frames(2);
    EXPECT_EQ(Game.TakeMeshes().size(), 0u) << "sections ask again only when their mesh has come";
}

TEST_F(StorageTest, AChangedCellBringsLightAndMeshesUpToDate) {
    Chunk& chunk = Game.LoadAround();
    Frames(1);
    // Drops the requests made by loading, which would otherwise mix with those of the first case.
    Game.TakeMeshes();
    struct Case {
        Vector3i Cell;
        std::vector<std::string> Meshes;
    };
    // A change also touches the sections that border on the cell. Sections are 16 cells high, so
    // 15 and 16 lie on either side of one border and give the same pair. The corner at 15, 15
    // reaches two neighbours but not the diagonal one, and 127 / 16 = 7 is the top section, with
    // none above it.
    const Case cases[] = {
        {{8, 8, 8}, {"0,0 0!"}},
        {{8, 15, 8}, {"0,0 0!", "0,0 1!"}},
        {{8, 16, 8}, {"0,0 0!", "0,0 1!"}},
        {{15, 0, 15}, {"0,0 0!", "0,16 0!", "16,0 0!"}},
        {{0, 127, 0}, {"-16,0 7!", "0,-16 7!", "0,0 7!"}},
    };
    for (const Case& testCase : cases) {
        chunk.SetBlock(testCase.Cell, BlockData(ItemId::Glowstone), {.Render = true});
        // No frame has passed, so Render has to ask at once and with high priority.
        EXPECT_EQ(Game.TakeMeshes(), testCase.Meshes) << testCase.Cell.ToString();
        // Marked for the next frame, the same sections follow, with normal priority.
        chunk.SetBlock(testCase.Cell, BlockData(ItemId::Dirt), {.Deferred = true});
        // Clears the list, so that what is compared below was asked for by the frame alone.
        Game.TakeMeshes();
        Frames(1);
        std::vector<std::string> later = testCase.Meshes;
        // Cuts off the "!" that marks high priority, turning "0,0 0!" into "0,0 0".
        for (std::string& mesh : later) mesh.pop_back();
        EXPECT_EQ(Game.TakeMeshes(), later) << testCase.Cell.ToString();
    }

    chunk.SetBlock({8, 41, 8}, BlockData(ItemId::Torch), {.Render = true});
    // No mesher runs in this game, so the light stays out of date until the test works it out
    // itself.
    EXPECT_FALSE(chunk.IsLightReady());
    chunk.LightProcessor().DoLight(false);  // as the mesher does
    // The hollow is one cell below the torch, so 12 here is one step of 2 down from 14.
    EXPECT_EQ(chunk.GetLightData(Vector3i(8, 40, 8)).BlockLight(), 12) << "weak devices spread light in steps of 2";
    EXPECT_TRUE(chunk.IsLightReady());
}

TEST_F(StorageTest, HeightsFollowTheCells) {
    Chunk& chunk = Game.Load(0, 0);
    // Everything happens in the one column of cells at 3, 4, so each check builds on the blocks
    // set before it.
    auto set = [&](int y, ItemId id) { chunk.SetBlock({3, y, 4}, BlockData(id)); };
    EXPECT_EQ(chunk.GetHeight(3, 4), 63);
    set(90, ItemId::Stone);
    EXPECT_EQ(chunk.GetMaxHeight(), 90);
    set(91, ItemId::Torch);
    EXPECT_EQ(chunk.GetHeight(3, 4), 90) << "nobody stands on a torch";
    set(90, ItemId::Air);
    // The torch at 91 is still there, so the search for the new top has to pass it and go down to
    // the stone.
    EXPECT_EQ(chunk.GetHeight(3, 4), 63);
    EXPECT_EQ(chunk.GetMaxHeight(), 63);
    set(70, ItemId::Flowing_Water);
    // Water is kept in a height of its own, which is why this asks for the height with liquid
    // included.
    EXPECT_EQ(chunk.MaximumHeightConsideringWaterLevel(3, 4), 70);
    set(70, ItemId::Air);
    EXPECT_EQ(chunk.GetLiquidHeight(3, 4), -1);
}

TEST_F(StorageTest, CellsOutsideTheWorldAreVoid) {
    Chunk& chunk = Game.LoadAround();
    // A chunk answers for its own cells only: x -1 is void here although the neighbour that holds
    // it is loaded.
    for (Vector3i outside : {Vector3i(-1, 0, 0), Vector3i(16, 0, 0), Vector3i(0, 128, 0), Vector3i(0, -1, 0)})
        EXPECT_EQ(chunk.GetBlock(outside), BlockDatas::VoidBlock);
    // The world does cross borders, and finds this cell in the column at -16, 16.
    EXPECT_EQ(Game.Blocks.GetBlockData(Vector3i(-1, 10, 16)).ItemId(), ItemId::Stone);
    EXPECT_EQ(Game.Blocks.GetBlockData(Vector3i(40, 10, 0)), BlockDatas::VoidBlock);
    EXPECT_EQ(Game.Blocks.GetBlockData(Vector3i(0, 128, 0)), BlockDatas::VoidBlock);
    // -12 lies 4 cells into the column at -16, and 20 lies 4 cells into the one at 16, so the
    // result is 4, 5, 4.
    EXPECT_EQ(Game.Blocks.GetBlockDataPosition(&chunk, Vector3i(-12, 5, 20)).InChunkPos, Vector3i(4, 5, 4));
    // -20 belongs to the column at -32, which is not loaded.
    EXPECT_EQ(Game.Blocks.GetBlockDataPosition(&chunk, Vector3i(-20, 5, 3)).Chunk, nullptr);
    // Reading outside the loaded columns gives void, but writing there throws, so a change cannot
    // get lost unnoticed.
    EXPECT_THROW(Game.Blocks.SetBlock(Vector3i(40, 10, 0), BlockDatas::AirBlock, {.Render = true}),
                 Engine::MissingObject);
}

TEST_F(StorageTest, WhatWasSavedMeanwhileIsNotMadeAnew) {
    // The plain ends at 63, so stone at 90 can later come only from the saved copy.
    Game.LoadAround().SetBlock({5, 90, 5}, BlockData(ItemId::Stone), {.Render = true, .Deferred = true});
    const Chunk2i address(0, 0, 0);
    Game.Blocks.DestroyChunk(address);
    Engine::Settle();
    // This overload brings new heights for a column to be made, and the saved cells have to win
    // over it.
    Game.Blocks.CreateChunk(address, Chunk::Heights());
    EXPECT_EQ(Game.Blocks.GetBlockData(Vector3i(5, 90, 5)).ItemId(), ItemId::Stone);
}

TEST_F(StorageTest, AStepStaysInItsDimension) {
    // The target column exists in dimension 0 only, so a step that forgot its dimension would
    // wrongly find it.
    Game.Load(32, 0);
    Game.Blocks.CreateChunk(Chunk2i(0, 0, 1), false);
    Chunk* chunk = Game.Blocks.GetChunk(0, 0, 1);
    const BlockDataPosition start{{5, 10, 5}, chunk, {5, 10, 5}};
    const Vector3i way(30, 0, 0);  // over a column that isn't loaded
    // 5 + 30 = 35 lies in the column at 32, which dimension 1 does not have yet, so the step ends
    // nowhere.
    EXPECT_EQ(start.Shift(way), BlockDataPosition());
    Game.Blocks.CreateChunk(Chunk2i(32, 0, 1), false);
    EXPECT_EQ(start.Shift(way).Chunk, Game.Blocks.GetChunk(32, 0, 1));
    // The same step now arrives, at 35 - 32 = 3 within the column.
    EXPECT_EQ(start.Shift(way).InChunkPos, Vector3i(3, 10, 5));
}

TEST_F(StorageTest, ABatchIsWrittenCountedAndAnnouncedOnAWorker) {
    Game.LoadAround();
    std::atomic<int> heard{0};
    // The three lists run in parallel, one entry for each cell. The counter is atomic because the
    // handler runs on workers.
    Game.Blocks.BlockChanged.Subscribe([&](Chunk* chunk, const std::vector<Vector3i>& positions,
                                           const std::vector<BlockData>& old, const std::vector<BlockData>& now) {
        EXPECT_FALSE(ThreadProcessor::IsInMainThread());
        for (size_t i = 0; i < positions.size(); i++) {
            // A batch over several columns must be split, so each position has to belong to the
            // chunk it is announced with.
            EXPECT_EQ(chunk->WorldPos().Pos, BlockHelper::WorldToChunkPosition(positions[i]));
            EXPECT_EQ(old[i].ItemId(), ItemId::Stone);
            EXPECT_EQ(now[i].ItemId(), ItemId::Air);
            heard++;
        }
    });
    EvolvedBlocks batch;
    // Six cells from -3 to 2, three in the column at -16 and three in the one at 0.
    for (int x = -3; x < 3; x++) Game.Blocks.AddDestroyedBlock(batch, Vector3i(x, 30, 5));
    EXPECT_TRUE(Game.Blocks.UpdateBlockWithRender(batch));
    Engine::Settle();
    EXPECT_EQ(heard, 6);
    EXPECT_EQ(Game.GameData()->WorldData.ChangedBlocksCount, 6);
    EXPECT_EQ(Game.Blocks.GetBlockData(Vector3i(-3, 30, 5)).ItemId(), ItemId::Air);
    EXPECT_TRUE(Game.Blocks.GetChunk(-16, 0, 0)->IsChanged());
}

TEST_F(StorageTest, AnAnnouncementNeverNamesAnotherColumn) {
    // The rest of the arguments is swallowed, so one handler fits both signals.
    const auto expectOwnColumn = [](Chunk* chunk, const std::vector<Vector3i>& positions, auto&&...) {
        EXPECT_EQ(chunk->WorldPos().Pos, BlockHelper::WorldToChunkPosition(positions[0]));
    };
    Game.Blocks.BlockChanged.Subscribe(expectOwnColumn);
    Game.Blocks.LiquidBlockChanged.Subscribe(expectOwnColumn);
    Chunk& chunk = Game.LoadAround();
    // Sends the chunk to the pool, from which the task below can get the same object for another
    // column.
    Game.Blocks.DestroyChunk(chunk.WorldPos());
    std::promise<void> announced;
    // The task holds back until both announcements have been raised, and then loads another
    // column. An announcement delivered after that would find the chunk under its new position,
    // and must not pair it with the old cells.
    Processor.AddTask(
        [&] {
            announced.get_future().wait();
            Game.Blocks.CreateChunk(Chunk2i(64, 64, 0), false);
        },
        Priority::High);
    const std::vector<Vector3i> positions{{5, 30, 5}};
    const std::vector<BlockData> cells{BlockData(ItemId::Stone)};
    // The pointer is still valid after unloading, as the pool keeps the object.
    Game.Blocks.RiseOnBlockChanged(&chunk, positions, cells, cells);
    Game.Blocks.RiseOnLiquidBlockChanged(&chunk, positions, cells, cells);
    announced.set_value();
    while (!Game.Blocks.GetChunk(64, 64, 0)) std::this_thread::yield();
    ASSERT_EQ(Game.Blocks.GetChunk(64, 64, 0), &chunk) << "or the test tells nothing";
    Engine::Settle();
}

TEST_F(StorageTest, AnUnloadedChunkIsWrittenAndComesBackAsItWas) {
    Chunk& chunk = Game.LoadAround();
    chunk.SetBlock({1, 2, 3}, BlockData(ItemId::Block_of_Gold), {.Render = true});
    Game.Blocks.DestroyChunk(Chunk2i(0, 0, 0));
    Engine::Settle();
    EXPECT_EQ(Game.Blocks.GetChunk(0, 0, 0), nullptr);
    // Reads the unloaded chunk on purpose: it rests in the pool and has not been deleted.
    EXPECT_EQ(chunk.State().State(), ChunkStateType::Cached);
    EXPECT_EQ(Game.IdleChunks(), 1);
    // The neighbour must let go of it, or it would go on reading a chunk that may soon stand
    // elsewhere.
    EXPECT_EQ(Game.Blocks.GetChunk(16, 0, 0)->LeftNeighbor(), nullptr);
    EXPECT_EQ(Game.Load(0, 0).GetBlock(Vector3i(1, 2, 3)).ItemId(), ItemId::Block_of_Gold);
}

TEST_F(StorageTest, AChangeIsSavedOnceAndAgainWhenThatFailed) {
    Chunk& chunk = Game.LoadAround();
    Engine::Settle();
    chunk.SetBlock({1, 2, 3}, BlockDatas::AirBlock, {.Render = true});
    Game.Saves.Fails = true;
    Game.Blocks.SaveAllChunks({});
    // A failed attempt counts as a write too, and the chunk stays marked as changed so that the
    // next save tries again.
    EXPECT_EQ(Game.Saves.Writes, 1);
    EXPECT_TRUE(chunk.IsChanged());
    Game.Saves.Fails = false;
    // The first round writes the change, and the second finds nothing left to write, which makes
    // two writes with the failed one.
    for (int save = 0; save < 2; save++) Game.Blocks.SaveAllChunks({});
    EXPECT_EQ(Game.Saves.Writes, 2);
    EXPECT_FALSE(chunk.IsChanged());
}

TEST_F(StorageTest, AColumnIsLoadedOnceWhoeverAsks) {
    std::vector<std::thread> threads;
    std::atomic<int> loaded{0};
    for (int i = 0; i < 4; i++)
        threads.emplace_back([&] {
            // All four threads want the same ten columns, from 0 to 144. CreateChunk returns true
            // just for the caller that really loaded one, so 40 calls add up to 10.
            for (int x = 0; x < 160; x += 16) loaded += Game.Blocks.CreateChunk(Chunk2i(x, 0, 0), false);
        });
    for (std::thread& thread : threads) thread.join();
    EXPECT_EQ(loaded, 10);
    EXPECT_EQ(Game.Blocks.GetAllChunksCount(), 10);
}

TEST_F(StorageTest, LeavingWritesEveryChunkAndEmptiesTheWorld) {
    Game.LoadAround();
    // Nothing has changed since loading, so it takes Forced to have all nine written.
    EXPECT_THAT(Game.Blocks.SaveAllChunks({.Forced = true}), testing::Each(ChunkSaveResult::Success));
    EXPECT_EQ(Game.Saves.Writes, 9);
    Game.Blocks.SaveWorld(nullptr);
    Engine::Settle();
    // Nine from the forced save and nine more from saving the world.
    EXPECT_EQ(Game.Saves.Writes, 18);
    EXPECT_EQ(Game.Player.Saves, 1);
    EXPECT_EQ(Game.Blocks.DestroyAllChunk({}), 9);
    Engine::Settle();
    EXPECT_EQ(Game.Blocks.GetAllChunksCount(), 0);
    EXPECT_EQ(Game.IdleChunks(), 9);
}

TEST_F(StorageTest, TheWorldCountsAsBuiltOnceChunksAreOnShow) {
    Chunk& chunk = Game.LoadAround();
    int built = 0;
    Game.Blocks.WorldBuilded.Subscribe([&] { built++; });
    MeshData mesh;
    for (auto& section : chunk.Chunklets()) {
        // Checked before each section, so the world may not count as built while even the last one
        // is missing.
        EXPECT_EQ(built, 0);
        section->RenderChunklet(&mesh, true);
    }
    Engine::Settle();
    EXPECT_EQ(built, 1);
    EXPECT_TRUE(chunk.MarkedAsRendered());
    Game.Blocks.WorldBuilded.Subscribe([&] { built++; });
    // Only the new subscriber is called, at once. Calling the first one again would give 3.
    EXPECT_EQ(built, 2) << "late subscribers hear of it too";
}

TEST_F(StorageTest, OnlyLandOnShowCountsForAStartAndNoneCountsTwice) {
    Game.ColumnsForStart = 2;
    Game.LoadAround();
    // Puts all sections of one column on show and waits until that has been counted.
    const auto show = [&](int x) {
        for (auto& section : Game.Blocks.GetChunk(x, 0, 0)->Chunklets()) section->RenderChunklet(new MeshData, true);
        Engine::Settle();
    };
    // The columns must stay loaded here, as show(16) reads one of them right after.
    Game.Blocks.DestroyAllChunk(Chunk2i(0, 0, 0));
    show(16);
    EXPECT_FALSE(Game.Blocks.IsWorldBuilded());
    // Going through the chunks again must not count the column already on show a second time,
    // which would reach the 2 needed.
    Game.Blocks.DestroyAllChunk(Chunk2i(0, 0, 0));
    EXPECT_FALSE(Game.Blocks.IsWorldBuilded());
    // Takes the only shown column away and its count with it, so show(0) brings the count back to
    // 1 and show(-16) makes it 2.
    Game.Blocks.DestroyChunk({16, 0, 0});
    Engine::Settle();
    show(0);
    EXPECT_FALSE(Game.Blocks.IsWorldBuilded()) << "the first one has left";
    show(-16);
    EXPECT_TRUE(Game.Blocks.IsWorldBuilded());
}

TEST_F(StorageTest, BuildersAndLightGoOnWhileChunksComeAndGo) {
    Chunk& chunk = Game.LoadAround();
    std::thread builder([&] {
        for (int i = 0; i < 300; i++) {
            // Stays within the column at the origin, which is never unloaded: x and z run from 0
            // to 15 and y from 30 to 79. At x 15 the light spreads towards the neighbour that
            // comes and goes.
            Vector3i cell(i % 16, 30 + i % 50, i / 3 % 16);
            // Every third step clears a cell, so light is taken away as well as added.
            chunk.SetBlock(cell, BlockData(i % 3 ? ItemId::Torch : ItemId::Air), {.Render = true});
            chunk.LightProcessor().DoLight(false);
        }
    });
    for (int i = 0; i < 10; i++) {
        Game.Blocks.DestroyChunk(Chunk2i(16, 0, 0));
        Engine::Settle();  // the place is taken until the chunk is saved
        Game.Load(16, 0);
    }
    builder.join();
    Engine::Settle();
    EXPECT_TRUE(chunk.IsLightReady());
    // The link has to lead to the chunk loaded last, not to one from an earlier round.
    EXPECT_EQ(chunk.RightNeighbor(), Game.Blocks.GetChunk(16, 0, 0));
}

TEST_F(StorageTest, FacesAreDrawnByTheLightBeforeThem) {
    Chunk& chunk = Game.LoadAround();
    // Asks at one fixed cell deep in the stone, so the results differ only by the light and the
    // face passed in.
    auto sky = [&](LightData light, Direction face) {
        return LightController::GetLightIntensity(light, face, Vector3i(8, 20, 8), &chunk, Vector3i(), Vector3i(), Game)
            .Sky;
    };
    // Inside the rock the cells before the face are dark.
    EXPECT_EQ(sky(LightData(0), Direction::East), 10);
    EXPECT_EQ(sky(LightData(0x70), Direction::East), 92);
    EXPECT_EQ(sky(LightData(0xF0), Direction::Down), 95);
    EXPECT_EQ(LightController::ComputeLightSimple(Direction::None).Sky, 240);
    EXPECT_EQ(LightController::GetLightIntensityThreshold(1), 80);
    // 1 is still accepted, and 2 is already out of range.
    EXPECT_THROW(LightController::GetLightIntensityThreshold(2), ArgumentError);
}

TEST(NativeFileIO, ReadsAFileWhole) {
    // The process id keeps test runs that go on at the same time from sharing a file.
    std::string path = std::filesystem::temp_directory_path() / ("level_" + std::to_string(getpid()));
    // A missing file is reported by a negative size, so 0 can still mean an empty one.
    EXPECT_LT(NativeFileIO::GetFileSize(path), 0);
    NativeFileIO file(16);
    // One buffer is full of sevens and the other of zeros, so they can only match if the bytes
    // really came back.
    std::vector<uint8_t> written(100, 7), read(100);
    ASSERT_EQ(file.OpenFile(path, "wb"), 0);
    EXPECT_EQ(file.WriteData(written).result, 100);
    // Closing comes before measuring, so that no bytes are still waiting in a buffer.
    file.CloseFile();
    EXPECT_EQ(NativeFileIO::GetFileSize(path), 100);
    ASSERT_EQ(file.OpenFile(path, "rb"), 0);
    EXPECT_EQ(file.ReadData(read).result, 100);
    EXPECT_EQ(read, written);
    EXPECT_EQ(NativeFileIO::DeleteFile(path), 0);
}

}  // namespace Vantor::Cubora
