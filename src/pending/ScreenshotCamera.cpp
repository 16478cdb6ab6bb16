/*
 * Registers the camera component and passes a screenshot request's completion callback, if there
 * is one, to Engine::RunOnMain.
 */
#include "common/ScreenshotCamera.h"

#include "engine/core/Engine.h"
#include "pending/Pending.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(ScreenshotCamera);

void ScreenshotCamera::TakeAutoScreenshot(std::function<void()> onComplete) {
    Pending("ScreenshotCamera::TakeAutoScreenshot");
    if (onComplete) Engine::RunOnMain(std::move(onComplete));
}

}  // namespace Vantor::Cubora
