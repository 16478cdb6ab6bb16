#pragma once
#include <string>

#include "shared/util/NamedEnum.h"

namespace Vantor::Cubora {

namespace Peer2Peer {
// Of a line of the chat.
NAMED_ENUM(MessageType, int32_t, Player = 0, System = 1)
}  // namespace Peer2Peer

// What host and guests of a world send alike.
class GlobalCallbacks {
public:
    // To everybody, or to the player with this id.
    void SendChatMessage(const std::string& message, Peer2Peer::MessageType type, const std::string& recipient = "");
};

}  // namespace Vantor::Cubora
