// Opening a world, finding and joining it, by clicks in two real games; and the ends that such a visit can take.
#include "engine/platform/Device.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/Peer2PeerManager.h"
#include "network/p2p/lan/LanWorldsController.h"
#include "network/transport/relay/Host.h"
#include "network/transport/relay/TcpLogger.h"
#include "network/webapi/ServerAddresses.h"
#include "services/analytics/FirebaseDynamicLinksController.h"
#include "shared/types/Guid.h"
#include "support/Pictures.h"
#include "support/Steps.h"
#include "support/TogetherTest.h"
#include "ui/LoadingScreenPanel.h"
#include "ui/Localized.h"
#include "ui/UIManager.h"

namespace Vantor::Cubora {

struct OpenWorldsTest : TogetherTest {
    OpenWorldsTest()
        : TogetherTest(GameType::Creative, Pictures::Folder() ? Pictures::Options(1280, 720) : Engine::Options{}) {}

    // Worlds are announced in real time, in which a minute of play takes six seconds.
    void SetUp() override {
        LanWorldsController::Timeout = 4;
        TogetherTest::SetUp();
    }
    static constexpr const char* Banner = "NearbyWorldBanner(Clone)";
    static void Draw(const std::string& name) {
        if (Pictures::Folder()) Pictures::Take(name);
    }
    static void OpenWorld() {
        Steps::Within(60, "the loading screen to go",
                      [] { return !UIManager::Instance().LoadingScreenPanel().IsOpen(); });
        Screen::Escape();
        Screen::Wait(0.5f);
        Draw("GameMenu");
        Steps::Press({"OpenButton"});
        Screen::Wait(0.5f);
    }
    // From the title, with a world to find.
    static void ClickNearbyWorld() {
        Steps::Press({"MultiplayerButton"});
        Draw("Searching");
        Steps::AwaitShown(Banner, 60);
        Draw("NearbyWorlds");
        Steps::Press({Banner});
        Draw("Connecting");
    }
    static std::string Dialog() {
        Steps::Within(60, "a word", [] { return UIManager::Instance().IsOpen(PanelType::DialogPanel); });
        Screen::Wait(0.5f);
        Draw("Dialog");
        const std::string text = Screen::TextOf("Window/Message");
        Steps::Press({"Buttons/OkButton"});
        return text;
    }
};

TEST_F(OpenWorldsTest, AFriendFindsTheWorldAndComesInByClicks) {
    Companion& ann = Invite("Ann");
    OpenWorld();
    Draw("OpenWorld");
    EXPECT_TRUE(Screen::Shows("OpenNote"));
    ann.Do([] {
        ClickNearbyWorld();
        Steps::AwaitWorld();
        Draw("Guest");
    });
    EXPECT_EQ(Locator().Network()->Peer2PeerManager()->GetPlayers().size(), 2u);

    Steps::Press({"CloseWorldButton"});
    EXPECT_TRUE(Screen::Shows("OpenButton"));
    EXPECT_FALSE(Screen::Shows("OpenNote"));
    EXPECT_EQ(ann.Do([] {
        Steps::Within(60, "the menu", [] { return Locator().MenuInjected(); });
        return Dialog();
    }),
              Localized(UIElement::HostClosedWorld));
}

TEST_F(OpenWorldsTest, OneWorldIsOpenOnAComputer) {
    Companion& ben = Invite("Ben");
    ben.Do([] {
        PlayNewWorld(GameType::Creative);
        OpenWorld();
    });
    OpenWorld();
    EXPECT_EQ(Dialog(), Localized(UIElement::WorldPortTaken));
    EXPECT_TRUE(Screen::Shows("OpenButton"));
}

// Its relay runs here, where it takes the place of one for everybody.
struct InvitationTest : OpenWorldsTest {
    void SetUp() override {
        OpenWorldsTest::SetUp();
        ASSERT_TRUE(_relay.Start("", 0));
        UseRelay(_relay.Port());
    }
    void TearDown() override {
        ServerAddresses::Edit().Relay.clear();
        OpenWorldsTest::TearDown();
    }
    static void UseRelay(int port) { ServerAddresses::Edit().Relay = "127.0.0.1:" + std::to_string(port); }
    static void Follow(const std::string& invitation) {
        Steps::AwaitMenu();
        FirebaseDynamicLinksController::LoadFromMainMenu(invitation);
    }

    Relay::Host _relay{std::make_shared<Relay::TcpLogger>()};
};

TEST_F(InvitationTest, LeadsIntoASurvivalWorld) {
    Companion& ann = Invite("Ann");
    ann.Do([](int port) { UseRelay(port); }, int(_relay.Port()));
    Locator().GameData()->WorldData.GameType = GameType::Survival;
    OpenWorld();
    Draw("OpenAnywhere");
    EXPECT_EQ(Screen::TextOf("OpenNote"), Localized(UIElement::OpenAnywhereNote));
    ann.Do(
        [](std::string invitation) {
            Follow(Guid::NewGuid().ToString());
            Screen::Wait(2);
            Draw("ConnectingToNobody");
            Steps::Press({"CancelButton"});
            EXPECT_FALSE(Locator().Network()->Peer2PeerManager()->IsRunning());
            Follow(invitation);
            Steps::AwaitWorld();
        },
        Engine::Device::Clipboard());
    EXPECT_EQ(Locator().Network()->Peer2PeerManager()->GetPlayers().size(), 2u);
}

}  // namespace Vantor::Cubora
