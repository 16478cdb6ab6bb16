// Draws a generated world from above, to look at what the terrain generator makes of a seed.
#include <png.h>

#include <algorithm>
#include <cmath>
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
    // Clamps before narrowing, so that light above 1 ends in full brightness instead of wrapping
    // round: 250 at 1.15 would be 287 and becomes 255.
    Colour Lit(float light) const {
        auto scale = [light](uint8_t part) { return uint8_t(std::clamp(float(part) * light, 0.0f, 255.0f)); };
        return {scale(r), scale(g), scale(b)};
    }
};

// Expects rows from the top down, three bytes a pixel without gaps, which is how a vector of
// Colour lies in memory. The stride of 0 lets libpng work it out from the width. Gives false if
// the file can't be written.
bool Write(const char* path, int width, int height, const void* pixels) {
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = uint32_t(width);
    image.height = uint32_t(height);
    image.format = PNG_FORMAT_RGB;
    return png_image_write_to_file(&image, path, 0, pixels, 0, nullptr);
}

// Picks a plain colour for each kind of block, with the decor id choosing between variants. The
// map and the view both use it, so a change here shows in both. Blocks that aren't listed come out
// in a loud pink, which makes them easy to spot.
Colour ColourOf(BlockData cell) {
    switch (cell.InnerItemId()) {
        case ItemId::Grass_Block:
            if (cell.DecorId() == 1) return {232, 240, 244};
            return cell.DecorId() == 2 ? Colour{164, 160, 78} : Colour{104, 158, 62};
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
            // Decor ids beyond the table take its last colour; the limit has to follow the table's
            // length.
            return Leaves[std::min<int>(cell.DecorId(), 5)];
        }
        case ItemId::Wood: return {104, 80, 48};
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
        case ItemId::Stained_Clay:
            return cell.InnerItemId() == ItemId::Stained_Clay && !cell.DecorId() ? Colour{220, 200, 184}
                                                                                 : Colour{168, 96, 62};
        case ItemId::Mycelium: return {122, 106, 116};
        case ItemId::Netherrack: return {112, 44, 42};
        case ItemId::Soul_Sand_Block: return {84, 64, 52};
        case ItemId::Glowstone: return {250, 214, 130};
        case ItemId::Nether_Wart_Block: return {150, 10, 14};
        case ItemId::Magma_Block: return {180, 76, 24};
        case ItemId::Cactus: return {20, 120, 36};
        case ItemId::Shrub: return cell.DecorId() == 4 ? Colour{190, 180, 90} : Colour{92, 152, 56};
        case ItemId::Dandelion:
        case ItemId::Sunflower: return {250, 220, 50};
        case ItemId::Flower: {
            static constexpr Colour Petals[] = {{220, 30, 30},   {60, 160, 230},  {190, 110, 230},
                                                {230, 235, 240}, {210, 40, 40},   {240, 140, 40},
                                                {235, 235, 235}, {240, 170, 200}, {240, 240, 240}};
            // Nine colours, so 8 is the last index; higher decor ids share it.
            return Petals[std::min<int>(cell.DecorId(), 8)];
        }
        case ItemId::Vines: return {50, 104, 30};
        case ItemId::Dead_Bush: return {140, 96, 40};
        case ItemId::Torch:
        case ItemId::Lantern: return {255, 220, 120};
        case ItemId::Fire: return {255, 160, 40};
        case ItemId::Glass_Pane: return {200, 226, 232};
        case ItemId::Sandstone_Stairs:
        case ItemId::Stone_Slab: return {214, 202, 150};
        case ItemId::Oak_Fence:
        case ItemId::Wooden_door: return {150, 108, 60};
        case ItemId::Hay_Bale: return {214, 180, 50};
        case ItemId::Wool:
        case ItemId::Carpet: return cell.DecorId() ? Colour{190, 50, 46} : Colour{236, 236, 232};
        case ItemId::Carrot_Block:
        case ItemId::Potato_Block:
        case ItemId::Beetroot_Block: return {80, 160, 50};
        case ItemId::Red_Nether_Brick: return {90, 10, 14};
        case ItemId::Nether_Quartz_Ore: return {140, 80, 76};
        case ItemId::Nether_Wart:
        case ItemId::Red_Mushroom: return {200, 30, 30};
        case ItemId::Brown_Mushroom: return {160, 120, 90};
        case ItemId::Bedrock: return {50, 50, 52};
        case ItemId::Gold_Ore: return {220, 190, 90};
        case ItemId::Redstone_Ore: return {180, 40, 40};
        case ItemId::Diamond_Ore: return {110, 220, 220};
        case ItemId::Lapis_Lazuli_Ore: return {50, 70, 190};
        case ItemId::Emerald_Ore: return {60, 210, 110};
        case ItemId::Rail: return {150, 140, 130};
        case ItemId::Cobweb: return {230, 230, 230};
        case ItemId::Chest:
        case ItemId::Crafting_Table:
        case ItemId::Bookshelf:
        case ItemId::Cocoa: return {150, 100, 40};
        case ItemId::Pumpkin: return {220, 130, 20};
        case ItemId::Melon_block: return {110, 170, 40};
        case ItemId::Bed: return {180, 30, 30};
        case ItemId::Furnace:
        case ItemId::Cauldron:
        case ItemId::Anvil:
        case ItemId::Monster_Spawner: return {74, 76, 82};
        case ItemId::Coal_Ore:
        case ItemId::Iron_Ore: return {104, 100, 98};
        default: return {200, 60, 200};
    }
}

// Scatters the biome's number over the three channels, so that neighbouring numbers get unlike
// colours and a biome keeps its colour from run to run. Each channel lies between 60 and 239,
// never near black. Biome 1 gives 218, 115, 181.
Colour ColourOf(BiomeId biome) {
    const uint32_t hash = uint32_t(biome) * 2654435761u;
    return {uint8_t(60 + (hash >> 24) % 180), uint8_t(60 + (hash >> 16 & 255) % 180),
            uint8_t(60 + (hash >> 8 & 255) % 180)};
}

/// The first cell from above that isn't a small plant.
int TopOf(const GeneratedWorld::Column& column, int x, int z, int from) {
    // Starts at the given height and ignores what is above it; if that cell is already solid, it
    // is the answer. Height 0 isn't looked at but is what comes back when nothing was found, so
    // the result can always be used as a height.
    for (int y = from; y > 0; y--) {
        const ItemId id = column.At(x, y, z).InnerItemId();
        if (id != ItemId::Air && id != ItemId::Shrub && id != ItemId::Flower && id != ItemId::Dandelion &&
            id != ItemId::Vines && id != ItemId::Sunflower && id != ItemId::Dead_Bush)
            return y;
    }
    return 0;
}

/// A picture from inside the world: one ray for each pixel, plain colours and the sun's shadows.
class View {
public:
    // Keeps a reference only: the world has to outlive the view.
    View(GeneratedWorld& world, bool isNether) : _world(world), _isNether(isNether) {}

    // Yaw 0 looks along +z and yaw 90 along +x; a positive pitch looks down. The pixels are
    // returned row by row from the top, as Write wants them.
    std::vector<Colour> Draw(int width, int height, std::array<float, 3> eye, float yaw, float pitch) {
        constexpr float ToRadians = 3.14159265f / 180, Scale = 0.75f;
        const float cy = std::cos(yaw * ToRadians), sy = std::sin(yaw * ToRadians);
        const float cp = std::cos(pitch * ToRadians), sp = std::sin(pitch * ToRadians);
        std::vector<Colour> picture;
        for (int py = 0; py < height; py++)
            for (int px = 0; px < width; px++) {
                // Both directions are divided by the height, which keeps the pixels square. At 960
                // by 540 the left edge lies at -1.33 and the top edge at 0.75, for a forward
                // distance of 1.
                const float right = (float(px) - float(width) / 2) / float(height) * 2 * Scale;
                const float up = (float(height) / 2 - float(py)) / float(height) * 2 * Scale;
                // Tilts the ray by the pitch first; the line below then turns it by the yaw. The
                // rays aren't of unit length here, Look sees to that.
                const float forward = cp + up * sp, y = up * cp - sp;
                picture.push_back(Look(eye, {forward * sy + right * cy, y, forward * cy - right * sy}));
            }
        return picture;
    }

private:
    using Vector = std::array<float, 3>;
    // What a ray met. The axis is that of the face it came through, 0 for x, 1 for y and 2 for z,
    // and decides the shading. The distance is in blocks as long as the ray's direction has length
    // 1.
    struct Hit {
        bool found = false;
        BlockData cell;
        int axis = 1;
        float distance = 0;
        Vector point{};
    };

    // Blocks that Meets draws as loose specks instead of solid boxes. It is a wider list than the
    // one TopOf skips.
    static bool IsPlant(ItemId id) {
        return id == ItemId::Shrub || id == ItemId::Flower || id == ItemId::Dandelion || id == ItemId::Sunflower ||
               id == ItemId::Dead_Bush || id == ItemId::Crops || id == ItemId::Sugar_Canes || id == ItemId::Vines ||
               id == ItemId::Red_Mushroom || id == ItemId::Brown_Mushroom || id == ItemId::Fire ||
               id == ItemId::Nether_Wart;
    }
    // A number that looks random but depends on the place alone, the same for the whole of a cube
    // a sixteenth of a block wide. So specks and grain stay put on the blocks, from wherever they
    // are seen. The small addition keeps points that lie on a block's face from flickering between
    // two cubes through rounding.
    static uint32_t Speckle(const Vector& p) {
        uint32_t h = 0;
        for (float part : p) h = (h ^ uint32_t(int(std::floor(part * 16 + 0.01f)))) * 0x9E3779B1u, h ^= h >> 15;
        return h >> 8;
    }

    /// Walks from cell to cell; a block that fills only a part of its cell is hit only there.
    Hit Cast(const Vector& from, const Vector& way, float farthest) {
        int cell[3], step[3];
        float next[3], delta[3];
        for (int i = 0; i < 3; i++) {
            cell[i] = int(std::floor(from[size_t(i)]));
            const float w = way[size_t(i)];
            step[i] = w < 0 ? -1 : 1;
            // The way along the ray from one cell border to the next on this axis. A ray that
            // doesn't move along an axis gets a huge number, so that its border is never the
            // nearest.
            delta[i] = w == 0 ? 1e9f : std::abs(1 / w);
            // The way to the first border. From x = 2.25 with a direction of 0.5 the border at 3
            // is 0.75 away, so 1.5 along the ray, and the next ones follow 2 apart.
            next[i] = (w < 0 ? from[size_t(i)] - float(cell[i]) : float(cell[i] + 1) - from[size_t(i)]) * delta[i];
        }
        Hit hit;
        float at = 0;
        while (at < farthest) {
            // The world reaches from 0 to 127. A ray below it, or above it and not coming down,
            // can't meet anything more; one that comes down from above passes through air until it
            // gets there.
            if (cell[1] < 0 || (cell[1] > 127 && way[1] >= 0)) return hit;
            const BlockData block = cell[1] > 127 ? BlockData() : _world.At(cell[0], cell[1], cell[2]);
            const float leave = std::min({next[0], next[1], next[2]});
            if (block._itemId && Meets(block, cell, from, way, at, leave, hit)) return hit;
            // Steps over the nearest border. Its axis is remembered as the face through which the
            // next cell is entered, so it has to be set before Meets sees that cell. On a tie x
            // goes before y, and y before z.
            hit.axis = next[0] <= next[1] && next[0] <= next[2] ? 0 : next[1] <= next[2] ? 1 : 2;
            at = next[hit.axis];
            next[hit.axis] += delta[hit.axis];
            cell[hit.axis] += step[hit.axis];
        }
        return hit;
    }

    bool Meets(BlockData block, const int* cell, const Vector& from, const Vector& way, float enter, float leave,
               Hit& hit) {
        auto pointAt = [&](float t) {
            return Vector{from[0] + way[0] * t, from[1] + way[1] * t, from[2] + way[2] * t};
        };
        const ItemId id = block.InnerItemId();
        float at = enter;
        int axis = hit.axis;
        if (IsPlant(id)) {
            // A loose bunch of specks around the cell's middle.
            bool isMet = false;
            // Tries the middles of eight equal parts of the ray's way through the cell. A point
            // counts if it is within about 0.35 of the upright middle line, below the plant's
            // height, and in one of the roughly one in five small cubes that are filled.
            for (int i = 0; i < 8 && !isMet; i++) {
                at = enter + (leave - enter) * (float(i) + 0.5f) / 8;
                const Vector p = pointAt(at);
                const float dx = p[0] - float(cell[0]) - 0.5f, dz = p[2] - float(cell[2]) - 0.5f;
                const float dy = p[1] - float(cell[1]);
                isMet = dx * dx + dz * dz < 0.12f && dy < block.Height() && Speckle(p) % 5 == 0;
            }
            if (!isMet) return false;
        } else {
            // An upper slab fills its cell from the middle; other blocks stand on the cell's
            // floor.
            const bool isUpper = block.AdditionalData() == 1 && (id == ItemId::Stone_Slab || id == ItemId::Wood_Slab);
            const float low = float(cell[1]) + (isUpper ? 0.5f : 0), high = low + block.Height();
            const float y = pointAt(enter)[1];
            // The ray came in beside the filled part, and can still reach it from above or below
            // within this cell. A slab from 10 to 10.5, entered at 10.8 and falling 0.4 a block,
            // is met 0.75 further on, if the ray hasn't left by then. For a level ray the division
            // gives infinity, which the check below turns away.
            if (y > high || y < low) {
                // Through the top or bottom of the part that is there?
                const float edge = y > high ? high : low;
                at = (edge - from[1]) / way[1];
                if (at <= enter || at >= leave) return false;
                axis = 1;
            }
        }
        // Written only on a hit, because Cast goes on using the axis in it after a miss.
        hit = {true, block, axis, at, pointAt(at)};
        return true;
    }

    Colour Look(const Vector& eye, Vector way) {
        const float length = std::sqrt(way[0] * way[0] + way[1] * way[1] + way[2] * way[2]);
        // With length 1 the distances of Cast are blocks, which its limits and the haze below rely
        // on.
        for (float& part : way) part /= length;
        const Colour sky =
            _isNether ? Colour{70, 16, 12} : Colour{150, 192, 236}.Lit(1.05f - 0.25f * std::max(way[1], 0.0f));
        const Hit hit = Cast(eye, way, 190);
        if (!hit.found) return sky;
        const ItemId id = hit.cell.InnerItemId();
        // Fixed light by face, so that edges show without a real light: tops 1, undersides 0.55,
        // sides across x 0.82 and across z 0.68.
        float light = hit.axis == 1 ? (way[1] < 0 ? 1 : 0.55f) : hit.axis == 0 ? 0.82f : 0.68f;
        Vector start = hit.point;
        // Steps back a little out of the block that was hit. Otherwise the shadow rays would begin
        // inside it and find the block itself.
        start[size_t(hit.axis)] -= way[size_t(hit.axis)] > 0 ? 0.01f : -0.01f;
        const bool glows = id == ItemId::Flowing_Lava || id == ItemId::Glowstone || id == ItemId::Fire ||
                           id == ItemId::Lantern || id == ItemId::Torch || id == ItemId::Magma_Block;
        // The Nether has no sun, so light only fades with distance. Elsewhere a second ray goes
        // towards the sun; if it is blocked, a third straight up tells open shade, at 0.66, from a
        // covered place, which starts at 0.75 near the eye and sinks towards 0.35 far away.
        if (_isNether)
            light *= 0.55f + 0.5f / (1 + hit.distance * 0.03f);
        else if (Cast(start, {0.35f, 0.84f, -0.42f}, 60).found)
            light *= Cast(start, {0, 1, 0}, 40).found ? 0.35f + 0.4f / (1 + hit.distance * 0.12f) : 0.66f;
        // Replaces the shading worked out so far: what glows looks the same in shadow and on each
        // side.
        if (glows) light = 1.15f;
        // The side of a grass block is dirt up to 0.8 of its height, with a green rim above.
        Colour colour = id == ItemId::Grass_Block && hit.axis != 1 && hit.point[1] - std::floor(hit.point[1]) < 0.8f
                            ? ColourOf(Vantor::Orbweave::BlockDatas::DirtBlock)
                            : ColourOf(hit.cell);
        // A grain of 0.9 to 1.05 times the light, so that large plain surfaces don't look flat.
        colour = colour.Lit(light * (0.9f + 0.16f * float(Speckle(hit.point) % 16) / 16));
        // Nothing up to 90 blocks, half at 140 and full at 190, the very distance at which Cast
        // gives up. So the land fades into the sky instead of ending at an edge; change the two
        // together.
        const float haze = std::clamp((hit.distance - 90) / 100, 0.0f, 1.0f);
        auto mix = [haze](uint8_t near, uint8_t far) {
            return uint8_t(float(near) + (float(far) - float(near)) * haze);
        };
        return {mix(colour.r, sky.r), mix(colour.g, sky.g), mix(colour.b, sky.b)};
    }

    GeneratedWorld& _world;
    bool _isNether;
};

int Usage() {
    std::puts(
        "worldmap SEED FILE.png [--at X Z | --village] [--size COLUMNS] [--every N] [--biomes] [--nether] [--flat]\n"
        "         [--look HEIGHT YAW PITCH]\n"
        "  --size   columns along each side (32)\n"
        "  --every  draw only each Nth column, for a wide view (1)\n"
        "  --biomes colour the biomes instead of the blocks");
    return 2;
}

}  // namespace

int main(int count, char** arguments) {
    if (count < 3) return Usage();
    int atX = 0, atZ = 0, size = 32, every = 1, from = 127;
    bool showsBiomes = false, isNether = false, isFlat = false, looks = false, seeksVillage = false;
    float look[3] = {};
    for (int i = 3; i < count; i++) {
        // An option counts only if its values follow it. "--at 5" at the end of the line matches
        // nothing and so ends in the usage text.
        auto is = [&](const char* name, int values) { return !std::strcmp(arguments[i], name) && i + values < count; };
        if (is("--at", 2)) {
            atX = std::atoi(arguments[i + 1]), atZ = std::atoi(arguments[i + 2]), i += 2;
        } else if (is("--size", 1)) {
            size = std::max(1, std::atoi(arguments[++i]));
        } else if (is("--every", 1)) {
            every = std::max(1, std::atoi(arguments[++i]));
        } else if (is("--village", 0)) {
            seeksVillage = true;
        } else if (is("--look", 3)) {
            looks = true;
            for (float& part : look) part = float(std::atof(arguments[++i]));
        } else if (is("--from", 1)) {
            from = std::clamp(std::atoi(arguments[++i]), 1, 127);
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
    if (seeksVillage) {
        // Has to exist before the search: the call below is handed no world.
        const GeneratedWorld world(std::atoll(arguments[1]), GeneratedWorld::Upper, isFlat);
        const Vector2i from(atX, atZ);
        Vector2i village;
        int32_t found = 0;
        Vantor::NativePlugin::nFindNearestVillage(&from, INT32_MAX, &village, &found);
        if (!found) return std::puts("no village"), 1;
        // Moves on by half a column each way. Both kinds of picture are then centred there, and
        // the printed place can be given to --at later.
        atX = village.x + 8, atZ = village.z + 8;
        std::printf("village at %d %d\n", atX, atZ);
    }
    // A view from inside is a picture of its own: the size, --every, --from and the biomes play no
    // part in it.
    if (looks) {
        GeneratedWorld world(std::atoll(arguments[1]), isNether ? GeneratedWorld::Nether : GeneratedWorld::Upper,
                             isFlat);
        // Below the ground it is the first cave above that place.
        float y = look[0] + (isNether ? 0 : float(std::max(world.HeightAt(atX, atZ), isFlat ? 0 : 62)) + 1);
        // In the Nether HEIGHT is counted from the bottom of the world, elsewhere from above the
        // ground or the sea. With ground at 70, a HEIGHT of -30 starts at 41; if the first air is
        // at 47, the eye ends up at 48.6. The search stops at 120 if there is none.
        const bool isBelow = isNether || look[0] < 0;
        while (isBelow && y < 120 && world.IdAt(atX, int(y), atZ) != ItemId::Air) y++;
        if (isBelow) y = std::floor(y) + 1.6f;
        constexpr int Width = 960, Height = 540;
        const auto picture =
            View(world, isNether).Draw(Width, Height, {float(atX) + 0.5f, y, float(atZ) + 0.5f}, look[1], look[2]);
        return Write(arguments[2], Width, Height, picture.data()) ? 0 : 1;
    }
    // A column that stands for many is drawn with fewer pixels.
    const int pixels = std::max(2, 16 / every), step = 16 / pixels;
    // By default a column gets 16 pixels a side, one for each block. With --every 4 it is 4
    // pixels, each 4 blocks apart; from --every 8 on it stays at 2.
    const int width = size * pixels;
    std::vector<Colour> picture(size_t(width) * size_t(width));
    const GeneratedWorld world(std::atoll(arguments[1]), isNether ? GeneratedWorld::Nether : GeneratedWorld::Upper,
                               isFlat);
    // Starts the search for the top lower down, so that what lies above 90 doesn't hide the caves.
    if (isNether) from = std::min(from, 90);
    for (int column = 0; column < size * size; column++) {
        const int cx = column % size, cz = column / size;
        // Clearing the low four bits rounds down to a column's corner, for negative places too: -5
        // becomes -16. With 32 columns they reach from 16 before the middle to 15 after it.
        const int x = (atX & ~15) + 16 * every * (cx - size / 2), z = (atZ & ~15) + 16 * every * (cz - size / 2);
        const auto made = world.Generate(x, z);
        for (int px = 0; px < pixels; px++)
            for (int pz = 0; pz < pixels; pz++) {
                const int lx = px * step, lz = pz * step, y = TopOf(*made, lx, lz, from);
                // Neighbours are taken from this column only, so on its border a block is compared
                // with itself, which counts as level.
                const int west = TopOf(*made, std::max(lx - 1, 0), lz, from);
                const int north = TopOf(*made, lx, std::min(lz + 1, 15), from);
                const BlockData top = made->At(lx, y, lz);
                // Higher ground is lighter, and so are slopes that rise from the west or north
                // neighbour. At 70 with both neighbours at 69 it is 0.72 + 0.2 + 0.14 = 1.06. The
                // limit of 4 keeps cliffs from going black or white.
                float light = 0.72f + float(y - 40) / 150 + 0.07f * float(std::clamp(2 * y - west - north, -4, 4));
                if (top.InnerItemId() == ItemId::Flowing_Water) {
                    // Water is shaded by its depth instead: 6 deep gives 0.98, and from 30 on it
                    // stays at 0.5.
                    int bottom = y;
                    while (bottom > 0 && made->At(lx, bottom, lz).InnerItemId() == ItemId::Flowing_Water) bottom--;
                    light = 1.1f - 0.02f * float(std::min(y - bottom, 30));
                }
                const Colour colour =
                    showsBiomes ? ColourOf(BiomeId(made->biomes[size_t(lz + 16 * lx)])) : ColourOf(top);
                // The rows are filled from the bottom, so that z grows upwards in the picture and
                // x to the right.
                picture[size_t(width - 1 - (cz * pixels + pz)) * size_t(width) + size_t(cx * pixels + px)] =
                    colour.Lit(light);
            }
    }
    return Write(arguments[2], width, width, picture.data()) ? 0 : 1;
}
