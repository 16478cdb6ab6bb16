/*
 * Describes a blueprint camera that is switched off: Enabled returns false and Camera returns
 * null, so callers must test the pointer before using it.
 */
#include "blueprints/BlueprintCameraController.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

BlueprintCameraController::BlueprintCameraController(IServiceLocator*, ClientPlayerController*) {
    Pending("BlueprintCameraController::BlueprintCameraController");
}
bool BlueprintCameraController::Enabled() const {
    Pending("BlueprintCameraController::Enabled");
    return false;
}
Engine::Camera* BlueprintCameraController::Camera() const {
    Pending("BlueprintCameraController::Camera");
    return nullptr;
}

}  // namespace Vantor::Cubora
