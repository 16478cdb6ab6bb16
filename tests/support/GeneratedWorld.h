/*
 * Runs the native terrain generator column by column and keeps each result, so a test can ask for
 * blocks and heights by world position. The constructor prepares the generator with seed and
 * options; a lookup then rounds its position down to the column's corner, generates that column if
 * the map has none yet, and reads it by local coordinates. The prepared state belongs to the
 * plugin and not to the object, so it matters which world was prepared last, but only for columns
 * still to be generated.
 */
#pragma once
#include <array>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "native/NativePlugin.h"
#include "shared/types/BlockDatas.h"
#include "shared/types/Chunk2i.h"

namespace Tests {

/// A world of the terrain generator, called the way the game does. Columns are made when they are first asked for.
class GeneratedWorld {
public:
    using BlockData = Vantor::Orbweave::BlockData;
    using ItemId = Vantor::Orbweave::ItemId;
    using Spawn = Vantor::NativePlugin::SpawnCollectorElem;

    struct Column {
        alignas(8) std::array<BlockData, Vantor::NativePlugin::ChunkCells> cells;
        std::array<int32_t, 256> heights{}, liquidHeights{}, lowest{};
        std::array<uint8_t, 256> biomes{};
        std::vector<Spawn> spawns;
        int32_t biome = -1, hasVillage = -1, counter = 0;

        BlockData At(int x, int y, int z) const { return cells[size_t(Vantor::NativePlugin::CellIndex(x, y, z))]; }
        // Takes local coordinates from 0 to 15, with z running fastest: x = 2, z = 5 reads entry
        // 37.
        int HeightAt(int x, int z) const { return heights[size_t(z + 16 * x)]; }
    };

    enum Dimension { Upper, Nether };

    explicit GeneratedWorld(int64_t seed, Dimension dimension = Upper, bool isFlat = false,
                            const std::string& options = "")
        : _dimension(dimension), _isFlat(isFlat), _seed(seed), _options(options) {
        // Makes this the prepared world, so an older GeneratedWorld has to call Prepare again
        // before it is asked for a new column.
        Prepare();
    }

    /// Only needed when another world was prepared since.
    void Prepare() const { Vantor::NativePlugin::nInitServer(_seed, 0, _isFlat, _options.c_str(), 31); }

    /// The column that holds the block position.
    const Column& ColumnAt(int x, int z) {
        // The masks round down below zero as well: x = -1 belongs to the column at -16 and has the
        // local coordinate 15.
        auto& column = _columns[{x & ~15, z & ~15}];
        if (!column) column = Generate(x & ~15, z & ~15);
        return *column;
    }
    BlockData At(int x, int y, int z) { return ColumnAt(x, z).At(x & 15, y, z & 15); }
    ItemId IdAt(int x, int y, int z) { return At(x, y, z).InnerItemId(); }
    int HeightAt(int x, int z) { return ColumnAt(x, z).HeightAt(x & 15, z & 15); }

    std::unique_ptr<Column> Generate(int x, int z) const {
        using namespace Vantor::NativePlugin;
        // Shared by all calls, so they must come one after another; the entries used are copied
        // into the column at the end.
        static std::array<SpawnCollectorElem, SpawnCapacity> spawns;
        auto column = std::make_unique<Column>();
        column->cells.fill(Vantor::Orbweave::BlockDatas::AirBlock);
        Vantor::Orbweave::Chunk2i place(x, z, int16_t(_dimension));
        std::array<int32_t, SectionCount> dirty{};
        int32_t spawnCount = 0;
        void* handle = nullptr;
        // Only points at the column and the locals above, which therefore have to live until
        // DeleteNativeChunk is through.
        nChunk record{};
        record._blocks = column->cells.data();
        record._heightMap = column->heights.data();
        record._maxHeightMap = column->liquidHeights.data();
        record._heightMapReverse = column->lowest.data();
        record.Biomes = column->biomes.data();
        record.WorldPos = &place.Pos;
        record.me = &handle;
        record._isLightDirtyBuf = dirty.data();
        record.IsBiomeInitedCounter = &column->counter;
        record._hasVillage = &column->hasVillage;
        record.RandomSeed = _seed;
        record.Dimension = _dimension;
        record.spawns = spawns.data();
        record.spawnsLength = &spawnCount;
        record.blocks_cong = Blocks();
        CreateNativeChunk(2, 1, 8, 15, record);
        nProvideChunk(&handle, &column->biome, _isFlat);
        DeleteNativeChunk(&handle);
        column->spawns.assign(spawns.begin(), spawns.begin() + spawnCount);
        return column;
    }

private:
    static const Vantor::Orbweave::Configuration* Blocks() {
        using namespace Vantor::Orbweave;
        // Built on the first call and kept, so the pointer handed to the generator stays valid.
        static const std::vector<Configuration> table = [] {
            std::vector<Configuration> blocks(Configuration::Count);
            // Each of these ids is cleared twice, plain and with the bit 2048 set, as id 6 has the
            // entries 6 and 2054.
            for (ItemId id : {ItemId::Air, ItemId::Flowing_Water, ItemId::Flowing_Lava, ItemId::Shrub, ItemId::Snow,
                              ItemId::Flower, ItemId::Dandelion, ItemId::Sunflower, ItemId::Dead_Bush, ItemId::Vines,
                              ItemId::Torch, ItemId::Fire, ItemId::Sugar_Canes, ItemId::Crops, ItemId::Red_Mushroom,
                              ItemId::Brown_Mushroom, ItemId::Lantern, ItemId::Ladder})
                blocks[size_t(id)].is_collider = blocks[size_t(id) | 2048].is_collider = 0;
            return blocks;
        }();
        return table.data();
    }

    Dimension _dimension;
    bool _isFlat;
    int64_t _seed;
    std::string _options;
    std::map<std::pair<int, int>, std::unique_ptr<Column>> _columns;
};

}  // namespace Tests
