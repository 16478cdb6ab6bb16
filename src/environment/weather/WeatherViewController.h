#pragma once
#include <optional>

#include "environment/weather/LightningController.h"
#include "environment/weather/PrecipitationControllers.h"
#include "shared/types/WeatherType.h"

namespace Vantor::Cubora {

class IClientPlayerController;

// The weather as the local player sees it: rain or snow by the climate underfoot, and the bolts. Main thread.
class WeatherViewController : public Engine::Subscriber {
public:
    explicit WeatherViewController(const IClientPlayerController* player);

    Cubora::RainController RainController;
    Cubora::SnowController SnowController;

    Engine::Event<int>& OnStartRain = RainController.OnStartRain;
    Engine::Event<int>& OnFinishRain = RainController.OnFinishRain;
    // Whether the weather that was just set shows rain or snow.
    Engine::Event<bool> WeatherChanged;

    // Of the player's column.
    bool CanRaining() const { return WhatFallsHere() == WeatherType::Rain; }
    bool CanSnowing() const { return WhatFallsHere() == WeatherType::Snow; }  // spare
    // The weather that was chosen, whatever falls where the player has walked since.
    bool IsRaining() const { return _weatherType == WeatherType::Rain; }
    bool IsSnowing() const { return _weatherType == WeatherType::Snow; }
    // Something falls, even if the player is under water and doesn't see it.
    bool IsOvercast() const { return IsFalling() || (_isPlayerInLiquid && (IsRaining() || IsSnowing())); }

private:
    void OnInjectedGame();
    void OnEjectedGame();
    void OnWorldBuilded();
    void OnTick(int64_t tick);
    void OnWeatherEvent(WeatherType type);
    void OnLightningAppeared(LightningType type, Vector3i position, bool force);

    void ChooseWeather();
    void SetWeather(WeatherType type);
    void CheckWeatherCollisions();
    void UpdatePrecipitationPosition(int64_t tick);
    WeatherType WhatFalls(int64_t tick);
    // Rain or snow alone; any other type hides both.
    void ShowOnly(WeatherType type);
    WeatherType WhatFallsHere() const;
    bool IsInUpperWorld() const;
    bool IsFalling() const { return RainController.IsActive() || SnowController.IsActive(); }

    const IClientPlayerController* _player;
    LightningController _lightning;
    WeatherType _weatherType = WeatherType::WaitForEvent;
    bool _isAway = false;  // in the Nether, where nothing falls
    // Follows the climate once the player has stayed in it; empty where that must not take time.
    std::optional<WeatherType> _falling;
    int64_t _lastTickAtHome = 0;
    bool _isHeld = false;  // by a creative player, whatever the climate
    bool _isPlayerInLiquid = false;
};

}  // namespace Vantor::Cubora
