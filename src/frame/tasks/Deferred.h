#pragma once
#include <functional>

namespace Engine {
class Component;
class Routine;
}  // namespace Engine

namespace Vantor::Cubora {

class Task;

// Later, on the main thread. Stopping the task takes it back.
namespace Utils {

Task DeferredCall(float seconds, std::function<void()> action);
// Ends with the component.
Engine::Routine DeferredCall(Engine::Component& owner, float seconds, std::function<void()> action);
Task SkipFrames(int frames, std::function<void()> action);
Engine::Routine WaitAndRun(float seconds, std::function<void()> action);

}  // namespace Utils

}  // namespace Vantor::Cubora
