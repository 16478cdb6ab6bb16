// Opening a world, finding and joining it, by clicks in two real games; and the ends that such a visit can take.
#include "together/OpenWorldsTest.h"
#include "common/Utils.h"
#include "engine/platform/Device.h"
#include "entities/ai/IDropManager.h"
#include "items/DropableItem.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/IPlayerManager.h"
#include "network/p2p/Peer2PeerManager.h"
#include "network/transport/relay/Host.h"
#include "network/transport/relay/TcpLogger.h"
#include "network/webapi/ServerAddresses.h"
#include "player/avatar/remote/DummyPlayerController.h"
#include "player/avatar/remote/SpectatorGO.h"
#include "services/analytics/FirebaseDynamicLinksController.h"
#include "shared/types/Guid.h"
#include "ui/Localized.h"

namespace Vantor::Cubora {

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

    // Until the land of the host lies around the guest.
    static void EnterSurvival(std::string invitation) {
        Follow(invitation);
        Steps::AwaitWorld();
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

// Hunger, a death, and what he carries.
TEST_F(InvitationTest, AGuestsLifeGoesOnWhereHeLeftIt) {
    Companion& ann = Invite("Ann");
    ann.Do([](int port) { UseRelay(port); }, int(_relay.Port()));
    Locator().GameData()->WorldData.GameType = GameType::Survival;
    OpenWorld();
    const std::string invitation = Engine::Device::Clipboard();
    ann.Do([](std::string room) { EnterSurvival(room); }, invitation);
    ann.Do(
        [](Vector3i place) {
            StandAt(place);
            Give(ItemId::Diamond, 5);
            Body().ProduceImpact(100, {}, nullptr, DamageType::Blast, nullptr);
            ASSERT_TRUE(Stats().IsDead());
        },
        At(5, 0, 5));
    auto* avatar = dynamic_cast<DummyPlayerController*>(Locator().Network()->PlayerManager()->GetPlayers().back());
    ASSERT_TRUE(avatar);
    Steps::Within(20, "her to lie down", [&] { return avatar->Body().MoveState() == MoveAnimState::Death; });
    if (Pictures::Folder()) {
        Screen::Escape();
        StandAt(At(5, 0, 2));
        Screen::Wait(3);
        Draw("ADeadFriend");
    }
    ann.Do(
        [](Vector3i place) {
            Steps::AwaitShown("OkButton", 20);
            Screen::Wait(3);
            Steps::Press({"OkButton"});
            Steps::Within(20, "a new life", [] { return !Stats().IsDead() && World().IsWorldBuilded(); });
            for (int tries = 0; Owned(ItemId::Diamond) < 5 && tries < 20; tries++) {
                for (const auto& lying : Locator().DropManager()->Items())
                    if (lying->ItemId == ItemId::Diamond) place = Utils::ToV3i(lying->ItemPosition());
                StandAt(place);
                Ticks(10);
            }
            ASSERT_EQ(Owned(ItemId::Diamond), 5) << "where he died";

            Stats().SetHunger(7);
        },
        At(5, 0, 5));
    EXPECT_EQ(avatar->Body().MoveState(), MoveAnimState::Idle);
    const auto left = ann.Do([] {
        const std::pair<Vector3i, int> now{Player().CurrentPosWorld(), Stats().Hunger()};
        LeaveWorld();
        return now;
    });
    ann.Do([](std::string room) { EnterSurvival(room); }, invitation);
    EXPECT_EQ(ann.Do([] { return std::pair(Player().CurrentPosWorld(), Stats().Hunger()); }), left);
    EXPECT_EQ(ann.Do([] { return Owned(ItemId::Diamond); }), 5);
}

}  // namespace Vantor::Cubora
