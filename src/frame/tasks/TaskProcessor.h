#pragma once
#include <array>
#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>
#include <optional>
#include <thread>
#include <vector>

#include "frame/tasks/ThreadTask.h"

namespace Vantor::Cubora {

// Runs tasks on workers, one queue a priority, and completes them one after the other: on the worker that is done, or
// on the dispatcher thread while another one completes.
// Every queue but that of Undefined hands out its next task once the previous one is completed.
class TaskProcessor {
public:
    // `toMainThread` takes the tasks that complete there; it calls Finish with them.
    TaskProcessor(int workers, std::function<void(ThreadTask*)> toMainThread);
    ~TaskProcessor();

    void Start();
    // Returns once workers and dispatcher have ended. What isn't completed by then is dropped without a call.
    void Stop();

    // Seeds the random numbers of each task by this, its priority and its number.
    void SetRunSeed(std::optional<int32_t> seed);  // for tests
    // Tasks then run one at a time, and only inside RunAll. For a time when none waits.
    void SetInTurn(bool inTurn);  // for tests
    // Returns when no task is left, but for what completes on the main thread.
    void RunAll();

    void AddTask(ThreadTask* task);
    // Completion and disposal.
    void Finish(ThreadTask* task);

    // Some task isn't completed yet. What comes after Stop waits for a Start, and nobody for it.
    bool IsProcessing() const { return _running && _open.load(std::memory_order_acquire) > 0; }
    // Those that wait, without the ones handed out.
    int GetTaskCount(Priority priority) const;
    // Those handed out since the last call.
    int TakeServedCount(Priority priority);

private:
    struct Queue {
        std::deque<ThreadTask*> waiting;
        bool open = true;
        uint32_t number = 0;  // of the task handed out last
        uint32_t served = 0;
    };
    struct Job {
        ThreadTask* task = nullptr;
        Queue* queue = nullptr;
        std::optional<uint32_t> seed;
        bool leftAlone = false;  // ran, and finishes itself: it may be gone by now
    };
    // Empties the queues; needs the lock.
    void TakeWaiting(std::vector<ThreadTask*>& tasks);
    bool IsAllDone() const;
    void Work();
    Job NextJob();
    void Run(Job& job);
    void Dispatch();
    void Complete(const Job& job, std::unique_lock<std::mutex>& lock);

    const int _workerCount;
    const std::function<void(ThreadTask*)> _toMainThread;
    mutable std::mutex _lock;  // of all that follows
    std::condition_variable _workerWakes, _dispatcherWakes, _allDone;
    std::array<Queue, PriorityLevelsCount> _queues;
    std::deque<Job> _executed;
    std::atomic<bool> _running{false};
    bool _inTurn = false, _isTurn = false;
    bool _isCompleting = false;  // one thread does, whichever
    int _underWay = 0;           // handed out, and not dispatched yet
    std::optional<int32_t> _runSeed;
    std::vector<std::thread> _workers;
    std::thread _dispatcher;
    std::atomic<int> _open{0};
};

}  // namespace Vantor::Cubora
