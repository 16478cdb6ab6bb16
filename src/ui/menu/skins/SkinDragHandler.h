#pragma once
#include "engine/core/SceneObject.h"
#include "engine/ui/Pointer.h"

namespace Vantor::Cubora {

// Turns a figure with the finger, a degree for each pixel.
class SkinDragHandler : public Engine::Component, public Engine::IDragHandler {
public:
    Engine::Ref<Engine::SceneObject> RotatetGO;

    void OnDrag(Engine::PointerEvent& event) override {
        Engine::Transform& figure = RotatetGO->GetTransform();
        figure.SetRotation(Engine::Quat::Euler(0, -event.delta.x, 0) * figure.Rotation());
    }
};

}  // namespace Vantor::Cubora
