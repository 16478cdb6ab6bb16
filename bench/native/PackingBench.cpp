/*
 * Times the packing and unpacking of block cells and of light, and compares the packed size with
 * that of LZ4. PackedColumns prepares the raw bytes of 96 columns, four from each of 24 sites,
 * before any timing. One flag chooses cells or light, and with it the data and the matching pair
 * of functions.
 */
#include <benchmark/benchmark.h>
#include <lz4.h>

#include "Landscape.h"

using namespace TestWorld;

namespace {

// The cells or the light of columns from many sites, packed one after the other.
struct PackedColumns {
    explicit PackedColumns(bool cells) {
        for (int site = 0; site < Sites; site++) {
            World world(4);
            FillWithLandscape(world, site);
            if (!cells) world.UpdateAllLight();
            for (int i = 0; i < 4; i++) {
                // Picks (1, 1), (2, 1), (1, 2) and (2, 2), the inner columns of a world of four by
                // four. They have neighbours on all sides, as light that spreads across borders
                // needs.
                const Chunk& chunk = *world.At(1 + i % 2, 1 + i / 2);
                // Either array is read as plain bytes from its first element, over its whole size.
                auto* from = cells ? reinterpret_cast<const uint8_t*>(chunk.Cells.data()) : &chunk.Actual[0]._light;
                Raw.emplace_back(from, from + (cells ? sizeof chunk.Cells : sizeof chunk.Actual));
            }
        }
    }
    std::vector<std::vector<uint8_t>> Raw;
    std::vector<uint8_t> Work = std::vector<uint8_t>(262'144);
};

void Measure(benchmark::State& state, bool cells) {
    PackedColumns columns(cells);
    auto pack = cells ? PackBlockData : PackBytes;
    std::vector<uint8_t> packed(PackedCapacity(262'144));
    size_t next = 0, size = 0, lz4 = 0;
    for (auto _ : state) {
        // Rounds go through the columns in turn and start over after the last, so one column's
        // content doesn't decide the time.
        const auto& raw = columns.Raw[next++ % columns.Raw.size()];
        benchmark::DoNotOptimize(pack(raw.data(), 0, packed.data(), 0, uint32_t(raw.size()), columns.Work.data()));
    }
    std::vector<char> other(size_t(LZ4_compressBound(262'144)));
    // Sizes are summed in a pass of their own, each column once, so they don't depend on how many
    // rounds were timed. A ratio below 1 means smaller than LZ4.
    for (const auto& raw : columns.Raw) {
        size += pack(raw.data(), 0, packed.data(), 0, uint32_t(raw.size()), columns.Work.data());
        lz4 += size_t(LZ4_compress_default(reinterpret_cast<const char*>(raw.data()), other.data(), int(raw.size()),
                                           int(other.size())));
    }
    state.counters["bytes"] = double(size) / double(columns.Raw.size());
    state.counters["of_LZ4"] = double(size) / double(lz4);
}

void MeasureBack(benchmark::State& state, bool cells) {
    PackedColumns columns(cells);
    std::vector<std::vector<uint8_t>> packed;
    for (const auto& raw : columns.Raw) {
        // Room for the worst case comes first. Then the buffer is cut to the size that packing
        // returned, which unpacking needs as its input length.
        packed.emplace_back(PackedCapacity(uint32_t(raw.size())));
        packed.back().resize((cells ? PackBlockData : PackBytes)(raw.data(), 0, packed.back().data(), 0,
                                                                 uint32_t(raw.size()), columns.Work.data()));
    }
    // One buffer serves for each column, as the raw sizes are equal: that of the cells or that of
    // the light.
    std::vector<uint8_t> raw(columns.Raw[0].size());
    size_t next = 0;
    for (auto _ : state) {
        const auto& from = packed[next++ % packed.size()];
        benchmark::DoNotOptimize((cells ? UnpackBlockData : UnpackBytes)(
            from.data(), 0, uint32_t(from.size()), raw.data(), 0, uint32_t(raw.size()), columns.Work.data()));
    }
}

}  // namespace

static void PackCells(benchmark::State& state) {
    Measure(state, true);
}
static void PackLight(benchmark::State& state) {
    Measure(state, false);
}
static void UnpackCells(benchmark::State& state) {
    MeasureBack(state, true);
}
static void UnpackLight(benchmark::State& state) {
    MeasureBack(state, false);
}
BENCHMARK(PackCells)->Unit(benchmark::kMicrosecond);
BENCHMARK(PackLight)->Unit(benchmark::kMicrosecond);
BENCHMARK(UnpackCells)->Unit(benchmark::kMicrosecond);
BENCHMARK(UnpackLight)->Unit(benchmark::kMicrosecond);
