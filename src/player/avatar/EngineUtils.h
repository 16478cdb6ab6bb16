#pragma once

namespace Engine {
class SceneObject;
}

namespace Vantor::Cubora::EngineUtils {

// Of the object and of all active ones below it.
void SetLayer(Engine::SceneObject& object, int layer);

}  // namespace Vantor::Cubora::EngineUtils
