/*
 * Builds, switches and tears down trees of scene objects and drives their components' hooks along
 * the way. State is kept in flags: an object's own wish to be active, the result within its tree,
 * and how far its destruction has come. Hooks can change the tree they run in, so flags are set
 * before hooks and checked again between them. Destroy only marks and queues, while DestroyNow
 * runs the last hooks, unlinks the tree, makes references read null and leaves the memory to the
 * graveyard.
 */
#include "engine/core/SceneObject.h"

#include "engine/core/Cloner.h"
#include "engine/core/Loop.h"

namespace Engine {

// Gives -1 for an unknown name; upper and lower case matter.
int Layer::FromName(const std::string& name) {
    static const std::unordered_map<std::string, int> layers{{"Default", Default},
                                                             {"UI", UI},
                                                             {"Player", Player},
                                                             {"Entity", Entity},
                                                             {"Cloud", Cloud},
                                                             {"Ground", Ground},
                                                             {"SignalSmokeCollider", SignalSmokeCollider},
                                                             {"BlueprintPreview", 28},  // only templates name it
                                                             {"Hand", Hand},
                                                             {"NonBluredUI", NonBluredUI}};
    auto found = layers.find(name);
    return found == layers.end() ? -1 : found->second;
}

SceneObject::SceneObject(const std::string& name) : _name(name) {}

// Frees the components, the transform among them, but no children: DestroyNow puts every object of
// a tree into the graveyard by itself.
SceneObject::~SceneObject() {
    for (Component* component : _components) delete component;
}

// Takes over the transform, which becomes the first component and is deleted with the object.
SceneObject* SceneObject::CreateWith(const std::string& name, Engine::Transform* transform, Engine::Transform* parent) {
    AssertMainThread();
    auto* object = new SceneObject(name);
    object->_transform = transform;
    transform->_object = object;
    transform->_order = ++Loop::Get().components;
    object->_components.push_back(transform);
    if (parent) {
        transform->Attach(parent, parent->ChildCount());
    } else {
        Loop::Get().AddRoot(object);
    }
    // Must follow the attaching, because the result depends on the parent's state.
    object->UpdateActive();
    return object;
}

SceneObject* SceneObject::Create(const std::string& name, Engine::Transform* parent) {
    return CreateWith(name, new Engine::Transform, parent);
}

SceneObject* SceneObject::ParentObject() const {
    return _transform->Parent() ? &_transform->Parent()->GetObject() : nullptr;
}

void SceneObject::Adopt(Component* component) {
    AssertMainThread();
    component->_object = this;
    component->_order = ++Loop::Get().components;
    _components.push_back(component);
    // On an inactive object the component waits; UpdateActive creates and enables it once the
    // object is switched on.
    if (!_activeInHierarchy) return;
    component->Create();
    // Asked again, since the object may have been switched off during Create.
    if (_activeInHierarchy) component->Enable();
}

void SceneObject::SetRenderLayerOfTree(int layer) {
    _layer = layer;
    for (Transform* child : _transform->Children()) child->GetObject().SetRenderLayerOfTree(layer);
}

void SceneObject::SetActive(bool active) {
    AssertMainThread();
    if (_active == active) return;
    _active = active;
    // A template only remembers the flag and never becomes active in the hierarchy.
    if (!_template) UpdateActive();
}

// Brings the tree in line with the object's own flag and its parent. Without a change it returns
// early, so switching an object below an inactive parent runs no hooks.
void SceneObject::UpdateActive() {
    Engine::Transform* parent = _transform->Parent();
    bool active = _active && !_template && (!parent || parent->GetObject()._activeInHierarchy);
    if (active == _activeInHierarchy) return;

    // First the flags of the whole tree, then the hooks: they see it as it will be.
    std::vector<Component*> changed;
    std::vector<SceneObject*> objects{this};
    for (size_t i = 0; i < objects.size(); i++) {
        SceneObject* object = objects[i];
        object->_activeInHierarchy = active;
        if (active) object->_activation = ++Loop::Get().activations;
        // Depth first, in template order: the children go right behind their parent.
        std::vector<SceneObject*> below;
        for (Engine::Transform* child : object->_transform->Children()) {
            // A child switched off by itself is inactive either way, so it and all below it are
            // left out.
            if (child->GetObject()._active) below.push_back(&child->GetObject());
        }
        // For R with children A and B, and C below A, the list grows from R to R, A, B and then to
        // R, A, C, B.
        objects.insert(objects.begin() + i + 1, below.begin(), below.end());
        changed.insert(changed.end(), object->_components.begin(), object->_components.end());
    }
    if (!active) {
        for (Component* component : changed) {
            component->Disable();
            component->StopAllRoutines();
        }
        return;
    }
    // Two passes, so that Enable hooks find the other components of the tree already created. Each
    // pass checks the flag again, because an earlier hook may have switched part of the tree off.
    for (Component* component : changed) {
        if (component->_object->_activeInHierarchy) component->Create();
    }
    for (Component* component : changed) {
        if (component->_object->_activeInHierarchy && component->_created) component->Enable();
    }
}

// False means that the callback asked to stop, and it ends the whole walk. A skipped object
// returns true, so its siblings are still visited, but nothing below it is. Templates go by their
// own flag, as they are never active in the hierarchy.
bool SceneObject::Visit(bool includeInactive, const std::function<bool(const SceneObject&)>& visit) const {
    if (_dying || (!includeInactive && !(_template ? _active : _activeInHierarchy))) return true;
    if (!visit(*this)) return false;
    for (Engine::Transform* child : _transform->Children()) {
        if (!child->GetObject().Visit(includeInactive, visit)) return false;
    }
    return true;
}

void SceneObject::KeepAcrossScenes() {
    if (_transform->Parent()) return Log::Write(LogType::Warning, "Only roots are kept across scenes", this);
    _kept = true;
}

static void MarkDying(SceneObject& object, bool SceneObject::*flag) {
    object.*flag = true;
    for (Transform* child : object.GetTransform().Children()) MarkDying(child->GetObject(), flag);
}

// Hooks don't run here and the object stays attached. The whole subtree is marked at once, so a
// later call for one of its children does nothing.
void Destroy(SceneObject* object) {
    AssertMainThread();
    if (!object || object->_dying) return;
    MarkDying(*object, &SceneObject::_dying);
    if (Transform* parent = object->GetTransform().Parent()) parent->OnChildrenChanged();
    Loop::Get().toDestroy.push_back(object);
}

void Destroy(Component* component) {
    AssertMainThread();
    if (!component || component->_dying) return;
    // An object can't be without its transform, so destroying that destroys the object.
    if (component == component->_object->_transform) return Destroy(component->_object);
    component->_dying = true;
    Loop::Get().toDestroyComponents.push_back(component);
}

static void Collect(SceneObject* object, std::vector<SceneObject*>& all) {
    all.push_back(object);
    for (Transform* child : object->GetTransform().Children()) Collect(&child->GetObject(), all);
}

void DestroyNow(SceneObject* object) {
    AssertMainThread();
    // The dying flag isn't tested, because objects queued by Destroy arrive with it set. The
    // destroying flag stops hooks that call this again for the same object or a part already
    // reached.
    if (!object || object->_destroying || !object->Alive()) return;
    object->_destroying = true;
    MarkDying(*object, &SceneObject::_dying);

    // Hooks first, while references still hold. They may add to the tree, so look again until nothing is left.
    std::vector<SceneObject*> all;
    // Repeats until a pass finds no created component. If the hooks add nothing, that takes two
    // passes: the first calls them, the second confirms that none are left.
    for (bool more = true; more;) {
        more = false;
        all.clear();
        Collect(object, all);
        for (SceneObject* part : all) {
            part->_dying = part->_destroying = true;
            // By index, because a hook may add components and move the storage.
            for (size_t i = 0; i < part->_components.size(); i++) part->_components[i]->Disable();
        }
        for (SceneObject* part : all) {
            part->_activeInHierarchy = false;
            for (size_t i = 0; i < part->_components.size(); i++) {
                Component* component = part->_components[i];
                component->_dying = true;
                component->StopAllRoutines();
                if (!component->_created) continue;
                // Cleared before the hook, so OnDestroy runs once although later passes meet the
                // component again. One that was never created gets no OnDestroy.
                component->_created = false;
                more = true;
                Guarded(component, [&] { component->OnDestroy(); });
            }
        }
    }
    // Unlinked only after the hooks, which can still reach the parent. The links inside the tree
    // stay.
    if (object->_transform->Parent()) {
        object->_transform->Detach();
    } else {
        Loop::Get().RemoveRoot(object);
    }
    // The last pass left the complete tree in this list. References read null from here on, while
    // the memory stays for callers further up that still run in one of these objects.
    for (SceneObject* part : all) {
        for (Component* component : part->_components) {
            component->DropSubscriptions();
            component->MarkDead();
        }
        part->MarkDead();
        Loop::Get().graveyard.push_back(part);
    }
}

Ref<SceneObject> Instantiate(const SceneObject& source, Transform* parent) {
    return Cloner::Copy(source, parent, [](SceneObject&) {});
}

Ref<SceneObject> Instantiate(const SceneObject& source, Vector3 position, Quat rotation, Transform* parent) {
    // The copy is placed inside the callback, position first and then rotation.
    return Cloner::Copy(source, parent, [&](SceneObject& copy) {
        copy.GetTransform().SetPosition(position);
        copy.GetTransform().SetRotation(rotation);
    });
}

}  // namespace Engine
