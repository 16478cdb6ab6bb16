/*
 * Returns a pooled object directly on the thread that took it, or else through a task that carries
 * the pool and the object to a suitable thread.
 */
#include "common/pools/ThreadSafePut.h"

#include "common/pools/PoolBase.h"
#include "frame/tasks/ThreadProcessor.h"
#include "frame/tasks/ThreadTaskPool.h"

namespace Vantor::Pool {

using Cubora::Priority;
using Cubora::ThreadProcessor;

namespace {

class ThreadSafePutTask : public Cubora::ThreadTask {
public:
    std::shared_ptr<PoolBase> ObjPool;
    // Reads null if a scene object ended before the task ran; Put ignores null.
    PooledRef Obj;

    void Execute() override { ObjPool->Put(Obj.Get()); }

private:
    // A finished task must not keep the pool alive.
    void OnDispose() override {
        ObjPool = nullptr;
        Obj = {};
    }
};

}  // namespace

void ThreadSafePut(std::shared_ptr<PoolBase> pool, IPoolable& object, bool isMain) {
    const bool toMain = isMain && !ThreadProcessor::IsInMainThread();
    if (!toMain && object.PoolThread == std::this_thread::get_id()) return pool->Put(&object);
    auto* task = Cubora::ThreadTaskPool<ThreadSafePutTask>::Get(isMain ? Priority::MainThread : object.PoolPriority);
    task->ObjPool = std::move(pool);
    task->Obj = PooledRef(&object);
    ThreadProcessor::Instance().AddTask(task);
}

}  // namespace Vantor::Pool
