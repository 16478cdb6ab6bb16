#pragma once

#include <chrono>
#include <cstdint>

namespace Vantor::Orbweave {

// Stored and sent times: units of 100 nanoseconds since the start of the year 1, UTC.
constexpr int64_t TicksPerSecond = 10'000'000;
constexpr int64_t UnixEpochTicks = 621'355'968'000'000'000;

inline int64_t UtcNowTicks() {
    using Ticks = std::chrono::duration<int64_t, std::ratio<1, TicksPerSecond>>;
    auto now = std::chrono::system_clock::now().time_since_epoch();
    return UnixEpochTicks + std::chrono::duration_cast<Ticks>(now).count();
}

}  // namespace Vantor::Orbweave
