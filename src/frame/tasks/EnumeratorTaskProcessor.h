#pragma once
#include <array>
#include <condition_variable>
#include <memory>
#include <mutex>
#include <thread>
#include <vector>

#include "frame/tasks/Priority.h"

namespace Vantor::Cubora {

class EnumeratorTask;

// Steps routines on one worker: the queues take turns, and so do the routines of each. They may last for minutes, so
// nobody waits for them, and they hold nothing of a scope that may end before them.
class EnumeratorTaskProcessor {
public:
    ~EnumeratorTaskProcessor();
    void Start();
    // Returns once the worker has ended; the routines left are dropped.
    void Stop();
    void AddTask(std::shared_ptr<EnumeratorTask> task);
    int GetTaskCount(Priority priority) const;

private:
    struct Queue {
        std::vector<std::shared_ptr<EnumeratorTask>> tasks;
        size_t turn = 0;
    };
    void Work();
    std::shared_ptr<EnumeratorTask> Next();
    void Remove(const std::shared_ptr<EnumeratorTask>& task);

    mutable std::mutex _lock;
    std::condition_variable _wakes;
    std::array<Queue, PriorityLevelsCount> _queues;
    size_t _nextQueue = 0;
    bool _running = false;
    std::thread _worker;
};

}  // namespace Vantor::Cubora
