/*
 * Checks that the creator of egg wars worlds fills a world with what its data lists. The tests set
 * up or create the points, run FillInWorld, then leave the world and enter it again, so that they
 * see what was saved and not what was in memory. One test starts from land built by hand, the
 * other from the islands that Create makes.
 */
#include "entities/Entity.h"
#include "entities/ai/SpawnManagerBase.h"
#include "support/PlayTest.h"
#include "tileentities/ITileEntityManager.h"
#include "tileentities/KindManagers.h"
#include "tools/EggWarsWorldCreator.h"

namespace Vantor::Cubora {

class EggWarsWorldCreatorTest : public PlayTest {
protected:
    EggWarsWorldCreatorTest() : PlayTest(GameType::Creative) {}

    // Gives null when the cell has no chest entity, which is why the test asserts it before
    // counting apples.
    static auto ChestAt(Vector3i cell) {
        return std::dynamic_pointer_cast<Chest>(Locator().TileEntityManager()->ChestManager()->GetEntity(cell));
    }
    static int Count(EntityId id) {
        int count = 0;
        for (Entity* entity : Locator().SpawnManager()->Entities()) count += entity->Id() == id;
        return count;
    }
    // The id is copied first, because it is needed after the world has been left. The ticks at the
    // end give entities time to appear before they are counted.
    static void EnterAgain() {
        const int id = Locator().GameData()->WorldData.WorldId;
        LeaveWorld();
        OpenWorld(id);
        EnterWorld();
        Until([] { return World().IsWorldBuilded() && MissingChunks() == 0; });
        Ticks(20);
    }
};

TEST_F(EggWarsWorldCreatorTest, AnAuthorsWorldBecomesAMapAndKeepsWhatStandsInIt) {
    const Vector3i chest = At(3, 0, 3), egg = At(-5, 0, 0), trader = At(0, 0, 6), mine = At(6, 0, 0);
    const BlockData block({.ItemId = ItemId::Chest, .Face = Direction::South});
    Put(chest, block);
    Locator().TileEntityManager()->RegisterTileEntity(ItemId::Chest, chest, block, "");
    ChestAt(chest)->AddItem(ItemSet::GetItemClone(ItemId::Apple, 0, 5));
    Locator().SpawnManager()->SpawnEntity(World().GetChunk(At()), {.Id = EntityId::Pig, .Pos = At(0, 0, -4)}, {});
    Ticks(5);

    WorldData& world = Locator().GameData()->WorldData;
    world.TeamSacredObjectPoints = {{Team::Team_2, egg}};
    world.TeamSpawnPoints = {{Team::Team_2, At()}};
    world.Traders = {{EntityId::ShopkeeperEggWars, Team::Team_2, trader}};
    DistributorData& distributor = world.Distributors.emplace_back();
    distributor.Id = EntityId::DistributorGold;
    distributor.Position = mine;
    distributor.DropPosition = mine + Vector3i::Forward;
    // Filling in a second time must replace the traders and distributors of the first, so the
    // counts below stay at 1 while the pig and the apples remain.
    for (int i = 0; i < 2; i++) {
        EggWarsWorldCreator::FillInWorld(0);
        EnterAgain();
    }

    EXPECT_EQ(World().GetBlockData(egg).ItemId(), ItemId::Furniture);
    EXPECT_EQ(World().GetBlockData(egg).DecorId(), 14);
    // The block of gold lies under the place where the distributor drops, not under the
    // distributor itself.
    EXPECT_EQ(World().GetBlockData(mine + Vector3i::Forward + Vector3i::Down).ItemId(), ItemId::Block_of_Gold);
    EXPECT_EQ(Count(EntityId::Shopkeeper), 1);
    EXPECT_EQ(Count(EntityId::Distributor), 1);
    EXPECT_EQ(Count(EntityId::Pig), 1);
    ASSERT_TRUE(ChestAt(chest));
    EXPECT_EQ(ChestAt(chest)->ItemAvailable(ItemId::Apple), 5);
}

TEST_F(EggWarsWorldCreatorTest, TheIslandsComeInPlaceOfTheLand) {
    EggWarsWorldCreator::Create();
    EggWarsWorldCreator::FillInWorld(0);
    EnterAgain();
    const Vector3i egg{168, EggWarsWorldCreator::WorldHeight, 8};
    EXPECT_EQ(Locator().GameData()->WorldData.TeamSacredObjectPoints.at(Team::Team_1), egg);
    EXPECT_EQ(World().GetBlockData({168, 54, 168}).ItemId(), ItemId::Grass_Block);
    // Air this far below the grass shows that the island floats and that no land was left under
    // it.
    EXPECT_EQ(World().GetBlockData({168, 20, 168}).ItemId(), ItemId::Air);
    Until([] { return Count(EntityId::Distributor) == 20 && Count(EntityId::Shopkeeper) == 4; });
}

}  // namespace Vantor::Cubora
