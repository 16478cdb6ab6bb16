// Opening a world, finding and joining it, by clicks in two real games; and the ends that such a visit can take.
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/Peer2PeerManager.h"
#include "network/p2p/lan/LanWorldsController.h"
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
        Steps::Within(5, "the loading screen to go",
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
        Steps::Within(10, "a word", [] { return UIManager::Instance().IsOpen(PanelType::DialogPanel); });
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
        Steps::Within(20, "the menu", [] { return Locator().MenuInjected(); });
        return Dialog();
    }),
              Localized(UIElement::HostClosedWorld));
}

}  // namespace Vantor::Cubora
