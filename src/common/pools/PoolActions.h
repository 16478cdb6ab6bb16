#pragma once
#include "common/helpers/Helper.h"
#include "common/pools/PoolBase.h"
#include "engine/core/SceneObject.h"

namespace Vantor::Cubora {

// Plain objects, made by a function and freed by the pool.
template <class T>
class NonGOActions : public Pool::ObjectPoolActions {
public:
    explicit NonGOActions(std::function<T*()> create = [] { return new T; }) : _create(std::move(create)) {}
    Pool::IPoolable* Creator(int length) override { return _create(); }
    void Destroyer(Pool::IPoolable* object) override { delete static_cast<T*>(object); }

private:
    std::function<T*()> _create;
};

// Scene objects made from a template below a container. Main thread.
template <class T>
class GoActions : public Pool::ObjectPoolActions {
public:
    GoActions(Engine::Ref<Engine::SceneObject> objectTemplate, Engine::Ref<Engine::SceneObject> container)
        : _template(std::move(objectTemplate)), _container(std::move(container)) {}
    Pool::IPoolable* Creator(int length) override {
        auto copy = Helper::AddChild(_container ? &_container->GetTransform() : nullptr, *_template);
        return copy->template GetComponent<T>().Get();
    }
    void Destroyer(Pool::IPoolable* object) override { Engine::Destroy(&static_cast<T*>(object)->GetObject()); }

private:
    Engine::Ref<Engine::SceneObject> _template, _container;
};

}  // namespace Vantor::Cubora
