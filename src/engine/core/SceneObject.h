#pragma once
#include <memory>
#include <string>
#include <typeinfo>
#include <vector>

#include "engine/core/Component.h"

namespace Engine {

// Render layers; a camera's mask picks among them.
namespace Layer {
constexpr int Default = 0, UI = 5, Player = 8, Entity = 9, Cloud = 20, Ground = 22, SignalSmokeCollider = 25, Hand = 29,
              NonBluredUI = 30;
// -1 for an unknown name.
int FromName(const std::string& name);
}  // namespace Layer

// A thing in a scene: a name, a place in the tree, and components that make it do something.
class SceneObject final : public Object {
public:
    // A new object in the active scene, or below `parent`.
    static SceneObject* Create(const std::string& name, Transform* parent = nullptr);
    // The same with a rectangle in place of a plain transform.
    static SceneObject* CreateRect(const std::string& name, Transform* parent = nullptr);
    ~SceneObject() override;

    const std::string& Name() const { return _name; }
    void SetName(const std::string& name) { _name = name; }
    int RenderLayer() const { return _layer; }
    void SetRenderLayer(int layer) { _layer = layer; }
    // The same with all below it.
    void SetRenderLayerOfTree(int layer);

    Transform& GetTransform() const { return *_transform; }
    RectTransform* GetRectTransform() const;
    SceneObject* ParentObject() const;

    // The own flag; a parent may still be inactive.
    bool ActiveSelf() const { return _active; }
    bool ActiveInHierarchy() const { return _activeInHierarchy; }
    void SetActive(bool active);

    // Creation and enabling happen inside the call when the object is active.
    template <class T>
    Ref<T> AddComponent() {
        auto* component = new T;
        Adopt(component);
        return component;
    }
    Ref<Component> AddComponent(const std::string& typeName);  // for tests

    // Lookups by class or interface give null, never an error.
    template <class T>
    Ref<T> GetComponent() const {
        return FindHere<T>();
    }
    template <class T>
    std::vector<Ref<T>> GetComponents() const;
    // Depth first in template order, the own object first.
    template <class T>
    Ref<T> GetComponentInChildren(bool includeInactive = false) const;
    template <class T>
    std::vector<Ref<T>> GetComponentsInChildren(bool includeInactive = false) const;
    template <class T>
    Ref<T> GetComponentInParent() const;
    const std::vector<Component*>& Components() const { return _components; }

    // Kept when another scene is loaded. Only roots.
    void KeepAcrossScenes();
    // Marked for destruction, or belonging to a template that isn't in any scene.
    bool Dying() const { return _dying; }
    // Rises with every activation: of several matches, scene-wide lookups take the latest.
    uint64_t Activation() const { return _activation; }

private:
    friend class Component;
    friend class Loop;
    friend class Transform;
    friend class TemplateReader;
    friend class Cloner;
    friend void Destroy(SceneObject* object);
    friend void Destroy(Component* component);
    friend void DestroyNow(SceneObject* object);

    explicit SceneObject(const std::string& name);
    static SceneObject* CreateWith(const std::string& name, Transform* transform, Transform* parent);
    void Adopt(Component* component);
    // Follows a change of the own flag or of the parent, with the hooks.
    void UpdateActive();
    template <class T>
    T* FindHere() const {
        for (Component* component : _components) {
            if (component->_dying) continue;
            if constexpr (std::is_final_v<T>) {
                if (typeid(*component) == typeid(T)) return static_cast<T*>(component);
            } else if (auto* found = dynamic_cast<T*>(component)) {
                return found;
            }
        }
        return nullptr;
    }
    // Calls `visit` for this object and those below until it returns false.
    bool Visit(bool includeInactive, const std::function<bool(const SceneObject&)>& visit) const;

    std::string _name;
    int _layer = 0;
    bool _active = true;
    bool _activeInHierarchy = false;
    bool _dying = false;
    bool _destroying = false;
    bool _template = false;
    bool _kept = false;
    uint64_t _activation = 0;
    Transform* _transform = nullptr;
    std::vector<Component*> _components;
    SceneObject* _copy = nullptr;
};

// A copy of a template or a live object, called "… (Clone)". It keeps its local pose below `parent`.
Ref<SceneObject> Instantiate(const SceneObject& source, Transform* parent = nullptr);
Ref<SceneObject> Instantiate(const SceneObject& source, Vector3 position, Quat rotation, Transform* parent = nullptr);
template <class T>
Ref<T> Instantiate(const Ref<T>& component, Transform* parent = nullptr) {
    return Instantiate(component->GetObject(), parent)->template GetComponent<T>();
}

// At the end of the frame; lookups skip the object from now on.
void Destroy(SceneObject* object);
void Destroy(Component* component);
template <class T>
void Destroy(const Ref<T>& target) {
    if (target) Destroy(target.Get());
}
// Inside the call.
void DestroyNow(SceneObject* object);

template <class T>
std::vector<Ref<T>> SceneObject::GetComponents() const {
    std::vector<Ref<T>> found;
    for (Component* component : _components) {
        if (component->_dying) continue;
        if (auto* match = dynamic_cast<T*>(component)) found.push_back(match);
    }
    return found;
}

template <class T>
Ref<T> SceneObject::GetComponentInChildren(bool includeInactive) const {
    T* found = nullptr;
    Visit(includeInactive, [&](const SceneObject& object) { return !(found = object.FindHere<T>()); });
    return found;
}

template <class T>
std::vector<Ref<T>> SceneObject::GetComponentsInChildren(bool includeInactive) const {
    std::vector<Ref<T>> found;
    Visit(includeInactive, [&](const SceneObject& object) {
        for (auto& match : object.GetComponents<T>()) found.push_back(std::move(match));
        return true;
    });
    return found;
}

template <class T>
Ref<T> SceneObject::GetComponentInParent() const {
    for (const SceneObject* object = this; object; object = object->ParentObject()) {
        if (T* found = object->FindHere<T>()) return found;
    }
    return nullptr;
}

template <class T>
Ref<T> Component::GetComponent() const {
    return _object->GetComponent<T>();
}
template <class T>
Ref<T> Component::AddComponent() const {
    return _object->AddComponent<T>();
}

}  // namespace Engine

#include "engine/core/Transform.h"
