/*
 * Pins down the binary record of a world and how its two copies on the disk, `level` and
 * `level_buff`, are written, chosen and mended. Fields spells the record out in hex, one string
 * for each field, and Example builds the same world as a GameData, so that reading and writing can
 * be checked against each other for the versions 1 to 10. Whole is the full record without a seal;
 * the tests cut, flip or swap parts of it, lay it down with PutCopies and look at what Load makes
 * of it.
 */
#include <fmt/format.h>
#include <zlib.h>

#include "world/persistence/WorldRecord.h"

#include <numeric>

#include "SavedGame.h"
#include "world/storage/DiffController.h"

namespace Vantor::Cubora {

namespace fs = std::filesystem;
using testing::Contains;

namespace {

// The 48 fields of the world below, as a record of this version holds them.
std::vector<std::string> Fields(int version) {
    // clang-format off
    return {
        "000000 0" + std::string(1, "0123456789AB"[version]),
        "00000007",                    // id
        "00000005 46C3B62437",         // name
        "00000003",                    // version of the biome map
        "00",                          // reserved
        "00000001 0000007E FFFFFFFD",  // spawn position
        "0000000100000002",            // ticks
        "00000000",                    // players
        "FFFFFFFFFFFFFFFB",            // seed
        "01",                          // always day
        "00000001",                    // game type
        "00000002 3432",               // id as a shared world
        "00",                          // benchmark
        "01",                          // reviewed
        version < 8 ? "00000002" : "00000004",  // sharing type
        "00000010",                    // likes
        "00000011",                    // downloads
        "00000001",                    // world type
        "01",                          // new
        "000000000000F03F",            // size
        "0000000000000015",            // last played
        "00000002",                    // weather
        "0000000000000017",            // its start
        "0000000000000018",            // its end
        "00000004",                    // weather in creative mode
        "00000001  00000001 00000002 00000003  01  00000001  00000004 00000005 00000006"  // a portal
        "00000001  00000007 00000008 00000009" + std::string(version < 10 ? "" : "00000000"),  // its corner, its creatures
        "00000003",                    // difficulty
        "00000001 64",                 // digest of the icon
        "01",                          // was creative
        "000000000000001E",            // changed blocks
        "000000000000001F 00000000",   // blueprints
        "00000001 70",                 // id of the session
        "00000000",                    // is a guest
        "00000001",                    // is hosted
        "00000001  00000011 00000005 FFFFFFFF 0102030405060708",  // changed cells
        "03",                          // kind of multiplayer
        "00",                          // load whole
        "01  02 00000026 00000000 00000001",  // where teams spawn
        "01  03 00000027 00000000 00000002",  // where items drop
        "01  04 00000028 00000000 00000003",  // what teams defend
        "01  6E 02 00000029 00000000 00000004 00000029 00000001 00000005",  // distributors
        "01  78 01 0000002A 00000000 00000006",  // traders
        "00000001  00000001 00000002 00000003 00000002 0908",  // changed tile entities
        "00000001 75",                 // url
        "000000000000002D",            // last spawn of animals
        "0000002E",                    // version on the server
        "0000002F",                    // version of the generator
        "00000030 01 00 01 00 01",     // its options
    };
    // clang-format on
}

// How many entries of Fields a version has: up to 3 it ends with the blueprints, 4 adds the
// session and the changed cells, 5 goes up to the traders, 6 adds the tile entities and 9 the
// rest. The early returns in Example follow the same steps, so a new version has to be entered in
// both.
size_t FieldCount(int version) {
    return version <= 3 ? 31 : version == 4 ? 35 : version == 5 ? 42 : version <= 8 ? 43 : 48;
}

FileBytes Joined(std::span<const std::string> fields) {
    return FromHex(std::accumulate(fields.begin(), fields.end(), std::string()));
}

// Only so many of them.
FileBytes Record(int version, size_t count) {
    // A named vector, because the span only points into it. `count` may be 48 at most, the number
    // of entries.
    std::vector<std::string> fields = Fields(version);
    return Joined(std::span(fields).first(count));
}

// As far as a record of this version tells of it.
GameData Example(int version) {
    GameData game;
    WorldData& world = game.WorldData;
    ClientSharedWorldInfo& shared = world.SharedInfo;
    world.WorldId = 7;
    // Five bytes for four characters, as the ö takes two; the length in the record counts bytes.
    world.WorldName = "Fö$7";
    world.BiomeMapVersion = 3;
    world.WorldSpawnPosition = {1, 126, -3};
    // Needs more than 32 bits, so a clock cut to its lower half would come back as 2.
    world.Time = 0x1'0000'0002;
    world.RandomSeed = -5;
    world.AlwaysDay = world.IsNew = shared.IsReviewed = true;
    world.GameType = GameType::Creative;
    shared.UniqeId = "42";
    shared.SharingType = SharedWorldSortType::MyUploads;
    shared.Likes = 16;
    shared.Downloads = 17;
    world.WorldType = WorldType::Flat;
    world.Size = 1;
    world.LastTimePlayed = 21;
    world.WeatherData.WeatherType = WeatherType::Snow;
    world.WeatherData.TimeWhenStartWeatherEvent = 23;
    world.WeatherData.TimeWhenEndWeatherEvent = 24;
    world.WeatherData.CreativeWeatherType = WeatherType::Automatic;
    world.Portals = {{DimensionType::Nether, {1, 2, 3}, true, {4, 5, 6}, {{7, 8, 9}}}};
    world.LevelDifficulty = LevelDifficulty::Hard;
    world.IconDigest = "d";
    world.ChangedBlocksCount = 30;
    game.BlueprintsLastUpdated = 31;
    if (version < 4) return game;
    game.Peer2PeerId = "p";
    game.IsPeer2PeerEnabled = true;
    // The block goes into the record as it lies in memory, lowest byte first, and so appears there
    // as 01 to 08. The position before it is written highest byte first.
    game.Diffs->Add({.WorldPos = {17, 5, -1}, .Block = std::bit_cast<BlockData>(0x0807060504030201)});
    if (version < 5) return game;
    world.MultiplayerType = MultiplayerType::EggWars;
    world.TeamSpawnPoints = {{Team::Team_2, {38, 0, 1}}};
    world.DropPoints = {{Team::Team_3, {39, 0, 2}}};
    world.TeamSacredObjectPoints = {{Team::Team_4, {40, 0, 3}}};
    world.Distributors = {{.Id = EntityId::Distributor, .Tier = 2, .Position = {41, 0, 4}, .DropPosition = {41, 1, 5}}};
    world.Traders = {{EntityId::Shopkeeper, Team::Team_1, {42, 0, 6}}};
    if (version < 6) return game;
    game.Diffs->SetTile({1, 2, 3}, {9, 8});
    if (version < 9) return game;
    shared.Url = "u";
    world.LastAnimalsSpawnPerion = 45;
    shared.ServerVersion = 46;
    world.GeneratorVersion = 47;
    world.GeneratorData = {48, true, false, true, false, true};
    return game;
}

class WorldRecordTest : public SavedGameTest {
protected:
    // Gives the record without its seal. Worlds are compared by these bytes, so a difference in
    // any written field shows.
    FileBytes Written(GameData game) { return WorldRecord::Write(game, Game); }
    GameData Load() {
        GameData game;
        Saver.DeserializeWorld("", 7, game, false);
        return game;
    }
    // The seal adds eight bytes: a fixed mark of four and the CRC-32 of all that stands before it.
    static FileBytes WithSeal(const FileBytes& record) {
        return record + FromHex(fmt::format("5345414C {:08X}", crc32_z(0, record.data(), record.size())));
    }
    // Starts from an empty folder, so that nothing set aside by an earlier round remains. The
    // older file is dated back by an hour, since two files written one after the other might carry
    // the same time.
    void PutCopies(const FileBytes& older, const FileBytes& newer, bool isPrimaryNewer = false) {
        fs::remove_all(PathHelper::WorldPath("", 7));
        Put(isPrimaryNewer ? Secondary : Primary, older);
        Put(isPrimaryNewer ? Primary : Secondary, newer);
        fs::last_write_time(isPrimaryNewer ? Secondary : Primary,
                            fs::file_time_type::clock::now() - std::chrono::hours(1));
    }

    const std::string Primary = PathOf("level"), Secondary = PathOf("level_buff");
    const FileBytes Whole = Record(10, 48);
};

}  // namespace

TEST_F(WorldRecordTest, IsLaidOutByteForByte) {
    ASSERT_EQ(Fields(10).size(), 48u);
    GameData game = Example(10);
    // A stale version, to show that saving writes the current one and also sets it in the caller's
    // record.
    game.WorldData.DataVersion = 7;
    Saver.SerializeWorld(game);
    EXPECT_EQ(game.WorldData.DataVersion, 10);
    EXPECT_EQ(SafeFile::Read(Primary), WithSeal(Whole));
    EXPECT_FALSE(fs::exists(Secondary));
    // Only a second save brings `level_buff` about; after the first there is nothing yet to keep a
    // copy of.
    Saver.SerializeWorld(game);
    EXPECT_EQ(SafeFile::Read(Secondary), WithSeal(Whole));
    EXPECT_EQ(Saver.ReadBinaryGameData("", 7), Whole);
}

TEST_F(WorldRecordTest, EachVersionIsRead) {
    for (int version = 1; version <= 10; version++) {
        FileBytes bytes = Record(version, FieldCount(version));
        GameData game;
        WorldRecord::Reading reading = WorldRecord::Read(bytes, game, Game);
        // The length must match too, so that no byte of the record is left unread.
        EXPECT_TRUE(reading.IsWhole && size_t(reading.Length) == bytes.size()) << version;
        EXPECT_TRUE(game.WorldData.DataVersion == version && game.WorldData.SharedInfo.IsDownloaded);
        // Both sides are written in the current format, which makes worlds of old versions
        // comparable.
        EXPECT_EQ(Written(game), Written(Example(version))) << version;
    }
    GameData download;
    EXPECT_TRUE(WorldRecord::Read(Record(10, 31), download, Game).IsWhole) << "it may end after the blueprints";
}

TEST_F(WorldRecordTest, EachFlagAndSharingTypeHasItsOwnPlace) {
    using enum SharedWorldSortType;
    // `field` counts from 1, in the order of Fields. All 48 fields are passed even for version 7,
    // which reads 43 of them: bytes left over at the end don't make a record less whole.
    auto readWith = [&](int version, size_t field, const char* digits) {
        std::vector<std::string> fields = Fields(version);
        fields[field - 1] = digits;
        GameData game;
        EXPECT_TRUE(WorldRecord::Read(Joined(fields), game, Game).IsWhole);
        return game;
    };
    EXPECT_EQ(readWith(7, 15, "00000000").WorldData.SharedInfo.SharingType, None);
    EXPECT_EQ(readWith(7, 15, "00000001").WorldData.SharedInfo.SharingType, EditorsChoice);
    EXPECT_EQ(readWith(7, 15, "00000003").WorldData.SharedInfo.SharingType, New);
    // The numbers got another meaning with version 8: 2 stands for TopLikes here, but for
    // MyUploads in the older records of Fields.
    EXPECT_EQ(readWith(8, 15, "00000002").WorldData.SharedInfo.SharingType, TopLikes);
    // Only 1 counts as true, for this flag as for the one of a hosted world below.
    EXPECT_FALSE(readWith(10, 10, "02").WorldData.AlwaysDay);
    EXPECT_FALSE(readWith(10, 12, "00000000").WorldData.SharedInfo.IsDownloaded);
    EXPECT_TRUE(readWith(10, 13, "01").WorldData.SharedInfo.IsBenchmark);
    EXPECT_FALSE(readWith(10, 19, "00").WorldData.IsNew);
    EXPECT_FALSE(readWith(10, 29, "00").WorldData.WasCreative);
    EXPECT_TRUE(readWith(10, 33, "00000001").IsPeer2PeerClient);
    EXPECT_FALSE(readWith(10, 34, "00000002").IsPeer2PeerEnabled);
    EXPECT_TRUE(readWith(10, 37, "01").WorldData.LoadWholeWorld);
}

TEST_F(WorldRecordTest, APlayedWorldHasTheRunningClocks) {
    GameData game = Example(10);
    // The count of this list takes a single byte. 300 would wrap to 44 and shift everything behind
    // it, so 255 entries are kept and one error is reported.
    game.WorldData.DropPoints.resize(300);
    Game.IsPlayed = true;
    Game.EngineEvents()->SetTime(999);
    Saver.SerializeWorld(game);
    EXPECT_EQ(TakeErrors().size(), 1u) << "the list that is too long";
    WorldData back = Load().WorldData;
    EXPECT_EQ(back.Time, 999);
    EXPECT_NEAR(double(back.LastTimePlayed), double(Engine::Clock::LocalTicks()), 600 * 1e7);
    // The time of saving goes into the file only; the caller's record keeps its own.
    EXPECT_EQ(game.WorldData.LastTimePlayed, 21);
    // The generator's version stands behind the shortened list, so it comes back right only if the
    // count and the entries agree.
    EXPECT_EQ(std::pair(back.DropPoints.size(), back.GeneratorVersion), std::pair(size_t(255), 47));
}

TEST_F(WorldRecordTest, OldWorldsGetTheSharedFurniture) {
    Put(PathHelper::GetSharedFurnitureSavePath() + "/list.bin", {1});
    Put(PathHelper::GetSharedFurnitureSavePath() + "/deeper/list.bin", {1});
    // Version 4 goes first, as the furniture copied for version 3 would still lie there
    // afterwards.
    for (int version : {4, 3}) {
        Put(Primary, Record(version, FieldCount(version)));
        Load();
        EXPECT_EQ(fs::exists(PathOf("furniture") + "/list.bin"), version == 3);
    }
    EXPECT_FALSE(fs::exists(PathOf("furniture") + "/deeper"));
}

TEST_F(WorldRecordTest, TheNewestWholeCopyCounts) {
    // 40 fields reach past the place where items drop, 20 only past the seed. That is how the test
    // can tell which of two damaged copies was taken.
    const FileBytes other = Written(Example(3)), cut = Record(10, 40), shorter = Record(10, 20);
    for (bool isPrimaryNewer : {false, true}) {
        const std::string& newer = isPrimaryNewer ? Primary : Secondary;
        PutCopies(other, Whole, isPrimaryNewer);
        EXPECT_EQ(Written(Load()), Whole);

        PutCopies(Whole, cut, isPrimaryNewer);
        EXPECT_EQ(Written(Load()), Whole);
        // The damaged copy is kept under another name, and a sealed one made from the sound copy
        // takes its place.
        EXPECT_EQ(SafeFile::Read(newer + ".bak.error"), cut);
        EXPECT_EQ(SafeFile::Read(newer), WithSeal(Whole));

        PutCopies(cut, shorter, isPrimaryNewer);
        EXPECT_EQ(Load().WorldData.DropPoints.size(), 1u) << "of two damaged ones, the one that tells more";
        TakeErrors();
        EXPECT_EQ(Load().WorldData.RandomSeed, -5) << "mended, without another error";
        EXPECT_TRUE(fs::exists(Primary + ".bak.error") && fs::exists(Secondary + ".bak.error"));
    }
    EXPECT_THAT(Troubles, Contains(SaveTrouble::DamagedFile));
    EXPECT_THAT(TakeErrors(), testing::IsEmpty());

    // Eight fields end just before the seed. Without it no world can be made, so loading throws
    // and leaves the files as they are.
    PutCopies(Record(10, 8), Record(10, 8));
    EXPECT_THROW(Load(), std::runtime_error) << "the seed is gone";
    EXPECT_EQ(SafeFile::Read(Primary), Record(10, 8));
    TakeErrors();
}

TEST_F(WorldRecordTest, NoFlippedBitChangesAValue) {
    const FileBytes sound = WithSeal(Whole);
    for (size_t place = 0; place < sound.size(); place++) {
        FileBytes flipped = sound;
        // One bit in each byte, a different one from byte to byte: bit 0 at place 0, bit 1 at
        // place 9. The bytes of the seal get their turn too.
        flipped[place] ^= uint8_t(1 << place % 8);
        PutCopies(sound, flipped, true);
        ASSERT_EQ(Written(Load()), Whole) << place;
    }
    TakeErrors();
}

TEST_F(WorldRecordTest, AWorldIsAGuestsOnlyBeyondDoubt) {
    std::vector<std::string> fields = Fields(10);
    fields[32] = "00000001";
    const FileBytes guests = Joined(fields);
    struct Case {
        FileBytes older, newer;
        bool isGuests;
    };
    // Two copies have to agree that the world is a guest's; a differing or cut one is enough for
    // doubt. A lone copy is believed only if it has a seal.
    for (const Case& c : {Case{guests, guests, true},
                          {Whole, guests, false},
                          {guests, Whole, false},
                          {Record(10, 20), guests, false},
                          {{}, guests, false},
                          {{}, WithSeal(guests), true}}) {
        PutCopies(c.older, c.newer, true);
        // An empty file would still be a second copy, so it is taken away.
        if (c.older.empty()) fs::remove(Secondary);
        EXPECT_EQ(Load().IsPeer2PeerClient, c.isGuests) << c.older.size() << " " << c.newer.size();
    }
    TakeErrors();
}

TEST_F(WorldRecordTest, NoDamageGetsPastTheReader) {
    for (size_t size = 0; size < Whole.size(); size++) {
        GameData game;
        WorldRecord::Reading reading = WorldRecord::Read(std::span(Whole).first(size), game, Game);
        // Of all the shorter lengths only the one that ends after the blueprints is whole, as
        // older records ended there.
        ASSERT_EQ(reading.IsWhole, size == Record(10, 31).size()) << size;
        ASSERT_EQ(reading.HasSeed, game.WorldData.RandomSeed == -5) << size;
    }
    std::mt19937 random(3);
    // The damaged record may give any values, so they aren't compared. It is enough that the
    // reader survives and that the result can be written and read again. The fixed seed makes a
    // failing round repeatable.
    for (int round = 0; round < 2000; round++) {
        GameData game, again;
        WorldRecord::Read(Damaged(Whole, random), game, Game);
        ASSERT_TRUE(WorldRecord::Read(Written(game), again, Game).IsWhole) << "what is left can be saved: " << round;
    }
    TakeErrors();
}

TEST_F(WorldRecordTest, AHostsRecordNeverLandsInAWorldOfOnesOwn) {
    GameData first, second;
    Saver.DeserializeWorld(Whole, first);
    EXPECT_EQ(first.WorldData.WorldId, 7);
    // The player's own world now has id 7, the same as in the host's record. Saving the guest's
    // world must leave this file alone, and the name must end with whatever id that world has
    // then.
    Put(Primary, Record(4, 35));
    Saver.DeserializeWorld(Whole, second);
    second.IsPeer2PeerClient = true;
    Saver.SerializeWorld(second);
    EXPECT_EQ(SafeFile::Read(Primary), Record(4, 35));
    EXPECT_EQ(second.WorldData.WorldName, "Fö$" + std::to_string(second.WorldData.WorldId));
}

}  // namespace Vantor::Cubora
