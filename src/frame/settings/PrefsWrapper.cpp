/*
 * Keeps a number for each performance class in the preferences, one entry a class, and falls back
 * to three built-in defaults where none was set.
 */
#include "frame/settings/PrefsWrapper.h"

#include <algorithm>

#include "engine/platform/Preferences.h"
#include "shared/util/EnumNames.h"

namespace Vantor::Cubora {

std::string PrefsWrapper::Key(DevicePerformance performance) const {
    return _key + ":" + ToString(performance);
}

int PrefsWrapper::GetValue(DevicePerformance performance) const {
    // The weakest devices count as Low.
    int index = std::clamp(static_cast<int>(performance), 0, 2);
    // The key has the class's real name, only the default uses the clamped index. A stored -3
    // reads as 0.
    return std::max(0, Engine::Preferences::GetInt(Key(performance), _defaults[index]));
}

void PrefsWrapper::SetValue(DevicePerformance performance, int value) const {
    Engine::Preferences::SetInt(Key(performance), value);
    // Saved at once, without waiting for a later save.
    Engine::Preferences::Save();
}

void PrefsWrapper::Delete() const {
    for (auto performance : ValuesOf<DevicePerformance>()) Engine::Preferences::Delete(Key(performance));
}

}  // namespace Vantor::Cubora
