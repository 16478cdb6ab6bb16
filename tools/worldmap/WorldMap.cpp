// Draws a generated world from above, to look at what the terrain generator makes of a seed.
#define STB_IMAGE_WRITE_IMPLEMENTATION
#include <stb/stb_image_write.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <cstring>

#include "shared/types/BiomeId.h"
#include "support/GeneratedWorld.h"

namespace {

using namespace Vantor::Orbweave;
using Tests::GeneratedWorld;

struct Colour {
    uint8_t r, g, b;
    Colour Lit(float light) const {
        auto scale = [light](uint8_t part) { return uint8_t(std::clamp(float(part) * light, 0.0f, 255.0f)); };
        return {scale(r), scale(g), scale(b)};
    }
};

Colour ColourOf(BlockData cell) {
    switch (cell.InnerItemId()) {
        case ItemId::Grass_Block: return cell.DecorId() == 2 ? Colour{164, 160, 78} : Colour{104, 158, 62};
        case ItemId::Dirt: return cell.DecorId() == 2 ? Colour{104, 78, 42} : Colour{134, 98, 66};
        case ItemId::Stone: return {126, 126, 128};
        case ItemId::Sand: return cell.DecorId() ? Colour{192, 106, 42} : Colour{222, 210, 156};
        case ItemId::Sandstone: return {208, 194, 140};
        case ItemId::Gravel: return {138, 132, 128};
        case ItemId::Clay_Block: return {158, 164, 176};
        case ItemId::Snow:
        case ItemId::Snow_Block: return {244, 250, 252};
        case ItemId::Ice:
        case ItemId::Packed_Ice: return {158, 188, 240};
        case ItemId::Flowing_Water: return {52, 92, 190};
        case ItemId::Flowing_Lava: return {230, 96, 18};
        case ItemId::Leaves: {
            static constexpr Colour Leaves[] = {{54, 110, 30}, {38, 78, 46},   {98, 138, 66},
                                                {40, 126, 16}, {120, 130, 40}, {34, 76, 18}};
            return Leaves[std::min<int>(cell.DecorId(), 5)];
        }
        case ItemId::Wood:
        case ItemId::Wooden_Planks:
        case ItemId::Oak_Wood_Stairs:
        case ItemId::Spruce_Wood_Stairs:
        case ItemId::Birch_Wood_Stairs:
        case ItemId::Acacia_Wood_Stairs:
        case ItemId::Dark_Oak_Wood_Stairs:
        case ItemId::Wood_Slab: return {170, 120, 66};
        case ItemId::Cobblestone:
        case ItemId::Moss_Stone:
        case ItemId::Stone_Bricks:
        case ItemId::Cobblestone_Stairs: return {104, 106, 104};
        case ItemId::Grass_Path: return {196, 166, 96};
        case ItemId::Farmland: return {92, 60, 30};
        case ItemId::Crops: return {206, 190, 60};
        case ItemId::Hardened_Clay:
        case ItemId::Stained_Clay: return {168, 96, 62};
        case ItemId::Mycelium: return {122, 106, 116};
        case ItemId::Netherrack: return {112, 44, 42};
        case ItemId::Soul_Sand_Block: return {84, 64, 52};
        case ItemId::Glowstone: return {250, 214, 130};
        case ItemId::Nether_Wart_Block: return {150, 10, 14};
        case ItemId::Magma_Block: return {180, 76, 24};
        case ItemId::Cactus: return {20, 120, 36};
        default: return {200, 60, 200};
    }
}

Colour ColourOf(BiomeId biome) {
    const uint32_t hash = uint32_t(biome) * 2654435761u;
    return {uint8_t(60 + (hash >> 24) % 180), uint8_t(60 + (hash >> 16 & 255) % 180),
            uint8_t(60 + (hash >> 8 & 255) % 180)};
}

/// The first cell from above that isn't a small plant.
int TopOf(const GeneratedWorld::Column& column, int x, int z, int from) {
    for (int y = from; y > 0; y--) {
        const ItemId id = column.At(x, y, z).InnerItemId();
        if (id != ItemId::Air && id != ItemId::Shrub && id != ItemId::Flower && id != ItemId::Dandelion &&
            id != ItemId::Vines && id != ItemId::Sunflower && id != ItemId::Dead_Bush)
            return y;
    }
    return 0;
}

int Usage() {
    std::puts(
        "worldmap SEED FILE.png [--at X Z] [--size COLUMNS] [--every N] [--biomes] [--nether] [--flat]\n"
        "  --size   columns along each side (32)\n"
        "  --every  draw only each Nth column, for a wide view (1)\n"
        "  --biomes colour the biomes instead of the blocks");
    return 2;
}

}  // namespace

int main(int count, char** arguments) {
    if (count < 3) return Usage();
    int atX = 0, atZ = 0, size = 32, every = 1;
    bool showsBiomes = false, isNether = false, isFlat = false;
    for (int i = 3; i < count; i++) {
        auto is = [&](const char* name, int values) { return !std::strcmp(arguments[i], name) && i + values < count; };
        if (is("--at", 2)) {
            atX = std::atoi(arguments[i + 1]), atZ = std::atoi(arguments[i + 2]), i += 2;
        } else if (is("--size", 1)) {
            size = std::max(1, std::atoi(arguments[++i]));
        } else if (is("--every", 1)) {
            every = std::max(1, std::atoi(arguments[++i]));
        } else if (is("--biomes", 0)) {
            showsBiomes = true;
        } else if (is("--nether", 0)) {
            isNether = true;
        } else if (is("--flat", 0)) {
            isFlat = true;
        } else {
            return Usage();
        }
    }
    // A column that stands for many is drawn with fewer pixels.
    const int pixels = std::max(2, 16 / every), step = 16 / pixels;
    const int width = size * pixels;
    std::vector<Colour> picture(size_t(width) * size_t(width));
    const GeneratedWorld world(std::atoll(arguments[1]), isNether ? GeneratedWorld::Nether : GeneratedWorld::Upper,
                               isFlat);
    const int from = isNether ? 90 : 127;
    for (int column = 0; column < size * size; column++) {
        const int cx = column % size, cz = column / size;
        const int x = (atX & ~15) + 16 * every * (cx - size / 2), z = (atZ & ~15) + 16 * every * (cz - size / 2);
        const auto made = world.Generate(x, z);
        for (int px = 0; px < pixels; px++)
            for (int pz = 0; pz < pixels; pz++) {
                const int lx = px * step, lz = pz * step, y = TopOf(*made, lx, lz, from);
                const int west = TopOf(*made, std::max(lx - 1, 0), lz, from);
                const int north = TopOf(*made, lx, std::min(lz + 1, 15), from);
                const BlockData top = made->At(lx, y, lz);
                float light = 0.72f + float(y - 40) / 150 + 0.07f * float(std::clamp(2 * y - west - north, -4, 4));
                if (top.InnerItemId() == ItemId::Flowing_Water) {
                    int bottom = y;
                    while (bottom > 0 && made->At(lx, bottom, lz).InnerItemId() == ItemId::Flowing_Water) bottom--;
                    light = 1.1f - 0.02f * float(std::min(y - bottom, 30));
                }
                const Colour colour =
                    showsBiomes ? ColourOf(BiomeId(made->biomes[size_t(lz + 16 * lx)])) : ColourOf(top);
                picture[size_t(width - 1 - (cz * pixels + pz)) * size_t(width) + size_t(cx * pixels + px)] =
                    colour.Lit(light);
            }
    }
    return stbi_write_png(arguments[2], width, width, 3, picture.data(), 3 * width) ? 0 : 1;
}
