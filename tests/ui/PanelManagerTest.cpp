/*
 * Drives the panel manager in the menu of a freshly started program and checks which panel is
 * active, what taps and Escape reach, and when overlays, notices and the loading screen go away.
 * Helpers in the fixture build the options for the loading screen and the notices, and the tests
 * then let simulated time pass. The waits lie shortly before or after a time limit, so changing a
 * duration in a panel means changing them too. Flying sprites and the banner size are checked at
 * the end.
 */
#include "common/PathHelper.h"
#include "engine/graphics/Graphics.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "frame/texts/Localized.h"
#include "support/GameSession.h"
#include "support/Screen.h"
#include "ui/DialogPanelOptions.h"
#include "ui/LoadingScreenPanel.h"
#include "ui/PopUpNotificationPanelOptions.h"
#include "ui/UIManager.h"
#include "ui/dialogs/DialogPanel.h"
#include "ui/widgets/FlyingSpriteController.h"

namespace Vantor::Cubora {

// The menu, just started.
class Panels : public GameSession {
protected:
    // Starts no world, so the tests begin with GameModePanel as the active panel.
    void SetUp() override { StartProgram(); }
    void TearDown() override { Close(); }

    static UIManager& Manager() { return UIManager::Instance(); }
    static LoadingScreenPanel& Loading() { return Manager().LoadingScreenPanel(); }
    static PanelType Active() { return Manager().ActivePanel()->Type(); }

    // Announces work of the given number of pieces. With removeBlocker the same call also ends an
    // earlier blocker, so there is no moment without work in which the screen could begin to
    // close.
    static void Announce(LoadingScreenType type, int count, const std::string& text, bool removeBlocker = false) {
        Loading().Open({.ScreenState = LoadingScreenState::Show,
                        .ScreenType = type,
                        .Count = count,
                        .Text = text,
                        .RemoveBlocker = removeBlocker});
    }
    // The position identifies the chunk, which is how a repeated report is told from a new one.
    static void ReportChunk(int x) {
        Loading().Open({.ScreenState = LoadingScreenState::Update,
                        .ScreenType = LoadingScreenType::RenderChunk,
                        .WorldPos = Chunk2i(x, 0, 0)});
    }
    // The bar grows by moving the right anchor of its fill, so the anchor is the finished share
    // from 0 to 1.
    static float Progress() {
        return Engine::Scenes::Find("Board/ProgressBar/Area/Fill")->GetRectTransform()->AnchorMax().x;
    }

    static void Notify(const std::string& text, std::function<void()> action = nullptr) {
        auto notice = std::make_shared<PopUpNotificationPanelOptions>();
        notice->Text = text;
        notice->ClickAction = std::move(action);
        Manager().Show(PanelType::PopUpNotificationPanel, notice);
    }
};

TEST_F(Panels, EscapeWalksBackAndThenAsksToQuit) {
    ASSERT_TRUE(Screen::Tap("SingleplayerButton"));
    Manager().Show(PanelType::InfoPanel);
    Screen::Escape();
    EXPECT_EQ(Active(), PanelType::SingleplayerModePanel);
    Screen::Escape();
    EXPECT_EQ(Active(), PanelType::GameModePanel);

    // On the first panel there is nothing to go back to, so Escape asks about quitting.
    Screen::Escape();
    EXPECT_EQ(Screen::TextOf("Window/Message"), "Do you want to quit Ironholm?");
    EXPECT_FALSE(Screen::Tap("SingleplayerButton")) << "it lies beneath the question";
    Screen::Escape();
    EXPECT_EQ(Active(), PanelType::DialogPanel) << "a question wants its answer";
    ASSERT_TRUE(Screen::Tap("Buttons/CancelButton"));
    EXPECT_EQ(Active(), PanelType::GameModePanel);

    Screen::Escape();
    ASSERT_TRUE(Screen::Tap("OkButton"));
    EXPECT_TRUE(Engine::Quitting());
}

TEST_F(Panels, AnOverlayReplacesAnotherAndItsHandlers) {
    int first = 0, second = 0;
    auto question = std::make_shared<TwoButtonPanelOptions>();
    question->OkButtonAction = [&] { first++; };
    auto message = std::make_shared<OneButtonPanelOptions>();
    message->OkButtonAction = [&] { second++; };
    Manager().Show(PanelType::DialogPanel, question);
    // Both share one dialog panel. If the handlers of the question were not removed, the tap below
    // would count for both.
    Manager().Show(PanelType::DialogPanel, message);
    Screen::Wait(0.1f);

    ASSERT_TRUE(Screen::Tap("OkButton"));
    EXPECT_EQ(std::pair(first, second), std::pair(0, 1));
    EXPECT_TRUE(Manager().IsOpen(PanelType::GameModePanel));
    // Neither the button nor a tap in the corner beside the window closes this dialog, so it is
    // still there to receive Escape.
    Screen::TapAt({5, 5});
    EXPECT_EQ(Active(), PanelType::DialogPanel);
    Screen::Escape();
    EXPECT_EQ(second, 2) << "a notice takes the key for its button";
    Manager().RaiseBackClicked(false);
    EXPECT_EQ(Active(), PanelType::GameModePanel);

    // The options are changed and shown again, and now the same tap in the corner closes the
    // dialog.
    message->BackgroundCanClosePanel = true;
    Manager().Show(PanelType::DialogPanel, message);
    Screen::TapAt({5, 5});
    EXPECT_EQ(Active(), PanelType::GameModePanel);
}

TEST_F(Panels, APanelOpenedFromAnOverlayReturnsToWhatLayBeneath) {
    Manager().Show(PanelType::DialogPanel, std::make_shared<OneButtonPanelOptions>());
    Manager().Show(PanelType::InfoPanel);
    // The new panel replaces the overlay and also the panel beneath it, which takes its inner main
    // menu along. Returning to the main panel has to bring back both of the latter, but not the
    // dialog.
    EXPECT_FALSE(Manager().IsOpen(PanelType::DialogPanel) || Manager().IsOpen(PanelType::GameModePanel));
    EXPECT_FALSE(Manager().IsOpen(PanelType::MainMenuPanel)) << "it closes with its host";
    Screen::Wait(0.1f);
    EXPECT_TRUE(Screen::Shows("NotConnected"));
    EXPECT_FALSE(Manager().IsOpen(PanelType::SpinnerPanel));

    Manager().ReturnToMainPanel();
    EXPECT_TRUE(Manager().IsOpen(PanelType::GameModePanel) && Manager().IsOpen(PanelType::MainMenuPanel));
}

TEST_F(Panels, AnOpenPanelFollowsTheWindow) {
    // Opens the question about quitting, so that the resize meets an open overlay.
    Screen::Escape();
    int changes = 0;
    Manager().ParentSizeChanged.Add([&](Engine::RectTransform&) { changes++; });
    Engine::Graphics::Resize(800, 600);
    Screen::Wait(0.1f);
    // Width and height change together and are told once.
    EXPECT_EQ(changes, 1);
    EXPECT_TRUE(Screen::Tap("Buttons/CancelButton"));
}

TEST_F(Panels, WrongOptionsAndMissingPanelsAreLogged) {
    // One error for the kind without a panel and one for options of the wrong type; the latest has
    // to name the type that was passed.
    ExpectErrors(2);
    Manager().Show(PanelType::None);
    EXPECT_EQ(Active(), PanelType::GameModePanel);
    Manager().Show(PanelType::DialogPanel, std::make_shared<PopUpNotificationPanelOptions>());
    EXPECT_NE(errors.back().find("PopUpNotificationPanelOptions"), std::string::npos);
}

TEST_F(Panels, ASecondAlertStartsItsTimeAnew) {
    Manager().ShowAlert("One");
    Screen::Wait(1.5f);
    Manager().ShowAlert("Two");
    // Three seconds after the first alert, but 1.5 s after the second. An alert lasts about two
    // seconds, so with the old time still running it would be gone by now; 0.6 s later the new
    // time is over as well.
    Screen::Wait(1.5f);
    EXPECT_EQ(Screen::TextOf("Plate/Text"), "Two");
    Screen::Wait(0.6f);
    EXPECT_FALSE(Manager().IsOpen(PanelType::AlertPanel));
}

TEST_F(Panels, NoticesTakeTurnsAndARepeatedOneIsDropped) {
    bool tapped = false;
    Notify("One", [&] { tapped = true; });
    // The first notice is already showing, so these wait in line, and the second Two is dropped
    // because the same text is waiting.
    for (const char* text : {"Two", "Two", "Three"}) Notify(text);
    Screen::Wait(0.5f);
    // The tap runs the action and also ends the notice early, so the next one can follow within
    // half a second.
    ASSERT_TRUE(Screen::Tap("Banner/Card"));
    EXPECT_TRUE(tapped);
    // Had the repeated notice been kept, the second round would read Two instead of Three.
    for (const char* text : {"Two", "Three"}) {
        Screen::Wait(0.5f);
        EXPECT_EQ(Screen::TextOf("Banner/Card/Text"), text);
        Screen::Wait(3.1f);
    }
    Screen::Wait(0.3f);
    EXPECT_FALSE(Screen::Shows("Banner/Card"));
}

TEST_F(Panels, TheLoadingScreenCountsEachChunkOnceAndClosesAfterTheLast) {
    Loading().OpenBlocker("Blocked");
    Announce(LoadingScreenType::RenderChunk, 2, "Building", true);
    EXPECT_EQ(Screen::TextOf("Board/Status"), "Building");
    // The loading screen keeps taps from the panels beneath, and Escape does not bring up the
    // question about quitting.
    EXPECT_FALSE(Screen::Tap("SingleplayerButton"));
    Screen::Escape();
    EXPECT_EQ(Active(), PanelType::GameModePanel);

    ReportChunk(0);
    // Reported twice, the chunk counts once: one of two is half. The chunk at 16 then completes
    // the work, and the status changes to the general text.
    ReportChunk(0);
    EXPECT_FLOAT_EQ(Progress(), 0.5f);
    ReportChunk(16);
    EXPECT_EQ(Screen::TextOf("Board/Status"), Localized(UIElement::PleaseWait));
    // The screen closes about a second after the last piece. A blocker opened within that second
    // has to call the closing off, and the second starts anew when the blocker is done.
    Screen::Wait(0.5f);
    Loading().OpenBlocker();
    Screen::Wait(1);
    EXPECT_TRUE(Loading().IsOpen()) << "new work keeps it";
    Loading().Advance(LoadingScreenType::Blocker);
    Screen::Wait(1.1f);
    EXPECT_FALSE(Loading().IsOpen());
}

TEST_F(Panels, TheLoadingScreenOutlastsNeitherLostReportsNorEmptyWork) {
    Announce(LoadingScreenType::RenderChunk, 5, "");
    // The limit for silence begins with the first report, so a slow start does not close the
    // screen. After one of five chunks, three seconds without another are enough to give up on the
    // rest.
    Screen::Wait(3.5f);
    EXPECT_TRUE(Loading().IsOpen()) << "nothing was reported yet";
    ReportChunk(0);
    Screen::Wait(3.1f);
    EXPECT_FALSE(Loading().IsOpen());

    Loading().OpenBlocker();
    // No pieces means no report will ever come, so the work counts as done at once and the screen
    // closes after its usual second.
    Announce(LoadingScreenType::DeleteFile, 0, "", true);
    Screen::Wait(1.1f);
    EXPECT_FALSE(Loading().IsOpen());
}

TEST_F(Panels, ANewWorldThatIsCancelledLeavesNoFolder) {
    const std::string folder = PathHelper::WorldPath("", CreateWorld(1));
    ASSERT_TRUE(std::filesystem::exists(folder));
    Locator().LoadGame();
    while (!Locator().GameInjected()) Engine::Step(0.05f);
    // Cancels as soon as the game is injected, while the loading screen is still up. The click is
    // raised on the button itself, without the pointer.
    Engine::Scenes::Find("LoadingScreenPanel(Clone)/CancelButton")->GetComponent<Engine::Button>()->clicked.Raise();
    Until([] { return Locator().MenuInjected() && !Loading().IsOpen(); });
    EXPECT_FALSE(std::filesystem::exists(folder));
}

TEST_F(Panels, FlyingSpritesReportOnceWhenAllHaveArrived) {
    FlyingSpriteController swarm;
    int arrivals = 0;
    swarm.OnComplete.Add([&] { arrivals++; });
    Engine::Transform& panel = Manager().ActivePanel()->GetTransform();
    const FlyingSpritesSettings coins{.Sprite = Engine::Make<Engine::Sprite>(Engine::Texture::White())};
    // Two batches fly in one swarm, and their end is reported once, after both.
    for (int batch = 0; batch < 2; batch++) swarm.ReleaseSprites(panel, panel, *panel.Child(0), coins);
    Screen::Wait(2.6f);
    EXPECT_EQ(arrivals, 1);
    swarm.ReleaseSprites(panel, panel, *panel.Child(0), coins);
    // Ending the flight early reports at once. The wait after it shows that the sprites cut short
    // do not report a second time.
    swarm.FinishFly();
    Screen::Wait(2.6f);
    EXPECT_EQ(arrivals, 2);
}

// Needs no fixture, as the size is worked out from the three numbers alone, without a running
// engine.
TEST(BannerSize, FollowsTheScreen) {
    EXPECT_FLOAT_EQ(UIManager::CalculateBannerSizeInCanvasPixels(2400, 1080, 480), 202.5f);
    EXPECT_FLOAT_EQ(UIManager::CalculateBannerSizeInCanvasPixels(2160, 1080, 400), 175);
    EXPECT_FLOAT_EQ(UIManager::CalculateBannerSizeInCanvasPixels(2048, 1536, 320), 2 * 90 * 2.25f);
    EXPECT_FLOAT_EQ(UIManager::CalculateBannerSizeInCanvasPixels(800, 480, 160), 50 * 2.25f * 2.3f);
}

}  // namespace Vantor::Cubora
