#include "network/p2p/controllers/TileEventController.h"

#include "frame/DebugVantor.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "network/p2p/FromOthers.h"
#include "network/transport/RelayNetwork.h"
#include "world/storage/DiffController.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

void TileEventController::SendTileRequest(Vector3i position, ItemId itemId, int64_t receiver) {
    auto event = RequestTileEvent::Create(receiver);
    event.X = position.x;
    event.Y = position.y;
    event.Z = position.z;
    event.ItemId = itemId;
    _asked[receiver].insert(position);
    event.Send();
}

void TileEventController::SendTileResponse(Vector3i position, std::vector<uint8_t> data, int64_t receiver) {
    auto event = ResponseTileEvent::Create(receiver);
    event.X = position.x;
    event.Y = position.y;
    event.Z = position.z;
    event.TileData = std::move(data);
    event.Send();
}

void TileEventController::OnEvent(const RequestTileEvent& event) {
    const Vector3i position(event.X, event.Y, event.Z);
    if (auto data = DiffController::SerializeTile(event.ItemId, position, IServiceLocator::Current()))
        SendTileResponse(position, std::move(*data), event.RaisedBy);
}

// The host takes what he asked for, a guest what the host sends.
void TileEventController::OnEvent(const ResponseTileEvent& event) {
    IServiceLocator& locator = IServiceLocator::Current();
    const Vector3i position(event.X, event.Y, event.Z);
    const bool isHost = locator.GameData()->IsPeer2PeerServer;
    if (isHost ? !_asked[event.RaisedBy].erase(position) : event.RaisedBy != RelayNetwork::HostId())
        return DebugVantor::LogWarning("Nobody asked for this tile entity");
    Chunk* chunk = locator.World() ? locator.World()->GetChunk(position, int16_t(DimensionType::Upper)) : nullptr;
    if (IsStable(chunk)) {
        const FromOthers scope;
        DiffController::DeserializeTile(*chunk, locator, event.TileData);
        chunk->MarkAsChanged(true);
    } else if (isHost) {
        locator.GameData()->Diffs->SetTile(position, event.TileData);
    }
}

}  // namespace Vantor::Cubora
