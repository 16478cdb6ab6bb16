/*
 * Builds a square of chunks in plain test memory and runs the native light code over it. A World
 * owns the chunks; for each light pass it lends their arrays to native chunks, lights one column
 * and deletes the native chunks again, so results stay behind in the arrays. BuildTerrain writes
 * block cells only, so light has to be worked out afterwards through UpdateLight or
 * UpdateAllLight.
 */
#pragma once
#include <cmath>
#include <memory>
#include <random>
#include <vector>

#include "native/NativePlugin.h"
#include "shared/types/Chunk2i.h"

// A small square world that calls the library the way the game does.
namespace TestWorld {

using namespace Vantor;
using namespace Vantor::NativePlugin;
using Orbweave::Chunk2i;
using Orbweave::ItemId;

// The table is indexed by item id and built on first use. Ids that are not set below keep a
// default Configuration. It has to be static, because Create hands out a bare pointer to its data.
inline const std::vector<Configuration>& Blocks() {
    static const std::vector<Configuration> table = [] {
        std::vector<Configuration> blocks(Configuration::Count);
        auto set = [&](ItemId id, bool passes, int light, int reduction) {
            Configuration& block = blocks[size_t(id)];
            block.light_transparency = passes ? 255 : 0;
            block.light_level = uint8_t(light);
            block.sky_light_reduction = block.block_light_reduction = uint8_t(reduction);
        };
        set(ItemId::Air, true, 0, 0);
        set(ItemId::Glass, true, 0, 0);
        set(ItemId::Flowing_Water, false, 0, 2);
        set(ItemId::Leaves, false, 0, 1);
        set(ItemId::Shrub, true, 0, 0);
        set(ItemId::Flowing_Lava, false, 15, 0);
        set(ItemId::Glowstone, false, 15, 0);
        set(ItemId::Torch, true, 14, 0);
        return blocks;
    }();
    return table;
}

// Owns the buffers that a native chunk works on. Handle is null until a native chunk is made, and
// the light arrays outlive each pass, so one pass starts from what the last one left.
struct Chunk {
    alignas(8) std::array<BlockData, ChunkCells> Cells{};
    std::array<LightData, ChunkCells> Helper, Actual;
    std::array<int32_t, 256> Heights{}, LiquidHeights{}, HeightsReverse{};
    std::array<uint8_t, 256> Biomes{};
    std::array<int32_t, SectionCount> Dirty{}, Counts{};
    Chunk2i WorldPos;
    void* Handle = nullptr;
    int32_t Increment = 0, Counter = 15, Village = 0, SpawnCount = 0;
    bool HasTerrain = true;

    Chunk() { ResetLight(); }
    void ResetLight() {
        Helper.fill(LightData::ResetLight);
        Actual.fill(LightData::ResetLight);
    }
};

struct Steps {
    int Sky = 2, Block = 1;
};

class World {
public:
    // Chunks are stored row by row. WorldPos starts at -32 on both axes, so in a world of size 5
    // index 6 is column 1, row 1 at (-16, -16). Cell and Light count from 0 at the first chunk
    // instead and know nothing of this shift.
    explicit World(int size, Steps steps = {}, int dimension = 0) : Size(size), _steps(steps) {
        for (int i = 0; i < size * size; i++) {
            _chunks.push_back(std::make_unique<Chunk>());
            _chunks.back()->WorldPos = Chunk2i(16 * (i % size) - 32, 16 * (i / size) - 32, int16_t(dimension));
        }
    }

    // Gives null outside the square, which is how the light pass finds the world's edge.
    Chunk* At(int column, int row) {
        return column < 0 || row < 0 || column >= Size || row >= Size ? nullptr : _chunks[column + row * Size].get();
    }
    // A cell by its place in the whole square.
    BlockData& Cell(int x, int y, int z) { return At(x >> 4, z >> 4)->Cells[CellIndex(x & 15, y, z & 15)]; }
    // Reads Actual, the buffer that Create passes as _prevLight. The place must lie inside the
    // square, since the pointer from At is used unchecked.
    LightData Light(int x, int y, int z) { return At(x >> 4, z >> 4)->Actual[CellIndex(x & 15, y, z & 15)]; }

    // One light pass over a column.
    void UpdateLight(int column, int row, Vector3i position = Vector3i(), int oldLight = 0) {
        // The column itself comes first, then its sides, then its corners. The order matters
        // because Create copies the neighbours' handles as they are at that moment.
        static constexpr int Around[][2] = {{0, 0},   {-1, 0}, {1, 0},  {0, -1}, {0, 1},
                                            {-1, -1}, {1, -1}, {-1, 1}, {1, 1}};
        for (auto [dx, dz] : Around)
            if (Chunk* chunk = At(column + dx, row + dz)) Create(*chunk, column + dx, row + dz);
        int32_t sources = 0, iterations = 0;
        nUpdateLightInternal(&At(column, row)->Handle, 1, position, uint8_t(oldLight), 0, &sources, &iterations);
        // Undoes the creation above for the same chunks: nine in the middle of the world, four at
        // a corner of a larger one.
        for (auto [dx, dz] : Around)
            if (Chunk* chunk = At(column + dx, row + dz)) DeleteNativeChunk(&chunk->Handle);
    }
    // Neighbouring passes overlap, so a column is also handed over as a neighbour while others are
    // lit, with the light it has by then.
    void UpdateAllLight() {
        for (int row = 0; row < Size; row++)
            for (int column = 0; column < Size; column++) UpdateLight(column, row);
    }

    const int Size;

private:
    // The record points straight into the chunk's arrays, so the chunk must stay where it is until
    // its native chunk is deleted.
    void Create(Chunk& chunk, int column, int row) {
        auto handle = [&](int dx, int dz) {
            Chunk* neighbour = At(column + dx, row + dz);
            return neighbour ? neighbour->Handle : nullptr;
        };
        // Clears the marks of earlier passes, so Dirty tells about the latest one. Counts is left
        // as it was.
        chunk.Dirty.fill(0);
        nChunk record{};
        record._blocks = chunk.Cells.data();
        record._heightMap = chunk.Heights.data();
        record._maxHeightMap = chunk.LiquidHeights.data();
        record.WorldPos = &chunk.WorldPos.Pos;
        record._light = chunk.Helper.data();
        record._prevLight = chunk.Actual.data();
        record._increment = &chunk.Increment;
        record.me = &chunk.Handle;
        // Here l and r step along columns, b and f along rows: fln is column - 1, row + 1. Places
        // outside the world give null.
        record.ln = handle(-1, 0), record.rn = handle(1, 0), record.fn = handle(0, 1), record.bn = handle(0, -1);
        record.fln = handle(-1, 1), record.frn = handle(1, 1), record.bln = handle(-1, -1), record.brn = handle(1, -1);
        record._chunkletDirtyCount = chunk.Counts.data();
        record.Biomes = chunk.Biomes.data();
        record._isLightDirtyBuf = chunk.Dirty.data();
        record.IsBiomeInited = chunk.HasTerrain;
        record.IsBiomeInitedCounter = &chunk.Counter;
        record.Dimension = chunk.WorldPos.Dimension;
        record._heightMapReverse = chunk.HeightsReverse.data();
        record._hasVillage = &chunk.Village;
        record.spawnsLength = &chunk.SpawnCount;
        record.blocks_cong = Blocks().data();
        // The last two numbers are 15 divided by the step, rounded up: a sky step of 2 gives 16 /
        // 2 = 8, a block step of 1 gives 15.
        CreateNativeChunk(uint8_t(_steps.Sky), uint8_t(_steps.Block), uint8_t((14 + _steps.Sky) / _steps.Sky),
                          uint8_t((14 + _steps.Block) / _steps.Block), record);
    }

    Steps _steps;
    std::vector<std::unique_ptr<Chunk>> _chunks;
};

// Hills with ores, caves, lava pools, lakes, grass and trees.
inline void BuildTerrain(World& world, uint32_t seed = 1) {
    std::mt19937 random(seed);
    int width = 16 * world.Size;
    auto wave = [](float x, float z) { return std::sin(x * 0.13f) + std::sin(z * 0.11f) + std::sin((x + z) * 0.05f); };
    auto hollow = [](float x, float y, float z) {
        return std::sin(x * 0.21f) * std::sin(y * 0.33f) * std::sin(z * 0.19f) > 0.45f;
    };
    for (int x = 0; x < width; x++)
        for (int z = 0; z < width; z++) {
            // The wave stays between -3 and 3, so the ground lies between 44 and 80.
            int ground = 62 + int(6 * wave(float(x), float(z)));
            for (int y = 0; y < ChunkSizeY; y++) {
                // With ground at 50 and no cave, 47 to 49 are dirt, 50 is grass, 51 to 60 are
                // water and the rest above is air. Bedrock is chosen before caves, so no cave
                // opens the floor, and caves below 11 hold lava.
                ItemId id = ItemId::Air;
                if (y == 0)
                    id = ItemId::Bedrock;
                else if (y <= ground)
                    id = hollow(float(x), float(y), float(z)) ? (y < 11 ? ItemId::Flowing_Lava : ItemId::Air)
                         : y == ground                        ? ItemId::Grass_Block
                         : y > ground - 4                     ? ItemId::Dirt
                                                              : ItemId::Stone;
                else if (y <= 60)
                    id = ItemId::Flowing_Water;
                world.Cell(x, y, z) = BlockData(id);
            }
            // A number is drawn only where the ground is above 60, so changing this condition
            // shifts all later draws and the whole world of a seed.
            if (ground > 60 && random() % 4 == 0)
                world.Cell(x, ground + 1, z) = BlockData({.ItemId = ItemId::Shrub, .DecorId = 1, .Height = 8});
            // The crown reaches two cells to each side, and the margin keeps it inside the square,
            // where Cell may be used.
            if (ground > 60 && random() % 90 == 0 && x > 2 && z > 2 && x < width - 2 && z < width - 2)
                for (int dx = -2; dx <= 2; dx++)
                    for (int dz = -2; dz <= 2; dz++)
                        for (int y = ground + 4; y < ground + 7; y++)
                            world.Cell(x + dx, y, z + dz) = BlockData(dx || dz ? ItemId::Leaves : ItemId::Wood);
        }
    static constexpr ItemId Ores[] = {ItemId::Coal_Ore, ItemId::Coal_Ore, ItemId::Iron_Ore,   ItemId::Gold_Ore,
                                      ItemId::Gravel,   ItemId::Dirt,     ItemId::Diamond_Ore};
    // Makes 40 veins per chunk on average, each a random walk of twelve steps. Only stone is
    // replaced, so caves, soil and earlier ore stay.
    for (int vein = 0; vein < 40 * world.Size * world.Size; vein++) {
        int x = int(random() % width), y = int(2 + random() % 55), z = int(random() % width);
        ItemId ore = Ores[random() % std::size(Ores)];
        for (int i = 0; i < 12; i++) {
            if (x >= 0 && z >= 0 && x < width && z < width && world.Cell(x, y, z).ItemId() == ItemId::Stone)
                world.Cell(x, y, z) = BlockData(ore);
            // The walk may leave the square sideways and come back, as the check above skips such
            // steps. The height has to be clamped because that check does not cover it.
            x += int(random() % 3) - 1, y = std::clamp(y + int(random() % 3) - 1, 1, 60), z += int(random() % 3) - 1;
        }
    }
}

}  // namespace TestWorld
