#include "common/pools/PoolBase.h"

#include "frame/DebugVantor.h"
#include "frame/tasks/ThreadProcessor.h"

namespace Vantor::Pool {

PoolBase::PoolBase(int maxCapacity, std::unique_ptr<ObjectPoolActions> actions, bool overflowEnabled)
    : _actions(std::move(actions)), _maxCapacity(maxCapacity), _overflowEnabled(overflowEnabled) {}

PoolBase::~PoolBase() {
    Clear();
}

IPoolable* PoolBase::Create(int length) {
    IPoolable* object = _actions->Creator(length);
    if (!object) throw std::logic_error("A pool's actions made no object of its kind");
    object->OnPoolInitialize();
    return object;
}

IPoolable* PoolBase::HandOut(IPoolable* object) {
    object->_idle.store(false, std::memory_order_relaxed);
    object->PoolPriority = Cubora::ThreadProcessor::CurrentThreadPriority();
    object->PoolThread = std::this_thread::get_id();
    object->OnGetFromPool();
    return object;
}

IPoolable* PoolBase::GetAny() {
    IPoolable* object = nullptr;
    {
        std::lock_guard lock(_lock);
        if (!_idle.empty()) {
            object = _idle.back();
            _idle.pop_back();
        }
    }
    return HandOut(object ? object : Create(-1));
}

void PoolBase::Put(IPoolable* object) {
    if (!object || object->_idle.exchange(true)) return;
    try {
        object->OnPutToPool();
    } catch (...) {
        Cubora::DebugVantor::LogException();
    }
    std::vector<IPoolable*> surplus;
    {
        std::lock_guard lock(_lock);
        bool full = !_overflowEnabled && static_cast<int>(_idle.size()) >= _maxCapacity;
        if (!_clearing && !full) return _idle.push_back(object);
        surplus.push_back(object);
        // A crowded pool makes room for a while.
        if (!_clearing && _idle.size() > TrimmedAtOnce) {
            surplus.insert(surplus.end(), _idle.end() - TrimmedAtOnce, _idle.end());
            _idle.resize(_idle.size() - TrimmedAtOnce);
        }
    }
    Destroy(surplus);
}

void PoolBase::Destroy(const std::vector<IPoolable*>& objects) {
    for (IPoolable* object : objects) {
        try {
            _actions->Destroyer(object);
        } catch (...) {
            Cubora::DebugVantor::LogException();
        }
    }
}

int PoolBase::Count() const {
    std::lock_guard lock(_lock);
    return static_cast<int>(_idle.size());
}

void PoolBase::Resize(int newMaxSize) {
    std::vector<IPoolable*> surplus;
    {
        std::lock_guard lock(_lock);
        _maxCapacity = newMaxSize;
        size_t room = static_cast<size_t>(std::max(newMaxSize, 0));
        if (!_overflowEnabled && _idle.size() > room) {
            surplus.assign(_idle.begin() + static_cast<ptrdiff_t>(room), _idle.end());
            _idle.resize(room);
        }
    }
    Destroy(surplus);
}

void PoolBase::Clear() {
    std::vector<IPoolable*> all;
    {
        std::lock_guard lock(_lock);
        _clearing = true;
        all.swap(_idle);
    }
    Destroy(all);
}

}  // namespace Vantor::Pool
