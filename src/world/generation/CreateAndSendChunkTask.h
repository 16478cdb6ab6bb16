#pragma once
#include "frame/tasks/ThreadTask.h"
#include "shared/types/Chunk2i.h"

namespace Vantor::Cubora {

class ChunkEventController;

// Answers a guest of this device's world who asked for a column. One that doesn't exist yet is made first.
class CreateAndSendChunkTask : public ThreadTask {
public:
    using ThreadTask::ThreadTask;

    int64_t ConnectionId = 0;
    Orbweave::Chunk2i ChunkPos;
    bool HasToBeLoaded = false;  // here before it is sent
    Cubora::ChunkEventController* ChunkEventController = nullptr;

    void Execute() override;
};

}  // namespace Vantor::Cubora
