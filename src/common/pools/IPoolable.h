#pragma once
#include <atomic>
#include <cstdint>
#include <memory>
#include <thread>

#include "frame/tasks/Priority.h"

namespace Vantor::Pool {

// An object with a short life that is taken from a pool and given back. Pools own it until they are cleared and it is
// back; a plain pointer serves within one call, and what is kept for later is a Pooled<T>.
class IPoolable {
public:
    virtual ~IPoolable() { EndTurn(); }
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
    template <class T>
    friend class Pooled;

    void EndTurn() { _turn->fetch_add(1, std::memory_order_release); }

    std::atomic<bool> _idle{false};
    // Counts the returns to the pool. Handles share it, so that it outlives the object.
    const std::shared_ptr<std::atomic<uint32_t>> _turn = std::make_shared<std::atomic<uint32_t>>(0);
};

// The size by which a ConditionalObjectPool selects.
class IConditionalObject : public IPoolable {
public:
    virtual int GetConditionalValue() const = 0;
};

}  // namespace Vantor::Pool
