/*
 * Keeps one subscriber for each user id and passes messages on between them. A newcomer is entered
 * first, then what he sent too early is forwarded, and only then are the hellos exchanged. The
 * costs of these sends are added up and returned for the sender's connection to pay. Nothing here
 * locks: the WorldManager calls it with its own lock held.
 */
#include "network/transport/relay/Room.h"

#include "shared/types/GlobalTargets.h"

namespace Vantor::Cubora::Relay {

using namespace Orbweave;

namespace {

DisconnectMessage Goodbye(int64_t userId) {
    DisconnectMessage message;
    message.UserId = userId;
    return message;
}

}  // namespace

size_t Room::AddPlayerToWorld(Player& player, HelloMessage hello) {
    hello.RoomId = Id.RoomId;
    // The room decides who is the host, whatever the hello claimed: 0 for the owner, 1 for
    // everybody else.
    hello.Peer2PeerClientType = hello.UserId == Owner ? 0 : 1;

    Member& member = _members[hello.UserId];
    // Null for a new user id, and the player himself when he repeats his hello.
    Player* previous = std::exchange(member.Subscriber, &player);
    member.Hello = hello;
    player.World = this;

    size_t cost = 0;
    // Emptied by the exchange, so a repeated hello doesn't send them again.
    for (const Peer2PeerMessage& message : std::exchange(player.Deferred, {}))
        cost += Forward(player, {message, player.Version});
    if (previous && previous != &player) {
        // Without a room, his later `Leave` returns early. Otherwise it would remove the newcomer,
        // who now has the same user id.
        previous->World = nullptr;
        previous->HasLeft = true;
        Outgoing(Goodbye(hello.UserId), previous->Version).SendTo(*previous);
    }
    Outgoing aboutHim(hello, player.Version);
    // With three members already here, the newcomer makes four: four sends about him, then three
    // to him about the others.
    for (const auto& [id, other] : _members) cost += aboutHim.SendTo(*other.Subscriber);
    for (const auto& [id, other] : _members)
        if (other.Subscriber != &player) cost += Outgoing(other.Hello, player.Version).SendTo(player);
    return cost;
}

void Room::Remove(const Player& player) {
    // Erased before the goodbyes, so the one who leaves gets none.
    _members.erase(player.UserId);
    const DisconnectMessage goodbye = Goodbye(player.UserId);
    Outgoing outgoing(goodbye, player.Version);
    for (const auto& [id, other] : _members) outgoing.SendTo(*other.Subscriber);
}

size_t Room::Forward(const Player& sender, Outgoing<Peer2PeerMessage> outgoing) const {
    const Peer2PeerMessage& message = outgoing.Message();
    // Nobody may speak under another's user id; such a message is dropped.
    if (message.UserId != sender.UserId) return 0;
    auto sendTo = [&](const Player* player) { return player ? outgoing.SendTo(*player) : 0; };
    auto sendToAllBut = [&](const Player* excluded) {
        size_t cost = 0;
        for (const auto& [id, member] : _members)
            if (member.Subscriber != excluded) cost += outgoing.SendTo(*member.Subscriber);
        return cost;
    };
    // A single receiver takes precedence over `Targets`, which counts only when this is 0.
    if (message.Receiver != 0) return sendTo(Find(message.Receiver));
    switch (static_cast<GlobalTargets>(message.Targets)) {
        case GlobalTargets::Everyone: return sendToAllBut(nullptr);
        case GlobalTargets::OnlyServer: return sendTo(Find(Owner));
        // While the owner is away `Find` returns null, which is no member's subscriber, so nobody
        // is left out.
        case GlobalTargets::AllClients: return sendToAllBut(Find(Owner));
        case GlobalTargets::Others: return sendToAllBut(&sender);
    }
    return 0;
}

const Player* Room::Find(int64_t userId) const {
    const auto member = _members.find(userId);
    return member == _members.end() ? nullptr : member->second.Subscriber;
}

}  // namespace Vantor::Cubora::Relay
