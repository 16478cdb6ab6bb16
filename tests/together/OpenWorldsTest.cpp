// Opening a world, finding and joining it, by clicks in two real games; and the ends that such a visit can take.
#include "together/OpenWorldsTest.h"
#include "common/Utils.h"
#include "engine/platform/Device.h"
#include "entities/ai/IDropManager.h"
#include "frame/texts/Localized.h"
#include "items/DropableItem.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/IPlayerManager.h"
#include "network/p2p/Peer2PeerManager.h"
#include "network/transport/RelayNetwork.h"
#include "network/transport/relay/Host.h"
#include "network/transport/relay/TcpLogger.h"
#include "network/webapi/ServerAddresses.h"
#include "player/avatar/remote/DummyPlayerController.h"
#include "player/avatar/remote/SpectatorGO.h"
#include "services/analytics/FirebaseDynamicLinksController.h"
#include "shared/types/Guid.h"
#include "tileentities/Chest.h"
#include "tileentities/ITileEntityManager.h"
#include "transport/RelayTester.h"

namespace Vantor::Cubora {

TEST_F(OpenWorldsTest, AFriendFindsTheWorldAndComesInByClicks) {
    Companion& ann = Invite("Ann");
    OpenWorld();
    Draw("OpenWorld");
    EXPECT_TRUE(Screen::Shows("OpenNote"));
    ann.Do([] {
        ClickNearbyWorld();
        // Do returns only when her world is there, so the host can count two players below without
        // waiting.
        Steps::AwaitWorld();
        Draw("Guest");
    });
    EXPECT_EQ(Locator().Network()->Peer2PeerManager()->GetPlayers().size(), 2u);

    // The host stays in his world and can open it again, while the guest is sent to the menu and
    // told why.
    Steps::Press({"CloseWorldButton"});
    EXPECT_TRUE(Screen::Shows("OpenButton"));
    EXPECT_FALSE(Screen::Shows("OpenNote"));
    // Her dialog's text comes back as the result and is compared here. She has to reach the menu
    // first, as the dialog is awaited there.
    EXPECT_EQ(ann.Do([] {
        Steps::Within(60, "the menu", [] { return Locator().MenuInjected(); });
        return Dialog();
    }),
              Localized(UIElement::HostClosedWorld));
}

TEST_F(OpenWorldsTest, OneWorldIsOpenOnAComputer) {
    Companion& ben = Invite("Ben");
    // Do waits until Ben's world is open, so he is sure to be first and this game the one that is
    // refused.
    ben.Do([] {
        PlayNewWorld(GameType::Creative);
        OpenWorld();
    });
    OpenWorld();
    EXPECT_EQ(Dialog(), Localized(UIElement::WorldPortTaken));
    // A refusal leaves the world closed, so the button to open it is still offered.
    EXPECT_TRUE(Screen::Shows("OpenButton"));
}

// Its relay runs here, where it takes the place of one for everybody.
struct InvitationTest : OpenWorldsTest {
    void SetUp() override {
        OpenWorldsTest::SetUp();
        // Port 0 takes any free port, and UseRelay can ask for it only after the start. The guests
        // are processes of their own, so each test hands them the number too.
        ASSERT_TRUE(_relay.Start("", 0));
        UseRelay(_relay.Port());
    }
    void TearDown() override {
        // The address outlives the fixture within this process; left in place, it would send later
        // tests to a relay that is gone.
        ServerAddresses::Edit().Relay.clear();
        OpenWorldsTest::TearDown();
    }
    static void UseRelay(int port) { ServerAddresses::Edit().Relay = "127.0.0.1:" + std::to_string(port); }
    // The menu has to be there first, because the invitation is loaded from it.
    static void Follow(const std::string& invitation) {
        Steps::AwaitMenu();
        FirebaseDynamicLinksController::LoadFromMainMenu(invitation);
    }

    static std::shared_ptr<Chest> ChestAt(Vector3i cell) { return Locator().TileEntityManager()->GetChest(cell); }
    // Until the land of the host lies around the guest.
    static void EnterSurvival(std::string invitation) {
        Follow(invitation);
        Steps::AwaitWorld();
    }

    // As a member it keeps running through TearDown and goes only with the fixture.
    Relay::Host _relay{std::make_shared<Relay::TcpLogger>()};
};

TEST_F(InvitationTest, LeadsIntoASurvivalWorld) {
    Companion& ann = Invite("Ann");
    ann.Do([](int port) { UseRelay(port); }, int(_relay.Port()));
    // The fixture begins as a creative world, so the type is changed in the record before the
    // world opens.
    Locator().GameData()->WorldData.GameType = GameType::Survival;
    OpenWorld();
    Draw("OpenAnywhere");
    EXPECT_EQ(Screen::TextOf("OpenNote"), Localized(UIElement::OpenAnywhereNote));
    ann.Do(
        [](std::string invitation) {
            // A fresh id belongs to no host, so the guest keeps connecting until she cancels. The
            // session must have stopped then, and the true invitation that follows has to work in
            // the same game.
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

    Steps::Press({"QuitButton"});
    // Dialog also presses the OK button, so reading the warning confirms it. That closes the
    // world, and Ann gets her own dialog.
    EXPECT_EQ(Dialog(), Localized(UIElement::LeavingClosesWorld));
    ann.Do([] { EXPECT_EQ(Dialog(), Localized(UIElement::HostClosedWorld)); });
}

// Two who copied the folder of a world have the same room in its record.
TEST_F(InvitationTest, LeadsToWhoSentItAlsoFromACopyOfAWorld) {
    // Plays another host that the relay knows before this world opens; its greeting is awaited so
    // that the order is certain.
    RelayTester other(_relay.Port(), 77, RelayTester::Role::Host, 1);
    EXPECT_EQ(other.SayHello().Next(), "hello 77 host");
    Companion& ann = Invite("Ann");
    ann.Do([](int port) { UseRelay(port); }, int(_relay.Port()));
    // Replaced before OpenWorld, so that the world is opened under this id and not under its own.
    Locator().GameData()->Peer2PeerId = Guid(std::vector<uint8_t>(16, 1)).ToString();
    Locator().GameData()->WorldData.GameType = GameType::Survival;
    OpenWorld();
    // Zero means that the relay hasn't given this host a connection yet. Ann is sent only after
    // that.
    Until([] { return RelayNetwork::ConnectionId() != 0; });
    ann.Do([](std::string invitation) { EnterSurvival(invitation); }, Engine::Device::Clipboard());
    // Two players here show that she came to this game and not to the other host.
    EXPECT_EQ(Locator().Network()->Peer2PeerManager()->GetPlayers().size(), 2u);
}

// Hunger, a death, what each carries, and a chest for all.
TEST_F(InvitationTest, FourLiveInASurvivalWorldAndGoOnWhereTheyLeftIt) {
    std::vector<Companion*> guests;
    for (const char* name : {"Ann", "Ben", "Eve"}) guests.push_back(&Invite(name));
    for (Companion* guest : guests) guest->Do([](int port) { UseRelay(port); }, int(_relay.Port()));
    Locator().GameData()->WorldData.GameType = GameType::Survival;
    OpenWorld();
    UIManager::Instance().ReturnToMainPanel();
    const std::string invitation = Engine::Device::Clipboard();
    // All begin before the first is waited for, so they load and join at the same time and not in
    // turn.
    const auto enter = [&](std::initializer_list<Companion*> who) {
        for (Companion* guest : who) guest->Begin([](std::string room) { EnterSurvival(room); }, invitation);
        for (Companion* guest : who) guest->Finish();
    };
    Companion &ann = *guests[0], &ben = *guests[1], &eve = *guests[2];
    enter({&ann, &ben, &eve});
    const auto areFour = [] { return Locator().Network()->PlayerManager()->Count() == 4; };
    Until(areFour);
    // The host knowing of four doesn't mean that a guest does, so Eve is asked as well.
    eve.Do([] { Until([] { return Locator().Network()->PlayerManager()->Count() == 4; }); });

    // --- A chest: each puts three lumps of coal in, and takes two out
    const Vector3i chest = At(2, 0, 2);
    Put(chest, BlockData(ItemId::Chest));
    // The deeds below wait for what the others do, so they must run side by side. One after
    // another, the first would wait for coal that nobody has put in yet.
    const auto all = [&](auto deed) {
        for (Companion* guest : guests) guest->Begin(deed, chest);
        deed(chest);
        for (Companion* guest : guests) guest->Finish();
    };
    all([](Vector3i cell) {
        Until([=] { return ChestAt(cell) != nullptr; });
        ChestAt(cell)->PutToChest(Player(), *Give(ItemId::Coal, 3), 3);
        // Four times three makes 12, so nobody goes on before he sees the lumps of all.
        Until([=] { return ChestAt(cell)->ItemAvailable(ItemId::Coal) == 12; });
    });
    all([](Vector3i cell) {
        ChestAt(cell)->CheckItem(Player(), *ChestAt(cell)->GetItems()[0], 2);
        // Four times two are taken, and 12 - 8 leaves 4. Each gave away all three of his own, so
        // he has exactly the two he took.
        Until([=] { return ChestAt(cell)->ItemAvailable(ItemId::Coal) == 4; });
        EXPECT_EQ(Owned(ItemId::Coal), 2);
    });

    // --- One dies, and another is hungry
    ben.Begin([] {
        // Lowered first, so that eating has something to fill. Ben eats while Ann dies, and is
        // waited for only after her return.
        Stats().SetHunger(7);
        Give(ItemId::Bread, 2);
        HoldUntil([] { return Owned(ItemId::Bread) == 1; });
        EXPECT_GT(Stats().Hunger(), 7);
    });
    ann.Do(
        [](Vector3i place) {
            // Fixes the place where her things will lie; the same cell is given to her again for
            // the search.
            StandAt(place);
            Give(ItemId::Diamond, 5);
            Body().ProduceImpact(100, {}, nullptr, DamageType::Blast, nullptr);
            ASSERT_TRUE(Stats().IsDead());
        },
        At(5, 0, 5));
    // Set by the search below and asked again after her new life, so the avatar has to be the same
    // object throughout.
    const DummyPlayerController* fallen = nullptr;
    Steps::Within(20, "her to lie down", [&] {
        for (INetworkPlayer* player : Locator().Network()->PlayerManager()->GetPlayers()) {
            const auto* avatar = dynamic_cast<DummyPlayerController*>(player);
            if (avatar && avatar->Body().MoveState() == MoveAnimState::Death) fallen = avatar;
        }
        return fallen != nullptr;
    });
    // Only for the pictures; without a folder for them the host doesn't move.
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
            const auto hasAll = [] { return Owned(ItemId::Diamond) == 5 && Owned(ItemId::Coal) == 2; };
            // Each round walks to the last thing that lies about, and stays at the last known
            // place if there is none. Diamonds and coal are separate stacks, so one walk may not
            // be enough.
            for (int tries = 0; !hasAll() && tries < 20; tries++) {
                for (const auto& lying : Locator().DropManager()->Items()) place = Utils::ToV3i(lying->ItemPosition());
                StandAt(place);
                Ticks(10);
            }
            ASSERT_TRUE(hasAll()) << "where she died";
        },
        At(5, 0, 5));
    Steps::Within(20, "her to stand again", [&] { return fallen->Body().MoveState() != MoveAnimState::Death; });
    ben.Finish();

    // --- Both leave and come back
    struct Life {
        Vector3i Place;
        int Hunger, Diamonds, Bread, Coal;
        // Compares every field, so a single changed number or another place fails the test.
        bool operator==(const Life&) const = default;
    };
    const auto live = [] {
        return Life{Player().CurrentPosWorld(), Stats().Hunger(), Owned(ItemId::Diamond), Owned(ItemId::Bread),
                    Owned(ItemId::Coal)};
    };
    // Taken right before they leave, as hunger and place would change in play.
    const Life anns = ann.Do(live), bens = ben.Do(live);
    for (Companion* guest : {&ann, &ben}) guest->Begin([] { LeaveWorld(); });
    for (Companion* guest : {&ann, &ben}) guest->Finish();
    // The host and Eve remain. Without this wait the two who left might still be counted, and
    // areFour would hold before they are back.
    Until([] { return Locator().Network()->PlayerManager()->Count() == 2; });
    enter({&ann, &ben});
    Until(areFour);
    EXPECT_EQ(ann.Do(live), anns);
    EXPECT_EQ(ben.Do(live), bens);
}

}  // namespace Vantor::Cubora
