#pragma once
#include <cstdint>
#include <vector>

#include "shared/types/ItemId.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {
using namespace Orbweave;

class IServiceLocator;

// Asks guests for what only they have loaded. Any thread.
class Peer2PeerHelper {
public:
    explicit Peer2PeerHelper(IServiceLocator* container) : _container(container) {}

    // Of the host, who hasn't loaded a tile entity that a guest changed.
    void SendTileEntityRequest(Vector3i position, ItemId itemId, int64_t receiver);
    void SendTileEntity(Vector3i position, std::vector<uint8_t> data, int64_t receiver);

private:
    IServiceLocator* const _container;
};

}  // namespace Vantor::Cubora
