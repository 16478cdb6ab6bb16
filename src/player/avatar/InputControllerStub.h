#pragma once
#include "player/avatar/input/InputControllerBase.h"

namespace Vantor::Cubora {

// Does nothing; stands in where there is no player.
class InputControllerStub : public InputControllerBase {
public:
    static InputControllerStub& I() {
        static InputControllerStub stub;
        return stub;
    }
    int DigFingerId() const override { return 0; }
    int LookFingerId() const override { return 0; }
    int MoveFingerId() const { return 0; }      // spare
    int FlyingFingerId() const { return 0; }    // spare
    int JumpFingerId() const { return 0; }      // spare
    int RunFingerId() const { return 0; }       // spare
    int JoystickFingerId() const { return 0; }  // spare
};

}  // namespace Vantor::Cubora
