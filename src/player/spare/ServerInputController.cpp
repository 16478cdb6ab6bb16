/*
 * Halts a player by sending empty movement and ending sneaking.
 */
#include "player/spare/ServerInputController.h"

#include "frame/DebugVantor.h"
#include "player/avatar/input/IControllable.h"

namespace Vantor::Cubora {

void ServerInputController::ResetInput() {
    // A reset may come while nobody is controlled, and then there is no receiver to command.
    if (!Controllee()) return;
    Receiver().Move({});
    Receiver().MoveVertical(0, InputEventType::None);
    CancelSneakingMode();
}

void ServerInputController::CancelSneakingMode() {
    DebugVantor::Log("Is sneaking False");
    Receiver().EnableSneaking(false);
}

// Ending the pause restores no earlier movement.
void ServerInputController::SetPauseState(bool pause) {
    if (pause) ResetInput();
}

}  // namespace Vantor::Cubora
