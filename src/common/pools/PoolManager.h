#pragma once
#include <map>
#include <memory>
#include <vector>
#include "engine/core/Event.h"

#include "common/pools/IPoolManager.h"

namespace Vantor::Pool {
class IPoolable;
template <class T>
class ConditionalObjectPool;
template <class T>
class ObjectPool;
class PoolBase;
}  // namespace Vantor::Pool

namespace Vantor::Cubora {

class ByteArrayPool;
class IServiceLocator;

// The game's own. Chunks, meshes and byte arrays stay until the application closes; the scene objects of a world go
// with it.
class PoolManager : public IPoolManager, public Engine::Subscriber {
public:
    explicit PoolManager(IServiceLocator* container);
    ~PoolManager() override;
    void InitializeMenu() override {}
    void InitializeGame() override;
    void CleanMenuElements() override {}
    void CleanGameElements() override;

    Chunk* GetChunk() override;
    void Put(Chunk* chunk) override;
    MeshData* GetMeshData(int minVertexCount) override;
    void Put(MeshData* meshData) override;
    ArrayList<int>* GetIntArrayList(int minCapacity) override;
    void Put(ArrayList<int>* list) override;
    ArrayList<Engine::Vector3>* GetVector3ArrayList(int minCapacity) override;
    void Put(ArrayList<Engine::Vector3>* list) override;
    ByteArray* GetByteArray(int size) override;
    void PutByteArray(ByteArray* array) override;

    Engine::Ref<ChunkletGO> GetChunkletGo() override;
    void Put(ChunkletGO* view) override;
    Engine::Ref<MeshColliderGO> GetMeshCollider() override;
    void Put(MeshColliderGO* collider) override;
    void InitEntityCache(Orbweave::EntityId id, bool dummy) override;
    Engine::Ref<EntityGo> GetEntityGo(Orbweave::EntityId id, int variant) override;
    void Put(EntityGo* view) override;

    void Resize() override;

private:
    // On the thread that took the object at once; else by a task of the kind that took it, or on the main thread.
    static void ThreadSafePut(std::shared_ptr<Pool::PoolBase> pool, Pool::IPoolable* object, bool isMain);
    void Dispose();
    // What entities are, apart from how they look.
    void InitEntityModels(Orbweave::EntityId id, bool dummy);
    void PutView(EntityGo* view);

    IServiceLocator* _container;
    std::shared_ptr<Pool::ObjectPool<Chunk>> _chunks;
    std::shared_ptr<Pool::ConditionalObjectPool<MeshData>> _meshDatas;
    std::shared_ptr<Pool::ConditionalObjectPool<ArrayList<int>>> _intLists;
    std::shared_ptr<Pool::ConditionalObjectPool<ArrayList<Engine::Vector3>>> _vectorLists;
    std::shared_ptr<ByteArrayPool> _byteArrays;
    std::shared_ptr<Pool::ObjectPool<ChunkletGO>> _chunkletGos;
    std::shared_ptr<Pool::ObjectPool<MeshColliderGO>> _meshColliders;
    // By the kind, one for each variant of its looks. Main thread.
    std::map<Orbweave::EntityId, std::vector<std::shared_ptr<Pool::ObjectPool<EntityGo>>>> _entityGos;
};

}  // namespace Vantor::Cubora
