/*
 * Builds a recursive mutex with a timed attempt on pthreads. Every successful entry goes through
 * Entered, which notes the holder and the depth that unlock relies on.
 */
#include "common/LockExtensions.h"

#include <ctime>
#include <string>

#include "frame/DebugVantor.h"

namespace Vantor::Cubora {

TimedLock::TimedLock() {
    pthread_mutexattr_t attributes;
    pthread_mutexattr_init(&attributes);
    pthread_mutexattr_settype(&attributes, PTHREAD_MUTEX_RECURSIVE);
    pthread_mutex_init(&_mutex, &attributes);
    pthread_mutexattr_destroy(&attributes);
}

TimedLock::~TimedLock() {
    pthread_mutex_destroy(&_mutex);
}

// Called with the mutex held, which is what guards `_depth`. `_holder` is atomic because unlock
// reads it before knowing who holds the lock.
bool TimedLock::Entered() {
    _holder.store(pthread_self(), std::memory_order_relaxed);
    ++_depth;
    return true;
}

void TimedLock::lock() {
    pthread_mutex_lock(&_mutex);
    Entered();
}

void TimedLock::unlock() {
    if (_holder.load(std::memory_order_relaxed) != pthread_self()) return;
    // Cleared before the release; afterwards it could wipe out the next holder's entry.
    if (--_depth == 0) _holder.store({}, std::memory_order_relaxed);
    pthread_mutex_unlock(&_mutex);
}

bool TimedLock::TryLockFor(int milliseconds) {
    if (pthread_mutex_trylock(&_mutex) == 0) return Entered();
    if (milliseconds < 1) return false;
    timespec end;
    clock_gettime(CLOCK_REALTIME, &end);
    // The wait takes an absolute time: 900,000,000 ns plus 250 ms carries one second and leaves
    // 150,000,000.
    int64_t nanoseconds = end.tv_nsec + milliseconds * int64_t{1'000'000};
    end.tv_sec += nanoseconds / 1'000'000'000;
    end.tv_nsec = nanoseconds % 1'000'000'000;
    return pthread_mutex_timedlock(&_mutex, &end) == 0 && Entered();
}

void LogLockTimeout(int timeout) {
    DebugVantor::LogError("TryLockAndRun failed! Timeout: " + std::to_string(timeout));
}

}  // namespace Vantor::Cubora
