#pragma once
#include <atomic>
#include <deque>
#include <functional>
#include <memory>
#include <mutex>
#include <optional>

#include "frame/tasks/EnumeratorTaskProcessor.h"
#include "frame/tasks/Priority.h"
#include "frame/tasks/TaskProcessor.h"

namespace Engine {
class Routine;
}

namespace Vantor::Cubora {

class EnumeratorTask;
class ThreadTask;

// The one entry for deferred and background work. Main-thread tasks run once a frame within a time budget, all others
// on workers. AddTask is for any thread.
//
//     ThreadProcessor::Instance().AddTask([=] { Generate(seed); }, Priority::Low);
class ThreadProcessor {
public:
    static ThreadProcessor& Instance();
    static bool IsInMainThread();
    // That of the task the calling worker runs; MainThread on the main thread and on threads of others.
    static Priority CurrentThreadPriority();
    static void SetCurrentThreadPriority(Priority priority);

    // From a ThreadTaskPool.
    void AddTask(ThreadTask* task);
    void AddTask(std::shared_ptr<ThreadTask> task);
    void AddTask(std::function<void()> task, Priority priority = Priority::High);
    // The second one runs in the completion step: on the main thread for its priorities, else on the dispatcher's.
    void AddTask(std::function<void()> task, std::function<void()> onComplete, Priority priority);
    // A routine, stepped to its end.
    void AddTask(Engine::Routine enumerator, std::function<void()> onComplete, Priority priority);
    void AddTask(std::shared_ptr<EnumeratorTask> task);

    // Those that wait; the ones handed to workers don't count.
    int GetTaskCount(Priority priority) const;
    // Calls back on the main thread, in a later frame, once every task is completed and both main-thread queues are
    // empty. Scene changes wait for it.
    void WaitForTasksCompletion(std::function<void()> onComplete);

    // Milliseconds a frame for main-thread tasks, within 0–1000. By itself 15 at 30 frames a second, else 7.
    int MainThreadTasksTimeBudget() const;
    void SetMainThreadTasksTimeBudget(int milliseconds);
    // Game seconds at the start of this frame's main-thread tasks.
    float CurrentTime() const { return _currentTime; }

    // Ends the pool when the locator says that the application has closed.
    void OnServiceLocatorCreated();
    // Makes a run repeatable: the calling thread's random numbers and those of every task follow from the seed.
    void SetRunSeed(std::optional<int32_t> seed);
    // Starts the workers.
    void StarPool();
    // Ends them, and drops every task that isn't completed.
    void StopPool();

private:
    friend struct ThreadProcessorSystem;
    struct MainThreadEntry {
        ThreadTask* task = nullptr;
        bool executed = false;  // on a worker; only its completion is left
    };
    ThreadProcessor();
    void RunMainThreadTasks();
    MainThreadEntry NextMainThreadTask();
    void Run(MainThreadEntry entry);
    bool IsIdle() const;
    void OnApplicationClosed();
    static Engine::Routine WaitUntilIdle(std::function<void()> onComplete, std::shared_ptr<void> waiting);

    mutable std::mutex _mainThreadLock;
    std::deque<MainThreadEntry> _mainThread, _mainThreadLow;
    std::atomic<int> _budget{-1};
    std::atomic<float> _currentTime{0};
    std::weak_ptr<void> _waiting;  // held by whoever waits for the queues
    TaskProcessor _taskProcessor;
    EnumeratorTaskProcessor _enumeratorTaskProcessor;
};

}  // namespace Vantor::Cubora
