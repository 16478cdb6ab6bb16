#include "network/p2p/controllers/TileEventController.h"

#include <algorithm>

#include "engine/core/Engine.h"
#include "frame/DebugVantor.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "network/p2p/FromOthers.h"
#include "network/p2p/GuestRecords.h"
#include "network/p2p/Peer2PeerHelper.h"
#include "network/p2p/Peer2PeerManager.h"
#include "network/p2p/ServerCallbacks.h"
#include "network/p2p/SharedTiles.h"
#include "network/p2p/TileEntityCallbacks.h"
#include "network/p2p/controllers/ChunkEventController.h"
#include "network/transport/RelayNetwork.h"
#include "world/blocks/BlockHelper.h"
#include "world/generation/GeneratorClientRemote.h"
#include "world/storage/DiffController.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

// Nobody asks for any in another dimension.
constexpr int16_t Dimension = int16_t(DimensionType::Upper);
// More than any of the game's takes. A column and the world's record must fit into a message.
constexpr size_t LargestTile = 256 << 10;

static Chunk2i ColumnOf(Vector3i position) {
    return BlockHelper::WorldToChunk2iPosition(position, Dimension);
}

void TileEventController::SendTileRequest(Vector3i position, ItemId itemId, int64_t receiver) {
    auto event = RequestTileEvent::Create(receiver);
    event.X = position.x;
    event.Y = position.y;
    event.Z = position.z;
    event.ItemId = itemId;
    _asked[receiver][position] = Engine::Clock::Stopwatch();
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
    const bool isHost = IServiceLocator::Current().GameData()->IsPeer2PeerServer;
    if (isHost ? !Peer2PeerManager::Current().ServerRpc().Chunk().WasSent(event.RaisedBy, ColumnOf(position))
               : !RelayNetwork::IsHost(event.RaisedBy))
        return DebugVantor::LogWarning("Somebody asked for a tile entity that isn't his concern");
    // A chest stands for all that has slots: what stands there tells which it is.
    const ItemId block = IServiceLocator::Current().World()->CellAt({position, Dimension}).BlockData().InnerItemId();
    if (!SharedTiles::NameOf(block)) return;
    if (auto data = DiffController::SerializeTile(block, position, IServiceLocator::Current()))
        Peer2PeerManager::Current().Helper().SendTileEntity(position, std::move(*data), event.RaisedBy);
}

// The host takes what he asked for, a guest what the host sends.
void TileEventController::OnEvent(const ResponseTileEvent& event) {
    IServiceLocator& locator = IServiceLocator::Current();
    const Vector3i position(event.X, event.Y, event.Z);
    const auto asked = _asked.find(event.RaisedBy);
    const bool isHost = locator.GameData()->IsPeer2PeerServer,
               wasAsked = asked != _asked.end() && asked->second.erase(position);
    if (!wasAsked && RelayNetwork::IsHost(event.RaisedBy))
        return Peer2PeerManager::Current().TileEntityRpc().OnMachine(event);
    if (isHost ? !wasAsked : !RelayNetwork::IsHost(event.RaisedBy))
        return DebugVantor::LogWarning("Nobody asked for this tile entity");
    if (isHost && event.TileData.size() > LargestTile)
        return DebugVantor::LogWarning("A tile entity of a guest is too long to be kept");
    if (const auto missed = _missed.find(position); missed != _missed.end()) {
        if (!std::exchange(missed->second.IsAsked, true))  // the change may have crossed the answer
            return SendTileRequest(position, missed->second.ItemId, event.RaisedBy);
        _missed.erase(missed);
    }
    const BlockDataPosition cell =
        locator.World() ? locator.World()->CellAt({position, Dimension}) : BlockDataPosition();
    if (cell.Chunk) {
        if (!SharedTiles::NameOf(cell.BlockData().InnerItemId())) return;  // it was dug meanwhile
        const FromOthers scope;
        DiffController::DeserializeTile(*cell.Chunk, locator, event.TileData);
        cell.Chunk->MarkAsChanged(true);
    } else if (isHost) {
        locator.GameData()->Diffs->SetTile(position, event.TileData);
    }
    if (isHost) Peer2PeerManager::Current().TileEntityRpc().OnLearned(position);
}

bool TileEventController::AreAnswersAwaited() const {
    const double now = Engine::Clock::Stopwatch();
    const auto isDue = [now](const auto& tile) { return now - tile.second < GuestRecords::LongestWait; };
    return std::ranges::any_of(_asked, [&](const auto& entry) { return std::ranges::any_of(entry.second, isDue); });
}

// --- A guest

void TileEventController::NoteChange(Vector3i position, ItemId itemId) {
    if (const auto missed = _missed.find(position); missed != _missed.end())
        missed->second.IsAsked = false;
    else if (GeneratorClientRemote::IsAwaited(ColumnOf(position)))
        _missed[position] = {itemId};
}

void TileEventController::Ask(Vector3i position, ItemId itemId) {
    _missed[position] = {itemId, true};
    SendTileRequest(position, itemId, RelayNetwork::HostId());
}

void TileEventController::AskForMissed(Chunk2i column) {
    for (const auto& [position, missed] : _missed)
        if (ColumnOf(position) == column) Ask(position, missed.ItemId);
}

}  // namespace Vantor::Cubora
