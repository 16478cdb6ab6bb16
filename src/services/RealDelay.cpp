/*
 * Runs an action later from a detached routine that holds it only weakly, so Cancel or a new Start
 * leaves the old routine nothing to call.
 */
#include "services/RealDelay.h"

#include "engine/core/Routine.h"

namespace Vantor::Cubora {

static Engine::Routine RunUnlessTakenBack(float seconds, std::weak_ptr<std::function<void()>> action) {
    if (seconds > 0) co_yield Engine::RealSeconds{seconds};
    // The lock keeps the action alive while it runs, even if it calls Start and so replaces
    // itself.
    if (const auto held = action.lock()) (*held)();
}

void RealDelay::Start(float seconds, std::function<void()> action) {
    _action = std::make_shared<std::function<void()>>(std::move(action));
    Engine::StartDetached(RunUnlessTakenBack(seconds, _action));
}

}  // namespace Vantor::Cubora
