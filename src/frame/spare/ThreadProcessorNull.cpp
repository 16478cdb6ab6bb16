/*
 * Accepts tasks without running them, and throws where a caller would need a real answer about
 * waiting or the time budget.
 */
#include "frame/spare/ThreadProcessorNull.h"

#include "engine/core/Routine.h"
#include "frame/tasks/ThreadProcessor.h"
#include "shared/util/Errors.h"

namespace Vantor::Cubora {

[[noreturn]] static void NotImplemented() {
    throw Orbweave::NotImplementedError("This processor runs no tasks");
}

void ThreadProcessorNull::AddTask(ThreadTask* task) {
    // The task is told that it won't run; the other overloads simply let their arguments go.
    task->Discard();
}
void ThreadProcessorNull::AddTask(Engine::Routine, std::function<void()>, Priority) {}

void ThreadProcessorNull::WaitForTasksCompletion(std::function<void()>) {
    NotImplemented();
}
int ThreadProcessorNull::MainThreadTasksTimeBudget() const {
    NotImplemented();
}
void ThreadProcessorNull::SetMainThreadTasksTimeBudget(int) {
    NotImplemented();
}

void ThreadProcessorNull::StarPool() {
    // Passed on, so this call does reach the real processor.
    ThreadProcessor::Instance().StarPool();
}

}  // namespace Vantor::Cubora
