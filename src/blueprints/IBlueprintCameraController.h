#pragma once
#include "engine/core/Event.h"

namespace Engine {
class Camera;
}

namespace Vantor::Cubora {

// The camera that flies around a blueprint.
class IBlueprintCameraController {
public:
    virtual ~IBlueprintCameraController() = default;

    // Whether the player looks through it.
    virtual bool Enabled() const = 0;
    Engine::Event<bool> ActiveStateChanged;
    virtual Engine::Camera* Camera() const = 0;
};

}  // namespace Vantor::Cubora
