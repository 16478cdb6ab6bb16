/*
 * Ends tasks and recycles them. Dispose has the task drop its references, then LetGo returns it to
 * its pool or releases its hold on itself. Take resets an idle task or makes one, and hands it out
 * as a raw pointer until Put or Discard. A registry of the pools lets ClearAll reach them all.
 */
#include "frame/tasks/ThreadTask.h"

#include <algorithm>

#include "frame/tasks/ThreadTaskPool.h"

namespace Vantor::Cubora {

void ThreadTask::Cancel() {
    if (!IsDisposed()) _canceled.store(true, std::memory_order_relaxed);
}

void ThreadTask::Dispose() {
    // The flag stays set while the task lies idle, so a late Cancel or a second Dispose does
    // nothing and the task can't enter its pool twice.
    if (_disposed.exchange(true, std::memory_order_relaxed)) return;
    try {
        OnDispose();
    } catch (...) {
        LetGo();
        throw;
    }
    LetGo();
}

void ThreadTask::LetGo() {
    if (_pool) {
        _pool->Put(this);
    } else {
        // The task may die with this local at the end of the block; no member may be used after
        // it.
        auto self = std::move(_self);
    }
}

void ThreadTask::Discard() {
    if (_pool) {
        delete this;
    } else {
        auto self = std::move(_self);
    }
}

namespace {
struct Registry {
    std::mutex lock;
    std::vector<ThreadTaskPoolBase*> pools;
    static Registry& All() {
        static Registry registry;
        return registry;
    }
};
}  // namespace

ThreadTaskPoolBase::ThreadTaskPoolBase() {
    // This call completes the registry before the pool, so static pools are destroyed before it.
    auto& all = Registry::All();
    std::lock_guard lock(all.lock);
    all.pools.push_back(this);
}

ThreadTaskPoolBase::~ThreadTaskPoolBase() {
    auto& all = Registry::All();
    std::lock_guard lock(all.lock);
    std::erase(all.pools, this);
}

ThreadTask* ThreadTaskPoolBase::Take(Priority priority) {
    std::unique_ptr<ThreadTask> task;
    {
        std::lock_guard lock(_lock);
        if (!_idle.empty()) {
            task = std::move(_idle.back());
            _idle.pop_back();
        }
    }
    if (!task) {
        task = Make();
        task->_pool = this;
    }
    task->Priority = priority;
    task->ErrorHandled = false;
    task->_canceled.store(false, std::memory_order_relaxed);
    task->_disposed.store(false, std::memory_order_relaxed);
    task->OnGetFromPool();
    return task.release();
}

void ThreadTaskPoolBase::Put(ThreadTask* task) {
    std::lock_guard lock(_lock);
    _idle.emplace_back(task);
}

void ThreadTaskPoolBase::Clear() {
    std::vector<std::unique_ptr<ThreadTask>> gone;  // freed after the lock
    std::lock_guard lock(_lock);
    gone.swap(_idle);
}

void ThreadTaskPoolBase::ClearAll() {
    auto& all = Registry::All();
    std::lock_guard lock(all.lock);
    for (auto* pool : all.pools) pool->Clear();
}

}  // namespace Vantor::Cubora
