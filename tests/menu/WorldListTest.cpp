/*
 * Checks how saved worlds are listed, searched, opened, copied and measured. The tests mostly
 * write worlds to disk first, then walk the menu by the names of its buttons, or open a catalogue
 * panel directly, and compare the names on the banners, where "+" stands for the banner that makes
 * a new world. Worlds are saved before the walk, so the list finds them when it opens. Tests that
 * spoil a world's files must end with ForgiveErrors, since the errors gathered on the way would
 * otherwise count against them.
 */
#include <gmock/gmock.h>

#include <fstream>

#include "common/bundles/AssetBundleManager.h"
#include "frame/texts/Localized.h"
#include "menu/MenuTest.h"
#include "ui/menu/worlds/InfiniteGridAdapter.h"
#include "ui/menu/worlds/WorldPreviewPanel.h"
#include "world/persistence/WorldsSizeCalc.h"

namespace Vantor::Cubora {

using testing::ElementsAre;

class WorldListTest : public MenuTest {
protected:
    // The times are small made-up numbers, as only their order counts: a world played at 20 is
    // listed before one played at 10.
    static WorldData SavePlayed(const std::string& name, int64_t when, GameType type = GameType::Survival) {
        return SaveWorld(name, type, [=](WorldData& world) { world.LastTimePlayed = when; });
    }
    // Each of these worlds gets the same time, so their order in a grid comes from the calls that
    // put them there and not from sorting.
    static std::shared_ptr<GameData> SaveShown(const std::string& name) {
        auto world = std::make_shared<GameData>();
        world->WorldData = SavePlayed(name, 1);
        return world;
    }
    // The id is the same for each download and is also the one PreviewFromCatalogue asks for,
    // which makes the saved world a local copy of the catalogue's world.
    static WorldData SaveDownloaded(const std::string& name, MultiplayerType type = MultiplayerType::None) {
        return SaveWorld(name, GameType::Creative, [=](WorldData& world) {
            world.SharedInfo.UniqeId = "77";
            world.SharedInfo.IsDownloaded = true;
            world.MultiplayerType = type;
        });
    }
    // Both files are overwritten, so that neither can stand in for the other. Opening them this
    // way empties them first, so each holds just two bytes afterwards. Tests compare that size to
    // see that nobody has rewritten or removed the world.
    static void Damage(const WorldData& world) {
        for (const char* copy : {"level", "level_buff"}) std::ofstream(FolderOf(world) / copy) << "no";
    }
    static void ShowCatalogue() {
        auto options = std::make_shared<WorldsPanelOptions>();
        options->SharedWorlds.Category = "EditorsChoice";
        UIManager::Instance().Show(PanelType::WorldsBannersPanel, options);
        Screen::Wait(0.2f);
    }
    // The version decides where the world comes from: with 0 the saved copy is recent enough and
    // no server is needed, with 1 it is outdated and has to be downloaded. SaveDownloaded leaves
    // the version of its copy untouched.
    static void PreviewFromCatalogue(int serverVersion) {
        auto preview = std::make_shared<WorldPreviewPanelOptions>();
        preview->Category = SharedWorldSortType::EditorsChoice;
        preview->GameData = std::make_shared<GameData>();
        preview->GameData->WorldData.WorldName = "Castle";
        preview->GameData->WorldData.SharedInfo.UniqeId = "77";
        preview->GameData->WorldData.SharedInfo.ServerVersion = serverVersion;
        UIManager::Instance().Show(PanelType::WorldPreviewPanel, preview);
        Screen::Wait(0.1f);
    }
    // Those that the test announced, however often the damaged world was tried.
    void ForgiveErrors() {
        // Closing comes before counting, so that errors raised on the way out are included.
        Close();
        // This takes whatever number came in and would accept none at all, which is why the next
        // line asks for at least one.
        ExpectErrors(errors.size());
        EXPECT_FALSE(errors.empty());
    }
};

TEST_F(WorldListTest, TheMenuReadsTheCreaturesBeforeTheFirstWorldWaitsForThem) {
    Until([] {
        return AssetBundleManager::Instance().GetAssetFromBundle<Engine::SceneObject>(
                   AssetBundleType::Entities, "Entities/Creebez/SkarnCreebez", false) != nullptr;
    });
    // Entering a world would bring the creatures in too, so this makes sure that the menu is still
    // what is running.
    EXPECT_TRUE(Locator().MenuInjected());
}

TEST_F(WorldListTest, WithoutAWorldOfTheKindOneIsMadeAtOnceAndOnlyOne) {
    // A Creative world must not count as one to choose from when Survival is asked for.
    SavePlayed("Other", 1, GameType::Creative);
    ASSERT_TRUE(Go({"SingleplayerButton"}));
    auto survival = Engine::Scenes::Find("SurvivalButton")->GetComponent<Engine::Button>();
    // The event is raised twice in a row, with no frame between in which the button could be
    // hidden or locked. The second must not make another world: the two saved at the end are
    // "Other" and one new one.
    survival->clicked.Raise();
    survival->clicked.Raise();
    AwaitGame();
    EXPECT_EQ(Locator().GameData()->WorldData.GameType, GameType::Survival);
    EXPECT_EQ(SavedWorlds().size(), 2u);
}

TEST_F(WorldListTest, ListsOwnWorldsOfTheKindNewestFirstAndSearchesThem) {
    SavePlayed("Old Mill", 10);
    SavePlayed("Ödland", 20);
    SavePlayed("Palace", 30, GameType::Creative);
    ASSERT_TRUE(Go({"SingleplayerButton", "SurvivalButton"}));
    // "Palace" is the newest but is Creative, so it is missing here, and the search below must not
    // find it either.
    EXPECT_THAT(ListedNames(), ElementsAre("Ödland", "Old Mill", "+"));

    auto search = [](const std::string& text) {
        EXPECT_TRUE(Screen::Type("SearchField", text));
        return ListedNames();
    };
    EXPECT_THAT(search("öd"), ElementsAre("Ödland", "+"));
    EXPECT_THAT(search("o"), ElementsAre("Ödland", "Old Mill", "+")) << "accents don't count";
    EXPECT_THAT(search("palace"), ElementsAre("+"));
    // A search without a match is an ordinary result and not worth a message.
    EXPECT_FALSE(UIManager::Instance().IsOpen(PanelType::PopUpNotificationPanel));
    // The words are looked for one by one, so their order doesn't matter.
    EXPECT_THAT(search("mill old"), ElementsAre("Old Mill", "+"));
    ASSERT_TRUE(Screen::Tap("EraseButton"));
    EXPECT_EQ(ListedNames().size(), 3u);
}

TEST_F(WorldListTest, AButtonStandsInForTheNewWorldsBannerWhileThatIsOutOfSight) {
    for (int i = 0; i < 30; i++) SavePlayed("World " + std::to_string(i), i + 1);
    ASSERT_TRUE(Go({"SingleplayerButton", "SurvivalButton"}));
    // Thirty worlds and the "+" make 31 entries, but banners exist only for the part in sight. The
    // "+" comes last and so has none yet, which is when the button has to stand in for it.
    EXPECT_LE(ListedNames().size(), 6u);
    EXPECT_TRUE(Screen::Shows("CreateNewWorldButton"));
    // Zero is the lower end of the list, where the "+" comes into sight.
    Engine::Scenes::FindFirst<InfiniteGridAdapter>()->List().SetVerticalPosition(0);
    Screen::Wait(0.1f);
    EXPECT_EQ(ListedNames().back(), "+");
    EXPECT_FALSE(Screen::Shows("CreateNewWorldButton"));
}

TEST_F(WorldListTest, ItsGridChangesInTheMiddle) {
    const DataCache::Worlds worlds{SaveShown("A"), SaveShown("B"), SaveShown("C")};
    ASSERT_TRUE(Go({"SingleplayerButton", "SurvivalButton"}));
    auto& grid = *Engine::Scenes::FindFirst<InfiniteGridAdapter>();
    // The menu has already listed these worlds with a "+" after them. SetItems replaces all of
    // that, so the names below come from the grid calls alone: A and C, then B put in at index 1,
    // then the first two taken out again.
    grid.SetItems({worlds[0], worlds[2]});
    grid.AddItemsAt(1, {worlds[1]});
    Screen::Wait(0.1f);
    EXPECT_THAT(ListedNames(), ElementsAre("A", "B", "C"));
    grid.RemoveItemsFrom(0, 2);
    Screen::Wait(0.1f);
    EXPECT_THAT(ListedNames(), ElementsAre("C"));
}

TEST_F(WorldListTest, ADamagedWorldIsToldOfStaysOnTheDiskAndLeavesTheOthersPlayable) {
    // The damaged world is the newer one and would stand first. Banner(0) is "Sound" only because
    // the other was left out.
    const WorldData sound = SavePlayed("Sound", 1), damaged = SavePlayed("Damaged", 2);
    Damage(damaged);
    ASSERT_TRUE(Go({"SingleplayerButton"}));
    EXPECT_TRUE(UIManager::Instance().IsOpen(PanelType::PopUpNotificationPanel));
    ASSERT_TRUE(Go({"SurvivalButton"}));
    EXPECT_THAT(ListedNames(), ElementsAre("Sound", "+"));
    ASSERT_TRUE(Screen::Tap(*Banner(0)));
    ASSERT_TRUE(Screen::Tap("PlayButton"));
    AwaitGame();
    EXPECT_EQ(Locator().GameData()->WorldData.WorldId, sound.WorldId);
    // Still the two bytes that Damage wrote: the broken world was neither deleted nor replaced by
    // a fresh one.
    EXPECT_EQ(std::filesystem::file_size(FolderOf(damaged) / "level"), 2u);
    ForgiveErrors();
}

TEST_F(WorldListTest, AWorldThatBreaksAfterItWasListedKeepsThePlayerInTheMenu) {
    const WorldData world = SavePlayed("Brittle", 1);
    ASSERT_TRUE(Go({"SingleplayerButton", "SurvivalButton"}));
    // The list is already on screen, so the damage can only be noticed when the world is opened to
    // be played.
    Damage(world);
    ASSERT_TRUE(Screen::Tap(*Banner(0)));
    ASSERT_TRUE(Screen::Tap("PlayButton"));
    EXPECT_EQ(Screen::TextOf("Window/Message"), Localized(UIElement::WorldUnreadable));
    ASSERT_TRUE(Screen::Tap("OkButton"));
    EXPECT_EQ(Active(), PanelType::WorldsBannersPanel);
    EXPECT_EQ(std::filesystem::file_size(FolderOf(world) / "level"), 2u);
    ForgiveErrors();
}

TEST_F(WorldListTest, WithoutAServerTheCatalogueSaysSoAndShowsTheDownloads) {
    SavePlayed("Own", 1);
    SaveDownloaded("Castle");
    ShowCatalogue();
    EXPECT_FALSE(UIManager::Instance().IsOpen(PanelType::SpinnerPanel));
    EXPECT_TRUE(UIManager::Instance().IsOpen(PanelType::PopUpNotificationPanel));
    // The world that isn't a download is left out, and there is no "+" here, since nothing can be
    // made from the catalogue.
    EXPECT_THAT(ListedNames(), ElementsAre("Castle"));
}

TEST_F(WorldListTest, AnUpToDateCopyOfACatalogueWorldIsCopiedInPlaceOfADownload) {
    const WorldData watched = SaveDownloaded("Castle", MultiplayerType::Spectator);
    PreviewFromCatalogue(0);
    ASSERT_TRUE(Screen::Tap("PlayButton"));
    AwaitGame();
    const WorldData& played = Locator().GameData()->WorldData;
    // The spectator's copy isn't played itself. A new world is made from it, with its own id and
    // an ordinary type, and the old one stays, which makes two.
    EXPECT_NE(played.WorldId, watched.WorldId);
    EXPECT_EQ(played.MultiplayerType, MultiplayerType::None);
    EXPECT_EQ(SavedWorlds().size(), 2u);
}

TEST_F(WorldListTest, AFailedDownloadEndsTheWaitAndLeavesNothing) {
    SaveDownloaded("Castle", MultiplayerType::Spectator);
    PreviewFromCatalogue(1);
    ASSERT_TRUE(Screen::Tap("PlayButton"));
    // No game will come of this, so the test waits for the loading screen to go and not for a
    // world.
    AwaitLoadingScreen();
    EXPECT_TRUE(Locator().MenuInjected());
    EXPECT_TRUE(UIManager::Instance().IsOpen(PanelType::PopUpNotificationPanel));
    // The one that is left is the spectator's copy from the start; the failed download added no
    // half-made world.
    EXPECT_EQ(SavedWorlds().size(), 1u);
}

TEST_F(WorldListTest, TheCacheReadsOnlyWhenItIsStaleAndTellsKindsApart) {
    SavePlayed("Survival", 1);
    SavePlayed("Creative", 1, GameType::Creative);
    SaveDownloaded("Downloaded");
    SaveDownloaded("Minigame", MultiplayerType::EggWars);
    DataCache& cache = *Locator().DataCache();
    // The names are joined without a separator, so one world too many, or one listed twice,
    // changes the result. GetPureName takes off the id that a saved name carries.
    auto names = [&](DataCache::WorldKinds kinds) {
        std::string all;
        for (const auto& game : cache.GetGameDatas(kinds)) all += PathHelper::GetPureName(game->WorldData.WorldName);
        return all;
    };
    EXPECT_EQ(names({}), "");
    EXPECT_EQ(names({.survival = true}), "Survival");
    // "Downloaded" is a Creative world too, yet isn't listed here.
    EXPECT_EQ(names({.creative = true}), "Creative");
    // The third flag doesn't add the downloads to the others but asks for them alone. "Minigame"
    // is downloaded as well, but its multiplayer type keeps it out.
    EXPECT_EQ(names({.survival = true, .creative = true, .pregenerated = true}), "Downloaded");

    const DataCache::Worlds first = cache.GetGameDatas();
    // Pointers are compared here, not contents: equal means that the very same objects came back
    // and nothing was read again.
    EXPECT_EQ(cache.GetGameDatas(), first);
    cache.InvalidateAllCache();
    // The old objects are still held by first, so newly read ones can't land at the same addresses
    // and look equal by chance.
    EXPECT_NE(cache.GetGameDatas(), first);
}

TEST_F(WorldListTest, OnlyDownloadedWorldsAreMeasured) {
    const WorldData own = SavePlayed("Own", 1), downloaded = SaveDownloaded("Castle");
    // Measured before the extra file is added, so that the five bytes in the subfolder must show
    // up on top of it.
    const uint64_t record = PathHelper::GetFilesSize(FolderOf(downloaded));
    std::filesystem::create_directory(FolderOf(downloaded) / "more");
    std::ofstream(FolderOf(downloaded) / "more/file") << "12345";
    Locator().WorldsSizeCalc()->RecalculateSizes();
    Engine::Settle();
    EXPECT_EQ(Locator().WorldsSizeCalc()->TryGetSize(downloaded.WorldName), record + 5);
    // A world that isn't measured has no size at all, which is different from a size of zero.
    EXPECT_EQ(Locator().WorldsSizeCalc()->TryGetSize(own.WorldName), std::nullopt);
}

}  // namespace Vantor::Cubora
