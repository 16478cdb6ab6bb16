/*
 * Checks which chunks a generator asks for, in which order, and which it keeps or drops when the
 * player, the view or the areas held for others change. The fixture enters a world with a fixed
 * seed and waits until no chunk around the player is missing, so every test starts from a complete
 * view. Order and budget are tested on a source that only takes notes; the other tests use the
 * real generator and count the chunks of the world after some ticks.
 */
#include <gmock/gmock.h>

#include <fstream>

#include "common/PathHelper.h"
#include "shared/util/Errors.h"
#include "support/GameSession.h"
#include "world/generation/Biome.h"
#include "world/generation/GeneratorBase.h"
#include "world/storage/Chunklet.h"

namespace Vantor::Cubora {

using testing::ElementsAre;

namespace {

// Notes what it is asked for, in chunks from a corner, and never delivers.
class SilentSource : public GeneratorBase {
public:
    // A thousand chunks from the origin on both axes and a multiple of 16, so the notes are whole
    // numbers: x = 16,016 is noted as 1.
    static constexpr Vector3i Corner{16'000, 0, -16'000};
    using GeneratorBase::GeneratorBase;

    void CreateChunkRequest(int x, int z, int16_t dimType) override {
        // A request that isn't granted leaves no note. As nothing is ever delivered, granted ones
        // stay open until the build is aborted.
        if (CountsRequests && !BeginRequest({x, z, dimType})) return;
        Asked.emplace_back((x - Corner.x) / 16, (z - Corner.z) / 16);
    }
    bool CountsRequests = false;
    std::vector<std::pair<int, int>> Asked;
};

class GeneratorTest : public GameSession {
protected:
    GeneratorTest() {
        StartProgram();
        Id = CreateWorld(7);
        EnterWorld();
        Until([&] { return MissingChunks() == 0; });
    }
    ~GeneratorTest() override { Close(); }

    static IGenerator& Generator() { return *Locator().Generator(); }
    // Each question lowers the count, so a count of 40 is answered with no forty times before the
    // wait ends.
    void Ticks(int count) {
        Until([&] { return count-- <= 0; });
    }
    std::filesystem::path FileOf(Chunk2i address) const {
        return PathHelper::WorldFilePath(PathHelper::GetChunkName(address) + ".scs", "", Id);
    }
    // Leaves the world with only the 5 by 5 chunks around the spawn position, and opens it again.
    Vector2i KeepAMap() {
        // The position and the list of chunks are taken while the world is still loaded; the files
        // can be removed only after it was left.
        Vector2i middle(Player().CurrentPosChunk().x, Player().CurrentPosChunk().z);
        std::vector<Chunk2i> all = World().GetAllChunksPos();
        LeaveWorld();
        for (Chunk2i address : all)
            if (!OvalHelper::IsChunkContainedInMinimalStartOval({middle, 0}, address, 10))
                std::filesystem::remove(FileOf(address));
        // The world is opened but not entered, so a test can still change its data before the
        // chunks are loaded.
        OpenWorld(Id);
        return middle;
    }

    int Id = 0;
};

}  // namespace

TEST_F(GeneratorTest, AsksForTheNearestInViewFirstWithinItsBudget) {
    SilentSource source(&Locator());
    // Raises the event directly, which tells the listeners of a new distance without going through
    // the setting.
    auto setRenderDistance = [](int distance) { Locator().GameSettings()->OnRenderDistanceChange.Raise(0, distance); };
    setRenderDistance(9);
    auto pass = [&](float yaw) {
        Place(Player().TrPosition(), yaw);
        source.BuildOval(Player(), SilentSource::Corner);
        // The exchange leaves the list empty, so each pass returns its own requests alone.
        return std::exchange(source.Asked, {});
    };
    using Step = std::pair<int, int>;
    std::vector<Step> north = pass(0), east = pass(90);
    // The 49 positions are those within a radius of 4 chunks, with x * x + z * z up to 16.
    ASSERT_EQ(north.size(), 49u);
    EXPECT_EQ(source.GetPotentiallyVisibleChunksCount(), 49);
    EXPECT_THAT(std::span(north).first(5), ElementsAre(Step(0, 0), Step(-1, 0), Step(1, 0), Step(0, -1), Step(-1, -1)));
    EXPECT_THAT(std::span(east).first(5), ElementsAre(Step(0, 0), Step(0, -1), Step(0, 1), Step(-1, 0), Step(-1, -1)));
    // A yaw of 0 looks along z. The chunk four ahead comes before the one three behind, although
    // it is farther away; with a yaw of 90 the same holds along x.
    EXPECT_LT(std::ranges::find(north, Step(0, 4)), std::ranges::find(north, Step(0, -3)));
    EXPECT_LT(std::ranges::find(east, Step(4, 0)), std::ranges::find(east, Step(0, 4)));

    // Twice the render distance on a device of this class, and one more.
    source.CountsRequests = true;
    EXPECT_EQ(pass(0).size(), 19u);
    // The 2 * 9 + 1 = 19 open requests use up the budget until AbortBuild gives it back.
    EXPECT_EQ(pass(0).size(), 0u);
    source.AbortBuild();
    EXPECT_EQ(pass(0).size(), 19u);

    // The start needs a square of 3, 5 or 7 chunks a side, depending on the distance: 9, 25 or 49.
    // The prediction is off at a distance of 9 and reaches 2 at 14.
    for (auto [distance, strength, start] : {std::tuple(10, 1, 25), {13, 1, 49}, {14, 2, 49}, {9, 0, 9}}) {
        setRenderDistance(distance);
        EXPECT_EQ(source.PlayerPositionPredictionStrength(), strength);
        EXPECT_EQ(source.RequiredChunksCountForStart(), start);
    }
}

TEST_F(GeneratorTest, ChunksForOthersStayUntilTheyAreLetGo) {
    // Lies in dimension 1, so counting that dimension finds the held chunks without those around
    // the player.
    const Chunk2i far(1600, 1600, 1);
    auto& generator = dynamic_cast<GeneratorBase&>(Generator());
    auto loaded = [&] { return std::ranges::count(World().GetAllChunksPos(), 1, &Chunk2i::Dimension); };
    EXPECT_EQ(generator.BuildOrKeepChunksInRadius(far, 2).size(), 13u);
    generator.BuildOrKeepChunksInRadius(far, 1);  // for somebody else
    Ticks(40);
    EXPECT_EQ(loaded(), 13);
    // The inner chunks are held twice, so letting go once drops none of them. After the second
    // time they are free, and 13 - 9 = 4 remain, which only the larger radius holds.
    generator.ClearDontDestroyChunksInRadius(far, 1);
    Ticks(40);
    EXPECT_EQ(loaded(), 13);
    generator.ClearDontDestroyChunksInRadius(far, 1);
    Ticks(10);
    EXPECT_EQ(loaded(), 13) << "they are protected for a second";
    Ticks(30);
    EXPECT_EQ(loaded(), 4);
    generator.ClearAllDontDestroyChunks();
    Ticks(40);
    EXPECT_EQ(loaded(), 0);
}

TEST_F(GeneratorTest, WhoComesToLandThatStoodForOthersSeesItSoon) {
    auto& generator = dynamic_cast<GeneratorBase&>(Generator());
    // A hundred chunks away, so the player's own view doesn't reach this land yet.
    const Vector3i corner = Player().CurrentPosChunk() + Vector3i(1600, 0, 0);
    const std::vector<Chunk2i> land = generator.BuildOrKeepChunksInRadius({corner.x, corner.z, 0}, 3);
    auto standing = [&](bool shown) {
        return std::ranges::count_if(land, [&](Chunk2i address) {
            const Chunk* chunk = World().GetChunk(address);
            return chunk && chunk->GetChunklet(0).IsShown() == shown;
        });
    };
    // Chunks held for others are loaded but not shown. All of them must stand hidden first, or the
    // count after the move could include chunks that were loaded late.
    Until([&] { return standing(false) == std::ssize(land); });
    // Half a chunk is added on both axes to put the player in the middle of it.
    Place({float(corner.x) + 8, 100, float(corner.z) + 8}, 0);
    Ticks(8);
    EXPECT_EQ(standing(true), std::ssize(land));
    generator.ClearAllDontDestroyChunks();
}

TEST_F(GeneratorTest, ASmallerViewDropsWhatIsOutside) {
    Locator().GameSettings()->OnRenderDistanceChange.Raise(0, 5);
    Ticks(5);
    EXPECT_EQ(World().GetAllChunksCount(), 25);
    Locator().GameSettings()->OnRenderDistanceChange.Raise(0, 9);
    Until([&] { return MissingChunks() == 0; });
}

TEST_F(GeneratorTest, AChunksOwnFillingReplacesTheTerrain) {
    Chunk& chunk = *World().GetChunk(Player().CurrentPosChunk());
    // Put there before generating: if the terrain were still written, this block would be lost.
    chunk.SetBlock({1, 1, 1}, BlockData(ItemId::Bricks));
    int calls = 0;
    // Adds 1 only if the chunk is marked as in processing during the call. The check below wants
    // one such call and the mark taken off afterwards.
    chunk.GenerateFunc = [&](Chunk& filled) { calls += filled.IsChunkInProcessing; };
    chunk.Biome().Generate(chunk);
    EXPECT_TRUE(calls == 1 && !chunk.IsChunkInProcessing);
    EXPECT_EQ(chunk.GetBlockId({1, 1, 1}), ItemId::Bricks);
}

TEST_F(GeneratorTest, AMinigameHasItsMapAndNothingBeyond) {
    Vector2i middle = KeepAMap();
    // Set between opening and entering, so the generator already finds it when the world is
    // loaded.
    Locator().GameData()->WorldData.MultiplayerType = MultiplayerType::EggWars;
    EnterWorld();
    Ticks(20);
    EXPECT_EQ(World().GetAllChunksCount(), 25);
    EXPECT_EQ(Generator().GetPotentiallyVisibleChunksCount(), 25);
    // The map reaches two chunks from its middle: 32 blocks away is its last row, 48 is the first
    // position outside.
    const Chunk2i edge(middle + Vector2i(32, 0), 0), beyond(middle + Vector2i(48, 0), 0);
    EXPECT_TRUE(Generator().IsChunkInMinimalRange(edge, edge));
    EXPECT_FALSE(Generator().IsChunkInMinimalRange(edge, beyond));
    // It isn't looked for a second time: this file would be refused with an error.
    std::filesystem::copy_file(FileOf(edge), FileOf(beyond));
    Ticks(20);
    EXPECT_EQ(World().GetAllChunksCount(), 25);
}

TEST_F(GeneratorTest, AWholeWorldIsLoadedOnceAndStays) {
    KeepAMap();
    // None of these files holds a chunk. They lie beside the real ones and must neither stop the
    // loading nor add to the 25.
    for (const char* stranger :
         {"cn.0.0.scs", "c.3.0.scs", "c.016.0.scs", "c.x.0.scs", "c.0.scs", "c.0.0.scs.new", "c."})
        std::ofstream(PathHelper::WorldFilePath(stranger, "", Id)) << "no chunk";
    Locator().GameData()->WorldData.LoadWholeWorld = true;
    Locator().LoadGame();
    // Waits for the world as a whole, not for the chunks around a player.
    Until([] { return Locator().GameInjected() && World().IsWorldBuilded(); });
    EXPECT_EQ(Generator().RequiredChunksCountForStart(), 25);

    Move(1000, 1);
    Ticks(40);
    // A move of 1,000 blocks neither drops a chunk nor brings in a new one.
    EXPECT_EQ(World().GetAllChunksCount(), 25);
    for (Chunk* chunk : World().GetAllChunks()) EXPECT_TRUE(chunk->IsRendered());
    // With everything loaded for good, holding single areas isn't offered, and asking for it
    // throws.
    EXPECT_THROW(Generator().BuildOrKeepChunksInRadius({}, 1), NotImplementedError);
}

}  // namespace Vantor::Cubora
