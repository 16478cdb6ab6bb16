#include <benchmark/benchmark.h>

#include <cmath>

#include "support/TestColumns.h"
#include "world/tables/BlockMap.h"
#include "world/tables/TileMap.h"

using namespace Vantor::Cubora;
using namespace Tests;
using enum ItemId;

namespace {

MeshTables GameTables() {
    return {BlockMap::config().data(), BlockMap::face_config().data(), TileMap::tile_coords().data(),
            TileMap::remap_table().data()};
}

/// Grassy hills with ores, plants, a lake and, if asked for, trees.
TestColumns Landscape(bool hasTrees) {
    TestColumns world(3);
    for (int x = 0; x < 48; x++)
        for (int z = 0; z < 48; z++) {
            const int top = 70 + int(std::lround(3 * std::sin(x * 0.21) + 3 * std::cos(z * 0.17)));
            for (int y = 0; y <= top; y++)
                world.At(x, y, z) = BlockData(y == top                   ? Grass_Block
                                              : y > top - 4              ? Dirt
                                              : (x * 7 + y * 3 + z) % 40 ? Stone
                                                                         : Coal_Ore);
            for (int y = top + 1; y <= 67; y++) world.At(x, y, z) = BlockData(Flowing_Water);
            if (top > 67 && (x * 31 + z * 17) % 13 == 0)
                world.At(x, top + 1, z) = BlockData({.ItemId = Shrub, .DecorId = 1, .Height = 8});
            if (!hasTrees || top <= 67 || x % 7 != 3 || z % 7 != 3 || x > 44 || z > 44) continue;
            for (int y = top + 1; y < top + 6; y++) world.At(x, y, z) = BlockData(Wood);
            for (int dx = -2; dx <= 2; dx++)
                for (int dz = -2; dz <= 2; dz++)
                    for (int y = top + 4; y < top + 6; y++)
                        if (dx || dz) world.At(x + dx, y, z + dz) = BlockData(Leaves);
        }
    world.SpreadLight(BlockMap::config().data());
    return world;
}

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
    MeshSection(state, Landscape(false), 4);
}
void MeshForest(benchmark::State& state) {
    MeshSection(state, Landscape(true), 4);
}
void MeshSolid(benchmark::State& state) {
    MeshSection(state, Landscape(false), 2);
}
void MeshAir(benchmark::State& state) {
    MeshSection(state, Landscape(false), 6);
}
BENCHMARK(MeshSurface)->Unit(benchmark::kMicrosecond);
BENCHMARK(MeshForest)->Unit(benchmark::kMicrosecond);
BENCHMARK(MeshSolid)->Unit(benchmark::kMicrosecond);
BENCHMARK(MeshAir)->Unit(benchmark::kMicrosecond);

void FilterSections(benchmark::State& state) {
    TestColumns world = Landscape(false);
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
