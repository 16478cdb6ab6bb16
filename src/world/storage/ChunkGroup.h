#pragma once
#include <vector>

#include "shared/types/Chunk2i.h"

namespace Vantor::Cubora {
using namespace Orbweave;

class ChunkEventController;

// A chunk that a player of a hosted world asked for, and those around it that have to be ready before it is sent: none
// until its turn has come.
struct ChunkGroup {
    Cubora::ChunkEventController* ChunkEventController = nullptr;
    int64_t ConnectionId = 0;
    Chunk2i Center;
    std::vector<Chunk2i> Chunks;
};

}  // namespace Vantor::Cubora
