#pragma once
#include "network/transport/GlobalEventListener.h"
#include "network/transport/RelayEvents.h"
#include "shared/types/Chunk2i.h"

namespace Vantor::Cubora {

struct ChunkDiff;

// Columns on their way from the host to a guest, as they are stored. Any thread sends.
class ChunkEventController : public Engine::Object,
                             public IRelayMessageListener<RequestChunkEvent>,
                             public IRelayMessageListener<ResponseChunkEvent>,
                             public IRelayMessageListener<ChunkDataEvent> {
public:
    void SendChunkRequest(Chunk2i chunkPos);
    // Reads the column from its file.
    void SendChunk(int64_t connectionId, Chunk2i chunkPos, bool isSaved, const std::vector<ChunkDiff>& diffs);
    void OnEvent(const RequestChunkEvent& event) override;
    void OnEvent(const ResponseChunkEvent&) override {}  // the column itself follows
    void OnEvent(const ChunkDataEvent& event) override;
};

}  // namespace Vantor::Cubora
