#include "common/SceneCopies.h"

#include "engine/core/SceneObject.h"
#include "engine/graphics/Material.h"

namespace Vantor::Cubora {

Engine::Ref<Engine::SceneObject> Utils::Copy(const Engine::SceneObject& objectTemplate) {
    return Engine::Instantiate(objectTemplate);
}

Engine::Ref<Engine::Material> Utils::Copy(const Engine::Ref<Engine::Material>& material) {
    if (!material) return nullptr;
    auto copy = material->Copy();
    copy->SetRenderQueue(material->RenderQueue());
    return copy;
}

}  // namespace Vantor::Cubora
