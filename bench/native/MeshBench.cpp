/*
 * Times the meshing of single sections of generated terrain, and the visibility filter on a large
 * grid of sections. The first copies the terrain of each site into a small world, lights it and
 * meshes it section by section, keeping a time for each. The second makes real meshes only to get
 * eight visibility masks, with which it fills the filter's input.
 */
#include <benchmark/benchmark.h>

#include "Landscape.h"
#include "support/GameTables.h"
#include "support/Landscape.h"
#include "world/tables/BlockMap.h"

using namespace Vantor::Cubora;
using namespace Tests;

namespace {

double ThreadMicroseconds() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) * 1e6 + double(time.tv_nsec) / 1e3;
}

// Generated terrain of many sites. Each section is meshed once, as in the game, so its cells aren't in the cache.
void MeshGeneratedSections(benchmark::State& state) {
    constexpr int Side = 5;
    std::vector<double> surface, others;
    for (auto _ : state)
        for (int site = 0; site < Sites; site++) {
            GeneratedWorld landscape(7);
            TestColumns world(Side);
            for (int x = 0; x < 16 * Side; x++)
                for (int z = 0; z < 16 * Side; z++) {
                    const auto& column = landscape.ColumnAt(site * BetweenSites + x, z);
                    for (int y = 0; y < 128; y++) world.At(x, y, z) = column.At(x & 15, y, z & 15);
                }
            world.SpreadLight(BlockMap::config().data());
            // The outer ring of columns only serves as neighbours. The inner nine have eight
            // sections each, 72 meshes a site.
            for (int x = 1; x < Side - 1; x++)
                for (int z = 1; z < Side - 1; z++)
                    for (int section = 0; section < 8; section++) {
                        // The request is built before the clock starts, so its cost isn't counted.
                        const auto request = world.Request(GameTables(), x, z, section);
                        const double start = ThreadMicroseconds();
                        Plugin::MeshResult result{};
                        Plugin::CalculateMesh(&result, &request);
                        Plugin::FreeNativeRes(&result);
                        // The height at the middle of the column picks the surface section: a
                        // height of 70 gives 70 / 16 = 4, the cells from 64 to 79.
                        const int ground = landscape.HeightAt(site * BetweenSites + 16 * x + 8, 16 * z + 8);
                        (section == ground / 16 ? surface : others).push_back(ThreadMicroseconds() - start);
                    }
        }
    // The median and the percentile are read by index, which needs sorted times. Of 216 values the
    // 90th percentile is the one at index 194.
    std::ranges::sort(surface);
    std::ranges::sort(others);
    state.counters["us surface median"] = surface[surface.size() / 2];
    state.counters["us surface 90th percentile"] = surface[surface.size() * 9 / 10];
    state.counters["us others median"] = others[others.size() / 2];
}
BENCHMARK(MeshGeneratedSections)->Iterations(1)->Unit(benchmark::kSecond);

void FilterSections(benchmark::State& state) {
    TestColumns world = Landscape(3, false, BlockMap::config().data());
    int masks[8];
    for (int s = 0; s < 8; s++) masks[s] = BlockMesh::Make(world.Request(GameTables(), 1, 1, s)).visibility;
    constexpr int Side = 43;
    std::vector<int32_t> all(Side * Side * 8), work;
    // Each run of eight entries repeats the masks of the one meshed column, bottom to top.
    for (size_t i = 0; i < all.size(); i++) all[i] = masks[i % 8];
    for (auto _ : state) {
        // The filter gets writable data, so each round begins with a new copy. The copying is part
        // of the measured time, but after the first round it reuses the memory.
        work = all;
        Plugin::ChunkletVisibilityFilter(0, work.data(), Side, 4);
    }
}
BENCHMARK(FilterSections)->Unit(benchmark::kMicrosecond);

}  // namespace
