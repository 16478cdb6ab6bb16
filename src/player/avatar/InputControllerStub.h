#pragma once
#include "player/avatar/IInputController.h"

namespace Vantor::Cubora {

// Does nothing; stands in where there is no player.
class InputControllerStub : public IInputController {
public:
    static InputControllerStub& I() {
        static InputControllerStub stub;
        return stub;
    }
    bool InGameplay() const override { return false; }
    void SetInGameplay(bool value) override {}
};

}  // namespace Vantor::Cubora
