/*
 * Holds no link to a player: SetPlayer drops its argument, so Player returns null even after a
 * set. TryCreateEntity reports false, and nothing is parented.
 */
#include "network/p2p/NetworkPlayerProxy.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

INetworkPlayer* NetworkPlayerProxy::Player() const {
    Pending("NetworkPlayerProxy::Player");
    return nullptr;
}
void NetworkPlayerProxy::SetPlayer(INetworkPlayer*) {
    Pending("NetworkPlayerProxy::SetPlayer");
}
bool NetworkPlayerProxy::TryCreateEntity(const std::string&, int, int, bool) {
    Pending("NetworkPlayerProxy::TryCreateEntity");
    return {};
}
void NetworkPlayerProxy::ParentEntityToPlayer() {
    Pending("NetworkPlayerProxy::ParentEntityToPlayer");
}

}  // namespace Vantor::Cubora
