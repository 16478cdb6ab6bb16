/*
 * Turns the shape of the ground into blocks. LaySoil picks a set of layers for each of the 256
 * columns of cells, then walks from the sky down and counts how deep each cell lies under the
 * open, which SoilAt translates into a block. Caves, lava, water and bedrock are settled in the
 * same walk. Lakes are cut in afterwards, and ores come last because they replace stone that must
 * already be there. Flat worlds take plain grass everywhere and get neither sea nor ores.
 */
#include "native/terrain/Soil.h"

#include <algorithm>

#include "native/terrain/Dice.h"
#include "native/terrain/World.h"

namespace Vantor::NativePlugin::Terrain {

namespace {

using enum BiomeId;

constexpr int LavaLevel = 10;  ///< caves below are filled with lava

/// The layers of one kind of land from the top down, above plain stone.
struct Layers {
    BlockData top, filler, base;
    // Cells below the top one. Sandy has sand at depths 0 to 3, sandstone at 4 to 7 and plain
    // stone from 8 on.
    int fillerDepth, baseDepth;
};

constexpr BlockData Stone{ItemId::Stone}, Sandstone{ItemId::Sandstone}, RedSand{ItemId::Sand, 1},
    CoarseDirt{ItemId::Dirt, 1}, Clay{ItemId::Hardened_Clay};

constexpr Layers Grass{BlockDatas::GrassBlock, BlockDatas::DirtBlock, Stone, 3, 0};
constexpr Layers WarmGrass{BlockDatas::GrassBlockWarm, BlockDatas::DirtBlock, Stone, 3, 0};
constexpr Layers SnowyGrass{BlockDatas::GrassBlockSnow, BlockDatas::DirtBlock, Stone, 3, 0};
constexpr Layers Podzol{BlockDatas::PodzolBlock, BlockDatas::DirtBlock, Stone, 3, 0};
constexpr Layers Sandy{BlockDatas::SandBlock, BlockDatas::SandBlock, Sandstone, 3, 4};
constexpr Layers Gravelly{BlockDatas::GravelBlock, BlockDatas::GravelBlock, Stone, 2, 0};
constexpr Layers Muddy{BlockDatas::DirtBlock, BlockDatas::DirtBlock, Stone, 2, 0};
constexpr Layers ClayBed{BlockDatas::ClayBlock, BlockDatas::ClayBlock, Stone, 2, 0};
constexpr Layers Rocky{Stone, Stone, Stone, 1, 0};
constexpr Layers Coarse{CoarseDirt, BlockDatas::DirtBlock, Stone, 2, 0};
constexpr Layers Icy{BlockDatas::SnowBlock, BlockDatas::SnowBlock, Stone, 2, 0};
constexpr Layers Painted{RedSand, Clay, Clay, 2, 22};
constexpr Layers Mycelium{BlockData(ItemId::Mycelium), BlockDatas::DirtBlock, Stone, 3, 0};

/// `patch` is a slow noise that varies the surface.
const Layers& LayersOf(BiomeId biome, int top, int steep, float patch) {
    // Under the sea only swamps and table mountains keep a bed of their own. Elsewhere height and
    // patch noise decide, and clay doesn't appear below 44.
    if (top < SeaLevel) {
        if (biome == Swamp) return patch > 0.25f ? ClayBed : Muddy;
        if (biome == mesa || biome == mesa_rock) return Painted;
        if (top < 44) return patch > 0.1f ? Gravelly : Sandy;
        return patch > 0.42f ? ClayBed : patch < -0.35f ? Gravelly : Sandy;
    }
    const bool isCliff = steep > 9;
    switch (biome) {
        case Desert:
        case desert_hills:
        case beaches: return Sandy;
        case cold_beach: return patch > 0 ? Gravelly : Sandy;
        case mesa:
        case mesa_rock: return Painted;
        case ocean:
        case deep_ocean:
        case frozen_ocean:
        case river:
        case frozen_river: return patch > 0.2f ? Gravelly : Sandy;
        case Savanna: return isCliff ? Rocky : patch > 0.5f ? Coarse : WarmGrass;
        case savanna_rock: return isCliff || patch > 0.4f ? Rocky : patch > 0.1f ? Coarse : WarmGrass;
        case ice_flats:
        case Tundra:
        case taiga_cold:
        case taiga_cold_hills: return isCliff ? Rocky : SnowyGrass;
        case mutated_ice_flats: return Icy;
        case ice_mountains: return isCliff ? Rocky : top > 92 || patch > 0.2f ? Icy : SnowyGrass;
        case extreme_hills:
        case extreme_hills_with_trees:
            if (isCliff || top > 104 || (top > 90 && patch > 0)) return Rocky;
            return patch > 0.45f ? Gravelly : Grass;
        case redwood_taiga:
        case redwood_taiga_hills: return isCliff ? Rocky : patch > -0.1f ? Podzol : patch < -0.4f ? Coarse : Grass;
        case mushroom_island: return Mycelium;
        // Low cliffs keep their grass; bare rock needs both a steep slope and a top above 72.
        default: return isCliff && top > 72 ? Rocky : Grass;
    }
}

/// The coloured bands in the rock of table mountains: the same at the same height everywhere.
BlockData Band(int y) {
    // White 0, orange 1, yellow 4, light gray 8, brown 12, red 14; 16 is plain clay.
    static constexpr uint8_t Bands[] = {16, 16, 1,  16, 14, 16, 16, 4,  16, 12, 12, 16, 1,  1,  16, 0,
                                        8,  0,  16, 1,  16, 14, 14, 16, 4,  16, 16, 1,  12, 16, 16, 1};
    // The pattern repeats every 32 blocks: heights 4 and 36 both take entry 4, which is red.
    const uint8_t colour = Bands[size_t(y) % std::size(Bands)];
    return colour == 16 ? Clay : BlockData(ItemId::Stained_Clay, colour);
}

struct Vein {
    BlockData ore;
    int count;      ///< tries in each column
    int size;       ///< cells
    int low, high;  ///< heights
};

constexpr Vein Veins[] = {
    {BlockData(ItemId::Stone, 1), 3, 60, 1, 100},       {BlockData(ItemId::Stone, 3), 3, 60, 1, 100},
    {BlockData(ItemId::Stone, 5), 3, 60, 1, 100},       {BlockDatas::DirtBlock, 4, 30, 20, 110},
    {BlockDatas::GravelBlock, 3, 30, 1, 110},           {BlockData(ItemId::Coal_Ore), 17, 12, 5, 115},
    {BlockData(ItemId::Iron_Ore), 14, 7, 2, 64},        {BlockData(ItemId::Gold_Ore), 2, 7, 2, 30},
    {BlockData(ItemId::Redstone_Ore), 6, 6, 2, 16},     {BlockData(ItemId::Diamond_Ore), 1, 6, 2, 15},
    {BlockData(ItemId::Lapis_Lazuli_Ore), 1, 6, 8, 30},
};

/// Every vein keeps inside its column.
void AddOres(Canvas& canvas, const Ground& ground, uint64_t seed) {
    Dice dice(seed, Ores, ground.x, ground.z);
    auto add = [&](const Vein& vein) {
        int x = dice.Between(2, 13), y = dice.Between(vein.low, vein.high), z = dice.Between(2, 13);
        // The walk may cross its own path or meet other blocks, so `size` is an upper limit on the
        // cells placed.
        for (int i = 0; i < vein.size; i++) {
            const uint32_t way = dice.Next();
            // Height isn't clamped like x and z. A walk that leaves the world goes on without
            // placing anything and may come back.
            if (y > 0 && y < ChunkSizeY) {
                const BlockData old = canvas.At(ground.x + x, y, ground.z + z);
                // Granite and its like share the id of stone, so ores later in the table can
                // replace them, while dirt and gravel veins stay whole.
                if (old.InnerItemId() == ItemId::Stone) canvas.Set(ground.x + x, y, ground.z + z, vein.ore);
            }
            // A walk that fills a lump rather than a line.
            switch (way % 6) {
                case 0: x = std::min(x + 1, 15); break;
                case 1: x = std::max(x - 1, 0); break;
                case 2: z = std::min(z + 1, 15); break;
                case 3: z = std::max(z - 1, 0); break;
                case 4: y++; break;
                default: y--;
            }
        }
    };
    for (const Vein& vein : Veins)
        for (int i = 0; i < vein.count; i++) add(vein);
    // The middle cell speaks for the whole column, even where a border between biomes runs through
    // it.
    const BiomeId biome = ground.BiomeAt(8, 8);
    if (biome == extreme_hills || biome == extreme_hills_with_trees || biome == ice_mountains)
        for (int i = 0; i < 5; i++) add({BlockData(ItemId::Emerald_Ore), 1, 2, 5, 60});
    if (biome == mesa || biome == mesa_rock)
        for (int i = 0; i < 12; i++) add({BlockData(ItemId::Gold_Ore), 1, 7, 20, 80});
}

/// The cell of solid ground that lies `depth` cells below the open sky or water.
BlockData SoilAt(const Layers& land, int depth, int y, bool isAboveCave, bool isFlat) {
    if (depth > land.fillerDepth + land.baseDepth) return Stone;
    BlockData cell = depth == 0 ? land.top : depth <= land.fillerDepth ? land.filler : land.base;
    // Compared by address, so LayersOf has to hand out the constant itself and not a copy.
    if (&land == &Painted && cell.InnerItemId() == ItemId::Hardened_Clay) return Band(y);
    // Sand would fall into the cave.
    if (isAboveCave && cell.InnerItemId() == ItemId::Sand) return Sandstone;
    // Earth keeps its grass only in the open.
    const bool isDrowned = y < SeaLevel && !isFlat;
    return isDrowned && cell.InnerItemId() == ItemId::Grass_Block ? BlockDatas::DirtBlock : cell;
}

void FillLake(Canvas& canvas, const Lake& lake, const Noise& shores) {
    const BlockData liquid = lake.isLava ? BlockDatas::LavaBlock : BlockDatas::WaterBlock;
    const int r = lake.radius, d = lake.depth, middleX = canvas.x + lake.x, middleZ = canvas.z + lake.z;
    auto isInside = [&](int x, int y, int z) {
        // No lake is round.
        const float bay = shores.At(middleX + x, middleZ + z);
        // Positive noise raises the distance and pulls the shore in; negative noise changes
        // nothing, so the lake stays within its radius. A bay of 0.5 gives a factor of 1.7, which
        // puts the shore at about 0.77 of the radius.
        const float side = float(x * x + z * z) / float(r * r) * (bay > 0 ? 1 + 1.4f * bay : 1);
        // Halving the height above the surface makes the hollow over the lake roomier than the
        // basin under it.
        return side + float(y * y) / float(d * d) * (y > 0 ? 0.5f : 1) < 1;
    };
    // One cell more than the radius on each side, to reach the bed around the liquid.
    for (int dx = -r - 1; dx <= r + 1; dx++)
        for (int dz = -r - 1; dz <= r + 1; dz++)
            for (int dy = -d - 1; dy <= d + 1; dy++) {
                const int x = middleX + dx, y = lake.y + dy, z = middleZ + dz;
                if (y < 1 || y >= ChunkSizeY) continue;
                if (isInside(dx, dy, dz)) {
                    canvas.Set(x, y, z, dy <= 0 ? liquid : BlockDatas::AirBlock);
                    continue;
                }
                // A bed that holds the liquid.
                const bool isBed =
                    dy <= 0 && (isInside(dx - 1, dy, dz) || isInside(dx + 1, dy, dz) || isInside(dx, dy, dz - 1) ||
                                isInside(dx, dy, dz + 1) || isInside(dx, dy + 1, dz));
                const ItemId old = canvas.IdAt(x, y, z);
                // Lava gets stone all round, whatever was there. Water keeps the soil it lies in
                // and closes only gaps of air or lava.
                if (isBed && (lake.isLava || old == ItemId::Air || old == ItemId::Flowing_Lava))
                    canvas.Set(x, y, z, Stone);
            }
}

}  // namespace

void LaySoil(Canvas& canvas, const Ground& ground, uint64_t seed, bool isFlat) {
    // Open is -1 so that the first solid cell counts up to depth 0, the top layer. Deep exceeds
    // the thickest set of layers, Painted with 24, so what follows it is plain stone.
    static constexpr int Open = -1, Deep = 100;
    const Noise patches(seed, 40, 26);
    std::array<const Layers*, 256> layers;
    std::array<int, 256> depths;
    depths.fill(Open);
    for (int x = 0; x < 16; x++)
        for (int z = 0; z < 16; z++) {
            const float patch = patches.Octaves(2, ground.x + x, ground.z + z);
            layers[size_t(z + 16 * x)] =
                isFlat ? &Grass : &LayersOf(ground.BiomeAt(x, z), ground.TopAt(x, z), ground.SteepAt(x, z), patch);
        }

    // At least sea level, or the water above a low sea floor would be left out as air.
    const int highest = std::max<int>(*std::max_element(ground.tops.begin(), ground.tops.end()), SeaLevel);
    Dice bottom(seed, Bottom, ground.x, ground.z);
    // Has to run downwards, since each depth carries over from the cell above.
    for (int y = ChunkSizeY - 1; y >= 0; y--)
        for (int x = 0; x < 16; x++) {
            BlockData* cells = canvas.Row(x, y);
            if (y > highest) {
                for (int z = 0; z < 16; z++) StoreCell(cells[z], BlockDatas::AirBlock);
                continue;
            }
            for (int z = 0; z < 16; z++) {
                int& depth = depths[size_t(z + 16 * x)];
                BlockData cell = BlockDatas::AirBlock;
                if (ground.solid.Has(x, y, z)) {
                    depth++;
                    const bool isAboveCave = y > 0 && ground.caves.Has(x, y - 1, z);
                    cell = SoilAt(*layers[size_t(z + 16 * x)], depth, y, isAboveCave, isFlat);
                    // Height 0 is solid bedrock. In normal worlds it thins out above: a roll of 0
                    // to 3 must reach y, so three in four at height 1, half at 2 and a quarter at
                    // 3.
                    if (y < 4 && (y == 0 || (!isFlat && bottom.Below(4) >= y))) cell = BlockDatas::BedrockBlock;
                } else if (ground.caves.Has(x, y, z)) {
                    // Below the first roof nothing grows any more.
                    if (depth != Open) depth = Deep;
                    if (y <= LavaLevel) cell = BlockDatas::LavaBlock;
                } else {
                    depth = Open;
                    // Water fills open cells up to sea level but not caves, which were handled
                    // above and stay dry.
                    if (y <= SeaLevel && !isFlat) cell = BlockDatas::WaterBlock;
                }
                StoreCell(cells[z], cell);
            }
        }
    const Noise shores(seed, 42, 4.6);
    // Lakes go in before the ores, so the stone of their beds can hold ore too.
    for (const Lake& lake : ground.lakes) FillLake(canvas, lake, shores);
    if (!isFlat) AddOres(canvas, ground, seed);
}

}  // namespace Vantor::NativePlugin::Terrain
