/*
 * Checks how worlds are named, created, listed, downloaded and deleted, by looking at real folders
 * of saves. Most tests build a GameData with Record, write it with Save into a folder of their
 * choice, and then compare what WorldHelper returns with what lies on the disk. Tests that provoke
 * errors on purpose take them out of `errors` or announce them with ExpectErrors.
 */
#include "world/generation/WorldHelper.h"

#include "SavedGame.h"
#include "common/WorkFolder.h"
#include "frame/RandomManager.h"
#include "native/NativePlugin.h"
#include "network/webapi/UserData.h"
#include "shared/util/Encryption.h"
#include "world/persistence/DataCache.h"

namespace Vantor::Cubora {

namespace fs = std::filesystem;

namespace {

class MenuGame : public SavedGame, public NoTexts {
    // Mutable, because the const accessor below hands out a pointer through which the cache can be
    // changed.
    mutable Cubora::DataCache _cache{this};

    std::string GetRandomWorldName() const override { return "Meadow"; }
    ServicePtr<ILocalizationController> LocalizationController() const override { return const_cast<MenuGame*>(this); }
    ServicePtr<Cubora::DataCache> DataCache() const override { return &_cache; }
};

class WorldHelperTest : public GameTest {
protected:
    static GameData Record(int id, const std::string& name) {
        GameData game;
        game.WorldData.WorldId = id;
        game.WorldData.WorldName = name;
        return game;
    }
    // In a folder of that name, whatever its id is.
    void Save(const std::string& folder, GameData game) {
        // The saver picks the folder by the id, so the world is written there first and then
        // moved. That leaves the id's own folder free again: Castle and Tower can both be saved
        // with id 0, and a record with id 1 can lie in "$4".
        Game.Saver.SerializeWorld(game);
        fs::rename(PathHelper::WorldPath("", game.WorldData.WorldId), Path(folder));
    }
    static fs::path Path(const std::string& folder) { return fs::path(PathHelper::WorldsSavePath()) / folder; }

    MenuGame Game;
};

}  // namespace

TEST(WorldHelper, ChecksNames) {
    const std::map<std::string, bool> names = {
        {"", false},  {"Über dem Meer", true}, {"aL", false},         {"a.b", false},  {"50$", false}, {"a/b", false},
        {"  ", true}, {"\"", false},           {"\U0001F600", false}, {"Cache", false}};
    for (auto [name, isGood] : names) {
        // CheckName may change the text it gets, so it works on a copy.
        std::string checked = name;
        EXPECT_EQ(WorldHelper::CheckName(checked), isGood) << name;
    }
    // One space and 60 letters of two bytes make 121 bytes, of which 100 stay. The space must be
    // gone as well: with it, a name of whole letters would have an odd number of bytes.
    std::string name = " ";
    for (int i = 0; i < 60; i++) name += "ä";
    EXPECT_TRUE(WorldHelper::CheckName(name));
    EXPECT_EQ(name.size(), 100u) << "50 characters of two bytes";
}

TEST(WorldHelper, SortsTheLatestFirst) {
    std::vector<std::shared_ptr<GameData>> worlds;
    for (int64_t time : {5, 9, 7}) worlds.emplace_back(std::make_shared<GameData>())->WorldData.LastTimePlayed = time;
    // Picked by hand before the sorting: the times 5, 9, 7 must end as 9, 7, 5. Shared pointers
    // compare by address, so the very same objects have to come back.
    auto expected = std::vector{worlds[1], worlds[2], worlds[0]};
    WorldHelper::SortWorldsByLastPlayedTime(worlds);
    EXPECT_EQ(worlds, expected);
}

TEST_F(WorldHelperTest, MakesANewWorldUnderAFreeId) {
    RandomManager::SetSeed(4);
    int taken = WorldHelper::DrawFreeWorldId();
    fs::create_directories(PathHelper::WorldPath("", taken));
    // The same seed again, so that the creation starts from the random state that led to the id
    // now taken. An empty folder is enough to take it.
    RandomManager::SetSeed(4);
    GameData& game = WorldHelper::CreateRandomWorld(GameType::Creative, Game, "");
    const WorldData& world = game.WorldData;
    EXPECT_NE(world.WorldId, taken);
    EXPECT_EQ(world.WorldName, "Meadow$" + std::to_string(world.WorldId));
    EXPECT_EQ(std::tuple(world.Time, world.IsNew, world.WasCreative, world.LevelDifficulty, world.WorldSpawnPosition.y),
              std::tuple(600, true, true, LevelDifficulty::Easy, 126));
    ASSERT_EQ(game.GetPlayers().size(), 1u);
    EXPECT_EQ(game.GetPlayers()[0]->RespawnPosition, world.WorldSpawnPosition);

    Vector3i place(100, 64, -200);
    float temperature = 0;
    NativePlugin::nGetTemperature(&place, &temperature);
    // Only x and z are passed here, and the fraction is cut off after multiplying: 0.256 would
    // give 25.
    EXPECT_EQ(WorldHelper::GetTemperature({100, -200}), int(temperature * 100));
}

TEST_F(WorldHelperTest, ListsWorldsAndGivesOldFoldersAnId) {
    EXPECT_FALSE(WorldHelper::SavesExist());
    Save("Castle", Record(0, "Castle"));
    Save("Tower", Record(0, "Tower"));
    // Harbour and Mine both claim id 5, and only Mine lies in the folder of that id.
    Save("Harbour", Record(5, "Harbour$5"));
    Save("$5", Record(5, "Mine$5"));
    // Leaves only the second copy of the record, which must be enough for the world to be listed.
    fs::rename(Path("$5") / "level", Path("$5") / "level_buff");
    Save("_hidden", Record(6, "Hidden$6"));
    GameData visit = Record(9, "Visit$9");
    visit.IsPeer2PeerClient = true;
    Save("$9", visit);
    fs::create_directories(Path("$8"));
    std::ofstream(Path("$8") / "level") << "no world";

    std::set<std::string> names;
    for (auto& game : WorldHelper::GetSavedWorldsFromFS(Game)) {
        const WorldData& world = game->WorldData;
        names.insert(PathHelper::GetPureName(world.WorldName));
        GameData again;
        Game.Saver.DeserializeWorld("", PathHelper::GetIdFromWorldName(world.WorldName), again, false);
        // Loading by the id in the name must lead back to the same world. If Harbour and Mine both
        // kept 5, one folder would answer for the two of them.
        EXPECT_EQ(again.WorldData.WorldName, world.WorldName);
        EXPECT_TRUE(WorldHelper::IsWorldExist(world.WorldName));
    }
    EXPECT_THAT(names, testing::ElementsAre("Castle", "Harbour", "Mine", "Tower"));
    EXPECT_TRUE(WorldHelper::SavesExist());
    EXPECT_FALSE(fs::exists(Path("$9"))) << "it was another host's";
    EXPECT_TRUE(fs::exists(Path("$8") / "level")) << "what can't be read stays";
    EXPECT_THAT(std::exchange(errors, {}), testing::Contains(testing::StartsWith("World is corrupted")));
}

TEST_F(WorldHelperTest, OneFolderThatTheSystemKeepsShutHidesNoOther) {
    Save("$5", Record(5, "Mine$5"));
    fs::create_directory_symlink("$3", Path("$3"));  // leads nowhere, so that even asking for it fails
    std::vector<std::string> unreadable;
    EXPECT_EQ(WorldHelper::GetSavedWorldsFromFS(Game, &unreadable).size(), 1u);
    // The caller gets the name of the folder, not its path. An id whose folder can't be examined
    // doesn't count as free.
    EXPECT_THAT(unreadable, testing::ElementsAre("$3"));
    EXPECT_TRUE(WorldHelper::SavesExist() && !WorldHelper::IsFreeWorldId(3));
    EXPECT_FALSE(std::exchange(errors, {}).empty());
}

TEST_F(WorldHelperTest, TakesInTheIconsOfOlderVersions) {
    const FileBytes icon{1, 2, 3};
    GameData game = Record(3, "Shared$3");
    // Both rounds use the same record, so the id that brings no digest goes first, while the
    // digest is still empty.
    for (const char* id : {"Legacy_12", "12"}) {
        game.WorldData.SharedInfo.UniqeId = id;
        SafeFile::Write(PathHelper::LegacyPreviewIconPath(id).FilePath, icon);
        EXPECT_EQ(WorldHelper::ImportLagacyIcon(game), !WorldHelper::IsLegacy(game));
        EXPECT_EQ(game.WorldData.IconDigest, id[0] == 'L' ? "" : Encryption::GetDigestAsString(icon));
    }
    // No world was saved in this test, so the import itself has to make these folders.
    EXPECT_EQ(SafeFile::Read(Path("$3") / "screenshots/icon.png"), icon);
    EXPECT_TRUE(PathHelper::CachedIconPath(game.WorldData.IconDigest).Exists());
}

TEST_F(WorldHelperTest, ADownloadedWorldBecomesThePlayers) {
    // The record on the disk and the one in the list differ, to show which side each value comes
    // from: the name from the list, the seed 77 from the disk, the likes from the server. The 500
    // changed blocks start again at 0.
    GameData packed = Record(1, "Theirs$1"), listed = Record(4, "Ours$4");
    packed.WorldData.RandomSeed = 77;
    packed.WorldData.ChangedBlocksCount = 500;
    Save("$4", packed);
    listed.WorldData.SharedInfo.UniqeId = "12";
    SharedWorldInfo onServer;
    onServer.Likes = 8;
    auto game = WorldHelper::UpdateDownloadedGameData(listed, onServer);
    EXPECT_EQ(game->GetPlayers().at(0)->PlayerId, UserData::Instance().PlayerId());
    const WorldData world = WorldHelper::GetSavedWorldsFromFS(Game).at(0)->WorldData;
    EXPECT_EQ(std::tuple(world.WorldName, world.RandomSeed, world.ChangedBlocksCount, world.SharedInfo.Likes),
              std::tuple("Ours$4", 77, 0, 8));
    EXPECT_TRUE(world.SharedInfo.IsDownloaded);
}

TEST_F(WorldHelperTest, DeletesAWorldAndNothingElse) {
    GameData game = Record(2, "Gone$2");
    Save("$2", game);
    Save("$21", Record(21, "Stays$21"));
    fs::create_directories(Path("$2") / "screenshots");
    std::ofstream(Path("$2") / "screenshots/icon.png") << "picture";
    fs::create_directory_symlink(Path("$21"), Path("$2") / "link");
    // Makes the save fail, so that a record is still waiting to be written when the world is
    // deleted. The hook is taken off again before the deletion, and the later Flush gives the
    // waiting record its chance to return.
    SafeFile::BeforeStep = [](const char*) { throw std::runtime_error("The disk is full"); };
    Game.Saver.SerializeWorld(game);
    SafeFile::BeforeStep = nullptr;
    ExpectErrors(1);

    // Stays empty if the callback never runs, which a plain bool couldn't tell from a refusal.
    std::optional<bool> isGone;
    WorldHelper::DeleteData(game, [&](bool answer) { isGone = answer; });
    Engine::Settle();
    Game.Saver.Files().Flush();
    EXPECT_EQ(isGone, true);
    EXPECT_FALSE(fs::exists(Path("$2"))) << "nor does what was unwritten bring it back";
    // Neither the common start of the names "$2" and "$21" nor the link inside the deleted folder
    // may lead the deletion here.
    EXPECT_TRUE(fs::exists(Path("$21") / "level"));
}

// Killed after any file, it leaves either the whole world in the list or nothing.
TEST_F(WorldHelperTest, HalfAWorldIsNeverListed) {
    Save("$2", Record(2, "Gone$2"));
    for (int i = 0; i < 20; i++) std::ofstream(Path("$2") / std::to_string(i)) << "column";
    const fs::path files = WorkFolder::TakeAway(Path("$2"));
    EXPECT_TRUE(WorldHelper::GetSavedWorldsFromFS(Game).empty());
    // The world leaves the list by being moved as a whole, before any of its files is deleted. The
    // files go later, in RemoveLeftovers.
    EXPECT_TRUE(fs::exists(files / "level"));
    WorkFolder::RemoveLeftovers();
    Engine::Settle();
    EXPECT_FALSE(fs::exists(files));
}

}  // namespace Vantor::Cubora
