/*
 * Plays the comic opened from the settings and checks how it advances, how it ends and what is
 * recorded about it. Pages turn with time or with the button, and a showing ends after its last
 * page, after twenty seconds, by skipping or by Escape. Each way leaves its own pair of watched
 * and skipped flags, which outlive the panel.
 */
#include "MenuTest.h"
#include "support/Pictures.h"
#include "ui/menu/comics/ComicsPanel.h"

namespace Vantor::Cubora {

namespace {

class ComicsTest : public MenuTest {
protected:
    using MenuTest::MenuTest;
    void SetUp() override {
        MenuTest::SetUp();
        ASSERT_TRUE(Go({"SettingsButton", "GameTab", "ComicsButton"}));
        ASSERT_EQ(Active(), PanelType::ComicsPanel);
    }
    // Watched, and skipped.
    static std::pair<bool, bool> Outcome() { return {ComicsPanel::IsComicsWatched(), ComicsPanel::IsComicsSkiped()}; }
};

class ComicsPictures : public ComicsTest {
protected:
    ComicsPictures() : ComicsTest(Pictures::Options(1920, 1080)) {}
};

}  // namespace

TEST_F(ComicsTest, PagesTurnByThemselvesAndByTheButton) {
    Screen::Wait(6);
    EXPECT_TRUE(Screen::Shows("Story/Page2") && !Screen::Shows("Story/Page1"));
    ASSERT_TRUE(Go({"NextButton", "NextButton"}));
    EXPECT_TRUE(Screen::Shows("Story/Page4"));
    // The fourth page is the last, so one more tap closes the comic and counts as watched.
    ASSERT_TRUE(Go({"NextButton"}));
    EXPECT_EQ(Active(), PanelType::SettingsPanel);
    EXPECT_EQ(Outcome(), std::pair(true, false));

    ASSERT_TRUE(Go({"ComicsButton"}));
    // 6 seconds of the first showing and 15 of this one make 21, which would have ended the comic
    // if they were added up.
    Screen::Wait(15);
    EXPECT_EQ(Active(), PanelType::ComicsPanel) << "The first showing's time doesn't count";
    ASSERT_TRUE(Go({"SkipButton"}));
    EXPECT_EQ(Outcome(), std::pair(false, true));
    // By now 25 seconds have passed since the second opening: the time limit of a skipped showing
    // must not change anything later.
    Screen::Wait(10);
    EXPECT_EQ(Active(), PanelType::SettingsPanel);
}

TEST_F(ComicsTest, EndsAfterTwentySeconds) {
    ASSERT_TRUE(Go({"NextButton"}));
    // Turning a page early does not shorten the whole: at 19 seconds the last page is still there,
    // at 20.5 it is gone.
    Screen::Wait(19);
    EXPECT_TRUE(Screen::Shows("Story/Page4"));
    Screen::Wait(1.5f);
    EXPECT_EQ(Active(), PanelType::SettingsPanel);
    EXPECT_EQ(Outcome(), std::pair(true, false));
}

TEST_F(ComicsTest, EscapeCountsAsASkipOnlyOutsideTheSettings) {
    Screen::Escape();
    EXPECT_EQ(Active(), PanelType::SettingsPanel);
    EXPECT_EQ(Outcome(), std::pair(false, false));

    const auto options = std::make_shared<ComicsPanelOptions>();
    // Opened with options of its own, the comic has no settings to return to, and Escape now
    // counts as a skip.
    options->OnComicsClosed = [] { UIManager::Instance().Show(PanelType::GameModePanel); };
    UIManager::Instance().Show(PanelType::ComicsPanel, options);
    Screen::Wait(0.1f);
    Screen::Escape();
    EXPECT_EQ(Outcome(), std::pair(false, true));
    EXPECT_FALSE(Screen::Shows("Story"));
}

TEST_F(ComicsPictures, EveryPageShowsSomethingNew) {
    if (!Engine::Graphics::Active()) GTEST_SKIP() << "needs pictures";
    Engine::Picture before = Pictures::Take("");
    for (int page = 1; page <= 4; page++) {
        // 16 steps of 0.25 seconds give each page 4 seconds to appear, 16 for all four, which
        // stays below the comic's limit of twenty.
        for (int i = 0; i < 16; i++) Engine::Step(0.25f);
        const Engine::Picture now = Pictures::Take("Comic" + std::to_string(page));
        EXPECT_GT(size_t(Pictures::Differences(before, now)), now.pixels.size() / 3);
        before = now;
        ASSERT_TRUE(Go({"NextButton"}));
    }
}

}  // namespace Vantor::Cubora
