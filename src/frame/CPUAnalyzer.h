#pragma once
#include <chrono>
#include <cstdint>
#include <span>
#include <string>

#include "shared/types/DevicePerformance.h"

namespace Vantor::Cubora {
using namespace Orbweave;

enum class CPUTestType { MATH = 0, SORTING = 1 };

struct CPUTestResult {
    int32_t CyclesCount = 0;
    std::chrono::duration<double, std::milli> Time{};
    bool Finished = false;  // within the time limit

    std::string ToString() const;
};

struct CPUSortingTestResult : CPUTestResult {
    double Min = 0, Max = 0, Avg = 0;  // milliseconds a cycle
    int32_t ArraySize = 0;

    std::string ToString() const;
};

// Measures the processor for up to a second on the calling thread.
class CPUAnalyzer {
public:
    static constexpr int64_t TestTimeout = 1000;  // ms

    static DevicePerformance GetCPUPerformanceLevel(CPUTestType type);
    static CPUTestResult CPUMathTest(int32_t cyclesCount);
    static CPUSortingTestResult CPUSortingTest(int32_t cyclesCount, int32_t arraySize);
    static DevicePerformance GetCPUPerformanceBasedOnMathTest(const CPUTestResult& result);
    static DevicePerformance GetCPUPerformanceBasedOnSortingTest(const CPUTestResult& result);
    // By insertion.
    static void SortArray(std::span<int32_t> array);
};

}  // namespace Vantor::Cubora
