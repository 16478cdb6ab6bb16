#pragma once

#include <vector>

#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

class IServiceLocator;

// Sections choose their materials by how near the player is. After a move into another chunk, this has those choose
// anew that came near or went far.
class PlayerRefreshMaterialsController {
public:
    explicit PlayerRefreshMaterialsController(IServiceLocator& container) : _container(container) {}

    // Both are corners of chunks.
    void RefreshMaterials(Orbweave::Vector3i prevChunkPos, Orbweave::Vector3i newChunkPos) const;
    // The corners of the chunks that it visits.
    static std::vector<Orbweave::Vector2i> ChunksToRefresh(Orbweave::Vector3i prevChunkPos,
                                                           Orbweave::Vector3i newChunkPos);

private:
    void RefreshMaterialOnChunk(Orbweave::Vector2i chunkPos) const;

    IServiceLocator& _container;
};

}  // namespace Vantor::Cubora
