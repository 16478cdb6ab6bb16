#pragma once
#include <algorithm>
#include <functional>
#include <memory>
#include <mutex>
#include <vector>

#include "common/pools/IPoolable.h"
#include "frame/tasks/ThreadProcessor.h"

namespace Vantor::Pool {

// Hands out the smallest idle object that is large enough; failing that, the smallest of all, and only when none is
// idle a new one. Any thread.
template <class T>
class ConditionalObjectPool {
public:
    // Makes a new object; large enough or not, it grows with its use. What comes back beyond `mostIdle` is
    // destroyed.
    explicit ConditionalObjectPool(std::function<T*()> create, size_t mostIdle = SIZE_MAX)
        : _create(std::move(create)), _mostIdle(mostIdle) {}
    ~ConditionalObjectPool() { Clear(); }

    // Null once the pool is cleared.
    T* Get(int key) {
        std::unique_ptr<T> object;
        {
            std::lock_guard lock(_lock);
            if (_clearing) return nullptr;
            if (!_idle.empty()) {
                auto found = FirstOfAtLeast(key);
                if (found == _idle.end()) found = _idle.begin();
                object = std::move(*found);
                _idle.erase(found);
            }
        }
        if (!object) {
            object.reset(_create());
            object->OnPoolInitialize();
        }
        object->_idle.store(false, std::memory_order_relaxed);
        object->PoolPriority = Cubora::ThreadProcessor::CurrentThreadPriority();
        object->PoolThread = std::this_thread::get_id();
        object->OnGetFromPool();
        return object.release();
    }

    void Put(T* object) {
        if (!object || object->_idle.exchange(true)) return;
        object->OnPutToPool();
        object->EndTurn();
        std::unique_ptr<T> owned(object);
        std::lock_guard lock(_lock);
        if (!_clearing && _idle.size() < _mostIdle)
            _idle.insert(FirstOfAtLeast(object->GetConditionalValue()), std::move(owned));
    }

    void Clear() {
        std::vector<std::unique_ptr<T>> all;
        std::lock_guard lock(_lock);
        _clearing = true;
        all.swap(_idle);
    }

    void ForEachIdle(const std::function<void(const T&)>& visit) const {
        std::lock_guard lock(_lock);
        for (const std::unique_ptr<T>& idle : _idle) visit(*idle);
    }
    int TotalCount() const {
        std::lock_guard lock(_lock);
        return static_cast<int>(_idle.size());
    }

private:
    auto FirstOfAtLeast(int value) {
        return std::ranges::lower_bound(_idle, value, {}, [](const auto& idle) { return idle->GetConditionalValue(); });
    }

    mutable std::mutex _lock;
    std::vector<std::unique_ptr<T>> _idle;  // smallest first; among equals the latest
    std::function<T*()> _create;
    const size_t _mostIdle;
    bool _clearing = false;
};

}  // namespace Vantor::Pool
