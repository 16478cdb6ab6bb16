/*
 * Makes copies of scene objects and materials, with or without a parent to hang the object on.
 */
#include "common/SceneCopies.h"

#include "engine/core/SceneObject.h"
#include "engine/core/Transform.h"
#include "engine/graphics/Material.h"

namespace Vantor::Cubora {

Engine::Ref<Engine::SceneObject> Helper::AddChild(Engine::Transform* parent,
                                                  const Engine::SceneObject& objectTemplate) {
    auto copy = Engine::Instantiate(objectTemplate, parent);
    // Without a parent there is no place to align to, so the copy keeps the transform that
    // Instantiate gave it.
    if (!parent) return copy;
    Engine::Transform& place = copy->GetTransform();
    place.SetLocalPosition(Engine::Vector3::Zero);
    place.SetLocalRotation(Engine::Quat::Identity);
    place.SetLocalScale(Engine::Vector3::One);
    return copy;
}

Engine::Ref<Engine::SceneObject> Utils::Copy(const Engine::SceneObject& objectTemplate) {
    return Engine::Instantiate(objectTemplate);
}

Engine::Ref<Engine::Material> Utils::Copy(const Engine::Ref<Engine::Material>& material) {
    if (!material) return nullptr;
    auto copy = material->Copy();
    // Set explicitly, so that the copy is drawn in the same order as its source.
    copy->SetRenderQueue(material->RenderQueue());
    return copy;
}

}  // namespace Vantor::Cubora
