/*
 * Checks names and addresses that come from outside, and carries work to a worker thread or to the
 * main thread.
 */
#include "network/sharing/ContentHelper.h"

#include <algorithm>

#include "engine/text/LowerCase.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "ui/LoadingScreenPanel.h"
#include "ui/UIManager.h"

namespace Vantor::Cubora {

bool ContentHelper::IsPlainName(std::string_view name) {
    // A backslash separates folders on Windows, and a null character would cut the name short in
    // system calls that take C strings.
    const bool leads = std::ranges::any_of(name, [](char c) { return c == '/' || c == '\\' || c == '\0'; });
    return !leads && !name.empty() && name != "." && name != "..";
}

bool ContentHelper::IsWebAddress(const std::string& address) {
    const std::string lower = Engine::LowerCase(address);
    return lower.starts_with("http://") || lower.starts_with("https://");
}

Engine::Routine ContentHelper::OnWorker(std::function<void()> work, Priority priority) {
    struct Outcome {
        bool done = false;
        std::exception_ptr error;
    };
    // Shared with the task, which may outlive a routine that is dropped early.
    const auto outcome = std::make_shared<Outcome>();
    auto task = [outcome, work] {
        std::exception_ptr error;
        try {
            work();
        } catch (...) {
            error = std::current_exception();
        }
        // The outcome is written and read on the main thread only, so it needs no lock.
        ScheduleToMainThread([outcome, error = std::move(error)]() mutable {
            outcome->error = std::move(error);
            outcome->done = true;
        });
    };
    Schedule(task, priority);
    while (!outcome->done) co_yield Engine::NextFrame;
    if (outcome->error) std::rethrow_exception(std::exchange(outcome->error, nullptr));
}

void ContentHelper::WithLoadingScreen(std::function<void(LoadingScreenPanel&)> action) {
    InvokeInMainThread([action = std::move(action)] { action(UIManager::Instance().LoadingScreenPanel()); });
}

}  // namespace Vantor::Cubora
