// A real game in a world that several visit, with the others as bare clients.
#include "entities/ai/SpawnManagerBase.h"
#include "frame/texts/Localized.h"
#include "frame/texts/UIElement.h"
#include "items/Item.h"
#include "minigames/BareClient.h"
#include "network/PlayerCodes.h"
#include "network/chat/ChatManager.h"
#include "network/minigames/BaseMultiplayerModeManager.h"
#include "network/minigames/Spectator.h"
#include "player/avatar/hands/TPHandController.h"
#include "player/avatar/remote/SpectatorGO.h"
#include "shared/messages/MinigameMessages.h"
#include "shared/util/EnumNames.h"
#include "support/GameServerInFrames.h"
#include "support/Pictures.h"
#include "support/PlayTest.h"
#include "support/Screen.h"
#include "ui/UIManager.h"
#include "ui/chat/CloudMessageViewer.h"

namespace Vantor::Cubora {

// A flat creative world, marked as one that others may visit, is opened by the real game. The
// others are BareClients that speak their messages straight to Server, so a test decides word by
// word what the game gets to hear.
struct Visit : PlayTest {
    explicit Visit(Engine::Options options = {}) : PlayTest(GameType::Creative, std::move(options)) {}

    // Server is joined to Api before the program starts. On return the land is whole, but the line
    // to the server may still be on its way, so each test that needs it waits for IsInRoom first.
    void SetUp() override {
        Server.Join(Api);
        StartProgram(SmallRenderDistance);
        EnterSharedWorld();
        Until([] { return MissingChunks() == 0 && World().IsWorldBuilded(); });
        Ticks(10);
    }
    // CreateWorld makes a world of one's own. The type and the shared id have to be in its data
    // before EnterWorld, so that it is entered as a shared one.
    static void EnterSharedWorld() {
        CreateWorld(1, GameType::Creative, WorldType::Flat);
        WorldData& world = Locator().GameData()->WorldData;
        world.MultiplayerType = MultiplayerType::Spectator;
        world.SharedInfo.UniqeId = std::to_string(WorldId);
        EnterWorld();
    }

    static BaseMultiplayerModeManager& Mode() { return Engine::Need(Locator().Network()->MultiplayerManager()); }
    // The server knows players by number. CodePlayerId writes that number for the game's own
    // player id into its second argument.
    int64_t OwnId() const {
        int64_t id = 0;
        Helper::CodePlayerId(Player().PlayerId(), id);
        return id;
    }
    // Both sides have to agree: the server keeps a room for the player, and the game counts itself
    // as connected. After a cut, one of them may still hold while the other doesn't.
    bool IsInRoom() const { return Server.RoomOf(OwnId()) && Mode().IsConnected(); }
    // Null while he has no entity. One who is hidden is still found, so ask IsVisible as well
    // where that matters.
    static Spectator* Find(int64_t id) {
        for (Entity* entity : Locator().SpawnManager()->Entities())
            if (auto* visitor = dynamic_cast<Spectator*>(entity); visitor && visitor->UserId() == id) return visitor;
        return nullptr;
    }
    // Messages take a while on their way, however fast the frames are.
    template <class Condition>
    static bool Soon(Condition reached, float frame = 0.05f) {
        // 5000 rounds with 2 ms of sleep leave a message at least ten seconds of real time, while
        // the game goes on by 5000 * 0.05 = 250 seconds. What is true already returns without a
        // single step.
        for (int i = 0; i < 5000 && !reached(); i++) {
            Engine::Step(frame);
            Engine::Settle();
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
        }
        // Asked once more after the loop, so a condition that changes something when asked may
        // answer differently here than the one that ended the loop.
        return reached();
    }
    // The filter is worked out from the same x and z as the position, so the two agree. Whoever
    // changes the place afterwards has to renew the filter, too.
    static PlayerDataMessage Standing(Engine::Vector3 place, float yaw = 90) {
        PlayerDataMessage message;
        message.PosX = place.x;
        message.PosY = place.y;
        message.PosZ = place.z;
        message.Yaw = yaw;
        message.Filter = ComplexFilter(place.x, place.z, 0).Filter;
        return message;
    }
    static std::string Chat() { return Locator().Network()->ChatManager()->GetMessages(10); }

    // Declared before Server, and so destroyed after it: the server is joined to this one for as
    // long as it lives.
    StandInApi Api;
    GameServerInFrames Server;
};

TEST_F(Visit, OthersAreSeenAndHeard) {
    ASSERT_TRUE(Soon([&] { return IsInRoom(); }));
    const Engine::Vector3 beside = Player().TrPosition() + Engine::Vector3(0, 0, 4);
    BareClient ann(Server, 11, "Ann");
    // Has to be set before Greet, which sends the greeting. It decides that the entity below is a
    // SpectatorGirl.
    ann.Greeting.Gender = 0;
    ann.Greet(MultiplayerType::Spectator, InitSpectatorMessage());
    ann.Say(Standing(beside));
    ASSERT_TRUE(Soon([] { return Find(11) && Find(11)->IsVisible(); }));
    // Kept through her trip to the other dimension, where she is hidden but not removed. After her
    // DisconnectMessage the entity goes, and the reference with it.
    Spectator& visitor = *Find(11);
    EXPECT_EQ(visitor.Id(), EntityId::SpectatorGirl);
    EXPECT_TRUE(Engine::Need(visitor.View()).IsVisible()) << "not only her name";
    EXPECT_NEAR((visitor.Position() - beside).Length(), 0, 0.01f);
    EXPECT_NEAR(visitor.Rotation().EulerAngles().y, 90, 1);

    UpdateEquipmentMessage torch;
    torch.Item = GameRules::Stack(ItemId::Torch, 1);
    torch.ArmorType = ArmorType::InHand;
    // Looked at only near the end, at ItemInHand, so the torch also has to outlast the time in
    // which she is hidden.
    ann.Say(torch);
    ChatMessage hello;
    hello.Message = "Good day";
    ann.Say(hello);
    ASSERT_TRUE(Soon([] { return Chat().find("Good day") != std::string::npos; }));
    const auto speech = visitor.View()->GetObject().GetComponentInChildren<CloudMessageViewer>();
    const Engine::SceneObject& bubble = speech->GetTransform().Find("Board/Bubble")->GetObject();
    EXPECT_TRUE(bubble.ActiveInHierarchy());
    // The same coordinates in another dimension, so nothing but the dimension can be what hides
    // her.
    PlayerDataMessage elsewhere = Standing(beside);
    elsewhere.Dimension = uint8_t(DimensionType::Nether);
    ann.Say(elsewhere);
    ASSERT_TRUE(Soon([&] { return !visitor.IsVisible(); }));
    // Five seconds at 20 ticks each, in which the time of the bubble runs out unseen. When she
    // comes back, it must not open again.
    Ticks(100);
    ann.Say(Standing(beside));
    ASSERT_TRUE(Soon([&] { return visitor.IsVisible(); }));
    EXPECT_FALSE(bubble.ActiveInHierarchy()) << "she said it long ago";
    EXPECT_EQ(visitor.SpectatorData().ItemInHand.ItemId, ItemId::Torch);

    // She hears and sees the player, too.
    EXPECT_EQ(ann.Await<HelloMessage>(MessageType::Hello, 2).UserId, OwnId());
    Mode().SendChatMessage(false, 0, "And to you");
    // A step aside and a new thing in his hand give the game something to report, and the wait
    // below wants at least one PlayerData besides the chat line.
    StandAt(Player().CurrentPosWorld() + Vector3i(3, 0, 0));
    Give(ItemId::Diamond_Sword);
    ASSERT_TRUE(Soon([&] { return !ann.All(MessageType::Chat).empty() && !ann.All(MessageType::PlayerData).empty(); }));
    EXPECT_TRUE(Soon([] { return Chat().find("And to you") != std::string::npos; })) << "the server tells all";

    ann.Say(DisconnectMessage());
    EXPECT_TRUE(Soon([] { return !Find(11); }));
    EXPECT_FALSE(Locator().Network()->ChatManager()->Players().contains(11));
}

TEST_F(Visit, GoesOnAfterSilenceAndPauses) {
    ASSERT_TRUE(Soon([&] { return IsInRoom(); }));
    BareClient ann(Server, 11, "Ann");
    ann.Greet(MultiplayerType::Spectator, InitSpectatorMessage());
    ann.Say(Standing(Player().TrPosition()));
    ASSERT_TRUE(Soon([] { return Find(11); }));

    // The line isn't cut here, the server merely says nothing more, so the game has to notice by
    // itself that it is alone.
    Server.FallSilent(OwnId());
    // The loss is awaited before the return. Otherwise the next wait could be content with the old
    // connection, which still looks whole.
    ASSERT_TRUE(Soon([&] { return !Mode().IsConnected(); }));
    ASSERT_TRUE(Soon([&] { return Mode().IsConnected() && Find(11); }));
    Server.Cut(OwnId());
    ASSERT_TRUE(Soon([&] { return !Find(11); }));
    ASSERT_TRUE(Soon([&] { return Mode().IsConnected() && Find(11); }));

    // Pauses of 60 * 20 = 1200 and 200 * 20 = 4000 ticks. Whether the line held or was made anew
    // doesn't matter, as long as he is in the room and sees Ann again.
    for (int seconds : {60, 200}) {
        SCOPED_TRACE(seconds);
        Engine::SetPaused(true);
        for (int i = 0; i < seconds; i++) Ticks(20);
        Engine::SetPaused(false);
        Ticks(1);
        EXPECT_TRUE(Soon([&] { return IsInRoom() && Find(11); }));
    }
    EXPECT_TRUE(Server.Complaints.empty());
}

TEST_F(Visit, AnotherDeviceTakesThePlace) {
    ASSERT_TRUE(Soon([&] { return IsInRoom(); }));
    // Greets with the player's own number, so for the server it is the same player on a second
    // line.
    BareClient other(Server, OwnId(), "Self");
    other.Greet(MultiplayerType::Spectator, InitSpectatorMessage());
    ASSERT_TRUE(Soon([] { return Screen::TextOf("Window/Message") == Localized(UIElement::PlaceTaken); }));
    // 16 * 20 = 320 ticks, or sixteen seconds, in which the game could come back and push the
    // other one out again.
    for (int i = 0; i < 16; i++) Ticks(20);
    EXPECT_TRUE(Server.RoomOf(OwnId())->Players().at(OwnId()).Line) << "the other one stays";
    ASSERT_TRUE(Screen::Tap("OkButton"));
    ASSERT_TRUE(Screen::Tap("CancelButton")) << "whether he liked the world";
    Until([] { return Locator().MenuInjected(); });
    EXPECT_FALSE(Locator().Network()->MultiplayerManager());
}

// Others wouldn't see it.
TEST_F(Visit, TheLandStaysAsItIs) {
    ASSERT_TRUE(Soon([&] { return IsInRoom(); }));
    Vector3i ground = Player().CurrentPosWorld() + Vector3i(12, 0, 12);  // the start itself is protected everywhere
    // The lowest four bits give the place within a column 16 wide, for negative coordinates as
    // well: -3 & 15 is 13.
    ground.y = Engine::Need(World().GetChunk(ground)).GetHeight(ground.x & 15, ground.z & 15);
    // 5 * 4 * 5 = 100 cells, from one below the ground to two above it. What is placed, lit, dug
    // or sown around the target shows up in one of them.
    std::vector<Vector3i> near;
    for (int x = -2; x <= 2; x++)
        for (int y = -1; y <= 2; y++)
            for (int z = -2; z <= 2; z++) near.push_back(ground + Vector3i(x, y, z));
    const auto land = [&] {
        std::vector<BlockData> cells;
        for (const Vector3i cell : near) cells.push_back(World().GetBlockData(cell));
        return cells;
    };
    // Lays the kind over all 25 cells of the ground's layer. It changes the land itself, so the
    // picture for comparison has to be taken after it.
    const auto cover = [&](ItemId kind) {
        for (const Vector3i cell : near)
            if (cell.y == ground.y) Put(cell, BlockData({.ItemId = kind}));
    };
    StandAt(ground + Vector3i(0, 1, -2));
    // Each pair would change the land in a world of one's own. The first one names std::pair, from
    // which the type of the list is deduced; the bare braces after it follow.
    for (const auto& [held, kind] : {std::pair(ItemId::Stone, ItemId::Dirt),
                                     {ItemId::Flint_and_Steel, ItemId::Wood},
                                     {ItemId::Flint_and_Steel, ItemId::TNT},
                                     {ItemId::Wooden_Hoe, ItemId::Dirt},
                                     {ItemId::Seeds, ItemId::Farmland}}) {
        SCOPED_TRACE(ToString(held) + " on " + ToString(kind));
        cover(kind);
        Give(held, 1);
        LookAt(ground);
        const auto before = land();
        // A short press and a long one, as they ask for different things: to use what is held, and
        // to dig.
        Tap();
        Hold(30);
        EXPECT_EQ(land(), before);
        EXPECT_EQ(Screen::TextOf("AlertPanel(Clone)"), Localized(UIElement::CanNotEdit));
    }
    // But he gets through.
    cover(ItemId::Oak_fence_gate);
    // With empty hands the tap can only be meant for the gate, whose change of state is the
    // difference that is looked for.
    Player().TakeItemInHand(nullptr);
    LookAt(ground);
    const auto before = land();
    Tap();
    EXPECT_NE(land(), before);
}

TEST_F(Visit, NonsenseIsDropped) {
    ASSERT_TRUE(Soon([&] { return IsInRoom(); }));
    int errors = 0;
    for (int type = 0; type < 256; type++) {
        // These two end a visit by right, and he couldn't still be in the room afterwards.
        if (type == int(MessageType::Disconnect) || type == int(MessageType::EndGame)) continue;
        // Two bytes with nothing behind them, then a message without any byte: 254 kinds make 508
        // messages.
        Server.Say(OwnId(), {4, uint8_t(type)});
        Server.Say(OwnId(), {});
    }
    ASSERT_TRUE(Soon([&] { return Mode().IsConnected(); }));
    // Five frames each time, a hundred in all: left counts from 5 down to 0, which ends the loop.
    // Soon then asks again and gets false, so its result is of no use here.
    for (int i = 0; i < 20; i++) Soon([&, left = 5]() mutable { return left-- == 0; });
    // The local number hides the fixture's list of the same name, hence this->. How many errors
    // come isn't fixed, so the count found is what ExpectErrors is told.
    errors = int(this->errors.size());
    EXPECT_GT(errors, 10);
    ExpectErrors(size_t(errors));
    EXPECT_TRUE(IsInRoom());
}

struct VisitWithoutServer : Visit {
    VisitWithoutServer() : Visit(Pictures::Options(1280, 720)) {}
    // Leaves out Server.Join and the wait for the land, so there is nobody to answer the game.
    void SetUp() override {
        StartProgram(SmallRenderDistance);
        EnterSharedWorld();
    }
};

TEST_F(VisitWithoutServer, EndsInTheMenu) {
    // After 280 ticks, fourteen seconds, the search should still be going on for the first
    // picture.
    for (int i = 0; i < 14; i++) Ticks(20);
    Pictures::Take("NoServer-Searching");
    Until([] { return Screen::TextOf("Window/Message") == Localized(UIElement::NoServerMessage); });
    Pictures::Take("NoServer");
    // Going back to the main panel must not sweep the message away. Only the Escape below answers
    // it, and that leads to the menu.
    UIManager::Instance().ReturnToMainPanel();
    Ticks(2);
    EXPECT_EQ(Screen::TextOf("Window/Message"), Localized(UIElement::NoServerMessage)) << "it wants an answer";
    Screen::Escape();
    Until([] { return Locator().MenuInjected(); });
}

}  // namespace Vantor::Cubora
