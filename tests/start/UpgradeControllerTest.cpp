/*
 * Checks the clean-up done after an update: which multiplayer world folders are converted, kept or
 * deleted, when the asset bundle cache goes, and how version strings are ordered. The folder tests
 * work on real files under PathHelper's paths. AddWorld makes a folder and appends the matching
 * record to worlds, so the list given to FixMultiplayerWorlds agrees with the disk.
 */
#include "start/UpgradeController.h"

#include <fstream>

#include "common/PathHelper.h"
#include "frame/records/GameData.h"
#include "frame/settings/PrefsManager.h"
#include "support/GameTest.h"
#include "support/TestLocator.h"
#include "world/persistence/SaveManager.h"

using namespace Vantor::Cubora;
namespace fs = std::filesystem;

namespace {

// Notes the world id instead of writing the world, so a test can tell which worlds were saved
// again.
struct Saves : SaveManager {
    using SaveManager::SaveManager;
    std::vector<int> saved;
    void SerializeWorld(GameData& data) override { saved.push_back(data.WorldData.WorldId); }
};

struct UpgradeTest : GameTest {
    TestLocator locator;
    Saves saves{&locator};
    std::vector<std::shared_ptr<GameData>> worlds;

    UpgradeTest() { PathHelper::InitFromMainThread(); }

    // Files are "name" or "name+", the latter written an hour later.
    fs::path AddWorld(int id, const char* sharedId, MultiplayerType type, std::vector<std::string> files) {
        auto data = std::make_shared<GameData>();
        data->WorldData.WorldId = id;
        data->WorldData.MultiplayerType = type;
        data->WorldData.SharedInfo.IsDownloaded = true;
        data->WorldData.SharedInfo.UniqeId = sharedId;
        worlds.push_back(data);
        fs::path folder = PathHelper::WorldPath("", id);
        fs::create_directories(folder);
        for (std::string& file : files) {
            bool later = file.back() == '+';
            if (later) file.pop_back();
            std::ofstream(folder / file) << "x";
            // The hour is added to the file's own write time, so the order holds even when all
            // files are made within one clock tick.
            if (later) fs::last_write_time(folder / file, fs::last_write_time(folder / file) + std::chrono::hours(1));
        }
        return folder;
    }
};

}  // namespace

TEST_F(UpgradeTest, KeepsWhatWasPlayedAndDeletesTheRest) {
    using enum MultiplayerType;
    // The plain .scs is newer than its .mult.scs twin, which marks the world as played. In world 2
    // the later file is a .mult one, so that folder goes.
    auto played = AddWorld(1, "17", Spectator, {"level", "c.0.-16.scs+", "c.0.-16.lcf", "c.0.-16.mult.scs"});
    auto unplayed = AddWorld(2, "18", Spectator, {"level", "c.0.0.lcf", "c.0.0.mult.lcf+"});
    auto shared = AddWorld(3, "1000", Spectator, {"c.0.0.mult.scs"});
    // An id that does not parse as a number must leave the folder alone.
    auto odd = AddWorld(4, "not a number", Spectator, {"c.0.0.mult.scs"});
    auto minigame = AddWorld(5, "5000", EggWars, {"level"});
    // Same type and file as world 5, but with a negative world id and a low shared id, and this
    // folder must stay.
    auto whatever = AddWorld(-1, "1", EggWars, {"level"});

    EXPECT_TRUE(UpgradeController::FixMultiplayerWorlds(worlds, saves));
    EXPECT_EQ(saves.saved, std::vector<int>{1});
    EXPECT_EQ(worlds[0]->WorldData.MultiplayerType, None);
    std::vector<std::string> left;
    for (const auto& entry : fs::directory_iterator(played)) left.push_back(entry.path().filename());
    // directory_iterator promises no order, so the names are sorted before they are compared.
    std::sort(left.begin(), left.end());
    EXPECT_EQ(left, (std::vector<std::string>{"c.0.-16.scs", "level"}));
    EXPECT_FALSE(fs::exists(unplayed));
    EXPECT_TRUE(fs::exists(shared / "c.0.0.mult.scs"));
    EXPECT_TRUE(fs::exists(odd / "c.0.0.mult.scs"));
    EXPECT_FALSE(fs::exists(minigame));
    EXPECT_TRUE(fs::exists(whatever));
}

TEST_F(UpgradeTest, OldCachesGoOnce) {
    // Set once, before the loop, so the second controller finds whatever the first one left behind
    // and must spare the folder made anew.
    PrefsManager::I().PregeneratedWorldsRemoved.Set("5.0.5");
    fs::path cached = PathHelper::GetAssetBundlesCacheSavePath() + "/bundle";
    for (bool first : {true, false}) {
        fs::create_directories(cached);
        UpgradeController controller(&locator);
        Engine::Settle();
        EXPECT_EQ(fs::exists(cached), !first);
    }
}

TEST(UpgradeController, ComparesVersionsNumberByNumber) {
    EXPECT_TRUE(UpgradeController::IsBelow("4.3.0", "5.0.5"));
    // As plain text "4.10.0" would sort before "4.9"; as numbers 10 is above 9.
    EXPECT_TRUE(UpgradeController::IsBelow("4.9", "4.10.0"));
    EXPECT_FALSE(UpgradeController::IsBelow("5.0.5", "5.0.5"));
    // A missing last part counts as zero, so neither version is below the other.
    EXPECT_FALSE(UpgradeController::IsBelow("4.3", "4.3.0"));
    // Words, an empty part and a number too large for 32 bits must still give an answer.
    EXPECT_TRUE(UpgradeController::IsBelow("nonsense..99999999999999", "4.3.0"));
}
