/*
 * Looks up the screenshot camera among the object's components on each call.
 */
#include "player/avatar/CameraController.h"

#include "common/ScreenshotCamera.h"
#include "pending/Pending.h"

namespace Vantor::Cubora {

Cubora::ScreenshotCamera* CameraController::ScreenshotCamera() const {
    Pending("CameraController::ScreenshotCamera");
    // Qualified because the plain name finds this method.
    return GetComponent<Cubora::ScreenshotCamera>().Get();
}

}  // namespace Vantor::Cubora
