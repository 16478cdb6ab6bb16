#pragma once
#include <functional>
#include <memory>
#include <mutex>
#include <vector>

#include "common/pools/IPoolable.h"

namespace Vantor::Pool {

// Makes and finally destroys the objects of one pool.
class ObjectPoolActions {
public:
    virtual ~ObjectPoolActions() = default;
    // -1 asks for the default size.
    virtual IPoolable* Creator(int length) = 0;
    virtual void Destroyer(IPoolable* object) = 0;
};

// Idle objects of one kind. Any thread, unless the objects belong to the main thread.
class PoolBase {
public:
    // With overflow the pool keeps whatever comes back, else at most `maxCapacity` idle objects.
    PoolBase(int maxCapacity, std::unique_ptr<ObjectPoolActions> actions, bool overflowEnabled);
    virtual ~PoolBase();
    PoolBase(const PoolBase&) = delete;
    PoolBase& operator=(const PoolBase&) = delete;

    // Never throws; what is idle already stays as it is.
    void Put(IPoolable* object);
    // Idle objects, never those handed out.
    int Count() const;
    void Resize(int newMaxSize);
    // Destroys the idle objects and retires the pool: what comes back later is destroyed too.
    void Clear();

protected:
    // The most recently returned object, or a new one.
    IPoolable* GetAny();
    // The oldest idle object that fits, or a new one of `length`.
    template <class Fits>
    IPoolable* GetFirst(Fits fits, int length) {
        IPoolable* found = nullptr;
        {
            std::lock_guard lock(_lock);
            for (size_t i = 0; i < _idle.size() && !found; i++) {
                if (!fits(*_idle[i])) continue;
                found = _idle[i];
                _idle.erase(_idle.begin() + static_cast<ptrdiff_t>(i));
            }
        }
        return HandOut(found ? found : Create(length));
    }

private:
    static constexpr size_t TrimmedAtOnce = 32;
    IPoolable* Create(int length);
    IPoolable* HandOut(IPoolable* object);
    void Destroy(const std::vector<IPoolable*>& objects);

    mutable std::mutex _lock;
    std::vector<IPoolable*> _idle;
    std::unique_ptr<ObjectPoolActions> _actions;
    int _maxCapacity;
    const bool _overflowEnabled;
    bool _clearing = false;
};

template <class T>
class ObjectPool : public PoolBase {
public:
    using PoolBase::PoolBase;
    T* Get() { return static_cast<T*>(GetAny()); }
};

}  // namespace Vantor::Pool
