/*
 * Decides whether the player sees rain, snow or neither, and switches the two precipitation
 * controllers to match. Weather events go through OnWeatherEvent to SetWeather, which records the
 * chosen type. After that, every tenth tick checks for liquid around the player and the climate
 * underfoot, and ShowOnly applies the result. _weatherType holds the choice and _falling holds
 * what the climate grants at the moment, so the two can differ.
 */
#include "environment/weather/WeatherViewController.h"

#include "environment/sky/EnvironmentManager.h"
#include "environment/weather/Climate.h"
#include "frame/events/IEngineEvents.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "player/IClientPlayerController.h"
#include "shared/types/PlayerData.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {
// Ticks
constexpr int FollowPeriod = 10;
// Ten checks at FollowPeriod.
constexpr int64_t TicksToArrive = 100;
}  // namespace

// The player is kept as a plain pointer and read on later ticks, so it has to outlive this object.
WeatherViewController::WeatherViewController(const IClientPlayerController* player)
    : _player(player), _lightning(&IServiceLocator::Current()) {
    IServiceLocator& locator = IServiceLocator::Current();
    locator.InjectedGame().Subscribe(this, &WeatherViewController::OnInjectedGame);
    locator.EjectedGame().Subscribe(this, &WeatherViewController::OnEjectedGame);
}

void WeatherViewController::OnInjectedGame() {
    IServiceLocator& locator = IServiceLocator::Current();
    WeatherController& weather = *locator.WeatherController();
    // Start and end share one handler, which sees only the type and can't tell which of the two
    // was raised.
    weather.OnWeatherStart.Add(this, &WeatherViewController::OnWeatherEvent);
    weather.OnWeatherEnd.Add(this, &WeatherViewController::OnWeatherEvent);
    weather.OnLightning.Add(this, &WeatherViewController::OnLightningAppeared);
    locator.EngineEvents()->OnTick().Subscribe(this, &WeatherViewController::OnTick);
    locator.World()->WorldBuilded.Subscribe(this, &WeatherViewController::OnWorldBuilded);
}

void WeatherViewController::OnEjectedGame() {
    DropSubscriptions();
    ShowOnly(WeatherType::WaitForEvent);
    RainController.DropSubscriptions();
    _lightning.Dispose();
}

// --- Which weather

void WeatherViewController::OnWeatherEvent(WeatherType type) {
    // Automatic weather is never held, so it follows the climate even in creative mode.
    _isHeld = type != WeatherType::Automatic && IServiceLocator::Current().WeatherController()->CreativeMode();
    type == WeatherType::Automatic ? ChooseWeather() : SetWeather(_isAway ? WeatherType::WaitForEvent : type);
}

void WeatherViewController::ChooseWeather() {
    const bool isFlat = IServiceLocator::Current().GameData()->WorldData.WorldType == WorldType::Flat;
    // A flat upper world gets rain without asking the climate. Elsewhere WaitForEvent means that
    // nothing falls here, and the weather set before then stays.
    const WeatherType choice = isFlat && IsInUpperWorld() ? WeatherType::Rain : WhatFallsHere();
    if (choice != WeatherType::WaitForEvent) SetWeather(choice);
}

void WeatherViewController::SetWeather(WeatherType type) {
    // Has to come first, because IsRaining below reads it to pick the controller to ask. Setting a
    // type that is already showing hides it: rain set during rain ends with both controllers
    // hidden.
    _weatherType = type;
    _falling = std::nullopt;
    IServiceLocator::Current().WeatherController()->SetShownWeather(type);
    const bool isShownAlready = IsRaining() ? RainController.IsActive() : SnowController.IsActive();
    ShowOnly(isShownAlready ? WeatherType::WaitForEvent : type);
    // Raised last, since IsFalling asks the controllers that ShowOnly has just switched.
    WeatherChanged.Raise(IsFalling());
}

// After loading, and after each change of dimension.
void WeatherViewController::OnWorldBuilded() {
    // Stores the new state and keeps the old one. Staying in the upper world changes nothing;
    // entering, leaving or moving between other dimensions clears the weather, and only a return
    // to the upper world resumes it.
    const bool wasAway = std::exchange(_isAway, !IsInUpperWorld());
    if (!_isAway && !wasAway) return;
    SetWeather(WeatherType::WaitForEvent);
    if (!_isAway) IServiceLocator::Current().WeatherController()->Resume();
}

void WeatherViewController::OnLightningAppeared(LightningType type, Vector3i position, bool force) {
    if (force || (IsRaining() && CanRaining() && IsOvercast())) _lightning.ShowLightning(type, position, 0);
}

// --- Following the player

void WeatherViewController::OnTick(int64_t tick) {
    if (tick % FollowPeriod != 0 || _weatherType == WeatherType::WaitForEvent) return;
    CheckWeatherCollisions();
    if (!_isPlayerInLiquid) UpdatePrecipitationPosition(tick);
}

void WeatherViewController::CheckWeatherCollisions() {
    const EnvironmentManager* environment = _player->EnvironmentManager();
    const bool isInLiquid = environment && (environment->IsInWater() || environment->IsInLava());
    const bool wasInLiquid = std::exchange(_isPlayerInLiquid, isInLiquid);
    // Emptied on surfacing, so that WhatFalls takes the climate found there at once instead of
    // waiting out TicksToArrive.
    if (wasInLiquid) _falling = std::nullopt;
    if (isInLiquid || wasInLiquid) ShowOnly(isInLiquid ? WeatherType::WaitForEvent : _weatherType);
}

void WeatherViewController::UpdatePrecipitationPosition(int64_t tick) {
    if (!_isHeld) return ShowOnly(WhatFalls(tick));
    // Held weather ignores the climate, but isn't brought back once it has been hidden.
    if (IsFalling()) ShowOnly(_weatherType);
}

// Along a border, storm and clear sky would swap with every few steps.
WeatherType WeatherViewController::WhatFalls(int64_t tick) {
    const WeatherType here = WhatFallsHere();
    // Each check that finds the same climate restarts the wait. If the last match was at tick 200,
    // checks from 210 to 290 still return the old type and the one at 300 switches. Stepping back
    // before then starts the count anew.
    if (!_falling || *_falling == here || tick - _lastTickAtHome >= TicksToArrive) {
        _falling = here;
        _lastTickAtHome = tick;
    }
    return *_falling;
}

void WeatherViewController::ShowOnly(WeatherType type) {
    type == WeatherType::Rain ? RainController.Show() : RainController.Hide();
    type == WeatherType::Snow ? SnowController.Show() : SnowController.Hide();
}

WeatherType WeatherViewController::WhatFallsHere() const {
    if (!IsInUpperWorld()) return WeatherType::WaitForEvent;
    const Chunk* chunk = IServiceLocator::Current().World()->GetChunk(_player->CurrentPosWorld());
    return Climate::WhatFalls(IsStable(chunk) ? chunk : nullptr);
}

bool WeatherViewController::IsInUpperWorld() const {
    // Without player data the answer is no, which OnWorldBuilded treats as being away.
    const PlayerData* data = _player->PlayerData();
    return data && data->DimensionType == DimensionType::Upper;
}

}  // namespace Vantor::Cubora
