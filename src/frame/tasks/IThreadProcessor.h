#pragma once
#include <functional>
#include <memory>

#include "frame/tasks/Priority.h"

namespace Engine {
class Routine;
}

namespace Vantor::Cubora {

class EnumeratorTask;
class ThreadTask;

class IAddTask {
public:
    virtual ~IAddTask() = default;
    // On a worker, at the priority High.
    virtual void AddTask(std::function<void()> task) = 0;
};

// Takes deferred and background work. Main-thread tasks run once a frame within a time budget, all others on workers.
// AddTask is for any thread.
class IThreadProcessor : public IAddTask {
public:
    using IAddTask::AddTask;
    // From a ThreadTaskPool.
    virtual void AddTask(ThreadTask* task) = 0;
    virtual void AddTask(std::shared_ptr<ThreadTask> task) = 0;
    virtual void AddTask(std::function<void()> task, Priority priority) = 0;
    // The second one runs in the completion step: on the main thread for its priorities, else on a worker.
    virtual void AddTask(std::function<void()> task, std::function<void()> onComplete, Priority priority) = 0;
    // A routine, stepped to its end.
    virtual void AddTask(Engine::Routine enumerator, std::function<void()> onComplete, Priority priority) = 0;
    virtual void AddTask(std::shared_ptr<EnumeratorTask> task) = 0;

    // Those that wait; the ones handed to workers don't count.
    virtual int GetTaskCount(Priority priority) const = 0;
    // Calls back on the main thread, in a later frame, once every task is completed and both main-thread queues are
    // empty. Scene changes wait for it.
    virtual void WaitForTasksCompletion(std::function<void()> onComplete) = 0;

    // Milliseconds a frame for main-thread tasks, within 0–1000. By itself 15 at 30 frames a second, else 7.
    virtual int MainThreadTasksTimeBudget() const = 0;
    virtual void SetMainThreadTasksTimeBudget(int milliseconds) = 0;
    // Game seconds at the start of this frame's main-thread tasks.
    virtual float CurrentTime() const = 0;  // spare
    virtual bool IsMainThread() const = 0;  // spare

    // Ends the pool when the locator says that the application has closed.
    virtual void OnServiceLocatorCreated() = 0;
    // Starts the workers.
    virtual void StarPool() = 0;
    // Drops every task that isn't completed, and returns once the workers have ended.
    virtual void StopPool() = 0;
    // Logs how many tasks went to the workers since the last call, and how many a second.
    virtual void PrintPoolInformation() = 0;  // spare
};

}  // namespace Vantor::Cubora
