#pragma once
#include <exception>
#include <stdexcept>

#include "frame/DebugVantor.h"
#include "frame/tasks/ThreadTask.h"

namespace Vantor::Cubora {

// A step of a loop that must go on: what it throws is logged. False when it threw.
template <class Step>
bool LogErrorsOf(Step&& step) {
    try {
        step();
        return true;
    } catch (...) {
        DebugVantor::LogException();
        return false;
    }
}

// A step of a routine, which an error ends. Returns whether the routine goes on.
template <class Step>
bool StepGuarded(Step&& step) {
    try {
        return step();
    } catch (const std::exception& error) {
        DebugVantor::LogError(std::string("Got exception: ") + error.what() + "\n");
    } catch (...) {
        DebugVantor::LogException();
    }
    return false;
}

// Execute, with the task's own HandleError asked first. False when it failed for good.
inline bool ExecuteGuarded(ThreadTask& task, bool maySkip) {
    return LogErrorsOf([&] {
        if (maySkip && task.SkipExecute()) return;
        try {
            task.Execute();
        } catch (const std::exception& error) {
            task.HandleError(error);
            if (!task.ErrorHandled) throw;
        }
    });
}

}  // namespace Vantor::Cubora
