#pragma once

#include <mutex>

#include "network/transport/relay/Room.h"

namespace Vantor::Cubora::Relay {

// The hosted worlds that a relay serves. Any thread; takes one message at a time, so that all members of a room get
// them in the same order.
class WorldManager {
public:
    enum class Standing { Outside, Guest, Host };

    // What a player says. Each returns what the relay sent for it, see Connection.
    size_t ProcessHello(Player& player, const Orbweave::HelloMessage& hello);
    size_t TellToWorld(Player& player, Orbweave::Peer2PeerMessage message);

    // Before the player is destroyed.
    void Leave(Player& player);

    Standing StandingOf(const Player& player) const;
    // Bytes on their way to that player, in whatever room he is.
    size_t UnsentTo(int64_t userId) const;

private:
    Room* GetOrCreateWorld(const Orbweave::HelloMessage& hello, bool mayHost);

    mutable std::mutex _lock;
    std::vector<std::unique_ptr<Room>> _worlds;  // the oldest first
};

}  // namespace Vantor::Cubora::Relay
