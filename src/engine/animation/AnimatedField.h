#pragma once
#include "engine/core/Component.h"

namespace Engine {

// What clips can change besides poses: a widget's "color", "alpha", "position" and "size", and any plain field that a
// component's template may name.

// The object's first component with the field; null without one.
Component* FindAnimatedField(SceneObject& object, const std::string& field);
void SetAnimatedField(Component& component, const std::string& field, const float (&value)[4]);

}  // namespace Engine
