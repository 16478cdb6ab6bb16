#pragma once
#include <mutex>

#include "frame/pools/IPoolManager.h"

namespace Engine {
class SceneObject;
}

namespace Vantor::Cubora {

class IServiceLocator;

// The pools of one world's entities: for each kind one of its models, and one of views for each variant of its looks.
class EntityCache {
public:
    explicit EntityCache(IServiceLocator* container);
    ~EntityCache();

    // Main thread.
    void Init(Orbweave::EntityId id, bool dummy);
    void Clear();
    Engine::Ref<EntityGo> GetView(Orbweave::EntityId id, int variant) const;
    const IPoolManager::EntityPools& Models() const { return _models; }
    const IPoolManager::EntityGoPools& Views() const { return _views; }

    // Any thread.
    Entity* GetModel(Orbweave::EntityId id) const;
    void Put(Entity& entity, Orbweave::EntityId id);
    void Put(EntityGo& view) const;

private:
    Engine::Ref<Engine::SceneObject> TemplateOf(Orbweave::EntityId id);
    IPoolManager::VariantPools MakeVariantPools(Orbweave::EntityId id);
    std::shared_ptr<Pool::ObjectPool<Entity>> ModelPool(Orbweave::EntityId id) const;

    IServiceLocator* _container;
    std::vector<Engine::Ref<Engine::SceneObject>> _dummyTemplates;

    mutable std::mutex _lock;  // of what follows, which only the main thread changes, but for the last
    IPoolManager::EntityPools _models;
    IPoolManager::EntityGoPools _views;
    // Came back without a pool to go to. Their last users may still look at them, so they stay until the next Clear.
    std::map<Entity*, std::unique_ptr<Entity>> _dropped;
};

}  // namespace Vantor::Cubora
