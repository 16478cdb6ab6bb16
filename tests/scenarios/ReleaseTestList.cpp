/*
 * Plays through new worlds, changes of the game type, blueprints, joining the worlds of others and
 * the timing of interstitials. The tests reach a world through the menu and then check the played
 * world, the open panel or whether an interstitial came. The helpers for interstitials first show
 * that none comes too early and then that one comes when due. They count on being called soon
 * after the world was entered, since the time in it decides the result. The tests that wait for
 * minutes run only in the scheduled job.
 */
#include "blueprints/Blueprint.h"
#include "scenarios/MenuScenario.h"
#include "support/Transfers.h"
#include "world/render/ChunkletGO.h"
#include "world/storage/Chunk.h"
#include "world/storage/Chunklet.h"

namespace Vantor::Cubora {

// The checks before a release: worlds of every kind, and the places where an interstitial is due.
class ReleaseTestList : public MenuScenario {
protected:
    static constexpr float CreativeGap = 180, SurvivalGap = 300;  // seconds between interstitials

    // Around the player, those that have a view which isn't drawn.
    static int HiddenSections() {
        // Looks one chunk further than the player's side. A reach of 3 covers 7 by 7, so 49
        // positions, 16 blocks apart.
        const int reach = Player().SideSize() + 1;
        int count = 0;
        for (int i = -reach; i <= reach; i++) {
            for (int j = -reach; j <= reach; j++) {
                const Chunk* chunk = World().GetChunk(Player().CurrentPosWorld() + Vector3i(16 * i, 0, 16 * j));
                if (!chunk) continue;
                // A section without a view adds nothing, and one whose view is drawn adds nothing
                // either. Only a view with its renderer switched off counts as 1.
                for (const auto& section : chunk->Chunklets())
                    count += section->ChunkletGo() && !section->ChunkletGo()->RendererEnabled();
            }
        }
        return count;
    }

    // The way brings no interstitial at first, and one when the gap is over.
    void ExpectInterstitialAfter(float gap, std::initializer_list<const char*> way) {
        // With a gap of 180, the first try comes after about 10 seconds and the second after about
        // 190. The way has to start and end at the HUD, because it is walked twice and the HUD is
        // awaited at the end.
        Sleep(10);
        Press(way);
        EXPECT_FALSE(WatchInterstitial());
        Sleep(gap);
        Press(way);
        EXPECT_TRUE(WatchInterstitial());
        // The game is halted while an interstitial is open, so it has to be running again
        // afterwards.
        EXPECT_FALSE(Locator().EngineEvents()->Paused());
        AwaitPanel(PanelType::PlayerHUDPanel);
    }

    void ExpectInterstitialOnLeaving(float gap) {
        // One second past the gap. The time alone must not bring an interstitial; only leaving the
        // world does.
        Sleep(gap + 1);
        EXPECT_FALSE(WatchInterstitial());
        Press({"MenuButton", "QuitButton"});
        AwaitMenu();
        EXPECT_TRUE(WatchInterstitial());
        BackToTitle();
    }

    // Up to the confirmed age. The world never arrives: there is no server to play it on.
    void SetOutToJoin() {
        StartOnline();
        PublishWorld("Commons");
        Api->SpoilAll(".pak", Mishap::Stall);
        OpenWorldsOfOthers();
        Insist(Screen::Tap(BannerNamed("Commons")));
        Press({"PlayButton", "OkButton"});
    }

    void PublishWall() {
        // The eight planks fill the size of 4 by 2 by 1 exactly. The two numbers have to change
        // together.
        Blueprint wall(std::vector(8, BlockData(ItemId::Wooden_Planks)), {}, Vector3i(4, 2, 1));
        wall.SetName("Wall");
        wall.LocalId = Guid::NewGuid().ToString();
        // A failure here ends only this helper, not the test that called it. Publishing comes
        // after it, so a wall that couldn't be serialized isn't offered.
        ASSERT_TRUE(wall.Serialize(false).Success);
        Api->Publish(wall, "houses", 0);
    }
};

// --- New worlds

TEST_F(ReleaseTestList, WorldCreationTest_Survival) {
    StartGame();
    PlayNew({.Type = GameType::Survival});
    EXPECT_TRUE(Played().GameType == GameType::Survival && Played().WorldType == WorldType::Endless);
    // No seed is given above, so 42 is the one that PlayNew chooses by default.
    EXPECT_EQ(Played().RandomSeed, 42);
    Press({QuestNotice});
    AwaitPanel(PanelType::QuestJournalPanel);
    Press({"Window/CloseButton"});
    EXPECT_TRUE(Screen::Shows("Stats/Health"));
}

TEST_F(ReleaseTestList, WorldCreationTest_Creative) {
    StartGame();
    // Empty options stand for an endless creative world, as the check below confirms.
    PlayNew({});
    EXPECT_TRUE(Played().GameType == GameType::Creative && Played().WorldType == WorldType::Endless);
    EXPECT_FALSE(Screen::Shows("Stats/Health"));
}

TEST_F(ReleaseTestList, WorldCreationTest_Creative_Flat) {
    StartGame();
    PlayFlat();
    EXPECT_TRUE(Played().GameType == GameType::Creative && Played().WorldType == WorldType::Flat);
}

TEST_F(ReleaseTestList, MiniMapTest) {
    StartGame();
    PlayNew({});
    // The first swipe goes right by 0.125 of the width, the second left by 0.25, so the pair ends
    // as far to the left of the start as it first went to the right.
    Swipe({0.5f, 0.6f}, {0.625f, 0.6f}, 0.5f);
    Sleep(2);
    Swipe({0.625f, 0.6f}, {0.375f, 0.6f}, 0.5f);
    Sleep(2);
    // Some sections may be hidden before the map opens, so the number is compared with an earlier
    // count and not with zero.
    const int before = HiddenSections();
    Press({"MapButton"});
    Sleep(1);
    EXPECT_EQ(Active(), PanelType::MinimapPanel);
    EXPECT_LT(before, HiddenSections());
}

TEST_F(ReleaseTestList, LowGraphEnterWorld) {
    StartGame();
    Press({"SettingsButton", "GraphicsTab"});
    // The quality is lowered before the world is made, so the world is loaded with it from the
    // start.
    SetSlider("Quality/Slider", float(DevicePerformance::ExtraLow));
    Press({"Window/CloseButton"});
    PlayNew({});
    Sleep(5);
    EXPECT_EQ(Settings().Performance(), DevicePerformance::ExtraLow);
    EXPECT_EQ(MissingChunks(), 0);
}

TEST_F(ReleaseTestList, CrashBlueprintsTest_Min16905) {
    StartOnline();
    PlayFlat();
    PublishWall();
    // The list has to show its banner on a second visit in the same world too, and after the loop
    // once more in a new world.
    for (int visit = 0; visit < 2; visit++) {
        Press({"BlueprintButton"});
        AwaitShown("BlueprintBanner(Clone)");
        Press({"BackButton"});
    }
    QuitToTitle();
    PlayNew({.IsFlat = true, .Name = "Second"});
    Press({"BlueprintButton"});
    AwaitShown("BlueprintBanner(Clone)");
}

// --- Another game type

TEST_F(ReleaseTestList, SwapWorldCreativeSurviveTest) {
    StartGame();
    PlayNew({.Name = "Swapped"});
    QuitToTitle();
    Press({"SingleplayerButton", "CreativeButton"});
    Edit("Swapped");
    Press({"SurvivalToggle", "Window/CloseButton"});
    BackToTitle();
    // The world has changed lists by now, so it is looked for under its new type.
    Press({"SingleplayerButton", "SurvivalButton"});
    PlayListed("Swapped");
    // WasCreative keeps the memory of the earlier type after the change.
    EXPECT_TRUE(Played().GameType == GameType::Survival && Played().WasCreative);
    EXPECT_TRUE(Screen::Shows("Stats/Health"));
}

TEST_F(ReleaseTestList, SwapWorldSurviveCreativeTest) {
    StartGame();
    PlayNew({.Type = GameType::Survival, .Name = "Swapped"});
    QuitToTitle();
    Press({"SingleplayerButton", "SurvivalButton"});
    Edit("Swapped");
    ChooseCreative();
    Press({"Window/CloseButton"});
    BackToTitle();
    Press({"SingleplayerButton", "CreativeButton"});
    PlayListed("Swapped");
    // The flag is also set for a world that began in survival, once it has been made creative.
    EXPECT_TRUE(Played().GameType == GameType::Creative && Played().WasCreative);
    EXPECT_FALSE(Screen::Shows("Stats/Health"));
}

// --- Before the first game with others

TEST_F(ReleaseTestList, CheckEditNameforMultiplayer_Test) {
    SetOutToJoin();
    AwaitPanel(PanelType::SkinsPanel);
    Insist(Screen::Type("NickName", "Rambler"));
    Screen::PressKey(Engine::Key::Return);
    // The name travels to the web api in a request, so its arrival is awaited. Continue comes only
    // after that, which proves that Return alone sends the name.
    Within(5, "the name to arrive", [&] { return Api->UserName == "Rambler"; });
    Press({"Continue"});
    AwaitShown("Board/ProgressBar");
}

TEST_F(ReleaseTestList, CheckEditNameOnlyFirstEnter_Test) {
    StartWithWorldToVisit("Commons");
    // The first visit passes the age and the skins. The second one below presses only PlayButton,
    // so it succeeds only if neither is asked for again.
    Visit("Commons", {"PlayButton", "OkButton", "Continue"});
    Press({"MenuButton", "QuitButton", "OkButton", "OkButton"});  // yes, and the world was liked
    AwaitMenu();
    BackToTitle();
    Visit("Commons", {"PlayButton"});
}

// --- Interstitials. These wait for minutes.

TEST_F(ReleaseTestList, Interstitial_Creative_Inventory) {
    if (!IsScheduledJob()) GTEST_SKIP();
    StartOnline();
    PlayFlat();
    ExpectInterstitialAfter(CreativeGap, {"BackpackButton", "Container/CloseButton"});
}

TEST_F(ReleaseTestList, Interstitial_Survival_Inventory) {
    if (!IsScheduledJob()) GTEST_SKIP();
    StartOnline();
    PlayNew({.Type = GameType::Survival});
    // Waits for the creative gap first. With the 10 seconds of the helper, its first try comes at
    // about 190 seconds, where a creative world would get an interstitial and a survival world
    // must not. Another 120 seconds lead to about 310, past the gap of 300.
    Sleep(CreativeGap);
    ExpectInterstitialAfter(SurvivalGap - CreativeGap, {"BackpackButton", "Container/CloseButton"});
}

TEST_F(ReleaseTestList, Interstitial_Blueprints_Window) {
    if (!IsScheduledJob()) GTEST_SKIP();
    StartOnline();
    PlayFlat();
    ExpectInterstitialAfter(CreativeGap, {"BlueprintButton", "BackButton"});
}

TEST_F(ReleaseTestList, InstallBlueprints_Test) {
    if (!IsScheduledJob()) GTEST_SKIP();
    StartOnline();
    PlayFlat();
    PublishWall();
    Press({"BlueprintButton"});
    // The gap runs out while the list of blueprints is open, so an interstitial is due from here
    // on.
    Sleep(CreativeGap + 1);
    Press({"BlueprintBanner(Clone)", "GoButton"});
    // The panel can be active while the loading screen still covers it, so both conditions are
    // awaited.
    ASSERT_TRUE(Transfers::Await([] {
        return Active() == PanelType::PlaceBlueprintPanel && !UIManager::Instance().LoadingScreenPanel().IsOpen();
    }));
    Sleep(1);
    // The interstitial is held back while the player chooses how to place the blueprint, and comes
    // with the choice.
    EXPECT_FALSE(WatchInterstitial());
    Press({"ManualPlaceButton"});
    EXPECT_TRUE(WatchInterstitial());
    AwaitShown("BlueprintsProgressPanel/Card");
}

TEST_F(ReleaseTestList, InterstitialExitCreativeWorld_Test) {
    if (!IsScheduledJob()) GTEST_SKIP();
    StartOnline();
    PlayFlat();
    ExpectInterstitialOnLeaving(CreativeGap);
}

TEST_F(ReleaseTestList, InterstitialExitSurvivalWorld_Test) {
    if (!IsScheduledJob()) GTEST_SKIP();
    StartOnline();
    PlayNew({.Type = GameType::Survival});
    ExpectInterstitialOnLeaving(SurvivalGap);
}

TEST_F(ReleaseTestList, InterstitialDownloadPregeneratedWorld_Test) {
    if (!IsScheduledJob()) GTEST_SKIP();
    StartOnline();
    PublishWorld("Commons");
    Press({"SingleplayerButton", "WorldsButton"});
    PlayListed("Commons");
    EXPECT_FALSE(WatchInterstitial()) << "the first download is spared";
    Press({"MenuButton", "QuitButton", "OkButton"});
    AwaitMenu();

    BackToTitle();
    Press({"SingleplayerButton", "WorldsButton", "MyDownloadsTab"});
    // The downloaded copy is deleted, so that the next start has to download the world again. The
    // empty list below confirms that nothing is left to play from.
    Edit("Commons");
    Press({"DeleteButton", "OkButton"});
    AwaitMenu();
    EXPECT_THAT(SavedWorlds(), testing::IsEmpty());

    Press({"EditorsChoiceTab"});
    Insist(Screen::Tap(BannerNamed("Commons")));
    Press({"PlayButton"});
    // No gap is waited for here: the second download brings the interstitial by itself.
    EXPECT_TRUE(WatchInterstitial());
    ASSERT_TRUE(Transfers::Await([] { return Locator().GameInjected(); }));
    AwaitWorld();
    EXPECT_FALSE(Locator().EngineEvents()->Paused());
}

}  // namespace Vantor::Cubora
