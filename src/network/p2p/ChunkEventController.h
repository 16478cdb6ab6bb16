#pragma once
#include <vector>

#include "shared/types/Chunk2i.h"

namespace Vantor::Cubora {
using namespace Orbweave;

struct ChunkDiff;

// The chunk traffic of a hosted world.
class ChunkEventController {
public:
    // Reads the chunk from its file.
    void SendChunk(int64_t connectionId, Chunk2i chunkPos, bool isSaved, const std::vector<ChunkDiff>& diffs);
};

}  // namespace Vantor::Cubora
