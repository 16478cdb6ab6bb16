/*
 * Checks that chunk columns and world records in the old formats are still read, with defaults for
 * what they lack, and that damaged ones are reported and kept. The tests put bytes into the save
 * folder, load them through Saver and then look at the result, the logged errors and the files
 * left behind. A world record can exist twice, as level and level_buff, and several tests depend
 * on which of the two is chosen. Random damage comes from fixed seeds, so a failure can be
 * repeated.
 */
#include "LegacyFiles.h"
#include "common/GZipHelper.h"
#include "shared/types/PlayerData.h"

namespace Vantor::Cubora {

namespace {

class LegacyFileTest : public SavedGameTest {
protected:
    // Writes the column where the legacy serializer looks for it but reads it through Saver, which
    // has to turn to the old format by itself. A null result means that the column was refused.
    std::shared_ptr<Chunk> LoadColumn(const FileBytes& file, Chunk2i address = Address) {
        Put(Saver.LegacyChunkSerializer().LCFChunkPath(address), file);
        auto chunk = Empty(address);
        return Saver.DeserializeChunk(*chunk) ? chunk : nullptr;
    }
    // The name and id are what the caller knows beforehand; the name only lasts if the record has
    // none.
    GameData LoadWorld() {
        GameData game;
        Saver.DeserializeWorld("Given", 7, game, false);
        return game;
    }
    static FileBytes FileOf(NbtCompound root) { return GZipHelper::Compress(NbtFile{"WorldData", root}.Save()); }
    static NbtCompound FullRoot() {
        using namespace Old;
        // Only PlayerY is given, without X and Z, so that reading has to drop the player's
        // position as a whole.
        const NbtCompound portal =
            Tags({{"X", 1},
                  {"Y", 2},
                  {"Z", 3},
                  {"DimensionType", uint8_t{1}},
                  {"IsDirectionX", uint8_t{1}},
                  {"PlayerY", 9},
                  {"PortalCorners", ListOf({Tags({{"CornerX", 4}, {"CornerY", 5}, {"CornerZ", 6}})})}});
        return Tags({{"WorldName", "Old"},
                     {"WorldId", 7},
                     {"Seed", int64_t{-5}},
                     {"GameType", 1},
                     {"WasCreative", uint8_t{0}},
                     {"PregeneratedId", "p1"},
                     {"Size", 2.5},
                     {"Time", int64_t{77}},
                     {"WeatherData", Tags({{"WeatherType", 1}})},
                     {"Player", PlayerTags({8, 9, 10})},
                     {"Portals", ListOf({portal})},
                     {"IconDigest", "d"}});
    }

    Old::Column Stored;
};

}  // namespace

TEST_F(LegacyFileTest, AColumnOfEitherWidthIsRead) {
    Stored.At({1, 60, 2}) = BlockData(ItemId::Dirt);
    Stored.At({1, 126, 2}) = BlockData(ItemId::Dirt);
    Stored.At({5, 3, 5}) = BlockData(ItemId::Flowing_Water);
    // 256 columns of four bytes, all with the height 0. The loop expects 60 and so shows that
    // these aren't used there; the dirt at 126 doesn't count either.
    Stored.Records.emplace(2, FileBytes(1024, 0));
    for (int type : {100, 3}) {
        Stored.CellType = type;
        const auto chunk = LoadColumn(Stored.File());
        ASSERT_TRUE(chunk);
        EXPECT_EQ(std::tuple(chunk->BiomeInitedCounter, chunk->_hasVillage, chunk->_biomeId, chunk->WaterHeight),
                  std::tuple(15, 1, 5, 62));
        EXPECT_EQ(chunk->GetBlockId({1, 60, 2}), ItemId::Dirt);
        EXPECT_EQ(std::tuple(chunk->GetHeight(1, 2), chunk->GetHeight(2, 1), chunk->GetLiquidHeight(5, 5)),
                  std::tuple(60, 2, 3));
    }
    // Stored heights count below, and where the file vouches for them.
    EXPECT_EQ(LoadColumn(Stored.File(), {16, -32, 1})->GetHeight(1, 2), 0);
    // Record 103 makes the stored heights count, so the 0 from record 2 wins over the dirt at 60.
    // Without record 102 the biome goes from 5 back to 1.
    Stored.Records.emplace(103, FileBytes(4, 0));
    Stored.Records.erase(102);
    const auto chunk = LoadColumn(Stored.File());
    EXPECT_EQ(std::pair(chunk->GetHeight(1, 2), chunk->_biomeId), std::pair(0, 1));
    EXPECT_TRUE(std::filesystem::exists(PathOf("cn.16.-32.lcf")));
}

TEST_F(LegacyFileTest, WhatIsWrittenIsReadAgain) {
    const auto column = Column(3);
    ChunkSerializer& legacy = Saver.LegacyChunkSerializer();
    ASSERT_TRUE(legacy.Serialize(*column));
    EXPECT_TRUE(Saver.IsChunkSaved(Address) && legacy.IsSaved(PathHelper::WorldPath("", 7), Address));
    EXPECT_TRUE(ChunkSerializer::IsChunkSaveValid(PathOf("c.16.-32.lcf")));
    const auto read = Empty();
    ASSERT_TRUE(Saver.DeserializeChunk(*read));
    EXPECT_TRUE(SameCells(*column, *read) && column->HeightMap == read->HeightMap && column->Biomes == read->Biomes);
    EXPECT_EQ(read->GetLightData(97), column->GetLightData(97));

    Game.GameData()->WorldData.WorldName = "Old";
    // Nothing has been saved yet, so the first load reports false, and only saving makes the
    // second succeed.
    EXPECT_FALSE(legacy.PortalEntitiesLoad());
    legacy.PortalEntitiesSave();
    EXPECT_TRUE(legacy.PortalEntitiesLoad());
}

TEST_F(LegacyFileTest, AColumnThatCantBeReadIsKeptAside) {
    std::mt19937 random(2);
    std::vector<FileBytes> files{{}, Damaged(Stored.File(), random), FileBytes(200'000, 1)};
    // Set after the damaged copy was made, because File packs the column as it is at that moment.
    // A cell type of 0 is refused, unlike the 100 and 3 above.
    Stored.CellType = 0;
    files.push_back(Stored.File());
    for (const FileBytes& file : files) {
        EXPECT_FALSE(LoadColumn(file));
        EXPECT_EQ(SafeFile::Read(PathOf("c.16.-32.lcf.bak.error")), file);
        EXPECT_EQ(TakeErrors().size(), 2u);
        std::filesystem::remove(PathOf("c.16.-32.lcf.bak.error"));
    }
}

TEST_F(LegacyFileTest, ADamagedRecordCostsOnlyItself) {
    Stored.Records.emplace(5, Old::Blocks(ItemId(30000), 1, 0) + FileBytes(39, 0));
    Stored.Records.emplace(6, FromHex("01 01 00000010"));
    const auto chunk = LoadColumn(Stored.File());
    ASSERT_TRUE(chunk);
    EXPECT_EQ(chunk->GetBlockId({0, 2, 0}), ItemId::Stone);
    EXPECT_THAT(TakeErrors(), testing::ElementsAre(testing::HasSubstr("LoadChunkData.Item fail: "), testing::_));
    // Unlike a column that can't be read at all, this one stays under its own name.
    EXPECT_TRUE(Troubles.contains(SaveTrouble::DamagedFile) && std::filesystem::exists(PathOf("c.16.-32.lcf")));
}

TEST_F(LegacyFileTest, NoDamageInsideAStoreGetsPastTheReader) {
    Stored.Records.insert({{2, FileBytes(1024, 0)}, {103, FileBytes(4, 0)}, {4, FileBytes(32'768, 0xF0)}});
    std::mt19937 random(5);
    for (int round = 0; round < 60; round++) {
        Old::Column column = Stored;
        // Goes through the records in turn. The damage is done before the column is packed, so it
        // gets past the outer layer and reaches the reader of that record. The column may be
        // refused, but nothing may be thrown.
        FileBytes& record = std::next(column.Records.begin(), round % std::ssize(column.Records))->second;
        record = Damaged(record, random);
        EXPECT_NO_THROW(LoadColumn(column.File()));
    }
    const FileBytes lying = Old::Sword() + FileBytes(39, 0);
    for (int round = 0; round < 2000; round++) {
        const FileBytes bytes = Damaged(lying, random);
        ByteReader reader(bytes);
        try {
            // Running out of bytes is the one exception allowed; another kind would fail the test.
            ItemEntitySerializer(Game).Deserialize_U(reader);
        } catch (const std::out_of_range&) {
        }
    }
    TakeErrors();
}

TEST_F(LegacyFileTest, TheSmallestWorldRecordGetsItsDefaults) {
    // Uncompressed NBT: an unnamed compound with a long Seed of 0x2A = 42 and an int GameType of
    // 1.
    Put(PathOf("level"), FromHex("0A 0000  04 0004 53656564 000000000000002A  03 0008 47616D6554797065 00000001  00"));
    const WorldData world = LoadWorld().WorldData;
    EXPECT_EQ(std::tuple(world.WorldName, world.RandomSeed, world.BiomeMapVersion, world.WasCreative),
              std::tuple("Given", 42, 2, true));
    EXPECT_EQ(world.SharedInfo.SharingType, SharedWorldSortType::None);
}

TEST_F(LegacyFileTest, AWorldRecordIsReadAndSavedInTheCurrentForm) {
    // level_buff is preferred here when both are there, so the name Stale must not come up. The
    // first round reads the old form, saving turns it into the current one, and the second round
    // reads that, which DataVersion shows by going from 0 to 10.
    Put(PathOf("level"), FileOf(Old::Tags({{"WorldName", "Stale"}})));
    Put(PathOf("level_buff"), FileOf(FullRoot()));
    for (int round = 0; round < 2; round++) {
        GameData game = LoadWorld();
        const WorldData& world = game.WorldData;
        EXPECT_EQ(std::tuple(world.WorldName, world.RandomSeed, world.WasCreative, world.Size, world.IconDigest),
                  std::tuple("Old", -5, round > 0, 2.5, "d"));  // saving marks a creative world
        EXPECT_EQ(std::pair(world.SharedInfo.SharingType, world.SharedInfo.IsDownloaded),
                  std::pair(SharedWorldSortType::EditorsChoice, true));
        EXPECT_EQ(world.WeatherData, (WeatherData{WeatherType(1), 0, 0, WeatherType::Automatic}));
        const PortalData& portal = world.Portals.at(0);
        EXPECT_EQ(std::tuple(portal.DimensionType, portal.PlayerPosition, portal.Corners.at(0)),
                  std::tuple(DimensionType::Nether, Vector3i(), Vector3i(4, 5, 6)));
        const auto player = game.GetPlayers().at(0);
        EXPECT_EQ(player->InventoryItems.at(0).StackCount, 7);
        ASSERT_EQ(player->PlayerMobs.size(), 1u);
        EXPECT_EQ(player->PlayerMobs[0].Id, EntityId::Pig);
        EXPECT_EQ(world.DataVersion, round * 10);
        Saver.SerializeWorld(game);
    }
}

TEST_F(LegacyFileTest, WhatCantBeReadInAWorldRecordCostsOnlyItself) {
    using namespace Old;
    const auto potion = [](NbtTag type) {
        return StackTags("Potion", 1, 1, Tags({{"ItemType", "Potion"}, {"PotionType", type}, {"PotionLevel", 1}}));
    };
    const auto quest = [](int id, NbtCompound condition) {
        return Tags({{"Id", id}, {"QuestActivationTick", 5}, {"Conditions", ListOf({condition})}});
    };
    const NbtCompound search = Tags({{"ConditionType", 1}, {"CurrentProgress", 2}, {"RequiredProgress", int64_t{3}}});
    NbtCompound player = Tags(
        {{"FoodLevel", "much"},
         {"Backpack", ListOf({potion(7), StackTags("Moonstone", 1, 2, Tags({{"ItemType", "None"}})), potion("Poison"),
                              potion("Moonshine"), StackTags("Apple", 7, 0, Tags({{"ItemType", "Food"}}))})},
         {"ActiveQuests", ListOf({quest(4, Tags({{"CurrentProgress", 2}})), quest(5, search)})},
         {"PlayerMobs", ListOf({Tags({{"Id", "Hog"}}), Tags({{"Id", "Hog"}, {"Pos", ListOf({1.0, 2.0, 3.0})}})})}});
    for (const auto& [name, tag] : PlayerTags({8, 9, 10})) player.Add(name, tag);
    NbtCompound root =
        Tags({{"Seed", int16_t{-5}},
              {"Time", "noon"},
              {"Player", player},
              {"Portals", ListOf({Tags({{"DimensionType", uint8_t{1}}}), FullRoot().At("Portals").AsList().At(0)})}});
    const FileBytes file = FileOf(root);
    Put(PathOf("level"), file);

    const GameData game = LoadWorld();
    EXPECT_EQ(std::pair(game.WorldData.RandomSeed, game.WorldData.Portals.size()), std::pair(int64_t{-5}, size_t{1}));
    const PlayerData& read = *game.GetPlayers().at(0);
    EXPECT_EQ(std::tuple(read.SpawnPosition, read.HealthLevel, read.FoodLevel), std::tuple(Vector3i(8, 9, 10), 13, 20));
    ASSERT_EQ(read.InventoryItems.size(), 3u);
    EXPECT_EQ(read.InventoryItems[0].DecorId, read.InventoryItems[1].DecorId) << "by its number and by its name";
    EXPECT_EQ(read.InventoryItems[2].StackCount, 7);
    EXPECT_EQ(read.ActiveQuests, (std::vector<QuestData>{{4, {}, 5}, {5, {{ConditionType::Collect, 2, 3}}, 5}}));
    EXPECT_EQ(read.PlayerMobs.size(), 1u);
    // One each for the time, the food level, the condition without a type, the mob without a place
    // and the portal with nothing but a dimension, and two for the stacks Moonstone and Moonshine.
    EXPECT_EQ(TakeErrors().size(), 7u);
    EXPECT_EQ(SafeFile::Read(PathOf("level.bak.error")), file);
}

TEST_F(LegacyFileTest, AnOlderCopyThatMissedASaveDoesntWin) {
    Put(PathOf("level"), FileOf(FullRoot()));
    GameData game = LoadWorld();
    game.WorldData.Time = 5000;
    Saver.SerializeWorld(game);
    // The old record has the time 77. It is in the place that is preferred in the test above, yet
    // the one saved later has to win.
    Put(PathOf("level_buff"), FileOf(FullRoot()));
    EXPECT_EQ(LoadWorld().WorldData.Time, 5000);
    TakeErrors();
}

TEST_F(LegacyFileTest, DamagedWorldRecordsAreNeverLost) {
    const FileBytes whole = NbtFile{"WorldData", FullRoot()}.Save(), cut(whole.begin(), whole.end() - 9);
    // level is whole but level_buff lacks its last 9 bytes, so loading has to turn to the other
    // copy and put the broken one aside.
    Put(PathOf("level"), whole);
    Put(PathOf("level_buff"), cut);
    EXPECT_EQ(LoadWorld().WorldData.RandomSeed, -5);
    EXPECT_EQ(SafeFile::Read(PathOf("level_buff.bak.error")), cut);

    std::mt19937 random(3);
    std::filesystem::remove(PathOf("level_buff"));
    for (int round = 0; round < 500; round++) {
        const FileBytes damaged = Damaged(whole, random);
        Put(PathOf("level"), damaged);
        try {
            LoadWorld();
        } catch (const std::exception&) {
            // A load may succeed in spite of the damage. If it throws, the bytes must still be
            // there untouched, because level is the only copy left.
            EXPECT_EQ(SafeFile::Read(PathOf("level")), damaged);
        }
    }
    TakeErrors();
}

}  // namespace Vantor::Cubora
