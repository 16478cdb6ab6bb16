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

// The action for any thread to call: it runs on the main thread, with copies of the arguments.
template <class Action>
auto ActionInMainThread(Action action, bool isMainThreadLow = false) {
    return [=](auto... args) { InvokeInMainThread([=]() mutable { action(args...); }, isMainThreadLow); };
}

void InvokeInMainThread(auto action, auto arg, bool isMainThreadLow) {
    ActionInMainThread(std::move(action), isMainThreadLow)(std::move(arg));
}
void InvokeInMainThread(auto action, auto arg1, auto arg2, bool isMainThreadLow) {
    ActionInMainThread(std::move(action), isMainThreadLow)(std::move(arg1), std::move(arg2));
}
void InvokeInMainThread(auto action, auto arg1, auto arg2, auto arg3, bool isMainThreadLow) {
    ActionInMainThread(std::move(action), isMainThreadLow)(std::move(arg1), std::move(arg2), std::move(arg3));
}

}  // namespace Vantor::Cubora
