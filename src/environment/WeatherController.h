#pragma once
#include <atomic>
#include <memory>

#include "engine/core/Event.h"
#include "environment/WeatherData.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

struct BlockDataPosition;
class FireExtinguishController;
class IServiceLocator;
class VoxelPtr;

// Where a bolt is to strike.
enum class LightningType : int32_t {
    None = 0,
    Random = 1,        // the highest block of all loaded chunks
    LinkToPlayer = 2,  // in front of the player
    LinkToChunk = 3,   // around a chunk
    LinkToBlock = 4,
    HitEntity = 5,  // a creature in the player's chunk
};

// Decides the weather of the world being played, from the moment it is built; WeatherViewController shows it. Any
// thread asks and reports fires; all else belongs to the main thread.
class WeatherController : public Engine::Subscriber {
public:
    // Without a locator there is never any weather.
    explicit WeatherController(IServiceLocator* container = nullptr);
    ~WeatherController();

    Orbweave::WeatherType WeatherType() const { return _weatherType; }
    Orbweave::WeatherData WeatherData() const;
    bool IsWeatherDisabledOnDevice() const { return _isWeatherDisabledOnDevice; }
    bool CreativeMode() const { return _creativeMode; }

    Engine::Event<Orbweave::WeatherType> OnWeatherStart, OnWeatherEnd;
    // The last value forces the bolt where it doesn't rain.
    Engine::Event<LightningType, Vector3i, bool> OnLightning;

    // --- Commands
    // Holds rain or snow, or gives it back to the schedule when it is on; Lightning is a single strike.
    void SetCreativeWeather(Orbweave::WeatherType type);
    // Ends the weather, and the schedule with it.
    void DisableWether();
    // Only tells the view.
    void EnableWeather(bool enable);
    void ShowLighting(LightningType type, Vector3i position, bool force);
    // For the rest of this world.
    void TurnOffWeather();
    // Where nothing ever falls all weather rests, and the view hides it. Whoever is back from there finds what is on by
    // now.
    void Resume();
    // For the view: what it made of the weather.
    void SetShownWeather(Orbweave::WeatherType type);

    // --- Questions
    bool CanSleep() const { return WeatherType() != Orbweave::WeatherType::Rain; }  // spare
    // Whether the climate there allows it.
    bool CanRain(Vector3i position) const { return Allows(position, Orbweave::WeatherType::Rain); }
    bool CanSnow(Vector3i position) const { return Allows(position, Orbweave::WeatherType::Snow); }  // spare
    bool IsBlockUnderRain(Vector3i position) const;
    // Once the weather is rain, this one doesn't mind the climate.
    bool IsBlockUnderRain(const VoxelPtr& cell) const;

    // --- Fires that rain puts out
    void AddFireToProcess(const BlockDataPosition& position);
    void RemoveFireToProcess(Vector3i position);
    // One that was stored with its chunk.
    void DeserializeFireToProcess(Vector3i position);

private:
    void OnStartWorldBuilded();
    void Init(const Orbweave::WeatherData& stored);
    void ResetWeather();
    void OnTick(int64_t tick);
    void Rest();
    void WaitForWindow();
    void StrikeSomewhere();
    void RecalculateWeatherTime();
    void StartWeather(Orbweave::WeatherType type);
    void EndWeather();
    Orbweave::WeatherData& Record() const;  // the world's
    void WriteRecord();
    bool Allows(Vector3i position, Orbweave::WeatherType type) const;

    std::atomic<IServiceLocator*> _container;  // null after the reset
    std::unique_ptr<FireExtinguishController> _fireExtinguish;
    std::atomic<Orbweave::WeatherType> _weatherType{Orbweave::WeatherType::WaitForEvent};
    Orbweave::WeatherType _creativeWeatherType = Orbweave::WeatherType::WaitForEvent;
    int64_t _windowStart = 0, _windowEnd = 0;  // ticks
    int64_t _currentTick = 0;
    bool _inited = false;
    bool _isWeatherDisabled = false;
    bool _isWeatherDisabledOnDevice = false;
    bool _creativeMode = false;
};

}  // namespace Vantor::Cubora
