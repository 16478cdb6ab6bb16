/*
 * Stores the gameplay flag and picks who receives input.
 */
#include "player/avatar/input/InputControllerBase.h"

#include "engine/core/Object.h"
#include "player/avatar/input/IControllable.h"
#include "ui/UIManager.h"

namespace Vantor::Cubora {

void InputControllerBase::SetInGameplay(bool value) {
    _inGameplay = value;
    // A virtual call, so a derived controller clears its own state, even if the flag was false
    // already.
    if (!value) ResetInput();
}

IControllable& InputControllerBase::Receiver() const {
    static IControllable nobody;
    return UIManager::Instance().MakesPlayerWait() ? nobody : Engine::Need(_controllee);
}

}  // namespace Vantor::Cubora
