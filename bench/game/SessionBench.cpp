#include <filesystem>

#include "DrawnSession.h"
#include "engine/platform/Folders.h"
#include "world/render/ChunkletGO.h"

using namespace Vantor::Cubora;

namespace {

// A new world, in real time.
class FlightSession : public DrawnSession {
public:
    explicit FlightSession(int renderDistance) : DrawnSession(renderDistance) { CreateWorld(7); }

    // Seconds from the order to load the world until it is built.
    double Enter() {
        const double start = Engine::Clock::Stopwatch();
        Processor.SetMainThreadTasksTimeBudget(10);
        Locator().LoadGame();
        while (!Locator().GameInjected()) Frame();
        while (!World().IsWorldBuilded()) Frame();
        return Engine::Clock::Stopwatch() - start;
    }
    // Straight ahead, a little above the land, by so many blocks a second.
    void Fly(int blocks, float speed = Speed) {
        for (float way = 0; way < float(blocks); way += speed * FrameTime) {
            const Engine::Vector3 place = Player().TrPosition();
            const Vector3i cell(int(place.x), 0, int(place.z));
            const Chunk* chunk = World().GetChunk(cell);
            const float wanted = chunk ? float(chunk->GetMaxHeight() + Altitude) : place.y;
            Place({place.x, Engine::MoveTowards(place.y, wanted, speed * FrameTime), place.z + speed * FrameTime}, 0,
                  10);
            InFlight.Add(Frame());
        }
    }
    FrameLog InFlight;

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
    static constexpr float Speed = 20;
    static constexpr int Altitude = 4;
};

void PlayANewWorld(benchmark::State& state) {
    for (auto _ : state) {
        FlightSession session(int(state.range(0)));
        state.counters["s to the built world"] = session.Enter();
        for (int quarter = 1; quarter <= 4; quarter++) {
            session.Fly(int(state.range(1)) / 4);
            state.counters["MB after " + std::to_string(quarter) + "/4"] = session.ResidentMegabytes();
            double vertices = 0;
            for (const auto& view : Engine::Scenes::FindAll<ChunkletGO>()) vertices += view->VertexCount();
            state.counters["vertices after " + std::to_string(quarter) + "/4"] = vertices;
        }
        session.InFlight.Report(state);
        state.counters["bytes a column"] = session.BytesAColumn();
    }
}
// As fast as one walks, rides and flies.
void TravelOverNewLand(benchmark::State& state) {
    constexpr int Seconds = 60, UsualDistance = 17;
    const auto speed = int(state.range(0));
    for (auto _ : state) {
        FlightSession session(UsualDistance);
        session.Enter();
        session.Fly(Seconds * speed, float(speed));
        session.InFlight.Report(state);
    }
}
BENCHMARK(TravelOverNewLand)->ArgName("speed")->Arg(4)->Arg(12)->Arg(20)->Iterations(1)->Unit(benchmark::kSecond);

// With the render distance that the best devices begin with, and with their greatest.
BENCHMARK(PlayANewWorld)
    ->ArgNames({"distance", "blocks"})
    ->Args({17, 1000})
    ->Args({25, 1000})
    ->Args({17, 8000})
    ->Iterations(1)
    ->Unit(benchmark::kSecond);

}  // namespace
