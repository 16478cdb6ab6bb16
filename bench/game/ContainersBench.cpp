/*
 * Measures how much 500 smelting towers add to a tick, on the main thread and on the workers. The
 * same session is measured bare and then with the towers, and the counters show the differences,
 * so the cost of the world itself drops out.
 */
#include <benchmark/benchmark.h>
#include <ctime>

#include "items/ItemSet.h"
#include "support/GameSession.h"
#include "tileentities/ITileEntityManager.h"
#include "tileentities/KindManagers.h"
#include "world/storage/BlockDataPosition.h"

namespace Vantor::Cubora {

namespace {

// Milliseconds of CPU time.
struct TickCost {
    double Main, Workers;
};

// Towers on generated land: a chest of ore above a hopper above a burning furnace.
class SmelterySession : public GameSession {
public:
    SmelterySession() {
        StartProgram(13);
        CreateWorld(7);
        EnterWorld();
        Until([this] { return World().IsWorldBuilded() && MissingChunks() == 0; });
    }
    ~SmelterySession() override { Close(); }
    void TestBody() override {}

    static void BuildTowers(int count) {
        ITileEntityManager& tiles = *Locator().TileEntityManager();
        for (int i = 0; i < count; i++) {
            // Rows of 25, with every other cell free: tower 60 stands at x = 20 - 25 = -5 and z =
            // 4 - 21 = -17 from the player.
            Vector3i foot = Player().CurrentPosWorld() + Vector3i(i % 25 * 2 - 25, 0, i / 25 * 2 - 21);
            // One above the highest block or the water, so no tower replaces ground.
            foot.y = World().GetChunk(foot)->MaximumHeightConsideringWaterLevel(foot.x & 15, foot.z & 15) + 1;
            Put(foot, ItemId::Furnace, Direction::South);
            Put(foot + Vector3i::Up, ItemId::Hopper, Direction::Down);
            Put(foot + Vector3i::Up * 2, ItemId::Chest, Direction::South);
            tiles.GetFurnace(foot)->AddFuelInternal(*ItemSet::GetItem(ItemId::Coal, 0), 8, false);
            tiles.GetHopper(foot + Vector3i::Up);
            tiles.GetChest(foot + Vector3i::Up * 2)->AddItem(ItemSet::GetItemClone(ItemId::Iron_Ore, 0, 64));
        }
    }
    // In frames of one tick each. The frames that wait for the workers don't count.
    static TickCost MeanTick(int ticks) {
        // The CPU time of the whole process less that of this thread is what the other threads
        // have used together.
        const auto workers = [] {
            return Milliseconds(CLOCK_PROCESS_CPUTIME_ID) - Milliseconds(CLOCK_THREAD_CPUTIME_ID);
        };
        const double workersBefore = workers();
        double main = 0;
        for (int i = 0; i < ticks; i++) {
            const double before = Milliseconds(CLOCK_THREAD_CPUTIME_ID);
            Engine::Step(IEngineEvents::TickInterval);
            main += Milliseconds(CLOCK_THREAD_CPUTIME_ID) - before;
            // Not in the main thread's figure, but the workers finish their part here, and the
            // difference taken after the loop includes that.
            Engine::Settle();
        }
        return {main / ticks, (workers() - workersBefore) / ticks};
    }

private:
    static double Milliseconds(clockid_t clock) {
        timespec time{};
        clock_gettime(clock, &time);
        return double(time.tv_sec) * 1000 + double(time.tv_nsec) / 1e6;
    }
    static void Put(Vector3i cell, ItemId id, Direction face) {
        World()
            .GetBlockDataPosition(cell, false)
            .SetBlock(BlockData({.ItemId = id, .Face = face}), {.Render = true, .Deferred = true});
    }
};

void HoppersAndFurnaces(benchmark::State& state) {
    constexpr int Ticks = 200;  // over before a hopper has filled its furnace
    for (auto _ : state) {
        SmelterySession session;
        // This round is thrown away, so that what remains from entering the world doesn't make the
        // bare tick look dearer.
        session.MeanTick(Ticks);
        const TickCost bare = session.MeanTick(Ticks);
        session.BuildTowers(500);
        // Lets the 1500 new blocks be dealt with first, since placing them isn't what is measured.
        session.MeanTick(40);
        const TickCost busy = session.MeanTick(Ticks);
        state.counters["ms more a tick"] = busy.Main - bare.Main;
        state.counters["ms more on workers"] = busy.Workers - bare.Workers;
    }
}
BENCHMARK(HoppersAndFurnaces)->Iterations(1)->Unit(benchmark::kSecond);

}  // namespace

}  // namespace Vantor::Cubora
