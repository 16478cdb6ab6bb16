#pragma once
#include "engine/core/Object.h"

namespace Engine {
class Material;
class SceneObject;
class Transform;
}  // namespace Engine

namespace Vantor::Cubora {

namespace Helper {

// A copy that stands at its parent's place.
Engine::Ref<Engine::SceneObject> AddChild(Engine::Transform* parent, const Engine::SceneObject& objectTemplate);

}  // namespace Helper

namespace Utils {

// A copy that stands where its template does.
Engine::Ref<Engine::SceneObject> Copy(const Engine::SceneObject& objectTemplate);  // spare
// Null for none.
Engine::Ref<Engine::Material> Copy(const Engine::Ref<Engine::Material>& material);

}  // namespace Utils

}  // namespace Vantor::Cubora
