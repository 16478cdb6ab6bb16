#include "frame/tasks/ThreadProcessorExtentions.h"

#include "frame/tasks/ThreadProcessor.h"

namespace Vantor::Cubora {

void InvokeInMainThread(std::function<void()> action, bool isMainThreadLow) {
    if (ThreadProcessor::IsInMainThread()) return action();
    ScheduleToMainThread(std::move(action), isMainThreadLow);
}

void ScheduleToMainThread(std::function<void()> action, bool isMainThreadLow) {
    Schedule(std::move(action), isMainThreadLow ? Priority::MainThreadLow : Priority::MainThread);
}

void Schedule(std::function<void()> action, Priority priority) {
    ThreadProcessor::Instance().AddTask(std::move(action), priority);
}

}  // namespace Vantor::Cubora
