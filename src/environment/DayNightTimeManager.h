#pragma once

namespace Vantor::Cubora {

class IServiceLocator;

// The clock of the sky.
class DayNightTimeManager {
public:
    explicit DayNightTimeManager(IServiceLocator* container);
    virtual ~DayNightTimeManager() = default;

    // 0-15: how much of a cell's sky light counts now.
    virtual float SkyLightLevel() const;
};

}  // namespace Vantor::Cubora
