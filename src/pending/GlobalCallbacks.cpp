/*
 * Chat sending names itself to Pending; the two strings are interchangeable to the compiler, so
 * keep their order.
 */
#include "network/p2p/GlobalCallbacks.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

void GlobalCallbacks::SendChatMessage(const std::string&, Peer2Peer::MessageType, const std::string&) {
    Pending("GlobalCallbacks::SendChatMessage");
}

}  // namespace Vantor::Cubora
