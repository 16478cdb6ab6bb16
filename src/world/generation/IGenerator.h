#pragma once
#include "shared/types/Chunk2i.h"

namespace Vantor::Cubora {
using namespace Orbweave;

// Decides which chunks are loaded around the players.
class IGenerator {
public:
    virtual ~IGenerator() = default;

    // Chunks near the player that must be rendered before the world counts as built.
    virtual int RequiredChunksCountForStart() const = 0;
    virtual int GetPotentiallyVisibleChunksCount() const = 0;
    // Drops everything that waits to be created or destroyed.
    virtual void AbortBuild() = 0;
    virtual bool IsChunkInMinimalRange(Chunk2i centralPos, Chunk2i pos) const = 0;
    // Makes a chunk that isn't there.
    virtual void CreateChunkRequest(int x, int z, int16_t dimType) = 0;
};

}  // namespace Vantor::Cubora
