/*
 * Packs real folders into volumes and unpacks them again, to pin down the format byte by byte and
 * what happens with damaged or hostile input. A volume is a pair of files: a map that starts with
 * a version byte and lists names, sizes and digests, and a pak with the contents one after the
 * other. The fixture keeps pak and target inside source; Files::In skips subfolders, so they don't
 * disturb a comparison.
 */
#include <gmock/gmock.h>
#include <nlohmann/json.hpp>

#include "common/PathHelper.h"
#include "network/sharing/FailedOperationException.h"
#include "network/sharing/PregeneratedWorldsController.h"
#include "network/sharing/packs/PackVolumes.h"
#include "shared/util/Encryption.h"
#include "sharing/Files.h"
#include "support/GameSession.h"

namespace Vantor::Cubora {

using testing::ElementsAre;
using testing::HasSubstr;

class PackTest : public GameSession {
protected:
    void SetUp() override {
        StartProgram();
        source = fs::path(Engine::Folders::Cache()) / "source";
        pak = source / "pak";
        target = source / "target";
        fs::create_directories(pak);
    }
    void TearDown() override { Close(); }

    static PackController<GameData>& Packs() { return Locator().Network()->PregeneratedWorlds()->PackController(); }
    int64_t Pack() {
        return PackVolumes::PackFiles(source, [&](int number) { return pak / ("data" + std::to_string(number)); });
    }
    // What it fails with; empty when it doesn't.
    std::string Unpack(bool caching = true) try {
        // A failure of the expected type becomes text; any other exception passes through and
        // fails the test.
        Packs().Unpack(pak, caching, [&](const std::string&, const std::string& name) { return target / name; });
        return "";
    } catch (const FailedOperationException& failure) {
        return failure.what();
    }

    fs::path source, pak, target;
};

TEST_F(PackTest, FilesFillVolumesInTheirOrderAndAreNeverSplit) {
    struct Case {
        std::vector<size_t> files, volumes;
    };
    // A volume is closed before a file that would bring it to 262144 bytes: 100000 + 100000 +
    // 62143 still share one, a byte more starts a second. A larger file gets a volume of its own.
    // Empty files add no bytes and, when alone, no volume.
    const Case cases[] = {{{100'000, 100'000, 62'143}, {262'143}},
                          {{100'000, 100'000, 62'144}, {200'000, 62'144}},
                          {{5, 1'000'000, 5}, {5, 1'000'000, 5}},
                          {{0, 300'000, 5}, {300'000, 5}},
                          {{0, 0}, {}}};
    for (const auto& [files, volumes] : cases) {
        // Takes pak and target along, as they lie inside source.
        fs::remove_all(source);
        fs::create_directories(pak);
        for (size_t i = 0; i < files.size(); i++)
            Files::Put(source / std::to_string(i), std::string(files[i], char(i)));
        EXPECT_EQ(Pack(), std::accumulate(volumes.begin(), volumes.end(), int64_t(0)));
        ASSERT_EQ(Engine::Folders::List(pak).size(), 2 * volumes.size());
        for (size_t i = 0; i < volumes.size(); i++)
            EXPECT_EQ(fs::file_size(pak / ("data" + std::to_string(i + 1) + ".pak")), volumes[i]);
        EXPECT_EQ(Unpack(), "");
        // Without volumes nothing is unpacked, and listing a target that isn't there would throw.
        EXPECT_TRUE(volumes.empty() || Files::In(target) == Files::In(source));
    }
}

TEST_F(PackTest, TheMapIsLaidOutAsServersKeepIt) {
    Files::Put(source / "ab", "");
    Files::Put(source / "level", "hello");
    for (const char* leftover : {"level.new", "level.bak.error", "level.bak.error1"})
        Files::Put(source / leftover, "x");
    Pack();
    EXPECT_EQ(Files::Get(pak / "data1.map"), "\1" + Files::MapEntry("ab", "") + Files::MapEntry("level", "hello"));
    // The length is given because the text has zero bytes in it: 1 for the name's length, 5 for
    // the name, 4 for the size and the first 2 of the digest make 12.
    EXPECT_TRUE(Files::MapEntry("level", "hello").starts_with(std::string("\5level\5\0\0\0\x2c\xf2", 12)));
    EXPECT_EQ(Files::Get(pak / "data1.pak"), "hello");
}

TEST_F(PackTest, AHostileMapWritesNothing) {
    const std::string sound = Files::MapEntry("a", "hello");
    // The maps with bad names carry a correct size and digest, so nothing but the name can stop
    // them. The text of 18 bytes claims more than the 5 in the volume, and the four bytes of 255
    // check that a huge size isn't taken for a negative or wrapped one.
    const std::pair<std::string, const char*> maps[] = {
        {"\2" + sound, "Unexpected file version 2 (Packer version 1) of file 'data1.map'"},
        {"", "Caught exception"},
        {"\1" + sound.substr(0, sound.size() - 1), "past the end"},
        {"\1" + Files::MapEntry("a", "more than there is"), "past the end"},
        {"\1\1a\xff\xff\xff\xff" + std::string(32, 'x'), "past the end"},
        {"\1" + Files::MapEntry("../a", "hello"), "plain name"},
        {"\1" + Files::MapEntry((source / "a").string(), "hello"), "plain name"},
        {"\1" + Files::MapEntry("", "hello"), "plain name"}};
    Files::Put(pak / "data1.pak", "hello");
    for (const auto& [map, failure] : maps) {
        Files::Put(pak / "data1.map", map);
        EXPECT_THAT(Unpack(), HasSubstr(failure));
        // Not even the target folder may have been made.
        EXPECT_THAT(Engine::Folders::List(source), ElementsAre("pak"));
    }
}

TEST_F(PackTest, AChangedFileIsReportedAndWritten) {
    ExpectErrors(1);
    Files::Put(pak / "data1.map", "\1" + Files::MapEntry("a", "hello"));
    // Same length as the text in the map, so the sizes fit and only the digest tells the change.
    Files::Put(pak / "data1.pak", "jello");
    EXPECT_EQ(Unpack(), "");
    EXPECT_EQ(Files::Get(target / "a"), "jello");
    EXPECT_THAT(errors, ElementsAre(HasSubstr("File a is corrupted!")));
}

TEST_F(PackTest, ThePlayerStopsOnlyWhatHeSees) {
    Files::Put(source / "a", "hello");
    Pack();
    std::vector<bool> stops;
    // Asks to stop from within the unpacking. The call returns true in the first run, without
    // caching; in the run for the cache it is refused and the unpacking goes on.
    Packs().PackFileLoaded.Add([&](int, int, int64_t, int64_t) { stops.push_back(Packs().StopUnpacking()); });
    EXPECT_EQ(Unpack(false), "Unpack aborted");
    EXPECT_EQ(Unpack(true), "");
    EXPECT_THAT(stops, ElementsAre(true, false));
}

TEST_F(PackTest, AWorldsPackHasItsFurnitureItsPictureAndADescription) {
    const fs::path world = PathHelper::WorldPath("", CreateWorld(1));
    const GameData& game = *Locator().GameData();
    EXPECT_FALSE(Packs().Pack(game, false, false).IconDigest);
    Files::Put(world / "pak/stale", "x");
    Files::Put(world / "furniture/chair", "four legs");
    Files::Put(world / "screenshots/icon.jpg", "picture");
    const auto before = Files::In(world);

    Packs().Pack(game, false, false);
    // Files::In leaves out subfolders, so the pak folder written meanwhile doesn't count as a
    // change.
    EXPECT_EQ(Files::In(world), before);
    EXPECT_THAT(Engine::Folders::List(world / "pak"),
                ElementsAre("data1.map", "data1.pak", "dataf1.map", "dataf1.pak", "icon.png", "info.json"));
    // The size covers both volumes: data1.pak and the 9 bytes of the chair. The keys are compared
    // in their order too, as ordered_json keeps it.
    const nlohmann::ordered_json expected = {{"WorldName", game.WorldData.WorldName},
                                             {"Size", fs::file_size(world / "pak/data1.pak") + 9},
                                             {"BlocksCount", 0},
                                             {"PregenId", "3"},
                                             {"IconDigest", Encryption::GetDigestAsString("picture")}};
    EXPECT_EQ(nlohmann::ordered_json::parse(Files::Get(world / "pak/info.json")), expected);
}

}  // namespace Vantor::Cubora
