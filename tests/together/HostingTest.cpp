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
        std::vector<E> Heard;
        void OnEvent(const E& event) override { Heard.push_back(event); }
    };

    const std::string _name = "annabel";
    RelayPeer _guest;
};

TEST_F(HostingTest, AGuestIsGivenTheWorld) {
    Open();
    Ear<GameDataEvent> ear;
    Ear<SyncTimeEvent> clock;
    _guest.RegisterEventListener<SyncTimeEvent>(Engine::Ref<IRelayMessageListener<SyncTimeEvent>>(&clock));
    _guest.RegisterEventListener<GameDataEvent>(Engine::Ref<IRelayMessageListener<GameDataEvent>>(&ear));
    _guest.StartClient(_name, Guid(Session().RoomId()), false);
    Await("the guest is let in", [&] { return _guest.ConnectionId() != 0; });

    auto handshake = HandshakeEvent::Create(GlobalTargets::OnlyServer);
    handshake.UserId = "somebody";
    ExpectErrors(1);  // the handshake names somebody else
    _guest.Send(handshake);
    handshake.UserId = _name;
    handshake.Performance = DevicePerformance::ExtraLow;
    _guest.Send(handshake);
    Await("the world comes", [&] { return !ear.Heard.empty(); });

    GameData received;
    EXPECT_TRUE(WorldRecord::Read(ear.Heard[0].Data, received, Locator()).IsWhole);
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

}  // namespace
