#pragma once

#include "player/IPlayerController.h"

namespace Vantor::Cubora {

class CameraController;
class IInputController;
class PlayerLeashController;

// What only the player of this device has.
class IClientPlayerController : public virtual IPlayerController {
public:
    virtual PlayerLeashController& Leash() const = 0;
    virtual IInputController* InputController() const;
    virtual CameraController* Camera() const;
};

}  // namespace Vantor::Cubora
