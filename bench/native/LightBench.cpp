/*
 * Times the relighting of the middle column in a world of three by three, in three cases: its
 * light was wiped, a torch has changed, or nothing has. Terrain and first light are made before
 * the timed loops.
 */
#include <benchmark/benchmark.h>

#include "Landscape.h"

using namespace TestWorld;

// The first light of a column between eight that have theirs.
static void FreshColumn(benchmark::State& state) {
    World world(3, {int(state.range(0)), 1});
    FillWithLandscape(world);
    world.UpdateAllLight();
    for (auto _ : state) {
        world.At(1, 1)->ResetLight();
        world.UpdateLight(1, 1);
    }
}
BENCHMARK(FreshColumn)->ArgName("SkyStep")->Arg(2)->Arg(4)->Unit(benchmark::kMicrosecond);

// A torch is placed or broken.
static void TorchInACave(benchmark::State& state) {
    World world(3);
    FillWithLandscape(world);
    world.UpdateAllLight();
    BlockData torch(ItemId::Torch), air(ItemId::Air);
    // Climbs from 40 to the first air cell. With x and z at 24 the torch stands in column (1, 1),
    // the one relit below.
    int y = 40;
    while (world.Cell(24, y, 24).ItemId() != ItemId::Air) y++;
    // Rounds alternate between placing and breaking, so the reported time is a mean of both.
    for (bool on = true; auto _ : state) {
        world.Cell(24, y, 24) = on ? torch : air;
        on = !on;
        world.UpdateLight(1, 1);
    }
}
BENCHMARK(TorchInACave)->Unit(benchmark::kMicrosecond);

static void NothingChanged(benchmark::State& state) {
    World world(3);
    FillWithLandscape(world);
    world.UpdateAllLight();
    for (auto _ : state) world.UpdateLight(1, 1);
}
BENCHMARK(NothingChanged)->Unit(benchmark::kMicrosecond);
