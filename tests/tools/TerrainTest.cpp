/*
 * Compares the land that the generator makes today with records of it, so that worlds already
 * begun continue without seams. It then spoils a record or the world on purpose to show that the
 * checks notice. Setup needs the seed of the records and all chunks present, and evolution is
 * switched off so that blocks don't change by themselves.
 */
#include "support/GameSession.h"
#include "tools/checks/GeneratorTester.h"
#include "tools/checks/LiquidChecker.h"
#include "tools/checks/TerrainChecks.h"
#include "tools/debug/DebugContainer.h"

namespace Vantor::Cubora {

class TerrainTest : public GameSession {
protected:
    TerrainTest() { DebugContainer::EvolutionDisabled = true; }
    ~TerrainTest() override { DebugContainer::EvolutionDisabled = false; }
    void SetUp() override {
        StartProgram(7);
        CreateWorld(TerrainChecks::Seed);
        EnterWorld();
        Until([] { return World().IsWorldBuilded(); });
        Place({0, 120, 0}, 0);
        Until([] { return MissingChunks() == 0; });
    }
    void TearDown() override { Close(); }
};

// When the generator was meant to change: `./play --tool save-terrain FOLDER`, and its files go into assets/Tests.
TEST_F(TerrainTest, TheWorldsOfPlayersGoOnAsTheyBegan) {
    EXPECT_TRUE(TerrainChecks::Check());

    // One cell makes the difference.
    auto columns = GeneratorTester::Load({0, 0});
    // Index 63 * 16 is reported as [0,63,0], so one step in y is 16 cells.
    columns.Datas.at(63 * 16).SetItemId(ItemId::Sponge);
    EXPECT_FALSE(GeneratorTester::CheckChunk({0, 0}, columns));
    EXPECT_NE(errors.back().find("[0,63,0]: Item: "), std::string::npos) << errors.back();
    EXPECT_NE(errors.back().find(" - Sponge, Decor: "), std::string::npos) << errors.back();
    columns.Datas.pop_back();
    EXPECT_FALSE(GeneratorTester::CheckChunk({0, 0}, columns));
    EXPECT_EQ(errors.back(), "Failed to load chunk!");

    for (const ItemId liquid : {ItemId::Flowing_Water, ItemId::Flowing_Lava}) {
        const auto record = LiquidChecker::Load(liquid);
        ASSERT_FALSE(record.Liquids.empty());
        const Vector3i cell = record.Liquids[0].Position;
        // Stone takes the place of the first recorded liquid, which the check must then miss by
        // its position.
        World().GetBlockDataPosition(cell, false).SetBlock(BlockData(ItemId::Stone), {});
        EXPECT_FALSE(LiquidChecker::CheckLiquid(liquid));
        EXPECT_EQ(errors.back(), "No liquid in position " + cell.ToString());
    }
    // Two errors come from the columns and one from each liquid.
    ExpectErrors(4);
}

}  // namespace Vantor::Cubora
