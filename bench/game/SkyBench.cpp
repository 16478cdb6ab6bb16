#include <benchmark/benchmark.h>

#include <ctime>

#include "engine/graphics/Scenery.h"
#include "engine/platform/Preferences.h"
#include "environment/WeatherController.h"
#include "environment/sky/EnvironmentManager.h"
#include "environment/weather/Precipitation.h"
#include "environment/weather/Weather.h"
#include "frame/events/IEngineEvents.h"
#include "support/GameSession.h"

namespace Vantor::Cubora {
namespace {

// A night on generated land, when stars and clouds are all there. Frames include finding, sorting and building what
// the camera sees, but not the pixels.
class SkySession : public GameSession {
public:
    SkySession() {
        Engine::Preferences::SetInt("PerformanceAfterTests", int(DevicePerformance::High));
        StartProgram(17);
        CreateWorld(7);
        EnterWorld();
        Until([this] { return World().IsWorldBuilded() && MissingChunks() == 0; });
        const Engine::Vector3 spawn = Player().TrPosition();
        Place({spawn.x, LookoutHeight, spawn.z}, 0);
        if (Locator().WeatherController()->IsWeatherDisabledOnDevice()) throw std::logic_error("A weak device");
        Locator().WeatherController()->DisableWether();
        Locator().EngineEvents()->SetTime(13000);
        MeanFrame(false);  // the last meshes are made
    }
    ~SkySession() override { Close(); }
    void TestBody() override {}

    static void Storm(WeatherType type) { Locator().WeatherController()->SetCreativeWeather(type); }
    static void RemoveSky() {
        Engine::SceneObject& sky = Player().EnvironmentManager()->GetObject();
        for (const auto& part : sky.GetComponentsInChildren<Engine::Component>()) part->DropSubscriptions();
        sky.SetActive(false);
    }

    // Milliseconds of the main thread's CPU time, once the drops have filled the air.
    static double MeanFrame(bool withBolts) {
        constexpr int WarmUp = 300, Measured = 900, BoltPeriod = 90;
        double spent = 0;
        for (int frame = -WarmUp; frame < Measured; frame++) {
            const double before = CpuMilliseconds();
            if (withBolts && frame % BoltPeriod == 0) Storm(WeatherType::Lightning);
            Engine::Step(1 / 30.0f);
            Engine::Scenery::Get().Collect(*Engine::Camera::Main());
            if (frame >= 0) spent += CpuMilliseconds() - before;
            Engine::Settle();
        }
        return spent / Measured;
    }

private:
    static constexpr float LookoutHeight = 80;  // clear of the sea, where no rain is shown

    static double CpuMilliseconds() {
        timespec time{};
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
        return double(time.tv_sec) * 1000 + double(time.tv_nsec) / 1e6;
    }
};

// Each figure is what a frame costs more than the same frame without that.
void SkyAndThunderstorm(benchmark::State& state) {
    for (auto _ : state) {
        SkySession session;
        const double fair = session.MeanFrame(false);
        session.Storm(WeatherType::Rain);
        state.counters["ms thunderstorm"] = session.MeanFrame(true) - fair;
        state.counters["drops"] = double(Weather::OfWorldObjects().Rain->Particle()->Particles().size());
        state.counters["ms a fair frame"] = fair;
        session.Storm(WeatherType::WaitForEvent);
        session.RemoveSky();
        state.counters["ms sky and clouds"] = fair - session.MeanFrame(false);
    }
}
BENCHMARK(SkyAndThunderstorm)->Iterations(1)->Unit(benchmark::kSecond);

}  // namespace
}  // namespace Vantor::Cubora
