#pragma once
#include <functional>

#include "frame/tasks/Priority.h"

namespace Vantor::Cubora {

// Runs an action on the main thread: at once when the caller is there, else in the next frames, in order. Actions that
// may outlive their object hold a Ref or weak_ptr, never `this`.
void InvokeInMainThread(std::function<void()> action, bool isMainThreadLow = false);
// The same, but never inside the call.
void ScheduleToMainThread(std::function<void()> action, bool isMainThreadLow = false);
void Schedule(std::function<void()> action, Priority priority);

}  // namespace Vantor::Cubora
