#include <benchmark/benchmark.h>
#include <unistd.h>

#include <filesystem>
#include <thread>

#include "engine/core/Engine.h"
#include "engine/core/Scenes.h"
#include "support/Screen.h"

namespace {

// Frames in real time, as the program's own loop runs them, until the thing is on the screen.
void RunUntilShown(const char* path) {
    constexpr double FrameTime = 1 / 30.0;
    for (double last = Engine::Clock::Stopwatch(); !Screen::Shows(path);) {
        const double now = Engine::Clock::Stopwatch();
        Engine::Step(float(now - std::exchange(last, now)));
        std::this_thread::sleep_for(std::chrono::duration<double>(now + FrameTime - Engine::Clock::Stopwatch()));
    }
}

// The very first start, drawn, with the measuring of the device, until the first button has answered a click. The
// game's tables are built once a process, so only a run of this benchmark alone pays for them.
void StartToAMenuThatAnswers(benchmark::State& state) {
    const auto data = std::filesystem::temp_directory_path() / ("ironholm-start-" + std::to_string(getpid()));
    for (auto _ : state) {
        Engine::Start({.mode = Engine::RunMode::Offscreen, .assets = SOURCE_ASSETS, .data = data.string()});
        Engine::Scenes::Load(0);
        RunUntilShown("SingleplayerButton");
        while (Screen::Shows("StartScreen")) Engine::Step(0);
        if (!Screen::Tap("SingleplayerButton") || !Screen::Shows("SurvivalButton")) state.SkipWithError("No answer");
    }
    Engine::Quit();
    while (!Engine::Exited()) Engine::Step(0.05f);
    Engine::Stop();
    std::filesystem::remove_all(data);
}
BENCHMARK(StartToAMenuThatAnswers)->Iterations(1)->UseRealTime()->Unit(benchmark::kMillisecond);

}  // namespace
