/*
 * Checks when the prompt for a rating appears and where an answer leads. RateUsFirstTime goes
 * through enough starts to bring it up, Answer presses one of its buttons, and RateUsAgain goes
 * through further starts to see whether it returns. The world "First" from the first step is
 * reused by the later ones, so the order matters.
 */
#include "network/webapi/ServerAddresses.h"
#include "scenarios/MenuScenario.h"
#include "ui/offers/RateUsPanel.h"

namespace Vantor::Cubora {

// The prompt counts starts of the program, so each visit ends with a new one. That takes long.
class RateUsTests : public MenuScenario {
protected:
    void SetUp() override {
        if (!IsScheduledJob()) GTEST_SKIP();
    }
    static bool IsAsked() { return Active() == PanelType::RateUsPanel; }

    void RateUsFirstTime() {
        ServerAddresses::Edit().StorePage = "https://store.example/ironholm";
        StartGame();
        // The prompt is due at the fifth start: StartGame makes one, and each round adds two, its
        // own Restart and the one that ends CancelLoading.
        for (const char* name : {"First", "Second"}) {
            PlayNew({.IsFlat = true, .Name = name});
            QuitToTitle();
            Restart();
            CancelLoading();
        }
        AwaitPanel(PanelType::RateUsPanel);
    }
    void RateUsAgain() {
        // CancelLoading checks for the prompt before it restarts, so the state after the last
        // restart is left for the test to judge.
        for (int start = 0; start < RateUsPanel::TimesToShow; start++) CancelLoading();
    }
    void CancelLoading() {
        Press({"SingleplayerButton", "CreativeButton"});
        Insist(Screen::Tap(BannerNamed("First")));
        Insist(Screen::Tap("PlayButton"));
        AwaitShown("CancelButton");
        Insist(Screen::Tap("CancelButton"));
        AwaitMenu();
        EXPECT_FALSE(IsAsked());
        Restart();
    }
    void Answer(const char* button) {
        Sleep(3);  // until analytics have started
        Press({button});
        AwaitPanel(PanelType::GameModePanel);
    }
};

TEST_F(RateUsTests, LowRate) {
    RateUsFirstTime();
    // Three stars lead to the forum and four to the store, so these two tests enclose the limit.
    Answer("Star3");
    EXPECT_THAT(Recorded.Events("Rate_Us"), testing::ElementsAre(testing::HasSubstr("'Forum'")));
}

TEST_F(RateUsTests, HighRate) {
    RateUsFirstTime();
    Answer("Star4");
    EXPECT_THAT(Recorded.Events("Rate_Us"), testing::ElementsAre(testing::HasSubstr("'Store'")));
}

TEST_F(RateUsTests, NeverShow) {
    RateUsFirstTime();
    Answer("Star1");
    RateUsAgain();
    EXPECT_EQ(Active(), PanelType::GameModePanel);
}

TEST_F(RateUsTests, ShowLater) {
    RateUsFirstTime();
    Answer("LaterButton");
    RateUsAgain();
    EXPECT_TRUE(IsAsked());
}

}  // namespace Vantor::Cubora
