#pragma once
#include <map>
#include <mutex>
#include <unordered_set>

#include "network/transport/GlobalEventListener.h"
#include "network/transport/RelayEvents.h"
#include "shared/types/Chunk2i.h"

namespace Vantor::Cubora {

struct ChunkDiff;

// Columns on their way from the host to a guest, as they are stored.
//
//     x | z | dimension | count | changes since then (20 bytes each) | the column's file
class ChunkEventController : public Engine::Object,
                             public IRelayMessageListener<RequestChunkEvent>,
                             public IRelayMessageListener<ResponseChunkEvent>,
                             public IRelayMessageListener<ChunkDataEvent> {
public:
    // --- A guest
    void SendChunkRequest(Chunk2i chunkPos);

    // --- The host. Any thread.
    void SendChunk(int64_t connectionId, Chunk2i chunkPos, bool isSaved, const std::vector<ChunkDiff>& diffs);
    // That guest has seen it, and may change it.
    bool WasSent(int64_t connectionId, Chunk2i chunkPos) const;
    // He asked for it, and is still there.
    bool IsAwaited(int64_t connectionId, Chunk2i chunkPos) const;
    // He comes anew, or leaves: what he asked for is no longer awaited.
    void Forget(int64_t connectionId);
    // He may still have columns from before a line broke, nobody knows which.
    void NoteStayed(int64_t connectionId);
    void ForgetAll();

    void OnEvent(const RequestChunkEvent& event) override;
    void OnEvent(const ResponseChunkEvent&) override {}  // the column itself follows
    void OnEvent(const ChunkDataEvent& event) override;

private:
    struct Guest {
        std::unordered_set<Chunk2i> Awaited, Sent;
        bool HasStayed = false;
    };

    mutable std::mutex _lock;
    std::map<int64_t, Guest> _guests;
};

}  // namespace Vantor::Cubora
