#pragma once
#include "frame/tasks/ThreadTaskPool.h"
#include "world/storage/Chunk.h"

namespace Vantor::Cubora {

// Writes a chunk on a worker.
class ChunkSaveTask : public ThreadTask {
public:
    Cubora::Chunk* Chunk = nullptr;
    // Only of a chunk that is being disposed: the addresses of those around it.
    std::optional<std::vector<Chunk2i>> Neighbors;

    // The changed columns near the player are written along with the player's record, the nearest first: what passed
    // between them stands in two files, and a kill between their saves would lose or double it. Main thread.
    static void ScheduleNearPlayer(IServiceLocator& container);

    void Execute() override;

protected:
    void OnDispose() override {
        Chunk = nullptr;
        Neighbors.reset();
    }
};

}  // namespace Vantor::Cubora
