#pragma once

#include <memory>
#include <string>
#include <vector>

#include "shared/types/BlockData.h"
#include "shared/types/Vector3iD.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class Chunk;
class ITileEntity;

// All tile entities of one kind, by their place. A plain position means the local player's dimension; code that works
// on a column names the column's. Any thread.
class IBaseTileEntityManager {
public:
    virtual ~IBaseTileEntityManager() = default;

    // Both in the order of their registration.
    virtual std::vector<std::shared_ptr<ITileEntity>> Entities() const = 0;
    virtual std::vector<std::shared_ptr<ITileEntity>> GetTileEntitiesOnChunk(Chunk2i chunk) const = 0;
    // Null without one.
    virtual std::shared_ptr<ITileEntity> GetEntity(Vector3iD worldPos) = 0;

    // False when there is one already.
    virtual bool RegisterEntity(std::shared_ptr<ITileEntity> entity, Vector3iD worldPos,
                                const std::string& blockName) = 0;
    // A new one for the cell that stands there.
    virtual bool RegisterEntity(Vector3iD worldPos, const std::string& blockName) = 0;
    // The same for a column that the world may not hold yet.
    virtual bool RegisterFromSave(const Chunk& chunk, Vector3i worldPos, const std::string& blockName) = 0;
    // Registers a nameless one and returns what is there then.
    virtual std::shared_ptr<ITileEntity> Repair(Vector3iD worldPos) = 0;

    // These dispose what they remove. Null when there was none.
    virtual std::shared_ptr<ITileEntity> UnregisterEntity(Vector3iD worldPos) = 0;
    virtual void UnregisterEntitiesOnChunk(Chunk2i chunkPos) = 0;
    virtual void UnregisterAllEntity() = 0;

    virtual void UpdateTileEntityData(Vector3iD worldPos, const BlockData& blockData) = 0;
    // When the world is left.
    virtual void Dispose() = 0;
};

}  // namespace Vantor::Cubora
