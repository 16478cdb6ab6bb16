/*
 * Ties a tile entity to the column of the world it stands in. OnPlaced gives it a dimension, and
 * reads and writes of cells then go through ColumnOf, which looks the column up anew each time, so
 * no pointer to an unloaded one is kept.
 */
#include "tileentities/PlacedTileEntity.h"

#include "engine/core/Object.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/Peer2PeerManager.h"
#include "world/blocks/BlockHelper.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

void PlacedTileEntity::OnPlaced(int16_t dimension) {
    _dimension = dimension;
    // The same object can be placed again after its Dispose, so the mark is cleared.
    _isDisposed = false;
}

void PlacedTileEntity::Dispose() {
    _isDisposed = true;
    BaseTileEntity::Dispose();
}

bool PlacedTileEntity::IsInPlay() const {
    return !_isDisposed && (_dimension == Vector3iD::NoDimension || Column());
}

Vector3iD PlacedTileEntity::PlaceOf(Vector3i worldPos) const {
    // Read once, so that the test and the result use the same value even if OnPlaced runs on
    // another thread.
    const int16_t dimension = _dimension;
    return dimension == Vector3iD::NoDimension ? Vector3iD(worldPos) : Vector3iD(worldPos, dimension);
}

Chunk* PlacedTileEntity::ColumnOf(Vector3i worldPos) const {
    IWorld* world = Container ? Container->World().Get() : nullptr;
    if (!world) return nullptr;
    const Vector3iD place = PlaceOf(worldPos);
    Chunk* chunk = place.DimIsSet ? world->GetChunk(worldPos, place.Dim) : world->GetChunk(worldPos);
    return chunk && chunk->IsStable() ? chunk : nullptr;
}

BlockData PlacedTileEntity::CellOf(Vector3i worldPos) const {
    const Chunk* chunk = ColumnOf(worldPos);
    // Void stands for a cell whose column is missing or not stable, so callers need no null check.
    return chunk ? chunk->GetBlock(BlockHelper::WorldToBlockArrayPos(worldPos)) : BlockData(ItemId::Void);
}

void PlacedTileEntity::SetCell(const BlockData& cell) const {
    Chunk* chunk = Column();
    // Read before the write, since the announcement needs the old cell as well as the new one.
    const BlockData old = Cell();
    if (!chunk || old == cell) return;
    chunk->SetBlock(BlockHelper::WorldToBlockArrayPos(WorldPos()), cell, {.Render = true});
    chunk->MarkAsChanged(true);
    Container->World()->RiseOnBlockChanged(chunk, {WorldPos()}, {old}, {cell});
}

void PlacedTileEntity::MarkColumnChanged() const {
    if (Chunk* chunk = Column()) chunk->MarkAsChanged(true);
}

TileEntityCallbacks* PlacedTileEntity::Peers() const {
    if (!Rules::IsShared(*Container->GameData())) return nullptr;
    return &Engine::Need(Container->Network()->Peer2PeerManager()).TileEntityRpc();
}

}  // namespace Vantor::Cubora
