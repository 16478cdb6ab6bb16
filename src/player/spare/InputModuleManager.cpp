/*
 * Switches the engine's pointer input on for the touchpad and off for any other controller.
 */
#include "player/spare/InputModuleManager.h"

#include "engine/ui/Pointer.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(InputModuleManager);

void InputModuleManager::SetInputModule(ClientController controller) {
    Engine::Pointer::SetEnabled(controller == ClientController::Touchpad);
}

}  // namespace Vantor::Cubora
