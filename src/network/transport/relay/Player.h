#pragma once

#include <memory>
#include <vector>

#include "shared/messages/SessionMessages.h"
#include "shared/net/TcpSessionAsync.h"

namespace Vantor::Cubora::Relay {

class Room;

// Who sits at the other end of a connection. Once that has begun, only the WorldManager changes it.
struct Player {
    const std::shared_ptr<Orbweave::ITcpSessionAsync> Session;
    const bool MayHost;

    int64_t UserId = 0;
    uint8_t Version = 0;  // of the messages that he understands
    bool HasSaidHello = false;
    bool HasLeft = false;  // for good: whoever returns has a new connection
    Room* World = nullptr;
    std::vector<Orbweave::Peer2PeerMessage> Deferred;  // what he sent before he had a room
    size_t DeferredSize = 0;
};

}  // namespace Vantor::Cubora::Relay
