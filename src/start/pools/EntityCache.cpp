/*
 * Keeps the pools that entity models and their views are taken from and go back to while a world
 * is open. Init makes the pools of one kind; the getters and Put find them by id, and Put for a
 * view also by the variant written into it when it was made. Clear empties both maps, and an empty
 * map is how Put recognises a late return after the world was left. The lock guards the maps and
 * the dropped entities, while pools are made and cleared outside it.
 */
#include "start/pools/EntityCache.h"

#include <fmt/format.h>

#include "common/Utils.h"
#include "common/pools/PoolActions.h"
#include "common/pools/ThreadSafePut.h"
#include "entities/Entity.h"
#include "entities/TemplateManager.h"
#include "entities/ai/SpawnManagerExtentions.h"
#include "entities/catalogue/EntityModels.h"
#include "entities/views/EntityGo.h"
#include "frame/DebugVantor.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "shared/util/EnumNames.h"
#include "shared/util/MathHelper.h"
#include "start/pools/ViewPools.h"
#include "world/render/WorldObjects.h"

namespace Vantor::Cubora {

using Engine::Need;
using Engine::Ref;
using Engine::SceneObject;
using Pool::ObjectPool;

namespace {

constexpr int VariantStartCapacity = 2;

int ModelStartCapacity(DevicePerformance performance) {
    switch (performance) {
        case DevicePerformance::ExtraLow:
        case DevicePerformance::Low: return 0;
        case DevicePerformance::Medium: return 5;
        default: return 20;
    }
}

// A view builds its model as soon as the pool has made it, so it is told its variant before.
class VariantActions : public GoActions<EntityGo> {
public:
    VariantActions(Ref<SceneObject> view, Ref<SceneObject> container, int variant)
        : GoActions(std::move(view), std::move(container)), _variant(variant) {}
    Pool::IPoolable* Creator(int length) override {
        auto* view = static_cast<EntityGo*>(GoActions::Creator(length));
        // Put(EntityGo&) uses this number as the index of the pool to return to, so it has to stay
        // the variant of the pool that made the view.
        view->TemplateVariant = _variant;
        return view;
    }

private:
    int _variant;
};

}  // namespace

EntityCache::EntityCache(IServiceLocator* container) : _container(container) {}

EntityCache::~EntityCache() {
    Clear();
}

void EntityCache::Init(EntityId id, bool dummy) {
    if (!SpawnManagerExtentions::IsAllowedEntityId(id)) return;
    auto views = MakeVariantPools(id);
    auto create = [container = _container, id, dummy] { return CreateEntityModel(container, id, dummy).release(); };
    auto models = std::make_shared<ObjectPool<Entity>>(ModelStartCapacity(_container->GameSettings()->GetPerformance()),
                                                       0, std::make_unique<NonGOActions<Entity>>(create), true);
    // Both sets of pools are finished by now, so threads in GetModel or Put wait for no more than
    // two swaps.
    std::lock_guard lock(_lock);
    _views[id].swap(views);
    _models[id].swap(models);
}

Ref<SceneObject> EntityCache::TemplateOf(EntityId id) {
    const auto& templates = _container->TemplateManager()->EntityTemplates();
    if (auto found = templates.find(id); found != templates.end() && found->second) return found->second;

    // A kind whose template is missing or null gets one made here. _dummyTemplates holds it until
    // Clear.
    SceneObject* dummy = SceneObject::Create("EntityGODummy" + ToString(id));
    dummy->AddComponent<EntityGo>()->Id = id;
    dummy->AddComponent<Engine::MeshRenderer>();
    return _dummyTemplates.emplace_back(dummy);
}

IPoolManager::VariantPools EntityCache::MakeVariantPools(EntityId id) {
    const Ref<SceneObject> view = TemplateOf(id), parent = _container->WorldObjects()->EntitiesContainer;
    const int looks = static_cast<int>(_container->TemplateManager()->GetEntityTemplates(id).size());
    // In minigames all of a kind look alike.
    const bool varies = looks > 0 && !Utils::IsMinigameWorld(_container->GameData()->WorldData.MultiplayerType);
    IPoolManager::VariantPools pools;
    // Three templates give three pools that start with two views each. In a minigame, or without
    // templates, there is one pool that starts empty, so GetView can count on at least one.
    for (int variant = 0; variant < (varies ? looks : 1); variant++) {
        pools.push_back(std::make_shared<ObjectPool<EntityGo>>(
            varies ? VariantStartCapacity : 0, 0, std::make_unique<VariantActions>(view, parent, variant), true));
    }
    return pools;
}

void EntityCache::Clear() {
    std::unique_lock lock(_lock);
    const auto models = std::exchange(_models, {});
    const auto views = std::exchange(_views, {});
    const auto dropped = std::exchange(_dropped, {});
    // Other threads now find empty maps and needn't wait while the pools are cleared. The dummy
    // templates go after the pools that made views from them, and the entities in dropped are
    // freed at the return.
    lock.unlock();
    for (const auto& [id, pool] : models) pool->Clear();
    for (const auto& [id, variants] : views)
        for (const auto& pool : variants) pool->Clear();
    for (const auto& dummy : std::exchange(_dummyTemplates, {})) Engine::Destroy(dummy);
}

// --- Models

std::shared_ptr<ObjectPool<Entity>> EntityCache::ModelPool(EntityId id) const {
    // The caller gets a share in the pool, so a Clear on the main thread can't free it in the
    // middle of a Get or Put.
    std::lock_guard lock(_lock);
    const auto found = _models.find(id);
    return found == _models.end() ? nullptr : found->second;
}

Entity* EntityCache::GetModel(EntityId id) const {
    const auto pool = ModelPool(id);
    return pool ? pool->Get() : nullptr;
}

void EntityCache::Put(Entity& entity, EntityId id) {
    if (auto pool = ModelPool(id)) return Pool::ThreadSafePut(std::move(pool), entity, true);

    // With try_emplace no second unique_ptr is built when the address is already there, so an
    // entity put back twice still has one owner. An error is logged only if other kinds have
    // pools; with none at all, the entity has merely outlived its world.
    std::unique_lock lock(_lock);
    // What no pool has handed out has an owner of its own.
    if (entity.PoolThread != std::thread::id()) _dropped.try_emplace(&entity, &entity);
    const bool worldWasLeft = _models.empty();
    lock.unlock();
    if (!worldWasLeft)
        DebugVantor::LogError(fmt::format("EntityId '{0}' is not initalized in pool manager!", ToString(id)));
}

// --- Views

Ref<EntityGo> EntityCache::GetView(EntityId id, int variant) const {
    const auto found = _views.find(id);
    if (found == _views.end()) {
        DebugVantor::LogError(fmt::format("GetEntityGo(): Entity with id {0} isn't found in the pool", ToString(id)));
        return nullptr;
    }
    const auto& variants = found->second;
    // The variant is wrapped: with 3 pools, 7 takes pool 1.
    return variants[static_cast<size_t>(MathHelper::Mod(variant, static_cast<int>(variants.size())))]->Get();
}

void EntityCache::Put(EntityGo& view) const {
    std::unique_lock lock(_lock);
    const bool worldWasLeft = _views.empty();
    const auto found = _views.find(view.Id);
    // A negative variant becomes a huge number here and fails the range check below. Nothing is
    // wrapped as in GetView, because a view must go back to the very pool that made it.
    const auto variant = static_cast<size_t>(view.TemplateVariant);
    auto pool = found != _views.end() && variant < found->second.size() ? found->second[variant] : nullptr;
    lock.unlock();

    if (pool) return Pool::ThreadSafePut(std::move(pool), view, true);
    if (worldWasLeft) return DestroyView(view);
    DebugVantor::LogError(ToString(view.Id));
    throw std::out_of_range(
        fmt::format("There is no pool of variant {} of {}", view.TemplateVariant, ToString(view.Id)));
}

}  // namespace Vantor::Cubora
