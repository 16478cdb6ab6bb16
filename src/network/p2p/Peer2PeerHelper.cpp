/*
 * Passes requests for a tile entity, and the answers to them, on to the TileEventController under
 * the session's ServerCallbacks, each for one receiver.
 */
#include "network/p2p/Peer2PeerHelper.h"

#include "frame/services/IServiceLocator.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/Peer2PeerManager.h"
#include "network/p2p/ServerCallbacks.h"
#include "network/p2p/controllers/TileEventController.h"

namespace Vantor::Cubora {

void Peer2PeerHelper::SendTileEntityRequest(Vector3i position, ItemId itemId, int64_t receiver) {
    _container->Network()->Peer2PeerManager()->ServerRpc().TileEventController().SendTileRequest(position, itemId,
                                                                                                 receiver);
}

// The bytes are taken by value and moved on, so a caller who moves them in pays for no copy.
void Peer2PeerHelper::SendTileEntity(Vector3i position, std::vector<uint8_t> data, int64_t receiver) {
    _container->Network()->Peer2PeerManager()->ServerRpc().TileEventController().SendTileResponse(
        position, std::move(data), receiver);
}

}  // namespace Vantor::Cubora
