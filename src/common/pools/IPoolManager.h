#pragma once
#include "engine/core/Object.h"

namespace Vantor::Cubora {

class Chunk;
class ChunkletGO;

// The pools of everything with a short life.
class IPoolManager {
public:
    virtual ~IPoolManager() = default;
    // Makes the pools of a scope, and empties them.
    virtual void InitializeMenu() = 0;
    virtual void InitializeGame() = 0;
    virtual void CleanMenuElements() = 0;
    virtual void CleanGameElements() = 0;

    // Any thread.
    virtual Chunk* GetChunk();
    virtual Engine::Ref<ChunkletGO> GetChunkletGo();
    virtual void Put(Chunk* chunk);
};

}  // namespace Vantor::Cubora
