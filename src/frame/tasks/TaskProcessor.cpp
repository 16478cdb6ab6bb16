/*
 * Runs tasks on a pool of workers, with one queue for each priority, and completes them one at a
 * time. A worker takes a job through NextJob, which closes its queue, and executes it with the
 * lock free. Then the worker itself or the dispatcher thread calls Complete, which finishes the
 * task, hands it to the main thread or leaves it to its owner, and opens the queue again. One
 * mutex guards the queues, the executed jobs and the flags; _open counts tasks until they are
 * finished or left alone.
 */
#include "frame/tasks/TaskProcessor.h"

#include "engine/maths/Maths.h"
#include "frame/RandomManager.h"
#include "frame/tasks/TaskErrors.h"
#include "frame/tasks/ThreadPriority.h"
#include "frame/tasks/ThreadProcessor.h"

namespace Vantor::Cubora {

// Workers step back behind the main thread, so that they don't starve the frame.
constexpr int WorkerNiceness = 2;

TaskProcessor::TaskProcessor(int workers, std::function<void(ThreadTask*)> toMainThread)
    : _workerCount(workers), _toMainThread(std::move(toMainThread)) {}

TaskProcessor::~TaskProcessor() {
    Stop();
}

void TaskProcessor::Start() {
    std::lock_guard lock(_lock);
    if (_running) return;
    _running = true;
    for (int i = 0; i < (_inTurn ? 1 : _workerCount); i++) _workers.emplace_back([this] { Work(); });
    _dispatcher = std::thread([this] { Dispatch(); });
}

void TaskProcessor::Stop() {
    std::vector<ThreadTask*> dropped;
    {
        std::lock_guard lock(_lock);
        _running = false;
        // Emptied before the join, so that the workers find nothing more to take. The joins need
        // the lock free, since a worker takes it again after its task.
        TakeWaiting(dropped);
    }
    _workerWakes.notify_all();
    _dispatcherWakes.notify_all();
    for (auto& worker : _workers) worker.join();
    _workers.clear();
    if (_dispatcher.joinable()) _dispatcher.join();

    {
        std::lock_guard lock(_lock);
        TakeWaiting(dropped);  // what the last tasks have added
        _queues = {};
        _underWay = 0;
        for (const Job& job : _executed) {
            // Tasks left alone belong to whoever completes them manually and must not be discarded
            // here.
            if (!job.leftAlone) dropped.push_back(job.task);
        }
        _executed.clear();
    }
    for (auto* task : dropped) task->Discard();
    _open = 0;
}

void TaskProcessor::TakeWaiting(std::vector<ThreadTask*>& tasks) {
    for (auto& queue : _queues) {
        tasks.insert(tasks.end(), queue.waiting.begin(), queue.waiting.end());
        queue.waiting.clear();
    }
}

void TaskProcessor::SetRunSeed(std::optional<int32_t> seed) {
    std::lock_guard lock(_lock);
    _runSeed = seed;
    // Numbering starts anew, so the same seed and the same order of tasks in a queue give the same
    // task seeds again.
    for (auto& queue : _queues) queue.number = 0;
}

void TaskProcessor::SetInTurn(bool inTurn) {
    const bool wasRunning = _running;
    // Start picks the number of workers by the mode, hence the full stop. Tasks still waiting are
    // discarded by it.
    Stop();
    _inTurn = inTurn;
    if (wasRunning) Start();
}

void TaskProcessor::RunAll() {
    std::unique_lock lock(_lock);
    if (!_running) return;
    // In turn, NextJob gives out work only while this is set. The call blocks until the queues are
    // empty and nothing is under way, including tasks added meanwhile; those handed to the main
    // thread may still be unfinished there.
    _isTurn = true;
    _workerWakes.notify_one();
    _allDone.wait(lock, [this] { return IsAllDone(); });
    _isTurn = false;
}

bool TaskProcessor::IsAllDone() const {
    return _underWay == 0 && std::ranges::all_of(_queues, [](const Queue& queue) { return queue.waiting.empty(); });
}

void TaskProcessor::AddTask(ThreadTask* task) {
    {
        std::lock_guard lock(_lock);
        _queues.at(static_cast<size_t>(task->Priority)).waiting.push_back(task);
        // Counted under the lock, before a worker can take the task and count it down.
        _open.fetch_add(1, std::memory_order_relaxed);
    }
    _workerWakes.notify_one();
}

int TaskProcessor::GetTaskCount(Priority priority) const {
    std::lock_guard lock(_lock);
    return static_cast<int>(_queues.at(static_cast<size_t>(priority)).waiting.size());
}

int TaskProcessor::TakeServedCount(Priority priority) {
    std::lock_guard lock(_lock);
    return static_cast<int>(std::exchange(_queues.at(static_cast<size_t>(priority)).served, 0));
}

void TaskProcessor::Work() {
    if (!_inTurn) LowerThreadPriority(WorkerNiceness);
    std::unique_lock lock(_lock);
    while (true) {
        Job job;
        // The condition itself takes the job, so a true result means either a job in hand or the
        // end of the pool.
        _workerWakes.wait(lock, [&] { return !_running || (job = NextJob()).task; });
        if (!job.task) return;
        lock.unlock();
        Run(job);
        lock.lock();
        // Waking another thread takes longer than most tasks.
        if (_running && !_inTurn && !_isCompleting && _executed.empty()) {
            // The worker completes its own job when no other completion is under way or due. After
            // Stop the job goes to _executed instead, where Stop discards it.
            Complete(job, lock);
        } else {
            _executed.push_back(job);
            _dispatcherWakes.notify_one();
        }
    }
}

TaskProcessor::Job TaskProcessor::NextJob() {
    if (_inTurn && (!_isTurn || _underWay > 0)) return {};
    for (auto& queue : _queues) {
        if (!queue.open || queue.waiting.empty()) continue;
        ThreadTask* task = queue.waiting.front();
        queue.waiting.pop_front();
        // Closed until Complete, except for Undefined. With two Low tasks waiting, the second
        // stays put until the first is completed, even if workers are idle; a Caching task can go
        // ahead meanwhile.
        queue.open = &queue == &_queues[static_cast<size_t>(Priority::Undefined)];
        Job job{task, &queue};
        queue.served++;
        _underWay++;
        uint32_t number = ++queue.number;
        // Depends on the run seed, the priority and the number in the queue, not on the worker.
        // Run seed 1 and the first Medium task give (31 + 4) * 1000003 + 1 = 35000106, the second
        // one 35000107; larger values wrap around.
        if (_runSeed) job.seed = (*_runSeed * 31u + static_cast<uint32_t>(task->Priority)) * 1'000'003u + number;
        return job;
    }
    return {};
}

void TaskProcessor::Run(Job& job) {
    ThreadTask& task = *job.task;
    ThreadProcessor::SetCurrentThreadPriority(task.Priority);
    if (task.IsCanceled()) return;
    if (job.seed) {
        RandomManager::SetSeed(static_cast<int32_t>(*job.seed));
        Engine::Random::Seed(*job.seed);
    }
    // Read before Execute, since the owner may complete the task from then on. Complete relies on
    // this copy and doesn't touch such a task.
    job.leftAlone = task.CompleteManually;
    ExecuteGuarded(task, true);
}

void TaskProcessor::Dispatch() {
    std::unique_lock lock(_lock);
    while (true) {
        _dispatcherWakes.wait(lock, [&] { return !_running || (!_executed.empty() && !_isCompleting); });
        if (!_running) return;
        const Job job = _executed.front();
        _executed.pop_front();
        const bool wasOpen = job.queue->open;
        Complete(job, lock);
        // The wake-up from AddTask may have been spent while the queue was closed, so a worker is
        // woken for what waits there. In turn, the single worker is woken as long as anything is
        // left.
        if (_inTurn ? !IsAllDone() : !wasOpen && !job.queue->waiting.empty()) _workerWakes.notify_one();
    }
}

// The lock is free meanwhile.
void TaskProcessor::Complete(const Job& job, std::unique_lock<std::mutex>& lock) {
    _isCompleting = true;
    lock.unlock();
    ThreadProcessor::SetCurrentThreadPriority(Priority::MainThread);  // whichever thread it is
    if (job.leftAlone) {
        _open.fetch_sub(1, std::memory_order_release);
    } else if (job.task->CompletesOnMainThread()) {
        _toMainThread(job.task);  // the queue doesn't wait for frames
    } else {
        Finish(job.task);
    }
    lock.lock();
    _isCompleting = false;
    // Opened as soon as a main-thread task is handed over, so the next one of this priority may
    // execute before that completion has run.
    job.queue->open = true;
    _underWay--;
    if (!_executed.empty()) _dispatcherWakes.notify_one();
    if (IsAllDone()) _allDone.notify_all();
}

void TaskProcessor::Finish(ThreadTask* task) {
    // Read before the callback, after which a manually completed task isn't touched again.
    bool manual = task->CompleteManually;
    LogErrorsOf([&] { task->IsCanceled() ? task->OnCanceled() : task->Complete(); });
    if (!manual) LogErrorsOf([&] { task->Dispose(); });
    // Last: who waits for empty queues may tear down what the completion needed.
    _open.fetch_sub(1, std::memory_order_release);
}

}  // namespace Vantor::Cubora
