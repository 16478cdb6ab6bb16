#include <benchmark/benchmark.h>

#include "support/GameTables.h"
#include "support/Landscape.h"
#include "world/tables/BlockMap.h"

using namespace Vantor::Cubora;
using namespace Tests;

namespace {

void MeshSection(benchmark::State& state, TestColumns world, int section) {
    const auto request = world.Request(GameTables(), 1, 1, section);
    int vertices = 0;
    for (auto _ : state) {
        Plugin::MeshResult result{};
        Plugin::CalculateMesh(&result, &request);
        vertices = result.vertex_count;
        Plugin::FreeNativeRes(&result);
    }
    state.counters["vertices"] = vertices;
}

void MeshSurface(benchmark::State& state) {
    MeshSection(state, Landscape(3, false, BlockMap::config().data()), 4);
}
void MeshForest(benchmark::State& state) {
    MeshSection(state, Landscape(3, true, BlockMap::config().data()), 4);
}
void MeshSolid(benchmark::State& state) {
    MeshSection(state, Landscape(3, false, BlockMap::config().data()), 2);
}
void MeshAir(benchmark::State& state) {
    MeshSection(state, Landscape(3, false, BlockMap::config().data()), 6);
}
BENCHMARK(MeshSurface)->Unit(benchmark::kMicrosecond);
BENCHMARK(MeshForest)->Unit(benchmark::kMicrosecond);
BENCHMARK(MeshSolid)->Unit(benchmark::kMicrosecond);
BENCHMARK(MeshAir)->Unit(benchmark::kMicrosecond);

void FilterSections(benchmark::State& state) {
    TestColumns world = Landscape(3, false, BlockMap::config().data());
    int masks[8];
    for (int s = 0; s < 8; s++) masks[s] = BlockMesh::Make(world.Request(GameTables(), 1, 1, s)).visibility;
    constexpr int Side = 43;
    std::vector<int32_t> all(Side * Side * 8), work;
    for (size_t i = 0; i < all.size(); i++) all[i] = masks[i % 8];
    for (auto _ : state) {
        work = all;
        Plugin::ChunkletVisibilityFilter(0, work.data(), Side, 4);
    }
}
BENCHMARK(FilterSections)->Unit(benchmark::kMicrosecond);

}  // namespace
