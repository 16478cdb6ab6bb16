#pragma once
#include "engine/core/Object.h"

namespace Engine {
class SceneObject;
class Transform;
}  // namespace Engine

namespace Vantor::Cubora {

namespace Helper {

// A copy that stands at its parent's place.
Engine::Ref<Engine::SceneObject> AddChild(Engine::Transform* parent, const Engine::SceneObject& objectTemplate);

}  // namespace Helper

}  // namespace Vantor::Cubora
