#pragma once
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

// Copies of a template below a container; the pooled object is the component on the copy's root. Main thread.
class GoActionsBase : public Pool::ObjectPoolActions {
public:
    GoActionsBase(Engine::Ref<Engine::SceneObject> objectTemplate, Engine::Ref<Engine::SceneObject> container)
        : _template(std::move(objectTemplate)), _container(std::move(container)) {}
    // Throws when the template is missing or lacks the component.
    Pool::IPoolable* Creator(int length) override;
    void Destroyer(Pool::IPoolable* object) override;

private:
    virtual Pool::IPoolable* ComponentOf(const Engine::SceneObject& object) const = 0;

    Engine::Ref<Engine::SceneObject> _template, _container;
};

template <class T>
class GoActions : public GoActionsBase {
public:
    using GoActionsBase::GoActionsBase;

private:
    Pool::IPoolable* ComponentOf(const Engine::SceneObject& object) const override {
        return object.GetComponent<T>().Get();
    }
};

}  // namespace Vantor::Cubora
