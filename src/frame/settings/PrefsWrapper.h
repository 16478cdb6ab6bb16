#pragma once
#include <array>
#include <string>

#include "shared/types/DevicePerformance.h"

namespace Vantor::Cubora {
using namespace Orbweave;

// A number with a value for each performance class. One that was set is kept under the key and the class's name.
class PrefsWrapper {
public:
    PrefsWrapper(std::string key, std::array<int, 3> lowMediumHigh) : _key(std::move(key)), _defaults(lowMediumHigh) {}

    int GetValue(DevicePerformance performance) const;
    void SetValue(DevicePerformance performance, int value) const;
    void Delete() const;

private:
    std::string Key(DevicePerformance performance) const;

    const std::string _key;
    const std::array<int, 3> _defaults;
};

}  // namespace Vantor::Cubora
