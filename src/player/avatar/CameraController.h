#pragma once
#include "engine/core/Component.h"

namespace Engine {
class Camera;
}

namespace Vantor::Cubora {

class ScreenshotCamera;

// The local player's view.
class CameraController : public Engine::Component {
public:
    void OnLateUpdate() override;

    // The one that draws the world.
    Engine::Camera* MainCamera() const;
    Cubora::ScreenshotCamera* ScreenshotCamera() const;
};

}  // namespace Vantor::Cubora
