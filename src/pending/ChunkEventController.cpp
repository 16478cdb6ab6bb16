/*
 * Sends nothing: the recipient, the chunk position and the diffs are dropped after calling
 * Pending.
 */
#include "network/p2p/ChunkEventController.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

void ChunkEventController::SendChunk(int64_t, Chunk2i, bool, const std::vector<ChunkDiff>&) {
    Pending("ChunkEventController::SendChunk");
}

}  // namespace Vantor::Cubora
