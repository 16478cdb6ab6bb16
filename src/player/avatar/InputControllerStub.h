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
};

}  // namespace Vantor::Cubora
