/*
 * Manages the pools of scene objects from a fixed table, where each row names a class, its scope,
 * its template and container, and its capacities. Open builds the pools for the rows of a scope
 * and Close drops them; a row and its slot in _pools share the same index. Put finds the row by
 * casting the returned component, Find by comparing types. A view that comes back after its scope
 * was closed is destroyed instead of pooled.
 */
#include "start/pools/ViewPools.h"

#include "common/pools/PoolActions.h"
#include "common/pools/ThreadSafePut.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "shared/util/Errors.h"
#include "start/pools/PooledViews.h"
#include "world/render/WorldObjects.h"

namespace Vantor::Cubora {

namespace {

using W = WorldObjects;
using enum ViewPools::Scope;

struct ViewKind;

// What a pool needs to know of a class.
struct ViewClass {
    // The class is known only inside Of, so it is kept here as a type and two plain functions,
    // which lets one table and one loop serve different classes.
    const std::type_info& type;
    // Null for a component of another class.
    Pool::IPoolable* (*cast)(Engine::Component* component);
    std::shared_ptr<Pool::PoolBase> (*makePool)(const ViewKind& kind, const WorldObjects& objects);
};

struct ViewKind {
    ViewClass view;
    ViewPools::Scope scope;
    // Pointers to members, not objects, so the table can be a constant. makePool applies them to
    // the WorldObjects that Open is given.
    W::Object W::*viewTemplate, W::*container;
    int startCapacity, maxCapacity;
    bool overflowEnabled = true;
};

template <class View>
constexpr ViewClass Of{typeid(View),
                       [](Engine::Component* component) -> Pool::IPoolable* { return dynamic_cast<View*>(component); },
                       [](const ViewKind& kind, const WorldObjects& objects) -> std::shared_ptr<Pool::PoolBase> {
                           return std::make_shared<Pool::ObjectPool<View>>(
                               kind.startCapacity, kind.maxCapacity,
                               std::make_unique<GoActions<View>>(objects.*kind.viewTemplate, objects.*kind.container),
                               kind.overflowEnabled);
                       }};

// A class stands before its base. The room for sections follows from the render distance.
// clang-format off
constexpr ViewKind Kinds[] = {
    {Of<ChunkletGO>, Game, &W::ChunkletGO, &W::ChunksContainer, 0, 0, false},
    {Of<MeshColliderGO>, Game, &W::MeshCollider, &W::MeshCollidersContainer, 0, 200},
    {Of<ItemGO>, Game, &W::ItemGO, &W::DroppableItemsContainer, 0, 512},
    {Of<MovingGO>, Game, &W::MovingGo, &W::FallingItemsContainer, 0, 10},
    {Of<SignGO>, Game, &W::SignGo, &W::SignsContainer, 0, 512},
    {Of<CreativeItemViewer>, Game, &W::CreativeItemViewer, &W::CreativeItemViewersContainer, 50, 200},
    {Of<ItemViewer>, Game, &W::ItemViewer, &W::ItemViewersContainer, 50, 200},
    {Of<FoldedCreativeItemViewer>, Game, &W::foldedCreativeItemViewer, &W::FoldedCreativeItemViewersContainer, 50, 200},
    {Of<SimpleItemViewer>, Game, &W::SimpleItemViewer, &W::SimpleItemViewersContainer, 50, 200},
    {Of<CreativeItemViewerContainer>, Game, &W::CreativeItemViewerContainer,
     &W::CreativeItemViewerContainersContainer, 25, 75},
    {Of<NewSurvivalItemViewer>, Game, &W::NewSurvivalItemViewer, &W::NewSurvivalItemViewersContainer, 50, 200},
    {Of<RecipeOutputItemViewer>, Game, &W::RecipeOutputItemViewer, &W::RecipeOutputItemViewersContainer, 50, 200},
    {Of<NewShopItemViewer>, Game, &W::NewShopItemViewer, &W::NewShopItemViewersContainer, 50, 200},
    {Of<BargainViewer>, Game, &W::BargainViewer, &W::TradeBannersContainer, 0, 50},
    {Of<BlueprintBanner>, Game, &W::BlueprintBanner, &W::BlueprintBannersContainer, 0, 50},
    {Of<TeammateBanner>, Game, &W::TeammateBanner, &W::TeammateBannersContainer, 8, 50},
    {Of<LanguageBanner>, Menu, &W::LanguageBanner, &W::LanguageBannerContainer, 0, 10},
    {Of<SkinBanner>, Menu, &W::SkinBanner, &W::SkinBannersContainer, 0, 20},
    {Of<FlyingSpriteView>, MenuAndGame, &W::FlyingSpriteView, &W::FlyingSpritesContainer, 50, 100},
};
// clang-format on

}  // namespace

ViewPools::ViewPools() : _pools(std::size(Kinds)) {}

void ViewPools::Open(Scope scope, const WorldObjects& objects) {
    // Scope::Menu, for example, builds the pools of LanguageBanner and SkinBanner and touches no
    // others. Opening a scope that is still open replaces its pools.
    for (size_t kind = 0; kind < std::size(Kinds); kind++)
        if (Kinds[kind].scope == scope) Replace(kind, Kinds[kind].view.makePool(Kinds[kind], objects));
}

void ViewPools::Close(Scope scope) {
    for (size_t kind = 0; kind < std::size(Kinds); kind++)
        if (Kinds[kind].scope == scope) Replace(kind, nullptr);
}

void ViewPools::Replace(size_t kind, std::shared_ptr<Pool::PoolBase> pool) {
    {
        std::lock_guard lock(_lock);
        _pools[kind].swap(pool);
    }
    // After the swap this is the former pool, or null if the slot was empty. It is cleared outside
    // the lock, so that threads in Put don't wait for it.
    if (pool) pool->Clear();
}

Pool::PoolBase* ViewPools::Find(const std::type_info& view) const {
    for (size_t kind = 0; kind < std::size(Kinds); kind++)
        if (Kinds[kind].view.type == view) return _pools[kind].get();
    return nullptr;
}

void ViewPools::Put(Engine::Component& view) const {
    for (size_t kind = 0; kind < std::size(Kinds); kind++) {
        // The cast also succeeds for a derived class, and the first row that fits wins. If a base
        // stood earlier in the table, a derived view would land in the wrong pool.
        Pool::IPoolable* pooled = Kinds[kind].view.cast(&view);
        if (!pooled) continue;
        std::unique_lock lock(_lock);
        // The copy keeps the pool alive if Close replaces it right after the lock is released.
        auto pool = _pools[kind];
        lock.unlock();
        return pool ? Pool::ThreadSafePut(std::move(pool), *pooled, true) : DestroyView(view);
    }
    throw Orbweave::ArgumentError(std::string("There is no pool of ") + typeid(view).name());
}

void DestroyView(Engine::Component& view) {
    // Put may run on another thread, so the destruction is handed to the main one. The reference
    // is tested when the task runs, as the object may be gone by then. The whole object goes, not
    // just this component.
    InvokeInMainThread([held = Engine::Ref<Engine::Component>(&view)] {
        if (held) Engine::Destroy(&held->GetObject());
    });
}

}  // namespace Vantor::Cubora
