#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include "player/avatar/input/InputControllerBase.h"

namespace Vantor::Cubora {

// The input of a player whom nobody steers; a reset brings it to a halt.
class ServerInputController : public InputControllerBase {
public:
    int MoveFingerId() const { return NoFinger; }
    int FlyingFingerId() const { return NoFinger; }
    int JumpFingerId() const { return NoFinger; }
    int RunFingerId() const { return NoFinger; }
    int JoystickFingerId() const { return NoFinger; }

    void ResetInput() override;
    void SetPauseState(bool pause) override;
    void ChangeWeatherArea(bool active) {}
    virtual void Fly(bool fly) {}

protected:
    void CancelSneakingMode();
};

}  // namespace Vantor::Cubora
