#pragma once
#include <atomic>
#include <cstdint>
#include <optional>

#include "engine/core/Event.h"
#include "frame/records/FixedConstants.h"

namespace Vantor::Cubora {

class INetworkPlayer;
class IServiceLocator;

enum class DayNightInterval : int32_t { Day = 0, Night = 1, Dawn = 2, Dusk = 3 };

// The clock of the sky: turns the tick counter into the parts of the day and the sky's light. It starts with the first
// player. Any thread reads; all else belongs to the main thread.
class DayNightTimeManager : public Engine::Subscriber {
public:
    // Ticks of the day
    static constexpr int64_t DawnBegin = 23775, Dawn = 0, DawnEnd = 225, Sunrise = DawnEnd;
    static constexpr int64_t Noon = 6000;
    static constexpr int64_t DuskBegin = 11775, Dusk = 12000, DuskEnd = 12225, Sunset = DuskEnd;
    static constexpr float DaySkyLightLevel = Constants::MaxSkyLight, NightSkyLightLevel = 3;
    static constexpr float MinSkyLightLevel = 0, MaxSkyLightLevel = Constants::MaxSkyLight;

    // Without a locator it stands still.
    explicit DayNightTimeManager(IServiceLocator* container);
    virtual ~DayNightTimeManager() = default;

    // Intervals may reach over the turn of the day, and leave their end out.
    static int64_t IntervalLength(int64_t start, int64_t end);
    static bool IsInInterval(int64_t value, int64_t start, int64_t end);
    static DayNightInterval GetDayNightInterval(int64_t time);

    // The tick of the day as it is shown.
    int64_t Now() const { return _dayTick; }
    DayNightInterval State() const { return _state; }
    // 0-1 through dawn or dusk.
    float StateProgress() const { return _stateProgress; }
    // At dawn both hold, at dusk neither.
    bool IsNight() const { return IsInInterval(Now(), Sunset, Sunrise); }
    bool IsDayTime() const;
    int64_t TimeToSunset() const { return IntervalLength(Now(), Sunset); }  // spare

    // 0-15: how much of a cell's sky light counts now.
    virtual float SkyLightLevel() const { return _skyLightLevel; }
    // The same from 0 to 1.
    virtual float SkyLightLevelNormalized() const { return _skyLightLevel / MaxSkyLightLevel; }
    // The same as it is shown: always 15 in the Nether.
    virtual float VisualSkyLightLevel() const { return _visualSkyLightLevel; }

    // On every tick of dawn and dusk, with the progress.
    Engine::Event<float> DawnInProgress, DuskInProgress;
    // Also again within a day or night, when its look has to be restored.
    Engine::Event<> DayHasStarted, NightHasStarted;
    // With the level that is shown.
    Engine::Event<float> SkyLightLevelChanged;

    // Once a frame while the player falls asleep.
    void FallAsleep();
    void CancelSleep();
    // For the rest of this world.
    void EnableAlwaysDay();
    // Daylight for as long as a picture or a map needs it.
    void ChangeAlwaysDayTmp(bool alwaysDay);

private:
    void OnPlayerRegistered(INetworkPlayer* player);
    void OnEjectedGame();
    void OnTick(int64_t tick);
    void ChangeAlwaysDay(bool alwaysDay);
    void ChangeAlwaysNight(bool alwaysNight);
    void UpdateNightSkyLightLevel(float brightness);
    void OnLightMultiplierChanged();

    void ProcessNow();
    void ShowTwilight(bool isDawn);
    void Start(DayNightInterval interval);
    void SetSkyLightLevel(float value);
    void StoreSkyLightLevel(float value, bool makeDay);
    bool IsCreative() const;
    bool IsPlayerInNether() const;

    IServiceLocator* _container;
    std::atomic<int64_t> _dayTick{0};
    std::atomic<DayNightInterval> _state{DayNightInterval::Day};
    std::atomic<float> _stateProgress{0}, _skyLightLevel{0}, _visualSkyLightLevel{0};
    std::optional<DayNightInterval> _started;  // the day or night that has been announced
    bool _isRunning = false;
    bool _alwaysDayMode = false, _alwaysNightMode = false;
    bool _alwaysDayEnabled = false;  // by the game mode, whatever the settings say
    std::atomic<bool> _alwaysDayEnabledTmp{false};
    bool _makeDay = false;  // full light is shown, whatever the level
};

}  // namespace Vantor::Cubora
