/*
 * Holds the pools of the game and routes each get and return to the right one. Chunks, mesh data,
 * lists and byte arrays have pools from construction on; chunklet views and mesh colliders need
 * InitializeGame first, and entity views need InitEntityCache for their kind. CleanGameElements
 * drops the scene pools again. Chunks, chunklet views and colliders come back through
 * ThreadSafePut, which picks the thread, and entity views through a call on the main thread.
 */
#include "common/pools/PoolManager.h"

#include "common/TemplateManager.h"
#include "common/ThreadProcessorExtentions.h"
#include "common/Utils.h"
#include "common/pools/ByteArray.h"
#include "common/pools/ConditionalObjectPool.h"
#include "common/pools/PoolActions.h"
#include "entities/EntityGo.h"
#include "frame/DebugVantor.h"
#include "frame/events/Signal.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "shared/util/EnumNames.h"
#include "world/render/ArrayList.h"
#include "world/render/ChunkletGO.h"
#include "world/render/MeshColliderGO.h"
#include "world/render/MeshData.h"
#include "world/render/WorldObjects.h"
#include "world/storage/Chunk.h"

namespace Vantor::Cubora {

using Engine::Need;
using Pool::ConditionalObjectPool;
using Pool::ObjectPool;

constexpr int IntListCapacity = 2000, VectorListCapacity = 1000, MeshColliderMaximum = 200;
constexpr int DefaultByteArray = 409'600;

PoolManager::PoolManager(IServiceLocator* container) : _container(container) {
    int distance = Need(container->GameSettings()).RenderDistance();
    _byteArrays = std::make_shared<ByteArrayPool>(DefaultByteArray, distance, true);
    auto makeChunk = [container] { return new Chunk(*container); };
    _chunks = std::make_shared<ObjectPool<Chunk>>(2 * distance * distance,
                                                  std::make_unique<NonGOActions<Chunk>>(makeChunk), true);
    _meshDatas = std::make_shared<ConditionalObjectPool<MeshData>>([] { return new MeshData; });
    _intLists =
        std::make_shared<ConditionalObjectPool<ArrayList<int>>>([] { return new ArrayList<int>(IntListCapacity); });
    _vectorLists = std::make_shared<ConditionalObjectPool<ArrayList<Engine::Vector3>>>(
        [] { return new ArrayList<Engine::Vector3>(VectorListCapacity); });
    container->ApplicationClosed().Subscribe(this, &PoolManager::Dispose);
}

PoolManager::~PoolManager() {
    Dispose();
}

// Runs when the application closes and again in the destructor. Clearing retires a pool, so a
// chunk that comes back afterwards is destroyed instead of kept.
void PoolManager::Dispose() {
    if (!_chunks) return;
    _byteArrays->Clear();
    _chunks->Clear();
    _meshDatas->Clear();
    _vectorLists->Clear();
    _intLists->Clear();
}

// Needs the world's objects, since views are copied from their templates into their containers.
// The chunklet pool is capped; the collider pool keeps whatever comes back.
void PoolManager::InitializeGame() {
    const WorldObjects& objects = Need(_container->WorldObjects());
    int distance = Need(_container->GameSettings()).RenderDistance();
    _chunkletGos = std::make_shared<ObjectPool<ChunkletGO>>(
        8 * distance * distance, std::make_unique<GoActions<ChunkletGO>>(objects.ChunkletGO, objects.ChunksContainer),
        false);
    _meshColliders = std::make_shared<ObjectPool<MeshColliderGO>>(
        MeshColliderMaximum,
        std::make_unique<GoActions<MeshColliderGO>>(objects.MeshCollider, objects.MeshCollidersContainer), true);
}

// The members are emptied before the pools are cleared, so a return that arrives meanwhile finds
// no pool here. Tasks already waiting hold their own share of the pool, and its Put then destroys
// what they bring.
void PoolManager::CleanGameElements() {
    if (auto pool = std::exchange(_chunkletGos, nullptr)) pool->Clear();
    if (auto pool = std::exchange(_meshColliders, nullptr)) pool->Clear();
    for (auto& [id, pools] : std::exchange(_entityGos, {})) {
        for (auto& pool : pools) pool->Clear();
    }
}

// At a distance of 10 the limits become 200 chunks and 800 chunklet views. The chunk pool
// overflows, so its limit destroys nothing; the chunklet pool gives up idle views above its limit
// at once.
void PoolManager::Resize() {
    int distance = Need(_container->GameSettings()).RenderDistance();
    _chunks->Resize(2 * distance * distance);
    if (_chunkletGos) _chunkletGos->Resize(8 * distance * distance);
}

void PoolManager::ThreadSafePut(std::shared_ptr<Pool::PoolBase> pool, Pool::IPoolable* object, bool isMain) {
    if (!pool || !object) return;
    bool onMain = ThreadProcessor::IsInMainThread();
    // A chunk goes straight back on the thread that took it; from another thread it travels by a
    // task of the priority it was taken under. With isMain the direct way also requires the main
    // thread, and the task has main thread priority.
    if ((onMain || !isMain) && object->PoolThread == std::this_thread::get_id()) return pool->Put(object);
    Priority priority = isMain ? Priority::MainThread : object->PoolPriority;
    // The task owns a share of the pool, which may leave the manager before the task runs.
    ThreadProcessor::Instance().AddTask([pool = std::move(pool), object] { pool->Put(object); }, priority);
}

Chunk* PoolManager::GetChunk() {
    return _chunks->Get();
}
void PoolManager::Put(Chunk* chunk) {
    ThreadSafePut(_chunks, chunk, false);
}

// The conditional pools lock themselves, and their objects belong to no thread.
MeshData* PoolManager::GetMeshData(int minVertexCount) {
    return _meshDatas->Get(minVertexCount);
}
void PoolManager::Put(MeshData* meshData) {
    _meshDatas->Put(meshData);
}
ArrayList<int>* PoolManager::GetIntArrayList(int minCapacity) {
    return _intLists->Get(minCapacity);
}
void PoolManager::Put(ArrayList<int>* list) {
    _intLists->Put(list);
}
ArrayList<Engine::Vector3>* PoolManager::GetVector3ArrayList(int minCapacity) {
    return _vectorLists->Get(minCapacity);
}
void PoolManager::Put(ArrayList<Engine::Vector3>* list) {
    _vectorLists->Put(list);
}

ByteArray* PoolManager::GetByteArray(int size) {
    return _byteArrays->Get(size);
}
void PoolManager::PutByteArray(ByteArray* array) {
    _byteArrays->Put(array);
}

Engine::Ref<ChunkletGO> PoolManager::GetChunkletGo() {
    return Need(_chunkletGos.get()).Get();
}
void PoolManager::Put(ChunkletGO* view) {
    ThreadSafePut(_chunkletGos, view, true);
}
Engine::Ref<MeshColliderGO> PoolManager::GetMeshCollider() {
    return Need(_meshColliders.get()).Get();
}
void PoolManager::Put(MeshColliderGO* collider) {
    ThreadSafePut(_meshColliders, collider, true);
}

// --- Entities

void PoolManager::InitEntityCache(EntityId id, bool dummy) {
    TemplateManager& templates = Need(_container->TemplateManager());
    const auto& parent = Need(_container->WorldObjects()).EntitiesContainer;
    const auto& view = templates.EntityTemplates().at(id);
    // In minigames all of a kind look alike.
    const bool alike = Utils::IsMinigameWorld(Need(_container->GameData()).WorldData.MultiplayerType);
    // At least 1, even for a kind without listed templates: GetEntityGo takes the remainder by
    // this number.
    const size_t variants = alike ? 1 : std::max<size_t>(templates.GetEntityTemplates(id).size(), 1);
    auto& pools = _entityGos[id];
    // A repeated call adds only what is lacking and keeps the pools that exist: with 3 variants
    // and 1 pool, 2 are made.
    while (pools.size() < variants) {
        auto actions = std::make_unique<GoActions<EntityGo>>(view, parent);
        pools.push_back(std::make_shared<ObjectPool<EntityGo>>(0, std::move(actions), true));
    }
    InitEntityModels(id, dummy);
}

Engine::Ref<EntityGo> PoolManager::GetEntityGo(EntityId id, int variant) {
    const auto found = _entityGos.find(id);
    if (found == _entityGos.end()) {
        DebugVantor::LogError("GetEntityGo(): Entity with id " + ToString(id) + " isn't found in the pool");
        return nullptr;
    }
    // With 3 pools, variant 7 gives index 1.
    const int index = MathHelper::Mod(variant, static_cast<int>(found->second.size()));
    EntityGo* view = found->second[static_cast<size_t>(index)]->Get();
    // PutView finds the same pool again by this index.
    view->TemplateVariant = index;
    return view;
}

void PoolManager::Put(EntityGo* view) {
    // The reference reads null if the view ends before the call runs, and PutView then does
    // nothing. The main thread is needed because the map of entity pools belongs to it.
    if (view) InvokeInMainThread([this, held = Engine::Ref<EntityGo>(view)] { PutView(held.Get()); });
}

void PoolManager::PutView(EntityGo* view) {
    if (!view) return;
    const auto found = _entityGos.find(view->Id);
    if (found != _entityGos.end()) return found->second.at(static_cast<size_t>(view->TemplateVariant))->Put(view);
    Engine::Destroy(&view->GetObject());  // its world was left meanwhile
}

}  // namespace Vantor::Cubora
