#pragma once
#include <functional>

namespace Vantor::Cubora {

class Chunk;
class Chunklet;
class MeshData;

// Decides when sections are meshed.
class IMeshBuilderUpdater {
public:
    virtual ~IMeshBuilderUpdater() = default;
    // For good: the world is being left.
    virtual void StopRunning() = 0;
    // Any thread. Requests for one section within a frame become one.
    virtual void AddChunkletToRender(Chunk* chunk, int chunkletIndex, bool isHighPriority, bool onlyLight,
                                     std::function<void(Chunklet*, MeshData*)> onComplete = {});
};

}  // namespace Vantor::Cubora
