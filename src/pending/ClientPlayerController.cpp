#include "player/ClientPlayerController.h"

#include "engine/core/SceneObject.h"
#include "pending/Pending.h"
#include "player/avatar/CameraController.h"
#include "player/avatar/InputControllerStub.h"

namespace Vantor::Cubora {

void ClientPlayerController::Fields(Engine::FieldList&) {}
void ClientPlayerController::OnFocus(bool) {}
void ClientPlayerController::SavePlayer() { Pending("ClientPlayerController::SavePlayer"); }
Vector3i ClientPlayerController::CurrentPosWorld() const { return {}; }
Vector3i ClientPlayerController::CurrentPosChunk() const { return {}; }
Engine::Vector3 ClientPlayerController::TrPosition() const { return {}; }
Engine::Quat ClientPlayerController::TrRotation() const { return Engine::Quat::Identity; }
int ClientPlayerController::SideSize() const { return 0; }
IInputController* ClientPlayerController::InputController() const { return &InputControllerStub::I(); }
Engine::Transform* ClientPlayerController::CameraTr() const { return nullptr; }
CameraController* ClientPlayerController::Camera() const {
    return GetObject().GetComponentInChildren<CameraController>().Get();
}

}  // namespace Vantor::Cubora
