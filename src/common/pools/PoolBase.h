#pragma once
#include <atomic>
#include <functional>
#include <memory>
#include <mutex>
#include <vector>

#include "common/pools/IPoolable.h"
#include "engine/core/Object.h"

namespace Vantor::Pool {

// Makes and finally destroys the objects of one pool.
class ObjectPoolActions {
public:
    static constexpr int DefaultLength = -1;

    virtual ~ObjectPoolActions() = default;
    virtual IPoolable* Creator(int length) = 0;
    virtual void Destroyer(IPoolable* object) = 0;
};

// A pooled object that nobody uses. A scene object can end meanwhile, together with its parent: then it reads null.
class PooledRef {
public:
    PooledRef() = default;
    explicit PooledRef(IPoolable* object);
    IPoolable* Get() const { return _inScene && !_component ? nullptr : _object; }

private:
    IPoolable* _object = nullptr;
    Engine::Ref<Engine::Object> _component;
    bool _inScene = false;
};

// Idle objects of one kind. It begins empty. Any thread, unless the objects belong to the main thread.
class PoolBase {
public:
    // `startCapacity` is the room made for idle objects beforehand. With overflow the pool keeps whatever comes back,
    // else at most `maxCapacity` of them.
    PoolBase(int startCapacity, int maxCapacity, std::unique_ptr<ObjectPoolActions> actions, bool overflowEnabled);
    virtual ~PoolBase();
    PoolBase(const PoolBase&) = delete;
    PoolBase& operator=(const PoolBase&) = delete;

    // Never throws; what is idle already stays as it is.
    void Put(IPoolable* object);
    // Idle objects, never those handed out.
    int Count() const;
    int HandedOut() const { return _handedOut; }
    int MaxCapacity() const;  // spare
    void Resize(int newMaxSize);
    // Destroys the idle objects and retires the pool: what comes back later is destroyed too.
    void Clear();

protected:
    // The most recently returned object, or a new one.
    IPoolable* GetAny();
    // The oldest idle object that fits, or a new one of `length`.
    IPoolable* GetFirst(const std::function<bool(const IPoolable&)>& fits, int length);

private:
    IPoolable* Create(int length);
    IPoolable* HandOut(IPoolable* object);
    std::vector<PooledRef> TakeLatest(size_t count);
    void Destroy(const std::vector<PooledRef>& objects);

    mutable std::mutex _lock;
    std::vector<PooledRef> _idle;
    std::vector<PooledRef> _broken;  // couldn't be reset: never handed out again
    std::unique_ptr<ObjectPoolActions> _actions;
    std::atomic<int> _handedOut{0};
    int _maxCapacity;
    const bool _overflowEnabled;
    bool _clearing = false;
};

// Hands out the object that came back last.
template <class T>
class ObjectPool : public PoolBase {
public:
    using PoolBase::PoolBase;
    T* Get() { return static_cast<T*>(GetAny()); }
};

}  // namespace Vantor::Pool
