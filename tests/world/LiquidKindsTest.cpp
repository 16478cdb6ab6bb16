/*
 * Checks how buckets, bottles, lily pads and sponges deal with water and lava, and how the Nether
 * changes that. Most tests tap or place through the fixture and read the player's spent and given
 * items, the recorded sounds and the cell itself. The Nether test calls Build directly, because
 * the cell has to lie in a chunk of its own.
 */
#include "KindsTest.h"

using namespace Vantor::Cubora;
using testing::ElementsAre;

namespace {

using enum ItemId;

using LiquidKindsTest = KindsTest;

}  // namespace

TEST_F(LiquidKindsTest, BucketScoopsOnlySources) {
    Player.Hold(Bucket);
    for (ItemId liquid : {Flowing_Water, Flowing_Lava}) {
        // Height 13 makes this a flowing cell, which a bucket refuses; the cell made from the id
        // alone counts as a source.
        Blocks.Put(Ground, BlockData({.ItemId = liquid, .Height = 13}));
        EXPECT_FALSE(Tap(Ground));
        Blocks.Put(Ground, liquid);
        EXPECT_TRUE(Tap(Ground));
        EXPECT_EQ(At(Ground), BlockDatas::AirBlock);
    }
    EXPECT_EQ(Player.Spent, 2);
    ASSERT_EQ(Player.Given.size(), 2u);
    EXPECT_EQ(Player.Given[0]->ItemId, Water_Bucket);
    EXPECT_EQ(Player.Given[1]->ItemId, Lava_Bucket);
    EXPECT_THAT(Sounds, ElementsAre("Scoop Water_Bucket", "Scoop Lava_Bucket"));
    Game.WorldData.GameType = GameType::Creative;
    Blocks.Put(Ground, Flowing_Water);
    EXPECT_TRUE(Tap(Ground));
    // The count stays at 2, so a creative world takes no bucket for the third scoop.
    EXPECT_EQ(Player.Spent, 2);
}

TEST_F(LiquidKindsTest, LilyPadLiesOnWater) {
    Player.Hold(Lily_Pad);
    Blocks.Put(Ground, Flowing_Water);
    // A tap on the side is reported as handled but lays no pad. The next tap lays it, and the one
    // after finds it there and spends nothing more.
    EXPECT_TRUE(Tap(Ground, Engine::Vector3::Right));
    EXPECT_EQ(Player.Spent, 0);
    EXPECT_TRUE(Tap(Ground));
    EXPECT_TRUE(Tap(Ground));
    EXPECT_EQ(At(Above).ItemId(), Lily_Pad);
    EXPECT_EQ(Player.Spent, 1);
}

TEST_F(LiquidKindsTest, PouredLiquidWashesPlantsAway) {
    std::vector<ItemId> washed;
    Events.NonSolidBlockDestroyedByWater.Add(
        [&](Vector3i, const BlockData& old, bool) { washed.push_back(old.ItemId()); });
    for (ItemId target : {Air, Flowing_Lava, ItemId::Torch, Flower}) {
        Blocks.Put(Above, target);
        EXPECT_TRUE(Place(Above, Water_Bucket));
        EXPECT_EQ(At(Above).ItemId(), Flowing_Water);
    }
    // Water replaces air and lava without an event; just the torch and the flower are reported as
    // washed away.
    EXPECT_EQ(washed, (std::vector{ItemId::Torch, Flower}));
    EXPECT_EQ(Sounds, std::vector<std::string>(4, "Pour Flowing_Water"));
}

TEST_F(LiquidKindsTest, SpongeSoaksUpWhatItReaches) {
    EXPECT_TRUE(Place(Above, Sponge));
    EXPECT_EQ(At(Above).DecorId(), 0);

    // Along this row the sponge at x = 0 dries the water up to x = 7, while x = 8 stays wet.
    // DecorId 1 marks the sponge as soaked.
    for (int x = -15; x < 16; ++x) Blocks.Put({x, 20, 0}, Flowing_Water);
    EXPECT_TRUE(Place({0, 20, 0}, Sponge));
    EXPECT_EQ(At({0, 20, 0}), BlockData(Sponge, 1));
    EXPECT_EQ(At({7, 20, 0}), BlockDatas::AirBlock);
    EXPECT_EQ(At({8, 20, 0}).ItemId(), Flowing_Water);

    for (int x = -8; x < 8; ++x)
        for (int z = -8; z < 8; ++z) Blocks.Put({x, 30, z}, Flowing_Water);
    Blocks.Announced.clear();
    EXPECT_TRUE(Place({0, 30, 0}, Sponge));
    // The sheet holds 16 * 16 = 256 cells, many of them near enough, so 65 changes show that a
    // count limits the soaking besides the distance.
    EXPECT_EQ(Blocks.Announced.size(), 65u);
}

TEST_F(LiquidKindsTest, BottleIsFilledAlsoInCreativeWorldsAndTheWaterStays) {
    Game.WorldData.GameType = GameType::Creative;
    Player.Hold(Glass_Bottle);
    Blocks.Put(Ground, Flowing_Lava);
    EXPECT_FALSE(Tap(Ground));
    Blocks.Put(Ground, Flowing_Water);
    EXPECT_TRUE(Tap(Ground));
    EXPECT_EQ(At(Ground).ItemId(), Flowing_Water);
    // Unlike the bucket, the bottle is spent in a creative world too.
    EXPECT_EQ(Player.Spent, 1);
    ASSERT_EQ(Player.Given.size(), 1u);
    EXPECT_EQ(Player.Given[0]->ItemId, ItemId::Potion);
}

TEST_F(LiquidKindsTest, NetherDriesWaterAndSponges) {
    Chunk nether(*this);
    nether.Init(Chunk2i(0, 0, 1));
    const BlockDataPosition place{Above, &nether, Above};
    auto build = [&](const BlockData& cell, bool checkOnly) {
        return BlockOf(cell).Build(
            {.BlockToBuild = cell, .Position = place, .Container = *this, .CheckOnly = checkOnly}, SendsChanges);
    };
    EXPECT_FALSE(build(BlockData(Flowing_Water), true));
    EXPECT_FALSE(build(BlockData(Flowing_Water), false));
    EXPECT_EQ(place.BlockData(), BlockDatas::AirBlock);
    EXPECT_TRUE(build(BlockData(Flowing_Lava), false));
    // Water was refused twice, but one "Extinguish" is heard: the call with CheckOnly must stay
    // silent.
    EXPECT_THAT(Sounds, ElementsAre("Extinguish", "Pour Flowing_Lava"));
    EXPECT_TRUE(build(BlockData(Sponge, 1), false));
    EXPECT_EQ(place.BlockData(), BlockData(Sponge, 0));
    nether.OnPutToPool();
}
