#pragma once

#include "redstone/components/PowerSources.h"
#include "shared/types/WeatherType.h"

namespace Vantor::Cubora {

// Gives power by the light of the sky, the time of day and the weather, or inverted by their lack.
class RedstoneDayLightSensor : public TriggerComponent {
public:
    explicit RedstoneDayLightSensor(const RedstoneSettings& settings);

    // Its power under the open sky, at a tick of the day.
    static uint8_t PowerAt(int dayTime, WeatherType weather, bool isInverted);

    bool PowersStrongly(Vector3i) const override { return true; }
    void Activate(RedstoneActivationData data, int64_t) override { Emit(data.Data); }
    void UpdatePowered(int64_t tick) override;

private:
    uint8_t OpenSkyPower() const;

    uint8_t _power;  // the last one that it worked out
};

}  // namespace Vantor::Cubora
