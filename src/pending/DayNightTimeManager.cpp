/*
 * Reports constant full daylight: both sky light levels are 15 and the normalised one is 1, so
 * light taken from here does not vary with time. Changing the always-day setting has no effect on
 * these values.
 */
#include "environment/DayNightTimeManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

DayNightTimeManager::DayNightTimeManager(IServiceLocator*) {
    Pending("DayNightTimeManager::DayNightTimeManager");
}
void DayNightTimeManager::ChangeAlwaysDayTmp(bool) {
    Pending("DayNightTimeManager::ChangeAlwaysDayTmp");
}
float DayNightTimeManager::SkyLightLevel() const {
    Pending("DayNightTimeManager::SkyLightLevel");
    return 15;
}
float DayNightTimeManager::SkyLightLevelNormalized() const {
    Pending("DayNightTimeManager::SkyLightLevelNormalized");
    return 1;
}
float DayNightTimeManager::VisualSkyLightLevel() const {
    Pending("DayNightTimeManager::VisualSkyLightLevel");
    return 15;
}

}  // namespace Vantor::Cubora
