/*
 * Carries two functions through a task's life: Execute calls one, Complete the other.
 */
#pragma once
#include <functional>

#include "frame/tasks/ThreadTask.h"

namespace Vantor::Cubora {

// Runs two functions; either may be missing.
class UniversalThreadTask : public ThreadTask {
public:
    std::function<void()> Action;
    std::function<void()> OnComplete;

    void Execute() override {
        if (Action) Action();
    }
    void Complete() override {
        if (OnComplete) OnComplete();
    }

protected:
    void OnDispose() override {
        // An idle task in its pool would otherwise keep alive what the functions captured.
        Action = nullptr;
        OnComplete = nullptr;
    }
};

}  // namespace Vantor::Cubora
