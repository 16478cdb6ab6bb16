/*
 * Lets one companion game visit this one through the session calls themselves, without menus or
 * clicks. SetUp finds a port, Open starts the server on it, and the guest enters with the room id
 * and that port. From then on each side changes something and the other waits until it sees it: a
 * block, the avatar's place, the number of players.
 */
#include "network/p2p/NetworkPlayerProxy.h"
#include "network/p2p/Peer2PeerManager.h"
#include "network/transport/RelayNetwork.h"
#include "player/avatar/remote/DummyPlayerController.h"
#include "shared/net/TcpServerAsync.h"
#include "support/TogetherTest.h"

namespace Vantor::Cubora {

// This game hosts, the others come to it.
struct Joining : TogetherTest {
    Joining() : TogetherTest(GameType::Creative) {}

    static Peer2PeerManager& Session() { return *Locator().Network()->Peer2PeerManager(); }
    static void Enter(std::string room, int port) {
        RelayNetwork::Peer().SetLocalHost("127.0.0.1", port);
        Session().StartClient(room, false);
        Until([] { return Locator().GameInjected() && World().IsWorldBuilded(); });
    }
    void SetUp() override {
        TogetherTest::SetUp();
        // Port 0 makes the system choose a free one, which can be read only once the probe
        // listens. The probe is gone when SetUp ends, before Open needs the number.
        TcpServerAsync probe("localhost", 0);
        probe.StartListening();
        _port = probe.Port();
    }
    void Open() {
        RelayNetwork::Peer().SetLocalHost("127.0.0.1", _port);
        ASSERT_TRUE(Session().StartServer(false));
        Until([] { return RelayNetwork::ConnectionId() != 0; });
    }

    int _port = 0;
};

TEST_F(Joining, AFriendIsInTheWorldAndSeen) {
    Companion& ann = Invite("Ann");
    Open();
    Put(At(3), BlockData(ItemId::Stone));
    ann.Do([](std::string room, int port) { Enter(room, port); }, Session().RoomId(), _port);
    EXPECT_EQ(ann.Do([](Vector3i cell) { return World().GetBlockData(cell).ItemId(); }, At(3)), ItemId::Stone);
    Until([] { return Locator().Network()->PlayerManager()->Count() == 2; });
    // Relies on the guest being second in the list.
    auto* avatar = dynamic_cast<DummyPlayerController*>(Locator().Network()->PlayerManager()->GetPlayers()[1]);
    ASSERT_TRUE(avatar);
    EXPECT_EQ(avatar->Nickname(), "Ann");
    ann.Do([](Vector3i cell) { StandAt(cell); }, At(1, 0, 6));
    Until([&] { return avatar->CurrentPosWorld() == At(1, 0, 6); });
    ann.Do([](Vector3i cell) { Put(cell, BlockData(ItemId::Dirt)); }, At(4));
    Until([] { return World().GetBlockData(At(4)).ItemId() == ItemId::Dirt; });
    ann.Do([] { LeaveWorld(); });
    Until([] { return Locator().Network()->PlayerManager()->Count() == 1; });
}

}  // namespace Vantor::Cubora
