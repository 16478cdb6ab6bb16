// The line to the server breaks at each stage of a game, and the player comes back with his things.
#include "entities/ai/SpawnManagerBase.h"
#include "frame/records/Constants.h"
#include "frame/texts/Localized.h"
#include "frame/texts/UIElement.h"
#include "minigames/MinigameTest.h"
#include "network/minigames/EggWarsManager.h"
#include "network/minigames/Spectator.h"
#include "player/Backpack.h"
#include "player/IArmor.h"
#include "ui/LoadingScreenPanel.h"
#include "ui/UIManager.h"

namespace Vantor::Cubora {

struct BrokenLine : MinigameTest {
    BrokenLine() : MinigameTest(MultiplayerType::EggWars) { Server.Rules.Silence = 2; }

    void MakeMap(WorldData& world) override {
        // Each egg lies four blocks along x from its team's start. The starts have to be there
        // already, since a team without one gets no egg.
        for (const auto& [team, start] : world.TeamSpawnPoints)
            world.TeamSacredObjectPoints[team] = start + Vector3i(4, 0, 0);
    }
    static EggWarsManager& Manager() {
        return dynamic_cast<EggWarsManager&>(*Locator().Network()->MultiplayerManager());
    }
    void StartGame() {
        Join(Rival, "Bramble");
        Room().Start();
        // The room has started by now, but the client only knows once the message has reached it.
        Await([] { return Manager().IsMinigameInProgress(); });
    }
    static void Leave() {
        // The request to leave is made only after the loading screen is gone, so a player who is
        // still on his way in gets there first.
        Until([] { return !UIManager::Instance().LoadingScreenPanel().IsOpen(); });
        Locator().LeaveWorldRequest();
        ASSERT_TRUE(Screen::Tap("CancelButton")) << "whether he liked the world";
        Until([] { return Locator().MenuInjected(); });
    }
    // As from the shop: the server learns of it.
    static std::shared_ptr<Item> Buy(ItemId id, int count) {
        const auto stack = Give(id, count);
        Manager().OnItemShopItemAdded(*stack);
        return stack;
    }

    static bool IsAskedToReconnect() {
        return Screen::TextOf("Window/Message") == Localized(UIElement::ReconnectMessage);
    }
    // Both ends are asked, as one may still believe in a line that the other has given up. It
    // throws if the server keeps no place for the player.
    bool IsOnLine() { return Manager().IsConnected() && Room().Players().at(Me()).Line; }
    static bool IsReconnecting() {
        return UIManager::Instance().LoadingScreenPanel().IsOpen() &&
               Screen::TextOf("Board/Status") == Localized(UIElement::Reconnecting);
    }
    void AcceptNewLine() {
        Await([] { return IsAskedToReconnect(); });
        ASSERT_TRUE(Screen::Tap("OkButton"));
        Await([this] { return IsOnLine(); });
        // A second passes before the last check, so that a new line which breaks again at once is
        // noticed.
        Pass(1);
        EXPECT_FALSE(IsAskedToReconnect());
    }
    void BreakAndReturn() {
        Server.Cut(Me());
        AcceptNewLine();
    }
    void ExpectThings() {
        // Seventy is more than one stack of 64, so a return that brings back only the first stack
        // fails here. The helmet must be worn and must not lie in the backpack as well.
        EXPECT_EQ(Owned(ItemId::Dirt), 70);
        EXPECT_EQ(Owned(ItemId::Iron_Helmet), 0);
        ASSERT_TRUE(Player().Armor().Helmet());
        EXPECT_EQ(Player().Armor().Helmet()->ItemId, ItemId::Iron_Helmet);
    }
    void BuyThings() {
        Buy(ItemId::Dirt, 64);
        Buy(ItemId::Dirt, 6);
        // What is put on is sent to the server, as it can only give back as worn what it knows to
        // be worn.
        for (const ItemId worn : {ItemId::Iron_Helmet, ItemId::Shield})
            Player().Armor().EquipArmor(Buy(worn, 1).get(), {.send = true});
        Pass(0.5f);
        ExpectThings();
    }
};

TEST_F(BrokenLine, WhoIsBeatenVanishesUntilHeIsBack) {
    StartGame();
    // He is looked up anew each time and not kept, so the test never holds on to an entity that
    // has since been replaced.
    const auto rival = []() -> Spectator& {
        for (Entity* entity : Locator().SpawnManager()->Entities())
            if (auto* found = dynamic_cast<Spectator*>(entity)) return *found;
        throw std::logic_error("He isn't there");
    };
    const auto stand = [&] {
        const Vector3i place = At(0, 0, 3);
        PlayerDataMessage message;
        message.PosX = float(place.x);
        message.PosY = float(place.y);
        message.PosZ = float(place.z);
        Say(Rival, message);
        Await([&] { return rival().IsVisible(); });
    };
    // This goes straight from the server to the player and past the rules of the room, so the
    // rival's health changes on this client alone.
    const auto tellHealth = [&](float health) {
        UpdateHealthMessage message;
        message.UserId = Rival;
        message.Health = health;
        message.MaxHealth = 20;
        Server.Say(Me(), message.Serialize(GameServerProtocol));
    };
    stand();
    tellHealth(0);
    Await([&] { return rival().IsDead(); });
    EXPECT_TRUE(rival().IsVisible()) << "he falls first";
    Await([&] { return !rival().IsVisible(); });
    // Health makes him alive again; the place that stand then sends is where he is seen once more.
    tellHealth(20);
    Await([&] { return !rival().IsDead(); });
    stand();
}

TEST_F(BrokenLine, WhoClosesHisWindowKeepsNobodyWaiting) {
    StartGame();
    // Held from before, as the player can no longer be used to find the room once he has gone.
    const auto room = Server.RoomOf(Me());
    Locator().EngineEvents()->ApplicationQuit().Raise();
    Await([&] { return room->State() == WorldState::GameEnded; });
}

TEST_F(BrokenLine, AtEachStageThePlayerReturns) {
    BreakAndReturn();
    EXPECT_EQ(Room().State(), WorldState::Pending);

    StartGame();
    BuyThings();
    EXPECT_TRUE(Player().Armor().LeftShield());
    BreakAndReturn();
    ExpectThings();
    // Exactly one: the shield that was worn is neither lost nor given twice.
    EXPECT_EQ(Owned(ItemId::Shield), 1) << "it comes back into the backpack";
    Hit(Rival, 1);
    EXPECT_LT(Health(), 20) << "the game goes on";

    // Far more than his 20 health, so one blow is enough however much the last one took.
    Hit(Rival, 100);
    ASSERT_TRUE(Player().Deceased());
    BreakAndReturn();
    // His things fell to the ground when he was beaten. The server must not hand them out again to
    // someone who returns before his respawn.
    EXPECT_EQ(Owned(ItemId::Dirt), 0);
    EXPECT_FALSE(Player().Armor().Helmet());
    Await([] { return Screen::TextOf("RespawnButton") == "Respawn"; });
    ASSERT_TRUE(Screen::Tap("RespawnButton"));
    Await([] { return !Player().Deceased(); });
    EXPECT_EQ(Health(), 20);

    // There is nothing to return to.
    Room().Leave(Rival);
    Await([] { return !Manager().IsMinigameInProgress(); });
    Server.Cut(Me());
    // Long enough for the question to have come up if it were going to.
    Pass(10);
    EXPECT_FALSE(IsAskedToReconnect());
    Leave();
}

// He would walk off his island, which he sees nothing of behind what is told him.
TEST_F(BrokenLine, NobodyMovesUntilTheServerHasAnswered) {
    const auto hasWalked = [] {
        const Engine::Vector3 before = Player().TrPosition();
        HoldKeys({'w'}, 10);
        return Engine::Distance(before, Player().TrPosition()) > 0.5f;
    };
    StartGame();
    // Shows that the keys do move him, without which standing still further down would prove
    // nothing.
    EXPECT_TRUE(hasWalked());
    Server.Cut(Me());
    Await([] { return IsAskedToReconnect(); });
    // A busy server takes the new line but doesn't answer on it, which holds the client between
    // being connected and being back in the game.
    Server.SetBusy(true);
    ASSERT_TRUE(Screen::Tap("OkButton"));
    EXPECT_TRUE(IsReconnecting());
    EXPECT_FALSE(hasWalked());
    Server.SetBusy(false);
    Await([this] { return IsOnLine(); });
    Pass(0.2f);
    EXPECT_FALSE(UIManager::Instance().LoadingScreenPanel().IsOpen());
    EXPECT_TRUE(hasWalked());
}

TEST_F(BrokenLine, WhoNeverGetsAnAnswerCanLeave) {
    StartGame();
    Server.Cut(Me());
    Await([] { return IsAskedToReconnect(); });
    Server.SetBusy(true);
    ASSERT_TRUE(Screen::Tap("OkButton"));
    // The first yes ran out without an answer, so he is asked again. The second try is the one he
    // breaks off, from the loading screen.
    Await([] { return IsAskedToReconnect(); });
    ASSERT_TRUE(Screen::Tap("OkButton"));
    ASSERT_TRUE(IsReconnecting());
    ASSERT_TRUE(Screen::Tap("CancelButton"));
    ASSERT_TRUE(Screen::Tap("CancelButton")) << "whether he liked the world";
    Until([] { return Locator().MenuInjected(); });
}

TEST_F(BrokenLine, AnEndThatCannotBeReadEndsNothing) {
    StartGame();
    MessageBytes end = EndGameMessage().Serialize(GameServerProtocol);
    // Without its last byte the message can't be read in full. It has to be dropped with one
    // error, while the game and the line go on.
    end.resize(end.size() - 1);
    ExpectErrors(1);
    Server.Say(Me(), end);
    Pass(0.5f);
    EXPECT_TRUE(Manager().IsMinigameInProgress());
    BreakAndReturn();
}

TEST_F(BrokenLine, WhileHeFallsTheQuestionStays) {
    StartGame();
    Hit(Rival, 100);
    Server.Cut(Me());
    Await([] { return IsAskedToReconnect(); });
    Await([] { return Screen::Shows("RespawnButton"); });
    // The respawn button has come up in the meantime and must not have pushed the question away,
    // which AcceptNewLine still has to find.
    Pass(0.5f);
    AcceptNewLine();
    Await([] { return Screen::TextOf("RespawnButton") == "Respawn"; });
    ASSERT_TRUE(Screen::Tap("RespawnButton"));
    Await([] { return !Player().Deceased(); });
}

// The server has given up his place by then.
TEST_F(BrokenLine, WhoGivesUpWhileHeFallsGetsToTheMenu) {
    StartGame();
    Hit(Rival, 100);
    Server.Cut(Me());
    Await([] { return IsAskedToReconnect(); });
    ASSERT_TRUE(Screen::Tap("CancelButton"));
    // His no is carried out only after the fall has ended, so the test waits for that before it
    // looks for the next window.
    Await([] { return Screen::Shows("RespawnButton"); });
    Pass(0.5f);
    EXPECT_EQ(Screen::TextOf("Window/Message"), Localized(UIElement::DoYouLikeThisWorldMessage));
    ASSERT_TRUE(Screen::Tap("CancelButton"));
    Until([] { return Locator().MenuInjected(); });
}

TEST_F(BrokenLine, AfterSilenceAndPausesTheThingsAreThere) {
    StartGame();
    BuyThings();
    // Unlike a cut, this closes nothing. The client has to notice by itself that it no longer
    // hears from the server.
    Server.FallSilent(Me());
    Await([] { return IsAskedToReconnect(); });
    AcceptNewLine();
    ExpectThings();

    const auto pause = [](int seconds) {
        Engine::SetPaused(true);
        // Twenty ticks make a second, so a pause of 60 runs through 1200 ticks. The first pause is
        // short enough for the line to last, the second isn't and leads to the question.
        for (int i = 0; i < seconds; i++) Ticks(20);
        Engine::SetPaused(false);
    };
    pause(60);
    Pass(1);
    EXPECT_TRUE(IsOnLine());
    EXPECT_FALSE(IsAskedToReconnect());
    ExpectThings();
    pause(200);
    AcceptNewLine();
    ExpectThings();
}

TEST_F(BrokenLine, MinimisedBeforeTheServerIsFoundHeIsNotAsked) {
    // The fixture has already brought him into a game, and this test needs the way in from its
    // beginning.
    Leave();
    // The request for a server hangs, so he is minimised while there is no line yet that could
    // break. It is answered during the pause.
    Api.SpoilAll("GetHost", Mishap::Stall);
    EnterMap();
    Engine::SetPaused(true);
    Api.Mend();
    Ticks(100);
    Engine::SetPaused(false);
    // The room is checked first, because before he has joined there is none to ask for his line.
    Await([this] { return Server.RoomOf(Me()) && IsOnLine(); });
    Pass(3);
    EXPECT_TRUE(IsOnLine());
    EXPECT_FALSE(IsAskedToReconnect());
    BreakAndReturn();
}

TEST_F(BrokenLine, WhileTheLandIsLoadedThePlayerIsAsked) {
    Leave();
    // More land to load leaves enough time for the closed server to be noticed before the world is
    // ready.
    Locator().GameSettings()->SetRenderDistance(Constants::RenderDefaultHighAndroid);
    Server.SetClosed(true);
    EnterMap();
    Await([] { return IsAskedToReconnect(); });
    Server.SetClosed(false);
    AcceptNewLine();
    Await([] { return World().IsWorldBuilded(); });
}

}  // namespace Vantor::Cubora
