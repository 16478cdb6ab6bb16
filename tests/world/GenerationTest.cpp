#include <fstream>

#include "StorageGame.h"
#include "common/PathHelper.h"
#include "world/generation/FeatureGeneratorManager.h"
#include "world/generation/OvalHelper.h"
#include "world/generation/TreeGenerator.h"
#include "world/generation/WorldHelper.h"
#include "world/persistence/SaveManager.h"

namespace Vantor::Cubora {

using enum ChunkInRangeResultType;

TEST(OvalHelper, SortsChunksByWhereThePlayerLooks) {
    struct Case {
        int side;
        float yaw;
        Vector2i step;  // from the player's chunk, in chunks
        ChunkInRangeResultType expected;
    };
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
    EXPECT_TRUE(OvalHelper::GreaterThen({}, Chunk2i(96, 0, 0), 4));
    EXPECT_TRUE(OvalHelper::GreaterThen({}, Chunk2i(0, 0, 1), 4));
}

TEST(OvalHelper, AsksForASquareToStart) {
    for (auto [distance, count] :
         std::map<int, int>{{1, 1}, {3, 5}, {9, 9}, {10, 25}, {15, 49}, {17, 81}, {21, 121}, {23, 169}, {43, 225}})
        EXPECT_EQ(OvalHelper::GetChunksCountContainedInMinimalStartOval(distance), count) << distance;
    EXPECT_TRUE(OvalHelper::IsChunkContainedInMinimalStartOval({}, Chunk2i(-16, 16, 0), 9));
    EXPECT_FALSE(OvalHelper::IsChunkContainedInMinimalStartOval({}, Chunk2i(-16, 32, 0), 9));
}

// --- Trees

class TreeTest : public GameTest {
protected:
    static constexpr Vector3i Sapling{0, 11, 0};

    // On an open field.
    bool Grow(SurfaceDecorativeItems kind, ItemId ground = ItemId::Grass_Block) {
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

// --- Worlds

TEST(WorldHelper, ChecksNames) {
    const std::map<std::string, bool> names = {
        {"", false},  {"Über dem Meer", true}, {"aL", false},         {"a.b", false},  {"50$", false}, {"a/b", false},
        {"  ", true}, {"\"", false},           {"\U0001F600", false}, {"Cache", false}};
    for (auto [name, isGood] : names) {
        std::string checked = name;
        EXPECT_EQ(WorldHelper::CheckName(checked), isGood) << name;
    }
    std::string name = " ";
    for (int i = 0; i < 60; i++) name += "ä";
    EXPECT_TRUE(WorldHelper::CheckName(name));
    EXPECT_EQ(name.size(), 100u) << "50 characters of two bytes";
}

class WorldListTest : public GameTest {
protected:
    class Locator : public StorageGame {
    public:
        Locator() { SetInstance(this); }
        ~Locator() override { SetInstance(nullptr); }
        ISaveManager* SaveManager() const override { return const_cast<Cubora::SaveManager*>(&_saver); }

    private:
        Cubora::SaveManager _saver{this};
    };

    WorldListTest() { PathHelper::InitFromMainThread(); }
    // In a folder of that name, whatever its id is.
    void Save(const std::string& folder, int id, const std::string& name) {
        GameData game;
        game.WorldData.WorldId = id;
        game.WorldData.WorldName = name;
        World.SaveManager()->SerializeWorld(game);
        std::filesystem::rename(PathHelper::WorldPath("", id), Path(folder));
    }
    static std::filesystem::path Path(const std::string& folder) {
        return std::filesystem::path(PathHelper::WorldsSavePath()) / folder;
    }

    Locator World;
};

TEST_F(WorldListTest, OldFoldersGetAnIdOfTheirOwn) {
    Save("Castle", 1, "Castle");
    Save("Harbour", 1, "Harbour$1");
    Save("$5", 5, "Mine$5");
    Save("_hidden", 6, "Hidden$6");
    std::filesystem::create_directories(Path("$8"));
    std::ofstream(Path("$8") / "level") << "no world";
    auto worlds = WorldHelper::GetSavedWorldsFromFS(World);
    ASSERT_EQ(worlds.size(), 3u);
    std::set<int> ids;
    for (auto& world : worlds) {
        const WorldData& record = world->WorldData;
        ids.insert(record.WorldId);
        EXPECT_TRUE(std::filesystem::exists(Path("$" + std::to_string(record.WorldId)) / "level"));
        EXPECT_EQ(record.WorldName, PathHelper::GetPureName(record.WorldName) + "$" + std::to_string(record.WorldId));
        EXPECT_TRUE(WorldHelper::IsWorldExist(record.WorldName));
    }
    EXPECT_EQ(ids.size(), 3u);
    EXPECT_TRUE(std::filesystem::exists(Path("$8") / "level")) << "what can't be read stays";
    ExpectErrors(errors.size());
}

}  // namespace Vantor::Cubora
