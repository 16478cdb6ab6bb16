/*
 * Instantiates a template under a parent and resets its local placement.
 */
#include "common/AddChild.h"

#include "engine/core/SceneObject.h"
#include "engine/core/Transform.h"

namespace Vantor::Cubora {

Engine::Ref<Engine::SceneObject> Helper::AddChild(Engine::Transform* parent,
                                                  const Engine::SceneObject& objectTemplate) {
    auto copy = Engine::Instantiate(objectTemplate, parent);
    // Without a parent, the copy keeps the placement it was created with, since the reset below is
    // relative to one.
    if (!parent) return copy;
    Engine::Transform& place = copy->GetTransform();
    place.SetLocalPosition(Engine::Vector3::Zero);
    place.SetLocalRotation(Engine::Quat::Identity);
    place.SetLocalScale(Engine::Vector3::One);
    return copy;
}

}  // namespace Vantor::Cubora
