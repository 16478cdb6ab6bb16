#pragma once
#include <pthread.h>

#include <atomic>
#include <concepts>
#include <mutex>

namespace Vantor::Cubora {

// A re-entrant lock that can be tried for a time. Works with std::lock_guard.
class TimedLock {
public:
    TimedLock();
    ~TimedLock();
    TimedLock(const TimedLock&) = delete;
    TimedLock& operator=(const TimedLock&) = delete;

    void lock();
    bool try_lock() { return TryLockFor(0); }
    // Below 1 ms there is one attempt.
    bool TryLockFor(int milliseconds);
    // By a thread that doesn't hold it: does nothing.
    void unlock();

private:
    bool Entered();

    pthread_mutex_t _mutex;
    std::atomic<pthread_t> _holder{};
    int _depth = 0;
};

// For locks that are entered and left in different places.
inline bool EnterLock(TimedLock& lock) {  // spare
    lock.lock();
    return true;
}
inline bool TryEnterLock(TimedLock& lock, int timeout) {  // spare
    return lock.TryLockFor(timeout);
}
inline void ExitLock(TimedLock& lock) {  // spare
    lock.unlock();
}

void LogLockTimeout(int timeout);

// Runs `action` under the lock, or `onFail` when the lock doesn't come free in time.
template <std::invocable Action, std::invocable OnFail>
bool TryLockAndRun(TimedLock& lock, Action&& action, OnFail&& onFail, int timeout) {
    if (!lock.TryLockFor(timeout)) {
        onFail();
        LogLockTimeout(timeout);
        return false;
    }
    std::lock_guard guard(lock, std::adopt_lock);
    action();
    return true;
}
template <std::invocable Action>
bool TryLockAndRun(TimedLock& lock, Action&& action, int timeout) {
    return TryLockAndRun(
        lock, action, [] {}, timeout);
}

}  // namespace Vantor::Cubora
