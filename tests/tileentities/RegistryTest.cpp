/*
 * Checks how tile entities are kept by place: registered, looked up, found again from the block
 * alone, unloaded with their column and disposed. The tests speak to the manager of the running
 * game and use crafting tables as the sample kind. Register hangs a counter on each table, so that
 * a test can tell how many disposals there were, whichever table they came from.
 */
#include "frame/services/IServiceLocator.h"
#include "support/PlayTest.h"
#include "tileentities/CraftingTableManager.h"
#include "tileentities/Furnace.h"
#include "tileentities/IComparatorInput.h"
#include "tileentities/ITileEntityManager.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {
namespace {

constexpr int16_t UpperWorld = 0, LowerWorld = 1;

// Reports a level of 15 with nothing inside, so the test needs no smelting.
struct FullFurnace : Furnace {
    uint8_t Level() const override { return 15; }
};

class TileEntityRegistry : public PlayTest {
protected:
    static ITileEntityManager& Tiles() { return *IServiceLocator::Current().TileEntityManager(); }
    static IWorld& World() { return *IServiceLocator::Current().World(); }

    std::shared_ptr<CraftingTable> Register(Vector3iD place) {
        EXPECT_TRUE(Tiles().RegisterTileEntity(ItemId::Crafting_Table, place, {}, ""));
        std::shared_ptr<CraftingTable> table = Tiles().CraftingTableManager()->Find(place);
        // The listener holds a share of the counter, not the fixture, so it may still run when the
        // fixture is going.
        table->Disposed.Add([disposals = Disposals] { ++*disposals; });
        return table;
    }

    std::shared_ptr<int> Disposals = std::make_shared<int>();
};

TEST_F(TileEntityRegistry, APlaceKeepsItsFirstEntityUntilTheBlockGoes) {
    const auto table = Register(At());
    EXPECT_FALSE(Tiles().RegisterTileEntity(ItemId::Crafting_Table, At(), {}, ""));
    // The kind of block decides, not the place alone: stone is accepted where a table is
    // registered, and unregistering stone leaves that table there.
    EXPECT_TRUE(Tiles().RegisterTileEntity(ItemId::Stone, At(), {}, ""));
    Tiles().UnregisterTileEntity(BlockData(ItemId::Stone), At());
    EXPECT_EQ(Tiles().GetCraftingTable(At()), table);

    Tiles().UnregisterTileEntity(BlockData(ItemId::Crafting_Table), At());
    EXPECT_EQ(Tiles().GetCraftingTable(At()), nullptr);
    EXPECT_EQ(*Disposals, 1);
    // The test still holds the table, so its listeners must have been dropped by unregistering and
    // not by its destruction.
    EXPECT_TRUE(table->OnChange.Empty());
}

TEST_F(TileEntityRegistry, ALookUpRepairsOnlyTheBlockOfItsKind) {
    Put(At(2), BlockData(ItemId::Crafting_Table));
    Put(At(3), BlockData(ItemId::Stone));
    // The test registers nothing itself; the block that was put is enough.
    const auto table = Tiles().GetCraftingTable(At(2));
    ASSERT_TRUE(table);
    EXPECT_EQ(table->WorldPos(), At(2));
    EXPECT_EQ(Tiles().GetTileEntity(World().GetBlockDataPosition(At(2), false)), table);
    EXPECT_EQ(Tiles().GetCraftingTable(At(3)), nullptr);
    EXPECT_EQ(Tiles().GetContainer(At(2)), nullptr);
}

TEST_F(TileEntityRegistry, EveryListedBlockButTheCarriedSignHasAManager) {
    // Both directions are tried for each number: a listed kind without a manager fails, and so
    // does a manager for a number that isn't listed, such as -1.
    for (int id = -1; id < 1100; id++) {
        const auto block = static_cast<ItemId>(id);
        EXPECT_EQ(Tiles().GetTileEntityManager(block) != nullptr,
                  ITileEntityManager::IsTileEntity(block) && block != ItemId::Sign_item)
            << id;
    }
}

TEST_F(TileEntityRegistry, UnloadingAColumnSparesOtherColumnsAndTheOtherDimension) {
    // The same cell in both dimensions, and one 16 cells further, which is in the next column.
    const auto above = Register({At(), UpperWorld}), below = Register({At(), LowerWorld}), beside = Register(At(16));
    EXPECT_EQ(Tiles().GetCraftingTable(At()), above);
    Tiles().UnregisterTileEntitiesOnChunk(World().GetChunk(At())->WorldPos());
    EXPECT_EQ(Tiles().CraftingTableManager()->All(), (std::vector{below, beside}));
    EXPECT_EQ(*Disposals, 1);
}

TEST_F(TileEntityRegistry, AChangeIsSavedAndAnnounced) {
    const auto table = Register(At(2));
    Chunk& chunk = *World().GetChunk(At(2));
    // Cleared, so that only the events below can set it.
    chunk.SetIsChanged(false);
    std::vector<Vector3i> announced;
    const auto listening = World().BlockChanged.Subscribe(
        [&](Chunk*, const auto& places, const auto&, const auto&) { announced = places; });

    table->OnChange.Raise({});
    EXPECT_FALSE(chunk.IsChanged());
    table->OnChange.Raise({At(2)});
    Engine::Settle();
    EXPECT_TRUE(chunk.IsChanged());
    EXPECT_EQ(announced, std::vector{At(2)});
    // The listener writes to a local list, so it must go before that does.
    World().BlockChanged.Unsubscribe(listening);
}

TEST_F(TileEntityRegistry, ComparatorsReadWhatOffersALevel) {
    Register(At());
    EXPECT_EQ(Tiles().GetComparatorInput(At()), nullptr);
    const auto furnace = std::make_shared<FullFurnace>();
    // Handed straight to the manager of its kind, so the look-up must return this very object.
    Tiles().GetTileEntityManager(ItemId::Burning_Furnace)->RegisterEntity(furnace, At(), "");
    EXPECT_EQ(Tiles().GetComparatorInput(At()), furnace);
}

TEST_F(TileEntityRegistry, LeavingTheWorldDisposesEachEntityOnce) {
    Register(At());
    Register({At(), LowerWorld});
    // Two tables, one in each dimension: a third disposal would mean that one was disposed twice.
    PlayAgain();
    EXPECT_EQ(*Disposals, 2);
}

}  // namespace
}  // namespace Vantor::Cubora
