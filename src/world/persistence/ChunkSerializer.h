#pragma once
#include "world/persistence/IChunkSerializer.h"

namespace Vantor::Cubora {

class IServiceLocator;

// The ".lcf" files of older versions. A missing file counts as Failed.
class ChunkSerializer : public IChunkSerializer {
public:
    explicit ChunkSerializer(IServiceLocator& container) {}

    bool Serialize(Chunk& chunk) override;
    SerializationResult Deserialize(Chunk& chunk) override;
    bool IsSaved(Chunk2i chunkPos) const override;
    void SafeDelete(Chunk& chunk) override;
};

}  // namespace Vantor::Cubora
