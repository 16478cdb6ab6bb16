/*
 * World changes are noted in the log only; the two lists aren't compared or sent.
 */
#include "network/p2p/Peer2PeerHelper.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

void Peer2PeerHelper::SendWorldChange(const std::vector<Vector3i>&, const std::vector<BlockData>&) {
    Pending("Peer2PeerHelper::SendWorldChange");
}

}  // namespace Vantor::Cubora
