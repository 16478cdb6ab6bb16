#pragma once
#include <vector>

#include "shared/types/Chunk2i.h"

namespace Vantor::Cubora {
using namespace Orbweave;

// Where the world's chunks come from.
class IGenerator {
public:
    virtual ~IGenerator() = default;

    // Chunks near the player that must be rendered before the world counts as built.
    virtual int RequiredChunksCountForStart() const;
    virtual int GetPotentiallyVisibleChunksCount() const;
    virtual bool IsChunkInMinimalRange(Chunk2i centralPos, Chunk2i pos) const;
    // Drops everything that waits to be created or destroyed.
    virtual void AbortBuild();
    // Makes a chunk that isn't there.
    virtual void CreateChunkRequest(int x, int z, int16_t dimType);
    // Lets go of chunks that were kept for players of a hosted world.
    virtual void ClearDontDestroyChunks(const std::vector<Chunk2i>& chunks);
};

}  // namespace Vantor::Cubora
