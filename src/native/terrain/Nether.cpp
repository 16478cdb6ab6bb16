/*
 * Builds one chunk of the Nether from the seed and the chunk's position. Fill works out the solid
 * cells once, writes each column from the ceiling down, then lays veins, lights and growth over
 * it. The order matters, because the later passes look at what is already there: veins replace
 * only netherrack, and fungi fill only air. Fungi may cross chunk borders, so AddGrowth also runs
 * for the eight neighbours and derives their rock anew, which lets each chunk draw its own part of
 * the same fungus without reading another chunk.
 */
#include "native/terrain/Nether.h"

#include <algorithm>

#include "native/terrain/Dice.h"
#include "native/terrain/World.h"

namespace Vantor::NativePlugin::Terrain {

namespace {

constexpr int LavaSea = 31, Ceiling = 127;
constexpr BlockData Rock = BlockDatas::Netherrack, Wart{ItemId::Nether_Wart_Block}, Stem{ItemId::Hardened_Clay},
                    Air = BlockDatas::AirBlock;

}  // namespace

NetherMaker::NetherMaker(uint64_t seed)
    : _seed(seed),
      _halls(seed, 60, 74),
      _rough(seed, 61, 27),
      _floor(seed, 62, 95),
      _regions(seed, 63, 230),
      _embers(seed, 64, 170),
      _patches(seed, 65, 22) {}

// Soul valleys and groves take the opposite ends of one noise; the embers are asked for only in
// the band between them.
NetherMaker::Region NetherMaker::RegionAt(int x, int z) const {
    const float region = _regions.Octaves(2, x, z);
    if (region < -0.26f) return Region::SoulValley;
    if (region > 0.26f) return Region::Grove;
    return _embers.Octaves(2, x, z) > 0.34f ? Region::Embers : Region::Wastes;
}

CellSet NetherMaker::RockOf(int x, int z) const {
    // The density is sampled at every fourth block and blended between. Five points span 16 blocks
    // because the last lies on the next chunk's first, so the rock meets at the border; the extra
    // row likewise closes the topmost cells.
    constexpr int Step = 4, Rows = ChunkSizeY / Step + 1;
    std::array<float, 25 * Rows> density;
    for (int i = 0; i < 5; i++)
        for (int k = 0; k < 5; k++) {
            const double wx = x + Step * i, wz = z + Step * k;
            const float land = 8 * _floor.At(wx, wz);
            for (int row = 0; row < Rows; row++) {
                const double y = Step * row;
                const float floor = 33 + land, height = float(y);
                float d = 1.15f * _halls.At(wx, 1.7 * y, wz) + 0.34f * _rough.At(wx, 1.3 * y, wz) - 0.12f;
                // Above 0 is rock. These ramps thicken floor and ceiling, and between them the
                // noise decides alone. With land at 0 the floor's share grows from y = 43 down to
                // 19, so at 31 it is half of 1.6.
                d += 1.6f * Ramp(floor + 10, floor - 14, height) + 1.8f * Ramp(98, 124, height);
                density[size_t(25 * row + 5 * i + k)] = d;
            }
        }
    CellSet rock;
    for (int cx = 0; cx < 16; cx++)
        for (int cz = 0; cz < 16; cz++) {
            const float tx = float(cx % Step) / Step, tz = float(cz % Step) / Step;
            auto plane = [&](int row) {
                // Steps of 5 go along x and steps of 1 along z. For cx = 6 this starts at the
                // second point with tx = 0.5; cx = 15 starts at the fourth, so the fifth is the
                // furthest one read.
                const float* d = &density[size_t(25 * row + 5 * (cx / Step) + cz / Step)];
                return Mix(Mix(d[0], d[5], tx), Mix(d[1], d[6], tx), tz);
            };
            for (int row = 0; row + 1 < Rows; row++) {
                // From low = -0.3 to high = 0.5 the four cells get -0.3, -0.1, 0.1 and 0.3, so the
                // upper two are rock.
                const float low = plane(row), high = plane(row + 1);
                for (int dy = 0; dy < Step; dy++)
                    if (Mix(low, high, float(dy) / Step) > 0) rock.Add(cx, Step * row + dy, cz);
            }
        }
    return rock;
}

void NetherMaker::Fill(nChunk& record) const {
    Canvas canvas(record);
    const CellSet rock = RockOf(canvas.x, canvas.z);
    Dice dice(_seed, Bottom, canvas.x, canvas.z);
    for (int cx = 0; cx < 16; cx++)
        for (int cz = 0; cz < 16; cz++) {
            const int x = canvas.x + cx, z = canvas.z + cz;
            const Region region = RegionAt(x, z);
            const float patch = _patches.Octaves(2, x, z);
            // Counts rock cells below the last open one, with -1 for none yet. Each open cell
            // resets it, so every floor in a column gets its own surface.
            int depth = -1;
            for (int y = Ceiling; y >= 0; y--) {
                const int edge = std::min(y, Ceiling - y);
                BlockData cell = Air;
                // The outermost cell is always bedrock; the next four thin out, from four chances
                // in five to one in five.
                if (edge == 0 || (edge < 5 && dice.Below(5) >= edge)) {
                    cell = BlockDatas::BedrockBlock;
                } else if (rock.Has(cx, y, cz)) {
                    depth = depth < 0 ? 0 : depth + 1;
                    cell = Rock;
                    const bool isSurface = depth < 3 && y < 100;
                    // A cell whose patch fails its region's test falls through to the last one, so
                    // the shores from y = 28 to 33 can still turn to soul sand or gravel in any
                    // region.
                    if (isSurface && region == Region::SoulValley && patch > -0.35f)
                        cell = patch > 0.45f ? BlockDatas::GravelBlock : BlockDatas::SoulSand;
                    else if (isSurface && region == Region::Grove && depth == 0 && patch > -0.15f)
                        cell = Wart;
                    else if (isSurface && region == Region::Embers && patch > 0.12f)
                        cell = patch > 0.3f ? BlockDatas::MagmaBlock : BlockDatas::GravelBlock;
                    else if (isSurface && y <= LavaSea + 2 && y >= LavaSea - 3)
                        cell = patch > 0.2f ? BlockDatas::SoulSand : patch < -0.3f ? BlockDatas::GravelBlock : Rock;
                } else {
                    depth = -1;
                    if (y <= LavaSea) cell = BlockDatas::LavaBlock;
                }
                canvas.Set(x, y, z, cell);
            }
        }

    Dice veins(_seed, Ores, canvas.x, canvas.z);
    for (int i = 0; i < 22; i++) {
        const bool isQuartz = i < 18;
        int x = canvas.x + veins.Between(2, 13), y = isQuartz ? veins.Between(8, 118) : veins.Between(24, 38),
            z = canvas.z + veins.Between(2, 13);
        for (int n = 0; n < 12; n++) {
            const uint32_t way = veins.Next();
            if (canvas.Holds(x, y, z) && canvas.IdAt(x, y, z) == ItemId::Netherrack)
                canvas.Set(x, y, z, isQuartz ? BlockDatas::NetherQuartzOre : BlockDatas::MagmaBlock);
            // Three base-3 digits of one draw make the step: 14 gives 2, 1, 1, which moves x by 1
            // and leaves y and z.
            x += int(way % 3) - 1, y += int(way / 3 % 3) - 1, z += int(way / 9 % 3) - 1;
        }
    }
    AddLights(canvas, rock);
    // One ring of neighbours is enough, as no hat reaches further than 4 blocks from its stem.
    for (int dx = -16; dx <= 16; dx += 16)
        for (int dz = -16; dz <= 16; dz += 16) AddGrowth(canvas, canvas.x + dx, canvas.z + dz);
    for (int i = 0; i < 256; i++) record.Biomes[i] = uint8_t(BiomeId::Hell);
}

/// What keeps inside the column: glowing stone under the ceilings, lava that falls into the sea, fires and warts.
void NetherMaker::AddLights(Canvas& canvas, const CellSet& rock) const {
    Dice dice(_seed, Landmarks, canvas.x, canvas.z);
    // Takes coordinates within the chunk and asks the rock, not the canvas, so lava counts as
    // open. The limit of 123 keeps clear of the ceiling's bedrock, which starts there.
    auto isOpen = [&](int x, int y, int z) { return y > 0 && y < 123 && !rock.Has(x, y, z); };
    for (int i = 0; i < 5; i++) {
        const int cx = dice.Between(3, 12), cz = dice.Between(3, 12), from = dice.Between(45, 118);
        const int size = dice.Between(8, 34);
        int y = from;
        while (y < 122 && isOpen(cx, y, cz)) y++;
        // False if the start was inside rock or no ceiling was met. The walk below still runs
        // then, so that the dice stand the same for the next light.
        const bool hangs = y > from && y < 122;
        // It grows downwards and sideways from where it hangs.
        int x = cx, z = cz, at = y - 1;
        for (int n = 0; n < size; n++) {
            if (hangs && isOpen(x, at, z)) canvas.Set(canvas.x + x, at, canvas.z + z, BlockDatas::Glowstone);
            const int way = dice.Below(7);
            if (way == 0 && at > y - 6)
                at--;
            else if (way < 3)
                x = std::clamp(x + (way == 1 ? 1 : -1), cx - 3, cx + 3);
            else if (way < 5)
                z = std::clamp(z + (way == 3 ? 1 : -1), cz - 3, cz + 3);
            else if (way == 5)
                x = cx, z = cz, at = y - 1;
        }
    }
    if (dice.Chance(0.16f)) {
        const int cx = dice.Between(1, 14), cz = dice.Between(1, 14);
        int y = LavaSea + 1;
        while (y < 120 && isOpen(cx, y, cz)) y++;
        // Needs open lava below and a ceiling from 60 to 117. This leaves the whole method, so the
        // lava fall has to remain its last step.
        if (!isOpen(cx, LavaSea, cz) || y < 60 || y >= 118) return;
        canvas.Set(canvas.x + cx, y, canvas.z + cz, BlockDatas::LavaBlock);
        const BlockData falling({.ItemId = ItemId::Flowing_Lava, .Height = BlockData::GetLavaHeightFromDepth(1)});
        for (int at = y - 1; at > LavaSea; at--) canvas.Set(canvas.x + cx, at, canvas.z + cz, falling);
    }
}

/// The giant fungi, fires and warts that are rooted in the column at (x, z).
void NetherMaker::AddGrowth(Canvas& canvas, int x, int z) const {
    const bool isOwn = x == canvas.x && z == canvas.z;
    Dice dice(_seed, Trees, x, z);
    const bool hasFungi = RegionAt(x + 8, z + 8) == Region::Grove;
    if (!hasFungi && !isOwn) return;
    const CellSet rock = RockOf(x, z);
    // Gives 0 for a start inside rock and LavaSea if no floor lies above the sea, so callers
    // reject both with one comparison.
    auto floorBelow = [&](int cx, int cz, int from) {
        int y = from;
        while (y > LavaSea && !rock.Has(cx, y, cz)) y--;
        return y == from ? 0 : y;
    };
    if (hasFungi)
        for (int i = 0; i < 4; i++) {
            const int cx = dice.Below(16), cz = dice.Below(16), y = floorBelow(cx, cz, dice.Between(40, 90));
            const int height = dice.Between(5, 15), radius = height < 7 ? 2 : dice.Between(2, 4);
            const uint32_t look = dice.Next();
            // Comes after all draws of this round, so a fungus without ground does not change the
            // ones that follow.
            if (y <= LavaSea) continue;
            Dice shape(_seed, look, x + cx, z + cz);
            auto put = [&](int dx, int dy, int dz, BlockData cell) {
                const int wx = x + cx + dx, wy = y + dy, wz = z + cz + dz;
                if (canvas.Holds(wx, wy, wz) && wy < 122 && canvas.IdAt(wx, wy, wz) == ItemId::Air)
                    canvas.Set(wx, wy, wz, cell);
            };
            // A round hat with a hanging rim, lit from inside.
            for (int dy = -2; dy <= 1; dy++)
                for (int dx = -radius; dx <= radius; dx++)
                    for (int dz = -radius; dz <= radius; dz++) {
                        const int r = dy == 1 ? radius - 1 : radius, far = dx * dx + dz * dz;
                        const bool isRagged = shape.Chance(0.45f), glows = shape.Chance(0.13f);
                        // For a radius of 3 the limit is 10: (3, 1) belongs to the hat and (3, 2)
                        // does not. Below the hat's middle layer only the rim remains, which
                        // leaves the centre free for the stem.
                        if (far > r * r + 1) continue;
                        const bool isRim = far > (radius - 1) * (radius - 1);
                        if (dy < 0 && (!isRim || (dy == -2 && isRagged))) continue;
                        put(dx, height + dy, dz, dy == 0 && glows ? BlockDatas::Glowstone : Wart);
                    }
            for (int dy = 1; dy < height; dy++) put(0, dy, 0, Stem);
        }
    if (!isOwn) return;
    for (int i = 0; i < 10; i++) {
        const int cx = dice.Below(16), cz = dice.Below(16), y = floorBelow(cx, cz, dice.Between(36, 100));
        const uint32_t look = dice.Next();
        const int wx = x + cx, wz = z + cz;
        // The cell above may hold a stem or lava by now. What grows is chosen by the block found
        // on the canvas, so ore, magma and glowstone stay bare.
        if (y <= LavaSea || canvas.IdAt(wx, y + 1, wz) != ItemId::Air) continue;
        const ItemId under = canvas.IdAt(wx, y, wz);
        if (under == ItemId::Soul_Sand_Block)
            canvas.Set(wx, y + 1, wz, BlockData(ItemId::Nether_Wart, uint8_t(look & 3)));
        else if (under == ItemId::Netherrack && !hasFungi && i < 4)
            canvas.Set(wx, y + 1, wz, BlockDatas::FireBlock);
        else if (under == ItemId::Nether_Wart_Block || under == ItemId::Gravel)
            canvas.Set(wx, y + 1, wz, look & 1 ? BlockDatas::RedMushroomBlock : BlockDatas::BrownMushroomBlock);
    }
}

}  // namespace Vantor::NativePlugin::Terrain
