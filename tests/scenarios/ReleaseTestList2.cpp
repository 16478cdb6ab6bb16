/*
 * Presses the buttons of the menu and of the worlds, and checks that each opens its panel or
 * changes its setting. OpenAndGoBack does most of this work, and it can be chained because it ends
 * on the panel where it began. Sweep and Flip do the same for sliders and switches, but they leave
 * the last value in place, which the test of the settings later undoes with a reset. What the web
 * api offers is arranged while the program starts; videos and their reports are supplied
 * afterwards.
 */
#include "common/Utils.h"
#include "engine/ui/Canvas.h"
#include "network/chat/ChatManager.h"
#include "player/CoinsController.h"
#include "player/avatar/PlayerMob.h"
#include "scenarios/MenuScenario.h"
#include "services/GameServices.h"
#include "support/RecordedPhone.h"
#include "support/Transfers.h"
#include "ui/menu/settings/SettingsSubPanel.h"

namespace Vantor::Cubora {

// Every button opens what it should, and that can be left again.
class ReleaseTestList2 : public MenuScenario {
protected:
    // Remembers the panel that is open now and expects the same one after going back. That is why
    // it works in the menu, in a world and inside the game menu alike.
    static void OpenAndGoBack(const char* button, PanelType opens, const char* back = "Window/CloseButton") {
        const PanelType before = Active();
        Press({button});
        AwaitPanel(opens);
        Screen::Wait(1);
        Press({back});
        AwaitPanel(before);
    }

    // The first tap makes a world; once it exists, the same button lists it.
    static void EnterAtOnceAndFindAgain(const char* button, GameType type) {
        // Expects that no world of this type exists yet, or the button would show the list instead
        // of making one.
        PlayAtOnce(button);
        EXPECT_EQ(Played().GameType, type);
        // The program chose the name itself, so it is read while the world is still being played.
        const std::string name = PureWorldNameHelper::GetPureWorldName(Played());
        QuitToTitle();
        Press({"SingleplayerButton", button});
        BannerNamed(name);
        Press({"BackButton"});
        AwaitPanel(PanelType::SingleplayerModePanel);
    }

    // The setting, as the slider counts, follows each value.
    static void Sweep(const std::string& row, std::initializer_list<float> values, std::function<float()> setting) {
        for (float value : values) {
            SetSlider(row + "/Slider", value);
            // The margin is 0.05 for values up to 5 and one percent above that: a slider at 100
            // may be off by 1.
            EXPECT_NEAR(setting(), value, std::max(0.05f, value / 100)) << row;
        }
    }
    // Compares with the value before the press, so it works from either position. The switch stays
    // flipped.
    static void Flip(const char* path, bool (IGameSettings::*setting)() const) {
        const bool before = (Settings().*setting)();
        Press({path});
        EXPECT_NE((Settings().*setting)(), before) << path;
    }
};

// --- In the menu

TEST_F(ReleaseTestList2, PregeneratedButtonTest) {
    StartOnline();
    Press({"SingleplayerButton"});
    OpenAndGoBack("WorldsButton", PanelType::WorldsBannersPanel, "BackButton");
    // Opening the list must cost a single request.
    EXPECT_EQ(Api->Count("GET", "/api/SharedWorlds"), 1);
    Press({"BackButton"});
    AwaitPanel(PanelType::GameModePanel);
}

TEST_F(ReleaseTestList2, SettingsButtonTest) {
    StartGame();
    OpenAndGoBack("SettingsButton", PanelType::SettingsPanel);
}

TEST_F(ReleaseTestList2, LanguageButtonTest) {
    StartGame();
    OpenAndGoBack("LanguageButton", PanelType::LanguagePanel);
}

TEST_F(ReleaseTestList2, SkinsButtonTest) {
    StartGame();
    OpenAndGoBack("SkinsButton", PanelType::SkinsPanel);
}

TEST_F(ReleaseTestList2, InfoButtonTest) {
    StartOnline([](auto& api) { api.Answer("GET", "/Social", SocialViewModel{}); });
    OpenAndGoBack("InfoButton", PanelType::InfoPanel);
}

TEST_F(ReleaseTestList2, CreativeButtonTest) {
    StartGame();
    EnterAtOnceAndFindAgain("CreativeButton", GameType::Creative);
}

TEST_F(ReleaseTestList2, SurvivalButtonTest) {
    StartGame();
    EnterAtOnceAndFindAgain("SurvivalButton", GameType::Survival);
}

TEST_F(ReleaseTestList2, DailyRewardButtonTest) {
    // The reward has to be claimable at the start, for that is what brings up the button named
    // Ready.
    StartOnline([](auto& api) { api.Daily.CanClaim = true; });
    OpenAndGoBack("DailyRewardReadyButton", PanelType::DailyRewardPanel);
}

TEST_F(ReleaseTestList2, PromoIconControllerTest) {
    StartOnline([](auto& api) {
        const auto picture = Engine::EncodePng(Engine::Picture(64, 32, {230, 160, 40, 255}));
        api.Folders["promo"]["honey.png"].assign(picture.begin(), picture.end());
        const std::string address = api.UrlOf("promo/honey.png");
        api.Answer("GET", "/Promo", PromoViewModel{{{"Honey", address, address, "https://store.example/honey"}}});
    });
    Sleep(15);
    Press({"PromoIcon"});
    AwaitPanel(PanelType::PromoPanel);
    Press({"Window/CloseButton"});
    AwaitShown("SingleplayerButton");
}

TEST_F(ReleaseTestList2, RewardedVideoButtonTest) {
    StartOnline();
    OfferVideo();
    Sleep(15);
    OpenAndGoBack("RewardedVideoButton", PanelType::RewardedVideoWatchPanel);
}

TEST_F(ReleaseTestList2, ConnectButtonTest) {
    RecordedPhone phone;
    StartOnline([](auto& api) {
        // The token is taken at the time of the request, not while the answer is set up. There has
        // to be at least one.
        api.Endpoint("POST", "/Login/UpdateAuthorization",
                     [&api](const auto&) { return api.Json(LoginViewModel{.Token = *api.Tokens.begin()}); });
    });
    Press({"SettingsButton", "NetworkTab", "LogoutButton"});
    EXPECT_FALSE(GameServices::Instance().Authenticated());
    Press({"LoginButton"});
    AwaitShown("AchievementsButton");
    EXPECT_TRUE(GameServices::Instance().Authenticated());
    // The phone is a local of this test and is gone before the fixture is torn down. The program
    // is closed while it still exists.
    Close();
}

TEST_F(ReleaseTestList2, SettingMenuButtonsTest) {
    using S = IGameSettings;
    StartGame();
    // Without the quality and what follows from it: a reset measures the device anew. It leaves the hands alone.
    const auto chosen = [] {
        // One tuple of many settings, so a single comparison shows whether the reset brought them
        // all back.
        const S& now = Settings();
        return std::tuple(now.SoundVolume(), now.MusicVolume(), now.CamType(), now.Difficulty(), now.Sensivity(),
                          now.LeftHand(), now.InversionY(), now.AutoJump(), now.UseJoystick(), now.ItemDurability(),
                          now.ControlsSize(), now.FieldOfView(), now.Bobbing(), now.FPSIndicator(),
                          now.BlockDestructionIndicator());
    };
    // Taken before the first change, so the settings of a fresh start serve as the defaults.
    const auto defaults = chosen();

    Press({"SettingsButton"});
    Sweep("SoundVolume", {0, 0.5f, 1}, [] { return Settings().SoundVolume(); });
    Sweep("MusicVolume", {0, 0.5f, 1}, [] { return Settings().MusicVolume(); });
    Sweep("CamType", {0, 1, 2}, [] { return float(Settings().CamType()); });
    Sweep("Difficulty", {0, 1, 2, 3}, [] { return float(Settings().Difficulty()); });

    Press({"ControlTab"});
    Sweep("Sensitivity", {0.1f, 0.5f, 1}, [] { return Settings().Sensivity(); });
    Sweep("ControlsSize", {50, 75, 100}, [] { return float(Settings().ControlsSize()); });
    Flip("LeftHand/Switch", &S::LeftHand);
    Flip("InversionY/Switch", &S::InversionY);
    Flip("AutoJump/Switch", &S::AutoJump);
    Flip("UseJoystick/Switch", &S::UseJoystick);
    Flip("ItemDurability/Switch", &S::ItemDurability);
    // Tried like the other switches, but absent from the tuple above, because the reset doesn't
    // touch it.
    Flip("ShowHands/Switch", &S::ShowHands);

    Press({"GraphicsTab"});
    // Both sides count visible chunks only, so the unseen ones are taken off the setting.
    Sweep("RenderDistance", {7, 9, 11}, [] { return float(Settings().RenderDistance() - UnseenChunks); });
    Sweep("Quality", {-1, 0, 1, 2}, [] { return float(Settings().Performance()); });
    // The slider counts in tens: at 7, the setting is 70.
    Sweep("FieldOfView", {3, 5, 7}, [] { return Settings().FieldOfView() / 10; });
    Sweep("Brightness", {0, 0.5f, 1}, [] { return Settings().Brightness(); });
    Flip("Bobbing/Switch", &S::Bobbing);
    Flip("ShowFps/Switch", &S::FPSIndicator);
    Flip("DiggingIndicator/Switch", &S::BlockDestructionIndicator);

    // The quality was moved after the render distance, so the distance may no longer be the 11 set
    // last. Coming back to the tab, the slider has to show the present setting, and the sweep
    // below shows that it still moves it.
    Press({"NetworkTab", "GraphicsTab"});
    EXPECT_EQ(Engine::Scenes::Find("RenderDistance/Slider")->GetComponent<Engine::Slider>()->Value(),
              Settings().RenderDistance() - UnseenChunks);
    Sweep("RenderDistance", {9}, [] { return float(Settings().RenderDistance() - UnseenChunks); });

    Press({"NetworkTab", "ResetButton"});
    EXPECT_EQ(chosen(), defaults);
    Press({"GraphicsTab"});
    // Besides the setting, the slider itself has to follow the reset.
    EXPECT_FLOAT_EQ(Engine::Scenes::Find("FieldOfView/Slider")->GetComponent<Engine::Slider>()->Value(),
                    Settings().FieldOfView() / 10);
}

// --- In a world

TEST_F(ReleaseTestList2, InGameButtonsTest) {
    using enum AppodealPlugin::Report;
    StartOnline();
    PlayFlat();
    OpenAndGoBack("WikiButton", PanelType::WikiPanel);
    Press({"MenuButton"});
    // Opened from the game menu, so going back has to end there and not at the HUD. The same goes
    // for the next line.
    OpenAndGoBack("OptionsButton", PanelType::SettingsPanel);
    OpenAndGoBack("ShareWorldButton", PanelType::ShareWorldFromGamePanel);
    Press({"BackToGameButton"});

    // Worked out before the video. With 100 coins and a reward of 25, the balance has to reach
    // 125.
    const int reward = Api->Coins + Api->VideoReward;
    OfferVideo();
    Press({"RewardedVideoButton", "WatchButton"});
    EXPECT_THAT(Ads->Calls(), testing::Contains(fmt::format("show {}", int(AppodealPlugin::RewardedVideo))));
    // The reports come in the order in which a network sends them. Five seconds are too short for
    // a video to count by its length, so the reward rests on Finished and on the true that comes
    // with Closed.
    Ads->Tell(AppodealPlugin::RewardedVideo, Shown);
    Sleep(5);
    Ads->Tell(AppodealPlugin::RewardedVideo, Finished);
    Ads->Tell(AppodealPlugin::RewardedVideo, Closed, true);
    Press({"CollectButton"});
    // The coins are credited some time after the press, so the balance is polled. The panel is
    // awaited separately, as it may close at another moment.
    Within(10, "the reward", [&] { return Locator().CoinsController()->Coins() == reward; });
    Within(10, "the HUD", [] { return Active() == PanelType::PlayerHUDPanel; });
    EXPECT_FALSE(Locator().EngineEvents()->Paused());
}

TEST_F(ReleaseTestList2, InMultiplayerGameButtonsTest) {
    StartWithWorldToVisit("Commons");
    Visit("Commons", {"PlayButton", "OkButton", "Continue"});
    Locator().GameSettings()->SetChatStatus(true);  // it is off for the age that the panel proposes
    Press({"ChatButton"});
    AwaitPanel(PanelType::ChatPanel);
    Insist(Screen::Type("ChatPanel(Clone)/Window/Input", "test2"));
    Press({"SendButton"});
    const auto said = [] { return Locator().Network()->ChatManager()->GetMessages(10); };
    // The message goes to the server of the game and comes back, so the chat is polled for it.
    // Finding it proves both directions.
    Insist(Transfers::Await([&] { return said().find("test2") != std::string::npos; }));
    Press({"SendButton", "SendButton", "SendButton", "EmojiToggle"});
    AwaitShown("EmojiButton(Clone)");
    // The emojis are open on top of the chat, and this one press has to lead back to the HUD.
    Screen::Escape();
    AwaitPanel(PanelType::PlayerHUDPanel);
    Press({"CameraViewButton", "CompassToggle"});
    Sleep(1);
    Press({"CompassHideButton"});
    EXPECT_THAT(Games->Complaints, testing::IsEmpty());
}

TEST_F(ReleaseTestList2, InSurvivalGameButtonsTest) {
    StartOnline();
    PlayNew({.Type = GameType::Survival});
    AwaitShown(QuestNotice);
    Screen::Wait(0.5f);
    OpenAndGoBack("MenuButton", PanelType::GameMenuPanel, "BackToGameButton");
    OfferVideo();
    OpenAndGoBack("RewardedVideoButton", PanelType::RewardedVideoWatchPanel);
    OpenAndGoBack("QuestsButton", PanelType::QuestJournalPanel);

    // The button that hides the compass differs from the one that shows it, so each is listed with
    // the state it should lead to.
    for (auto [button, shown] : {std::pair("CompassToggle", true), {"CompassHideButton", false}}) {
        Press({button});
        Sleep(2);
        EXPECT_EQ(Engine::Scenes::Find("TopCenter/Compass")->GetComponent<Engine::Canvas>()->Enabled(), shown);
    }

    // One step of 301 seconds, just past the 300 that a survival world has to wait. The
    // interstitial is expected after the inventory was opened and closed.
    Engine::Step(301);  // the gap between interstitials
    OpenAndGoBack("BackpackButton", PanelType::InventoryPanel, "Container/CloseButton");
    EXPECT_TRUE(WatchInterstitial());

    Press({"Actions/Sneak", "Actions/Sneak"});  // a double tap
    EXPECT_TRUE(Player().PlayerMob().IsSneaking());
    // The way to the right is the way ahead turned by a quarter: ahead (0, 0, 1) gives right (1,
    // 0, 0). Back and left are the opposites.
    const Engine::Vector3 ahead = Player().PlayerMob().Forward(), right{ahead.z, 0, -ahead.x};
    for (auto [button, way] :
         {std::pair("Pad/Forward", ahead), {"Pad/Back", -ahead}, {"Pad/Right", right}, {"Pad/Left", -right}}) {
        const Engine::Vector3 from = Player().TrPosition();
        Insist(Screen::Hold(*Engine::Scenes::Find(button), 0.2f));
        Screen::Wait(0.3f);
        // Only the part of the movement along the expected way is measured. Moving the wrong way
        // gives a negative number and fails. The limit is low, as the player is sneaking and the
        // button is held for just 0.2 seconds.
        EXPECT_GT(Engine::Dot(Player().TrPosition() - from, way), 0.05f) << button;
    }
}

}  // namespace Vantor::Cubora
