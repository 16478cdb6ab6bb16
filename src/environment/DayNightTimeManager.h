#pragma once

namespace Vantor::Cubora {

class IServiceLocator;

// The clock of the sky.
class DayNightTimeManager {
public:
    explicit DayNightTimeManager(IServiceLocator* container);
    virtual ~DayNightTimeManager() = default;

    // Daylight for as long as a picture or a map needs it.
    virtual void ChangeAlwaysDayTmp(bool alwaysDay);
    // 0-15: how much of a cell's sky light counts now.
    virtual float SkyLightLevel() const;
    // The same from 0 to 1.
    virtual float SkyLightLevelNormalized() const;
    // The same as it is shown: 15 while a day is forced.
    virtual float VisualSkyLightLevel() const;
};

}  // namespace Vantor::Cubora
