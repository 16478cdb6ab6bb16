#include "network/p2p/controllers/WorldEventController.h"

#include <unordered_map>

#include "frame/DebugVantor.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "network/PlayerCodes.h"
#include "network/p2p/ChangeOutbox.h"
#include "network/p2p/FromOthers.h"
#include "network/p2p/GuestRecords.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/Peer2PeerManager.h"
#include "network/p2p/ServerCallbacks.h"
#include "network/p2p/controllers/ChunkEventController.h"
#include "network/transport/RelayNetwork.h"
#include "tileentities/ITileEntityManager.h"
#include "world/blocks/BlockHelper.h"
#include "world/blocks/BlockSet.h"
#include "world/generation/GeneratorClientRemote.h"
#include "world/storage/DiffController.h"
#include "world/storage/EvolvedBlocks.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

// A guest changes what he was given; elsewhere the host's cell stands, and everybody is told so.
static bool MayChange(const GameData& game, int64_t guest, Chunk2i column) {
    if (!game.IsPeer2PeerServer) return true;
    const auto& session = Peer2PeerManager::Current();
    return session.ServerRpc().Chunk().WasSent(guest, column);
}

void WorldEventController::OnEvent(const WorldChangeEvent& event) {
    IServiceLocator& locator = IServiceLocator::Current();
    ChangeOutbox* outbox = ChangeOutbox::Current();
    if (event.RaisedBy != 0 && event.RaisedBy == RelayNetwork::ConnectionId()) {
        if (outbox) outbox->OnOwnHeard(event);
        return;
    }
    if (!locator.World()) return;
    if (Rules::IsHost(*locator.GameData()))
        locator.Network()->Peer2PeerManager()->Records().OnChange(Helper::DecodePlayerId(event.RaisedBy));
    const bool isRepetition = event.Targets == ChangeOutbox::Repetition;
    std::unordered_map<Chunk2i, Changes> columns;
    for (const auto& change : event.Data) {
        const Vector3iD cell(change.WorldPos, int16_t(event.Dimension));
        if (outbox && !isRepetition) outbox->Deeds().OnOthers(cell, change.Block);
        if (outbox && outbox->KeepsBack(cell, change.Block, isRepetition)) continue;
        if (cell.Pos.y >= 0 && cell.Pos.y < Chunk::SIZE_Y)
            columns[Chunk2i(cell.Pos.x & ~15, cell.Pos.z & ~15, cell.Dim)].push_back(change);
    }
    for (const auto& [column, changes] : columns) {
        if (MayChange(*locator.GameData(), event.RaisedBy, column)) {
            Write(column, changes);
            continue;
        }
        DebugVantor::LogWarning("A guest changed land that he hasn't seen");
        const FromOthers scope;
        if (outbox)
            for (const auto& change : changes) outbox->Note({change.WorldPos, column.Dimension});
    }
}

void WorldEventController::Write(Chunk2i column, const Changes& changes) {
    const FromOthers scope;
    IServiceLocator& locator = IServiceLocator::Current();
    Chunk* chunk = locator.World()->GetChunk(column);
    if (!IsStable(chunk)) {
        Record(column, changes);
        chunk = locator.World()->GetChunk(column);
        if (!IsStable(chunk)) return;
        locator.GameData()->Diffs->ResetDiffs(column);  // it came at this moment, with what was recorded before
        return Apply(*chunk, changes);
    }
    Apply(*chunk, changes);
    if (GeneratorClientRemote::IsAwaited(column)) Record(column, changes);  // an older one is on its way
}

void WorldEventController::Record(Chunk2i column, const Changes& changes) {
    const GameData& game = *IServiceLocator::Current().GameData();
    // A guest needs them only until the column comes.
    if (game.IsPeer2PeerClient && !GeneratorClientRemote::IsAwaited(column)) return;
    DiffController& diffs = *game.Diffs;
    for (const auto& change : changes)
        diffs.Add({change.WorldPos, column, BlockHelper::WorldToBlockArrayPos(change.WorldPos), change.Block});
}

void WorldEventController::Apply(Chunk& chunk, const Changes& changes) {
    IServiceLocator& locator = IServiceLocator::Current();
    ITileEntityManager& tiles = *locator.TileEntityManager();
    const int16_t dimension = chunk.WorldPos().Dimension;
    EvolvedBlocks batch;
    std::unordered_map<Vector3i, BlockData> before;
    for (const auto& change : changes) {
        const BlockData old = chunk.GetBlock(BlockHelper::WorldToBlockArrayPos(change.WorldPos));
        before.try_emplace(change.WorldPos, old);
        if (old == change.Block) continue;
        if (old.ItemId() != change.Block.ItemId()) tiles.UnregisterTileEntity(old, {change.WorldPos, dimension});
        IWorld::AddUpdatedBlock(batch, &chunk, change.WorldPos, before[change.WorldPos], change.Block);
    }
    if (!locator.World()->UpdateBlockWithRender(batch, {.Announce = false})) return;
    const UpdatedBlocks& written = *batch.BlocksOf(chunk);
    for (size_t i = 0; i < written.WorldPositions.size(); ++i) {
        const BlockData& now = written.NewBlocks[i];
        tiles.RegisterTileEntity(now.ItemId(), {written.WorldPositions[i], dimension}, now, "");
    }
    locator.World()->RaiseUpdatedBlockEvents(batch);
}

}  // namespace Vantor::Cubora
