#include <gtest/gtest.h>

#include "support/GeneratedWorld.h"

using Tests::GeneratedWorld;
using namespace Vantor::Orbweave;

namespace {

bool AreEqual(const GeneratedWorld::Column& a, const GeneratedWorld::Column& b) {
    return std::memcmp(a.cells.data(), b.cells.data(), sizeof a.cells) == 0 && a.heights == b.heights &&
           a.liquidHeights == b.liquidHeights && a.biomes == b.biomes && a.biome == b.biome &&
           a.hasVillage == b.hasVillage && a.spawns.size() == b.spawns.size();
}

}  // namespace

TEST(Terrain, ColumnsDependOnlyOnSeedAndPlace) {
    const GeneratedWorld world(42);
    std::vector<std::unique_ptr<GeneratedWorld::Column>> first;
    for (int i = 0; i < 36; i++) first.push_back(world.Generate(16 * (i % 6), 16 * (i / 6)));
    // Another world in between, another order, and far columns that push the others out of any cache.
    const GeneratedWorld other(43);
    EXPECT_FALSE(AreEqual(*first[0], *other.Generate(0, 0)));
    world.Prepare();
    for (int i = 35; i >= 0; i--) {
        world.Generate(16 * (i % 6) + 24 * 16, 16 * (i / 6) - 24 * 16);
        EXPECT_TRUE(AreEqual(*first[size_t(i)], *world.Generate(16 * (i % 6), 16 * (i / 6)))) << i;
    }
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
                int liquid = 127;
                while (liquid >= 0 && column.At(cx, liquid, cz).InnerItemId() != ItemId::Flowing_Water &&
                       column.At(cx, liquid, cz).InnerItemId() != ItemId::Flowing_Lava)
                    liquid--;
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
        const size_t at = size_t((spawn.z & 15) + 16 * (spawn.x & 15));
        EXPECT_GT(column.heights[at], column.liquidHeights[at]) << "seed " << seed;
        EXPECT_GT(column.heights[at], 62) << "seed " << seed;
    }
}
