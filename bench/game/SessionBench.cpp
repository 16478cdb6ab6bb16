#include <benchmark/benchmark.h>

#include <algorithm>
#include <ctime>
#include <filesystem>
#include <thread>

#include "engine/platform/Folders.h"
#include "engine/platform/Preferences.h"
#include "support/GameSession.h"

using namespace Vantor::Cubora;

namespace {

// A new world on a device of the highest class, in real time, its main thread doing all but drawing the pixels.
class Session : public GameSession {
public:
    explicit Session(int renderDistance) {
        Engine::Preferences::SetInt("PerformanceAfterTests", int(DevicePerformance::High));
        StartProgram(renderDistance);
        if (Locator().GameSettings()->GetPerformance() != DevicePerformance::High)
            throw std::logic_error("A weak device");
        CreateWorld(7);
    }
    ~Session() override { Close(); }
    void TestBody() override {}

    // Seconds from the order to load the world until it is built.
    double Enter() {
        const double start = Engine::Clock::Stopwatch();
        Processor.SetMainThreadTasksTimeBudget(10);
        Locator().LoadGame();
        while (!Locator().GameInjected()) Frame();
        while (!World().IsWorldBuilded()) Frame();
        return Engine::Clock::Stopwatch() - start;
    }
    // Milliseconds of the main thread's CPU time in each frame of a flight, sorted.
    std::vector<double> Fly(float blocks) {
        std::vector<double> frames;
        for (float way = 0; way < blocks; way += Speed * FrameTime) {
            Move(Speed, FrameTime);
            frames.push_back(Frame());
        }
        std::sort(frames.begin(), frames.end());
        return frames;
    }
    // Leaves the world; then all its columns are on the disk.
    double BytesAColumn() {
        LeaveWorld();
        uintmax_t bytes = 0, columns = 0;
        for (const auto& entry : std::filesystem::recursive_directory_iterator(Engine::Folders::Persistent())) {
            if (entry.path().extension() == ".scs") bytes += entry.file_size(), columns++;
        }
        return columns ? double(bytes) / double(columns) : 0;
    }

private:
    static constexpr float Speed = 20, FrameTime = 1 / 60.0f;

    static double MainThreadMilliseconds() {
        timespec time{};
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
        return double(time.tv_sec) * 1000 + double(time.tv_nsec) / 1e6;
    }
    static double Frame() {
        const double before = MainThreadMilliseconds(), next = Engine::Clock::Stopwatch() + FrameTime;
        Engine::Step(FrameTime);
        const double spent = MainThreadMilliseconds() - before;
        std::this_thread::sleep_for(std::chrono::duration<double>(next - Engine::Clock::Stopwatch()));
        return spent;
    }
};

void PlayANewWorld(benchmark::State& state) {
    for (auto _ : state) {
        Session session(int(state.range(0)));
        state.counters["s to the built world"] = session.Enter();
        std::vector<double> frames = session.Fly(500);
        state.counters["ms a frame"] = frames[frames.size() / 2];
        state.counters["ms 99th percentile"] = frames[frames.size() * 99 / 100];
        state.counters["bytes a column"] = session.BytesAColumn();
    }
}
// With the render distance that the best devices begin with, and with their greatest.
BENCHMARK(PlayANewWorld)->ArgName("distance")->Arg(17)->Arg(25)->Iterations(1)->Unit(benchmark::kSecond);

}  // namespace
