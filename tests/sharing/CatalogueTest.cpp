/*
 * Checks the lists of shared worlds and blueprints, the download queue, the reading of file
 * listings and the record of building progress. The list tests feed hand-made pages through ToData
 * and compare the names that come out, which shows filtering, order and search together. The
 * progress tests go through stored preferences, where categories are keyed in lower case.
 */
#include <gmock/gmock.h>

#include "blueprints/Blueprint.h"
#include "engine/platform/Preferences.h"
#include "frame/records/GameData.h"
#include "network/sharing/BlueprintsProgressController.h"
#include "network/sharing/PregeneratedBlueprintsController.h"
#include "network/sharing/PregeneratedWorldsController.h"
#include "support/GameTest.h"

namespace Vantor::Cubora {

using testing::ElementsAre;

TEST(WorldLists, AreOrderedByIndexAndSearchedByNameOrId) {
    auto listed = [](const SortingData& sorting, bool multiplayer = false) {
        std::vector<SharedWorldInfo> page;
        for (const char* name : {"Cabin", "LAB", "Tower", "Öde"})
            page.push_back(
                {{.UniqeId = "id" + std::to_string(page.size()), .Name = name, .Index = -int(page.size() / 2)}});
        page.push_back({{.Name = "No id at all"}});
        // An entry without an id, or with a path for one, is left out of the results below.
        page.push_back({{.UniqeId = "/../1", .Name = "A path"}});
        return PregeneratedWorldsController::ToData(page, multiplayer, sorting);
    };
    auto found = [&](const char* search) {
        std::vector<std::string> names;
        for (const auto& world : listed({"Search", search})) names.push_back(world->WorldData.WorldName);
        return names;
    };
    // The lowest index comes first, and entries with the same index keep their order from the
    // page.
    EXPECT_THAT(found(""), ElementsAre("Tower", "Öde", "Cabin", "LAB"));
    EXPECT_THAT(found("ab"), ElementsAre("Cabin", "LAB"));
    // Case is ignored beyond ASCII too, as the capital Ö matches.
    EXPECT_THAT(found("öd"), ElementsAre("Öde"));
    EXPECT_THAT(found("ID2"), ElementsAre("Tower"));

    EXPECT_EQ(listed({"eggwars"}, true)[0]->WorldData.MultiplayerType, MultiplayerType::EggWars);
    // A sort type that names no game falls back to Spectator in a multiplayer list. In the other
    // lists the game type stays None, though the sharing type is still set.
    EXPECT_EQ(listed({"EditorsChoice"}, true)[0]->WorldData.MultiplayerType, MultiplayerType::Spectator);
    EXPECT_EQ(listed({"eggwars"})[0]->WorldData.MultiplayerType, MultiplayerType::None);
    EXPECT_EQ(listed({"eggwars"})[0]->WorldData.SharedInfo.SharingType, SharedWorldSortType::EggWars);
    EXPECT_THROW(listed({"Castles"}), std::invalid_argument);
}

TEST(BlueprintLists, AreOrderedAsAskedAndSearchedByName) {
    auto listed = [](const SortingData& sorting) {
        const std::vector<SharedBlueprintInfo> page = {{{.UniqeId = "7", .Name = "Mill", .Downloads = 5}, "", "2"},
                                                       {{.UniqeId = "8", .Name = "Hut", .Downloads = 9}, "", "10"},
                                                       {{.UniqeId = "9", .Name = "Hill", .Downloads = 1}, "", "1"},
                                                       {{.UniqeId = "9$/../1", .Name = "A path"}},
                                                       {{.UniqeId = "nine", .Name = "No number"}}};
        std::vector<std::string> names;
        for (const auto& one : PregeneratedBlueprintsController::ToData(page, sorting)) names.push_back(one->Name());
        return names;
    };
    // The two entries whose ids are not plain numbers are dropped. The order is not that of 1, 2,
    // 10 as numbers, which would put Mill before Hut.
    EXPECT_THAT(listed({}), ElementsAre("Hill", "Hut", "Mill"));
    EXPECT_THAT(listed({.OrderBy = OrderByType::Downloads | OrderByType::Descending}),
                ElementsAre("Hut", "Mill", "Hill"));
    EXPECT_THAT(listed({.SearchString = "ILL"}), ElementsAre("Hill", "Mill"));
    // 8 is the id of Hut, but unlike worlds, blueprints are not searched by id.
    EXPECT_THAT(listed({.SearchString = "8"}), ElementsAre());
}

TEST(DownloadQueues, ServeByPriorityAndHoldAnEntryOnceInTheBackground) {
    using enum DownloadPriority;
    using Asked = std::vector<std::pair<const char*, DownloadPriority>>;
    // Player requests go first, then InfoViewer, then Caching, and equal ones in the order asked.
    // In the second case b moves up from Caching and is served once. In the fourth, three requests
    // give two downloads: both Player requests count, and the waiting Caching one is dropped. In
    // the last, a Player request does not stand in for a background one.
    const std::pair<Asked, const char*> cases[] = {
        {{{"a", Caching}, {"b", InfoViewer}, {"c", Player}, {"d", Player}}, "cdba"},
        {{{"a", Caching}, {"b", Caching}, {"b", InfoViewer}}, "ba"},
        {{{"a", InfoViewer}, {"a", Caching}, {"a", InfoViewer}}, "a"},
        {{{"a", Caching}, {"a", Player}, {"a", Player}}, "aa"},
        {{{"a", Player}, {"a", InfoViewer}}, "aa"}};
    for (const auto& [asked, served] : cases) {
        DownloadQueue queue;
        for (const auto& [id, priority] : asked) queue.Add({id}, priority);
        std::string order;
        while (!queue.IsEmpty()) order += queue.TakeNext().Id;
        EXPECT_EQ(order, served);
    }
}

TEST(Listings, NameEachFileOnce) {
    // Sorting links and the parent folder are no files, and a repeated name counts once. The link
    // without a closing quote swallows text up to the next quote, yet data1.pak after it is still
    // found; the last link has no end and yields nothing.
    EXPECT_THAT(ContentTransfer::FindFileNames(R"(<a href="?C=N">Name</a><a href="../">up</a><a href="data1.map">
        <a href="data1.map">again</a><a href="broken
        <a href="data1.pak">x</a><a href=")"),
                ElementsAre("data1.map", "data1.pak"));
}

using ProgressTest = GameTest;

TEST_F(ProgressTest, GoesByTextsAndNeverBack) {
    BlueprintsProgressController progress;
    EXPECT_FALSE(progress.CheckProgress("03", "Houses"));
    // Numbers and categories are paired by position: houses gets 05 and towers gets 9.
    progress.UpdateProgress("05 9", "houses towers");
    // Has no effect, since progress is compared as text and "12" sorts before "9".
    progress.UpdateProgress("12", "Towers");
    EXPECT_TRUE(progress.CheckProgress("03", "Houses"));
    EXPECT_FALSE(progress.CheckProgress("07", "Houses"));
    // One category that has got far enough suffices: 07 is beyond the 05 of houses, but 8 is
    // within the 9 of towers.
    EXPECT_TRUE(progress.CheckProgress("07 8", "Houses Towers Ships"));
    EXPECT_EQ(Engine::Preferences::GetText("SharedBlueprints.Progress.towers"), "9");
    EXPECT_TRUE(progress.CheckProgress(ClientSharedBlueprintInfo()));
}

TEST_F(ProgressTest, NotesAFinishedBuildUnlessItWasCounted) {
    using namespace Engine::Preferences;
    BlueprintsProgressController progress;
    progress.TryObligateToUpdateProgress("3", "A b", true);
    EXPECT_EQ(GetInt("SharedBlueprints.Obligated.a") + GetInt("SharedBlueprints.ObligatedId.a"), 2);
    // One number came with two categories, and only the first gets a note.
    EXPECT_FALSE(Has("SharedBlueprints.Obligated.b"));
    // Marks number 4 in category a as already counted, so the call below must leave the noted 3 in
    // place.
    SetInt("SharedBlueprints.ObligatedOnce.a:4", 1);
    progress.TryObligateToUpdateProgress("4", "A", false);
    EXPECT_EQ(GetText("SharedBlueprints.ProgressIdToObligate.a"), "3");
}

}  // namespace Vantor::Cubora
