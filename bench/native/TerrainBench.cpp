#include <benchmark/benchmark.h>

#include "support/GeneratedWorld.h"

using Tests::GeneratedWorld;

/// New columns in rows next to each other, as a walking player needs them.
static void Columns(benchmark::State& state) {
    const auto dimension = GeneratedWorld::Dimension(state.range(0));
    const GeneratedWorld world(state.range(1), dimension);
    int at = 0;
    for (auto _ : state) {
        benchmark::DoNotOptimize(world.Generate(16 * (at % 20), 16 * (at / 20)));
        at++;
    }
}
BENCHMARK(Columns)
    ->ArgNames({"Nether", "Seed"})
    ->ArgsProduct({{0, 1}, {1, 5}})
    ->Iterations(1000)
    ->Unit(benchmark::kMicrosecond);

/// One column far from all that was generated before.
static void LonelyColumn(benchmark::State& state) {
    const GeneratedWorld world(1);
    int at = 0;
    for (auto _ : state) benchmark::DoNotOptimize(world.Generate(3200 * ++at, 0));
}
BENCHMARK(LonelyColumn)->Iterations(200)->Unit(benchmark::kMicrosecond);
