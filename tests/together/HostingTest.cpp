// The real game hosts a world, and a guest of bare messages comes in.
#include "network/p2p/NetworkPlayerProxy.h"
#include "network/p2p/Peer2PeerManager.h"
#include "network/transport/RelayEvents.h"
#include "network/transport/RelayNetwork.h"
#include "network/webapi/UserData.h"
#include "shared/net/TcpServerAsync.h"
#include "support/PlayTest.h"
#include "world/persistence/WorldRecord.h"

using namespace Vantor::Cubora;

namespace {

class HostingTest : public PlayTest {
protected:
    HostingTest() : PlayTest(GameType::Creative) {}

    void SetUp() override {
        UserData::Instance().SetPlayerPublicKey("hostbert");
        PlayTest::SetUp();
    }
    static Peer2PeerManager& Session() { return *Locator().Network()->Peer2PeerManager(); }
    static int FreePort() {
        TcpServerAsync server("localhost", 0);
        server.StartListening();
        return server.Port();
    }

    // The line between the games keeps to real time.
    template <class Condition>
    static void Await(const std::string& what, Condition reached) {
        for (int i = 0; i < 5000 && !reached(); ++i) {
            Engine::Step(0.01f);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        ASSERT_TRUE(reached()) << what;
    }

    void Open() {
        const int port = FreePort();
        RelayNetwork::Peer().SetLocalHost("127.0.0.1", port);
        _guest.SetLocalHost("127.0.0.1", port);
        ASSERT_TRUE(Session().StartServer(false));
        Await("the world is open", [] { return RelayNetwork::ConnectionId() != 0; });
        Await("the host has his entity", [] {
            const auto* host = Session().GetPlayer(Locator().Network()->UserId());
            return host && host->IsAttached();
        });
    }

    template <class E>
    struct Ear : Engine::Object, IRelayMessageListener<E> {
        explicit Ear(RelayPeer& peer) { peer.RegisterEventListener<E>(Engine::Ref<IRelayMessageListener<E>>(this)); }
        std::vector<E> Heard;
        void OnEvent(const E& event) override { Heard.push_back(event); }
    };

    // Past the handshake.
    void Join() {
        Open();
        _guest.StartClient(_name, Guid(Session().RoomId()), false);
        Await("the guest is let in", [&] { return _guest.ConnectionId() != 0; });
        auto handshake = HandshakeEvent::Create(GlobalTargets::OnlyServer);
        handshake.UserId = _name;
        handshake.Performance = DevicePerformance::ExtraLow;
        _guest.Send(handshake);
        Await("the world comes", [&] { return !_worlds.Heard.empty(); });
    }
    void Ask(Chunk2i column) {
        auto request = RequestChunkEvent::Create(GlobalTargets::OnlyServer);
        request.X = column.Pos.x;
        request.Z = column.Pos.z;
        _guest.Send(request);
    }

    const std::string _name = "annabel";
    RelayPeer _guest;
    Ear<GameDataEvent> _worlds{_guest};
    Ear<SyncTimeEvent> _clocks{_guest};
    Ear<ResponseChunkEvent> _answers{_guest};
    Ear<ChunkDataEvent> _columns{_guest};
    Ear<WorldChangeEvent> _changes{_guest};
};

TEST_F(HostingTest, AGuestIsGivenTheWorld) {
    Join();
    GameData received;
    EXPECT_TRUE(WorldRecord::Read(_worlds.Heard[0].Data, received, Locator()).IsWhole);
    const WorldData& world = Locator().GameData()->WorldData;
    EXPECT_EQ(received.WorldData.WorldName, world.WorldName);
    ASSERT_EQ(received.GetPlayers().size(), 2u);
    EXPECT_EQ(received.GetPlayers()[1]->PlayerId, _name);
    EXPECT_EQ(received.GetPlayers()[1]->SpawnPosition, world.WorldSpawnPosition);
    EXPECT_EQ(Session().GetPlayers().size(), 2u);
    EXPECT_EQ(Session().MaxEntitiesToSpawn(), 25);

    _guest.Shutdown();
    Session().Stop();
    EXPECT_FALSE(Locator().GameData()->IsPeer2Peer());
    EXPECT_TRUE(Locator().LocalPlayer()) << "the host plays on";
}

TEST_F(HostingTest, NobodyIntroducesSomebodyElse) {
    Join();
    ExpectErrors(1);
    auto handshake = HandshakeEvent::Create(GlobalTargets::OnlyServer);
    handshake.UserId = "somebody";
    _guest.Send(handshake);
    Await("it is noticed", [&] { return !errors.empty(); });
    EXPECT_EQ(Session().GetPlayers().size(), 2u);
}

// Near the host, far from him, and what both change there.
TEST_F(HostingTest, TheLandIsShared) {
    Join();
    const Vector3i spot = At(2);
    const Chunk2i near(spot.x & ~15, spot.z & ~15, 0), far(near.Pos.x + 640, near.Pos.z, 0);
    Put(spot, BlockData(ItemId::Cobblestone));
    Ask(near);
    Ask(near);
    Ask(far);
    Await("both columns come", [&] { return _columns.Heard.size() == 2; });
    EXPECT_EQ(_columns.Heard[0].X, near.Pos.x);
    EXPECT_GT(_columns.Heard[1].Data.size(), 100u);

    const auto cellOf = [&](Vector3i cell) {
        for (auto event = _changes.Heard.rbegin(); event != _changes.Heard.rend(); ++event)
            for (const auto& change : event->Data)
                if (change.WorldPos == cell) return change.Block.ItemId();
        return ItemId::Void;
    };
    Put(spot, BlockData(ItemId::Stone));
    Await("the guest hears of it", [&] { return cellOf(spot) == ItemId::Stone; });

    auto change = WorldChangeEvent::Create(GlobalTargets::Others);
    const Vector3i unseen = spot + Vector3i(160, 0, 0);
    change.Data = {{spot, BlockData(ItemId::Dirt)}, {unseen, BlockData(ItemId::Dirt)}};
    _guest.Send(change);
    Await("the host has it and says so", [&] { return cellOf(spot) == ItemId::Dirt; });
    EXPECT_EQ(World().GetBlockData(spot).ItemId(), ItemId::Dirt);
    EXPECT_NE(World().GetBlockData(unseen).ItemId(), ItemId::Dirt) << "he was never given that land";
}

}  // namespace
