#include "player/avatar/CameraController.h"

#include "engine/graphics/Camera.h"
#include "frame/services/IServiceLocator.h"
#include "world/render/WorldCuller.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(CameraController);

void CameraController::OnLateUpdate() {
    const IServiceLocator* locator = IServiceLocator::Instance();
    if (WorldCuller* culler = locator ? locator->WorldCuller() : nullptr)
        culler->UpdatePosition(GetTransform().Position(), false);
}

Engine::Camera* CameraController::MainCamera() const {
    return GetComponent<Engine::Camera>().Get();
}

}  // namespace Vantor::Cubora
