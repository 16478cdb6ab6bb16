// The real game visits a world that bare messages host, whose land no packer of ours has seen.
#include "entities/ai/IDropManager.h"
#include "frame/events/IEngineEvents.h"
#include "frame/texts/Localized.h"
#include "items/ItemSet.h"
#include "network/minigames/DataMapper.h"
#include "network/p2p/Peer2PeerManager.h"
#include "network/transport/RelayConnection.h"
#include "network/transport/RelayEvents.h"
#include "network/transport/RelayNetwork.h"
#include "network/transport/relay/Host.h"
#include "network/transport/relay/TcpLogger.h"
#include "shared/coding/ByteWriter.h"
#include "shared/types/BlockDatas.h"
#include "support/GameSession.h"
#include "support/Screen.h"
#include "tileentities/Campfire.h"
#include "tileentities/ITileEntityManager.h"
#include "ui/LoadingScreenPanel.h"
#include "ui/UIManager.h"
#include "world/persistence/WorldRecord.h"

using namespace Vantor::Cubora;

namespace {

// Plays the host of a room by hand over a real relay on this machine, while the real game joins as
// guest and is then asked what it made of the messages. The host has no world: it answers the
// guest's handshake with a written record and each chunk request with one fixed column of land.
// Those answers go out only from inside Await, which also steps the engine, so a test must wait
// for an effect before it checks it. Visit comes first, then AwaitGuest, then the events a test
// sends itself.
class StrangersWorld : public GameSession {
protected:
    static constexpr Vector3i Spawn{8, 65, 8};

    void SetUp() override {
        StartProgram(7);
        // Port 0 lets the system pick a free port, so Port() is read only after the start, once
        // for the host and once for the game.
        ASSERT_TRUE(_relay.Start("", 0));
        Come();
        RelayNetwork::Peer().SetLocalHost("127.0.0.1", _relay.Port());
    }
    void Come() {
        // Also called a second time by a test: the same room and user id bring the host back to
        // the place he left. The connection is stored before the wait, because Await reads from
        // it.
        _host = std::make_unique<RelayConnection>(RelayConnection::Settings{
            .Host = "127.0.0.1", .Port = _relay.Port(), .UserId = HostId, .RoomId = _room, .IsServer = true});
        _host->SetOwned(Guid::NewGuid(), {}, std::make_shared<PlayerState>());
        Await("the host is let in", [&] { return _host->IsApproved(); });
    }
    void Visit() { Locator().Network()->Peer2PeerManager()->StartClient(_room.ToString(), false); }
    void AwaitGuest() {
        Await("the guest is there", [] {
            // The order matters: while the menu is still up the first check fails and World() is
            // not touched.
            return Locator().GameInjected() && World().IsWorldBuilded() && MissingChunks() == 0 &&
                   !UIManager::Instance().LoadingScreenPanel().IsOpen();
        });
    }
    void TearDown() override {
        // A test may end in the menu, with no world to leave.
        if (Locator().GameInjected()) LeaveWorld();
        Close();
    }

    template <class Condition>
    void Await(const std::string& what, Condition reached) {
        // Every round steps the engine by 0.01 s and sleeps 1 ms, so giving up takes at least 60 s
        // of real time and 600 s of game time. The condition is asked once more after the loop, so
        // it must be free of side effects.
        for (int i = 0; i < 60'000 && !reached(); ++i) {
            for (const auto& received : _host->TakeReceived())
                if (const auto* message = std::get_if<Peer2PeerMessage>(&received)) Answer(*message);
            Engine::Step(0.01f);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        ASSERT_TRUE(reached()) << what;
    }
    void Send(const RelayMessageEvent& event) {
        Peer2PeerMessage envelope;
        envelope.Targets = static_cast<uint8_t>(event.Targets);
        envelope.Receiver = event.Receiver;
        _host->Send(Peer2PeerMessageKind::Event, event.Serialize(), envelope);
    }

    bool IsRecordSound = true;
    std::unique_ptr<RelayConnection> _host;

private:
    static constexpr int64_t HostId = 384'654'798;

    void Answer(const Peer2PeerMessage& message) {
        // The host's own messages are not to be answered.
        if (message.UserId == HostId) return;
        if (message.Peer2PeerMessageType == static_cast<uint8_t>(Peer2PeerMessageKind::SettingsRequest))
            return _host->SendSettings(ByteReader(message.RawMessage).Id());
        if (message.Peer2PeerMessageType != static_cast<uint8_t>(Peer2PeerMessageKind::Event)) return;
        // The payload opens with the event's id as an Int64, which picks the class. Deserialize
        // then gets the whole payload again, id included. Events other than the two below are read
        // and dropped.
        const auto event = NewRelayEvent(ByteReader(message.RawMessage).Int64());
        event->Deserialize(message.UserId, message.RawMessage);
        if (const auto* handshake = dynamic_cast<HandshakeEvent*>(event.get())) SendWorld(*handshake);
        if (const auto* request = dynamic_cast<RequestChunkEvent*>(event.get())) SendColumn(*request);
    }

    void SendWorld(const HandshakeEvent& guest) {
        GameData game;
        game.WorldData.WorldId = 4711;
        game.WorldData.WorldName = "Far away";
        game.WorldData.GameType = GameType::Creative;
        game.WorldData.WorldSpawnPosition = Spawn;
        game.WorldData.MultiplayerType = MultiplayerType::Peer2Peer;
        game.GetPlayerData(guest.UserId)->SpawnPosition = Spawn;
        auto event = GameDataEvent::Create(guest.RaisedBy);
        // The unsound record is 100 bytes that all hold 7.
        event.Data = IsRecordSound ? WorldRecord::Write(game, Locator()) : std::vector<uint8_t>(100, 7);
        Send(event);
    }

    // Stone, and one pane of glass that was put in since.
    void SendColumn(const RequestChunkEvent& request) {
        ByteWriter data;
        const auto put = [&](const BlockData& cell) {
            for (int i = 0; i < int(sizeof cell); ++i) data.Byte(cell.ReadToNetwork(i));
        };
        const auto repeat = [&](int count, int each) {
            data.Bytes(std::vector<uint8_t>(size_t(count), uint8_t(each)));
        };
        // A layer is 16 by 16 cells, and the ground's top layer is y = 64, right below the spawn
        // at 65.
        constexpr int Layer = 256, Ground = Spawn.y - 1, Height = 128;

        // X and Z are block coordinates, not chunk numbers: the request for X = 16, Z = 0 puts the
        // glass at 18, 65, 3. The last number counts the changed cells that follow, here one.
        data.Int32(request.X).Int32(request.Z).Int32(request.Dimension).Int32(1);
        data.Position(Vector3i(request.X + 2, Spawn.y, request.Z + 3));
        put(BlockData(ItemId::Glass));

        data.Int32(10).Int32(15).Int32(0).Int32(BiomeId::plains).Int64(0);
        // The place is repeated within the chunk itself, but the dimension takes 16 bits here and
        // 32 above.
        data.Int32(request.X).Int32(request.Z).Int16(request.Dimension).Int32(0).Bool(true);
        // This length is in bytes, while the one after the cells counts one byte per cell, 256 *
        // 128 = 32768.
        data.Int32(Layer * Height * int(sizeof(BlockData)));
        // Cells run layer by layer from the bottom, so i / Layer is the height. The glass cell is
        // air here, and only the change list above turns it into glass.
        for (int i = 0; i < Layer * Height; ++i)
            put(i / Layer <= Ground ? BlockData(ItemId::Stone) : BlockDatas::AirBlock);
        data.Int32(Layer * Height);
        // 65 layers of 0 for the stone and 63 of 0xF0 for the air make up the 32768 bytes
        // announced.
        repeat(Layer * (Ground + 1), 0);
        repeat(Layer * (Height - Ground - 1), 0xF0);
        // One number per column, the height of its top stone.
        for (int i = 0; i < Layer; ++i) data.Int32LowFirst(Ground);
        repeat(Layer, int(BiomeId::plains));
        data.Int32(0).Int32(0).Int32(0);  // tile entities, items, creatures
        repeat(Layer * int(sizeof(int32_t)), 0);

        auto event = ChunkDataEvent::Create(request.RaisedBy);
        event.X = request.X;
        event.Z = request.Z;
        event.Dimension = request.Dimension;
        event.Data = data.Take();
        Send(event);
    }

    const Guid _room = Guid::NewGuid();
    Relay::Host _relay{std::make_shared<Relay::TcpLogger>()};
};

TEST_F(StrangersWorld, IsAsHeKeepsIt) {
    Visit();
    AwaitGuest();
    EXPECT_EQ(World().GetBlockData(Spawn + Vector3i::Down).ItemId(), ItemId::Stone);
    EXPECT_EQ(World().GetBlockData(Spawn).ItemId(), ItemId::Air);
    EXPECT_EQ(World().GetBlockData({18, Spawn.y, 3}).ItemId(), ItemId::Glass);
    EXPECT_EQ(Locator().Network()->PlayerManager()->Count(), 2);
    // The record sent says Peer2Peer, so the guest must not simply take over that value.
    EXPECT_EQ(Locator().GameData()->WorldData.MultiplayerType, MultiplayerType::None) << "no server decides here";

    const Chunk2i below(16, 32, int16_t(DimensionType::Nether));
    Locator().Generator()->CreateChunkRequest(below.Pos.x, below.Pos.z, below.Dimension);
    // SendColumn echoes the requested dimension, so the same land serves here too.
    Await("another dimension's land", [&] { return Locator().SaveManager()->IsChunkSaved(below); });
}

// He says nothing as his line breaks.
TEST_F(StrangersWorld, WaitsForHisReturn) {
    Visit();
    AwaitGuest();
    auto change = WorldChangeEvent::Create(GlobalTargets::AllClients);
    // The torch exists only in this message. SendColumn knows nothing of it, so it can be gone
    // later only if the guest took the land anew.
    change.Data = {{Spawn, BlockData(ItemId::Torch)}};
    Send(change);
    const auto isTorchThere = [] { return Locator().TileEntityManager()->GetTorch(Spawn) != nullptr; };
    Await("a torch burns", isTorchThere);
    _host->Close();
    // Without this wait AwaitGuest could pass at once on the state from before the break.
    Await("the guest waits", [] { return UIManager::Instance().LoadingScreenPanel().IsOpen(); });
    Come();
    AwaitGuest();
    EXPECT_FALSE(isTorchThere()) << "it went meanwhile";
    EXPECT_EQ(Locator().Network()->PlayerManager()->Count(), 2);
}

TEST_F(StrangersWorld, IsNoneWithoutARecord) {
    // Must be set before the handshake is answered. AwaitGuest would not do here, as no world gets
    // built.
    IsRecordSound = false;
    Visit();
    Await("a word", [] { return UIManager::Instance().IsOpen(PanelType::DialogPanel); });
    EXPECT_EQ(Screen::TextOf("Window/Message"), Localized(UIElement::WorldOfFriendUnreadable));
    EXPECT_TRUE(Locator().MenuInjected());
    // Takes however many errors were logged as expected; the test does not pin their number.
    ExpectErrors(errors.size());
}

TEST_F(StrangersWorld, NobodyShootsFasterOrHitsHarderThanTheGame) {
    Visit();
    AwaitGuest();
    const Engine::Vector3 place = Player().TrPosition();
    auto shot = ShootEvent::Create(GlobalTargets::AllClients);
    shot.ItemId = ItemId::Arrow;
    shot.ShootPosition = {8, 70, 8};
    shot.ShootDirection = {1e7f, 0, 0};
    // Fits a float, but its square does not and becomes infinite.
    shot.Speed = 1e30f;
    Send(shot);
    auto blast = HitPlayerEvent::Create(GlobalTargets::AllClients);
    blast.Damage = 1e30f;
    blast.Direction = {1e7f, 0, 0};
    blast.DamageType = DamageType::Blast;
    Send(blast);
    // Sent last as a marker: once the dirt is there, the shot and the blast before it have had
    // their turn.
    auto change = WorldChangeEvent::Create(GlobalTargets::AllClients);
    change.Data = {{Spawn, BlockData(ItemId::Dirt)}};
    Send(change);
    Await("the game goes on", [] { return World().GetBlockData(Spawn).ItemId() == ItemId::Dirt; });
    // Fails for a NaN position as well, since no comparison with NaN holds.
    EXPECT_LT((Player().TrPosition() - place).Length(), 30);
}

// His game takes them off without a word.
TEST_F(StrangersWorld, FinishedMealsDoNotStayOnTheFire) {
    Visit();
    AwaitGuest();
    auto change = WorldChangeEvent::Create(GlobalTargets::AllClients);
    change.Data = {{Spawn, BlockData(ItemId::Campfire)}};
    Send(change);
    auto meal = UpdateTileEntityEvent::Create(GlobalTargets::AllClients);
    meal.WorldPos = Spawn;
    meal.Item = DataMapper::Convert(ItemSet::GetItemClone(ItemId::Potato_Item, 0, 1).get());
    meal.Count = 1;
    Send(meal);
    const auto food = [] {
        const auto fire = Locator().TileEntityManager()->GetCampfire(Spawn);
        // Counts 0 while there is no fire yet, so it can be polled from the start.
        return fire ? fire->Contents().size() : 0;
    };
    Await("it lies there", [&] { return food() == 1; });
    const auto letPass = [this](int64_t ticks) {
        auto clock = SyncTimeEvent::Create(GlobalTargets::AllClients);
        // The host moves the clock ahead rather than letting the cooking time run down.
        clock.Time = Locator().EngineEvents()->Time() + ticks;
        Send(clock);
        Await("time passes", [&] { return Locator().EngineEvents()->Time() >= clock.Time; });
    };
    letPass(Campfire::COOKING_TIME + 100);
    EXPECT_EQ(food(), 1u) << "he may still tell who got it";
    // The meal is still there 100 ticks after it is done and must be gone by about 250.
    letPass(150);
    EXPECT_EQ(food(), 0u);
    EXPECT_TRUE(Locator().DropManager()->Items().empty()) << "it was his";
}

TEST_F(StrangersWorld, WhatMakesNoSenseIsDropped) {
    Visit();
    AwaitGuest();
    ExpectErrors(2);
    auto clock = SyncTimeEvent::Create(GlobalTargets::AllClients);
    // The lowest 64-bit value, which cannot even be negated without overflow.
    clock.Time = std::numeric_limits<int64_t>::min();
    Send(clock);
    auto odd = UpdateTileEntityEvent::Create(GlobalTargets::AllClients);
    odd.TileEntityType = 1 << 20;
    Send(odd);
    auto change = WorldChangeEvent::Create(GlobalTargets::AllClients);
    change.Data = {{Spawn, BlockData(ItemId::Dirt)}};
    Send(change);
    Await("the next one counts", [] { return World().GetBlockData(Spawn).ItemId() == ItemId::Dirt; });
    // Exactly one error for each of the two senseless events, and none for the dirt.
    EXPECT_EQ(errors.size(), 2u);
}

}  // namespace
