#pragma once
#include "shared/types/Chunk2i.h"
#include "shared/util/NamedEnum.h"

namespace Vantor::Cubora {
using namespace Orbweave;

class Chunk;

NAMED_ENUM(SerializationResult, int32_t, Success = 0, Failed = 1, NotFound = 2)

// One format of the files of the world being played, a file a column. Any thread.
class IChunkSerializer {
public:
    virtual ~IChunkSerializer() = default;

    virtual bool Serialize(Chunk& chunk) = 0;
    // Fills a chunk that was initialized with its address.
    virtual SerializationResult Deserialize(Chunk& chunk) = 0;
    // Also by a file that turns out to be damaged.
    virtual bool IsSaved(Chunk2i chunkPos) const = 0;
    // Moves a file that can't be read aside. Never deletes it.
    virtual void SafeDelete(Chunk& chunk) = 0;
};

}  // namespace Vantor::Cubora
