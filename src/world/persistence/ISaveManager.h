#pragma once
#include <functional>

#include "shared/types/Chunk2i.h"

namespace Vantor::Cubora {
using namespace Orbweave;

class Chunk;

// Writes and reads everything that belongs to a world.
class ISaveManager {
public:
    virtual ~ISaveManager() = default;

    // Whether the world's record and its chunks may be saved while this world is played.
    virtual bool SaveWorld() const { return true; }
    virtual bool SaveChunks() const { return true; }

    // Calls back before it returns; false also when saving is switched off.
    virtual void SerializeChunk(Chunk& chunk, const std::function<void(bool)>& onComplete) = 0;
    // False without a readable file.
    virtual bool DeserializeChunk(Chunk& chunk) = 0;
    virtual bool IsChunkSaved(Chunk2i pos) = 0;
};

}  // namespace Vantor::Cubora
