/*
 * Gives the environment tests their fixture: short names for the clock, weather, sounds and
 * surroundings of the running game, and helpers to set the time, fill blocks and list what is
 * sounding. The accessors ask the locator or the player on each call, so they follow a change of
 * world.
 */
#pragma once
#include <gmock/gmock.h>

#include "common/Vector3Extension.h"
#include "engine/audio/AudioSource.h"
#include "engine/graphics/Graphics.h"
#include "engine/platform/Preferences.h"
#include "environment/DayNightTimeManager.h"
#include "environment/WeatherController.h"
#include "environment/sky/EnvironmentManager.h"
#include "environment/sound/SoundManager.h"
#include "frame/events/IEngineEvents.h"
#include "player/ClientPlayerController.h"
#include "support/PlayTest.h"
#include "world/render/WorldObjects.h"

namespace Vantor::Cubora {

// A world on a device that is good enough for weather.
class EnvironmentTest : public PlayTest {
protected:
    explicit EnvironmentTest(Engine::Options options = {}, GameType type = GameType::Creative)
        : PlayTest(type, std::move(options)) {
        // Written in the constructor body, which runs before SetUp.
        Engine::Preferences::SetInt("PerformanceAfterTests", int(DevicePerformance::High));
    }

    static DayNightTimeManager& Clock() { return *Locator().DayNightTime(); }
    static WeatherController& Forecast() { return *Locator().WeatherController(); }
    // An unchecked cast: the tests need members of the concrete class, so the registered manager
    // must be a SoundManager.
    static SoundManager& Sounds() { return static_cast<SoundManager&>(*Locator().SoundsManager()); }
    static EnvironmentManager& Environment() { return *Player().EnvironmentManager(); }

    // The tick with this number is the last that has passed.
    static void GoToTick(int64_t tick) {
        // Setting the time one short lets the wanted tick really pass, with its handlers. This
        // also works backwards.
        Locator().EngineEvents()->SetTime(tick - 1);
        while (Locator().EngineEvents()->Time() < tick) Ticks(1);
    }
    static void Fill(Vector3i from, Vector3i to, ItemId kind) {
        // Both corners are included, so equal corners fill one block; a corner pair in the wrong
        // order fills nothing.
        for (int x = from.x; x <= to.x; x++)
            for (int y = from.y; y <= to.y; y++)
                for (int z = from.z; z <= to.z; z++) Put({x, y, z}, BlockData(kind, 0));
    }
    // The sources that sound now, of clips whose name has this in it.
    static std::vector<Engine::Ref<Engine::AudioSource>> Playing(const std::string& part = "") {
        auto sources = Locator().WorldObjects()->AudioSourceContainer->GetComponentsInChildren<Engine::AudioSource>();
        // The clip is looked at only for sources that play. An empty part matches every name.
        std::erase_if(sources, [&](const auto& source) {
            return !source->IsPlaying() || source->Clip()->name.find(part) == std::string::npos;
        });
        return sources;
    }
};

}  // namespace Vantor::Cubora
