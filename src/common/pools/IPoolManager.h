#pragma once
#include "common/pools/IPoolable.h"
#include "engine/core/Object.h"

namespace Vantor::Cubora {

class Chunk;
class ChunkletGO;

// Hands out the game's pooled objects and takes them back, from any thread.
class IPoolManager {
public:
    virtual ~IPoolManager() = default;

    virtual Chunk* GetChunk() = 0;
    virtual Engine::Ref<ChunkletGO> GetChunkletGo() = 0;
    virtual void Put(Chunk* chunk) = 0;
};

}  // namespace Vantor::Cubora
