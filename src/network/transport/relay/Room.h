#pragma once

#include <map>

#include "network/transport/relay/Outgoing.h"

namespace Vantor::Cubora::Relay {

// The players of one hosted world. Whoever made it is its owner, also when he returns. Belongs to the WorldManager.
class Room {
public:
    struct Key {
        Orbweave::MultiplayerType MultiplayerType;
        int64_t WorldId;
        Orbweave::Guid RoomId;

        bool operator==(const Key&) const = default;
    };

    Room(const Key& key, int64_t owner) : Id(key), Owner(owner) {}

    const Key Id;
    const int64_t Owner;  // his user id

    bool IsEmpty() const { return _members.empty(); }

    // Tells the members of each other, the newcomer of himself too. Who had the same user id until now is out. Returns,
    // like Forward, what the relay sent for it, see Connection.
    size_t AddPlayerToWorld(Player& player, Orbweave::HelloMessage hello);
    void Remove(const Player& player);
    size_t Forward(const Player& sender, Outgoing<Orbweave::Peer2PeerMessage> outgoing) const;
    // Null when he isn't here.
    const Player* Find(int64_t userId) const;

private:
    struct Member {
        Player* Subscriber = nullptr;
        Orbweave::HelloMessage Hello;
    };

    std::map<int64_t, Member> _members;
};

}  // namespace Vantor::Cubora::Relay
