#pragma once
#include "engine/core/Object.h"

namespace Engine {
struct Vector3;
}

namespace Vantor::Cubora {

template <class T>
class ArrayList;
class Chunk;
class ChunkletGO;
class MeshColliderGO;
class MeshData;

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
    virtual void Put(Chunk* chunk);
    // With room for so many, or one that grows. Null while the pool is being cleared.
    virtual MeshData* GetMeshData(int minVertexCount);
    virtual void Put(MeshData* meshData);
    virtual ArrayList<int>* GetIntArrayList(int minCapacity);
    virtual void Put(ArrayList<int>* list);
    virtual ArrayList<Engine::Vector3>* GetVector3ArrayList(int minCapacity);
    virtual void Put(ArrayList<Engine::Vector3>* list);

    // Scene objects are taken on the main thread, and given back on any.
    virtual Engine::Ref<ChunkletGO> GetChunkletGo();
    virtual void Put(ChunkletGO* view);
    virtual Engine::Ref<MeshColliderGO> GetMeshCollider();
    virtual void Put(MeshColliderGO* collider);
};

}  // namespace Vantor::Cubora
