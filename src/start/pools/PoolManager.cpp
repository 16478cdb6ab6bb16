/*
 * Hands out and takes back the reusable objects of the game, from chunks and buffers to banners
 * and entities. Plain objects have pools made in the constructor; scene objects are passed on to
 * _views and entities to _entities, which follow the menu and game scopes. InitializeGame has to
 * come before the entity kinds are registered, since it clears them. Room for chunks and
 * ChunkletGO views follows from the render distance, so a new distance takes effect there only
 * through Resize.
 */
#include "start/pools/PoolManager.h"

#include "common/pools/ByteArrayPool.h"
#include "common/pools/ConditionalObjectPool.h"
#include "common/pools/PoolActions.h"
#include "common/pools/ThreadSafePut.h"
#include "entities/views/EntityGo.h"
#include "environment/AudioSourceDataPool.h"
#include "frame/events/Signal.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "world/render/ArrayList.h"
#include "world/render/ChunkletGO.h"
#include "world/render/MeshData.h"
#include "world/render/WorldObjects.h"
#include "world/storage/Chunk.h"

namespace Vantor::Cubora {

using Engine::Need;
using Pool::ConditionalObjectPool;
using Scope = ViewPools::Scope;

namespace {

constexpr int VectorListCapacity = 1000, IntListCapacity = 2000;
constexpr size_t MostIdleMeshes = 32;  // hundreds are under way while a world is entered
// Times the square of the render distance.
constexpr int IdleChunks = 2, IdleChunkletGos = 8;

template <class T>
auto MakeListPool(int capacity) {
    // The capacity is captured by value because the pool may call this after MakeListPool has
    // returned.
    return std::make_unique<ConditionalObjectPool<ArrayList<T>>>([capacity] { return new ArrayList<T>(capacity); });
}

}  // namespace

PoolManager::PoolManager(IServiceLocator* container) : _container(container), _entities(container) {
    auto makeSource = [parent = container->WorldObjects()->AudioSourceContainer] {
        return new AudioSourceData(&parent->GetTransform());
    };
    auto makeChunk = [container] { return new Chunk(*container); };
    _byteArrays = std::make_unique<ByteArrayPool>(RenderDistance(), ByteArray400kCapacity);
    _audioSources =
        std::make_shared<AudioSourceDataPool>(0, 0, std::make_unique<NonGOActions<AudioSourceData>>(makeSource), true);
    _chunks = std::make_shared<Pool::ObjectPool<Chunk>>(0, 0, std::make_unique<NonGOActions<Chunk>>(makeChunk), true);
    _meshDatas = std::make_unique<ConditionalObjectPool<MeshData>>([] { return new MeshData; }, MostIdleMeshes);
    _vectorLists = MakeListPool<Engine::Vector3>(VectorListCapacity);
    _intLists = MakeListPool<int>(IntListCapacity);
    // Needs _chunks, so it comes after the pools. No scope is open yet, so ChunkletGOs() is null
    // and only the chunks get their room. The qualified name makes plain that no override of a
    // derived class runs here.
    PoolManager::Resize();
    container->ApplicationClosed().Subscribe(this, &PoolManager::Dispose);
}

// Defined here, where ByteArrayPool is a complete type: the header only declares it, and
// unique_ptr can't delete an incomplete type.
PoolManager::~PoolManager() = default;

void PoolManager::Dispose() {
    _container->ApplicationClosed().Unsubscribe(this, &PoolManager::Dispose);
    _byteArrays->Clear();
    _chunks->Clear();
    _meshDatas->Clear();
    _vectorLists->Clear();
    _intLists->Clear();
}

// --- Scopes

void PoolManager::InitializeMenu() {
    for (Scope scope : {Scope::Menu, Scope::MenuAndGame}) _views.Open(scope, *_container->WorldObjects());
}

void PoolManager::CleanMenuElements() {
    _views.Close(Scope::Menu);
}

void PoolManager::InitializeGame() {
    _entities.Clear();
    _views.Open(Scope::Game, *_container->WorldObjects());
    // The ChunkletGO pool has just been made with no capacity and without overflow, and it is
    // Resize that gives it room, so this has to follow Open.
    Resize();
}

void PoolManager::CleanGameElements() {
    _entities.Clear();
    _views.Close(Scope::Game);
}

int PoolManager::RenderDistance() const {
    return _container->GameSettings()->RenderDistance();
}

void PoolManager::Resize() {
    // At a render distance of 8 the square is 64, which makes room for 128 idle chunks and 512
    // idle ChunkletGO views.
    const int square = RenderDistance() * RenderDistance();
    _chunks->Resize(IdleChunks * square);
    if (auto* sections = ChunkletGOs()) sections->Resize(IdleChunkletGos * square);
}

// --- Plain objects

Chunk* PoolManager::GetChunk() {
    return _chunks->Get();
}
void PoolManager::Put(Chunk* chunk) {
    // The pool is passed as a shared pointer, so it can outlive this manager until the chunk is
    // back.
    if (chunk) Pool::ThreadSafePut(_chunks, *chunk, false);
}

// Meshes, lists and buffers belong to no thread and their pools lock themselves: they go back without a task.
MeshData* PoolManager::GetMeshData(int minVertexCount) {
    return _meshDatas->Get(minVertexCount);
}
void PoolManager::Put(MeshData* meshData) {
    _meshDatas->Put(meshData);
}
ArrayList<Engine::Vector3>* PoolManager::GetVector3ArrayList(int minCapacity) {
    return _vectorLists->Get(minCapacity);
}
void PoolManager::Put(ArrayList<Engine::Vector3>* list) {
    _vectorLists->Put(list);
}
ArrayList<int>* PoolManager::GetIntArrayList(int minCapacity) {
    return _intLists->Get(minCapacity);
}
void PoolManager::Put(ArrayList<int>* list) {
    _intLists->Put(list);
}
ByteArray* PoolManager::GetByteArray(int size) {
    return _byteArrays->Get(size);
}
void PoolManager::PutByteArray(ByteArray* array) {
    _byteArrays->Put(array);
}

AudioSourceData* PoolManager::GetAudioSourceData(std::string_view name) {
    return _audioSources->Get(name);
}
void PoolManager::Put(AudioSourceData* source) {
    if (source) Pool::ThreadSafePut(_audioSources, *source, true);
}

// --- Scene objects and entities

void PoolManager::Put(Engine::Component* view) {
    // Null is ignored, and Put(IMovingGO*) relies on that when its cast fails.
    if (view) _views.Put(*view);
}

void PoolManager::Put(Cubora::Entity* entity, EntityId id) {
    if (entity) _entities.Put(*entity, id);
}

Engine::Ref<EntityGo> PoolManager::GetEntityGo(EntityId id, int variant) {
    return _entities.GetView(id, variant);
}
void PoolManager::Put(Cubora::EntityGo* view) {
    if (view) _entities.Put(*view);
}

}  // namespace Vantor::Cubora
