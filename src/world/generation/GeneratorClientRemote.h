#pragma once
#include "world/generation/GeneratorBase.h"

namespace Vantor::Cubora {

// Gets the chunks from the world's host.
class GeneratorClientRemote : public GeneratorBase {
public:
    using GeneratorBase::GeneratorBase;
    void CreateChunkRequest(int x, int z, int16_t dimType) override;
    void OnChunkResponse(Chunk2i chunkPos, bool isSaved) override;
};

}  // namespace Vantor::Cubora
