/*
 * Polls a condition on a thread that sleeps between the questions and can be woken early by a stop
 * request.
 */
#include "frame/spare/AsyncLogic.h"

#include <chrono>
#include <condition_variable>

#include "frame/tasks/TaskErrors.h"

namespace Vantor::Cubora {

// False when the wait was cut short.
static bool Sleep(int milliseconds, const std::stop_token& stop) {
    std::mutex mutex;
    std::unique_lock lock(mutex);
    // The predicate is never true, so only the time or a stop ends the wait.
    std::condition_variable_any().wait_for(lock, stop, std::chrono::milliseconds(milliseconds), [] { return false; });
    return !stop.stop_requested();
}

void AsyncLogic::Start(int dueTime, int period, std::function<bool()> condition) {
    // Assigning stops and joins an earlier thread, so Start waits for a condition still running
    // there.
    _timer = std::jthread([=, this](std::stop_token stop) {
        LogErrorsOf([&] {
            // With 100 and 500 it asks after about 100, 600 and 1100 milliseconds, plus the time
            // the condition takes.
            for (int pause = dueTime; Sleep(pause, stop); pause = period) {
                if (condition()) return Completed.Raise(*this);
            }
        });
    });
}

}  // namespace Vantor::Cubora
