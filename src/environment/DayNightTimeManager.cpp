/*
 * Turns the tick counter into a tick of the day, its part of the day and a sky light level, and
 * announces changes through events. It idles until the first player registers; from then on OnTick
 * picks the shown tick, stores the state, and passes twilight to ShowTwilight and a new day or
 * night to Start. Both set the light through SetSkyLightLevel. _started remembers what was
 * announced, so clearing it makes the next pass announce and light the day or night again.
 */
#include "environment/DayNightTimeManager.h"

#include "engine/core/Engine.h"
#include "frame/events/EventManager.h"
#include "frame/events/IEngineEvents.h"
#include "frame/records/Constants.h"
#include "frame/records/GameData.h"
#include "frame/records/ShaderProperties.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "player/IClientPlayerController.h"
#include "shared/types/PlayerData.h"

namespace Vantor::Cubora {

namespace {

constexpr float TwilightTicks = DayNightTimeManager::DuskEnd - DayNightTimeManager::DuskBegin;

int64_t TickOfDay(int64_t time) {
    // A remainder keeps the sign of its dividend, so the second step lifts negative times: -1
    // becomes the last tick of the day.
    return (time % Constants::DAY_DURATION + Constants::DAY_DURATION) % Constants::DAY_DURATION;
}

}  // namespace

DayNightTimeManager::DayNightTimeManager(IServiceLocator* container) : _container(container) {
    if (!container) return;
    container->EventManager()->PlayerRegistered.Add(this, &DayNightTimeManager::OnPlayerRegistered);
    container->EjectedGame().Subscribe(this, &DayNightTimeManager::OnEjectedGame);
}

int64_t DayNightTimeManager::IntervalLength(int64_t start, int64_t end) {
    // With a day of 24000 ticks, 23775 to 100 gives 100 - 23775 + 24000 = 325.
    return end - start + (end < start ? Constants::DAY_DURATION : 0);
}

bool DayNightTimeManager::IsInInterval(int64_t value, int64_t start, int64_t end) {
    // An interval over the turn of the day holds values on either side of it, hence the "or".
    // Equal bounds make an empty interval.
    return end >= start ? value >= start && value < end : value >= start || value < end;
}

DayNightInterval DayNightTimeManager::GetDayNightInterval(int64_t time) {
    const int64_t tick = TickOfDay(time);
    // Dawn lies at both ends of the day, so it goes first; after it plain comparisons suffice: 225
    // is Day, 11775 Dusk, 12225 Night.
    if (IsInInterval(tick, DawnBegin, DawnEnd)) return DayNightInterval::Dawn;
    if (tick < DuskBegin) return DayNightInterval::Day;
    return tick < DuskEnd ? DayNightInterval::Dusk : DayNightInterval::Night;
}

bool DayNightTimeManager::IsDayTime() const {
    return !_alwaysDayEnabledTmp && (State() == DayNightInterval::Day || State() == DayNightInterval::Dawn);
}

void DayNightTimeManager::OnPlayerRegistered(INetworkPlayer*) {
    // Later players must not subscribe the handlers a second time.
    if (std::exchange(_isRunning, true)) return;
    _started.reset();
    _container->EngineEvents()->OnTick().Subscribe(this, &DayNightTimeManager::OnTick);
    _container->EventManager()->LightMultiplierChanged.Add(this, &DayNightTimeManager::OnLightMultiplierChanged);
    IGameSettings& settings = *_container->GameSettings();
    settings.OnAlwaysDayChange.Add(this, &DayNightTimeManager::ChangeAlwaysDay);
    settings.OnAlwaysNightChange.Add(this, &DayNightTimeManager::ChangeAlwaysNight);
    settings.OnBrightnessChange.Add(this, &DayNightTimeManager::UpdateNightSkyLightLevel);
    _alwaysDayMode = _alwaysDayEnabled || (_container->GameData()->WorldData.AlwaysDay && IsCreative());
}

void DayNightTimeManager::OnEjectedGame() {
    DropSubscriptions();
    _container = nullptr;
}

// --- The course of the day

void DayNightTimeManager::OnTick(int64_t tick) {
    const bool isAlwaysDay = _alwaysDayMode || _alwaysDayEnabledTmp;
    // Now() still holds the previous pass's tick here, so under constant day the flag drops once
    // noon has been stored. Each flip clears _started, which makes Start store the light with the
    // new flag.
    const bool makeDay = (isAlwaysDay && Now() != Noon) || IsPlayerInNether();
    _dayTick = isAlwaysDay ? Noon : _alwaysNightMode ? Sunset : TickOfDay(tick);
    if (std::exchange(_makeDay, makeDay) != makeDay) _started.reset();

    const DayNightInterval state = GetDayNightInterval(Now());
    // Stored before the light is worked out, because SetSkyLightLevel reads State().
    _state = state;
    if (state == DayNightInterval::Dawn || state == DayNightInterval::Dusk) {
        ShowTwilight(state == DayNightInterval::Dawn);
    } else if (_started != state) {
        Start(state);
    }
}

void DayNightTimeManager::ProcessNow() {
    if (_container) OnTick(_container->EngineEvents()->Time());
}

void DayNightTimeManager::ShowTwilight(bool isDawn) {
    // Dawn at tick 0 is 225 of 450 ticks in, so progress is 0.5 and the level, between 3 and 15,
    // is 9.
    const float progress = static_cast<float>(IntervalLength(isDawn ? DawnBegin : DuskBegin, Now())) / TwilightTicks;
    _stateProgress = progress;
    // When the time is set back from here, the day or night before needs its light again.
    _started.reset();
    (isDawn ? DawnInProgress : DuskInProgress).Raise(progress);
    const float change = (DaySkyLightLevel - NightSkyLightLevel) * progress;
    SetSkyLightLevel(isDawn ? NightSkyLightLevel + change : DaySkyLightLevel - change);
}

void DayNightTimeManager::Start(DayNightInterval interval) {
    const bool isDay = interval == DayNightInterval::Day;
    SetSkyLightLevel(isDay ? DaySkyLightLevel : NightSkyLightLevel);
    (isDay ? DayHasStarted : NightHasStarted).Raise();
    _started = interval;
}

void DayNightTimeManager::SetSkyLightLevel(float value) {
    // Brightness counts only as far as it is night. At 0.5, night's 3 becomes 4.5; a quarter into
    // dusk, 12 becomes 12 + 0.5 * 12 * 0.25 = 13.5.
    float nightShare = State() == DayNightInterval::Night ? 1 : 0;
    if (State() == DayNightInterval::Dusk) nightShare = StateProgress();
    if (State() == DayNightInterval::Dawn) nightShare = 1 - StateProgress();
    StoreSkyLightLevel(value + _container->GameSettings()->Brightness() * value * nightShare, _makeDay);
}

void DayNightTimeManager::StoreSkyLightLevel(float value, bool makeDay) {
    const float level = Engine::Clamp(value, MinSkyLightLevel, MaxSkyLightLevel);
    const float shown = makeDay ? MaxSkyLightLevel : level;
    // The real level is kept even when full light is shown, so only the visual value, the shader
    // and the event see the override.
    _skyLightLevel = level;
    _visualSkyLightLevel = shown;
    Engine::Shader::SetGlobalFloat(Constants::GlobalSkyLightPropId, shown / MaxSkyLightLevel);
    SkyLightLevelChanged.Raise(shown);
}

// --- Settings and commands

void DayNightTimeManager::ChangeAlwaysDay(bool alwaysDay) {
    _alwaysDayMode = _alwaysDayEnabled || (alwaysDay && IsCreative());
    ProcessNow();
}

void DayNightTimeManager::ChangeAlwaysNight(bool alwaysNight) {
    // Takes effect at the next tick, and constant day takes precedence over it in OnTick.
    _alwaysNightMode = alwaysNight && IsCreative();
}

void DayNightTimeManager::ChangeAlwaysDayTmp(bool alwaysDay) {
    _alwaysDayEnabledTmp = alwaysDay;
    ProcessNow();
}

void DayNightTimeManager::EnableAlwaysDay() {
    _alwaysDayEnabled = _alwaysDayMode = true;
}

void DayNightTimeManager::UpdateNightSkyLightLevel(float) {
    if (State() == DayNightInterval::Night) SetSkyLightLevel(NightSkyLightLevel);
}

void DayNightTimeManager::OnLightMultiplierChanged() {
    if (State() == DayNightInterval::Night) NightHasStarted.Raise();
    if (State() == DayNightInterval::Day) DayHasStarted.Raise();
}

void DayNightTimeManager::FallAsleep() {
    // Darkens from the last level, down to 0 at the clamp. In a steady night OnTick doesn't set
    // the light again, so the dimming adds up until CancelSleep clears _started.
    StoreSkyLightLevel(_skyLightLevel - Engine::Clock::Delta(), false);
}

void DayNightTimeManager::CancelSleep() {
    _started.reset();
    ProcessNow();
}

bool DayNightTimeManager::IsCreative() const {
    return _container->GameData()->WorldData.GameType == GameType::Creative;
}

bool DayNightTimeManager::IsPlayerInNether() const {
    const IPlayerController* player = _container->LocalPlayer();
    return player && player->PlayerData() && player->PlayerData()->DimensionType == DimensionType::Nether;
}

}  // namespace Vantor::Cubora
