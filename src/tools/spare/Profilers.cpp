/*
 * Holds the shared profiler object, drops single samples from its table, and formats a sample with
 * its share of the time since _startTime.
 */
#include "tools/spare/Profilers.h"

#include <fmt/format.h>

#include "engine/core/Engine.h"

namespace Vantor::Cubora {

CustomProfiler& CustomProfiler::I() {
    static CustomProfiler profiler;
    return profiler;
}

void CustomProfiler::ResetSample(const std::string& name) {
    std::lock_guard lock(_lock);
    _samples.erase(name);
}

std::string CustomProfiler::GetSampleString(const Sample& sample) const {
    // 25,000 ticks since _startTime are 2.5 ms, of which a sample of 1 ms is 40%.
    constexpr double TicksAMillisecond = 10'000;
    const double total = double(Engine::Clock::LocalTicks() - _startTime) / TicksAMillisecond;
    return fmt::format("({0}) = [time={1}ms ({2:.2f}%), count={3}, avg={4}ms, max={5}ms\nTotal Time: {6}ms",
                       sample.Name, sample.Time, sample.Time * 100 / total, sample.Count,
                       PredicateSelectorAvgTime(sample), sample.Max, total);
}

}  // namespace Vantor::Cubora
