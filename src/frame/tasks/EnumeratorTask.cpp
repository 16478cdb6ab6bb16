#include "frame/tasks/EnumeratorTask.h"

#include <fmt/format.h>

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

bool EnumeratorTask::Guarded(bool (*step)(std::vector<Engine::Routine>& stack)) {
    if (IsCanceled() || _stack.empty()) return false;
    try {
        return step(_stack);
    } catch (const std::exception& error) {
        DebugVantor::LogError(fmt::format("Got exception: {}\n", error.what()));
        return false;
    }
}

bool EnumeratorTask::Step() {
    return Guarded([](std::vector<Engine::Routine>& stack) {
        if (!stack.back().Step()) {
            stack.pop_back();
        } else if (auto* inner = std::any_cast<Engine::Routine>(&stack.back().Current())) {
            stack.push_back(*inner);
        }
        return !stack.empty();
    });
}

bool EnumeratorTask::StepOutermost() {
    return Guarded([](std::vector<Engine::Routine>& stack) { return stack.front().Step(); });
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
