#pragma once
#include "engine/core/SceneObject.h"

namespace Engine {

// Copies trees of objects, with references inside the tree pointing into the copy.
class Cloner {
public:
    // `place` runs before the first hook.
    static SceneObject* Copy(const SceneObject& source, Transform* parent,
                             const std::function<void(SceneObject&)>& place);
    // Without hooks or scene: as part of a template, or to be put into one.
    static SceneObject* CopyInert(const SceneObject& source);
    // Puts an inert tree into the active scene and runs its hooks.
    static void BringToLife(SceneObject& root, Transform* parent);

    static Object* CopyOf(Object* original);
    static Component* MakeComponent(const std::string& name);
    static const FieldList& FieldsOf(Component& component);

private:
    static SceneObject* CopyTree(const SceneObject& source, Transform* parent);
    static void CopyFields(const SceneObject& source, bool rootName);
    static void Forget(const SceneObject& source);
};

}  // namespace Engine
