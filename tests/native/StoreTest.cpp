/*
 * Writes terrain and small records through the native store and checks what can be read back, also
 * from damaged files. Data goes from a Chunk through WriteChunk into a store's buffer, with
 * CloseStore into a file, with OpenStore into the buffer of a second store, and from there to
 * ExpectChunk. A store has to be opened before sections are written or read. Each section has a
 * type number by which DecodeData finds it, and repeated reads of one type move on to its next
 * record.
 */
#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <thread>

#include "TestWorld.h"

using namespace TestWorld;

namespace {

// A store with a buffer of its own, as the game's chunk files use it.
struct Store : StoreXCfg {
    // Members are initialised before the constructor's body runs, so Buffer already has its final
    // size and address here. It mustn't be resized afterwards, or store_ptr would dangle.
    Store() { store_ptr = Buffer.data(); }
    // A copy would keep pointing into the buffer of the store it came from.
    Store(const Store&) = delete;

    // Round brackets ask for StoreCapacity zero bytes; braces could be read as a list with a
    // single element.
    std::vector<uint8_t> Buffer = std::vector<uint8_t>(StoreCapacity);
};

class StoreTest : public testing::Test {
protected:
    StoreTest() { std::filesystem::create_directories(_folder); }
    ~StoreTest() override { std::filesystem::remove_all(_folder); }
    std::string Path(const char* name) const { return _folder / name; }

private:
    // The process number keeps test programs that run at the same time out of each other's
    // folders.
    std::filesystem::path _folder =
        std::filesystem::temp_directory_path() / ("native_" + std::to_string(getpid()) + "_store");
};

// Returns void because ASSERT_EQ can leave only such a function.
void WriteChunk(Store& store, const Chunk& chunk) {
    ASSERT_EQ(OpenStore(&store, nullptr), 0);
    CodeBlob(&store, "counter!", 8, 101);
    // The first biome goes in with the reset, so the loop starts at 1. The coder has to be
    // completed before the heights follow.
    ResetShortCoder(&store, chunk.Biomes[0], 0, 1);
    for (int i = 1; i < 256; i++) CodeShort(&store, chunk.Biomes[i]);
    CompleteShortCoder(&store);
    Code16x16Int(&store, chunk.Heights.data(), 2);
    CodeBlockData2(&store, chunk.Cells.data(), 100);
    CodeBlob(&store, "chest", 5, 7);
    CodeLight(&store, 0, 4, chunk.Actual.data());
    CodeBlob(&store, "pig", 3, 6);
    // A blob without content leaves no record: ExpectChunk finds the cow right after the pig.
    CodeBlob(&store, "", 0, 6);
    CodeBlob(&store, "cow", 3, 6);
}

void ExpectChunk(Store& store, const Chunk& chunk) {
    Chunk read;
    // Zeros behind the eight bytes read first end them as a string, since the record itself has no
    // terminator.
    char record[4096] = {};
    EXPECT_EQ(DecodeData(&store, record, 8, 101), 8);
    EXPECT_STREQ(record, "counter!");
    // Type 3 was never written. The failed search must not disturb the reads that follow, which
    // ask for the sections in another order than they were written.
    EXPECT_LT(DecodeData(&store, read.Cells.data(), 196'608, 3), 0);
    EXPECT_EQ(DecodeData(&store, read.Cells.data(), 262'144, 100), 262'144);
    EXPECT_TRUE(read.Cells == chunk.Cells);
    EXPECT_EQ(DecodeData(&store, read.Heights.data(), 1024, 2), 1024);
    EXPECT_EQ(read.Heights, chunk.Heights);
    EXPECT_EQ(DecodeData(&store, read.Biomes.data(), 256, 1), 256);
    EXPECT_EQ(read.Biomes, chunk.Biomes);
    // The light was written with type 4 but is asked for as 0x08000004. It goes into Helper merely
    // as a spare array of the same size.
    EXPECT_EQ(DecodeData(&store, read.Helper.data(), 32'768, 0x08000004), 32'768);
    EXPECT_TRUE(read.Helper == chunk.Actual);
    EXPECT_LT(DecodeData(&store, record, 4096, 5), 0);
    // A record that doesn't fit is refused without being used up, so the loop below still gets the
    // pig first.
    EXPECT_LT(DecodeData(&store, record, 2, 6), 0) << "too large for the buffer";
    for (const char* animal : {"pig", "cow"}) {
        EXPECT_EQ(DecodeData(&store, record, 4096, 6), 3);
        // The record may still hold older bytes behind the third, so the length is given.
        EXPECT_EQ(std::string(record, 3), animal);
    }
    EXPECT_LT(DecodeData(&store, record, 4096, 6), 0);
    EXPECT_EQ(DecodeData(&store, record, 4096, 7), 5);
}

std::unique_ptr<Chunk> TerrainChunk() {
    World world(1);
    BuildTerrain(world);
    world.UpdateAllLight();
    // Copies the column to the heap, as the world ends with this function. Its light has to be
    // computed before that.
    auto chunk = std::make_unique<Chunk>(*world.At(0, 0));
    // Biomes come in runs of 50, with a last run of six, and heights fall from 60 to -195, so
    // negative values are stored as well.
    for (int i = 0; i < 256; i++) chunk->Biomes[i] = uint8_t(i / 50), chunk->Heights[i] = 60 - i;
    return chunk;
}

}  // namespace

TEST_F(StoreTest, SectionsComeBackByTypeInAnyOrder) {
    auto chunk = TerrainChunk();
    Store store, loaded;
    WriteChunk(store, *chunk);
    ASSERT_EQ(CloseStore(&store, Path("c.0.0.lcf").c_str()), 0);

    ASSERT_EQ(OpenStore(&loaded, Path("c.0.0.lcf").c_str()), 0);
    ExpectChunk(loaded, *chunk);
    // Loaders check a file first and then open what is in the buffer already.
    ASSERT_EQ(OpenStore(&loaded, nullptr), 0);
    // Without a path nothing goes to a file, but the buffer stays readable. Opening it again also
    // starts the reads from the beginning, which the second ExpectChunk needs.
    ASSERT_EQ(CloseStore(&loaded, nullptr), 0);
    ASSERT_EQ(OpenStore(&loaded, nullptr), 0);
    ExpectChunk(loaded, *chunk);
}

TEST_F(StoreTest, ATemplateHoldsTheCellsOfItsColumn) {
    const auto chunk = TerrainChunk();
    // The name is completed with the column's position, so "hut" at (16, -32) becomes
    // hut.16.-32.lcf.
    ExportTemplate(reinterpret_cast<const uint8_t*>(Path("hut").c_str()), {16, -32}, chunk->Cells.data());
    Store loaded;
    ASSERT_EQ(OpenStore(&loaded, Path("hut.16.-32.lcf").c_str()), 0);
    std::vector<BlockData> cells(ChunkCells);
    ASSERT_EQ(DecodeData(&loaded, cells.data(), 262'144, 100), 262'144);
    EXPECT_TRUE(std::equal(cells.begin(), cells.end(), chunk->Cells.begin()));
}

TEST_F(StoreTest, AnEmptyStoreIsAValidFile) {
    Store store, loaded;
    ASSERT_EQ(OpenStore(&store, nullptr), 0);
    ASSERT_EQ(CloseStore(&store, Path("pe").c_str()), 0);
    ASSERT_EQ(OpenStore(&loaded, Path("pe").c_str()), 0);
    char record[16];
    EXPECT_LT(DecodeData(&loaded, record, 16, 6), 0);
}

TEST_F(StoreTest, AStoreThatOverflowsIsNotWritten) {
    std::string path = Path("c.0.0.lcf");
    // The temporary stream closes at the end of the statement, so the text is on disk before the
    // store is closed. It has 17 bytes, the size expected at the end.
    std::ofstream(path) << "the last good one";
    Store store;
    ASSERT_EQ(OpenStore(&store, nullptr), 0);
    std::mt19937 random(1);
    std::vector<BlockData> noise(ChunkCells);
    // All eight bytes of each cell are random, so the cells hardly pack and outgrow the buffer.
    for (BlockData& cell : noise)
        for (int i = 0; i < 8; i++) cell.WriteFromNetwork(i, uint8_t(random()));
    CodeBlockData2(&store, noise.data(), 100);
    // A small record after the overflow must not make the store count as complete again.
    CodeBlob(&store, "x", 1, 5);
    EXPECT_LT(CloseStore(&store, path.c_str()), 0);
    EXPECT_EQ(std::filesystem::file_size(path), 17u);
}

TEST_F(StoreTest, OldCellsAreWidenedInPlace) {
    auto chunk = TerrainChunk();
    Store store;
    ASSERT_EQ(OpenStore(&store, nullptr), 0);
    CodeBlockData(&store, chunk->Cells.data(), 3);
    std::vector<BlockData> cells(ChunkCells);
    // The old form has six bytes for a cell, 6 * 32,768 = 196,608, and fills the first three
    // quarters of the vector. FormatBlockData2 then spreads it to eight bytes within the same
    // memory.
    ASSERT_EQ(DecodeData(&store, cells.data(), 196'608, 3), 196'608);
    FormatBlockData2(cells.data());
    EXPECT_TRUE(std::equal(cells.begin(), cells.end(), chunk->Cells.begin()));
}

TEST_F(StoreTest, StandsAnyFile) {
    auto chunk = TerrainChunk();
    Store store;
    WriteChunk(store, *chunk);
    ASSERT_EQ(CloseStore(&store, Path("good").c_str()), 0);
    std::vector<uint8_t> good(store.Buffer.begin(), store.Buffer.begin() + store.store_size);

    EXPECT_LT(OpenStore(&store, Path("missing").c_str()), 0);
    std::mt19937 random(2);
    for (int i = 0; i < 200; i++) {
        std::vector<uint8_t> bad = good;
        // A random byte may equal the one it replaces, so a file can come out unharmed. That is
        // why success is compared with bad == good and not simply ruled out.
        for (int flips = 0; flips < 3; flips++) bad[random() % bad.size()] = uint8_t(random());
        if (i % 4 == 0) bad.resize(random() % bad.size());
        std::ofstream(Path("bad"), std::ios::binary).write(reinterpret_cast<char*>(bad.data()), long(bad.size()));
        Store loaded;
        EXPECT_EQ(OpenStore(&loaded, Path("bad").c_str()) == 0, bad == good);
        // Forge a store that opens, and read all of it.
        loaded.store_size = 0;
        // Opening an empty store first and then swapping in the bytes gets them past the checks
        // that a file has to pass.
        ASSERT_EQ(OpenStore(&loaded, nullptr), 0);
        std::copy(bad.begin(), bad.end(), loaded.Buffer.begin());
        loaded.store_size = int(std::max<size_t>(bad.size(), 9));
        std::vector<uint8_t> target(262'144);
        // Reads each type until it has no more records, which ends only because a successful read
        // moves on.
        for (int type = 0; type < 8; type++)
            while (DecodeData(&loaded, target.data(), int(target.size()), type) >= 0) {
            }
        DecodeData(&loaded, target.data(), int(target.size()), 100);
    }
}

TEST_F(StoreTest, ThreadsHaveStoresOfTheirOwn) {
    auto chunk = TerrainChunk();
    std::vector<std::thread> threads;
    for (int i = 0; i < 3; i++)
        threads.emplace_back([&, i] {
            // Each thread has its own file and stores, and i is captured by value because the loop
            // goes on changing it. They share the chunk, which is only read.
            std::string path = Path(std::to_string(i).c_str());
            Store store, loaded;
            WriteChunk(store, *chunk);
            EXPECT_EQ(CloseStore(&store, path.c_str()), 0);
            EXPECT_EQ(OpenStore(&loaded, path.c_str()), 0);
            ExpectChunk(loaded, *chunk);
        });
    for (std::thread& thread : threads) thread.join();
}
