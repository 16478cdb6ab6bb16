/*
 * View and portal queries give fixed answers after noting the call: no rotation, zero sizes and no
 * portal.
 */
#include "player/IPlayerController.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

Engine::Quat IPlayerController::TrRotation() const {
    Pending("IPlayerController::TrRotation");
    // Identity turns no vector, so rotating by it keeps a direction unchanged.
    return Engine::Quat::Identity;
}
float IPlayerController::FieldOfView() const {
    Pending("IPlayerController::FieldOfView");
    return 0;
}
int IPlayerController::SideSize() const {
    Pending("IPlayerController::SideSize");
    return 0;
}
bool IPlayerController::IsEnteringPortal() const {
    Pending("IPlayerController::IsEnteringPortal");
    return false;
}

}  // namespace Vantor::Cubora
