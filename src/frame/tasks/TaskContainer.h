#pragma once
#include <functional>
#include <memory>

#include "engine/core/Event.h"
#include "engine/core/Routine.h"
#include "frame/tasks/Task.h"

namespace Vantor::Cubora {

enum class TaskContainerState { None = 0, CanStart = 1, Running = 2, Stopping = 3, Restarting = 4 };
enum class TaskContainerStartResult { None = 0, Started = 1, Wait = 2, Ignore = 3 };

// What all slots share; see TaskContainer.
class TaskContainerBase {
public:
    TaskContainerBase(const TaskContainerBase&) = delete;
    TaskContainerBase& operator=(const TaskContainerBase&) = delete;

    void Stop();
    // Ends the slot for good, and a run in it without telling anybody.
    void Dispose();
    bool IsRunning() const;
    TaskContainerStartResult StartResult() const;

    // Both forget their handlers after each start or end.
    Engine::Event<Task>& Started();
    Engine::Event<Task, TaskContainerState>& Finished();

    // A routine that waits for the slot goes on once it's free or about to be.
    operator Engine::Waitable() const;

protected:
    TaskContainerBase();
    ~TaskContainerBase();
    void StartWith(std::function<Engine::Routine()> routine);

private:
    struct Slot;
    std::shared_ptr<Slot> _slot;
};

// A slot for one routine at a time, such as a fade that must never run twice at once. Starting it again stops the run;
// the new one follows as soon as the old has ended. Belongs to the main thread; a start from elsewhere takes effect
// there.
//
//     TaskContainer<float> _fade{[self = Ref(this)](float to) { return Fade(self, to); }};
//     _fade.Start(0.5f);            co_yield _fade.Start(1.0f);
template <class... Args>
class TaskContainer : public TaskContainerBase {
public:
    explicit TaskContainer(std::function<Engine::Routine(Args...)> func) : _func(std::move(func)) {}

    TaskContainer& Start(Args... args) {
        StartWith([func = _func, ... args = std::move(args)] { return func(args...); });
        return *this;
    }

private:
    const std::function<Engine::Routine(Args...)> _func;
};

}  // namespace Vantor::Cubora
