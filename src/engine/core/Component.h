#pragma once
#include <typeinfo>

#include "engine/core/Event.h"
#include "engine/core/Fields.h"
#include "engine/core/Object.h"

namespace Engine {

class Transform;
class RectTransform;
class Routine;
class SceneObject;

// A behaviour of a scene object. Override the hooks you need; the engine calls nothing that isn't overridden.
class Component : public Object, public Subscriber {
public:
    ~Component() override;

    // The template's fields. They are set before OnCreate.
    virtual void Fields(FieldList& fields) {}

    // Inside the call that adds or copies the component, or that first activates its object.
    virtual void OnCreate() {}
    virtual void OnEnable() {}
    // In a later frame, before the first update.
    virtual void OnStart() {}
    virtual void OnUpdate();
    virtual void OnLateUpdate();
    virtual void OnDisable() {}
    // Only when OnCreate ran. References to the object still hold.
    virtual void OnDestroy() {}
    virtual void OnPause(bool paused) {}
    virtual void OnFocus(bool focused) {}
    virtual void OnQuit() {}

    SceneObject& GetObject() const { return *_object; }
    Transform& GetTransform() const;
    // Null when the object has a plain transform.
    RectTransform* GetRectTransform() const;

    bool Enabled() const { return _enabled; }
    void SetEnabled(bool enabled);
    // Enabled, on an object that is active in the hierarchy.
    bool Running() const { return _running; }

    // Runs to the first hand-out inside the call, then once per frame while the object stays active.
    Routine StartRoutine(Routine routine);
    void StopRoutine(const Routine& routine);
    void StopAllRoutines();

    template <class T>
    Ref<T> GetComponent() const;
    template <class T>
    Ref<T> AddComponent() const;

private:
    friend class SceneObject;
    friend class Loop;
    friend class Cloner;
    friend class TemplateReader;
    friend void Destroy(Component* component);
    friend void DestroyNow(SceneObject* object);
    void Create();
    void Enable();
    void Disable();

    SceneObject* _object = nullptr;
    Component* _copy = nullptr;  // while its tree is being copied
    uint64_t _order = 0;         // of creation
    bool _enabled = true;
    bool _running = false;
    bool _created = false;
    bool _started = false;
    bool _dying = false;   // lookups skip it
    bool _updates = true;  // until the first call finds OnUpdate not overridden
    bool _lateUpdates = true;
};

// Makes a component known to templates under its name; stands in its .cpp file.
struct ComponentKind {
    const char* name;
    const std::type_info* type;
    Component* (*make)();
};
bool RegisterComponent(ComponentKind kind);
#define REGISTER_COMPONENT_AS(Type, name)                 \
    [[maybe_unused]] static const bool Registered##Type = \
        ::Engine::RegisterComponent({name, &typeid(Type), []() -> ::Engine::Component* { return new Type; }})
#define REGISTER_COMPONENT(Type) REGISTER_COMPONENT_AS(Type, #Type)

}  // namespace Engine

#include "engine/core/SceneObject.h"
