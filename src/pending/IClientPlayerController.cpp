/*
 * Hands out null for both the input controller and the camera after noting the call, so callers
 * must test the pointer before using it.
 */
#include "player/IClientPlayerController.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

IInputController* IClientPlayerController::InputController() const {
    Pending("IClientPlayerController::InputController");
    return nullptr;
}
CameraController* IClientPlayerController::Camera() const {
    Pending("IClientPlayerController::Camera");
    return nullptr;
}

}  // namespace Vantor::Cubora
