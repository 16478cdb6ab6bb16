#pragma once
#include "entities/ai/IDropManager.h"
#include "items/DropableItem.h"
#include "network/p2p/Peer2PeerManager.h"
#include "network/transport/RelayNetwork.h"
#include "support/SharedTime.h"
#include "support/TogetherTest.h"
#include "ui/LoadingScreenPanel.h"
#include "ui/UIManager.h"

namespace Vantor::Cubora {

// This game's world is open to the others, who come in by its room's id. OpenWorldsTest does it by clicks.
class HostedWorld : public TogetherTest {
protected:
    using TogetherTest::TogetherTest;

    static Peer2PeerManager& Session() { return *Locator().Network()->Peer2PeerManager(); }
    static void Open() {
        ASSERT_TRUE(Session().StartServer(false));
        Until([] { return RelayNetwork::ConnectionId() != 0; });
    }
    // The same through the relay for all, of that port.
    static void OpenThrough(int relay) {
        RelayNetwork::SetNetworkSettings({.Host = "127.0.0.1", .Port = relay});
        ASSERT_TRUE(Session().StartServer(true));
        Until([] { return RelayNetwork::ConnectionId() != 0; });
    }
    // By the relay of this port.
    static void Enter(std::string room, int port) {
        RelayNetwork::Peer().SetLocalHost("127.0.0.1", port);
        Session().StartClient(room, false);
        AwaitLand();
    }
    static void AwaitLand() {
        Until([] { return Locator().GameInjected() && World().IsWorldBuilded() && MissingChunks() == 0; });
        Until([] { return !UIManager::Instance().LoadingScreenPanel().IsOpen(); });
    }
    static int PlayersHere() { return Locator().Network()->PlayerManager()->Count(); }

    Companion& InviteGuest(const std::string& name, int port = SharedTime::Ports().Relay) {
        Companion& guest = Invite(name);
        guest.Do([](std::string room, int relay) { Enter(room, relay); }, Session().RoomId(), port);
        return guest;
    }
    // Three, at the same time; the first may have a line of her own.
    void InviteAll(int firstPort = SharedTime::Ports().Relay, int port = SharedTime::Ports().Relay) {
        for (const char* name : {"Ann", "Ben", "Eve"}) _guests.push_back(&Invite(name));
        for (Companion* guest : _guests)
            guest->Begin([](std::string room, int relay) { Enter(room, relay); }, Session().RoomId(),
                         guest == _guests[0] ? firstPort : port);
        for (Companion* guest : _guests) guest->Finish();
    }
    // What this player has: in the backpack and on the ground.
    static int CountOf(ItemId id) {
        int count = Owned(id);
        for (const auto& lying : Locator().DropManager()->Items())
            if (lying->ItemId == id) count += lying->StackCount();
        return count;
    }

    std::vector<Companion*> _guests;
};

}  // namespace Vantor::Cubora
