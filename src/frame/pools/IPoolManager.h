#pragma once
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

#include "engine/core/Object.h"
#include "shared/types/EntityId.h"

namespace Engine {
class Component;
struct Vector3;
}  // namespace Engine

namespace Vantor::Pool {
template <class T>
class ConditionalObjectPool;
template <class T>
class ObjectPool;
class PoolBase;
}  // namespace Vantor::Pool

namespace Vantor::Cubora {

template <class T>
class ArrayList;
class AudioSourceData;
class BargainViewer;
class BlueprintBanner;
class ByteArray;
class Chunk;
class ChunkletGO;
class CreativeItemViewer;
class CreativeItemViewerContainer;
class Entity;
class EntityGo;
class FlyingSpriteView;
class FoldedCreativeItemViewer;
class IMovingGO;
class ItemGO;
class ItemViewer;
class LanguageBanner;
class MeshColliderGO;
class MeshData;
class MovingGO;
class NewShopItemViewer;
class NewSurvivalItemViewer;
class RecipeOutputItemViewer;
class SignGO;
class SimpleItemViewer;
class SkinBanner;
class TeammateBanner;

enum class ByteArraySize : int32_t { S400K = 0, SBlocks = 1, S32K = 2, S256K = 3 };

// The pools of everything with a short life. What is taken with a Get goes back with a Put, from any thread, and isn't
// touched afterwards.
//
//     Engine::Ref<SignGO> text = pools.GetSignGO();
//     pools.Put(text.Get());
class IPoolManager {
public:
    virtual ~IPoolManager() = default;

    // --- Scopes; main thread. What comes back after its scope has ended is destroyed.
    virtual void InitializeMenu() = 0;
    virtual void CleanMenuElements() = 0;
    virtual void InitializeGame() = 0;
    virtual void CleanGameElements() = 0;
    // After the render distance has changed.
    virtual void Resize() = 0;

    // --- Chunks and meshes; any thread.
    virtual Chunk* GetChunk() = 0;
    virtual void Put(Chunk* chunk) = 0;
    // With room for so many, or one that grows. Null once the application has closed.
    virtual MeshData* GetMeshData(int minVertexCount) = 0;
    virtual void Put(MeshData* meshData) = 0;
    virtual ArrayList<Engine::Vector3>* GetVector3ArrayList(int minCapacity) = 0;  // for tests
    virtual void Put(ArrayList<Engine::Vector3>* list) = 0;
    virtual ArrayList<int>* GetIntArrayList(int minCapacity) = 0;  // for tests
    virtual void Put(ArrayList<int>* list) = 0;

    // --- Buffers of at least that many bytes, with whatever they held before; any thread.
    static constexpr int SmallByteArrayCapacity = 4096;
    static constexpr int ByteArray32kCapacity = 32'768;
    static constexpr int LargeByteArrayCapacity = 131'072;
    static constexpr int ByteArrayBlocksCapacity = 262'144;
    static constexpr int ByteArray256kCapacity = 262'144;
    static constexpr int ByteArray400kCapacity = 409'600;
    virtual ByteArray* GetByteArray(int size) = 0;                                    // spare
    virtual void PutByteArray(ByteArray* array) = 0;                                  // spare
    ByteArray* GetByteArray(ByteArraySize size);                                      // spare
    void PutByteArray(ByteArraySize size, ByteArray* array) { PutByteArray(array); }  // spare
    ByteArray* GetLargeByteArray() { return GetByteArray(LargeByteArrayCapacity); }   // spare
    void PutLargeByteArray(ByteArray* array) { PutByteArray(array); }                 // spare
    ByteArray* GetSmallByteArray() { return GetByteArray(SmallByteArrayCapacity); }   // spare
    void PutSmallByteArray(ByteArray* array) { PutByteArray(array); }                 // spare

    // --- Sounds; taken on the main thread. An idle source of that sound, else a new one.
    virtual AudioSourceData* GetAudioSourceData(std::string_view name) = 0;
    virtual void Put(AudioSourceData* source) = 0;

    // --- Scene objects; taken on the main thread. Asking outside of their scope throws.
    // In the menu; the flying sprites in a world, too.
    Engine::Ref<LanguageBanner> GetLanguageBanner();
    Engine::Ref<SkinBanner> GetSkinBanner();
    Engine::Ref<FlyingSpriteView> GetFlyingSpriteView();
    // In a world.
    Engine::Ref<ChunkletGO> GetChunkletGo();
    Engine::Ref<MeshColliderGO> GetMeshCollider();
    Engine::Ref<ItemGO> GetItemGO();
    Engine::Ref<IMovingGO> GetFallingGo();
    Engine::Ref<SignGO> GetSignGO();
    Engine::Ref<ItemViewer> GetItemViewer();                  // spare
    Engine::Ref<CreativeItemViewer> GetCreativeItemViewer();  // spare
    Engine::Ref<SimpleItemViewer> GetSimpleItemViewer();
    Engine::Ref<FoldedCreativeItemViewer> GetNewCreativeItemViewer();
    Engine::Ref<CreativeItemViewerContainer> GetCreativeItemViewerContainer();
    Engine::Ref<NewSurvivalItemViewer> GetNewSurvivalItemViewer();
    Engine::Ref<RecipeOutputItemViewer> GetRecipeOutputItemViewer();  // spare
    Engine::Ref<NewShopItemViewer> GetNewShopItemViewer();
    Engine::Ref<BargainViewer> GetBargainViewer();
    Engine::Ref<BlueprintBanner> GetBlueprintBanner();
    Engine::Ref<TeammateBanner> GetTeammateBanner();
    // Any of them: its class tells the pool. Throws for a class without one.
    virtual void Put(Engine::Component* view) = 0;
    void Put(IMovingGO* view);

    // --- Entities. Only kinds that the world allows get pools; for the others the answer is null.
    // Main thread. `dummy`: they only follow what the host of the world tells.
    virtual void InitEntityCache(Orbweave::EntityId id, bool dummy) = 0;
    // Any thread.
    virtual Cubora::Entity* GetEntity(Orbweave::EntityId id) = 0;
    virtual void Put(Cubora::Entity* entity, Orbweave::EntityId id) = 0;
    // Main thread. Variants beyond the kind's own begin anew.
    virtual Engine::Ref<Cubora::EntityGo> GetEntityGo(Orbweave::EntityId id, int variant) = 0;
    virtual void Put(Cubora::EntityGo* view) = 0;

    // --- The pools themselves; main thread. Null or empty outside of their scope.
    using EntityPools = std::map<Orbweave::EntityId, std::shared_ptr<Pool::ObjectPool<Cubora::Entity>>>;
    using VariantPools = std::vector<std::shared_ptr<Pool::ObjectPool<Cubora::EntityGo>>>;
    using EntityGoPools = std::map<Orbweave::EntityId, VariantPools>;
    virtual const EntityPools& Entity() const = 0;
    virtual const EntityGoPools& EntityGo() const = 0;
    virtual Pool::ObjectPool<Chunk>* Chunks() const = 0;
    virtual Pool::ConditionalObjectPool<MeshData>* MeshDatas() const = 0;
    virtual Pool::ConditionalObjectPool<ArrayList<Engine::Vector3>>* Vector3ArrayList() const = 0;  // for tests
    virtual Pool::ConditionalObjectPool<ArrayList<int>>* IntArrayList() const = 0;                  // for tests
    Pool::ObjectPool<ChunkletGO>* ChunkletGOs() const;
    Pool::ObjectPool<ItemGO>* ItemGOs() const;
    Pool::ObjectPool<MovingGO>* FallingGOs() const;
    Pool::ObjectPool<ItemViewer>* ItemViewers() const;
    Pool::ObjectPool<SimpleItemViewer>* SimpleItemViewers() const;                        // spare
    Pool::ObjectPool<NewSurvivalItemViewer>* NewSurvivalItemViewers() const;              // spare
    Pool::ObjectPool<FoldedCreativeItemViewer>* FoldedCreativeItemViewers() const;        // spare
    Pool::ObjectPool<RecipeOutputItemViewer>* RecipeOutputItemViewers() const;            // spare
    Pool::ObjectPool<CreativeItemViewerContainer>* CreativeItemViewerContainers() const;  // spare
    Pool::ObjectPool<BlueprintBanner>* BlueprintBanners() const;                          // spare
    Pool::ObjectPool<SkinBanner>* SkinBanners() const;                                    // spare
    Pool::ObjectPool<TeammateBanner>* TeammateBanners() const;                            // spare
    // The pool of a class of scene objects.
    virtual Pool::PoolBase* ViewPool(const std::type_info& view) const = 0;

    // Logs how many objects are idle.
    static void ShowSize(const std::string& name, const Pool::PoolBase& pool);  // spare
};

}  // namespace Vantor::Cubora
