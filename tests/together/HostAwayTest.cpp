// The host's line breaks, or he is killed, and he comes back: his guests wait for him and play on. Only who closes his
// world sends them home.
#include "blueprints/Blueprint.h"
#include "blueprints/BlueprintData.h"
#include "blueprints/BlueprintManager.h"
#include "engine/core/LongWait.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "frame/texts/Localized.h"
#include "network/PlayerCodes.h"
#include "network/minigames/DataMapper.h"
#include "network/p2p/NetworkPlayerProxy.h"
#include "network/p2p/SharedTiles.h"
#include "network/transport/RelayConnection.h"
#include "network/transport/RelayEvents.h"
#include "shared/types/PlayerData.h"
#include "support/Steps.h"
#include "tileentities/Chest.h"
#include "tileentities/ITileEntityManager.h"
#include "together/CutLine.h"
#include "together/HostedWorld.h"
#include "transport/RelayProgram.h"
#include "world/persistence/WorldRecord.h"

namespace Vantor::Cubora {

// Everybody goes through the relay for all.
struct HostAway : HostedWorld {
    HostAway() : HostedWorld(GameType::Creative) {
        if (IsCompanion()) return;
        _program = std::make_unique<RelayProgram>();
        _relay = _program->Port;
    }

    static ItemId BlockAt(Vector3i cell) { return World().GetBlockData(cell).ItemId(); }
    static bool IsWaiting() { return UIManager::Instance().LoadingScreenPanel().IsOpen(); }
    static void AwaitBreak() { Until(IsWaiting); }
    static void AwaitReturn() {
        Until([] { return !IsWaiting() && PlayersHere() > 1 && MissingChunks() == 0; });
    }
    static std::shared_ptr<Chest> ChestAt(Vector3i cell) { return Locator().TileEntityManager()->GetChest(cell); }
    static std::string ReasonInMenu() {
        Until([] { return Locator().MenuInjected(); });
        Steps::Within(60, "a word", [] { return UIManager::Instance().IsOpen(PanelType::DialogPanel); });
        Screen::Wait(0.5f);
        const std::string text = Screen::TextOf("Window/Message");
        Steps::Press({"Buttons/OkButton"});
        return text;
    }

    std::unique_ptr<RelayProgram> _program;
    int _relay = 0;
};

TEST_F(HostAway, WhoseLineWasCutIsBackAmongHisGuests) {
    Put(At(2), BlockData(ItemId::Chest));
    ChestAt(At(2))->AddItem(ItemSet::GetItemClone(ItemId::Diamond, 0, 9));
    CutLine line(_relay);
    OpenThrough(line.Port());
    Companion &ann = InviteGuest("Ann", _relay), &ben = InviteGuest("Ben", _relay);
    Until([] { return PlayersHere() == 3; });
    const Vector3i place = ann.Do(
        [](Vector3i chest) {
            ChestAt(chest)->CheckItem(Player(), *ChestAt(chest)->GetItems()[0], 4);
            Player().Backpack().AddItem(ItemSet::GetItemClone(ItemId::Glass, 0, 3), {.backpackId = 20});
            Ticks(100);
            return Player().CurrentPosWorld();
        },
        At(2));
    for (int breaks = 0; breaks < 2; breaks++) {
        line.Cut();
        for (Companion* guest : {&ann, &ben}) guest->Do([] { AwaitBreak(); });
        Put(At(4 + breaks), BlockData(ItemId::Glass));
        Ticks(60);
        line.Mend();
        for (Companion* guest : {&ann, &ben}) guest->Do([] { AwaitReturn(); });
        Until([] { return PlayersHere() == 3; });
    }
    ann.Do(
        [](Vector3i chest, Vector3i stood) {
            EXPECT_EQ(PlayersHere(), 3);
            EXPECT_EQ(Player().CurrentPosWorld(), stood);
            EXPECT_EQ(Owned(ItemId::Diamond), 4);
            EXPECT_EQ(Player().Backpack().GetItemInSlot(20)->StackCount(), 3);
            EXPECT_EQ(BlockAt(chest + Vector3i(2, 0, 0)), ItemId::Glass);
            EXPECT_EQ(BlockAt(chest + Vector3i(3, 0, 0)), ItemId::Glass);
            ChestAt(chest)->PutToChest(Player(), *Player().Backpack().GetItems()[0], 1);
            Put(chest + Vector3i(4, 0, 0), BlockData(ItemId::Dirt));
        },
        At(2), place);
    ben.Do([](Vector3i chest) { Until([=] { return ChestAt(chest)->ItemAvailable(ItemId::Diamond) == 6; }); }, At(2));
    Until([] { return BlockAt(At(6)) == ItemId::Dirt && ChestAt(At(2))->ItemAvailable(ItemId::Diamond) == 6; });
}

// Another program's guest, of bare messages.
class Stranger {
public:
    Stranger(int relay, const std::string& room) {
        int64_t id = 0;
        Helper::CodePlayerId(Name, id);
        _line = std::make_unique<RelayConnection>(
            RelayConnection::Settings{.Host = "127.0.0.1", .Port = relay, .UserId = id, .RoomId = Guid(room)});
    }
    bool IsLetIn() const { return _line->IsApproved(); }
    void Send(const RelayMessageEvent& event) {
        Peer2PeerMessage envelope;
        envelope.Targets = static_cast<uint8_t>(event.Targets);
        envelope.Receiver = event.Receiver;
        _line->Send(Peer2PeerMessageKind::Event, event.Serialize(), std::move(envelope));
    }
    void ShakeHands() {
        auto handshake = HandshakeEvent::Create(GlobalTargets::OnlyServer);
        handshake.UserId = Name;
        Send(handshake);
    }
    void Appear(const ItemData& owned = ItemData::Undefined, const std::vector<uint8_t>& rest = {}) {
        const auto state = std::make_shared<PlayerState>();
        state->Rest.SetValue(rest);
        state->PlayerData.InventoryItems.SetValue(0, owned);
        _line->SetOwned(Guid::NewGuid(), {.PlayerId = Name, .PlayerName = "Ann"}, state);
    }
    // The last world that the host sent him.
    const std::vector<uint8_t>& Receive() {
        for (const auto& received : _line->TakeReceived()) {
            const auto* message = std::get_if<Peer2PeerMessage>(&received);
            if (!message) continue;
            if (message->Peer2PeerMessageType == uint8_t(Peer2PeerMessageKind::SettingsRequest))
                _line->SendSettings(ByteReader(message->RawMessage).Id());
            if (message->Peer2PeerMessageType != uint8_t(Peer2PeerMessageKind::Event)) continue;
            const auto event = NewRelayEvent(ByteReader(message->RawMessage).Int64());
            event->Deserialize(message->UserId, message->RawMessage);
            if (const auto* game = dynamic_cast<const GameDataEvent*>(event.get())) _world = game->Data;
        }
        return _world;
    }

    static constexpr const char* Name = "annabel";

private:
    std::unique_ptr<RelayConnection> _line;
    std::vector<uint8_t> _world;
};

struct AmongStrangers : HostAway {
    static bool IsSeen(Stranger& guest) {
        guest.Receive();
        const auto* player = Session().GetPlayer(Stranger::Name);
        return player && player->IsAttached();
    }
    std::unique_ptr<Stranger> Come() {
        auto guest = std::make_unique<Stranger>(_relay, Session().RoomId());
        Until([&] { return guest->IsLetIn(); });
        guest->ShakeHands();
        Until([&] { return !guest->Receive().empty(); });
        return guest;
    }
};

// He doesn't shake hands again while his own line stands.
TEST_F(AmongStrangers, TheHostKnowsWhoStayedMeanwhile) {
    Put(At(2), BlockData(ItemId::Chest));
    CutLine line(_relay);
    OpenThrough(line.Port());
    const auto ann = Come();
    ann->Appear();
    Until([&] { return IsSeen(*ann); });
    line.Cut();
    Until([&] { return !Session().GetPlayer(Stranger::Name); });
    line.Mend();
    Until([&] { return IsSeen(*ann); });
    auto change = WorldChangeEvent::Create(GlobalTargets::OnlyServer);
    change.Data = {{At(3), BlockData(ItemId::Dirt)}};
    ann->Send(change);
    Until([] { return BlockAt(At(3)) == ItemId::Dirt; });
    auto laid = UpdateTileEntityEvent::Create(GlobalTargets::Everyone);
    laid.WorldPos = At(2);
    laid.Item = DataMapper::Convert(ItemSet::GetItemClone(ItemId::Diamond, 0, 1).get());
    laid.Count = 1;
    ann->Send(laid);
    Until([] { return ChestAt(At(2))->ItemAvailable(ItemId::Diamond) == 1; });
}

TEST_F(AmongStrangers, WhoAppearsWithoutShakingHandsHasNoRecord) {
    ExpectErrors(1);
    OpenThrough(_relay);
    Stranger ann(_relay, Session().RoomId());
    Until([&] { return ann.IsLetIn(); });
    ann.Appear(ItemData::Undefined, {1});
    Until([&] {
        ann.Receive();
        return !errors.empty();
    });
    Ticks(20);
    EXPECT_FALSE(Locator().GameData()->HasPlayerData(Stranger::Name));
}

TEST_F(AmongStrangers, GuestsTakeNothingThatTheHostNeverHeard) {
    Locator().GameData()->GetPlayerData(Stranger::Name);  // she was here before, and may build
    OpenThrough(_relay);
    Companion& ben = InviteGuest("Ben", _relay);
    const auto ann = Come();
    int64_t receiver = 0;
    Helper::CodePlayerId(ben.Do([] { return Locator().Network()->UserId(); }), receiver);
    auto change = WorldChangeEvent::Create(GlobalTargets::AllClients);
    change.Data = {{At(3), BlockData(ItemId::Dirt)}};
    ann->Send(change);
    change = WorldChangeEvent::Create(receiver);
    change.Data = {{At(4), BlockData(ItemId::Dirt)}};
    ann->Send(change);
    change = WorldChangeEvent::Create(GlobalTargets::Others);
    change.Data = {{At(5), BlockData(ItemId::Dirt)}};
    ann->Send(change);
    ben.Do(
        [](Vector3i last) {
            Until([=] { return BlockAt(last) == ItemId::Dirt; });
            for (const int steps : {1, 2}) EXPECT_NE(BlockAt(last - Vector3i(steps, 0, 0)), ItemId::Dirt);
        },
        At(5));
}

TEST_F(AmongStrangers, WhoIsKilledBehindAChangeHasWhatHeTook) {
    Put(At(2), BlockData(ItemId::Chest));
    ChestAt(At(2))->AddItem(ItemSet::GetItemClone(ItemId::Diamond, 0, 5));
    OpenThrough(_relay);
    auto taken = UpdateTileEntityEvent::Create(GlobalTargets::Everyone);
    taken.WorldPos = At(2);
    taken.TileEntityType = int32_t(TileEntityType::Chest);
    taken.EventType = int32_t(BackpackEventType::Remove);
    taken.Item = DataMapper::Convert(ItemSet::GetItemClone(ItemId::Diamond, 0, 1).get());
    taken.Count = 1;
    ItemData owned = taken.Item;
    owned.StackCount = 0;
    auto ann = Come();
    const auto left = [] { return ChestAt(At(2))->ItemAvailable(ItemId::Diamond); };
    for (const bool tellsMore : {false, true}) {  // of his state, in which the record hasn't followed yet
        ann->Appear(owned);
        Until([&] { return IsSeen(*ann); });
        ann->Send(taken);
        std::this_thread::sleep_for(std::chrono::milliseconds(30));
        if (tellsMore) {
            Until([&, before = left()] { return left() < before; });
            Ticks(20);
        }
        ann = nullptr;
        ann = Come();
        GameData world;
        EXPECT_TRUE(WorldRecord::Read(ann->Receive(), world, Locator()).IsWhole);
        owned.StackCount = 0;
        for (const auto& player : world.GetPlayers())
            for (const ItemData& stack : player->InventoryItems)
                owned.StackCount += stack.ItemId == ItemId::Diamond ? stack.StackCount : 0;
        EXPECT_EQ(owned.StackCount + left(), 5);
    }
    EXPECT_GT(owned.StackCount, 0);
}

TEST_F(HostAway, FallsSilentAndIsBack) {
    CutLine line(_relay);
    OpenThrough(line.Port());
    Companion& ann = InviteGuest("Ann", _relay);
    Until([] { return PlayersHere() == 2; });
    Ticks(40);
    line.Hush();
    Until([] { return RelayNetwork::ConnectionId() == 0; });
    ann.Do([] { AwaitBreak(); });
    line.Cut();
    line.Mend();
    ann.Do([] { AwaitReturn(); });
    Until([] { return PlayersHere() == 2; });
}

TEST_F(HostAway, EndsTheVisitAfterTwoMinutes) {
    CutLine line(_relay);
    OpenThrough(line.Port());
    Companion& ann = InviteGuest("Ann", _relay);
    line.Cut();
    EXPECT_EQ(ann.Do([] {
        AwaitBreak();
        Engine::Clock::SkipAhead(130);
        return ReasonInMenu();
    }),
              Localized(UIElement::ConnectionLost));
}

TEST_F(HostAway, WhoClosesHisWorldSaysSo) {
    OpenThrough(_relay);
    Companion& ann = InviteGuest("Ann", _relay);
    Until([] { return PlayersHere() == 2; });
    LeaveWorld();
    EXPECT_EQ(ann.Do([] { return ReasonInMenu(); }), Localized(UIElement::HostClosedWorld));
}

// He has lost what happened since his last save, and his guests lose it too: nothing is doubled.
struct KilledHost : HostAway {
    // Ann is the host.
    std::pair<Companion&, Companion&> AnnAndBen() {
        Companion &ann = Invite("Ann"), &ben = Invite("Ben");
        const std::string room = ann.Do(
            [](int relay) {
                PlayNewWorld(GameType::Creative);
                OpenThrough(relay);
                return Session().RoomId();
            },
            _relay);
        ben.Do([](std::string of, int relay) { Enter(of, relay); }, room, _relay);
        return {ann, ben};
    }
    void TearDown() override {
        HostAway::TearDown();
        Engine::Stop();
        std::error_code ignored;
        if (!_left.empty()) std::filesystem::remove_all(_left, ignored);
    }
    // This program goes on with what the killed one left.
    void ReturnAs(const std::string& data) {
        Close();
        Engine::Stop();
        _left = data;
        Engine::Start({.assets = SOURCE_ASSETS, .data = data});
        StartProgram(SmallRenderDistance);
        const auto worlds = WorldHelper::GetSavedWorldsFromFS(Locator());
        ASSERT_EQ(worlds.size(), 1u);
        OpenWorld(worlds[0]->WorldData.WorldId);
        EnterWorld();
        AwaitLand();
    }
    std::string _left;
};

TEST_F(KilledHost, IsBackAndHisGuestPlaysOn) {
    const auto [ann, ben] = AnnAndBen();
    const Vector3i chest = ann.Do([] {
        Put(At(2), BlockData(ItemId::Chest));
        ChestAt(At(2))->AddItem(ItemSet::GetItemClone(ItemId::Diamond, 0, 9));
        Ticks(400);  // it is saved every ten seconds
        return At(2);
    });
    ben.Do(
        [](Vector3i at) {
            Until([=] { return ChestAt(at) && ChestAt(at)->ItemAvailable(ItemId::Diamond) == 9; });
            ChestAt(at)->CheckItem(Player(), *ChestAt(at)->GetItems()[0], 4);
            Ticks(100);
        },
        chest);
    const std::string data = ann.Kill();
    ben.Do([] { AwaitBreak(); });
    ReturnAs(data);
    OpenThrough(_relay);
    const int his = ben.Do([] {
        AwaitReturn();
        return Owned(ItemId::Diamond);
    });
    EXPECT_EQ(his + ChestAt(chest)->ItemAvailable(ItemId::Diamond), 9);
    EXPECT_EQ(ben.Do([](Vector3i at) { return ChestAt(at)->ItemAvailable(ItemId::Diamond); }, chest), 9 - his);
    Until([] { return PlayersHere() == 2; });
}

// A row of stones through several columns: one is built and saved, and one is built just before the end.
TEST_F(KilledHost, FindsHisGuestsPlanAgain) {
    constexpr int Stones = 40;
    const auto [ann, ben] = AnnAndBen();
    const Vector3i first = ben.Do([] {
        const Vector3i corner = Player().CurrentPosWorld() + Vector3i(0, 0, 3);
        const auto row = std::make_shared<Blueprint>(std::vector(Stones, BlockData(ItemId::Stone)),
                                                     std::vector<uint8_t>(), Vector3i(Stones, 1, 1));
        Schedule(
            [row, corner] {
                const BlueprintInfo info = row->Build(corner, false, BlueprintRotation::Degree0);
                Locator().BlueprintManager()->CreateBlueprintInstance(info, DimensionType::Upper);
            },
            Priority::High);
        Ticks(20);
        Put(corner, BlockData(ItemId::Stone));
        return corner;
    });
    ann.Do([] { Ticks(400); });  // it is saved every ten seconds
    ben.Do([](Vector3i cell) { Put(cell, BlockData(ItemId::Stone)); }, first + Vector3i::Right);
    const std::string data = ann.Kill();
    ben.Do([] { AwaitBreak(); });
    ReturnAs(data);
    const auto planned = [first] {
        int count = 0;
        for (int x = 0; x < Stones; x++) count += World().GetBlockData(first + Vector3i(x, 0, 0)).IsBlueprint();
        return count;
    };
    Until([&] { return planned() == 0; });  // his guest may never return
    EXPECT_EQ(BlockAt(first), ItemId::Stone);
    OpenThrough(_relay);
    ben.Do([] { AwaitReturn(); });
    Until([&] { return planned() == Stones - 1; });
    for (int x = 1; x < Stones; x++) Put(first + Vector3i(x, 0, 0), BlockData(ItemId::Stone));
    ben.Do([] { Until([] { return Locator().GameData()->Blueprints.empty(); }); });
}

}  // namespace Vantor::Cubora
