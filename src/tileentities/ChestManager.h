#pragma once
#include "tileentities/Chest.h"
#include "tileentities/PlacedManager.h"

namespace Vantor::Cubora {

// Pairs chests as they come and splits them as they go. Only the cells keep the pairing.
class ChestManager : public PlacedManager<Chest> {
public:
    explicit ChestManager(IServiceLocator* container);

    using PlacedManager::RegisterEntity;
    bool RegisterEntity(std::shared_ptr<ITileEntity> entity, Vector3iD worldPos, const std::string& blockName) override;
    bool RegisterFromSave(const Chunk& chunk, Vector3i worldPos, const std::string& blockName) override;
    // A half in the next column keeps its cell, so that the two find each other again.
    void UnregisterEntitiesOnChunk(Chunk2i chunkPos) override;

protected:
    std::shared_ptr<Chest> Create(const NewEntity& wanted) override;
    void OnUnregistered(Chest& chest, Vector3iD place) override;

private:
    void CheckNeighborChest(const std::shared_ptr<Chest>& chest);
    void CheckNeighborChestFromSave(const std::shared_ptr<Chest>& chest, const BlockData& cell);
    // Null unless a built chest without another half stands there.
    std::shared_ptr<Chest> FindSingle(Vector3iD place);
    void ShowPair(const Chest& chest);
};

}  // namespace Vantor::Cubora
