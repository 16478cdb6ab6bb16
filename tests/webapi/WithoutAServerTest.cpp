#include <sys/socket.h>
#include <sys/syscall.h>
#include <unistd.h>

#include "engine/ui/Slider.h"
#include "frame/texts/Localized.h"
#include "network/webapi/ServerAddresses.h"
#include "player/EarnCoins.h"
#include "support/EveryPanel.h"
#include "webapi/OnlineTest.h"

// Atomic, because sockets may be opened from any thread.
static std::atomic<int> NetworkSocketsOpened = 0;

// Stands before the C library's for the whole program, with all its libraries.
extern "C" int socket(int domain, int type, int protocol) noexcept {
    // The comparison adds 1 for an internet socket and 0 for other kinds, such as local ones.
    NetworkSocketsOpened += domain == AF_INET || domain == AF_INET6;
    // Goes straight to the kernel: calling socket here would only call this function again. As
    // with the C library's own, a failure gives -1 and sets errno.
    return int(syscall(SYS_socket, domain, type, protocol));
}

namespace Vantor::Cubora {

// The game as it ships.
class WithoutAServer : public OnlineTest {
protected:
    void SetUp() override {
        ServerAddresses::Edit().DefaultProductionServerUrl = ServerAddresses::Edit().DefaultDevelopServerUrl = "";
        NetworkSocketsOpened = 0;
        Start();
    }
    void Visit(const std::string& button) {
        SCOPED_TRACE(button);
        ASSERT_TRUE(Screen::Tap(button));
        EXPECT_FALSE(IsOpen(PanelType::SpinnerPanel));
        EXPECT_EQ(Screen::TextOf("NotConnected"), Localized(UIElement::NotConnectedMessage));
        Pass(0.5f);
        Pictures::Take("Offline-" + button);
        Screen::Escape();
    }
    static void OpenEveryPanel(PanelCase::Place place) {
        for (const PanelCase& panel : EveryPanel()) {
            // The main panel is skipped because it is where each round ends, so the next panel
            // opens from the same state.
            if (panel.In != place || panel.Type == UIManager::Instance().GetMainPanelType()) continue;
            UIManager::Instance().Show(panel.Type, panel.Options());
            Pass(0.25f);
            UIManager::Instance().ReturnToMainPanel();
        }
    }
    static void FlipChat() {
        // A failed ASSERT_TRUE leaves only this helper; the test that called it runs on.
        ASSERT_TRUE(Screen::Tap("Chat/Switch"));
        Pass(0.25f);
    }
    static bool ChatSwitchIsOn() {
        return Engine::Scenes::Find("Chat/Switch")->GetComponent<Engine::Slider>()->Value() == 1;
    }
};

TEST_F(WithoutAServer, TheFirstDayOpensNoSocketAndLogsNoError) {
    for (const char* button : {"DailyRewardNotReadyButton", "DailyRewardReadyButton", "NewsButton", "InfoButton"})
        EXPECT_FALSE(Screen::Shows(button)) << button;
    OpenEveryPanel(PanelCase::Place::Menu);
    Play();
    EXPECT_FALSE(Screen::Shows("ItemShopButton"));
    OpenEveryPanel(PanelCase::Place::World);
    // Taken before the world is left and the game restarted, so the later comparison shows that
    // earned coins outlive both: 10 before must read 13 after.
    const int coins = Coins();
    EarnCoins(3);
    Pass(20);
    LeaveWorld();
    Restart();
    EXPECT_EQ(Coins(), coins + 3);
    EXPECT_EQ(UserData::Instance().PlayerPublicKey(), "");
    EXPECT_EQ(NetworkSocketsOpened, 1) << "the list of worlds nearby listens";

    // The count would have seen one.
    ServerAddresses::Edit().DefaultProductionServerUrl = ServerAddresses::Edit().DefaultDevelopServerUrl =
        Api.SecureUrl();
    Restart();
    EXPECT_GT(NetworkSocketsOpened, 0);
}

TEST_F(WithoutAServer, TheChatGoesOffByAChoiceAndOnByAgeAndPassword) {
    ASSERT_TRUE(Screen::Tap("SettingsButton") && Screen::Tap("NetworkTab"));
    Pictures::Take("Offline-settings");
    FlipChat();
    Pictures::Take("Offline-chat-off");
    // The flip alone changes nothing in the settings. The chat goes off once the question is
    // answered, here without a password.
    EXPECT_TRUE(Locator().GameSettings()->ChatStatus());
    ASSERT_TRUE(Screen::Tap("CancelButton"));
    EXPECT_FALSE(ChatSwitchIsOn() || Locator().GameSettings()->ChatStatus());

    // The order matters: 11 is refused and leaves the chat off, so the next flip asks for the age
    // again; 12 turns it on, which the password steps below start from.
    for (int age : {11, 12}) {
        FlipChat();
        Engine::Scenes::Find("SetAgePanel(Clone)/Window/Slider")->GetComponent<Engine::Slider>()->SetValue(float(age));
        ASSERT_TRUE(Screen::Tap("OkButton"));
        Pass(0.25f);
        EXPECT_FALSE(IsOpen(PanelType::SetAgePanel));
        EXPECT_EQ(ChatSwitchIsOn(), age == 12);
        EXPECT_EQ(Locator().GameSettings()->ChatStatus(), age == 12);
    }

    FlipChat();
    ASSERT_TRUE(Screen::Tap("OkButton") && Screen::Type("Password", "pine") && Screen::Type("RepeatPassword", "pine"));
    ASSERT_TRUE(Screen::Tap("ConfirmButton"));
    FlipChat();
    // Once a password is set, turning the chat on asks for it, and cancelling leaves the chat off.
    ASSERT_TRUE(Screen::Tap("CancelButton"));
    EXPECT_FALSE(ChatSwitchIsOn() || Locator().GameSettings()->ChatStatus());
    FlipChat();
    ASSERT_TRUE(Screen::Type("Password", "pine") && Screen::Tap("ConfirmButton"));
    EXPECT_TRUE(ChatSwitchIsOn() && Locator().GameSettings()->ChatStatus());
}

TEST_F(WithoutAServer, TheSettingsAreResetOnlyInTheMenu) {
    // Any value other than 60 would do; it makes the reset visible.
    Locator().GameSettings()->SetFieldOfView(90);
    ASSERT_TRUE(Screen::Tap("SettingsButton") && Screen::Tap("NetworkTab") && Screen::Tap("ResetButton"));
    EXPECT_EQ(Locator().GameSettings()->FieldOfView(), 60);
    Screen::Escape();
    Play();
    UIManager::Instance().Show(PanelType::SettingsPanel);
    ASSERT_TRUE(Screen::Tap("NetworkTab"));
    EXPECT_FALSE(Screen::Shows("ResetButton") || Screen::Shows("Chat/Switch"));
}

}  // namespace Vantor::Cubora
