/*
 * Dresses a finished column in two passes. PlantSurface sets cactus, sugar cane and lily pads
 * first, then at most one small plant on each top cell whose upper neighbour is still air.
 * CoverWithSnow looks down from the sky for the highest block and lays snow on it or freezes it.
 * Both judge by the blocks already in the canvas, so soil and water have to be there before them,
 * and whatever should carry snow has to stand before the second pass. Each pass has its own dice
 * for the column.
 */
#include "native/terrain/Plants.h"

#include "native/terrain/Dice.h"
#include "native/terrain/World.h"

namespace Vantor::NativePlugin::Terrain {

using enum BiomeId;

namespace {

/// Plants of one block upon another, and pads on the water. They keep off the column's border, where they can't see
/// what stands beside them.
void PlantTallOnes(Canvas& canvas, const Ground& ground, uint64_t seed) {
    Dice dice(seed, Plants + 1, ground.x, ground.z);
    const Noise reeds(seed, 43, 19);
    for (int x = 1; x < 15; x++)
        for (int z = 1; z < 15; z++) {
            // Roll and height are drawn before any test, so what one cell holds doesn't shift the
            // rolls of the cells after it.
            const float roll = dice.Unit();
            const int height = dice.Between(1, 3), wx = ground.x + x, wz = ground.z + z, y = ground.TopAt(x, z);
            const BiomeId biome = ground.BiomeAt(x, z);
            // Ground that lies under the sea can carry nothing but a lily pad, which needs water
            // at sea level and air right above it.
            if (y < SeaLevel) {
                const bool isOpen = canvas.IdAt(wx, SeaLevel + 1, wz) == ItemId::Air;
                if (biome == Swamp && roll < 0.07f && isOpen && canvas.IdAt(wx, SeaLevel, wz) == ItemId::Flowing_Water)
                    canvas.Set(wx, SeaLevel + 1, wz, BlockDatas::BlockLilyPad);
                continue;
            }
            const ItemId soil = canvas.IdAt(wx, y, wz);
            const bool isSand = soil == ItemId::Sand;
            // Counts how many of the four cells beside this one hold `id` at height `at`. This
            // reaches one cell outwards, hence the loops from 1 to 14.
            auto besides = [&](int at, ItemId id) {
                return int(canvas.IdAt(wx - 1, at, wz) == id) + int(canvas.IdAt(wx + 1, at, wz) == id) +
                       int(canvas.IdAt(wx, at, wz - 1) == id) + int(canvas.IdAt(wx, at, wz + 1) == id);
            };
            // Grows upwards until `height` is reached or a cell is taken, so a plant may end up
            // shorter than rolled or not appear. With `needsRoom` all four sides must be air too:
            // a cactus of height 3 with a block beside its second cell stays one cell high.
            auto grow = [&](BlockData plant, bool needsRoom) {
                for (int at = y + 1; at <= y + height; at++) {
                    if (canvas.IdAt(wx, at, wz) != ItemId::Air || (needsRoom && besides(at, ItemId::Air) < 4)) return;
                    canvas.Set(wx, at, wz, plant);
                }
            };
            if (isSand && (biome == Desert || biome == desert_hills || biome == mesa) && roll < 0.008f)
                grow(BlockDatas::CactusBlock, true);
            else if (y == SeaLevel && (isSand || soil == ItemId::Grass_Block || soil == ItemId::Dirt) &&
                     biome != cold_beach && roll < 0.75f * Ramp(0.05f, 0.4f, reeds.At(wx, wz)) &&
                     besides(y, ItemId::Flowing_Water) > 0)
                grow(BlockDatas::SugarCanesBlock, false);
        }
}

/// The chances of a cell of meadow, before its noise changes them.
struct Growth {
    // Two slices of the same roll: flowers take the lowest part and grass the part right above it.
    float grass, flowers;
    BlockData blade;
};

// The low bits of `choice` mix the blades: one fern in four in jungles, one in two in the taigas.
Growth GrowthOf(BiomeId biome, uint32_t choice) {
    constexpr BlockData Grass = BlockDatas::TallGrassBlock, Fern = BlockDatas::FernBlock;
    switch (biome) {
        case Flat: return {0.03f, 0.004f, Grass};
        case plains: return {0.30f, 0.03f, Grass};
        case mutated_plains: return {0.30f, 0.10f, Grass};
        case mutated_forest: return {0.12f, 0.30f, Grass};
        case Savanna:
        case savanna_rock: return {0.42f, 0.004f, BlockDatas::TallGrassWarmBlock};
        case jungle:
        case jungle_hills:
        case jungle_edge: return {0.34f, 0.012f, choice & 3 ? Grass : Fern};
        case Taiga:
        case taiga_hills:
        case redwood_taiga:
        case redwood_taiga_hills: return {0.22f, 0.004f, choice & 1 ? Fern : Grass};
        case ice_flats:
        case Tundra:
        case taiga_cold:
        case taiga_cold_hills:
        case ice_mountains:
        // Zero grass also keeps pumpkins and mushrooms away, since PlantSurface asks for a grass
        // chance above 0 before it sets them.
        case mutated_ice_flats: return {0, 0, Grass};
        default: return {0.16f, 0.015f, Grass};
    }
}

/// Each meadow has its own two kinds.
BlockData FlowerAt(int x, int z, BiomeId biome, uint32_t choice, const Noise& meadows) {
    static constexpr BlockData Flowers[] = {
        BlockDatas::DandelionBlock,      BlockDatas::PoppyBlock,          BlockDatas::AzureBluetBlock,
        BlockDatas::OxeyeDaisyBlock,     BlockDatas::AlliumBlock,         BlockDatas::RedTulipBlock,
        BlockDatas::OrangeTulipBlock,    BlockDatas::WhiteTulipBlock,     BlockDatas::PinkTulipBlock,
        BlockData(ItemId::Sunflower, 1), BlockData(ItemId::Sunflower, 4), BlockData(ItemId::Sunflower, 5)};
    if (biome == Swamp) return BlockDatas::BlueOrchidBlock;
    if (biome == mutated_plains) return choice & 7 ? BlockDatas::SunflowerBlock : BlockDatas::DandelionBlock;
    // Coordinates divided by 3 make a kind reach three times as far as a patch of density. Adding
    // 13 keeps the number positive for the cast below. Noise of 0.3 gives 15, so the two kinds are
    // 15 and 16, which wrap to entries 3 and 4: oxeye daisy and allium.
    const int kind = int(13 + 7 * meadows.At(x / 3.0, z / 3.0 + 900)) + int(choice & 1);
    return Flowers[size_t(kind) % std::size(Flowers)];
}

}  // namespace

void PlantSurface(Canvas& canvas, const Ground& ground, uint64_t seed) {
    PlantTallOnes(canvas, ground, seed);
    Dice dice(seed, Plants, ground.x, ground.z);
    const Noise meadows(seed, 41, 34);
    for (int x = 0; x < 16; x++)
        for (int z = 0; z < 16; z++) {
            const float roll = dice.Unit();
            const uint32_t choice = dice.Next();
            const int wx = ground.x + x, wz = ground.z + z, y = ground.TopAt(x, z);
            // A tall plant, water or anything else above the top keeps the cell as it is. Both
            // dice were already drawn, so skipping doesn't disturb later cells.
            if (y >= 120 || canvas.IdAt(wx, y + 1, wz) != ItemId::Air) continue;
            const BlockData soil = canvas.At(wx, y, wz);
            const ItemId under = soil.InnerItemId();
            const BiomeId biome = ground.BiomeAt(x, z);
            auto put = [&](BlockData plant) { canvas.Set(wx, y + 1, wz, plant); };
            if (under == ItemId::Sand) {
                const bool isDesert = biome == Desert || biome == desert_hills || biome == mesa || biome == mesa_rock;
                if (isDesert && roll < 0.012f) put(BlockDatas::DeadBushBlock);
                continue;
            }
            if (under == ItemId::Mycelium) {
                if (roll < 0.06f) put(choice & 1 ? BlockDatas::RedMushroomBlock : BlockDatas::BrownMushroomBlock);
                continue;
            }
            if (under != ItemId::Grass_Block && under != ItemId::Dirt) continue;
            const float meadow = meadows.At(wx, wz);
            Growth growth = GrowthOf(biome, choice);
            growth.grass *= 0.45f + 1.1f * Ramp(-0.5f, 0.5f, meadow);
            // Flowers swing harder with the noise than grass does: their factor adds 3.2 times the
            // ramp to 0.2, against 1.1 times to 0.45. That makes dense flower patches with thin
            // ground between.
            growth.flowers *= 0.2f + 3.2f * Ramp(0.1f, 0.6f, meadow);
            // One roll decides everything. In plains, before the noise changes the chances, a roll
            // below 0.03 is a flower, one below 0.33 is grass, and the rest stays bare except for
            // the rare finds at the upper end.
            if (roll < growth.flowers) {
                put(FlowerAt(wx, wz, biome, choice, meadows));
            } else if (roll < growth.flowers + growth.grass) {
                put(growth.blade);
            } else if (roll > 0.9985f && biome != Flat && growth.grass > 0) {
                // Dark woods turn the whole tail above 0.9985 into mushrooms. Elsewhere only its
                // last fifth, above 0.9997, gives a melon or a pumpkin.
                const bool isDark =
                    biome == roofed_forest || biome == Swamp || biome == redwood_taiga || biome == Taiga;
                if (isDark)
                    put(choice & 1 ? BlockDatas::RedMushroomBlock : BlockDatas::BrownMushroomBlock);
                else if (roll > 0.9997f)
                    put(biome == jungle ? BlockData(ItemId::Melon_block) : BlockData(ItemId::Pumpkin, 1));
            }
        }
}

void CoverWithSnow(Canvas& canvas, const Ground& ground, uint64_t seed) {
    Dice dice(seed, Plants + 100, ground.x, ground.z);
    for (int x = 0; x < 16; x++)
        for (int z = 0; z < 16; z++) {
            const int wx = ground.x + x, wz = ground.z + z, roll = dice.Below(5);
            const BiomeId biome = ground.BiomeAt(x, z);
            const bool isCold = biome == ice_flats || biome == Tundra || biome == taiga_cold ||
                                biome == taiga_cold_hills || biome == ice_mountains || biome == mutated_ice_flats ||
                                biome == frozen_ocean || biome == frozen_river || biome == cold_beach;
            const bool isHot = biome == mesa || biome == mesa_rock || biome == Savanna || biome == savanna_rock ||
                               biome == Desert || biome == desert_hills || biome == jungle || biome == jungle_hills;
            if (isHot) continue;
            // Cold land is white from the sea upwards. Elsewhere, hot land aside, snow starts at
            // 98 plus the roll, so the snow line is ragged instead of level.
            const int from = isCold ? SeaLevel : 98 + roll;
            // Starts one below the upper limit so that the snow at y + 1 still fits into the
            // column.
            int y = ChunkSizeY - 2;
            while (y >= from && canvas.IdAt(wx, y, wz) == ItemId::Air) y--;
            if (y < from) continue;
            const BlockData top = canvas.At(wx, y, wz);
            switch (top.InnerItemId()) {
                case ItemId::Flowing_Water:
                    // Water above sea level stays open even in the cold, and new ice gets no snow.
                    if (isCold && y == SeaLevel) canvas.Set(wx, y, wz, BlockDatas::IceBlock);
                    break;
                // Grass takes its snowy look and then falls through to get the layer on top as
                // well.
                case ItemId::Grass_Block: canvas.Set(wx, y, wz, BlockDatas::GrassBlockSnow); [[fallthrough]];
                case ItemId::Stone:
                case ItemId::Dirt:
                case ItemId::Gravel:
                case ItemId::Sand:
                case ItemId::Leaves:
                case ItemId::Snow_Block:
                case ItemId::Moss_Stone:
                case ItemId::Cobblestone:
                case ItemId::Wooden_Planks:
                case ItemId::Wood:
                    canvas.Set(wx, y + 1, wz, BlockData({.ItemId = ItemId::Snow, .Height = 2, .AdditionalData = 1}));
                    break;
                // The scan stops at the highest block of any kind, so a flower or a blade of grass
                // keeps its cell free of snow.
                default: break;
            }
        }
}

}  // namespace Vantor::NativePlugin::Terrain
