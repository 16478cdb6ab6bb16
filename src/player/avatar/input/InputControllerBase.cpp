#include "player/avatar/input/InputControllerBase.h"

#include "engine/core/Object.h"
#include "player/avatar/input/IControllable.h"

namespace Vantor::Cubora {

IControllable& InputControllerBase::Receiver() const {
    return Engine::Need(_controllee);
}

}  // namespace Vantor::Cubora
