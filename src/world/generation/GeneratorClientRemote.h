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
    // Any thread.
    bool WasAskedFor(Chunk2i chunkPos);
    // Back from a while without the host: what changed since is unknown.
    void AskForAllAgain();

private:
    std::mutex _askedLock;
    std::unordered_map<Chunk2i, double> _asked;  // when, on the stopwatch
};

}  // namespace Vantor::Cubora
