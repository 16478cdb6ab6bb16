/*
 * Keeps tile entities by cell and dimension and passes their change notices on to the world. A
 * place without a dimension is first given the local player's. Registering hooks a handler onto
 * the entity's OnChange, and removal takes it off before the entity is disposed of. The derived
 * class makes entities through RegisterCell and may override GetEntity, so that a kind that fills
 * two cells can answer for both. The lock guards the map, and listings are copied out under it.
 */
#include "tileentities/BaseTileEntityManager.h"

#include <algorithm>

#include "engine/core/Object.h"
#include "frame/services/IServiceLocator.h"
#include "player/IClientPlayerController.h"
#include "shared/types/DimensionType.h"
#include "shared/types/PlayerData.h"
#include "tileentities/ITileEntity.h"
#include "world/blocks/BlockHelper.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

// The handlers hold a pointer to this manager, while the entities are shared and may outlive it,
// so they have to come off here.
BaseTileEntityManager::~BaseTileEntityManager() {
    for (auto& [place, entry] : _entities) entry.Entity->OnChange.Remove(entry.ChangeHandler);
}

// A place that names its dimension passes unchanged. Without a local player or a record of one,
// the upper world is taken.
Vector3iD BaseTileEntityManager::Resolve(Vector3iD worldPos) const {
    if (worldPos.DimIsSet) return worldPos;
    IClientPlayerController* player = Container ? Container->LocalPlayer().Get() : nullptr;
    const PlayerData* record = player ? player->PlayerData() : nullptr;
    return {worldPos.Pos, int16_t(record ? DimensionType(record->DimensionType) : DimensionType::Upper)};
}

// Without a dimension the world itself chooses where to look. With one, the column is fetched
// first, and a missing column gives the void block.
BlockData BaseTileEntityManager::CellAt(Vector3iD worldPos) const {
    if (!Container) return BlockData(ItemId::Void);
    IWorld& world = *Container->World();
    if (!worldPos.DimIsSet) return world.GetBlockData(worldPos.Pos);
    Chunk* chunk = world.GetChunk(worldPos.Pos, worldPos.Dim);
    return chunk ? chunk->GetBlock(BlockHelper::WorldToBlockArrayPos(worldPos.Pos)) : BlockData(ItemId::Void);
}

BaseTileEntityManager::Entries BaseTileEntityManager::Where(
    const std::function<bool(const Vector3iD&)>& accepts) const {
    Entries found;
    {
        std::lock_guard lock(_lock);
        for (const auto& [place, entry] : _entities)
            if (accepts(place)) found.emplace_back(place, entry);
    }
    // The map has no order of its own. The handler tokens rise with every registration, so sorting
    // the copies by them restores that order, and it needs no lock.
    std::ranges::sort(found, {}, [](const auto& kept) { return kept.second.ChangeHandler; });
    return found;
}

BaseTileEntityManager::Entries BaseTileEntityManager::InColumn(Chunk2i chunk) const {
    return Where([&](const Vector3iD& place) { return BlockHelper::WorldToChunkPosition(place) == chunk; });
}

std::vector<std::shared_ptr<ITileEntity>> BaseTileEntityManager::Entities() const {
    std::vector<std::shared_ptr<ITileEntity>> entities;
    for (auto& [place, entry] : Where([](const Vector3iD&) { return true; })) entities.push_back(entry.Entity);
    return entities;
}

std::vector<std::shared_ptr<ITileEntity>> BaseTileEntityManager::GetTileEntitiesOnChunk(Chunk2i chunk) const {
    std::vector<std::shared_ptr<ITileEntity>> entities;
    for (auto& [place, entry] : InColumn(chunk)) entities.push_back(entry.Entity);
    return entities;
}

std::shared_ptr<ITileEntity> BaseTileEntityManager::GetEntity(Vector3iD worldPos) {
    const Vector3iD place = Resolve(worldPos);
    std::lock_guard lock(_lock);
    auto found = _entities.find(place);
    return found == _entities.end() ? nullptr : found->second.Entity;
}

bool BaseTileEntityManager::RegisterEntity(std::shared_ptr<ITileEntity> entity, Vector3iD worldPos,
                                           const std::string&) {
    const Vector3iD place = Resolve(worldPos);
    std::lock_guard lock(_lock);
    // The first entity at a place stays, and the newcomer gets no handler.
    if (_entities.contains(place)) return false;
    // The notice lists bare positions, so the handler keeps the dimension that the entity was
    // registered in.
    const Engine::HandlerToken handler =
        Engine::Need(entity.get()).OnChange.Add([this, place](const std::vector<Vector3i>& positions) {
            OnChange(positions, place.Dim);
        });
    _entities.emplace(place, Entry{std::move(entity), handler});
    return true;
}

bool BaseTileEntityManager::RegisterEntity(Vector3iD worldPos, const std::string& blockName) {
    return RegisterCell({.Place = Resolve(worldPos), .Cell = CellAt(worldPos), .Name = blockName});
}

// The cell is read from the given column and not through the world, and the dimension is the
// column's own, so the local player plays no part.
bool BaseTileEntityManager::RegisterFromSave(const Chunk& chunk, Vector3i worldPos, const std::string& blockName) {
    return RegisterCell({.Place = {worldPos, chunk.WorldPos().Dimension},
                         .Cell = chunk.GetBlock(BlockHelper::WorldToBlockArrayPos(worldPos)),
                         .Name = blockName,
                         .IsFromSave = true});
}

// The result of the registration doesn't matter: whatever stands there afterwards is returned, be
// it old, new or null.
std::shared_ptr<ITileEntity> BaseTileEntityManager::Repair(Vector3iD worldPos) {
    RegisterEntity(worldPos, "");
    return GetEntity(worldPos);
}

std::shared_ptr<ITileEntity> BaseTileEntityManager::UnregisterEntity(Vector3iD worldPos) {
    const Vector3iD place = Resolve(worldPos);
    std::shared_ptr<ITileEntity> entity = GetEntity(place);
    if (!entity) return nullptr;
    {
        // One of two cells is found by both, but kept under its own.
        std::lock_guard lock(_lock);
        auto kept = _entities.find(place);
        // For a bed asked for by its head, GetEntity answers with the bed, but the map has nothing
        // under the head. The second search uses the entity's own position, the foot.
        if (kept == _entities.end()) kept = _entities.find({entity->WorldPos(), place.Dim});
        // The lock was free between GetEntity and here, so the entry may have gone or been
        // replaced. Only the entity that was found may be removed.
        if (kept == _entities.end() || kept->second.Entity != entity) return nullptr;
        entity->OnChange.Remove(kept->second.ChangeHandler);
        _entities.erase(kept);
    }
    // It is disposed of after it has left the map and this method's lock is released, so listeners
    // to Disposed no longer find it here.
    entity->Dispose();
    return entity;
}

void BaseTileEntityManager::UnregisterEntitiesOnChunk(Chunk2i chunkPos) {
    // InColumn and UnregisterEntity take the same lock again, so it must admit a thread that
    // already holds it. The loop walks a copy, which lets entries be erased meanwhile.
    std::lock_guard lock(_lock);
    for (const auto& [place, entry] : InColumn(chunkPos)) UnregisterEntity(place);
}

void BaseTileEntityManager::UnregisterAllEntity() {
    std::lock_guard lock(_lock);
    for (const auto& [place, entry] : Where([](const Vector3iD&) { return true; })) {
        // With the handler gone first, a change raised during Dispose is not announced to the
        // world.
        entry.Entity->OnChange.Remove(entry.ChangeHandler);
        entry.Entity->Dispose();
    }
    _entities.clear();
}

void BaseTileEntityManager::UpdateTileEntityData(Vector3iD worldPos, const BlockData& blockData) {
    if (std::shared_ptr<ITileEntity> entity = GetEntity(worldPos)) entity->UpdateData(blockData);
}

void BaseTileEntityManager::Dispose() {
    // The entities go while Container is still set. Once it is null, CellAt gives the void block
    // and OnChange does nothing.
    UnregisterAllEntity();
    Container = nullptr;
}

// The cells are as they were: the notice is for the save, for comparators and hoppers, and for the other players.
void BaseTileEntityManager::OnChange(const std::vector<Vector3i>& positions, int16_t dimension) {
    if (positions.empty() || !Container) return;
    IWorld& world = *Container->World();
    Chunk* chunk = world.GetChunk(positions.front(), dimension);
    if (!chunk) return;
    std::vector<BlockData> cells;
    for (Vector3i position : positions) cells.push_back(CellAt({position, dimension}));
    chunk->MarkAsChanged(true);
    world.RiseOnBlockChanged(chunk, positions, cells, cells);
}

}  // namespace Vantor::Cubora
