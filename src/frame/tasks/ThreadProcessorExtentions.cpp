/*
 * Turns actions into tasks of the processor; only InvokeInMainThread on the main thread itself
 * calls its action directly, without passing through Schedule.
 */
#include "frame/tasks/ThreadProcessorExtentions.h"

#include "frame/tasks/ThreadProcessor.h"
#include "network/p2p/FromOthers.h"

namespace Vantor::Cubora {

void InvokeInMainThread(std::function<void()> action, bool isMainThreadLow) {
    if (ThreadProcessor::IsInMainThread()) return action();
    ScheduleToMainThread(std::move(action), isMainThreadLow);
}

void ScheduleToMainThread(std::function<void()> action, bool isMainThreadLow) {
    Schedule(std::move(action), isMainThreadLow ? Priority::MainThreadLow : Priority::MainThread);
}

void Schedule(std::function<void()> action, Priority priority) {
    // What follows from another device's doing is still its doing.
    if (FromOthers::Now())
        action = [action = std::move(action)] {
            // Lives until the action returns, so that what the action schedules in turn is marked
            // too.
            const FromOthers scope;
            action();
        };
    ThreadProcessor::Instance().AddTask(std::move(action), priority);
}

}  // namespace Vantor::Cubora
