/*
 * Keeps idle objects for reuse and makes new ones through the pool's actions when none serves. A
 * get takes an object from the idle list, or creates one, and marks it with the current thread and
 * priority; Put resets it, ends the handles made for that turn and then lists or destroys it. The
 * lock guards the lists, the limit and the clearing flag: hooks, creators and destroyers run
 * outside it, so one that calls the pool again doesn't block on it.
 */
#include "common/pools/PoolBase.h"

#include <fmt/format.h>

#include "frame/DebugVantor.h"
#include "frame/tasks/ThreadProcessor.h"
#include "shared/util/Errors.h"
#include "tools/debug/DebugContainer.h"

namespace Vantor::Pool {

// A crowded pool makes room for a while.
constexpr size_t TrimmedAtOnce = 32;

template <class... Values>
static void Diagnose(fmt::format_string<Values...> line, Values&&... values) {
    if (Cubora::DebugContainer::DebugPoolsEnabled)
        Cubora::DebugVantor::Log(fmt::format(line, std::forward<Values>(values)...));
}

// Whether it is a scene object is fixed here. Get() can then tell a plain object, whose component
// is null from the start, from a scene object whose component became null.
PooledRef::PooledRef(IPoolable* object)
    : _object(object), _component(dynamic_cast<Engine::Object*>(object)), _inScene(_component) {}

PoolBase::PoolBase(int startCapacity, int maxCapacity, std::unique_ptr<ObjectPoolActions> actions, bool overflowEnabled)
    : _actions(std::move(actions)), _maxCapacity(maxCapacity), _overflowEnabled(overflowEnabled) {
    if (startCapacity > maxCapacity && !overflowEnabled)
        throw Orbweave::ArgumentError("Start capacity larger than maximum capacity");
    Diagnose("InitCacheContainer(): InitCacheContainer. MaxCapacity={0}", maxCapacity);
    _idle.reserve(static_cast<size_t>(std::max(startCapacity, 0)));
}

PoolBase::~PoolBase() {
    Clear();
}

IPoolable* PoolBase::Create(int length) {
    IPoolable* object = _actions->Creator(length);
    try {
        Engine::Need(object).OnPoolInitialize();
    } catch (...) {
        if (object) Destroy({PooledRef(object)});
        throw;
    }
    return object;
}

IPoolable* PoolBase::HandOut(IPoolable* object) {
    object->_idle.store(false, std::memory_order_relaxed);
    _handedOut++;
    object->PoolPriority = Cubora::ThreadProcessor::CurrentThreadPriority();
    object->PoolThread = std::this_thread::get_id();
    object->OnGetFromPool();
    return object;
}

IPoolable* PoolBase::GetAny() {
    IPoolable* object = nullptr;
    {
        std::lock_guard lock(_lock);
        // Scene objects that ended while idle read null and are dropped on the way to a live one.
        while (!object && !_idle.empty()) {
            object = _idle.back().Get();
            _idle.pop_back();
        }
    }
    return HandOut(object ? object : Create(ObjectPoolActions::DefaultLength));
}

IPoolable* PoolBase::GetFirst(const std::function<bool(const IPoolable&)>& fits, int length) {
    IPoolable* object = nullptr;
    {
        std::lock_guard lock(_lock);
        auto found =
            std::ranges::find_if(_idle, [&](const PooledRef& idle) { return idle.Get() && fits(*idle.Get()); });
        if (found != _idle.end()) {
            object = found->Get();
            _idle.erase(found);
        }
    }
    return HandOut(object ? object : Create(length));
}

void PoolBase::Put(IPoolable* object) {
    // The exchange lets only the first of several returns through, so an object isn't listed or
    // counted down twice.
    if (!object || object->_idle.exchange(true)) return;
    _handedOut--;
    PooledRef returned(object);
    bool broken = false;
    try {
        object->OnPutToPool();
    } catch (...) {
        Cubora::DebugVantor::LogException();
        broken = true;
    }
    // Before the object is listed: once another thread can take it, handles from the old turn must
    // already read null.
    object->EndTurn();
    std::vector<PooledRef> surplus;
    bool clearing;
    {
        std::lock_guard lock(_lock);
        clearing = _clearing;
        const bool full = !_overflowEnabled && std::ssize(_idle) >= _maxCapacity;
        if (!_clearing && !full) return (broken ? _broken : _idle).push_back(std::move(returned));
        // A full pool sheds a batch along with the returned object: with a limit of 100 and 100
        // idle, 32 go and 68 stay, so the next returns find room.
        if (_idle.size() > TrimmedAtOnce) surplus = TakeLatest(TrimmedAtOnce);
    }
    if (clearing) Diagnose("Put() during clearing");
    if (!surplus.empty()) Diagnose("Put(): {0}: Clearing {1} objects", typeid(*object).name(), surplus.size());
    surplus.push_back(std::move(returned));
    Destroy(surplus);
}

// The caller holds the lock and asks for no more than there are.
std::vector<PooledRef> PoolBase::TakeLatest(size_t count) {
    const auto first = _idle.end() - static_cast<ptrdiff_t>(count);
    std::vector<PooledRef> taken(first, _idle.end());
    _idle.erase(first, _idle.end());
    return taken;
}

void PoolBase::Destroy(const std::vector<PooledRef>& objects) {
    for (const PooledRef& held : objects) {
        try {
            if (IPoolable* object = held.Get()) _actions->Destroyer(object);
        } catch (...) {
            Cubora::DebugVantor::LogException();
        }
    }
}

int PoolBase::Count() const {
    std::lock_guard lock(_lock);
    return static_cast<int>(_idle.size());
}

int PoolBase::MaxCapacity() const {
    std::lock_guard lock(_lock);
    return _maxCapacity;
}

void PoolBase::Resize(int newMaxSize) {
    Diagnose("ResizeRequested(): {0}: Resizing", typeid(*this).name());
    std::vector<PooledRef> surplus;
    {
        std::lock_guard lock(_lock);
        _maxCapacity = newMaxSize;
        const size_t room = static_cast<size_t>(std::max(newMaxSize, 0));
        // With 450 idle and a new limit of 300, 150 go. An overflowing pool just notes the limit.
        if (!_overflowEnabled && _idle.size() > room) surplus = TakeLatest(_idle.size() - room);
    }
    Destroy(surplus);
}

void PoolBase::Clear() {
    std::vector<PooledRef> idle, broken;
    {
        std::lock_guard lock(_lock);
        // Set under the lock that Put takes, so a returning object is either in the swapped lists
        // or sees the flag and is destroyed.
        _clearing = true;
        idle.swap(_idle);
        broken.swap(_broken);
    }
    if (!idle.empty()) Diagnose("ClearCacheRequested(): {0}: Clearing {1} objects", typeid(*this).name(), idle.size());
    Destroy(idle);
    Destroy(broken);
}

}  // namespace Vantor::Pool
