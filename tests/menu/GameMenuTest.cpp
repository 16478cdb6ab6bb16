#include "engine/platform/Preferences.h"
#include "environment/WeatherController.h"
#include "frame/texts/Localized.h"
#include "menu/MenuTest.h"
#include "shared/util/EnumNames.h"
#include "support/Pictures.h"
#include "support/PlayTest.h"
#include "support/StandInContent.h"

namespace Vantor::Cubora {

class GameMenuTest : public PlayTest {
protected:
    explicit GameMenuTest(Engine::Options options = {}) : PlayTest(GameType::Creative, std::move(options)) {}
    void SetUp() override {
        PlayTest::SetUp();
        // While the loading screen is open it could take the taps meant for the world.
        Until([] { return !UIManager::Instance().LoadingScreenPanel().IsOpen(); });
    }
};

TEST_F(GameMenuTest, InAWorldTheSettingsOfferWhatAppliesThere) {
    Screen::Escape();
    EXPECT_FALSE(Screen::Shows("RespawnButton"));
    ASSERT_TRUE(Screen::Tap("OptionsButton"));
    ASSERT_TRUE(Screen::Tap("AlwaysDay/Switch"));
    EXPECT_TRUE(Locator().GameData()->WorldData.AlwaysDay);
    ASSERT_TRUE(Screen::Tap("GraphicsTab"));
    EXPECT_FALSE(Screen::Shows("Quality") || Screen::Shows("DiggingIndicator"));
    ASSERT_TRUE(Screen::Tap("ControlTab"));
    EXPECT_FALSE(Screen::Shows("ItemDurability"));
}

TEST_F(GameMenuTest, ADoubleTapLeavesTheWorldOnceAndEndsTheLoadingScreen) {
    Screen::Escape();
    auto quit = Engine::Scenes::Find("QuitButton")->GetComponent<Engine::Button>();
    // Raised twice with no frame in between, so the second comes before the menu can have closed.
    // The test ends only if the loading screen goes away as well.
    quit->clicked.Raise();
    quit->clicked.Raise();
    Until([] { return Locator().MenuInjected() && !UIManager::Instance().LoadingScreenPanel().IsOpen(); });
}

TEST_F(GameMenuTest, OthersAreLeftOnlyAfterAQuestion) {
    MultiplayerType& type = Locator().GameData()->WorldData.MultiplayerType;
    // Stands for a world shared with others, and as a spectator the player is offered the
    // RespawnButton that the first test finds hidden.
    type = MultiplayerType::Spectator;
    UIManager::Instance().Show(PanelType::GameMenuPanel);
    EXPECT_TRUE(Screen::Shows("RespawnButton"));
    Engine::Scenes::Find("QuitButton")->GetComponent<Engine::Button>()->clicked.Raise();
    // The question is already open at this point, so the OkButton belongs to it.
    type = MultiplayerType::None;
    ASSERT_TRUE(Screen::Tap("OkButton"));
    Until([] { return Locator().MenuInjected(); });
}

class WeatherPanelTest : public GameMenuTest {
protected:
    WeatherPanelTest() : GameMenuTest(Pictures::Folder() ? Pictures::Options(960, 540) : Engine::Options{}) {
        Engine::Preferences::SetInt("PerformanceAfterTests", int(DevicePerformance::High));
    }
};

TEST_F(WeatherPanelTest, SnowTakesThePlaceOfRainAndASecondTapEndsIt) {
    // The weather button may be folded away, in which case the StateToggle unfolds it first.
    if (!Screen::Shows("WeatherToggle")) Screen::Tap("StateToggle");
    Screen::Wait(0.5f);
    ASSERT_TRUE(Screen::Tap("WeatherToggle"));
    // The steps follow on from each other: snow is chosen while it rains, and the second tap on
    // snow finds it already on.
    const std::pair<const char*, WeatherType> Steps[] = {{"RainToggle", WeatherType::Rain},
                                                         {"SnowToggle", WeatherType::Snow},
                                                         {"SnowToggle", WeatherType::WaitForEvent}};
    for (auto [toggle, weather] : Steps) {
        ASSERT_TRUE(Screen::Tap(toggle));
        // The controller takes up the choice with the ticks of the game, not with the tap.
        Ticks(2);
        EXPECT_EQ(Locator().WeatherController()->WeatherType(), weather) << toggle;
        Pictures::Take(ToString(weather));
    }
}

struct OpenWorldMenu : GameMenuTest {
    OpenWorldMenu() : GameMenuTest(Pictures::Folder() ? Pictures::Options(1280, 720) : Engine::Options{}) {}
    // Created before SetUp starts the game and kept until the fixture goes, so it is there as long
    // as the menu may ask for it.
    StandInContent Server;
};

TEST_F(OpenWorldMenu, FitsOnTheScreenWithAllThatItCanOffer) {
    // A reference to the live flag: it makes this world an open one for the menu and is put back
    // at the end.
    auto& isHost = Locator().GameData()->IsPeer2PeerServer;
    isHost = true;
    Screen::Escape();
    Screen::Wait(0.5f);
    Pictures::Take("GameMenuOfAnOpenWorld");
    for (const char* button : {"BackToGameButton", "ShareWorldButton", "InfoButton", "CloseWorldButton", "QuitButton"})
        EXPECT_TRUE(Screen::Shows(button)) << button;
    constexpr float ScreenHeight = 1080, SignAbove = 42;
    // A margin of 42 is kept above and below, so the window must be lower than 1080 - 84 = 996.
    EXPECT_LT(Engine::Scenes::Find("GameMenuPanel(Clone)/Window")->GetRectTransform()->Height() + 2 * SignAbove,
              ScreenHeight);
    isHost = false;
}

TEST_F(OpenWorldMenu, OffersNoVisitsBehindAPortal) {
    // The player is moved in the data only; no other dimension is loaded.
    const auto dimension = std::exchange(Player().PlayerData()->DimensionType, DimensionType::Nether);
    Screen::Escape();
    Screen::Wait(0.5f);
    EXPECT_FALSE(Screen::Shows("OpenButton"));
    Pictures::Take("GameMenuBehindAPortal");
    EXPECT_EQ(Screen::TextOf("OpenNote"), Localized(UIElement::OpenBehindPortal));
    Player().PlayerData()->DimensionType = dimension;
    // The first Escape closes the menu and the second opens it again, now with the old dimension
    // in place.
    Screen::Escape();
    Screen::Escape();
    Screen::Wait(0.5f);
    EXPECT_TRUE(Screen::Shows("OpenButton"));
}

}  // namespace Vantor::Cubora
