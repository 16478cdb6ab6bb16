#pragma once

namespace Vantor::Cubora {

class Chunk;

// Decides when sections are meshed.
class IMeshBuilderUpdater {
public:
    virtual ~IMeshBuilderUpdater() = default;
    // For good: the world is being left.
    virtual void StopRunning() = 0;
    // Any thread. Requests for one section within a frame become one.
    virtual void AddChunkletToRender(Chunk* chunk, int chunkletIndex, bool isHighPriority) = 0;
};

}  // namespace Vantor::Cubora
