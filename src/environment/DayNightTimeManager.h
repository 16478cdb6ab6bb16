#pragma once

namespace Vantor::Cubora {

// The clock of the sky.
class DayNightTimeManager {
public:
    virtual ~DayNightTimeManager() = default;

    // 0-15: how much of a cell's sky light counts now.
    virtual float SkyLightLevel() const = 0;
    // The same as it is shown: 15 while a day is forced.
    virtual float VisualSkyLightLevel() const { return SkyLightLevel(); }
};

}  // namespace Vantor::Cubora
