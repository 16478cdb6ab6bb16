#pragma once
#include <chrono>
#include <cstdint>
#include <mutex>
#include <string>

namespace Vantor::Cubora {

// Counts what a line carries, and tells the log every five seconds. Only while DebugContainer::SocketStatsEnabled is
// on. Any thread.
class TrafficStats {
public:
    using Clock = std::chrono::steady_clock;

    void UpdateStats(size_t received, size_t sent, Clock::time_point now = Clock::now());

private:
    struct Traffic {
        int64_t In = 0, Out = 0;
        std::chrono::duration<float> Time{0};
    };

    static std::string Describe(const Traffic& window, const Traffic& total);

    std::mutex _lock;
    Clock::time_point _windowStart;  // the epoch until it counts
    Traffic _window, _total;
};

}  // namespace Vantor::Cubora
