/*
 * Operates the settings panel and the purse as a player would, then compares the stored settings,
 * the labels or the frame rate with what the controls were set to. Each test starts in the menu
 * and opens the tab it needs, since the paths tapped belong to the page that is showing.
 */
#include "frame/settings/DeviceAnalyzer.h"
#include "menu/MenuTest.h"
#include "ui/menu/CoinsPanel.h"
#include "ui/menu/settings/GraphicsSettingsSubPanel.h"

namespace Vantor::Cubora {

class SettingsMenuTest : public MenuTest {
protected:
    static IGameSettings& Settings() { return *Locator().GameSettings(); }
};

TEST_F(SettingsMenuTest, EachSwitchTurnsItsSettingAndShowsItAgain) {
    using S = IGameSettings;
    // Each row pairs a switch with the getter that it should change, so one loop can serve them
    // all.
    const std::tuple<const char*, const char*, bool (S::*)() const> Switches[] = {
        {"ControlTab", "InversionY/Switch", &S::InversionY},
        {"ControlTab", "LeftHand/Switch", &S::LeftHand},
        {"ControlTab", "AutoJump/Switch", &S::AutoJump},
        {"ControlTab", "UseJoystick/Switch", &S::UseJoystick},
        {"ControlTab", "ItemDurability/Switch", &S::ItemDurability},
        {"GraphicsTab", "Bobbing/Switch", &S::Bobbing},
        {"GraphicsTab", "ShowFps/Switch", &S::FPSIndicator},
        {"GraphicsTab", "DiggingIndicator/Switch", &S::BlockDestructionIndicator},
    };
    for (const auto& [tab, path, read] : Switches) {
        SCOPED_TRACE(path);
        const bool before = (Settings().*read)();
        ASSERT_TRUE(Go({"SettingsButton", tab}));
        EXPECT_FALSE(Screen::Shows("GameSettings"));
        // A switch is a slider at 0 or 1, which compares directly with the bool.
        EXPECT_EQ(Engine::Scenes::Find(path)->GetComponent<Engine::Slider>()->Value(), before);
        ASSERT_TRUE(Screen::Tap(path));
        EXPECT_NE((Settings().*read)(), before);
        // Leaves the settings, so that the next round finds SettingsButton again.
        Screen::Escape();
    }
}

TEST_F(SettingsMenuTest, SlidersWriteTheirSettings) {
    ASSERT_TRUE(Go({"SettingsButton"}));
    EXPECT_FALSE(Screen::Shows("AlwaysDay"));
    Slide("SoundVolume/Slider", 0);
    Slide("Difficulty/Slider", 1);
    ASSERT_TRUE(Go({"GraphicsTab"}));
    Slide("FieldOfView/Slider", 0.5f);
    EXPECT_EQ(Settings().SoundVolume(), 0);
    EXPECT_EQ(Settings().Difficulty(), LevelDifficulty::Hard);
    EXPECT_NEAR(Settings().FieldOfView(), 65, 0.5f);
}

TEST_F(SettingsMenuTest, QualitySetsTheRangeOfTheViewAndAWeakDeviceIsWarnedOnce) {
    DeviceAnalyzer::Instance().SetTotalPerformance(DevicePerformance::Low);
    ASSERT_TRUE(Go({"SettingsButton", "GraphicsTab"}));
    Slide("Quality/Slider", 1);
    // The high quality on a weak device brings up a question that has to be confirmed. The range
    // moved afterwards must not ask again, so the settings panel is still the active one.
    ASSERT_TRUE(Screen::Tap("OkButton"));
    Slide("RenderDistance/Slider", 1);
    EXPECT_EQ(Active(), PanelType::SettingsPanel);
    EXPECT_EQ(Settings().RenderDistance(), 25);
    // The label doesn't repeat the stored number: 25 is shown as 21 chunks.
    EXPECT_EQ(Screen::TextOf("RenderDistance"), "View distance: 21 chunks");

    // A third of the way along is Low, and there the same far end of the range slider gives 11
    // instead of 25.
    Slide("Quality/Slider", 0.33f);
    EXPECT_EQ(Settings().Performance(), DevicePerformance::Low);
    Slide("RenderDistance/Slider", 1);
    EXPECT_EQ(Settings().RenderDistance(), 11);
}

TEST_F(SettingsMenuTest, TwelveQuickTogglesDoubleTheFrameRate) {
    // The counter is static and would otherwise carry over from earlier tests in the same process.
    GraphicsSettingsSubPanel::ExtremeProfileMode = 0;
    ASSERT_TRUE(Go({"SettingsButton", "GraphicsTab"}));
    for (int toggle = 1; toggle <= 40; toggle++) {
        ASSERT_TRUE(Screen::Tap("ShowFps/Switch"));
        // Toggles 1 to 11 leave 30 frames, 12 to 22 give 60, and from 23 on it stays at 120 up to
        // the last one.
        EXPECT_EQ(Engine::Clock::TargetFrameRate(), toggle < 12 ? 30 : toggle < 23 ? 60 : 120) << toggle;
    }
}

TEST_F(SettingsMenuTest, CoinsAreCountedUpWithinFourSeconds) {
    EXPECT_FALSE(Screen::Shows("Purse")) << "empty, and without a server";
    UIManager::Instance().GetPanel<CoinsPanel>(PanelType::CoinsPanel)->UpdateCoinsAmount(100000);
    Screen::Wait(0.5f);
    EXPECT_GT(std::stoi(Screen::TextOf("Purse")), 0);
    // An even count over four seconds would stand at 12500 after half a second, so the counting
    // has to start slowly.
    EXPECT_LT(std::stoi(Screen::TextOf("Purse")), 10000);
    Screen::Wait(3.6f);
    EXPECT_EQ(Screen::TextOf("Purse"), "100000");
}

}  // namespace Vantor::Cubora
