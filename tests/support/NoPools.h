/*
 * Implements the pool manager without storing anything. Requests for objects or pools give null or
 * an empty reference, and setup, cleanup and returns have no effect. Entity() and EntityGo() are
 * the exception: they return references, so they hand out default-made members.
 */
#pragma once
#include "frame/pools/IPoolManager.h"

namespace Vantor::Cubora {

// Pools without anything in them. Tests derive from it and override what they need.
class NoPools : public IPoolManager {
public:
    void InitializeMenu() override {}
    void CleanMenuElements() override {}
    void InitializeGame() override {}
    void CleanGameElements() override {}
    void Resize() override {}

    // Code that uses the chunk without checking for null needs an override here, and the same goes
    // for the other getters that return null.
    Chunk* GetChunk() override { return nullptr; }
    // Takes no ownership: the object is neither kept nor deleted, so whoever made it must still
    // see to its end.
    void Put(Chunk*) override {}
    MeshData* GetMeshData(int) override { return nullptr; }
    void Put(MeshData*) override {}
    ArrayList<Engine::Vector3>* GetVector3ArrayList(int) override { return nullptr; }
    void Put(ArrayList<Engine::Vector3>*) override {}
    ArrayList<int>* GetIntArrayList(int) override { return nullptr; }
    void Put(ArrayList<int>*) override {}
    ByteArray* GetByteArray(int) override { return nullptr; }
    void PutByteArray(ByteArray*) override {}
    AudioSourceData* GetAudioSourceData(std::string_view) override { return nullptr; }
    void Put(AudioSourceData*) override {}
    void Put(Engine::Component*) override {}

    void InitEntityCache(Orbweave::EntityId, bool) override {}
    Cubora::Entity* GetEntity(Orbweave::EntityId) override { return nullptr; }
    void Put(Cubora::Entity*, Orbweave::EntityId) override {}
    Engine::Ref<Cubora::EntityGo> GetEntityGo(Orbweave::EntityId, int) override { return {}; }
    void Put(Cubora::EntityGo*) override {}

    // The reference is valid only as long as this object lives.
    const EntityPools& Entity() const override { return _entities; }
    const EntityGoPools& EntityGo() const override { return _entityGos; }
    Pool::ObjectPool<Chunk>* Chunks() const override { return nullptr; }
    Pool::ConditionalObjectPool<MeshData>* MeshDatas() const override { return nullptr; }
    Pool::ConditionalObjectPool<ArrayList<Engine::Vector3>>* Vector3ArrayList() const override { return nullptr; }
    Pool::ConditionalObjectPool<ArrayList<int>>* IntArrayList() const override { return nullptr; }
    Pool::PoolBase* ViewPool(const std::type_info&) const override { return nullptr; }

private:
    EntityPools _entities;
    EntityGoPools _entityGos;
};

}  // namespace Vantor::Cubora
