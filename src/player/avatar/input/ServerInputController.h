#pragma once
#include "player/avatar/input/InputControllerBase.h"

namespace Vantor::Cubora {

// The input of a player whom nobody steers; a reset brings it to a halt.
class ServerInputController : public InputControllerBase {
public:
    void ResetInput() override;
    void SetPauseState(bool pause) override;
};

}  // namespace Vantor::Cubora
