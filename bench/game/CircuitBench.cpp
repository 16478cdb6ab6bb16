/*
 * Measures what a hundred running redstone clocks cost, apart for the signal ticks and for the
 * frames that show their changes. The session builds the clocks in the air and lets them run for a
 * while. Measure then alternates one signal tick, called directly, with two frames, and reports
 * the means and the worst tick as counters.
 */
#include <benchmark/benchmark.h>
#include <ctime>
#include "redstone/IRedstoneManager.h"
#include "support/GameSession.h"

namespace Vantor::Cubora {

namespace {

// A hundred clocks in the air above generated land, each of a torch, 20 wires and two repeaters, that drive a piston.
class CircuitSession : public GameSession {
public:
    CircuitSession() {
        StartProgram(13);
        CreateWorld(7);
        EnterWorld();
        Until([this] { return World().IsWorldBuilded() && MissingChunks() == 0; });
        Vector3i middle = Locator().GameData()->WorldData.WorldSpawnPosition;
        middle.y = 110;
        // Five to a row, 15 apart, with rows 4 apart: clock 7 begins at x = 30 - 37 = -7 and z = 4
        // - 40 = -36. A clock is 13 by 3 cells, so neighbours don't touch.
        for (int i = 0; i < 100; i++) BuildClock(middle + Vector3i(i % 5 * 15 - 37, 0, i / 5 * 4 - 40));
        // Turns true at the 41st question, by which time the clocks are under way.
        Until([ticks = 0]() mutable { return ++ticks > 40; });
    }
    ~CircuitSession() override { Close(); }
    void TestBody() override {}

    // Runs the signal ticks on this thread, which so can take their time, and a frame for each game tick.
    static void Measure(benchmark::State& state) {
        constexpr int Ticks = 200;
        World().WorldDestroyed.Fire();
        IRedstoneManager& signals = *Locator().RedstoneManager();
        double inSignals = 0, inFrames = 0, worst = 0;
        for (int i = 0; i < Ticks; i++) {
            const double start = CpuMilliseconds();
            // One signal tick spans two game ticks: if RedstoneTick is 10, the tick is called with
            // 22, twice 11.
            signals.Tick(2 * signals.RedstoneTick() + 2);
            const double ticked = CpuMilliseconds();
            // Two frames of 0.05 s make up the 0.1 s of a signal tick. The CPU time this thread
            // spends in Settle is included.
            for (int frame = 0; frame < 2; frame++) {
                Engine::Step(0.05f);
                Engine::Settle();
            }
            inSignals += ticked - start;
            inFrames += CpuMilliseconds() - ticked;
            worst = std::max(worst, ticked - start);
        }
        state.counters["ms a signal tick"] = inSignals / Ticks;
        state.counters["ms at worst"] = worst;
        state.counters["ms a frame"] = inFrames / Ticks / 2;
    }

private:
    static void BuildClock(Vector3i corner) {
        using enum ItemId;
        // Seen from above, with x along a row and z from row to row. The torch's signal runs east
        // through a repeater to the piston, and back west along the last row into the stone that
        // holds the torch. That puts the torch out, the signal fades, and it lights again.
        const std::string rows[] = {"--#)>------P#", "-         -", "----<------"};
        const std::map<char, BlockData> cells{
            {'-', BlockData({.ItemId = Redstone, .Height = 1})},
            {'#', BlockData(Stone)},
            {')', BlockData({.ItemId = Redstone_Torch_active, .Width = 1, .Overlay = Direction::West})},
            {'>', BlockData({.ItemId = Redstone_Repeater_inactive, .Height = 2, .Face = Direction::West})},
            {'<', BlockData({.ItemId = Redstone_Repeater_inactive, .Height = 2, .Face = Direction::East})},
            {'P', BlockData({.ItemId = Sticky_Piston, .Face = Direction::East})}};
        for (size_t z = 0; z < std::size(rows); z++)
            for (size_t x = 0; x < rows[z].size(); x++) {
                if (rows[z][x] == ' ') continue;
                const Vector3i cell = corner + Vector3i(int(x), 0, int(z));
                const CellWrite how{.Render = true, .Announce = true};
                // The floor comes first, as wires, repeaters and the like need a block to lie on.
                World().GetBlockDataPosition(cell + Vector3i::Down, false).SetBlock(BlockData(Stone), how);
                World().GetBlockDataPosition(cell, false).SetBlock(cells.at(rows[z][x]), how);
            }
    }
    static double CpuMilliseconds() {
        timespec time{};
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
        return double(time.tv_sec) * 1000 + double(time.tv_nsec) / 1e6;
    }
};

void RunningCircuit(benchmark::State& state) {
    for (auto _ : state) CircuitSession().Measure(state);
}
BENCHMARK(RunningCircuit)->Iterations(1)->Unit(benchmark::kSecond);

}  // namespace

}  // namespace Vantor::Cubora
