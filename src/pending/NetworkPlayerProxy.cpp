#include "network/p2p/NetworkPlayerProxy.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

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
