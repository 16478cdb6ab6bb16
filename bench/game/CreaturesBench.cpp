/*
 * Measures the main thread's CPU time on generated land, once for frames with and without two
 * hundred creatures and once for path searches across thirty blocks. Both benchmarks build a
 * session of their own, whose constructor returns when the land is there; the helpers rely on
 * that, as they use chunks without a check. The results go into counters, since the time the
 * library prints also holds the building of the world.
 */
#include <benchmark/benchmark.h>

#include <ctime>

#include "engine/graphics/Camera.h"
#include "engine/graphics/Scenery.h"
#include "entities/EntityData.h"
#include "entities/ai/SpawnManagerBase.h"
#include "entities/ai/paths/LeePathfinder.h"
#include "support/GameSession.h"

namespace Vantor::Cubora {
namespace {

// A player on generated land at night. Frames include finding and sorting what the camera sees, but not the pixels.
class CreaturesSession : public GameSession {
public:
    CreaturesSession() {
        StartProgram(11);
        CreateWorld(7);
        EnterWorld();
        Locator().SpawnManager()->DisableSpawn = true;
        Until([] { return World().IsWorldBuilded() && MissingChunks() == 0; });
        Locator().EngineEvents()->SetTime(13000);
    }
    ~CreaturesSession() override { Close(); }
    void TestBody() override {}

    // The offset's own height has no effect, as y becomes the cell above the top of the column.
    // The mask gives the place within a chunk for negative coordinates too: -1 & 15 is 15.
    static Vector3i Surface(Vector3i offset) {
        Vector3i cell = Player().CurrentPosWorld() + offset;
        cell.y = World().GetChunk(cell)->GetHeight(cell.x & 15, cell.z & 15) + 1;
        return cell;
    }
    // So near that all of them move, wherever the player looks.
    static void Populate(int count) {
        constexpr EntityId Kinds[] = {EntityId::Pig,     EntityId::Cow,    EntityId::Sheep,
                                      EntityId::Chicken, EntityId::Zombie, EntityId::Spider};
        for (int i = 0; i < count; i++) {
            // With 200 creatures the first number runs from -13 to 13 and the second from -14 to
            // 14, in steps of two, so no pair comes twice: i = 199 gives 3 * 2 - 13 = -7 and 14 *
            // 2 - 14 = 14.
            const Vector3i cell = Surface({i % 14 * 2 - 13, i / 14 * 2 - 14});
            Locator().SpawnManager()->SpawnEntity(World().GetChunk(cell),
                                                  {.Id = Kinds[i % std::size(Kinds)], .Pos = cell});
        }
    }
    static int Population() { return Locator().SpawnManager()->Entities().Count(); }
    // Milliseconds of the main thread's CPU time.
    static double MeanFrame() {
        constexpr int Frames = 300;
        double spent = 0;
        for (int frame = 0; frame < Frames; frame++) {
            spent += Milliseconds([] {
                Engine::Step(1 / 30.0f);
                Engine::Scenery::Get().Collect(*Engine::Camera::Main());
            });
            // Settling stays outside the measured work and is in no figure.
            Engine::Settle();
        }
        return spent / Frames;
    }
    static Pathfinding::Route FindPath(Vector3i from, Vector3i to) {
        return Pathfinding::LeePathfinder::FindPath({from, to, 2}, Locator());
    }
    static double Milliseconds(const std::function<void()>& work) {
        timespec start{}, end{};
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &start);
        work();
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &end);
        // The nanoseconds may differ by a negative number, which the seconds make good: from 1 s
        // 999000000 ns to 2 s 1000000 ns is 1000 - 998 = 2 ms.
        return double(end.tv_sec - start.tv_sec) * 1000 + double(end.tv_nsec - start.tv_nsec) / 1e6;
    }
};

void TwoHundredCreatures(benchmark::State& state) {
    for (auto _ : state) {
        CreaturesSession session;
        // These 300 frames only warm the session up; the next 300 are the measure without
        // creatures.
        session.MeanFrame();
        const double bare = session.MeanFrame();
        session.Populate(200);
        state.counters["ms more a frame"] = session.MeanFrame() - bare;
        state.counters["creatures"] = session.Population();
    }
}
BENCHMARK(TwoHundredCreatures)->Iterations(1)->Unit(benchmark::kSecond);

// Through the player's place in all directions, whether there is a way or not.
void PathOfThirtyBlocks(benchmark::State& state) {
    constexpr int Paths = 120;
    for (auto _ : state) {
        CreaturesSession session;
        double sum = 0, worst = 0, found = 0;
        for (int i = 0; i < Paths; i++) {
            // Turns by three degrees a step, so i and i + 60 try the same line in opposite
            // directions. Half the way is 15 blocks, and the ends are the offset and its mirror
            // image.
            const Engine::Vector3 half =
                Engine::Quat::Euler(0, 360.0f * float(i) / Paths, 0) * Engine::Vector3(0, 0, 15);
            const Vector3i offset(half.x, 0.0f, half.z), from = session.Surface(-offset), to = session.Surface(offset);
            const double spent = session.Milliseconds([&] { found += !session.FindPath(from, to).empty(); });
            sum += spent;
            worst = std::max(worst, spent);
        }
        state.counters["ms a path"] = sum / Paths;
        state.counters["ms at worst"] = worst;
        state.counters["share found"] = found / Paths;
    }
}
BENCHMARK(PathOfThirtyBlocks)->Iterations(1)->Unit(benchmark::kSecond);

}  // namespace
}  // namespace Vantor::Cubora
