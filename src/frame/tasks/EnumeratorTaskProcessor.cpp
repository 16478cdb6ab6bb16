/*
 * Shares one worker thread among long-running routines by giving each a single step at a time.
 * Work asks Next for a task under the lock, steps it with the lock free, and finishes and removes
 * it once Step returns false. AddTask and Stop wake the worker through the same condition
 * variable. Stop joins the worker before it empties the queues, so a step under way still ends
 * normally.
 */
#include "frame/tasks/EnumeratorTaskProcessor.h"

#include <algorithm>
#include <chrono>

#include "frame/tasks/EnumeratorTask.h"
#include "frame/tasks/ThreadProcessor.h"

namespace Vantor::Cubora {

EnumeratorTaskProcessor::~EnumeratorTaskProcessor() {
    Stop();
}

void EnumeratorTaskProcessor::Start() {
    std::lock_guard lock(_lock);
    if (_running) return;
    _running = true;
    _worker = std::thread([this] { Work(); });
}

void EnumeratorTaskProcessor::Stop() {
    {
        std::lock_guard lock(_lock);
        _running = false;
    }
    _wakes.notify_all();
    if (_worker.joinable()) _worker.join();
    std::array<Queue, PriorityLevelsCount> dropped;  // freed after the lock
    std::lock_guard lock(_lock);
    dropped.swap(_queues);
}

void EnumeratorTaskProcessor::AddTask(std::shared_ptr<EnumeratorTask> task) {
    {
        std::lock_guard lock(_lock);
        _queues.at(static_cast<size_t>(task->Priority.load())).tasks.push_back(std::move(task));
    }
    _wakes.notify_all();
}

int EnumeratorTaskProcessor::GetTaskCount(Priority priority) const {
    std::lock_guard lock(_lock);
    return static_cast<int>(_queues.at(static_cast<size_t>(priority)).tasks.size());
}

std::shared_ptr<EnumeratorTask> EnumeratorTaskProcessor::Next() {
    // Canceled tasks go before all others: their Step returns false at once, and Finish needn't
    // wait for a turn.
    for (auto& queue : _queues) {
        for (const auto& task : queue.tasks) {
            if (task->IsCanceled()) return task;
        }
    }
    for (size_t i = 0; i < _queues.size(); i++) {
        auto& [tasks, turn] = _queues[_nextQueue];
        _nextQueue = (_nextQueue + 1) % _queues.size();
        if (tasks.empty()) continue;
        // Priority may have changed since AddTask, but the task stays in its first queue. Serving
        // it this way leaves turn as it was.
        auto urgent = std::find_if(tasks.begin(), tasks.end(), [](auto& t) { return t->Priority == Priority::High; });
        if (urgent != tasks.end()) return *urgent;
        turn = (turn + 1) % tasks.size();
        return tasks[turn];
    }
    return nullptr;
}

void EnumeratorTaskProcessor::Remove(const std::shared_ptr<EnumeratorTask>& task) {
    for (auto& [tasks, turn] : _queues) {
        auto found = std::find(tasks.begin(), tasks.end(), task);
        if (found == tasks.end()) continue;
        // Keeps turn on the routine served last. With a, b, c, d and turn 1, removing b makes turn
        // 0, so the next one is index 1, which is now c.
        if (turn > 0 && static_cast<size_t>(found - tasks.begin()) <= turn) turn--;
        tasks.erase(found);
    }
}

void EnumeratorTaskProcessor::Work() {
    // Most routines poll something: stepping them without a pause would only heat the device.
    constexpr auto Pause = std::chrono::milliseconds(1);
    std::unique_lock lock(_lock);
    while (true) {
        std::shared_ptr<EnumeratorTask> task;
        _wakes.wait(lock, [&] { return !_running || (task = Next()); });
        if (!_running) return;
        lock.unlock();
        ThreadProcessor::SetCurrentThreadPriority(task->Priority);
        bool goesOn = task->Step();
        if (!goesOn) task->Finish();
        lock.lock();
        // Searched by pointer, as AddTask may have changed the queue during the step. Until here
        // GetTaskCount still counts the task.
        if (!goesOn) Remove(task);
        _wakes.wait_for(lock, Pause, [&] { return !_running; });
    }
}

}  // namespace Vantor::Cubora
