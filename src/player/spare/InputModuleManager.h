#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include "engine/core/Component.h"

namespace Vantor::Cubora {

enum class ClientController : int32_t { Touchpad = 0, Joystick = 1 };

// Lets fingers and the mouse reach the interface, or keeps them from it.
class InputModuleManager : public Engine::Component {
public:
    void OnStart() override { SetInputModule(ClientController::Touchpad); }
    void SetInputModule(ClientController controller);
};

}  // namespace Vantor::Cubora
