#include "player/avatar/input/InputControllerBase.h"

#include "engine/core/Object.h"
#include "player/avatar/input/IControllable.h"

namespace Vantor::Cubora {

void InputControllerBase::SetInGameplay(bool value) {
    _inGameplay = value;
    if (!value) ResetInput();
}

IControllable& InputControllerBase::Receiver() const {
    return Engine::Need(_controllee);
}

}  // namespace Vantor::Cubora
