/*
 * Runs clocks, pistons, hoppers, fire, liquids, falling sand and TNT all at once while the world
 * is saved, unloaded, loaded again and left. The machines stand on sites 0 and 2, growing and
 * burning things on 1, and explosions on 3. After each disturbance ExpectNothingLost counts what
 * must be there exactly once or in full. UseSite sets the place from which Cell counts, so methods
 * that build or look at something choose their site first.
 */
#include <thread>
#include "entities/ai/IDropManager.h"
#include "items/DropableItem.h"
#include "redstone/CircuitTest.h"
#include "redstone/IRedstoneManager.h"
#include "tileentities/Chest.h"
#include "tileentities/ITileEntityManager.h"
#include "world/processes/IBeaconManager.h"
#include "world/processes/PortalManager.h"

namespace Vantor::Cubora {

namespace {

// Circuits and all that moves by itself, with the workers running beside the frames as they do in play.
class AllAtOnce : public CircuitTest {
protected:
    using enum ItemId;
    static constexpr int Apples = 40;

    // Has to be set before the world's work begins, hence in the constructor.
    AllAtOnce() { RunInTurn(false); }

    static void Race(int ticks) {
        for (int i = 0; i < ticks; i++) {
            Engine::Step(0.05f);
            // A real pause, since the workers run in real time and the frames alone would outrun
            // them.
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
            if (i % 16 == 15) Engine::Settle();
        }
    }
    void Fill(Vector3i low, Vector3i high, const BlockData& block) const {
        for (int y = low.y; y <= high.y; y++)
            for (int x = low.x; x <= high.x; x++)
                for (int z = low.z; z <= high.z; z++) Put(Cell(x, y, z), block);
    }
    // Counts over a height of 40 cells, so sand is found wherever it has come to rest, and a block
    // that exists twice shows up as 2.
    int Stacked(int x, int z, ItemId id) const {
        int count = 0;
        for (int y = 0; y < 40; y++) count += IdAt(x, y, z) == id;
        return count;
    }
    static ITileEntityManager& Tiles() { return *Locator().TileEntityManager(); }

    // Two clocks. One has a piston move a chest to and fro over a column's border, the other a stone.
    void BuildMachines() {
        UseSite(0);
        Draw({"-S", "-", "--#)>--O", "-    -", "---<--"});
        Build(Chest, Cell(2, 0, 0));
        // The chest stands before the sticky piston and is filled, so each push has to carry the
        // apples along with the block.
        Tiles().GetChest(Cell(2, 0, 0))->AddItem(ItemSet::GetItemClone(Apple, 0, Apples));
        Build(Observer, Cell(8, 0, 2), Vector3i::Down, Vector3i::Left);
        Build(Oak_fence_gate, Cell(9, 0, 2));
        Build(Chest, Cell(0, 0, 7));
        // The hopper lies between two chests and keeps moving coal from the upper to the lower one
        // while the rest goes on.
        Build(Hopper, Cell(0, 1, 7));
        Build(Chest, Cell(0, 2, 7));
        Tiles().GetChest(Cell(0, 2, 7))->AddItem(ItemSet::GetItemClone(Coal, 0, 60));
        Build(Redstone_Comparator, Cell(1, 0, 7));
        Build(Daylight_Sensor, Cell(3, 0, 7));
        Build(Redstone, Cell(2, 0, 7));
        for (auto [id, x] : {std::pair{Wooden_Button, 6}, {Wooden_Pressure_Plate, 8}}) {
            Build(id, Cell(x, 0, 7));
            Locator().DropManager()->DropItem(Cell(x, 0, 7), ItemSet::GetItemClone(Stick, 0, 1));
        }

        UseSite(2);
        Draw({"-S#", "-", "--#)-", "-   -", "-----", "", "#    #"});
        Build(Tripwire_Hook, Cell(1, 0, 6), Vector3i::Left);
        Build(Tripwire_Hook, Cell(4, 0, 6), Vector3i::Right);
        for (int x : {2, 3}) Build(String, Cell(x, 0, 6));
    }
    void BuildNature() {
        UseSite(1);
        Fill({8, 0, 0}, {12, 2, 3}, BlockData(Wool));
        Fill({8, 3, 0}, {12, 3, 3}, BlockData(Fire));
        Fill({8, 0, 8}, {12, 0, 10}, BlockData(Farmland, 7));
        Fill({8, 1, 8}, {12, 1, 10}, BlockData(Crops));
        Fill({0, 6, 8}, {4, 8, 11}, BlockData(Leaves));
        // A layer of three by three iron blocks with the beacon on the middle of it.
        Fill({13, 8, 9}, {15, 8, 11}, BlockData(Block_of_Iron));
        Put(Cell(14, 9, 10), BlockData(Beacon));
        Fill({15, 0, 1}, {15, 4, 4}, BlockData(Obsidian));
        Fill({15, 1, 2}, {15, 3, 3}, BlockData(Air));
        // The fire comes last, when the obsidian frame with its opening of two by three is
        // complete, because it is what opens the portal.
        Put(Cell(15, 1, 2), BlockData(Fire));
    }
    // Sand falls, liquids run into each other and TNT goes off.
    void Stir(int round) {
        UseSite(1);
        // Each round has its own x, so the three blocks of sand from every round can be counted
        // separately later.
        Fill({round, 24, -2}, {round, 26, -2}, BlockData(Sand));
        Locator().GeneralBuildManager()->CheckFallingBlock(Cell(round, 24, -2), true);
        Put(Cell(round, 2, 4), BlockData(Flowing_Water));
        Put(Cell(round, 0, 8), BlockData(Flowing_Lava));
        UseSite(3);
        Fill({8, 10, 8}, {9, 10, 9}, BlockData(TNT));
        // The redstone block touches one of the four TNT blocks from above and sets it off.
        Put(Cell(8, 11, 8), BlockData(Block_of_Redstone));
    }
    void AwaitColumns() {
        Race(20);
        Until([] { return MissingChunks() == 0 && World().IsWorldBuilded(); });
    }
    // So far that the machines are unloaded in their work, and back.
    void FlyAwayAndBack() {
        UseSite(0);
        const Vector3i machine = Cell(0, 0, 0);
        for (float speed : {16.0f, -16.0f}) {
            for (int step = 0; step < 10; step++) {
                Move(speed, 1);
                Race(8);
            }
            AwaitColumns();
            // On the way out the machine's column must be gone, and on the way back, with negative
            // speed, it must be there. Without this wait the flight might unload nothing and prove
            // nothing.
            Until([&] { return (World().GetChunk(machine) != nullptr) == (speed < 0); });
        }
    }
    void ExpectNothingLost(int rounds) {
        World().PreSaveHook.Raise();
        UseSite(0);
        // The piston may have been caught in either position. A sum of 0 would be a lost chest and
        // 2 a doubled one.
        EXPECT_EQ(Stacked(2, 0, Chest) + Stacked(3, 0, Chest), 1);
        const auto moved = Tiles().GetChest(Cell(IdAt(2, 0, 0) == Chest ? 2 : 3, 0, 0));
        // Without a chest at that place the count is 0, so the check fails instead of reading
        // through null.
        EXPECT_EQ(moved ? moved->ItemAvailable(Apple) : 0, Apples);
        UseSite(2);
        EXPECT_EQ(Stacked(2, 0, Stone) + Stacked(3, 0, Stone), 1);
        UseSite(1);
        for (int round = 0; round < rounds; round++) EXPECT_EQ(Stacked(round, -2, Sand), 3) << round;
    }
};

TEST_F(AllAtOnce, NothingIsLostThroughSavingStreamingAndLeaving) {
    BuildMachines();
    BuildNature();
    Stir(0);
    Race(20);
    // Saves in the middle of the work, while pistons move and liquids flow.
    World().SaveWorld(nullptr);
    Race(90);
    ExpectNothingLost(1);
    EXPECT_EQ(Locator().BeaconManager()->GetBeacons().size(), 1u);
    EXPECT_EQ(Locator().PortalManager()->Portals().size(), 1u);

    Stir(1);
    FlyAwayAndBack();
    Race(60);
    ExpectNothingLost(2);

    Stir(2);
    Race(10);
    PlayAgain();
    ExpectNothingLost(3);
    // ExpectNothingLost ends on site 1, so the site of the clock has to be chosen again.
    UseSite(0);
    int lit = 0;
    // A clock that stands still would leave the lamp lit for 0 or 12 of these signal ticks. A
    // running one lights it for half of them.
    for (int tick = 0; tick < 12; tick++) {
        SignalTicks(1);
        lit += IsLit(7, 0, 2);
    }
    EXPECT_EQ(lit, 6) << "the clock goes on";
}

}  // namespace

}  // namespace Vantor::Cubora
