#pragma once
#include <string>

#include "shared/types/DevicePerformance.h"

namespace Vantor::Cubora {
using namespace Orbweave;

// How strong the device is: measured at each start, until the player has chosen a class in the settings.
class DeviceAnalyzer {
public:
    // Measures on first use, for up to a second.
    static DeviceAnalyzer& Instance();

    DevicePerformance TotalPerformance() const { return _totalPerformance; }
    int SystemMemorySize() const { return _systemMemorySize; }  // MB
    bool IsPerformanceAnalyzed() const { return true; }
    // Measures again and keeps the result; the log gets the message with the class behind it.
    void CalculatePerformance(const std::string& message);

    static DevicePerformance RateGraphics(int megabytes);
    static DevicePerformance RateMemory(int megabytes);
    static DevicePerformance RateCores(int count);

private:
    DeviceAnalyzer();

    DevicePerformance _totalPerformance;
    int _systemMemorySize;
};

}  // namespace Vantor::Cubora
