/*
 * Estimates the memory of six groups of objects and gathers the figures in a HeapTally. Each
 * counting function walks objects that the game can already reach and adds up allocation sizes and
 * list capacities. HeapTally::Add enters every figure twice: in a flat table by type, and in the
 * tree under the branch that is open at the time. Within opens such a branch around a counting
 * function, and closing it passes the branch's size on to its parent.
 */
#include "tools/heap/HeapTable.h"

#include <malloc.h>

#include <algorithm>

#include "common/TypeName.h"
#include "common/pools/ConditionalObjectPool.h"
#include "common/pools/PoolBase.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Scenes.h"
#include "engine/core/Transform.h"
#include "engine/graphics/Mesh.h"
#include "engine/graphics/Texture.h"
#include "engine/resources/Assets.h"
#include "engine/resources/Library.h"
#include "entities/Entity.h"
#include "entities/ai/EntityRegistry.h"
#include "entities/ai/SpawnManagerBase.h"
#include "frame/pools/IPoolManager.h"
#include "frame/services/IServiceLocator.h"
#include "tileentities/ITileEntityManager.h"
#include "world/render/MeshData.h"
#include "world/storage/Chunk.h"
#include "world/storage/Chunklet.h"

namespace Vantor::Cubora {

namespace {

// 32768 cells.
constexpr size_t CellsOfAColumn = 16 * 16 * 128;

template <class T>
size_t Held(const std::vector<T>& list) {
    // Capacity and not size, since reserved room takes memory too. What the elements themselves
    // point to isn't included.
    return list.capacity() * sizeof(T);
}
template <class T>
size_t Held(const ArrayList<T>& list) {
    return static_cast<size_t>(list.Capacity()) * sizeof(T);
}

// Of an object that was made by itself, whatever its class.
template <class T>
size_t Own(const T& object) {
    // The cast to void finds the start of the complete object, which is the address that the
    // allocator gave out; a pointer to a base class may lie inside the block. The class must have
    // virtual functions, and the object must not be part of another. The result may exceed sizeof,
    // as blocks are rounded up.
    return malloc_usable_size(const_cast<void*>(dynamic_cast<const void*>(&object)));
}

// With its sections and its light, those that wait in the pool too.
void CountColumns(HeapTally& tally) {
    // One fixed size for every column: a BlockData and two LightData for each cell, and all its
    // sections. With 10 columns handed out and 5 waiting, 15 times this is added.
    constexpr size_t Bytes = sizeof(Chunk) + CellsOfAColumn * (sizeof(BlockData) + 2 * sizeof(LightData)) +
                             Chunk::CHUNKLET_COUNT * sizeof(Chunklet);
    const auto* pool = IServiceLocator::Current().PoolManager()->Chunks();
    const auto count = static_cast<size_t>(pool ? pool->HandedOut() + pool->Count() : 0);
    tally.Add(typeid(Chunk), count * Bytes, count);
}

void CountMeshBuffers(HeapTally& tally) {
    const IPoolManager& pools = *IServiceLocator::Current().PoolManager();
    // Visits the buffers that wait in the pool; those handed out at the moment aren't in the
    // figure.
    if (pools.MeshDatas())
        pools.MeshDatas()->ForEachIdle([&](const MeshData& mesh) {
            size_t bytes = sizeof(MeshData) + Held(mesh.Vertices) + Held(mesh.Colors) + Held(mesh.Uv);
            for (const ArrayList<int>& triangles : mesh.Triangles) bytes += Held(triangles);
            tally.Add(typeid(MeshData), bytes);
        });
}

void CountEntities(HeapTally& tally) {
    const auto spawner = IServiceLocator::Current().SpawnManager();
    if (!spawner) return;
    // typeid of the object, not of the pointer, gives each kind of entity its own row.
    for (const Entity* entity : spawner->Entities()) tally.Add(typeid(*entity), Own(*entity));
}

size_t Held(const Engine::Mesh& mesh) {
    size_t bytes =
        Held(mesh.Vertices()) + Held(mesh.Uv()) + Held(mesh.Colors()) + Held(mesh.Normals()) + Held(mesh.Weights());
    for (int part = 0; part < mesh.SubMeshCount(); part++) bytes += Held(mesh.Triangles(part));
    return bytes;
}

void CountAssets(HeapTally& tally) {
    for (const Engine::Asset* asset : Engine::Library::LoadedAssets()) {
        // The object itself first, then the data of whichever class it proves to be. A class that
        // matches none of the casts counts with its own block alone.
        size_t bytes = Own(*asset);
        if (auto* texture = dynamic_cast<const Engine::Texture*>(asset)) bytes += Held(texture->Pixels().pixels);
        if (auto* mesh = dynamic_cast<const Engine::Mesh*>(asset)) bytes += Held(*mesh);
        if (auto* clip = dynamic_cast<const Engine::AudioClip*>(asset)) bytes += clip->FileSize();
        if (auto* file = dynamic_cast<const Engine::FileAsset*>(asset)) bytes += Held(file->bytes);
        tally.Add(typeid(*asset), bytes);
    }
}

void CountObjects(HeapTally& tally, const Engine::SceneObject& object) {
    // Children are counted inside their parent's branch, so the size of an object in the tree
    // covers all that hangs below it.
    tally.Within(object.Name(), typeid(object), [&] {
        tally.Add(typeid(object), Own(object));
        for (const Engine::Component* component : object.Components())
            if (component) tally.Add(typeid(*component), Own(*component));
        for (const Engine::Transform* child : object.GetTransform().Children()) CountObjects(tally, child->GetObject());
    });
}
void CountScenes(HeapTally& tally) {
    for (const Engine::SceneObject* root : Engine::Scenes::Roots()) CountObjects(tally, *root);
}
void CountTemplates(HeapTally& tally) {
    for (const Engine::SceneObject* root : Engine::Library::LoadedTemplates()) CountObjects(tally, *root);
}

}  // namespace

// The names head the branches at the top of the tree and mark the errors in the reports. The
// length stands in the header's declaration too, so both change together.
const HeapHolder HeapHolders[6] = {
    {"columns of the world", CountColumns},
    {"meshes being built", CountMeshBuffers},
    {"entities", CountEntities},
    {"assets", CountAssets},
    {"scenes", CountScenes},
    {"templates", CountTemplates},
};

void HeapTally::Add(const std::type_info& type, size_t bytes, size_t count) {
    const std::string name = TypeName(type);
    TypeStats& stats = _types[name];
    stats.Count += count;
    stats.TotalSize += bytes;

    // Objects of a class share one child: adding 100 and then 50 bytes leaves an ArraySize of 2
    // and a Size of 150. Children with an ArraySize of 0 are single objects opened by Within and
    // are passed over, even if their class is the same.
    auto sameKind = std::ranges::find_if(
        _owner->Children, [&](const StructOrClass& child) { return child.ArraySize > 0 && child.ParsedType == name; });
    // The insertion may move the other children in memory. No open Branch refers to them, because
    // `_owner` is the innermost one; adding to an outer owner would break its reference.
    if (sameKind == _owner->Children.end()) sameKind = _owner->Children.insert(sameKind, Named(name, type));
    sameKind->ArraySize += count;
    sameKind->Size += bytes;
    // Only the direct owner grows here. Those above it get the bytes as the branches close, so the
    // tree's total is complete only after the outermost Within has returned.
    _owner->Size += bytes;
}

StructOrClass HeapTally::Named(const std::string& name, const std::type_info& type) {
    return {.Identifier = name, .ParsedType = TypeName(type)};
}

}  // namespace Vantor::Cubora
