/*
 * Tries three minigame windows without a server. Each test loads a window from its asset, hangs it
 * under the HUD, listens to its events and taps its buttons by name. What counts is how often an
 * event fires and whether the window closes itself, since the caller relies on both.
 */
#include "engine/core/Scenes.h"
#include "frame/records/GameData.h"
#include "support/PlayTest.h"
#include "support/Screen.h"
#include "ui/Panel.h"
#include "ui/UIManager.h"
#include "ui/spare/MinigameWindows.h"

namespace Vantor::Cubora {

struct MinigameWindows : PlayTest {
    // Over the HUD.
    template <class Window>
    static Window& Make(const std::string& name) {
        Engine::Transform& hud = UIManager::Instance().GetPanel(PanelType::PlayerHUDPanel)->GetTransform();
        const auto view = Engine::Instantiate(*Engine::Assets::Load<Engine::SceneObject>("UI/Spare/" + name), &hud);
        return *view->template GetComponent<Window>();
    }
};

TEST_F(MinigameWindows, TellWhatWasPressed) {
    // The reason shown depends on the map's type: BedWars makes it speak of a bed. The type is set
    // back at the end.
    Locator().GameData()->WorldData.MultiplayerType = MultiplayerType::BedWars;
    auto& death = Make<MinigameDeathWindow>("DeathWindow");
    int watched = 0, left = 0;
    death.WatchClicked.Add([&] { watched++; });
    death.OnMainMenuClick.Add([&] { left++; });
    death.Show(Team::Team_2, false);
    EXPECT_EQ(Screen::TextOf("DeathReason"), "Red team destroyed your bed!");
    // Quitting leaves the window open and watching closes it, so Quit has to be tapped first.
    ASSERT_TRUE(Screen::Tap("QuitButton"));
    EXPECT_TRUE(death.IsOpen());
    ASSERT_TRUE(Screen::Tap("WatchButton"));
    EXPECT_FALSE(death.IsOpen());
    EXPECT_EQ(watched, 1);
    EXPECT_EQ(left, 1);
    Locator().GameData()->WorldData.MultiplayerType = MultiplayerType::None;
}

TEST_F(MinigameWindows, CoinsFlyBeforeTheRewardIsTaken) {
    auto& reward = Make<MinigameReceiveCoins>("ReceiveCoins");
    int taken = 0;
    reward.OnQuitButtonClick.Add([&] { taken++; });
    // With no coins the tap is answered at once. With five the event waits for their flight, and a
    // window hidden during the flight doesn't fire it any more.
    reward.Show(0);
    ASSERT_TRUE(Screen::Tap("CollectButton"));
    EXPECT_EQ(taken, 1);
    reward.Show(5);
    ASSERT_TRUE(Screen::Tap("CollectButton"));
    EXPECT_EQ(taken, 1);
    Screen::Wait(5);
    EXPECT_EQ(taken, 2);
    reward.Show(5);
    ASSERT_TRUE(Screen::Tap("CollectButton"));
    reward.Hide();
    Screen::Wait(5);
    EXPECT_EQ(taken, 2);
}

TEST_F(MinigameWindows, ADistributorIsUpgradedForWhatItHandsOut) {
    const DistributorData iron{.Tier = 1, .MaxTier = 2, .Item = ItemId::Iron_Ingot, .UpgradeCost = 3};
    auto& window = Make<MinigameDistributorUpgradeWindow>("DistributorUpgradeWindow");
    int upgraded = 0;
    window.UpgradeClicked.Add([&](const DistributorData& data) { upgraded += data.UpgradeCost; });
    // Two ingots fall short of the cost of 3; the third one brings the button.
    Give(ItemId::Iron_Ingot, 2);
    window.Show(Player(), iron);
    EXPECT_TRUE(Screen::Shows("NotEnough"));
    EXPECT_FALSE(Screen::Shows("UpgradeButton"));
    Give(ItemId::Iron_Ingot);
    ASSERT_TRUE(Screen::Tap("UpgradeButton"));
    EXPECT_EQ(upgraded, 3);
    EXPECT_FALSE(window.IsOpen());

    DistributorData best = iron;
    best.Tier = best.MaxTier;
    window.Show(Player(), best);
    EXPECT_TRUE(Screen::Shows("MaxLevel"));
    EXPECT_FALSE(Screen::Shows("NotEnough"));
    EXPECT_FALSE(Screen::Shows("UpgradeButton"));
}

}  // namespace Vantor::Cubora
