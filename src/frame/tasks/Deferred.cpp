/*
 * Runs an action after some seconds or frames, as a coroutine that is either wrapped in a Task or
 * started on a component.
 */
#include "frame/tasks/Deferred.h"

#include "engine/core/SceneObject.h"
#include "frame/tasks/Task.h"

namespace Vantor::Cubora {

namespace {

Engine::Routine SkipAndRun(int frames, std::function<void()> action) {
    // With 0 or fewer frames the action runs without a yield.
    for (; frames > 0; frames--) co_yield Engine::NextFrame;
    if (action) action();
}

}  // namespace

Task Utils::DeferredCall(float seconds, std::function<void()> action) {
    return Task(WaitAndRun(seconds, std::move(action)));
}

Engine::Routine Utils::DeferredCall(Engine::Component& owner, float seconds, std::function<void()> action) {
    return owner.StartRoutine(WaitAndRun(seconds, std::move(action)));
}

Task Utils::SkipFrames(int frames, std::function<void()> action) {
    return Task(SkipAndRun(frames, std::move(action)));
}

// The action is taken by value because the coroutine outlives the call that made it.
Engine::Routine Utils::WaitAndRun(float seconds, std::function<void()> action) {
    co_yield Engine::Seconds{seconds};
    if (action) action();
}

}  // namespace Vantor::Cubora
