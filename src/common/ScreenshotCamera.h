#pragma once
#include <functional>

#include "engine/core/Component.h"

namespace Vantor::Cubora {

// Takes the preview pictures of worlds and blueprints.
class ScreenshotCamera : public Engine::Component {
public:
    // Calls back in a later frame, also when no picture was taken.
    void TakeAutoScreenshot(std::function<void()> onComplete);
};

}  // namespace Vantor::Cubora
