#pragma once
#include <cstdint>

#include "shared/types/WeatherType.h"

namespace Vantor::Orbweave {

// The weather of a world, and when it changes.
struct WeatherData {
    Orbweave::WeatherType WeatherType = Orbweave::WeatherType::WaitForEvent;
    int64_t TimeWhenStartWeatherEvent = 0;  // game ticks
    int64_t TimeWhenEndWeatherEvent = 0;
    // The player's choice in creative mode; Automatic follows the schedule.
    Orbweave::WeatherType CreativeWeatherType = Orbweave::WeatherType::WaitForEvent;

    friend bool operator==(const WeatherData&, const WeatherData&) = default;
};

}  // namespace Vantor::Orbweave
