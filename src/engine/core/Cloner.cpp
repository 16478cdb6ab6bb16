/*
 * Keeps the table of component kinds and copies object trees with it. A copy takes three passes
 * over the source: CopyTree makes the objects and components and notes each new one in its
 * original's _copy, CopyFields fills the fields, and Forget clears the notes. Between the first
 * and the last pass CopyOf can turn an original into its copy. The result is inert until
 * BringToLife puts it under a parent or among the roots; Copy runs the whole way.
 */
#include "engine/core/Cloner.h"

#include <typeindex>

#include "engine/core/Loop.h"

namespace Engine {

namespace {
struct Kinds {
    std::unordered_map<std::string, ComponentKind> byName;
    std::unordered_map<std::type_index, ComponentKind> byType;
};
// Components register from static initializers of many .cpp files, whose order isn't fixed, so the
// table is built on first use.
Kinds& AllKinds() {
    static Kinds kinds;
    return kinds;
}
}  // namespace

bool RegisterComponent(ComponentKind kind) {
    AllKinds().byType.emplace(*kind.type, kind);
    // A second component of the same name ends the program at once, since templates couldn't tell
    // the two apart. This normally runs before main, where no one could catch an exception.
    if (!AllKinds().byName.emplace(kind.name, kind).second) {
        std::fprintf(stderr, "Two components are called %s\n", kind.name);
        std::abort();
    }
    return true;
}

Component* Cloner::MakeComponent(const std::string& name) {
    auto found = AllKinds().byName.find(name);
    return found == AllKinds().byName.end() ? nullptr : found->second.make();
}

Ref<Component> SceneObject::AddComponent(const std::string& typeName) {
    Component* component = Cloner::MakeComponent(typeName);
    if (!component) {
        Log::Write(LogType::Error, "There is no component called " + typeName, this);
        return nullptr;
    }
    Adopt(component);
    return component;
}

const FieldList& Cloner::FieldsOf(Component& component) {
    // One list per type, built from the first component of it that comes along. Fields must
    // therefore name the same fields for every instance, whatever its state. References to the
    // lists stay good as the map grows.
    static std::unordered_map<std::type_index, FieldList> known;
    auto found = known.find(typeid(component));
    if (found == known.end()) {
        FieldList fields(&component);
        component.Fields(fields);
        found = known.emplace(typeid(component), std::move(fields)).first;
    }
    return found->second;
}

// Originals outside the tree have no note and come back unchanged, so a reference out of the tree
// still points to the same object. So does one to a component that CopyTree left out.
Object* Cloner::CopyOf(Object* original) {
    if (auto* component = dynamic_cast<Component*>(original)) return component->_copy ? component->_copy : original;
    if (auto* object = dynamic_cast<SceneObject*>(original)) return object->_copy ? object->_copy : original;
    return original;
}

SceneObject* Cloner::CopyTree(const SceneObject& source, Transform* parent) {
    auto* copy = new SceneObject(source._name);
    const_cast<SceneObject&>(source)._copy = copy;
    copy->_layer = source._layer;
    copy->_active = source._active;
    copy->_template = true;
    for (Component* component : source._components) {
        // Components about to be destroyed are left out, unless the whole object is dying: then
        // they all are, and the copy would be empty.
        if (component->_dying && !source._dying) continue;
        auto kind = AllKinds().byType.find(typeid(*component));
        if (kind == AllKinds().byType.end()) {
            Log::Write(LogType::Error, std::string("A component can't be copied: ") + typeid(*component).name(),
                       &source);
            continue;
        }
        Component* made = kind->second.make();
        made->_object = copy;
        made->_enabled = component->_enabled;
        component->_copy = made;
        copy->_components.push_back(made);
        // The copy's transform has to be known before the Attach below and before the children
        // hang themselves under it.
        if (component == source._transform) copy->_transform = static_cast<Transform*>(made);
    }
    // Each child goes to the end, so the copies keep the order of the originals.
    if (parent) copy->_transform->Attach(parent, parent->ChildCount());
    for (Transform* child : source._transform->Children()) {
        if (!child->GetObject()._dying) CopyTree(child->GetObject(), copy->_transform);
    }
    return copy;
}

// This waits until the whole tree is made, because a field of the root may refer to a component of
// the last child. Whatever was left out has no note and is skipped.
void Cloner::CopyFields(const SceneObject& source, bool rootName) {
    for (Component* component : source._components) {
        if (component->_copy) FieldsOf(*component).Copy(component, component->_copy);
    }
    for (Transform* child : source._transform->Children()) CopyFields(child->GetObject(), false);
}

// A note left behind would make CopyOf answer the next copy with objects of this one.
void Cloner::Forget(const SceneObject& source) {
    const_cast<SceneObject&>(source)._copy = nullptr;
    for (Component* component : source._components) component->_copy = nullptr;
    for (Transform* child : source._transform->Children()) Forget(child->GetObject());
}

SceneObject* Cloner::CopyInert(const SceneObject& source) {
    // The notes lie in the originals themselves, so two copies at the same time would overwrite
    // each other's.
    AssertMainThread();
    SceneObject* copy = CopyTree(source, nullptr);
    CopyFields(source, true);
    Forget(source);
    return copy;
}

// Visits an object before its children, so in BringToLife the components of a parent get lower
// order numbers than those below it.
static void LeaveTemplate(SceneObject& object, const std::function<void(SceneObject&)>& each) {
    each(object);
    for (Transform* child : object.GetTransform().Children()) LeaveTemplate(child->GetObject(), each);
}

void Cloner::BringToLife(SceneObject& root, Transform* parent) {
    // The whole tree leaves the template state and is numbered before UpdateActive, so that no
    // hook meets an object that is still half a template.
    LeaveTemplate(root, [](SceneObject& object) {
        object._template = false;
        for (Component* component : object._components) component->_order = ++Loop::Get().components;
    });
    if (parent) {
        root._transform->Attach(parent, parent->ChildCount());
    } else {
        Loop::Get().AddRoot(&root);
    }
    root.UpdateActive();
}

SceneObject* Cloner::Copy(const SceneObject& source, Transform* parent,
                          const std::function<void(SceneObject&)>& place) {
    SceneObject* copy = CopyInert(source);
    copy->_name += "(Clone)";
    // Below its parent before it is placed, and before any hook runs.
    if (parent) copy->_transform->Attach(parent, parent->ChildCount());
    place(*copy);
    // BringToLife attaches the copy itself. Taken out first, it isn't counted among the children:
    // beside three others it gets index 3 again.
    if (parent) copy->_transform->Detach();
    BringToLife(*copy, parent);
    return copy;
}

}  // namespace Engine
