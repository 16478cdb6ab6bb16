#include <benchmark/benchmark.h>

#include <random>

#include "items/ItemSet.h"
#include "world/blocks/BlockSet.h"

using namespace Vantor::Cubora;

namespace {

// Both are built at their first use, so each runs once, before anything else.
void BuildBlockRegistry(benchmark::State& state) {
    for (auto _ : state) benchmark::DoNotOptimize(&BlockSet::GetBlock(ItemId::Stone, 0));
}
BENCHMARK(BuildBlockRegistry)->Iterations(1)->Unit(benchmark::kMillisecond);

// With all recipes.
void BuildItemCatalogue(benchmark::State& state) {
    for (auto _ : state) ItemSet::Build();
}
BENCHMARK(BuildItemCatalogue)->Iterations(1)->Unit(benchmark::kMillisecond);

// As the mesher, light and movement ask: any cell, one property.
void AskBlockProperties(benchmark::State& state) {
    std::vector<BlockData> cells(4096);
    std::mt19937 random(1);
    for (BlockData& cell : cells) cell = BlockData(static_cast<ItemId>(random() % 256), random() % 16);
    for (auto _ : state) {
        int colliders = 0;
        for (const BlockData& cell : cells) colliders += BlockOf(cell).IsCollider();
        benchmark::DoNotOptimize(colliders);
    }
    state.SetItemsProcessed(static_cast<int64_t>(state.iterations() * cells.size()));
}
BENCHMARK(AskBlockProperties);

}  // namespace
