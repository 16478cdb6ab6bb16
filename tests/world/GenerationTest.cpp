/*
 * Checks what worlds are generated from: which chunks around a player count as near or in view,
 * how trees grow or refuse to, how noise is brought into ranges, and what chests hold. The tree
 * tests share a fixture that refills a field, runs a generator on it and looks at the world and at
 * the changes noted down. Where outcomes vary, a step is repeated many times and the set or number
 * of outcomes is judged. Blocks stay in the world between calls, so the order of calls inside a
 * tree test matters.
 */
#include "StorageGame.h"
#include "engine/core/Scenes.h"
#include "engine/graphics/Renderer.h"
#include "world/generation/CaveGenerator.h"
#include "world/generation/OvalHelper.h"
#include "world/generation/TreeGenerator.h"
#include "world/spare/NoiseGenManager.h"
#include "world/spare/SingleBlockFeatureGenerator.h"
#include "world/spare/TreeTester.h"

namespace Vantor::Cubora {

using enum ChunkInRangeResultType;

TEST(OvalHelper, SortsChunksByWhereThePlayerLooks) {
    struct Case {
        int side;
        float yaw;
        Vector2i step;  // from the player's chunk, in chunks
        ChunkInRangeResultType expected;
    };
    // Yaw 0 looks along the second axis and yaw 90 along the first, so {4, 0} is out of view at 0
    // and in view at 90. The distance is round: {0, 4} lies within 4 chunks, but {3, 3} is about
    // 4.24 away and so NotValid. Chunks close by are Visible even behind the player, as {-2, -2}
    // shows, while {0, -3} is not.
    for (Case c : {Case{1, 0, {0, -1}, Visible}, Case{4, 0, {-2, -2}, Visible}, Case{4, 0, {0, 4}, Visible},
                   Case{4, 0, {0, -3}, Invisible}, Case{4, 0, {4, 0}, Invisible}, Case{4, 90, {4, 0}, Visible},
                   Case{4, 270, {-4, 0}, Visible}, Case{4, 180, {0, 3}, Invisible}, Case{4, 0, {0, 5}, NotValid},
                   Case{4, 0, {3, 3}, NotValid}}) {
        Chunk2i center(-160, 320, 0), chunk(center.Pos + c.step * 16, 0);
        EXPECT_EQ(OvalHelper::IsChunkInRange(c.side, center, c.yaw, 60, chunk), c.expected)
            << c.yaw << " " << c.step.ToString();
    }
    EXPECT_EQ(OvalHelper::IsChunkInRange(4, {}, 0, 60, Chunk2i(0, 0, 1)), NotValid);
    EXPECT_EQ(OvalHelper::IsChunkInRange(4, {}, 0, 180, Chunk2i(64, 0, 0)), Visible);
    // What is near enough to stay isn't loaded anew yet.
    EXPECT_FALSE(OvalHelper::GreaterThen({}, Chunk2i(80, 0, 0), 4));
    // For a distance of 4 the limit lies one chunk further out: 80 / 16 = 5 isn't greater yet,
    // though IsChunkInRange calls it NotValid, and 96 / 16 = 6 is.
    EXPECT_TRUE(OvalHelper::GreaterThen({}, Chunk2i(96, 0, 0), 4));
    EXPECT_TRUE(OvalHelper::GreaterThen({}, Chunk2i(0, 0, 1), 4));
}

TEST(OvalHelper, AsksForASquareToStart) {
    for (auto [distance, count] :
         std::map<int, int>{{1, 1}, {3, 5}, {9, 9}, {10, 25}, {15, 49}, {17, 81}, {21, 121}, {23, 169}, {43, 225}})
        EXPECT_EQ(OvalHelper::GetChunksCountContainedInMinimalStartOval(distance), count) << distance;
    // A distance of 9 means 3 by 3 chunks, one step each way, so the diagonal neighbour belongs to
    // it and a chunk two steps off (32 / 16) doesn't.
    EXPECT_TRUE(OvalHelper::IsChunkContainedInMinimalStartOval({}, Chunk2i(-16, 16, 0), 9));
    EXPECT_FALSE(OvalHelper::IsChunkContainedInMinimalStartOval({}, Chunk2i(-16, 32, 0), 9));
}

// --- Trees

class TreeTest : public GameTest {
protected:
    // The lowest corner of its chunk, so that a crown around it reaches into the neighbouring
    // chunks.
    static constexpr Vector3i Sapling{0, 11, 0};

    // On an open field.
    bool Grow(SurfaceDecorativeItems kind, ItemId ground = ItemId::Grass_Block) {
        // Fills 32 by 32 columns up to y = 39, which also removes what an earlier call grew there.
        // The ground ends at y = 10, right below the sapling.
        for (int x = -16; x < 16; x++)
            for (int z = -16; z < 16; z++)
                for (int y = 0; y < 40; y++) Game.Blocks.Put({x, y, z}, y <= 10 ? ground : ItemId::Air);
        return GrowAgain(kind);
    }
    bool GrowAgain(SurfaceDecorativeItems kind) {
        return Manager.GetFeatureGenerator(kind).GenerateFeature(*Game.Blocks.GetChunk(Sapling), Sapling, true,
                                                                 Changes);
    }

    TestGame Game;
    FeatureGeneratorManager Manager{&Game};
    EvolvedBlocks Changes;
};

TEST_F(TreeTest, EachKindOfWoodGrowsAcrossChunks) {
    const std::map<SurfaceDecorativeItems, uint8_t> woods = {
        {SurfaceDecorativeItems::StandardTree, 0}, {SurfaceDecorativeItems::NormalSpruceTree, 1},
        {SurfaceDecorativeItems::BirchTree, 2},    {SurfaceDecorativeItems::JungleTree, 3},
        {SurfaceDecorativeItems::SavannaTree, 4},  {SurfaceDecorativeItems::DarkOakTree, 5}};
    for (auto [kind, wood] : woods)
        for (int i = 0; i < 10; i++) {
            ASSERT_TRUE(Grow(kind));
            EXPECT_EQ(Game.At(Sapling), BlockData(ItemId::Wood, wood));
            EXPECT_TRUE(Changes.Success);
            EXPECT_GT(Changes.Chunks.size(), 1u);
            for (Chunk* chunk : Changes.Chunks) {
                const UpdatedBlocks& blocks = Changes.Blocks.at(chunk->WorldPos().Pos);
                for (size_t j = 0; j < blocks.WorldPositions.size(); j++)
                    EXPECT_EQ(Game.At(blocks.WorldPositions[j]), blocks.NewBlocks[j]);
            }
        }
    EXPECT_THROW(Manager.GetFeatureGenerator(SurfaceDecorativeItems(6)), std::out_of_range);
}

TEST_F(TreeTest, NothingGrowsWhereATreeDoesntFit) {
    EXPECT_FALSE(Grow(SurfaceDecorativeItems::StandardTree, ItemId::Sand));
    EXPECT_TRUE(Grow(SurfaceDecorativeItems::BirchTree));
    // Called to clear the birch away and lay sand; the result doesn't matter. Only the cell below
    // the sapling then becomes soil, so the stone two cells above is what stops the tree.
    Grow(SurfaceDecorativeItems::BirchTree, ItemId::Sand);
    Game.Blocks.Put(Sapling + Vector3i::Down, ItemId::Dirt);
    Game.Blocks.Put(Sapling + Vector3i::Up * 2, ItemId::Stone);
    EXPECT_FALSE(GrowAgain(SurfaceDecorativeItems::BirchTree));
    EXPECT_EQ(Game.At(Sapling).ItemId(), ItemId::Air);
    // Jungle trees stand in a puddle, but not in deeper water.
    Game.Blocks.Put(Sapling + Vector3i::Up * 2, ItemId::Air);
    Game.Blocks.Put(Sapling, ItemId::Flowing_Water);
    EXPECT_FALSE(GrowAgain(SurfaceDecorativeItems::StandardTree));
    Game.Blocks.Put(Sapling + Vector3i::Up, ItemId::Flowing_Water);
    EXPECT_FALSE(GrowAgain(SurfaceDecorativeItems::JungleTree));
    Game.Blocks.Put(Sapling + Vector3i::Up, ItemId::Air);
    EXPECT_TRUE(GrowAgain(SurfaceDecorativeItems::JungleTree));
}

TEST_F(TreeTest, WithoutNeighboursATreeStaysInItsChunkAndNotesNothing) {
    Grow(SurfaceDecorativeItems::BirchTree, ItemId::Sand);
    BaseFeatureGenerator& birch = Manager.GetFeatureGenerator(SurfaceDecorativeItems::BirchTree);
    Chunk& chunk = *Game.Blocks.GetChunk(Sapling);
    for (int at : {0, 8}) {
        Game.Blocks.Put({at, 10, at}, ItemId::Dirt);
        EXPECT_EQ(birch.GenerateFeature(chunk, {at, 11, at}, false, Changes), at == 8);
        EXPECT_TRUE(!Changes.Success && Changes.Chunks.empty());
    }
    SingleBlockFeatureGenerator flower(ItemId::Dandelion, 0);
    // The birch from the loop stands here, so the cell is taken. At the sapling the dirt from the
    // first round is still bare, and the flower grows on it.
    EXPECT_FALSE(flower.GenerateFeature(chunk, {8, 11, 8}, false, Changes));
    EXPECT_TRUE(flower.GenerateFeature(chunk, Sapling, false, Changes));
    EXPECT_EQ(Game.At(Sapling), BlockData(ItemId::Dandelion));
}

TEST_F(TreeTest, JungleTreesBringDirtVinesAndSometimesOnePod) {
    const Vector3i middle(8, 11, 8);
    std::set<int> pods;
    for (int i = 0; i < 40; i++) {
        Grow(SurfaceDecorativeItems::BirchTree, ItemId::Sand);
        // Grow refills x only up to 15, but the crown of a tree at 8 can reach further. Leaves
        // from the previous round would otherwise stay there.
        for (int x = 16; x < 20; x++)
            for (int z = 0; z < 16; z++)
                for (int y = 11; y < 30; y++) Game.Blocks.Put({x, y, z}, ItemId::Air);
        Game.Blocks.Put(middle + Vector3i::Down, ItemId::Dirt);
        Game.Blocks.Put(middle + Vector3i::Down * 3, ItemId::Air);
        if (!Manager.GetFeatureGenerator(SurfaceDecorativeItems::JungleTree)
                 .GenerateFeature(*Game.Blocks.GetChunk(middle), middle, true, Changes))
            continue;
        auto count = [&](ItemId id) {
            return int(std::ranges::count(Changes.Blocks.at({0, 0}).NewBlocks, id, &BlockData::ItemId));
        };
        EXPECT_EQ(Game.At(middle + Vector3i::Down * 3), BlockDatas::DirtBlock);
        EXPECT_GT(count(ItemId::Vines), 0);
        pods.insert(count(ItemId::Cocoa));
    }
    // Both outcomes must turn up within the 40 rounds, and no tree may have two pods.
    EXPECT_EQ(pods, (std::set{0, 1}));
}

TEST(TreeTemplate, TurnsAboutTheUprightAxis) {
    const TreeTemplate tree = TreeTemplate::Read("WL. ..V");
    // Each group is one step in x and each letter one step in z. A turn by 1 makes the 2 by 3
    // layer 3 by 2, and 6 is the same as 2, as four quarter turns lead back.
    EXPECT_EQ(tree.RotateTree(1), TreeTemplate::Read(".V L. W."));
    EXPECT_EQ(tree.RotateTree(6), TreeTemplate::Read("V.. .LW"));
    EXPECT_EQ(tree.RotateTree(3), TreeTemplate::Read(".W .L V."));
    EXPECT_EQ(tree.RotateTree(2).GetOffset(), Vector3i(-1, 0, -2));
    EXPECT_THROW(TreeTemplate({1, 1, 1}).GetOffset(), std::runtime_error);
}

TEST_F(TreeTest, TheTesterBuildsATreeOfCubes) {
    auto stage = Engine::SceneObject::Create("Stage");
    stage->SetActive(false);
    auto tester = stage->AddComponent<TreeTester>();
    tester->Cube = Engine::SceneObject::Create("Cube");
    stage->SetActive(true);
    const auto outlines = [] { return Engine::Scenes::FindAll<Engine::LineRenderer>().size(); };
    Frames(20, 0.25f);
    const size_t blocks = stage->GetTransform().Children().size();
    EXPECT_EQ(blocks, 6u + 71);
    // Each cell of the 5 by 8 by 5 box shows either a block or an outline: 200 - 77 = 123 outlines
    // at this point, and none at the end.
    EXPECT_EQ(blocks + outlines(), 5u * 8 * 5);
    Frames(230, 0.25f);
    EXPECT_EQ(outlines(), 0u);

    TreeTemplate merged = tester->MergeAndPrintTreeArrays(tester->Body, tester->Header);
    EXPECT_EQ(merged.Size(), Vector3i(9, 14, 9));
    for (int y = 0; y < 11; y++) EXPECT_EQ(merged.At({4, y, 4}), ItemId::Wood);
    TreeTester::Part square = tester->CreateRotatableTree(TreeTemplate::Read("WL"));
    EXPECT_EQ(square.Blocks, TreeTemplate::Read("... .WL ..."));
    EXPECT_EQ(square.Offset, Vector3i(-1, 0, -1));
    EXPECT_EQ(TreeTester::PrintBlocksMatrix(TreeTemplate::Read("W.")), "{{{ItemId.Wood,ItemId.Air,},},}");
}

// --- Noise

TEST(NoiseLayers, BringNoiseIntoRanges) {
    EXPECT_EQ(BaseLayerGen::ConvertNoiseToVal11(0, 0, 5), 2) << "halves to even";
    EXPECT_EQ(BaseLayerGen::ConvertNoiseToVal11(3, 1, 5), 5);
    EXPECT_EQ(BaseLayerGen::ConvertNoiseToVal01(0.25f, 2.0f, 4.0f), 2.5f);
    // 0 becomes 0.5 on a scale from 0 to 1, its square is 0.25, and back on the scale from -1 to 1
    // that is -0.5.
    EXPECT_EQ(BaseLayerGen::PowNoise(0, 2), -0.5f);
    EXPECT_EQ(BaseLayerGen().GetSixOctaveNoise(1, 2, 0, 100, 0, 1, std::array{0.0f}, 1), 45) << "without weights";
}

TEST_F(StorageTest, NoiseLayersFollowFromTheSeed) {
    Game.GameData()->WorldData.WorldType = WorldType::Flat;
    // Only the low 32 bits of the seed count: adding 2^32 gives the same layers as 5, while 6
    // gives others.
    NoiseGenManager layers(1, 5, Game), same(1, 5 + (int64_t(1) << 32), Game), other(1, 6, Game);
    Engine::Settle();
    EXPECT_EQ(layers.SphericalGenerator.Tile().HeightValue, 0.01f);
    EXPECT_EQ(layers.Terrain.GetHeightMap(0, 0, 2, 3).at(1).at(2), 36);
    EXPECT_TRUE(layers.Terrain.XOffset == same.Terrain.XOffset && layers.Terrain.Scale != other.Terrain.Scale);
    std::set<int> depths, vines;
    for (int x = 0; x < 500; x++) {
        depths.insert(layers.Cave.GetDirtDepth(x, 3 * x));
        vines.insert(layers.Tree.GetJungleTreeVinesLength(x, 70, 9, 1, 3));
    }
    EXPECT_TRUE(depths.size() > 2 && *depths.begin() >= 0 && *depths.rbegin() <= 4);
    EXPECT_EQ(vines, (std::set{1, 2, 3}));
}

// --- Chests

TEST_F(StorageTest, GeneratedChestsHoldWhatTheOddsSay) {
    constexpr int Chests = 2000;
    std::map<ItemId, int> holding;
    for (int i = 0; i < Chests; i++)
        for (const auto& item : CaveGenerator::GetCeneratedChestItems()) {
            holding[item->ItemId]++;
            ASSERT_TRUE(item->StackCount() >= 1 && item->StackCount() <= std::max(1, item->MaxStackCount / 2));
        }
    // The margin is about four standard deviations: the star is expected 0.02 * 2000 = 40 times,
    // give or take 25. An item that never came up reads as 0 and falls outside.
    for (auto [id, chance] : {std::pair(ItemId::NetherStar, 0.02),
                              {ItemId::Trident, 0.05},
                              {ItemId::Splash_Potion, 0.15},
                              {ItemId::Crossbow, 0.3},
                              {ItemId::Diamond, 0.983},
                              {ItemId::Emerald_Ore, 10 / 61.0}})
        EXPECT_NEAR(holding[id], chance * Chests, 4 * std::sqrt(chance * Chests)) << int(id);
}

}  // namespace Vantor::Cubora
