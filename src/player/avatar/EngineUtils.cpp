/*
 * Walks down an object's children to put them on one render layer; an inactive child keeps its
 * whole subtree out.
 */
#include "player/avatar/EngineUtils.h"

#include "engine/core/Transform.h"

namespace Vantor::Cubora {

void EngineUtils::SetLayer(Engine::SceneObject& object, int layer) {
    object.SetRenderLayer(layer);
    for (Engine::Transform* child : object.GetTransform().Children()) {
        if (child->GetObject().ActiveSelf()) SetLayer(child->GetObject(), layer);
    }
}

}  // namespace Vantor::Cubora
