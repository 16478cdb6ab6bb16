/*
 * Passes calls about a block on to the manager for its kind of tile entity. The constructor makes
 * the managers from the TileKinds table and enters them in an array by block id, which Find reads.
 * Calls about a whole chunk or world go through the managers in table order instead.
 */
#include "tileentities/TileEntityManager.h"

#include "frame/events/Signal.h"
#include "frame/services/IServiceLocator.h"
#include "tileentities/BedManager.h"
#include "tileentities/DoorManager.h"
#include "tileentities/TileKinds.h"

namespace Vantor::Cubora {

TileEntityManager::TileEntityManager(IServiceLocator* container) : _container(container) {
    container->EjectedGame().Subscribe(this, &TileEntityManager::OnEjectedGame);
    for (const TileKind& kind : TileKinds()) {
        _kinds.push_back(kind.MakeManager(container));
        // Blocks of one kind share a manager, so both furnace ids lead to the same one; at()
        // throws for an id beyond the array.
        for (ItemId block : kind.Blocks) _managers.at(size_t(block)) = _kinds.back().get();
    }
}

BaseTileEntityManager* TileEntityManager::Find(ItemId itemId) const {
    const auto index = static_cast<size_t>(itemId);
    return index < _managers.size() ? _managers[index] : nullptr;
}

IBaseTileEntityManager* TileEntityManager::GetTileEntityManager(ItemId itemId) {
    return Find(itemId);
}

void TileEntityManager::UnregisterTileEntity(const BlockData& block, Vector3iD worldBlockPos) {
    const ItemId id = block.ItemId();
    // Beds and doors have two halves, so their managers' own destroy calls take the place of
    // UnregisterEntity.
    if (id == ItemId::Bed) return BedManager()->DestroyBed(worldBlockPos);
    if (id == ItemId::Wooden_door || id == ItemId::Iron_Door) return DoorManager()->DestroyDoor(worldBlockPos);
    if (BaseTileEntityManager* manager = Find(id)) manager->UnregisterEntity(worldBlockPos);
}

void TileEntityManager::UnregisterTileEntitiesOnChunk(Chunk2i chunkPos) {
    for (const auto& kind : _kinds) kind->UnregisterEntitiesOnChunk(chunkPos);
}

void TileEntityManager::UnregisterTileEntities() {
    for (const auto& kind : _kinds) kind->UnregisterAllEntity();
}

std::shared_ptr<ITileEntity> TileEntityManager::RepairTileEntity(ItemId lookupId, Vector3iD worldPos) {
    BaseTileEntityManager* manager = Find(lookupId);
    if (!manager) return nullptr;
    if (std::shared_ptr<ITileEntity> entity = manager->GetEntity(worldPos)) return entity;
    // A new one is made only while the cell still holds the very id asked for, or it could land on
    // another block.
    return manager->CellAt(worldPos).ItemId() == lookupId ? manager->Repair(worldPos) : nullptr;
}

void TileEntityManager::OnEjectedGame() {
    // The managers stay in _kinds, so the raw pointers that Find returns don't dangle after this.
    _container->EjectedGame().Unsubscribe(this, &TileEntityManager::OnEjectedGame);
    for (const auto& kind : _kinds) kind->Dispose();
    _container = nullptr;
}

}  // namespace Vantor::Cubora
