#pragma once
#include <vector>

#include "shared/types/BlockData.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {
using namespace Orbweave;

// Sends to the other side of a hosted world, whichever side this is.
class Peer2PeerHelper {
public:
    void SendWorldChange(const std::vector<Vector3i>& positions, const std::vector<BlockData>& blocks);
};

}  // namespace Vantor::Cubora
