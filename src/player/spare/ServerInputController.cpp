#include "player/spare/ServerInputController.h"

#include "player/avatar/input/IControllable.h"

namespace Vantor::Cubora {

void ServerInputController::ResetInput() {
    Receiver().Move({});
    Receiver().MoveVertical(0, InputEventType::None);
    Receiver().EnableSneaking(false);
}

void ServerInputController::SetPauseState(bool pause) {
    if (pause) ResetInput();
}

}  // namespace Vantor::Cubora
