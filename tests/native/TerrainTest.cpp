/*
 * Generates columns of whole worlds and checks that they can be repeated and that their cells,
 * heights, villages, spawns and biomes agree with each other. The plugin's queries take no world
 * as an argument and answer for the one that was made or prepared last. A test therefore builds
 * its GeneratedWorld before it asks for a spawn position or a village, and calls Prepare to return
 * to a world after another one was made.
 */
#include <gtest/gtest.h>

#include <limits>
#include <mutex>
#include <optional>
#include <thread>

#include "shared/types/BiomeId.h"
#include "support/GeneratedWorld.h"

using Tests::GeneratedWorld;
using namespace Vantor::Orbweave;

namespace {

// Compares the cells byte by byte and the maps by value, but of the spawns only their number.
bool AreEqual(const GeneratedWorld::Column& a, const GeneratedWorld::Column& b) {
    return std::memcmp(a.cells.data(), b.cells.data(), sizeof a.cells) == 0 && a.heights == b.heights &&
           a.liquidHeights == b.liquidHeights && a.biomes == b.biomes && a.biome == b.biome &&
           a.hasVillage == b.hasVillage && a.spawns.size() == b.spawns.size();
}

}  // namespace

TEST(Terrain, ColumnsDependOnlyOnSeedAndPlace) {
    const GeneratedWorld world(42);
    std::vector<std::unique_ptr<GeneratedWorld::Column>> first;
    // Walks over six by six columns, with x as the faster direction: i = 8 gives the column at
    // (32, 16).
    for (int i = 0; i < 36; i++) first.push_back(world.Generate(16 * (i % 6), 16 * (i / 6)));
    // Another world in between, another order, and far columns that push the others out of any cache.
    const GeneratedWorld other(43);
    // Also shows that AreEqual can tell two columns apart, which the comparisons below rely on.
    EXPECT_FALSE(AreEqual(*first[0], *other.Generate(0, 0)));
    // Making the other world switched the generator to seed 43, so this world has to be prepared
    // again.
    world.Prepare();
    for (int i = 35; i >= 0; i--) {
        // Each far column lies 24 columns, or 384 blocks, away in both directions, and its result
        // isn't needed.
        world.Generate(16 * (i % 6) + 24 * 16, 16 * (i / 6) - 24 * 16);
        EXPECT_TRUE(AreEqual(*first[size_t(i)], *world.Generate(16 * (i % 6), 16 * (i / 6)))) << i;
    }
}

TEST(Terrain, AnyNumberOfThreadsMakesTheSameWorld) {
    namespace Plugin = Vantor::NativePlugin;
    constexpr int Side = 6;
    const GeneratedWorld world(8);
    std::vector<std::unique_ptr<GeneratedWorld::Column>> alone(Side * Side), together(Side * Side);
    for (int i = 0; i < Side * Side; i++) alone[size_t(i)] = world.Generate(16 * (i % Side), 16 * (i / Side));
    world.Prepare();
    const Vector3i place(40, 64, 40);
    float expected = 0;
    // Asked for before the threads start, as the value that they must see while columns are being
    // generated.
    Plugin::nGetTemperature(&place, &expected);
    // Generation runs under the game's lock, queries without one.
    std::mutex lock;
    std::vector<std::thread> threads;
    for (int thread = 0; thread < 3; thread++)
        threads.emplace_back([&, thread] {
            // Each thread takes every third column, so the three share all 36 without writing to
            // the same slot.
            for (int i = thread; i < Side * Side; i += 3) {
                {
                    // The inner braces release the lock before the queries, so these can run while
                    // another thread generates.
                    std::lock_guard guard(lock);
                    together[size_t(i)] = world.Generate(16 * (i % Side), 16 * (i / Side));
                }
                float temperature = 0;
                Plugin::nGetTemperature(&place, &temperature);
                EXPECT_EQ(temperature, expected);
                // The starting points spread from 0 to 3500 along x, so the searches differ from
                // each other.
                const Vector2i from(100 * i, 0);
                Vector2i village;
                int32_t found = 0;
                Plugin::nFindNearestVillage(&from, 5000, &village, &found);
                EXPECT_EQ(found, 1);
            }
        });
    for (std::thread& thread : threads) thread.join();
    for (size_t i = 0; i < alone.size(); i++) EXPECT_TRUE(AreEqual(*alone[i], *together[i])) << i;
}

TEST(Terrain, TellsTheHeightsOfWhatItMade) {
    GeneratedWorld world(7);
    for (int x = 0; x < 64; x += 16) {
        const auto& column = world.ColumnAt(x, 0);
        EXPECT_EQ(column.counter, 15);
        for (int cx = 0; cx < 16; cx++)
            for (int cz = 0; cz < 16; cz++) {
                const int height = column.HeightAt(cx, cz);
                EXPECT_EQ(column.At(cx, 0, cz).InnerItemId(), ItemId::Bedrock);
                EXPECT_NE(column.At(cx, height, cz).InnerItemId(), ItemId::Air);
                // Walks down from the top to the highest liquid. A place without any ends at -1,
                // which is also what the column has to report.
                int liquid = 127;
                while (liquid >= 0 && column.At(cx, liquid, cz).InnerItemId() != ItemId::Flowing_Water &&
                       column.At(cx, liquid, cz).InnerItemId() != ItemId::Flowing_Lava)
                    liquid--;
                // Maps are indexed with z as the faster direction: cx = 2 and cz = 5 give 5 + 32 =
                // 37.
                EXPECT_EQ(column.liquidHeights[size_t(cz + 16 * cx)], liquid);
            }
    }
}

TEST(Terrain, PlayersStartOnDryLand) {
    for (int seed = 1; seed <= 12; seed++) {
        GeneratedWorld world(seed * 7919);
        Vector3i spawn;
        Vantor::NativePlugin::nGetSpawnPosition(&spawn);
        const auto& column = world.ColumnAt(spawn.x, spawn.z);
        // The mask finds the place within the column for negative positions too: x = -1 gives 15,
        // and with z = 18, which gives 2, the index is 2 + 240 = 242.
        const size_t at = size_t((spawn.z & 15) + 16 * (spawn.x & 15));
        // Solid ground has to be above the highest liquid, or the player would start in water or
        // lava.
        EXPECT_GT(column.heights[at], column.liquidHeights[at]) << "seed " << seed;
        EXPECT_GT(column.heights[at], 62) << "seed " << seed;
    }
}

// From the middle of the world.
static std::optional<Vector2i> NearestVillage(int32_t radius = std::numeric_limits<int32_t>::max()) {
    const Vector2i from(0, 0);
    Vector2i village;
    int32_t found = 0;
    Vantor::NativePlugin::nFindNearestVillage(&from, radius, &village, &found);
    // The position counts only if something was found, so a failed search gives nullopt and not a
    // place that looks real.
    return found ? std::optional(village) : std::nullopt;
}

TEST(Terrain, FindsTheNearestVillage) {
    GeneratedWorld world(1);
    const Vector2i village = NearestVillage().value();
    // The village is reported at the corner of a column, so both coordinates are multiples of 16.
    EXPECT_EQ(village.x % 16, 0);
    EXPECT_EQ(village.z % 16, 0);
    const auto& centre = world.ColumnAt(village.x, village.z);
    EXPECT_EQ(centre.hasVillage, 1);
    EXPECT_EQ(NearestVillage(10), std::nullopt);
    // A world made without villages has none to find.
    const GeneratedWorld empty(1, GeneratedWorld::Upper, false, R"({"Version":0,"UseVillages":false})");
    EXPECT_EQ(NearestVillage(), std::nullopt);
    EXPECT_EQ(empty.Generate(village.x, village.z)->hasVillage, 0);
}

TEST(Terrain, EveryBlockWithATileEntityIsAnnouncedOnce) {
    GeneratedWorld world(1);
    const Vector2i village = NearestVillage().value();
    int doors = 0, chests = 0;
    // Covers nine by nine columns around the village. Its position is a multiple of 16, so x and z
    // are the corners of columns, and each spawn rounded down to 16 must give them back.
    for (int x = village.x - 64; x <= village.x + 64; x += 16)
        for (int z = village.z - 64; z <= village.z + 64; z += 16) {
            const auto& column = world.ColumnAt(x, z);
            std::map<std::tuple<int, int, int>, int> announced;
            for (const auto& spawn : column.spawns) {
                EXPECT_EQ(spawn.pos.x & ~15, x);
                EXPECT_EQ(spawn.pos.z & ~15, z);
                // Counts before it compares, so a second spawn at the same place gives 2 and
                // fails.
                EXPECT_EQ(++announced[std::tuple(spawn.pos.x, spawn.pos.y, spawn.pos.z)], 1);
            }
            for (int i = 0; i < Vantor::NativePlugin::ChunkCells; i++) {
                const BlockData cell = column.cells[size_t(i)];
                const ItemId id = cell.InnerItemId();
                // The lowest bit of the decor marks the upper half of a door. Only the lower half
                // has to be announced.
                const bool isLowerDoor = id == ItemId::Wooden_door && !(cell.DecorId() & 1);
                if (!isLowerDoor && id != ItemId::Chest && id != ItemId::Torch) continue;
                doors += isLowerDoor, chests += id == ItemId::Chest;
                // Splits the index into height, x and z: 16949 is 66 * 256 + 3 * 16 + 5, so it
                // stands for height 66, x = 3 and z = 5 within the column.
                const int wx = x + (i >> 4 & 15), y = i >> 8, wz = z + (i & 15);
                EXPECT_EQ(announced.count(std::tuple(wx, y, wz)), 1u) << wx << ' ' << y << ' ' << wz;
                if (isLowerDoor) {
                    const BlockData upper = world.At(wx, y + 1, wz);
                    EXPECT_EQ(upper.InnerItemId(), ItemId::Wooden_door);
                    // The upper half repeats the lower one's decor with the lowest bit set, and
                    // has the same direction.
                    EXPECT_EQ(upper.DecorId(), cell.DecorId() | 1);
                    EXPECT_EQ(upper.DirectionsFalling(), cell.DirectionsFalling());
                }
            }
        }
    // Without these the test would pass on a village in which nothing was found to check.
    EXPECT_GT(doors, 4);
    EXPECT_GT(chests, 2);
}

// A crown that ended at a column's border would lose its trunk, and its leaves would fall.
TEST(Terrain, LeavesHangOnTheirTrees) {
    // The margin is wider than the farthest allowed distance, so wood that could hold a counted
    // leaf, and the way to it, lies inside the area that is searched.
    constexpr int Size = 96, Margin = 12, Low = 60, High = 126, Farthest = 7;
    struct Place {
        int x, y, z;
    };
    int leaves = 0, lost = 0;
    for (int seed : {1, 4, 6}) {
        GeneratedWorld world(seed);
        Vector3i corner;
        Vantor::NativePlugin::nGetSpawnPosition(&corner);
        // Only x and z count from the corner; the height is that of the world.
        auto idAt = [&](const Place& p) { return world.IdAt(corner.x + p.x, p.y, corner.z + p.z); };
        std::vector<Place> reached;
        // 255 means not reached. As it is above Farthest, leaves that hang on no wood at all count
        // as lost.
        std::vector<uint8_t> steps(size_t(Size * Size * 128), 255);
        auto stepsTo = [&](const Place& p) -> uint8_t& { return steps[size_t((p.x * Size + p.z) * 128 + p.y)]; };
        for (int x = 0; x < Size; x++)
            for (int z = 0; z < Size; z++)
                for (int y = Low; y <= High; y++)
                    if (idAt({x, y, z}) == ItemId::Wood) reached.push_back({x, y, z}), stepsTo({x, y, z}) = 0;
        for (size_t i = 0; i < reached.size(); i++) {
            // Takes a copy, because push_back below may move the vector's content and leave a
            // reference dangling.
            const Place from = reached[i];
            constexpr int Ways[6][3] = {{1, 0, 0}, {-1, 0, 0}, {0, 1, 0}, {0, -1, 0}, {0, 0, 1}, {0, 0, -1}};
            for (const auto& way : Ways) {
                const Place to{from.x + way[0], from.y + way[1], from.z + way[2]};
                const bool isInside = to.x >= 0 && to.z >= 0 && to.x < Size && to.z < Size && to.y <= High;
                // The bounds are tested first, as stepsTo would otherwise index outside the array.
                // A cell that already has a distance is skipped, since the earlier one is at least
                // as short.
                if (!isInside || stepsTo(to) != 255 || idAt(to) != ItemId::Leaves) continue;
                stepsTo(to) = uint8_t(stepsTo(from) + 1);
                reached.push_back(to);
            }
        }
        for (int x = Margin; x < Size - Margin; x++)
            for (int z = Margin; z < Size - Margin; z++)
                for (int y = Low; y <= High; y++) {
                    if (idAt({x, y, z}) != ItemId::Leaves) continue;
                    leaves++;
                    lost += stepsTo({x, y, z}) > Farthest;
                }
    }
    EXPECT_GT(leaves, 2000);
    // Allows fewer than one lost leaf in 200: of 3000 leaves at most 14.
    EXPECT_LT(lost, leaves / 200);
}

TEST(Terrain, FlatWorldsAreFlat) {
    GeneratedWorld world(5, GeneratedWorld::Upper, true,
                         R"({"Version": 0, "UseDecorations": true, "UseDungeons": false, "UseWaterLakes": false,
                             "UseLavaLakes": false, "UseVillages": false})");
    // Steps of seven meet different places within the columns, on both sides of zero.
    for (int x = -40; x < 40; x += 7)
        for (int z = -40; z < 40; z += 7) EXPECT_EQ(world.HeightAt(x, z), 6);
    EXPECT_EQ(world.ColumnAt(0, 0).biome, int(BiomeId::Flat));
}

TEST(Terrain, TheNetherLiesBetweenBedrockOverLava) {
    GeneratedWorld world(5, GeneratedWorld::Nether);
    int lava = 0, open = 0;
    for (int x = 0; x < 128; x += 4)
        for (int z = 0; z < 128; z += 4) {
            EXPECT_EQ(world.IdAt(x, 0, z), ItemId::Bedrock);
            EXPECT_EQ(world.IdAt(x, 127, z), ItemId::Bedrock);
            // Samples 32 * 32 = 1024 places. Lava and open space vary from place to place, so they
            // only need to be common enough, while bedrock is required everywhere.
            lava += world.IdAt(x, 30, z) == ItemId::Flowing_Lava;
            open += world.IdAt(x, 60, z) == ItemId::Air;
        }
    EXPECT_GT(lava, 30);
    EXPECT_GT(open, 300);
    EXPECT_EQ(world.ColumnAt(0, 0).biome, int(BiomeId::Hell));
}
