#pragma once
#include <atomic>
#include <deque>
#include <functional>
#include <memory>
#include <mutex>
#include <optional>

#include "frame/tasks/EnumeratorTaskProcessor.h"
#include "frame/tasks/IThreadProcessor.h"
#include "frame/tasks/TaskProcessor.h"

namespace Vantor::Cubora {

struct ActionItem;

// The game's one processor.
//
//     ThreadProcessor::Instance().AddTask([=] { Generate(seed); }, Priority::Low);
class ThreadProcessor final : public IThreadProcessor {
public:
    static ThreadProcessor& Instance();
    static bool IsInMainThread();
    // That of the task the calling worker runs; MainThread on the main thread and on threads of others.
    static Priority CurrentThreadPriority();
    static void SetCurrentThreadPriority(Priority priority);
    // For a ThreadPool2.
    static ActionItem GetActionItem(std::function<void()> task, std::function<void()> onComplete,
                                    Priority priority);  // spare

    void AddTask(ThreadTask* task) override;
    void AddTask(std::shared_ptr<ThreadTask> task) override;
    void AddTask(std::function<void()> task) override;
    void AddTask(std::function<void()> task, Priority priority) override;
    void AddTask(std::function<void()> task, std::function<void()> onComplete, Priority priority) override;
    void AddTask(Engine::Routine enumerator, std::function<void()> onComplete, Priority priority) override;
    void AddTask(std::shared_ptr<EnumeratorTask> task) override;
    int GetTaskCount(Priority priority) const override;
    void WaitForTasksCompletion(std::function<void()> onComplete) override;

    int MainThreadTasksTimeBudget() const override;
    void SetMainThreadTasksTimeBudget(int milliseconds) override;
    // Whether a routine that began to work at this time of the stopwatch may go on in the same frame.
    bool IsInBudget(double start) const;
    float CurrentTime() const override { return _currentTime; }
    bool IsMainThread() const override { return IsInMainThread(); }

    void OnServiceLocatorCreated() override;
    void StarPool() override;
    void StopPool() override;
    void PrintPoolInformation() override;
    // Makes a run repeatable: the calling thread's random numbers and those of every task follow from the seed.
    void SetRunSeed(std::optional<int32_t> seed);  // for tests
    // Makes it repeat exactly: once a frame the main thread waits while tasks run, one at a time.
    void SetInTurn(bool inTurn);  // for tests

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
    static Engine::Routine WaitUntilIdle(std::function<void()> onComplete, std::shared_ptr<void> waiting);

    mutable std::mutex _mainThreadLock;
    std::deque<MainThreadEntry> _mainThread, _mainThreadLow;
    std::atomic<int> _budget{-1};
    bool _inTurn = false;
    std::atomic<float> _currentTime{0};
    float _printedTime = 0;
    std::weak_ptr<void> _waiting;  // held by whoever waits for the queues
    TaskProcessor _taskProcessor;
    EnumeratorTaskProcessor _enumeratorTaskProcessor;
};

}  // namespace Vantor::Cubora
