#pragma once
#include <memory>
#include <mutex>
#include <vector>

#include "frame/tasks/ThreadTask.h"

namespace Vantor::Cubora {

// Idle tasks of one kind. Any thread.
class ThreadTaskPoolBase {
public:
    ThreadTaskPoolBase();
    virtual ~ThreadTaskPoolBase();
    void Put(ThreadTask* task);
    void Clear();
    // Drops the idle tasks of every kind.
    static void ClearAll();

protected:
    virtual std::unique_ptr<ThreadTask> Make() = 0;
    ThreadTask* Take(Priority priority);

private:
    std::mutex _lock;
    std::vector<std::unique_ptr<ThreadTask>> _idle;
};

template <class T>
class ThreadTaskPool : public ThreadTaskPoolBase {
public:
    // An idle task, or a new one.
    static T* Get(Priority priority) { return static_cast<T*>(Instance().Take(priority)); }

private:
    static ThreadTaskPool& Instance() {
        static ThreadTaskPool pool;
        return pool;
    }
    std::unique_ptr<ThreadTask> Make() override { return std::make_unique<T>(); }
};

}  // namespace Vantor::Cubora
