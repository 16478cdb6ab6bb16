#pragma once
#include "frame/tasks/ThreadTaskPool.h"
#include "world/storage/Chunk.h"

namespace Vantor::Cubora {

// The last save of a chunk that is being disposed.
class ChunkSaveTask : public ThreadTask {
public:
    Cubora::Chunk* Chunk = nullptr;
    // The addresses of those around it.
    std::vector<Chunk2i> Neighbors;

    void Execute() override;

protected:
    void OnDispose() override {
        Chunk = nullptr;
        Neighbors.clear();
    }
};

}  // namespace Vantor::Cubora
