#pragma once
#include "world/generation/GeneratorBase.h"

namespace Vantor::Cubora {

// Loads what is saved and generates the rest, on this device.
class GeneratorClientLocal : public GeneratorBase {
public:
    using GeneratorBase::GeneratorBase;
    void CreateChunkRequest(int x, int z, int16_t dimType) override;

private:
    void LookUp(Chunk2i chunkPos);
};

}  // namespace Vantor::Cubora
