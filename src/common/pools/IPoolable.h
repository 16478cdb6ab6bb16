#pragma once
#include <atomic>
#include <thread>

#include "frame/tasks/Priority.h"

namespace Vantor::Pool {

// An object with a short life that is taken from a pool and given back. Pools own it until they are cleared and it is
// back; users hold plain pointers and may meet it again in another role.
class IPoolable {
public:
    virtual ~IPoolable() = default;
    virtual void OnPoolInitialize() {}  // once, when the pool made it
    virtual void OnGetFromPool() {}
    virtual void OnPutToPool() {}

    // The priority class and the thread that took it; it goes back on one of that kind.
    Cubora::Priority PoolPriority = Cubora::Priority::MainThread;
    std::thread::id PoolThread;

private:
    friend class PoolBase;
    template <class T>
    friend class ConditionalObjectPool;
    std::atomic<bool> _idle{false};
};

// The size by which a ConditionalObjectPool selects.
class IConditionalObject : public IPoolable {
public:
    virtual int GetConditionalValue() const = 0;
};

}  // namespace Vantor::Pool
