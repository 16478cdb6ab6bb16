#include "blueprints/BlueprintCameraController.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

BlueprintCameraController::BlueprintCameraController(IServiceLocator*, ClientPlayerController*) {
    Pending("BlueprintCameraController::BlueprintCameraController");
}

}  // namespace Vantor::Cubora
