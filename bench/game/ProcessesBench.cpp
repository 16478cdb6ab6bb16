/*
 * Measures two loads on the main thread of a generated world: long runs of evolution passes and a
 * chain of TNT explosions. Each benchmark makes a temporary session, whose constructor creates and
 * enters the world, and calls one static method on it that reaches the game through static
 * accessors. The figures to read are the counters, since the benchmark's own time also holds the
 * set-up and the closing.
 */
#include <benchmark/benchmark.h>
#include <ctime>

#include "common/Utils.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Scenery.h"
#include "engine/platform/Preferences.h"
#include "support/GameSession.h"
#include "world/processes/ExplosionManager.h"
#include "world/processes/evolution/EvolutionPass.h"
#include "world/storage/EvolvedBlocks.h"

namespace Vantor::Cubora {

namespace {

// A player on generated land, on a device of the highest class.
class ProcessesSession : public GameSession {
public:
    ProcessesSession() {
        Engine::Preferences::SetInt("PerformanceAfterTests", int(DevicePerformance::High));
        StartProgram(17);
        CreateWorld(7);
        EnterWorld();
        // Nothing is measured before the land is complete, or the loading of chunks would fall
        // into the first frames.
        Until([this] { return World().IsWorldBuilded() && MissingChunks() == 0; });
    }
    ~ProcessesSession() override { Close(); }
    void TestBody() override {}

    // The passes that a worker would run, with frames between them.
    static void RandomTicks(benchmark::State& state) {
        constexpr int Passes = 1200;
        EvolutionPass pass(Locator());
        const Vector3i corner = Player().CurrentPosChunk();
        EvolutionScene scene{.Players = {{{corner.x, corner.z}, Player().WorldSize()}}};
        double spent = 0;
        // The scene's own time is the loop counter, so it moves on by one tick after each pass.
        // What Frame() returns is dropped: the frames between the passes aren't in the sum.
        for (; scene.Time < Passes; scene.Time++) {
            spent += MillisecondsOf([&] { pass.Run(scene); });
            Frame();
        }
        state.counters["ms a tick"] = spent / Passes;
    }

    // Frames include finding and sorting what the camera sees, but not the pixels.
    static void ChainOfTNT(benchmark::State& state) {
        Vector3i corner = Player().CurrentPosWorld() + Vector3i(-5, 0, 18);
        // The mask gives the place within a column 16 cells wide, for negative coordinates too: -3
        // & 15 is 13.
        corner.y = World().GetChunk(corner)->GetHeight(corner.x & 15, corner.z & 15);
        // Units run along x, tens along z and hundreds upwards, so charge 137 lies at (7, 1, 3)
        // from the corner. 200 charges make two full layers of ten by ten.
        auto cellOf = [&](int i) { return corner + Vector3i(i % 10, i / 100, i / 10 % 10); };
        constexpr int Charges = 200;
        EvolvedBlocks charges;
        for (int i = 0; i < Charges; i++) World().AddUpdatedBlock(charges, cellOf(i), BlockData(ItemId::TNT));
        World().UpdateBlockWithRender(charges);
        Player().LookAtTarget(Utils::ToV3(corner));
        Locator().ExplosionManager()->ActivateController().Explosion(Utils::ToV3(corner), 4);

        double worst = 0;
        for (int frame = 0; frame < 450; frame++) worst = std::max(worst, Frame());
        int left = 0;
        // Each comparison adds one for a cell that still holds TNT. Zero tells that the chain has
        // reached the whole heap.
        for (int i = 0; i < Charges; i++) left += World().GetBlockData(cellOf(i)).ItemId() == ItemId::TNT;
        state.counters["ms of the worst frame"] = worst;
        state.counters["TNT left"] = left;
    }

private:
    static double Frame() {
        const double spent = MillisecondsOf([] {
            Engine::Step(1 / 30.0f);
            Engine::Scenery::Get().Collect(*Engine::Camera::Main());
        });
        // Settling comes after the clock was read, so its cost isn't in the returned time.
        Engine::Settle();
        return spent;
    }
    // Of this thread's CPU time.
    static double MillisecondsOf(const std::function<void()>& work) {
        timespec before{}, after{};
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &before);
        work();
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &after);
        // The nanoseconds may differ by a negative amount, which the seconds make up for: from 1.9
        // s to 2.1 s is 1000 - 800 = 200 ms.
        return double(after.tv_sec - before.tv_sec) * 1000 + double(after.tv_nsec - before.tv_nsec) / 1e6;
    }
};

void RandomTicksOfAHighWorld(benchmark::State& state) {
    // The temporary session lives until the end of the whole statement, so the world stays open
    // during the call and is closed right after it.
    for (auto _ : state) ProcessesSession().RandomTicks(state);
}
BENCHMARK(RandomTicksOfAHighWorld)->Iterations(1)->Unit(benchmark::kSecond);

void ChainOfTwoHundredTNT(benchmark::State& state) {
    for (auto _ : state) ProcessesSession().ChainOfTNT(state);
}
BENCHMARK(ChainOfTwoHundredTNT)->Iterations(1)->Unit(benchmark::kSecond);

}  // namespace

}  // namespace Vantor::Cubora
