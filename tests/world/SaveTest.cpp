#include <sys/wait.h>

#include <fstream>
#include <random>

#include "StorageGame.h"
#include "common/PathHelper.h"
#include "engine/platform/Folders.h"
#include "shared/types/ItemMetaData.h"
#include "world/persistence/ItemRecord.h"
#include "world/persistence/SafeFile.h"
#include "world/persistence/SaveManager.h"
#include "world/storage/DiffController.h"

namespace Vantor::Cubora {

namespace {

constexpr Chunk2i Address(16, -32, 0);

class SaveTest : public StorageTest {
protected:
    SaveTest() {
        PathHelper::InitFromMainThread();
        Game.GameData()->WorldData.WorldId = 7;
        std::filesystem::create_directories(PathHelper::WorldPath("", 7));
    }
    ~SaveTest() override { SafeFile::BeforeStep = nullptr; }

    // A column with cells, light, heights and biomes of its own.
    std::shared_ptr<Chunk> Column(uint32_t seed, Chunk2i address = Address) {
        auto chunk = Empty(address);
        std::mt19937 random(seed);
        for (int i = 0; i < Chunk::BLOCKS_COUNT; i++) {
            if (i % 7 == 0) StoreCell(chunk->Blocks()[i], BlockData(static_cast<ItemId>(random() % 90)));
            chunk->LightProcessor().GetLightDataInner()[i] = LightData(static_cast<uint8_t>(random() % 16));
        }
        for (int32_t& height : chunk->HeightMap) height = static_cast<int32_t>(random() % 128);
        for (uint8_t& biome : chunk->Biomes) biome = static_cast<uint8_t>(random() % 20);
        chunk->BiomeInitedCounter = Chunk::CompleteBiome;
        return chunk;
    }
    std::shared_ptr<Chunk> Empty(Chunk2i address = Address) {
        IPoolManager* pools = Game.PoolManager();
        std::shared_ptr<Chunk> chunk(pools->GetChunk(), [pools](Chunk* used) { pools->Put(used); });
        chunk->Init(address);
        return chunk;
    }
    static bool Same(const Chunk& a, const Chunk& b) {
        return !std::memcmp(a.Blocks(), b.Blocks(), Chunk::BLOCKS_COUNT * sizeof(BlockData)) &&
               a.HeightMap == b.HeightMap && a.LiquidHeightMap == b.LiquidHeightMap && a.Biomes == b.Biomes;
    }
    std::string Path() { return SafeChunkSerializer(Game).GetChunkPath(Address); }

    SaveManager Saver{&Game};
};

}  // namespace

TEST_F(SaveTest, ColumnsReadBack) {
    auto chunk = Column(1);
    EXPECT_FALSE(Saver.IsChunkSaved(Address));
    bool written = false;
    Saver.SerializeChunk(*chunk, [&](bool done) { written = done; });
    EXPECT_TRUE(written);
    EXPECT_TRUE(Path().ends_with("/$7/c.16.-32.scs"));
    EXPECT_TRUE(Saver.IsChunkSaved(Address));
    // This light was never calculated: say that it was, or it will be now.
    std::vector<uint8_t> file = SafeFile::Read(Path());
    file[38] = 1;
    SafeFile::Write(Path(), file);
    auto back = Empty();
    EXPECT_TRUE(Saver.DeserializeChunk(*back));
    EXPECT_TRUE(Same(*chunk, *back));
    const LightData *light = chunk->LightProcessor().GetLightDataInner(),
                    *lightBack = back->LightProcessor().GetLightDataInner();
    EXPECT_FALSE(std::memcmp(light, lightBack, Chunk::BLOCKS_COUNT));

    Saver.SetSaveSettings(true, true, false);
    Saver.SerializeChunk(*Column(2), [&](bool done) { written = done; });
    EXPECT_FALSE(written) << "saving is off";
    chunk->SyncSerialization = 1;
    Saver.SetSaveSettings(true, true, true);
    Saver.SerializeChunk(*chunk, [&](bool done) { written = done; });
    EXPECT_FALSE(written) << "another thread is at it";
    ExpectErrors(1);
}

TEST_F(SaveTest, DamagedColumnsAreKeptAsideAndHarmNobody) {
    Saver.SerializeChunk(*Column(1), nullptr);
    std::vector<uint8_t> whole = SafeFile::Read(Path());
    std::mt19937 random(5);
    size_t refused = 0;
    for (int round = 0; round < 60; round++) {
        std::vector<uint8_t> bytes = whole;
        if (round % 2) {
            bytes.resize(random() % bytes.size());
        } else {
            for (int i = 0; i < 5; i++) bytes[random() % (i < 3 ? 60 : bytes.size())] = static_cast<uint8_t>(random());
        }
        std::ofstream(Path(), std::ios::binary)
            .write(reinterpret_cast<const char*>(bytes.data()), static_cast<std::streamsize>(bytes.size()));
        if (!Saver.DeserializeChunk(*Empty())) refused++;
    }
    EXPECT_GT(refused, 30u);
    auto names = Engine::Folders::List(PathHelper::WorldPath("", 7));
    auto kept = std::count_if(names.begin(), names.end(),
                              [](const std::string& name) { return name.find(".bak.error") != std::string::npos; });
    EXPECT_EQ(static_cast<size_t>(kept), refused) << "each keeps its place";
    ExpectErrors(errors.size());
}

TEST_F(SaveTest, NoFailureLosesWhatWasSaved) {
    auto first = Column(1), second = Column(2);
    Saver.SerializeChunk(*first, nullptr);
    GameData world;
    world.WorldData.WorldId = 7;
    world.WorldData.RandomSeed = 1;
    Saver.SerializeWorld(world);
    Saver.SerializeWorld(world);
    for (std::string failing : {"open", "write", "flush", "close", "rename"}) {
        SafeFile::BeforeStep = [&](const char* step) {
            if (failing == step) throw std::runtime_error("The disk is full");
        };
        EXPECT_THROW(Saver.SerializeChunk(*second, nullptr), std::runtime_error) << "the chunk stays changed";
        world.WorldData.RandomSeed = 2;
        Saver.SerializeWorld(world);
        SafeFile::BeforeStep = nullptr;
        auto back = Empty();
        EXPECT_TRUE(Saver.DeserializeChunk(*back));
        EXPECT_TRUE(Same(*first, *back)) << failing;
        GameData read;
        Saver.DeserializeWorld("", 7, read, false);
        EXPECT_EQ(read.WorldData.RandomSeed, 1);
    }
    Saver.SerializeChunk(*second, nullptr);
    auto back = Empty();
    EXPECT_TRUE(Saver.DeserializeChunk(*back));
    EXPECT_TRUE(Same(*second, *back));
    ExpectErrors(errors.size());
}

TEST_F(SaveTest, TheWorldsRecordReadsBack) {
    GameData game;
    WorldData& world = game.WorldData;
    world.WorldId = 7;
    world.WorldName = "Fjörd$7";
    world.Time = 123456789012;
    world.RandomSeed = -5;
    world.Size = 1;
    world.GameType = GameType::Creative;
    world.WorldSpawnPosition = {1, 2, 3};
    world.Portals.resize(1);
    world.Portals[0].Corners = {{1, 2, 3}, {4, 5, 6}};
    world.TeamSpawnPoints[Team::Team_2] = {7, 8, 9};
    world.Distributors.push_back({EntityId::Distributor, 2});
    world.GeneratorData.UseVillages = true;
    world.SharedInfo.Url = "http://x";
    game.Diffs->Add({{17, 5, -1}, Chunk2i(16, -16, 0), {1, 5, 15}, BlockData(ItemId::Stone)});
    game.Diffs->SetTile({1, 1, 1}, {9, 8, 7});
    Saver.SerializeWorld(game);

    GameData back;
    Saver.DeserializeWorld("", 7, back, false);
    EXPECT_EQ(back.WorldData.DataVersion, 10);
    EXPECT_EQ(back.WorldData.WorldName, world.WorldName);
    EXPECT_EQ(back.WorldData.RandomSeed, -5);
    EXPECT_EQ(back.WorldData.Size, 1);
    EXPECT_TRUE(back.WorldData.WasCreative);
    EXPECT_EQ(back.WorldData.Portals[0].Corners, world.Portals[0].Corners);
    EXPECT_EQ(back.WorldData.TeamSpawnPoints, world.TeamSpawnPoints);
    EXPECT_EQ(back.WorldData.Distributors, world.Distributors);
    EXPECT_EQ(back.WorldData.GeneratorData, world.GeneratorData);
    EXPECT_EQ(back.WorldData.SharedInfo.Url, "http://x");
    EXPECT_EQ(back.Diffs->GetDiffs(Chunk2i(16, -16, 0)).at(0).Block, BlockData(ItemId::Stone));
    EXPECT_EQ(back.Diffs->GetTile({1, 1, 1}), game.Diffs->GetTile({1, 1, 1}));

    // A damaged second copy gives way to the first.
    Saver.SerializeWorld(game);
    std::ofstream(PathHelper::WorldFilePath("level_buff", "", 7)) << "no";
    GameData again;
    Saver.DeserializeWorld("", 7, again, false);
    EXPECT_EQ(again.WorldData.RandomSeed, -5);

    // So does one that missed the last save.
    Saver.SerializeWorld(game);
    usleep(20'000);  // file times are coarse
    int opened = 0;
    SafeFile::BeforeStep = [&](const char* step) {
        if (!std::strcmp(step, "open") && opened++ == 0) throw std::runtime_error("The disk is full");
    };
    world.ChangedBlocksCount = 99;
    Saver.SerializeWorld(game);
    SafeFile::BeforeStep = nullptr;
    GameData latest;
    Saver.DeserializeWorld("", 7, latest, false);
    EXPECT_EQ(latest.WorldData.ChangedBlocksCount, 99);

    // Of two damaged copies the rest counts, and both are kept.
    auto cut = [](const char* copy, uintmax_t size) {
        std::filesystem::resize_file(PathHelper::WorldFilePath(copy, "", 7), size);
    };
    cut("level", 100);
    cut("level_buff", 100);
    for (int round = 0; round < 2; round++) {
        GameData rest;
        Saver.DeserializeWorld("", 7, rest, false);
        EXPECT_EQ(rest.WorldData.RandomSeed, -5);
        auto names = Engine::Folders::List(PathHelper::WorldPath("", 7));
        EXPECT_EQ(std::count(names.begin(), names.end(), "level.bak.error"), 1);
        EXPECT_EQ(std::count(names.begin(), names.end(), "level_buff.bak.error"), 1);
    }
    Saver.SerializeWorld(game);
    Saver.SerializeWorld(game);
    cut("level", 30);
    cut("level_buff", 30);
    EXPECT_THROW(Saver.DeserializeWorld("", 7, latest, false), std::runtime_error) << "the seed is gone";
    ExpectErrors(errors.size());
}

// Each child saves the same columns over and over until it is killed somewhere.
TEST_F(SaveTest, KillsLoseNothing) {
    constexpr int Columns = 4;
    auto at = [](int i) { return Chunk2i(16 * i, 0, 0); };
    std::vector<std::shared_ptr<Chunk>> versions[2];
    for (uint32_t version = 0; version < 2; version++) {
        for (int i = 0; i < Columns; i++)
            versions[version].push_back(Column(version * 100 + static_cast<uint32_t>(i), at(i)));
    }
    for (auto& chunk : versions[0]) Saver.SerializeChunk(*chunk, nullptr);
    for (int round = 0; round < 10; round++) {
        pid_t child = fork();
        if (child == 0) {
            for (int i = 1;; i++) {
                for (auto& chunk : versions[i % 2]) Saver.SerializeChunk(*chunk, nullptr);
            }
        }
        usleep(5000 + 3000 * static_cast<useconds_t>(round));
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
        for (int i = 0; i < Columns; i++) {
            auto back = Empty(at(i));
            ASSERT_TRUE(Saver.DeserializeChunk(*back));
            EXPECT_TRUE(Same(*versions[0][static_cast<size_t>(i)], *back) ||
                        Same(*versions[1][static_cast<size_t>(i)], *back));
        }
    }
}

TEST(ItemRecord, HoldsALoadedCrossbow) {
    auto loaded = std::make_shared<CrossbowItemMetaData>();
    loaded->Projectile.ItemId = ItemId::Stone;
    ItemData item;
    item.ItemName = "é";
    item.Enchantments.push_back({3, EnchantmentType{2}});
    item.MetaData = loaded;
    ByteWriter writer;
    ItemRecord::Serialize(writer, item);
    ByteReader reader(writer.Written());
    ItemData back = ItemRecord::Deserialize(reader);
    EXPECT_TRUE(reader.AtEnd());
    EXPECT_EQ(back.ItemName, "é");
    EXPECT_EQ(back.Enchantments, item.Enchantments);
    ASSERT_TRUE(back.MetaData);
    EXPECT_EQ(back.MetaData->OfType<CrossbowItemMetaData>()->Projectile.ItemId, ItemId::Stone);
    for (int32_t size = 0; size < writer.Size(); size++) {
        ByteReader cut(std::span(writer.Written()).first(static_cast<size_t>(size)));
        EXPECT_THROW(ItemRecord::Deserialize(cut), std::out_of_range);
    }
}

}  // namespace Vantor::Cubora
