#pragma once
#include <unordered_map>

#include "world/generation/GeneratorBase.h"

namespace Vantor::Cubora {

// Gets the chunks from the world's host.
class GeneratorClientRemote : public GeneratorBase {
public:
    using GeneratorBase::GeneratorBase;
    void CreateChunkRequest(int x, int z, int16_t dimType) override;
    void OnChunkResponse(Chunk2i chunkPos, bool isSaved) override;
    // On the way from the host: what others change there meanwhile may be newer than what comes. Never on other
    // devices. Any thread.
    static bool IsAwaited(Chunk2i chunkPos);
    // Back from a while without the host: what changed since is unknown, and nothing that was asked for will come.
    void AskForAllAgain();

protected:
    void CreateChunk(Chunk2i chunkPos, ChunkData data) override;

private:
    std::mutex _askedLock;
    std::unordered_map<Chunk2i, double> _asked;  // when, on the stopwatch
    double _lastAnswer = 0;                      // the same; while others come, none is lost
};

}  // namespace Vantor::Cubora
