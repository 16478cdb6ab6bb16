#include "engine/input/Input.h"
#include "sharing/SharingTest.h"

namespace Vantor::Cubora {

class SharedWorlds : public SharingTest {
protected:
    void AwaitPlay() {
        // The game's objects are asked only after it is injected. The second wait lasts until no
        // chunk is missing, so that blocks can be set and read.
        ASSERT_TRUE(Await([] { return Locator().GameInjected(); }));
        Until([] { return MissingChunks() == 0 && World().IsWorldBuilded() && !IsLoading(); });
    }
    void MoveToAnotherDevice() {
        Close();
        // Both paths are asked for while the engine still runs. The folders are removed between
        // its stop and its next start, so the new run begins empty.
        const fs::path data = Data(), cache = Engine::Folders::Cache();
        Engine::Stop();
        fs::remove_all(data);
        fs::remove_all(cache);
        Engine::Options options = Pictures::Folder() ? Pictures::Options(1280, 720) : Engine::Options{};
        options.assets = SOURCE_ASSETS;
        // The same path as before, now without its files; the fixture's server still has what was
        // shared.
        options.data = data;
        Engine::Start(options);
        // Set between the engine's start and SetUp, so that the session finds them from its
        // beginning.
        for (const char* key : {"PerformanceAfterTests", "DeviceTotalPerformance", "TutorialBasicCreativePassed"})
            Engine::Preferences::SetInt(key, 1);
        SetUp();
    }
    static void OpenCatalogue() {
        ASSERT_TRUE(Go({"SingleplayerButton", "WorldsButton"}));
        Screen::Wait(0.3f);
    }
    static void OpenTab(const char* name) {
        ASSERT_TRUE(Go({name}));
        Screen::Wait(0.2f);
    }
    // From the share panel or the preview, until the player has the word again.
    static void AwaitEnd() {
        // Gives the loading time to begin; without it the first look could find nothing loading
        // and end at once.
        Screen::Wait(0.1f);
        ASSERT_TRUE(Await([] { return !IsLoading() || !Locator().MenuInjected(); }));
    }
    static void ExpectNoLeftovers() {
        EXPECT_TRUE(Await([] { return Engine::Folders::List(Data() / "_Work").empty(); }));
        // A name with a leading $ may stay only if it belongs to the first saved world. When no
        // world is saved, at(0) throws, so such a leftover fails the test then too.
        for (const std::string& name : Engine::Folders::List(Data()))
            EXPECT_TRUE(!name.starts_with("$") || name == "$" + std::to_string(SavedWorlds().at(0)->WorldData.WorldId));
    }
};

TEST_F(SharedWorlds, AWorldIsSharedFromTheGameAndPlayedOnAnotherDevice) {
    CreateWorld(1, GameType::Creative, Pictures::Folder() ? WorldType::Endless : WorldType::Flat);
    EnterWorld();
    AwaitPlay();
    // The block set here is the sign by which the world is recognised on the other device.
    const Vector3i mark = Player().CurrentPosWorld() + Vector3i(2, 3, 2);
    World().GetBlockDataPosition(mark, false).SetBlock(BlockData(ItemId::Wooden_Planks), {.Render = true});
    Files::Put(FolderOf(*Locator().GameData()) / "furniture/note.txt", "four legs");
    const std::string author = Player().PlayerId();

    Screen::Escape();
    ASSERT_TRUE(Go({"ShareWorldButton"}));
    Screen::Wait(0.2f);
    Draw("ShareFlight");
    Screen::Wait(0.5f);
    // The slash makes the name invalid. It is refused before an upload begins, so the events
    // checked further down show no trace of this tap.
    ASSERT_TRUE(Screen::Type("WorldNameField", "No/name"));
    ASSERT_TRUE(Go({"ShareButton"}));
    Screen::Wait(0.2f);
    EXPECT_TRUE(Says(UIElement::WorldNameErrorEngine));
    EXPECT_FALSE(Locator().EngineEvents()->Paused());
    ASSERT_TRUE(Screen::Type("WorldNameField", "Honey Hills"));
    Draw("ShareFromGame");
    // The first real try fails at this request; the panel must then let the player try again
    // without opening it anew.
    Api.SpoilAll("/Initialize", Mishap::Error);
    ASSERT_TRUE(Go({"ShareButton"}));
    ASSERT_TRUE(Await([] { return Says(UIElement::UploadingFailed); }));
    EXPECT_FALSE(Locator().EngineEvents()->Paused() || IsLoading());
    Api.Mend();
    ASSERT_TRUE(Go({"ShareButton"}));
    ASSERT_TRUE(Await([] { return Says(UIElement::SharedWorldSuccessMessage); }));
    Screen::Wait(0.5f);
    Draw("Shared");
    EXPECT_EQ(Active(), PanelType::PlayerHUDPanel);
    EXPECT_FALSE(Locator().EngineEvents()->Paused() || IsLoading());
    EXPECT_THAT(Recorded.Events("World_Upload"), ElementsAre(HasSubstr("'Failed'"), HasSubstr("'Completed'")));
    ASSERT_EQ(Api.Worlds.size(), 1u);
    EXPECT_EQ(Api.Worlds[0].Name, "Honey Hills");
    EXPECT_EQ(Api.Worlds[0].ServerIconDigest, Encryption::GetDigestAsString(Api.Folders["101"]["icon.png"]));
    LeaveWorld();

    MoveToAnotherDevice();
    // With nothing saved here, the world played below can come only from the server.
    ASSERT_THAT(SavedWorlds(), IsEmpty());
    OpenCatalogue();
    ASSERT_TRUE(Await([] { return !Screen::Shows("Spinner"); }));
    Draw("Catalogue");
    ASSERT_TRUE(TapFirstBanner());
    Draw("Preview");
    ASSERT_TRUE(Go({"PlayButton"}));
    AwaitPlay();
    // The new device has made its own player id; the author's hasn't come along with the world.
    EXPECT_NE(Player().PlayerId(), author);
    EXPECT_EQ(World().GetBlockData(mark).ItemId(), ItemId::Wooden_Planks);
    const fs::path folder = FolderOf(*Locator().GameData());
    EXPECT_EQ(Files::Get(folder / "furniture/note.txt"), "four legs");
    // The volumes are needed for unpacking alone and may not stay in the world's folder.
    EXPECT_FALSE(fs::exists(folder / "pak"));
    EXPECT_EQ(Api.Count("POST", "/api/Ratesharedworld/101/Download"), 1);
    EXPECT_EQ(Api.Count("GET", "/content/101/icon.png"), 2) << "for list and preview together, and with the pack";

    Screen::Escape();
    ASSERT_TRUE(Go({"QuitButton"}));
    Draw("Review");
    // Confirming the review is what sends the like counted below.
    ASSERT_TRUE(Go({"OkButton"}));
    Until([] { return Locator().MenuInjected() && !IsLoading(); });
    EXPECT_EQ(Api.Count("POST", "/api/Ratesharedworld/101/Like"), 1);

    // It stays playable when the server is gone.
    Api.SpoilAll("/", Mishap::Error);
    // Answers kept from before would hide that the server fails now.
    RestApiClient::Instance().InvalidateCache();
    Screen::Escape();  // the menu came back with the catalogue
    ASSERT_TRUE(Go({"WorldsButton"}));
    Screen::Wait(0.5f);
    Draw("Downloads");
    ASSERT_TRUE(TapFirstBanner());
    ASSERT_TRUE(Go({"PlayButton"}));
    AwaitPlay();
    // The same folder shows that the saved copy is opened and no new one is made.
    EXPECT_EQ(FolderOf(*Locator().GameData()), folder);
}

TEST_F(SharedWorlds, AListWithoutMapsSaysSoAndMayFill) {
    // Opens the list for one category. It is called before and after the map is published, to show
    // that an empty answer isn't kept.
    const auto open = [] {
        auto maps = std::make_shared<WorldsPanelOptions>();
        maps->GameMode = GameMode::Multiplayer;
        maps->SharedWorlds = {.Category = "EggWars", .PageStartIndex = 1, .PageEndIndex = 35};
        UIManager::Instance().Show(PanelType::WorldsBannersPanel, maps);
        Screen::Wait(0.3f);
    };
    open();
    EXPECT_TRUE(Says(UIElement::BlueprintNotFound));
    Draw("NoMaps");
    Screen::Escape();
    Api.Worlds.push_back({{.UniqeId = "7", .Name = "Honey Hills"}});
    open();
    EXPECT_EQ(Banners().size(), 1u);
}

TEST_F(SharedWorlds, TheMenuSharesRenamesAndDeletesASavedWorld) {
    const auto game = SaveWorld("Castle");
    // Renamed and not deleted, so that the same world can be shared with its picture afterwards.
    fs::rename(FolderOf(*game) / "screenshots", FolderOf(*game) / "later");
    OpenCatalogue();
    Draw("EmptyCatalogue");
    EXPECT_TRUE(Says(UIElement::BlueprintNotFound));
    OpenTab("UploadTab");
    Draw("UploadTab");
    ASSERT_TRUE(TapFirstBanner());
    ASSERT_TRUE(Go({"ShareButton"}));
    Draw("ShareWithoutPicture");
    EXPECT_TRUE(Says(UIElement::ShareWorldScreenshotNotFoundNotification));

    fs::rename(FolderOf(*game) / "later", FolderOf(*game) / "screenshots");
    Screen::Escape();
    ASSERT_TRUE(TapFirstBanner());
    ASSERT_TRUE(Screen::Type("WorldNameField", "Keep"));
    ASSERT_TRUE(Go({"ShareButton"}));
    AwaitEnd();
    Screen::Wait(0.5f);
    Draw("ShareFromMenu");
    EXPECT_TRUE(Await([] { return Says(UIElement::SharedWorldSuccessMessage); }));
    EXPECT_EQ(Api.Worlds.at(0).Name, "Keep");
    // The name typed for sharing is taken over by the saved world too, in the form built from name
    // and id.
    EXPECT_EQ(SavedWorlds().at(0)->WorldData.WorldName, PathHelper::GetComplexDirName("Keep", game->WorldData.WorldId));

    ASSERT_TRUE(Go({"DeleteWorldButton", "OkButton"}));
    AwaitEnd();
    EXPECT_EQ(Active(), PanelType::WorldsBannersPanel);
    EXPECT_THAT(Banners(), IsEmpty());
}

TEST_F(SharedWorlds, AnUploadReportsEachFileAndSendsThePictureLast) {
    using enum UploadSharedWorldPhase;
    std::vector<UploadSharedWorldPhase> phases;
    Worlds().Upload(Locator(), SaveWorld("Castle"), false, [&](auto phase, bool success, bool) {
        phases.push_back(phase);
        EXPECT_TRUE(success);
        // The picture may lie on the server only from its own phase on, after the other files. A
        // report comes when its step is done, so in that phase the picture is already there.
        EXPECT_EQ(Api.Folders["101"].contains("icon.png"), phase >= UploadingScreenshot);
    });
    AwaitEnd();
    // Five files of the world and then the picture, each with its own report, stand between the
    // first and the final one.
    EXPECT_THAT(phases, ElementsAre(Initial, UploadingWorld, UploadingWorld, UploadingWorld, UploadingWorld,
                                    UploadingWorld, UploadingScreenshot, Final));
}

TEST_F(SharedWorlds, ThePlayerCancelsAnUploadAndADownload) {
    Publish("Castle");
    SaveWorld("Mine");
    OpenCatalogue();
    ASSERT_TRUE(TapFirstBanner());
    // Both stalls are set up before the first tap, so each transfer is certain to be still running
    // when the player cancels it.
    Api.SpoilAll("data2.pak", Mishap::Stall);
    Api.SpoilAll("upload.cgi", Mishap::Stall);
    ASSERT_TRUE(Go({"PlayButton"}));
    int aborted = 0;
    Worlds().DownloadController().DownloadAborted.Add([&](const auto&) { aborted++; });
    while (!Api.Count("GET", "*/data2.pak")) Engine::Step(0);
    Draw("Downloading");
    ASSERT_TRUE(Go({"CancelButton"}));
    ASSERT_TRUE(Await([&] { return aborted == 1; }));
    EXPECT_FALSE(IsLoading() || Says(UIElement::NotConnectedMessage));
    ExpectNoLeftovers();

    Screen::Escape();
    OpenTab("UploadTab");
    ASSERT_TRUE(TapFirstBanner());
    ASSERT_TRUE(Go({"ShareButton"}));
    ASSERT_TRUE(Await([] { return Screen::Shows("CancelButton"); }));
    Draw("Uploading");
    ASSERT_TRUE(Go({"CancelButton"}));
    // With the server sound again, an upload that was merely held up would now finish; the second
    // of waiting gives it the chance to show.
    Api.Mend();
    Screen::Wait(1);
    EXPECT_FALSE(IsLoading() || Says(UIElement::UploadingFailed));
    EXPECT_THAT(Recorded.Reports("Shared world : Sharing"), ElementsAre("Shared world : Sharing canceled by user"));
    EXPECT_EQ(Api.Worlds.size(), 1u);
}

TEST_F(SharedWorlds, ADownloadThatTheEndOfTheProgramCutsOffLeavesNothing) {
    Publish("Castle");
    OpenCatalogue();
    ASSERT_TRUE(TapFirstBanner());
    Api.SpoilAll("data2.pak", Mishap::Stall);
    ASSERT_TRUE(Go({"PlayButton"}));
    while (!Api.Count("GET", "*/data2.pak")) Engine::Step(0);
    // Ends the program while the second volume is still on its way.
    Close();
    // Stands for a run that was killed and couldn't clean up, which the next start has to make
    // good.
    Files::Put(Data() / "_Work/killed/entry/level", "half");
    StartAgain();
    EXPECT_THAT(SavedWorlds(), IsEmpty());
    ExpectNoLeftovers();
}

TEST_F(SharedWorlds, TheListGrowsPageByPageAndIsSearched) {
    Publish("Castle");
    // Together with the original this makes 40 worlds, five more than the first page of 35.
    for (int i = 2; i <= 40; i++) {
        SharedWorldInfo& copy = Api.Worlds.emplace_back(SharedWorldInfo(Api.Worlds[0]));
        copy.UniqeId = std::to_string(i);
        copy.Name = "Castle " + copy.UniqeId;
        copy.Downloads = 1234 * i;
        copy.Likes = 17 * i;
    }
    OpenCatalogue();
    auto grid = Engine::Scenes::FindFirst<InfiniteGridAdapter>();
    EXPECT_EQ(grid->Count(), 35);
    Draw("FullCatalogue");
    // 0 is the lower end of the list; reaching it loads the next page.
    grid->GetComponent<Engine::ScrollView>()->SetVerticalPosition(0);
    Screen::Wait(0.3f);
    EXPECT_EQ(grid->Count(), 40);

    OpenTab("SearchTab");
    // The search ignores case, and of the 40 names only Castle 17 contains this text.
    ASSERT_TRUE(Screen::Type("SearchField", "castle 17"));
    Screen::PressKey(Engine::Key::Return);
    Screen::Wait(0.3f);
    Draw("Search");
    EXPECT_EQ(grid->Count(), 1);
}

// --- Bad servers

TEST_F(SharedWorlds, NoStrangerMakesAWorldThatIsNeverSaved) {
    const auto game = SaveWorld("Castle");
    // The flag is written to disk, so that the uploaded world carries it; the one played after the
    // download must not have it.
    game->WorldData.SharedInfo.IsBenchmark = true;
    Locator().SaveManager()->SerializeWorld(*game);
    Worlds().Upload(Locator(), game, false, [](auto...) {});
    AwaitEnd();
    OpenCatalogue();
    ASSERT_TRUE(TapFirstBanner() && Go({"PlayButton"}));
    ASSERT_TRUE(Await([] { return Locator().GameInjected(); }));
    EXPECT_FALSE(Locator().GameData()->WorldData.SharedInfo.IsBenchmark);
}

class SharedWorldsMishaps : public SharedWorlds, public testing::WithParamInterface<Mishap> {};
// Runs each test of this fixture once for each mishap and names the run after it.
INSTANTIATE_TEST_SUITE_P(, SharedWorldsMishaps, testing::ValuesIn(EveryMishap),
                         [](const auto& test) { return MishapName(test.param); });

TEST_P(SharedWorldsMishaps, AnUploadEndsWithAMessageAndTheWorldUntouched) {
    const auto game = SaveWorld("Castle");
    const auto before = Files::In(FolderOf(*game));
    OpenCatalogue();
    OpenTab("UploadTab");
    ASSERT_TRUE(TapFirstBanner());
    constexpr size_t Requests = 8;  // announcement, six files, final message
    // One request is spoiled per try, the nth, while those before it succeed: with n = 3 the
    // announcement and the first file pass and the second file fails.
    for (size_t n = 1; n <= Requests; n++) {
        SCOPED_TRACE(n);
        Api.Spoil(n, GetParam());
        ASSERT_TRUE(Go({"ShareButton"}));
        AwaitEnd();
        // Of the last answer only the status counts.
        EXPECT_TRUE(Says(UIElement::UploadingFailed) || (n == Requests && Api.Worlds.size() == 1));
        // A world may be listed only through the final message, so an earlier failure must leave
        // the server's list empty.
        EXPECT_TRUE(n == Requests || Api.Worlds.empty());
        // The old message has to vanish first, or the next round would take it for its own.
        ASSERT_TRUE(Await([] { return !Says(UIElement::UploadingFailed); }));
    }
    EXPECT_EQ(Files::In(FolderOf(*game)), before);
    ForgiveLoggedFailures();
}

TEST_P(SharedWorldsMishaps, ADownloadEndsWithAMessageAndNothingLeft) {
    Publish("Castle");
    SaveWorld("Mine");
    ASSERT_TRUE(Go({"SingleplayerButton"}));
    Api.SpoilAll("/api/SharedWorlds", GetParam());
    ASSERT_TRUE(Go({"WorldsButton"}));
    ASSERT_TRUE(Await([] { return Says(UIElement::NotConnectedMessage); }));
    EXPECT_FALSE(UIManager::Instance().IsOpen(PanelType::SpinnerPanel));

    Api.Mend();
    // A picture that can't be loaded must neither keep the preview from opening nor leave its
    // spinner turning.
    Api.SpoilAll("icon.png", GetParam());
    OpenTab("NewTab");
    ASSERT_TRUE(TapFirstBanner());
    ASSERT_TRUE(Await([] { return !Screen::Shows("Spinner"); }));
    Api.Mend();

    // Each round spoils another part of the same download: the listing, one of the maps or the
    // second volume. The preview stays open throughout, so one button serves for all the tries.
    for (const char* part : {"/content/101", "data1.map", "data2.map", "data2.pak"}) {
        SCOPED_TRACE(part);
        if (std::string(part) == "data2.pak" && GetParam() == Mishap::Huge) continue;  // a changed file is only logged
        ASSERT_TRUE(Await([] { return !Says(UIElement::NotConnectedMessage); }));
        Api.SpoilAll(part, GetParam());
        ASSERT_TRUE(Go({"PlayButton"}));
        AwaitEnd();
        ASSERT_TRUE(Says(UIElement::NotConnectedMessage));
        ExpectNoLeftovers();
        Api.Mend();
    }
    ForgiveLoggedFailures();
    // After all the failures the same panel must still be able to start the world.
    ASSERT_TRUE(Go({"PlayButton"}));
    EXPECT_TRUE(Await([] { return Locator().GameInjected(); }));
}

TEST_F(SharedWorlds, AHostileEntryCostsNothingOnTheDevice) {
    using enum Catalogue::DownloadResult;
    Publish("Castle");
    const auto mine = SaveWorld("Mine");
    const auto before = Files::In(FolderOf(*mine));
    // Climbs three folders up and then down into the saved world's own level file, which a
    // careless unpacking would overwrite.
    const std::string escape = "../../../" + FolderOf(*mine).filename().string() + "/level";
    // A file on the device that looks like a listing with one link, to itself; an entry with a
    // file address must not get it read.
    Files::Put(Data() / "secret/index", "<a href=\"index\">");

    // A reference to the server's own folder, so a trick that changes it changes what is served.
    StandInContent::Folder& files = Api.Folders["101"];
    const StandInContent::Folder sound = files;
    // These are the controller's live limits and not a copy, hence the saving and restoring in the
    // loop.
    ContentTransfer::Limits& limits = Worlds().DownloadController().Limits;
    SharedWorldInfo info;
    // The tricks touch the entry, the files served or the limits. With limits of 1000 bytes or 2
    // files the sound world itself becomes too large, and a listing time of -1 second is over
    // before it begins.
    const std::function<void()> tricks[] = {
        [&] { info.Url = ""; },
        [&] { info.Url = "file://" + (Data() / "secret/index").string(); },
        [&] { files.clear(); },
        [&] { files["x/../" + escape] = "gone"; },
        [&] {
            // The digest fits the content, so nothing but the path can be what is refused.
            files = {{"data1.map", "\1" + Files::MapEntry(escape, "gone")}, {"data1.pak", "gone"}};
        },
        [&] {
            // Here name, size and digest are all in order; the failure has to come from reading
            // the content as a world.
            files = {{"data1.map", "\1" + Files::MapEntry("level", "junk")}, {"data1.pak", "junk"}};
        },
        [&] {
            files = {{"info.json", "{}"}};
        },
        [&] { files.erase("data1.pak"); },
        [&] { limits.FileBytes = 1000; },
        [&] { limits.Files = 2; },
        [&] { limits.EntryBytes = 1000; },
        [&] { limits.ListingSeconds = -1; },
        [&] { info.Size = INT64_MAX; }};
    for (const ContentTransfer::Limits usual = limits; const auto& trick : tricks) {
        SCOPED_TRACE(&trick - tricks);
        // Everything is put back first; otherwise a trick could fail by what an earlier one left.
        files = sound, limits = usual, info = Api.Worlds[0];
        trick();
        auto result = None;
        // Into the folder of a world that is there: even that one stays.
        Worlds().Download(
            Locator(), mine, info, [&](auto ended, auto) { result = ended; }, false, DownloadPriority::None);
        ASSERT_TRUE(Await([&] { return result != None; }));
        // A claimed size beyond the free space has an ending of its own; the other tricks end as
        // Failed.
        EXPECT_EQ(result, info.Size == INT64_MAX ? FailedNotEnoughFreeSpace : Failed);
        EXPECT_EQ(Files::In(FolderOf(*mine)), before);
        ExpectNoLeftovers();
    }
    ForgiveLoggedFailures();
}

}  // namespace Vantor::Cubora
