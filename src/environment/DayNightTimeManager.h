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
    // The same as it is shown: 15 while a day is forced.
    virtual float VisualSkyLightLevel() const;
};

}  // namespace Vantor::Cubora
