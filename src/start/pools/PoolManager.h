/*
 * Declares a pool manager behind the IPoolManager interface. It owns the pools of plain objects
 * itself and leaves scene objects to ViewPools and entities to EntityCache, to which several
 * inline methods forward. The accessors only lend out pointers and references; ownership stays
 * with the members.
 */
#pragma once
#include "engine/core/Event.h"
#include "frame/pools/IPoolManager.h"
#include "start/pools/EntityCache.h"
#include "start/pools/ViewPools.h"

namespace Vantor::Cubora {

class AudioSourceDataPool;
class ByteArrayPool;
class IServiceLocator;

// The game's own. Chunks, meshes, buffers and sounds stay until the application closes; scene objects and entities go
// with their scope.
class PoolManager : public IPoolManager, public Engine::Subscriber {
public:
    explicit PoolManager(IServiceLocator* container);
    ~PoolManager() override;

    void InitializeMenu() override;
    void CleanMenuElements() override;
    void InitializeGame() override;
    void CleanGameElements() override;
    void Resize() override;

    using IPoolManager::GetByteArray;
    using IPoolManager::Put;
    using IPoolManager::PutByteArray;
    // The using lines above are needed because a Put or GetByteArray declared here hides the base
    // overloads of that name, such as Put(IMovingGO*) and GetByteArray(ByteArraySize).
    Chunk* GetChunk() override;
    void Put(Chunk* chunk) override;
    MeshData* GetMeshData(int minVertexCount) override;
    void Put(MeshData* meshData) override;
    ArrayList<Engine::Vector3>* GetVector3ArrayList(int minCapacity) override;
    void Put(ArrayList<Engine::Vector3>* list) override;
    ArrayList<int>* GetIntArrayList(int minCapacity) override;
    void Put(ArrayList<int>* list) override;
    ByteArray* GetByteArray(int size) override;
    void PutByteArray(ByteArray* array) override;
    AudioSourceData* GetAudioSourceData(std::string_view name) override;
    void Put(AudioSourceData* source) override;
    void Put(Engine::Component* view) override;

    // Has to follow InitializeGame, which throws away the kinds registered before.
    void InitEntityCache(Orbweave::EntityId id, bool dummy) override { _entities.Init(id, dummy); }
    // Null for a kind that has no pool.
    Cubora::Entity* GetEntity(Orbweave::EntityId id) override { return _entities.GetModel(id); }
    void Put(Cubora::Entity* entity, Orbweave::EntityId id) override;
    Engine::Ref<Cubora::EntityGo> GetEntityGo(Orbweave::EntityId id, int variant) override;
    void Put(Cubora::EntityGo* view) override;

    // These two methods bear the names of the classes Entity and EntityGo and hide them inside
    // this class, hence the Cubora:: in the signatures above.
    const EntityPools& Entity() const override { return _entities.Models(); }
    const EntityGoPools& EntityGo() const override { return _entities.Views(); }
    Pool::ObjectPool<Chunk>* Chunks() const override { return _chunks.get(); }
    Pool::ConditionalObjectPool<MeshData>* MeshDatas() const override { return _meshDatas.get(); }
    Pool::ConditionalObjectPool<ArrayList<Engine::Vector3>>* Vector3ArrayList() const override {
        return _vectorLists.get();
    }
    Pool::ConditionalObjectPool<ArrayList<int>>* IntArrayList() const override { return _intLists.get(); }
    // Answers for exactly the class given, not for its bases, and with null while its scope is
    // closed.
    Pool::PoolBase* ViewPool(const std::type_info& view) const override { return _views.Find(view); }

private:
    int RenderDistance() const;
    void Dispose();

    IServiceLocator* _container;
    // Those that tasks return objects to are shared with them.
    std::unique_ptr<ByteArrayPool> _byteArrays;
    std::shared_ptr<AudioSourceDataPool> _audioSources;
    std::shared_ptr<Pool::ObjectPool<Chunk>> _chunks;
    std::unique_ptr<Pool::ConditionalObjectPool<MeshData>> _meshDatas;
    std::unique_ptr<Pool::ConditionalObjectPool<ArrayList<Engine::Vector3>>> _vectorLists;
    std::unique_ptr<Pool::ConditionalObjectPool<ArrayList<int>>> _intLists;
    ViewPools _views;
    // Declared last, so it is destroyed first, and its destructor clears the entity pools.
    EntityCache _entities;
};

}  // namespace Vantor::Cubora
