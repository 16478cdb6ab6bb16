#pragma once
#include "engine/core/Object.h"

namespace Engine {
class Material;
class SceneObject;
}  // namespace Engine

namespace Vantor::Cubora {

namespace Utils {

Engine::Ref<Engine::SceneObject> Copy(const Engine::SceneObject& objectTemplate);
// Null for none.
Engine::Ref<Engine::Material> Copy(const Engine::Ref<Engine::Material>& material);

}  // namespace Utils

}  // namespace Vantor::Cubora
