#include "world/storage/CellChanges.h"

#include <unordered_map>

#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "network/p2p/FromOthers.h"
#include "tileentities/ITileEntityManager.h"
#include "world/blocks/BlockHelper.h"
#include "world/blocks/BlockMeaning.h"
#include "world/generation/GeneratorClientRemote.h"
#include "world/storage/DiffController.h"
#include "world/storage/EvolvedBlocks.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

using Changes = std::vector<CellChange>;

// What a column that isn't loaded has missed is written into it when it comes.
void Record(Chunk2i column, const Changes& changes) {
    const GameData& game = *IServiceLocator::Current().GameData();
    // A guest needs them only until the column comes.
    if (game.IsPeer2PeerClient && !GeneratorClientRemote::IsAwaited(column)) return;
    DiffController& diffs = *game.Diffs;
    for (const auto& change : changes)
        diffs.Add({change.Place.Pos, column, BlockHelper::WorldToBlockArrayPos(change.Place.Pos), change.After,
                   change.Before});
}

void Apply(Chunk& chunk, const Changes& changes) {
    IServiceLocator& locator = IServiceLocator::Current();
    ITileEntityManager& tiles = *locator.TileEntityManager();
    const int16_t dimension = chunk.WorldPos().Dimension;
    EvolvedBlocks batch;
    // As they were, and as they are by now. The end of one half may take the other out of its cell.
    std::unordered_map<Vector3i, std::pair<BlockData, BlockData>> cells;
    for (const CellChange& change : changes) {
        const BlockData old = chunk.GetBlock(BlockHelper::WorldToBlockArrayPos(change.Place.Pos));
        cells.try_emplace(change.Place.Pos, old, old);
    }
    for (const auto& [place, before, after] : changes) {
        auto& [was, now] = cells.at(place.Pos);
        if (now == after || (before && !Helper::IsSameKind(now, *before))) continue;
        if (now.ItemId() != after.ItemId()) tiles.UnregisterTileEntity(now, {place.Pos, dimension});
        IWorld::AddUpdatedBlock(batch, &chunk, place.Pos, was, after);
        now = after;
    }
    if (!locator.World()->UpdateBlockWithRender(batch, {.Announce = false})) return;
    const UpdatedBlocks& written = *batch.BlocksOf(chunk);
    for (size_t i = 0; i < written.WorldPositions.size(); ++i) {
        const BlockData& now = written.NewBlocks[i];
        tiles.RegisterTileEntity(now.ItemId(), {written.WorldPositions[i], dimension}, now, "");
    }
    locator.World()->RaiseUpdatedBlockEvents(batch);
}

void WriteColumn(Chunk2i column, const Changes& changes) {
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

}  // namespace

void CellChanges::Write(const Changes& changes) {
    std::unordered_map<Chunk2i, Changes> columns;
    for (const CellChange& change : changes)
        if (change.Place.Pos.y >= 0 && change.Place.Pos.y < Chunk::SIZE_Y)
            columns[BlockHelper::WorldToChunk2iPosition(change.Place.Pos, change.Place.Dim)].push_back(change);
    for (const auto& [column, cells] : columns) WriteColumn(column, cells);
}

}  // namespace Vantor::Cubora
