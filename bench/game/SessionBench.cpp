#include <benchmark/benchmark.h>
#include <epoxy/gl.h>

#include <algorithm>
#include <ctime>
#include <filesystem>
#include <fstream>
#include <thread>

#include "engine/graphics/Graphics.h"
#include "engine/platform/Folders.h"
#include "engine/platform/Preferences.h"
#include "support/GameSession.h"
#include "world/render/ChunkletGO.h"

using namespace Vantor::Cubora;

namespace {

// The driver takes all buffers, textures and states but draws no triangle, as a graphics card's cost the main thread
// none. With RASTERISE set it does.
Engine::Options WithUploads() {
    if (!std::getenv("RASTERISE")) {
        epoxy_glDrawElements = [](GLenum, GLsizei, GLenum, const void*) {};
        epoxy_glMultiDrawElementsEXT = [](GLenum, const GLsizei*, GLenum, const void* const*, GLsizei) {};
    }
    return {.mode = Engine::RunMode::Offscreen};
}

double ResidentMegabytes() {
    long pages = 0;
    std::ifstream("/proc/self/statm") >> pages >> pages;
    return double(pages * sysconf(_SC_PAGESIZE)) / (1 << 20);
}

// A new world on a device of the highest class, in real time.
class FlightSession : public GameSession {
public:
    explicit FlightSession(int renderDistance) : GameSession(WithUploads()) {
        Engine::Preferences::SetInt("PerformanceAfterTests", int(DevicePerformance::High));
        StartProgram(renderDistance);
        if (Locator().GameSettings()->GetPerformance() != DevicePerformance::High)
            throw std::logic_error("A weak device");
        CreateWorld(7);
    }
    ~FlightSession() override { Close(); }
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
    // Straight ahead, a little above the land.
    void Fly(int blocks) {
        for (float way = 0; way < float(blocks); way += Speed * FrameTime) {
            const Engine::Vector3 place = Player().TrPosition();
            const Vector3i cell(int(place.x), 0, int(place.z));
            const Chunk* chunk = World().GetChunk(cell);
            const float wanted = chunk ? float(chunk->GetMaxHeight() + Altitude) : place.y;
            Place({place.x, Engine::MoveTowards(place.y, wanted, Speed * FrameTime), place.z + Speed * FrameTime}, 0,
                  10);
            Milliseconds.push_back(Frame());
            Calls.push_back(Engine::Graphics::Drawn().calls);
            Triangles.push_back(Engine::Graphics::Drawn().triangles);
        }
    }
    // Of each frame in flight; the time is the main thread's CPU time.
    std::vector<double> Milliseconds, Calls, Triangles;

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
    static constexpr float Speed = 20, FrameTime = 1 / 30.0f;
    static constexpr int Altitude = 4;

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
        FlightSession session(int(state.range(0)));
        state.counters["s to the built world"] = session.Enter();
        for (int quarter = 1; quarter <= 4; quarter++) {
            session.Fly(int(state.range(1)) / 4);
            state.counters["MB after " + std::to_string(quarter) + "/4"] = ResidentMegabytes();
            double vertices = 0;
            for (const auto& view : Engine::Scenes::FindAll<ChunkletGO>()) vertices += view->VertexCount();
            state.counters["vertices after " + std::to_string(quarter) + "/4"] = vertices;
        }
        auto report = [&](const std::string& name, std::vector<double> values) {
            std::ranges::sort(values);
            state.counters[name + " median"] = values[values.size() / 2];
            state.counters[name + " 99th percentile"] = values[values.size() * 99 / 100];
            state.counters[name + " most"] = values.back();
        };
        report("ms", session.Milliseconds);
        report("draw calls", session.Calls);
        report("triangles", session.Triangles);
        state.counters["bytes a column"] = session.BytesAColumn();
    }
}
// With the render distance that the best devices begin with, and with their greatest.
BENCHMARK(PlayANewWorld)
    ->ArgNames({"distance", "blocks"})
    ->Args({17, 1000})
    ->Args({25, 1000})
    ->Args({17, 8000})
    ->Iterations(1)
    ->Unit(benchmark::kSecond);

}  // namespace
