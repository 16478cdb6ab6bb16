/*
 * Measures what the fill command costs on the main thread, and what the ticks after it cost, for
 * several kinds of blocks. The session borrows the fixture of the play tests and calls its SetUp
 * and TearDown itself, as no test runner does so here. For each block it fills a cube, watches a
 * second of ticks, clears the cube with air and watches again, so the next block finds the cells
 * emptied.
 */
#include <benchmark/benchmark.h>
#include <fmt/format.h>

#include <ctime>

#include "console/ConsoleController.h"
#include "support/PlayTest.h"

namespace Vantor::Cubora {
namespace {

class FillSession : public PlayTest {
public:
    FillSession() : PlayTest(GameType::Creative) { SetUp(); }
    ~FillSession() override { TearDown(); }
    void TestBody() override {}

    // Milliseconds of the main thread's CPU time.
    double Fill(const std::string& block) {
        // Both corners belong to the cube: 2 to 17 is 16 cells, and 16 * 16 * 16 is 4096.
        const Vector3i from = At(2, 0, 2), to = At(17, 15, 17);
        return Measure([&] {
            Locator().ConsoleController()->CommandExecute(
                fmt::format("/fill {} {} {} {} {} {} {}", from.x, from.y, from.z, to.x, to.y, to.z, block));
        });
    }
    double LongestTick() {
        double longest = 0;
        // Twenty ticks of 0.05 seconds are one second of the game. The longest is kept rather than
        // the mean, so that a single costly tick shows.
        for (int tick = 0; tick < 20; tick++) {
            longest = std::max(longest, Measure([] { Engine::Step(0.05f); }));
            Engine::Settle();
        }
        return longest;
    }

private:
    static double Measure(const std::function<void()>& work) {
        const double before = CpuMilliseconds();
        work();
        return CpuMilliseconds() - before;
    }
    static double CpuMilliseconds() {
        timespec time{};
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
        return double(time.tv_sec) * 1000 + double(time.tv_nsec) / 1e6;
    }
};

// Of 4096 cells.
void LargestFill(benchmark::State& state) {
    for (auto _ : state) {
        FillSession session;
        for (const char* block : {"stone", "oakfence", "glasspane", "cactus", "torch", "sand", "water"}) {
            const std::string name = std::string(block) + ", ms";
            state.counters[name] = session.Fill(block);
            state.counters[name + " the longest tick after it"] = session.LongestTick();
            state.counters[name + " clearing it"] = session.Fill("air");
            state.counters[name + " the longest tick after that"] = session.LongestTick();
        }
    }
}
BENCHMARK(LargestFill)->Iterations(1)->Unit(benchmark::kSecond);

}  // namespace
}  // namespace Vantor::Cubora
