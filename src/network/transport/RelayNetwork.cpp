#include "network/transport/RelayNetwork.h"

namespace Vantor::Cubora {

RelayPeer& RelayNetwork::Peer() {
    static RelayPeer peer;
    return peer;
}

}  // namespace Vantor::Cubora
