#pragma once

#include <memory>

#include "shared/types/Chunk2i.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class Door;

// Where the managers of each kind of tile entity are found.
class ITileEntityManager {
public:
    virtual ~ITileEntityManager() = default;

    // Null when there is none at the position.
    virtual std::shared_ptr<Door> GetDoor(Vector3i worldPos) = 0;

    // Forgets the tile entities of a column that is being unloaded.
    virtual void UnregisterTileEntitiesOnChunk(Chunk2i chunkPos) {}
};

}  // namespace Vantor::Cubora
