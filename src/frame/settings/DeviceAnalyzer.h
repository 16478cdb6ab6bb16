#pragma once
#include <memory>
#include <string>

#include "shared/types/DevicePerformance.h"

namespace Vantor::Cubora {
using namespace Orbweave;

// How strong the device is: measured at each start, until the player has chosen a class in the settings.
class DeviceAnalyzer {
public:
    // What the platform reports.
    struct Hardware {
        std::string Model;
        int GraphicsMemorySize, SystemMemorySize;  // MB
        int ProcessorCount;
    };

    // Measures on first use, for up to a second.
    static DeviceAnalyzer& Instance();
    static void SetInstance(std::unique_ptr<DeviceAnalyzer> analyzer);  // spare
    explicit DeviceAnalyzer(Hardware hardware);

    DevicePerformance TotalPerformance() const { return _totalPerformance; }
    void SetTotalPerformance(DevicePerformance value) { _totalPerformance = value; }
    bool IsExtraLow() const { return _totalPerformance == DevicePerformance::ExtraLow; }  // spare
    int SystemMemorySize() const { return _systemMemorySize; }                            // MB
    void SetSystemMemorySize(int value) { _systemMemorySize = value; }
    bool IsPerformanceAnalyzed() const { return _isPerformanceAnalyzed; }
    void SetIsPerformanceAnalyzed(bool value) { _isPerformanceAnalyzed = value; }

    // Measures again and keeps the result; the log gets the message with the class behind it.
    void CalculatePerformance(const std::string& message);

    // The lowest of the next three.
    DevicePerformance GetTotalPerformance() const;
    DevicePerformance GetGraphicsPerformance() const;
    DevicePerformance GetMemoryPerformance() const;
    // The lower of the next two.
    DevicePerformance GetCPUPerformance() const;
    DevicePerformance GetCPUPerformanceBasedOnCoresCount() const;
    static DevicePerformance GetCPUPerformanceBasedOnMathTest();
    static DevicePerformance GetCPUPerformanceBasedOnSortingTest();  // spare

private:
    void RecalculatePerformanceForSpecialCases();

    const Hardware _hardware;
    DevicePerformance _totalPerformance = DevicePerformance::Low;
    int _systemMemorySize = 0;
    bool _isPerformanceAnalyzed = false;
};

}  // namespace Vantor::Cubora
