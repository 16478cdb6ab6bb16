/*
 * Declares the entry point that finds the manager for a block id and passes calls on to it, or to
 * every manager for a whole chunk or world.
 */
#pragma once

#include <array>
#include <vector>

#include "engine/core/Event.h"
#include "tileentities/ITileEntityManager.h"

namespace Vantor::Cubora {

class BaseTileEntityManager;
class IServiceLocator;

// Owns one manager for each kind of tile entity, as long as the world is loaded.
class TileEntityManager : public ITileEntityManager, public Engine::Subscriber {
public:
    explicit TileEntityManager(IServiceLocator* container);

    IBaseTileEntityManager* GetTileEntityManager(ItemId itemId) override;
    void UnregisterTileEntity(const BlockData& block, Vector3iD worldBlockPos) override;
    void UnregisterTileEntitiesOnChunk(Chunk2i chunkPos) override;
    void UnregisterTileEntities() override;

protected:
    std::shared_ptr<ITileEntity> RepairTileEntity(ItemId lookupId, Vector3iD worldPos) override;

private:
    static constexpr size_t BlockIds = 256;

    // Null for an id without a tile entity or outside the array.
    BaseTileEntityManager* Find(ItemId itemId) const;
    void OnEjectedGame();

    IServiceLocator* _container;
    std::vector<std::shared_ptr<BaseTileEntityManager>> _kinds;
    // Indexed by block id; borrowed from _kinds, which has to keep the managers alive.
    std::array<BaseTileEntityManager*, BlockIds> _managers{};
};

}  // namespace Vantor::Cubora
