#pragma once
#include <vector>
#include "shared/coding/ByteReader.h"
#include "world/persistence/IChunkSerializer.h"

namespace Vantor::Cubora {

struct EntityData;
class NbtCompound;
class IServiceLocator;

// The ".lcf" files of older versions. A missing file counts as Failed.
class ChunkSerializer : public IChunkSerializer {
public:
    explicit ChunkSerializer(IServiceLocator& container) {}

    bool Serialize(Chunk& chunk) override;
    SerializationResult Deserialize(Chunk& chunk) override;
    bool IsSaved(Chunk2i chunkPos) const override;
    void SafeDelete(Chunk& chunk) override;
    // Each adds the creature, if it can be read.
    void DeserializeMobEntityData(Orbweave::ByteReader& reader, std::vector<EntityData>& entities);
    void DeserializeEntity(const NbtCompound& entity, std::vector<EntityData>& entities);
};

}  // namespace Vantor::Cubora
