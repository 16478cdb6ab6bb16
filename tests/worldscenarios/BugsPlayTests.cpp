/*
 * Replays sequences of steps across settings, saved worlds, sharing and blueprints, and checks the
 * state they end in. Many tests leave a world and come back to it, so a value worth comparing is
 * noted before QuitToTitle. The blueprint tests rely on the server's four entries and on the
 * reward being granted after a finished building.
 */
#include "engine/ui/RectTransform.h"
#include "worldscenarios/BlueprintScenario.h"

namespace Vantor::Cubora {

// The ways to faults that the game must never have.
class BugsPlayTests : public BlueprintScenario {
protected:
    static void ChooseLowestQuality() {
        SetSlider("GraphicsTab", "Quality", 0);
        ASSERT_EQ(Locator().GameSettings()->Performance(), DevicePerformance::ExtraLow);
    }

    // An ASSERT in here leaves only this helper, so callers wrap it in ASSERT_NO_FATAL_FAILURE to
    // stop the test as well.
    static void OpenOwnWorldForSharing() {
        Press({"SingleplayerButton", "WorldsButton", "UploadTab"});
        ASSERT_TRUE(Screen::Tap(BannerNamed(NewWorld().Name)));
        ASSERT_EQ(Active(), PanelType::ShareWorldFromMenuPanel);
    }

    static void ExpectOnlyTheRewardUnlocked() {
        OpenBlueprintsWindow();
        // A lock that opens late would escape a check made at once, hence the long wait. ForSale
        // is left to the caller, because its lock depends on whether the test bought it.
        Screen::Wait(10);
        EXPECT_TRUE(ShowsLock(Locked));
        EXPECT_FALSE(ShowsLock(Reward));
    }

    static bool IsLoading() { return UIManager::Instance().LoadingScreenPanel().IsOpen(); }
};

TEST_F(BugsPlayTests, DifficultySaveTest) {
    for (int difficulty : {0, 2, 3}) {  // all but the one that the game starts with
        // Slide wants a share from 0 to 1, so the difficulties 0, 2 and 3 become 0, 0.67 and 1.
        // The cast keeps the division from being done in integers, which would turn 2 into 0.
        SetSlider("GameTab", "Difficulty", float(difficulty) / 3);
        PlayNew({.IsFlat = true});
        OpenSettings();
        // The slider is looked up inside the world, with the settings still open, so it shows what
        // the world was started with.
        const auto slider = Engine::Scenes::Find("Difficulty/Slider")->GetComponent<Engine::Slider>();
        EXPECT_EQ(slider->Value(), difficulty) << "Slider wasn't changed!";
        CloseSettings();
        QuitToTitle();
    }
}

TEST_F(BugsPlayTests, LowGraphicEnterWorld) {
    ChooseLowestQuality();
    PlayNew({});
    EXPECT_EQ(Active(), PanelType::PlayerHUDPanel);
}

TEST_F(BugsPlayTests, CancelWorldAtLowGraphic) {
    ChooseLowestQuality();
    OrderWorld({});
    AwaitShown("CancelButton", 2);
    ASSERT_TRUE(Screen::Tap("CancelButton"));
    // Both conditions are needed: the menu has to be back and the loading screen has to be closed
    // before the test looks at what is left.
    Within(5, "the menu", [] { return Locator().MenuInjected() && !IsLoading(); });
    Screen::Wait(1);
    EXPECT_FALSE(Locator().GameInjected());
    EXPECT_EQ(SavedWorlds().size(), 1u) << "only the older one";
    BackToTitle();
}

TEST_F(BugsPlayTests, FireworksConsumeTest) {
    PlayNew({.IsFlat = true});
    TakeInHand(ItemId::Rocket, 0, 64);
    QuitToTitle();
    // Editing turns the creative world into a survival one, so below it is opened from the
    // survival list.
    Press({"SingleplayerButton", "CreativeButton", "EditButton", "SurvivalToggle", "Window/CloseButton"});
    BackToTitle();

    PlayListed("SurvivalButton");
    // The full stack has to come through the reload first; otherwise a count of 63 later wouldn't
    // show that one launch used up one rocket.
    ASSERT_EQ(Screen::TextOf("Slots/Slot0/Count"), "64");
    LookAtFloorOf(CellAhead());
    TouchCentre();
    Screen::Wait(1);
    EXPECT_EQ(Screen::TextOf("Slots/Slot0/Count"), "63") << "Wrong count!";
}

TEST_F(BugsPlayTests, ShareWorldButtonInDownloadYourWorldSection) {
    PlayNew({});
    Screen::Wait(5);  // the world's picture is taken
    QuitToTitle();
    ASSERT_NO_FATAL_FAILURE(OpenOwnWorldForSharing());
    // The stalled upload keeps the loading screen open long enough to be seen. Mend then lets it
    // finish, and a single world on the server shows that it was stored once.
    Api.SpoilAll("upload.cgi", Mishap::Stall);  // a slow line
    Press({"ShareButton"});
    Screen::Wait(1);
    EXPECT_TRUE(IsLoading());

    Api.Mend();
    Within(10, "the end of the upload", [] { return !IsLoading(); });
    EXPECT_EQ(Api.Worlds.size(), 1u);
}

TEST_F(BugsPlayTests, OpenWorldButtonInDownloadYourWorldSection) {
    PlayNew({});
    // Noted while the world is open, to prove later that the same world was loaded and not another
    // or a new one.
    const int id = Locator().GameData()->WorldData.WorldId;
    QuitToTitle();
    ASSERT_NO_FATAL_FAILURE(OpenOwnWorldForSharing());
    ASSERT_TRUE(Screen::Tap("LoadWorldButton"));
    EXPECT_TRUE(IsLoading());
    AwaitPlay();
    EXPECT_EQ(Locator().GameData()->WorldData.WorldId, id);
}

TEST_F(BugsPlayTests, RenderSegmentationBar) {
    Press({"SettingsButton", "GraphicsTab"});
    Slide("RenderDistance/Slider", 0);
    const int shortest = Locator().GameSettings()->RenderDistance();
    Slide("RenderDistance/Slider", 1);
    // If both ends gave the same distance, the last check would pass without the tap doing
    // anything.
    ASSERT_GT(Locator().GameSettings()->RenderDistance(), shortest);
    const auto filled = Engine::Scenes::Find("RenderDistance/Slider/Track/Area/Fill");
    ASSERT_TRUE(filled);
    // Measured while the slider is at its high end, so the filled part reaches along the bar. For
    // a bar at x 100, y 40 and height 20 the tap goes to (101, 50), one pixel inside the low end.
    const Engine::Rect bar = filled->GetRectTransform()->ScreenRect();
    ASSERT_GT(bar.width, 0);
    Screen::TapAt({bar.x + 1, bar.y + bar.height / 2});
    EXPECT_EQ(Locator().GameSettings()->RenderDistance(), shortest) << "the low end of the bar can't be reached";
}

TEST_F(BugsPlayTests, BlueprintsWindowReOpen) {
    PlayNew({});
    PlaceBlueprint(Free);
    Press({"FinishAllButton"});
    EndCelebration();
    OpenBlueprintsWindow();
    // The window has to stay the active panel for a while after the celebration, not just open.
    Screen::Wait(8);
    ASSERT_EQ(Active(), PanelType::BlueprintsBannersPanel);
    Press({"BackButton"});
    QuitToTitle();
    PlayNew({.IsFlat = true, .Name = "Another"});
    EXPECT_EQ(Active(), PanelType::PlayerHUDPanel);
}

TEST_F(BugsPlayTests, UnlockBPAfterManualComplete) {
    PlayNew({});
    PlaceBlueprint(Free);
    CompleteByHand();
    EndCelebration();
    ExpectOnlyTheRewardUnlocked();
    // Nothing was paid for here, so the blueprint for sale has to keep its lock.
    EXPECT_TRUE(ShowsLock(ForSale));
}

TEST_F(BugsPlayTests, BlueprintsUnlockThemselves) {
    PlayNew({.IsFlat = true});
    // Placing this one buys it for 70 of the 500 coins, which is why its lock is expected to be
    // gone at the end.
    PlaceBlueprint(ForSale);
    Press({"FinishAllButton"});
    EndCelebration();
    ExpectOnlyTheRewardUnlocked();
    EXPECT_FALSE(ShowsLock(ForSale));
}

}  // namespace Vantor::Cubora
