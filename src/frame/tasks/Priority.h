#pragma once
#include <cstdint>

namespace Vantor::Cubora {

// Where a task runs, and how soon: a lower value is served first.
enum class Priority : int32_t {
    MainThread = 0,
    MainThreadLow = 1,  // only while no MainThread task waits
    // The rest runs on workers. Each of them hands out one task at a time, in order; Undefined doesn't.
    ExtraHigh = 2,
    High = 3,
    Medium = 4,
    Spawn = 5,
    Low = 6,
    Caching = 7,
    Undefined = 8,
};
constexpr int PriorityLevelsCount = 9;

constexpr bool IsMainThreadPriority(Priority priority) {
    return priority <= Priority::MainThreadLow;
}

}  // namespace Vantor::Cubora
