/*
 * Checks the light engine against a plain reference that is computed from nothing for the whole
 * square of columns. Expected spreads block light and sky light separately, and Difference names
 * the first cell where the world disagrees. Random edits, several step sizes, a dimension without
 * sky and changes made from another thread must all end in that same light. The smaller tests use
 * values worked out by hand for planned blocks, section flags and neighbours that are not ready.
 */
#include <gtest/gtest.h>

#include <set>
#include <thread>

#include "TestWorld.h"

using namespace TestWorld;

namespace {

// The light of the whole square worked out from nothing, in the plainest way.
class Expected {
public:
    // The light is computed here, once, so an Expected must be made after the last change to the
    // cells it is to judge.
    Expected(World& world, Steps steps) : _world(world), _width(16 * world.Size) {
        _block = Spread(steps.Block, false);
        _sky = Spread(steps.Sky, true);
    }

    // The first cell whose light differs, or an empty text.
    std::string Difference() {
        for (int y = 0; y < ChunkSizeY; y++)
            for (int x = 0; x < _width; x++)
                for (int z = 0; z < _width; z++) {
                    // Block light fills the low four bits and sky light the high four: block 14
                    // and sky 3 give 14 + 48 = 62.
                    LightData expected(uint8_t(_block[At(x, y, z)] | _sky[At(x, y, z)] << 4)),
                        is = _world.Light(x, y, z);
                    // The column's Helper array must agree as well. At x 37 the column is 37 >> 4
                    // = 2 and the cell within it 37 & 15 = 5.
                    if (is != expected || _world.At(x >> 4, z >> 4)->Helper[CellIndex(x & 15, y, z & 15)] != expected)
                        return Vector3i(x, y, z).ToString() + " has " + is.ToString() + ", not " + expected.ToString();
                }
        return "";
    }

private:
    int At(int x, int y, int z) const { return (y * _width + x) * _width + z; }
    const Configuration& KindOf(int x, int y, int z) { return Blocks()[size_t(_world.Cell(x, y, z).ItemId())]; }
    // A reduction that is set takes precedence; without one, a transparent block costs nothing and
    // an opaque one 15, which swallows even the brightest light.
    static int LossOf(const Configuration& kind) {
        return kind.sky_light_reduction ? kind.sky_light_reduction : kind.light_transparency ? 0 : 15;
    }

    // Works through the cells from the brightest level down. The step must be at least 1: each
    // neighbour then gets a lower level than the cell it is lit from, so the list being walked
    // never grows.
    std::vector<int> Spread(int step, bool sky) {
        std::vector<int> light(size_t(_width) * _width * ChunkSizeY);
        std::vector<Vector3i> levels[16];
        auto raise = [&](int x, int y, int z, int value) {
            // Also refuses zero and negative values, so levels is never indexed below 1. A cell
            // raised twice stays in its lower list too, which does no harm, since its neighbours
            // are already brighter than that list could make them.
            if (value <= light[At(x, y, z)]) return;
            light[At(x, y, z)] = value;
            levels[value].push_back(Vector3i(x, y, z));
        };
        bool open = _world.At(0, 0)->WorldPos.Dimension == 0;
        for (int x = 0; x < _width; x++)
            for (int z = 0; z < _width; z++)
                for (int y = ChunkSizeY - 1, direct = open ? 15 : 0; y >= 0; y--) {
                    const Configuration& kind = KindOf(x, y, z);
                    // Falling straight down costs nothing but the loss of the cells passed, so
                    // under open air it stays at 15 all the way.
                    direct = std::max(0, direct - LossOf(kind));
                    raise(x, y, z, sky ? direct : kind.light_level);
                }
        for (int level = 15; level > 0; level--)
            for (Vector3i at : levels[level])
                for (Vector3i d : Vector3i::Directions6) {
                    Vector3i to = at + d;
                    if (to.x < 0 || to.y < 0 || to.z < 0 || to.x >= _width || to.y >= ChunkSizeY || to.z >= _width)
                        continue;
                    // The loss is that of the cell entered: with a step of 2, level 15 gives 13 in
                    // open air and less than nothing in an opaque block.
                    raise(to.x, to.y, to.z, level - step - LossOf(KindOf(to.x, to.y, to.z)));
                }
        return light;
    }

    World& _world;
    int _width;
    std::vector<int> _block, _sky;
};

ItemId AnyBlock(std::mt19937& random) {
    // Repeated entries carry weight: air comes up 3 times in 11 and torches twice.
    static constexpr ItemId Kinds[] = {ItemId::Air,   ItemId::Air,          ItemId::Air,           ItemId::Stone,
                                       ItemId::Torch, ItemId::Glowstone,    ItemId::Flowing_Water, ItemId::Leaves,
                                       ItemId::Glass, ItemId::Flowing_Lava, ItemId::Torch};
    return Kinds[random() % std::size(Kinds)];
}

class LightTest : public testing::TestWithParam<Steps> {};

}  // namespace

TEST_P(LightTest, EditsEndWithTheLightOfAFreshWorld) {
    World world(5, GetParam());
    BuildTerrain(world);
    world.UpdateAllLight();
    // The full pass must be right to begin with, or a difference at the end could not be put down
    // to the edits.
    ASSERT_EQ(Expected(world, GetParam()).Difference(), "");

    std::mt19937 random(7);
    std::set<std::pair<int, int>> pending;
    for (int edit = 0; edit < 10'000; edit++) {
        // Edits gather around the inner borders, where light crosses from column to column.
        auto along = [&] { return int(random() % 2 ? 16 * (1 + random() % 4) + random() % 6 - 3 : random() % 80); };
        // Five columns make 80 cells with inner borders at 16, 32, 48 and 64. About half the draws
        // fall between 3 below and 2 above one of them, and two edits in three go to rows 45 to
        // 74.
        int x = along(), y = int(random() % 3 ? 45 + random() % 30 : random() % ChunkSizeY), z = along();
        world.Cell(x, y, z) = BlockData(AnyBlock(random));
        pending.insert({x >> 4, z >> 4});
        // About one edit in forty triggers an update, so changes pile up first. Only edited
        // columns are updated, so the light that crosses into their neighbours must be put right
        // along the way.
        if (random() % 40) continue;
        for (auto [column, row] : pending) world.UpdateLight(column, row);
        pending.clear();
    }
    for (auto [column, row] : pending) world.UpdateLight(column, row);
    EXPECT_EQ(Expected(world, GetParam()).Difference(), "");
}

INSTANTIATE_TEST_SUITE_P(Devices, LightTest, testing::Values(Steps{2, 1}, Steps{4, 1}, Steps{4, 2}));

TEST(LightTest, TheNetherHasNoSky) {
    World world(3, {}, 1);
    BuildTerrain(world);
    world.UpdateAllLight();
    EXPECT_EQ(Expected(world, {}).Difference(), "");
    EXPECT_EQ(world.Light(20, 127, 20).SkyLight(), 0);
}

TEST(LightTest, PlannedBlocksLetLightThrough) {
    World world(1);
    for (int x = 0; x < 16; x++)
        for (int z = 0; z < 16; z++) world.Cell(x, 64, z) = BlockData(ItemId::Stone);
    world.Cell(8, 64, 8).SetIsBlueprint(true);
    world.UpdateLight(0, 0);
    // The planned block is a hole in the stone layer: light falls through it undimmed to row 0,
    // and one cell to the side, under the stone, it is 15 - 2 = 13.
    EXPECT_EQ(world.Light(8, 0, 8).SkyLight(), 15);
    EXPECT_EQ(world.Light(9, 63, 8).SkyLight(), 13);
}

TEST(LightTest, RaisesTheFlagsOfSectionsThatShowTheChange) {
    World world(3);
    for (int x = 0; x < 48; x++)
        for (int z = 0; z < 48; z++)
            for (int y = 0; y < 64; y++) world.Cell(x, y, z) = BlockData(ItemId::Stone);
    world.UpdateAllLight();
    // Folds the flags of a column into one number, with section s at bit s.
    auto flags = [&](int column, int row) {
        int mask = 0;
        for (int s = 0; s < SectionCount; s++) mask |= (world.At(column, row)->Dirty[s] != 0) << s;
        return mask;
    };

    world.UpdateLight(1, 1);
    for (int i = 0; i < 9; i++) EXPECT_EQ(flags(i % 3, i / 3), 0) << "nothing changed in column " << i;

    // The torch lights the air from row 64 on; the ground below it lies in section 3 and shows that light.
    world.Cell(17, 64, 24) = BlockData(ItemId::Torch);
    world.UpdateLight(1, 1);
    // Bits 3 and 4 stand for rows 48 to 63 and 64 to 79. Column 0 shows the same, as its nearest
    // cell, x 15, is two away from the torch.
    EXPECT_EQ(flags(1, 1), 0b0001'1000);
    EXPECT_EQ(flags(0, 1), 0b0001'1000);
    EXPECT_EQ(flags(2, 1), 0) << "the torch is 14 cells away";
}

TEST(LightTest, MissingAndUnfinishedNeighboursGiveNoLight) {
    World world(2);
    // Row 50 is a dark gap between layers of stone, and the untouched column at x 16 is the only
    // way for light to get in from the side.
    for (int x = 0; x < 16; x++)
        for (int z = 0; z < 32; z++)
            for (int y = 0; y < 100; y++) world.Cell(x, y, z) = BlockData(y == 50 ? ItemId::Air : ItemId::Stone);
    world.At(1, 0)->HasTerrain = false;
    world.UpdateLight(0, 0);
    EXPECT_EQ(world.Light(15, 50, 8).SkyLight(), 0);

    world.At(1, 0)->HasTerrain = true;
    world.UpdateAllLight();
    // One step in from the open column, hence 15 - 2.
    EXPECT_EQ(world.Light(15, 50, 8).SkyLight(), 13);
}

TEST(LightTest, CellsChangeAndLightIsReadDuringAPass) {
    World world(2);
    BuildTerrain(world);
    world.UpdateAllLight();
    std::atomic<bool> done = false;
    std::thread builder([&] {
        std::mt19937 random(1);
        // The cells change while passes run, so they are written with StoreCell, and the other
        // thread reads light with LoadLight.
        for (int i = 0; i < 20'000; i++)
            Orbweave::StoreCell(world.Cell(int(random() % 32), 50 + int(random() % 20), int(random() % 32)),
                                BlockData(AnyBlock(random)));
        done = true;
    });
    std::thread mesher([&] {
        for (size_t i = 0; !done; i++) Orbweave::LoadLight(world.At(0, 1)->Actual[i % ChunkCells]);
    });
    while (!done) world.UpdateAllLight();
    builder.join();
    mesher.join();
    // Edits may have landed behind the last pass, so one more runs after both threads have ended
    // and before the comparison.
    world.UpdateAllLight();
    EXPECT_EQ(Expected(world, {}).Difference(), "");
}

TEST(LightTest, DeletingAColumnTwiceDoesNothing) {
    void* slot = nullptr;
    // An empty slot must stay empty, and an update on it must return without using the null arrays
    // it is given.
    DeleteNativeChunk(&slot);
    nUpdateLightInternal(&slot, 0, Vector3i(), 0, 0, nullptr, nullptr);
    EXPECT_EQ(slot, nullptr);
}
