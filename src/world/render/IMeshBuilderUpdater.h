#pragma once
#include <functional>

namespace Vantor::Cubora {

class Chunk;
class Chunklet;
class MeshData;

// Collects the sections that need a new mesh and has them built once a frame.
class IMeshBuilderUpdater {
public:
    virtual ~IMeshBuilderUpdater() = default;

    // Any thread. Requests for one section within a frame become one.
    virtual void AddChunkletToRender(Chunk* chunk, int chunkletIndex, bool isHighPriority, bool onlyLight,
                                     std::function<void(Chunklet*, MeshData*)> onComplete = {}) = 0;
};

}  // namespace Vantor::Cubora
