#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include <functional>

#include "common/LockExtensions.h"

namespace Vantor::Cubora {

// What to do under a lock, and what when it doesn't come free. Made once by whoever locks in every frame.
template <class... Args>
class IActions {
public:
    virtual ~IActions() = default;
    virtual void OnSuccess(Args... args) = 0;
    virtual void OnFail(Args... args) = 0;
};

// A missing handler does nothing.
template <class... Args>
class SimpleActions : public IActions<Args...> {
public:
    using Handler = std::function<void(Args...)>;

    explicit SimpleActions(Handler onSuccess, Handler onFail = nullptr)
        : _onSuccess(std::move(onSuccess)), _onFail(std::move(onFail)) {}

    void OnSuccess(Args... args) override {
        if (_onSuccess) _onSuccess(args...);
    }
    void OnFail(Args... args) override {
        if (_onFail) _onFail(args...);
    }

private:
    Handler _onSuccess, _onFail;
};

inline bool TryLockAndRun(TimedLock& lock, IActions<>& actions, int timeout) {
    return TryLockAndRun(
        lock, [&] { actions.OnSuccess(); }, [&] { actions.OnFail(); }, timeout);
}

template <class T>
bool TryLockAndRun(TimedLock& lock, IActions<T>& actions, std::type_identity_t<T> arg, int timeout) {
    return TryLockAndRun(
        lock, [&] { actions.OnSuccess(arg); }, [&] { actions.OnFail(arg); }, timeout);
}

}  // namespace Vantor::Cubora
