#pragma once
#include <string>

#include "shared/types/Chunk2i.h"

namespace Vantor::Cubora {
using namespace Orbweave;

class Chunk;
class IServiceLocator;

enum class SerializationResult : int32_t { Success = 0, Failed = 1, NotFound = 2 };

// A column's own file, "c.<x>.<z>.scs" in the world's folder. Any thread; one writer a chunk.
//
//     metadata (39 bytes) | cells | light | heights | biomes | tile entities | items | entities | liquid heights
class SafeChunkSerializer {
public:
    static constexpr int32_t Version = 10;

    explicit SafeChunkSerializer(IServiceLocator& container) : _container(container) {}

    // False while another thread works on the chunk's file. Throws when it can't be written; the old file stays.
    bool Serialize(Chunk& chunk);
    // Fills a chunk that was initialized with its address.
    SerializationResult Deserialize(Chunk& chunk);
    // An empty file doesn't count.
    bool IsSaved(Chunk2i chunkPos) const;
    // Moves a damaged file aside.
    void SafeDelete(Chunk& chunk);

    // In the folder of the world being played.
    std::string GetChunkPath(Chunk2i chunkPos) const;

private:
    void Read(Chunk& chunk, const std::vector<uint8_t>& bytes);
    IServiceLocator& _container;
};

}  // namespace Vantor::Cubora
