#pragma once
#include <sys/resource.h>
#include <unistd.h>

namespace Vantor::Cubora {

constexpr int LowestNiceness = 19;

// Lets the calling thread give way to the others, by so many of the system's steps.
inline void LowerThreadPriority(int niceness) {
    auto thread = static_cast<id_t>(gettid());
    setpriority(PRIO_PROCESS, thread, getpriority(PRIO_PROCESS, thread) + niceness);
}

}  // namespace Vantor::Cubora
