#include <benchmark/benchmark.h>
#include <ctime>

#include "items/ItemSet.h"
#include "support/GameSession.h"
#include "tileentities/ITileEntityManager.h"
#include "tileentities/KindManagers.h"
#include "world/storage/BlockDataPosition.h"

namespace Vantor::Cubora {

namespace {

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
            Vector3i foot = Player().CurrentPosWorld() + Vector3i(i % 25 * 2 - 25, 0, i / 25 * 2 - 21);
            foot.y = World().GetChunk(foot)->MaximumHeightConsideringWaterLevel(foot.x & 15, foot.z & 15) + 1;
            Put(foot, ItemId::Furnace, Direction::South);
            Put(foot + Vector3i::Up, ItemId::Hopper, Direction::Down);
            Put(foot + Vector3i::Up * 2, ItemId::Chest, Direction::South);
            tiles.GetFurnace(foot)->AddFuelInternal(*ItemSet::GetItem(ItemId::Coal, 0), 8, false);
            tiles.GetHopper(foot + Vector3i::Up);
            tiles.GetChest(foot + Vector3i::Up * 2)->AddItem(ItemSet::GetItemClone(ItemId::Iron_Ore, 0, 64));
        }
    }
    // Milliseconds of CPU time in a frame of one tick.
    static double MeanTick(int ticks, clockid_t clock) {
        const auto now = [clock] {
            timespec time{};
            clock_gettime(clock, &time);
            return double(time.tv_sec) * 1000 + double(time.tv_nsec) / 1e6;
        };
        const double before = now();
        for (int i = 0; i < ticks; i++) {
            Engine::Step(IEngineEvents::TickInterval);
            Engine::Settle();
        }
        return (now() - before) / ticks;
    }

private:
    static void Put(Vector3i cell, ItemId id, Direction face) {
        World()
            .GetBlockDataPosition(cell, false)
            .SetBlock(BlockData({.ItemId = id, .Face = face}), {.Render = true, .Deferred = true});
    }
};

void HoppersAndFurnaces(benchmark::State& state) {
    constexpr int Ticks = 200;  // twice that is over before a hopper has filled its furnace
    for (auto _ : state) {
        SmelterySession session;
        session.MeanTick(Ticks, CLOCK_THREAD_CPUTIME_ID);
        const double bareMain = session.MeanTick(Ticks, CLOCK_THREAD_CPUTIME_ID);
        const double bareAll = session.MeanTick(Ticks, CLOCK_PROCESS_CPUTIME_ID);
        session.BuildTowers(500);
        session.MeanTick(40, CLOCK_THREAD_CPUTIME_ID);
        state.counters["ms more a tick"] = session.MeanTick(Ticks, CLOCK_THREAD_CPUTIME_ID) - bareMain;
        state.counters["with workers"] = session.MeanTick(Ticks, CLOCK_PROCESS_CPUTIME_ID) - bareAll;
    }
}
BENCHMARK(HoppersAndFurnaces)->Iterations(1)->Unit(benchmark::kSecond);

}  // namespace

}  // namespace Vantor::Cubora
