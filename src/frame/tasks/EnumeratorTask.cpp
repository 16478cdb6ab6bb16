/*
 * Steps a routine and the routines it yields, innermost first, by keeping them on a stack. Step
 * returns false once the stack is empty, an error came or the task was canceled; Finish then calls
 * the callback or OnCanceled, and Dispose even if that one throws.
 */
#include "frame/tasks/EnumeratorTask.h"

#include "frame/tasks/TaskErrors.h"

namespace Vantor::Cubora {

EnumeratorTask::EnumeratorTask(Cubora::Priority priority, Engine::Routine enumerator, std::function<void()> callback)
    : Priority(priority), _stack{std::move(enumerator)}, _callback(std::move(callback)) {}

EnumeratorTask::~EnumeratorTask() = default;

void EnumeratorTask::Cancel() {
    if (!IsDisposed()) _canceled.store(true, std::memory_order_release);
}

void EnumeratorTask::Dispose() {
    _stack.clear();
    _callback = nullptr;
    _disposed.store(true, std::memory_order_release);
}

bool EnumeratorTask::Step() {
    if (IsCanceled() || _stack.empty()) return false;
    return StepGuarded([this] {
        if (!_stack.back().Step()) {
            _stack.pop_back();
        } else if (auto* inner = std::any_cast<Engine::Routine>(&_stack.back().Current())) {
            // Its first step comes with the next call; yielded values of other types are passed
            // over without waiting.
            _stack.push_back(*inner);
        }
        return !_stack.empty();
    });
}

void EnumeratorTask::Finish() {
    LogErrorsOf([&] {
        if (IsCanceled()) {
            OnCanceled();
        } else if (_callback) {
            _callback();
        }
    });
    LogErrorsOf([&] { Dispose(); });
}

}  // namespace Vantor::Cubora
