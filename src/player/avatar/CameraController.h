#pragma once
#include "engine/core/Component.h"

namespace Vantor::Cubora {

class ScreenshotCamera;

// The local player's view.
class CameraController : public Engine::Component {
public:
    Cubora::ScreenshotCamera* ScreenshotCamera() const;
};

}  // namespace Vantor::Cubora
