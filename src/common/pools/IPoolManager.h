#pragma once
#include "engine/core/Object.h"
#include "shared/types/EntityId.h"

namespace Engine {
struct Vector3;
}

namespace Vantor::Cubora {

template <class T>
class ArrayList;
class ByteArray;
class Chunk;
class ChunkletGO;
class EntityGo;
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

    // Makes the pools of a kind of entity. `dummy`: they only follow what the host of the world tells.
    virtual void InitEntityCache(Orbweave::EntityId id, bool dummy) {}

    // Any thread.
    virtual Chunk* GetChunk() = 0;
    virtual void Put(Chunk* chunk) = 0;
    // With room for so many, or one that grows. Null while the pool is being cleared.
    virtual MeshData* GetMeshData(int minVertexCount) = 0;
    virtual void Put(MeshData* meshData) = 0;
    virtual ArrayList<int>* GetIntArrayList(int minCapacity) = 0;
    virtual void Put(ArrayList<int>* list) = 0;
    virtual ArrayList<Engine::Vector3>* GetVector3ArrayList(int minCapacity) = 0;
    virtual void Put(ArrayList<Engine::Vector3>* list) = 0;

    // Of at least that many bytes, with whatever they held before.
    virtual ByteArray* GetByteArray(int size) = 0;
    virtual void PutByteArray(ByteArray* array) = 0;

    // Scene objects are taken on the main thread, and given back on any.
    virtual Engine::Ref<ChunkletGO> GetChunkletGo() = 0;
    virtual void Put(ChunkletGO* view) = 0;
    virtual Engine::Ref<MeshColliderGO> GetMeshCollider() = 0;
    virtual void Put(MeshColliderGO* collider) = 0;
    // Null for a kind without pools. Variants beyond the kind's own begin anew.
    virtual Engine::Ref<EntityGo> GetEntityGo(Orbweave::EntityId id, int variant) { return nullptr; }
    virtual void Put(EntityGo* view) {}

    // After the render distance has changed.
    virtual void Resize() = 0;
};

}  // namespace Vantor::Cubora
