/*
 * Rates the processor by timing a fixed amount of work, either floating-point calls or insertion
 * sorts. GetCPUPerformanceLevel runs one test and hands its result to the matching rating method,
 * which turns milliseconds into a level. Both tests look at the clock after each cycle and stop
 * once TestTimeout has passed, so a slow device gets an unfinished result instead of a long wait.
 * The rating limits suit the cycle counts passed in GetCPUPerformanceLevel, so the two must be
 * changed together.
 */
#include "frame/CPUAnalyzer.h"

#include <fmt/format.h>

#include <algorithm>
#include <chrono>
#include <cmath>
#include <limits>
#include <random>
#include <vector>

#include "engine/core/Log.h"
#include "engine/platform/Device.h"

namespace Vantor::Cubora {

namespace {

// Runs from its construction. The steady clock keeps a change of the system time from distorting a
// measurement.
class Stopwatch {
public:
    std::chrono::duration<double, std::milli> Elapsed() const { return std::chrono::steady_clock::now() - _start; }
    bool InTime() const { return Elapsed().count() <= CPUAnalyzer::TestTimeout; }

private:
    std::chrono::steady_clock::time_point _start = std::chrono::steady_clock::now();
};

// Work for the floating-point unit; the numbers mean nothing.
float MathCycle(std::mt19937& random) {
    constexpr float ToRadians = 3.14159265f / 180;
    std::uniform_real_distribution<float> draw(0, 8);
    float a = draw(random), p = draw(random), b = draw(random), q = draw(random);
    float x = std::min(std::pow(a, p), std::pow(b, q)) * ToRadians;
    float y = std::min(std::log(a) / std::log(p), std::log(b) / std::log(q)) * ToRadians;
    // cos(x) can be negative, and a negative base with a fractional exponent gives NaN. It may
    // spread into the sum, which does no harm because the value is only stored.
    float c = std::pow(std::cos(x), std::cos(y)) * ToRadians;
    float s = std::pow(std::sin(x), std::sin(y)) * ToRadians;
    float t = std::pow(std::tan(x), std::tan(y)) * ToRadians;
    float d = std::pow(std::pow(std::acos(c), std::acos(s)), std::acos(t));
    float e = std::pow(std::pow(std::asin(c), std::asin(s)), std::asin(t));
    float f = std::pow(std::pow(std::atan(c), std::atan(s)), std::atan(t));
    float sum = 0;
    for (float value : {d, e, f}) {
        float angle = value * ToRadians;
        sum += std::pow(std::pow(std::cos(angle), std::sin(angle)), std::tan(angle));
    }
    return sum;
}

}  // namespace

DevicePerformance CPUAnalyzer::GetCPUPerformanceLevel(CPUTestType type) {
    switch (type) {
        case CPUTestType::MATH: return GetCPUPerformanceBasedOnMathTest(CPUMathTest(52000));
        case CPUTestType::SORTING: return GetCPUPerformanceBasedOnSortingTest(CPUSortingTest(100, 1000));
    }
    // Reached only by a value outside the enum.
    return DevicePerformance::ExtraLow;
}

CPUTestResult CPUAnalyzer::CPUMathTest(int32_t cyclesCount) {
    Stopwatch watch;
    std::mt19937 random(std::random_device{}());
    volatile float result = 0;  // keeps the work from being left out
    bool finished = true;
    for (int32_t i = 0; i < cyclesCount && finished; i++) {
        result = MathCycle(random);
        // Checked after the work, so at least one cycle runs when any are asked for, and the last
        // one may overrun the limit.
        finished = watch.InTime();
    }
    static_cast<void>(result);
    // Reports the cycles asked for, even if the time ran out before all were done.
    return {cyclesCount, watch.Elapsed(), finished};
}

CPUSortingTestResult CPUAnalyzer::CPUSortingTest(int32_t cyclesCount, int32_t arraySize) {
    Stopwatch total;
    CPUSortingTestResult result;
    result.CyclesCount = cyclesCount;
    // A negative size counts as an empty array.
    result.ArraySize = std::max(0, arraySize);
    result.Finished = true;
    // Both extremes start at the far end, so the first cycle replaces them.
    result.Min = std::numeric_limits<double>::max();
    result.Max = std::numeric_limits<double>::lowest();
    double sum = 0;
    int32_t cycles = 0;
    while (cycles < cyclesCount && result.Finished) {
        // Started before the array is made, so each cycle's time includes allocating and filling
        // it.
        Stopwatch cycle;
        std::vector<int32_t> array(result.ArraySize);
        // Descending order is the worst case for an insertion sort: a size of 4 gives 3, 2, 1, 0,
        // and 1000 numbers need 499,500 moves.
        for (size_t i = 0; i < array.size(); i++) array[i] = static_cast<int32_t>(array.size() - 1 - i);
        SortArray(array);
        double time = cycle.Elapsed().count();
        sum += time;
        result.Min = std::min(result.Min, time);
        result.Max = std::max(result.Max, time);
        cycles++;
        result.Finished = total.InTime();
    }
    // Divides by the cycles that ran, which after a timeout can be fewer than CyclesCount.
    result.Avg = sum / cycles;
    result.Time = total.Elapsed();
    return result;
}

DevicePerformance CPUAnalyzer::GetCPUPerformanceBasedOnMathTest(const CPUTestResult& result) {
    Engine::Log::Info(fmt::format("CPUTestResult.Finished = {}", result.Finished ? "True" : "False"));
    Engine::Log::Info(fmt::format("CPUTestResult.CyclesCount = {}", result.CyclesCount));
    Engine::Log::Info(fmt::format("CPUTestResult.Time (ms) = {}", result.Time.count()));
    // An unfinished run is Low here, while the sorting test rates it ExtraLow.
    if (!result.Finished) return DevicePerformance::Low;
    // 259 ms is High, 260 ms is already Medium, and 480 ms is Low.
    if (result.Time.count() < 260) return DevicePerformance::High;
    return result.Time.count() < 480 ? DevicePerformance::Medium : DevicePerformance::Low;
}

DevicePerformance CPUAnalyzer::GetCPUPerformanceBasedOnSortingTest(const CPUTestResult& result) {
    if (!result.Finished) return DevicePerformance::ExtraLow;
    if (result.Time.count() < 400) return DevicePerformance::High;
    return result.Time.count() < 600 ? DevicePerformance::Medium : DevicePerformance::Low;
}

// Grows a sorted front part by one number a turn, moving greater ones right to make room. With 3,
// 1, 2 the first turn gives 1, 3, 2 and the second 1, 2, 3. Testing place > 0 first keeps the
// index from running below zero, and arrays of none or one are left alone.
void CPUAnalyzer::SortArray(std::span<int32_t> array) {
    for (size_t i = 1; i < array.size(); i++) {
        int32_t value = array[i];
        size_t place = i;
        for (; place > 0 && array[place - 1] > value; place--) array[place] = array[place - 1];
        array[place] = value;
    }
}

std::string CPUTestResult::ToString() const {
    const std::string& processor = Engine::Device::Processor();
    // Names the limit, not the time measured, which may be a little longer.
    if (!Finished)
        return fmt::format("Test not finished. Stopped by timeout: {} ms. CPU: {}.", CPUAnalyzer::TestTimeout,
                           processor);
    return fmt::format("Test finished with time: {} ms. CPU: {}. Cycles count: {}.", Time.count(), processor,
                       CyclesCount);
}

// Hides the base method without being virtual, so a call through a CPUTestResult reference gives
// only the shorter text.
std::string CPUSortingTestResult::ToString() const {
    return CPUTestResult::ToString() +
           fmt::format("Array size: {}. Min: {}. Max: {}. Avg: {}.", ArraySize, Min, Max, Avg);
}

}  // namespace Vantor::Cubora
