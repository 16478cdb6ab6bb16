/*
 * Builds whole redstone machines with the player's operations and checks their timing, logic and
 * effect on containers, doors, rails and explosives. Circuits are mostly drawn as text on a site
 * of CircuitTest, driven by levers, items, carts or the player, and read back through lamps and
 * wire power after a number of signal ticks. Several tests repeat this for all four quarter turns,
 * and some call PlayAgain midway to see that the state outlives a reload. Expected strings such as
 * "001" depend on exact ticks, so an added wait shifts them.
 */
#include <random>
#include "entities/EntityData.h"
#include "entities/ai/IDropManager.h"
#include "entities/ai/SpawnManagerBase.h"
#include "entities/vehicles/Cart.h"
#include "frame/events/IEngineEvents.h"
#include "items/DropableItem.h"
#include "player/avatar/PlayerMob.h"
#include "redstone/CircuitTest.h"
#include "redstone/IRedstoneManager.h"
#include "redstone/RedstoneComponent.h"
#include "shared/types/BlockDatas.h"
#include "tileentities/Chest.h"
#include "tileentities/Door.h"
#include "tileentities/Hopper.h"
#include "tileentities/ITileEntityManager.h"

namespace Vantor::Cubora {

namespace {

class Machines : public CircuitTest {
protected:
    static ITileEntityManager& Tiles() { return *Locator().TileEntityManager(); }
    static void Fill(ItemContainer& container, ItemId id, int count) {
        container.AddItem(ItemSet::GetItemClone(id, 0, count));
        container.InvokeOnChange();
    }
    // Lets time pass: each character is the lamp after one more signal tick, so the state at the
    // moment of the call is not in the result.
    std::string Watch(int x, int y, int z, int signalTicks) const {
        std::string seen;
        for (int i = 0; i < signalTicks; i++) {
            SignalTicks(1);
            seen += IsLit(x, y, z) ? '1' : '0';
        }
        return seen;
    }
};

TEST_F(Machines, TorchClocksTickAlikeInAllDirectionsAndGoOnAfterLoading) {
    // The phase is unknown, so any cut from the pattern will do. Twelve samples fit into its 18
    // characters at offsets 0 to 6, which covers all six phases of the period.
    const auto isClock = [](const std::string& seen) {
        return std::string("111000111000111000").find(seen) != seen.npos;
    };
    for (int quarter = 0; quarter < 4; quarter++) {
        UseSite(quarter);
        // A ring with one inverting torch and two repeaters. At one signal tick each, a change
        // needs three to come round inverted, hence three lit and three dark.
        Draw({"--#)>--O", "-    - ", "---<--"});
        SignalTicks(6);
        EXPECT_PRED1(isClock, Watch(7, 0, 0, 12)) << quarter;
    }
    PlayAgain();
    for (int quarter = 0; quarter < 4; quarter++) {
        // Only turns the coordinates back and moves the player. The site is already marked as
        // level, otherwise levelling would wipe out the clocks.
        UseSite(quarter);
        EXPECT_PRED1(isClock, Watch(7, 0, 0, 12)) << quarter;
    }
}

TEST_F(Machines, AnAndGateAndALatchWorkInAllDirections) {
    for (int quarter = 0; quarter < 4; quarter++) {
        UseSite(quarter);
        // Above, each lever puts out a torch, and both torches feed the wire at x = 4, which puts
        // out the torch before the lamp: it lights only if both levers are on. Below, two torches
        // each put out the other through their stones, so one of them stays lit. The button at x =
        // 10 darkens the lower torch and thereby lights the lamp, the one at x = 0 darkens the
        // upper.
        Draw({"L-#)-", "    --#)-O", "L-#)-", "", "B>--#)----O", "  -     -", "  ---(#--<B"});
        SignalTicks(3);
        for (auto [lever, lamp] : {std::pair{0, "000"}, {2, "001"}, {0, "110"}, {2, "000"}}) {
            Use(Cell(0, 0, lever));
            EXPECT_EQ(Watch(9, 0, 1, 3), lamp) << quarter;
        }
        // Ends with setting, so that the latch has a lit lamp to keep over the reload.
        for (bool sets : {true, false, true}) {
            Use(sets ? Cell(10, 0, 6) : Cell(0, 0, 4));
            SignalTicks(16);
            EXPECT_EQ(Watch(10, 0, 4, 3), sets ? "111" : "000") << quarter;
        }
    }
    // The site is still that of the last quarter, 3, so the cells lead to its latch.
    PlayAgain();
    EXPECT_EQ(Watch(10, 0, 4, 3), "111");
}

// Signals run along z in five raised lanes. Each gate is a wire on the ground across them, fed by a torch on each lane
// that it reads, and climbing into the lane of its result: a NAND.
TEST_F(Machines, AFourBitAdderAddsAllItsInputs) {
    constexpr int Lamp = -1, Gates = 9;
    // Lanes 0, 1 and 2 bring in both bits and the carry, and are overwritten once their values are
    // used up. For 1 + 1 without carry, gate 0 puts 0 into lane 3, gate 3 puts 0 into lane 1, gate
    // 7 puts the carry 1 into lane 2, and gate 8 leaves the lamp dark.
    constexpr struct {
        int A, B, Result;
    } FullAdder[Gates] = {{0, 1, 3}, {0, 3, 4}, {1, 3, 0}, {4, 0, 1},   {1, 2, 0},
                          {1, 0, 4}, {2, 0, 1}, {3, 0, 2}, {4, 1, Lamp}};
    // Tells whether the value in a lane is still needed from that gate on: it is if a reader comes
    // before the next gate that writes there. Past the table only the carry lives on, into the
    // next bit.
    const auto isReadFrom = [&](int lane, int gate) {
        for (; gate < Gates; gate++) {
            if (FullAdder[gate].A == lane || FullAdder[gate].B == lane) return true;
            if (FullAdder[gate].Result == lane) return false;
        }
        return lane == 2;  // the carry
    };
    const auto raise = [&](ItemId id, int x, int y, int z) {
        Put(Cell(x, y - 1, z), BlockData(ItemId::Stone));
        Build(id, Cell(x, y, z), Vector3i::Down, Vector3i::Forward);
    };
    Locator().GameSettings()->SetRenderDistance(13);
    Ticks(20);
    // The adder is about 110 cells long, so its chunks have to be there before the ground is
    // paved.
    Until([] { return MissingChunks() == 0 && World().IsWorldBuilded(); });
    _site = At(5, 0, -54);
    Level(11, 110);
    for (int row = 0; row < 4 * Gates; row++) {
        const int gate = row % Gates, z = 3 * row;
        const auto [a, b, result] = FullAdder[gate];
        for (int x = -1; x <= 9; x++) Build(ItemId::Redstone, Cell(x, 0, z));
        for (int lane = 0; lane < 5; lane++) {
            if (!isReadFrom(lane, gate)) continue;
            if (gate == 0 && lane < 2) raise(ItemId::Lever, 2 * lane, 2, z - 1);
            raise(ItemId::Redstone, 2 * lane, 2, z);
            if (!isReadFrom(lane, gate + 1)) continue;
            // Renews the signal for the next gate and keeps it from running backwards in the lane.
            raise(ItemId::Redstone_Repeater_inactive, 2 * lane, 2, z + 1);
            raise(ItemId::Redstone, 2 * lane, 2, z + 2);
        }
        // Needs the stone that was put under the lane's wire just before. The torch goes out when
        // that wire is powered, and otherwise feeds the ground wire below it.
        for (int lane : {a, b}) Build(ItemId::Redstone_Torch_active, Cell(2 * lane + 1, 1, z), Vector3i::Left);
        if (result == Lamp) Build(ItemId::Inactive_Redstone_Lamp, Cell(-2, 0, z));
        // Two steps up to the lane, which is free here because isReadFrom was false for it. Gate 0
        // climbs at x = 6 over z = 1 and 2, and meets the wire of lane 3 at z = 3.
        for (int up = 1; up <= 2 && result != Lamp; up++) raise(ItemId::Redstone, 2 * result, up, z + up);
    }
    raise(ItemId::Inactive_Redstone_Lamp, 4, 2, 12 * Gates);
    SignalTicks(2);

    // Each step throws one lever. The signal ticks are run without the frames between them.
    int inputs = 0;
    for (int step = 1; step <= 256; step++) {
        // Counts in Gray code: steps 1, 2, 3, 4 throw levers 0, 1, 0, 2. All 256 inputs come up
        // once, and step 256, capped to lever 7, returns to zero.
        const int lever = std::min(std::countr_zero(unsigned(step)), 7);
        inputs ^= 1 << lever;
        // Levers 0 to 3 are the bits of the first number in lane 0, 4 to 7 those of the second in
        // lane 1. Lever 6 is at x = 2, z = 53.
        Use(Cell(2 * (lever / 4), 2, 3 * Gates * (lever % 4) - 1));
        IRedstoneManager& signals = *Locator().RedstoneManager();
        // Hands over the game tick of the next signal tick, two game ticks apiece. The 45 rounds
        // must suffice for a carry through all four bits.
        for (int tick = 0; tick < 45; tick++) signals.Tick(2 * signals.RedstoneTick() + 2);
        Engine::Settle();
        int sum = IsLit(4, 2, 12 * Gates) << 4;
        for (int bit = 0; bit < 4; bit++) sum |= IsLit(-2, 0, 3 * (Gates * bit + Gates - 1)) << bit;
        ASSERT_EQ(sum, inputs % 16 + inputs / 16) << inputs % 16 << " + " << inputs / 16;
    }
}

TEST_F(Machines, AComparatorReadsAChestAndSortsItems) {
    using V = Vector3i;
    UseSite(1);
    // The lower hopper has room for coal only, and is locked until more of that comes.
    Draw({"#-----", "     -", "  -->-"});
    // Locks the lower hopper while lit. The comparator's loop ends in the stone that the torch
    // hangs on, so a strong enough signal opens the hopper.
    Build(ItemId::Redstone_Torch_active, Cell(0, 0, 1), V::Back);
    Build(ItemId::Redstone_Comparator, Cell(1, 0, 2));
    Build(ItemId::Chest, Cell(-1, 0, 2));
    Build(ItemId::Hopper, Cell(0, 0, 2), V::Left);
    Build(ItemId::Hopper, Cell(0, 1, 2));
    Build(ItemId::Chest, Cell(0, 2, 2));
    SignalTicks(4);
    // With the four single items this makes 22, which reads as signal 1 and dies out before the
    // repeater. A 23rd item gives 1 + 14 * 23 / 320, rounded down to 2, which just reaches it. The
    // four fillers occupy the other slots, so apples stay above.
    Fill(*Tiles().GetHopper(Cell(0, 0, 2)), ItemId::Coal, 18);
    for (ItemId id : {ItemId::Stick, ItemId::Paper, ItemId::Clay, ItemId::Flint})
        Fill(*Tiles().GetHopper(Cell(0, 0, 2)), id, 1);
    Fill(*Tiles().GetChest(Cell(0, 2, 2)), ItemId::Apple, 3);
    Fill(*Tiles().GetChest(Cell(0, 2, 2)), ItemId::Coal, 5);
    Ticks(20);
    PlayAgain();
    Ticks(160);
    const auto sorted = Tiles().GetChest(Cell(-1, 0, 2));
    EXPECT_GE(sorted->ItemAvailable(ItemId::Coal), 5);
    EXPECT_EQ(sorted->ItemAvailable(ItemId::Coal) + Tiles().GetHopper(Cell(0, 0, 2))->ItemAvailable(ItemId::Coal), 23);
    EXPECT_EQ(sorted->GetItems().size(), 1u);
    EXPECT_EQ(Tiles().GetHopper(Cell(0, 1, 2))->ItemAvailable(ItemId::Apple), 3);

    Build(ItemId::Redstone_Comparator, Cell(-2, 0, 2), V::Down, V::Left);
    Build(ItemId::Redstone, Cell(-3, 0, 2));
    // With the coal, a little over 13 of 27 slots are full: 1 + 14 * 13 / 27 is 7.7, rounded down
    // to 7.
    for (int stack = 0; stack < 13; stack++) Fill(*sorted, ItemId::Stone, 64);
    SignalTicks(3);
    EXPECT_EQ(BlockAt(-3, 0, 2).RedstonePower(), 7);
}

TEST_F(Machines, ATripwireSetsOffADispenser) {
    for (int quarter = 0; quarter < 4; quarter++) {
        UseSite(quarter);
        Draw({"#      #", "-"});
        // The wire at z = 1 links the stone behind the first hook to the dispenser, so a tripped
        // string fires it.
        BuildFacing(ItemId::Dispenser, Cell(0, 0, 2), Vector3i::Right);
        Build(ItemId::Tripwire_Hook, Cell(1, 0, 0), Vector3i::Left);
        Build(ItemId::Tripwire_Hook, Cell(6, 0, 0), Vector3i::Right);
        for (int x = 2; x < 6; x++) Build(ItemId::String, Cell(x, 0, 0));
        Fill(*Tiles().GetDispenser(Cell(0, 0, 2)), ItemId::Stone, 3);
        SignalTicks(2);
        if (quarter == 3) PlayAgain();
        EXPECT_EQ(BlockAt(1, 0, 0).AdditionalData(), 1);
        StandAt(Cell(4, 0, 0));
        SignalTicks(5);
        EXPECT_EQ(BlockAt(6, 0, 0).AdditionalData(), 2);
        EXPECT_EQ(Tiles().GetDispenser(Cell(0, 0, 2))->ItemAvailable(ItemId::Stone), 2) << quarter;
        StandAt(Cell(4, 0, -3));
        SignalTicks(2);
        EXPECT_EQ(BlockAt(0, 0, 1).RedstonePower(), 0);
    }
}

TEST_F(Machines, SensorsSwitchWhatOpens) {
    UseSite(0);
    Build(ItemId::Wooden_Pressure_Plate, Cell(0, 0, 0));
    Build(ItemId::Iron_Door, Cell(1, 0, 0));
    Build(ItemId::Oak_fence_gate, Cell(-1, 0, 0));
    Put(Cell(0, 0, 1), BlockData(ItemId::Iron_Trapdoor));
    SignalTicks(2);
    // Counts how many of door, gate and trapdoor are open, 0 to 3.
    const auto open = [&] {
        return !Tiles().GetDoor(Cell(1, 0, 0))->IsClosed() + BlockAt(-1, 0, 0).AdditionalData() +
               BlockAt(0, 0, 1).AdditionalData();
    };
    // He has to come down onto the plate, which flying would prevent.
    Body().EnableFly(false);
    StandAt(Cell(0, 1, 0));
    SignalTicks(12);
    EXPECT_EQ(open(), 3);
    StandAt(Cell(0, 0, -8));
    SignalTicks(12);
    EXPECT_EQ(open(), 0);
    // A dropped one could hop off the plate.
    Locator().DropManager()->Drop(Utils::ToV3(Cell(0, 0, 0)), ItemSet::GetItemClone(ItemId::Apple, 0, 1),
                                  DropType::InstantPlace);
    SignalTicks(20);
    EXPECT_EQ(open(), 3);
    Locator().DropManager()->RemoveAllItems();
    SignalTicks(12);
    EXPECT_EQ(open(), 0);

    // Looks towards x = -1 and signals into the lamp behind it. The first pulse comes from the
    // building itself, the second from the stone set before its face.
    Build(ItemId::Observer, Cell(0, 0, 5), Vector3i::Down, Vector3i::Left);
    Build(ItemId::Inactive_Redstone_Lamp, Cell(1, 0, 5));
    EXPECT_EQ(Watch(1, 0, 5, 3), "100");
    Build(ItemId::Stone, Cell(-1, 0, 5));
    EXPECT_EQ(Watch(1, 0, 5, 3), "100");

    Locator().EngineEvents()->SetTime(6000);
    Build(ItemId::Daylight_Sensor, Cell(0, 0, 8));
    Build(ItemId::Redstone, Cell(1, 0, 8));
    for (int power : {15, 0}) {
        SignalTicks(3);
        EXPECT_EQ(BlockAt(1, 0, 8).RedstonePower(), power);
        // Turns the sensor over, so the second round expects 0 at the same time of day.
        Use(Cell(0, 0, 8));
    }

    Build(ItemId::Lever, Cell(0, 0, 11));
    for (int x = 1; x <= 10; x++) Build(ItemId::Powered_Rail, Cell(x, 0, 11));
    SignalTicks(1);
    Use(Cell(0, 0, 11));
    SignalTicks(1);
    // The first rail has 15 and each further one loses 1, which leaves 15 - 9 for the tenth.
    EXPECT_EQ(BlockAt(10, 0, 11).RedstonePower(), 6);
}

TEST_F(Machines, AnItemHoldsAWoodenButtonThatFiresADropperAndTNT) {
    UseSite(0);
    BuildFacing(ItemId::Dropper, Cell(0, 0, 0), Vector3i::Left);
    Build(ItemId::Wooden_Button, Cell(1, 0, 0));
    Build(ItemId::Inactive_Redstone_Lamp, Cell(1, 0, 1));
    Build(ItemId::TNT, Cell(2, 0, 0));
    Fill(*Tiles().GetDropper(Cell(0, 0, 0)), ItemId::Coal, 3);
    SignalTicks(2);
    // The apple keeps the button pressed, yet the dropper gives out just one coal, since it fires
    // on the change and not on the hold.
    Locator().DropManager()->DropItem(Cell(1, 0, 0), ItemSet::GetItemClone(ItemId::Apple, 0, 1));
    SignalTicks(30);
    EXPECT_TRUE(IsLit(1, 0, 1));
    EXPECT_EQ(Tiles().GetDropper(Cell(0, 0, 0))->ItemAvailable(ItemId::Coal), 2);
    EXPECT_EQ(IdAt(2, 0, 0), ItemId::Air);
    Locator().DropManager()->RemoveAllItems();
    SignalTicks(2);
    EXPECT_FALSE(IsLit(1, 0, 1));
    // The lamp had to outlast the check above, some 64 game ticks in. The fuse must have run out
    // by about 94.
    SignalTicks(15);
    EXPECT_EQ(IdAt(1, 0, 1), ItemId::Air) << "blown up";
}

TEST_F(Machines, ACartSwitchesADetectorRail) {
    UseSite(0);
    for (int z = 0; z < 10; z++)
        Build(z == 2 ? ItemId::Detector_Rail : ItemId::Rail, Cell(0, 0, z), Vector3i::Down, Vector3i::Forward);
    Build(ItemId::Inactive_Redstone_Lamp, Cell(1, 0, 2));
    const EntityData record{.Id = EntityId::Cart, .Pos = Cell(0, 0, 1)};
    auto& cart = dynamic_cast<Cart&>(*Locator().SpawnManager()->ObligateSpawn(World().GetChunk(record.Pos), record));
    SignalTicks(5);
    // One push onto the detector at z = 2, one more beyond it.
    for (bool isOnDetector : {true, false}) {
        cart.Push(1, Engine::Vector3::Forward);
        SignalTicks(6);
        EXPECT_EQ(IsLit(1, 0, 2), isOnDetector);
    }
}

TEST_F(Machines, ATornTripwireGivesAPulseAndACutOneDoesNot) {
    UseSite(0);
    Draw({"#    #", "O"});
    Build(ItemId::Tripwire_Hook, Cell(1, 0, 0), Vector3i::Left);
    Build(ItemId::Tripwire_Hook, Cell(4, 0, 0), Vector3i::Right);
    Build(ItemId::String, Cell(2, 0, 0));
    Give(ItemId::Shears);
    // Each round strings the gap at x = 3 anew. Dug away, the string gives a pulse in the fifth
    // and sixth signal tick; cut with the shears in hand, it gives none.
    for (bool isCut : {false, true}) {
        Build(ItemId::String, Cell(3, 0, 0));
        SignalTicks(2);
        if (isCut)
            BlockOf(BlockAt(3, 0, 0)).Use(&Player(), Cell(3, 0, 0), Engine::Vector3::Up, Locator());
        else
            Dig(Cell(3, 0, 0));
        Engine::Settle();
        EXPECT_EQ(IdAt(3, 0, 0), ItemId::Air);
        EXPECT_EQ(Watch(0, 0, 1, 8), isCut ? "00000000" : "00001100");
    }
}

TEST_F(Machines, WildCellsDoNoHarm) {
    UseSite(0);
    std::vector<uint8_t> ids;
    // TNT stays out, as its blasts would clear the cells under test.
    for (int id = 0; id < 256; id++)
        if (Locator().RedstoneManager()->IsRedstone(ItemId(id)) && ItemId(id) != ItemId::TNT)
            ids.push_back(uint8_t(id));
    std::mt19937 dice(1);
    const auto byte = [&] { return uint8_t(dice()); };
    // Fills five layers of 20 by 20, each cell once, with random states that no player could be
    // counted on to build. Nothing is compared: the test is to get through the ticks and the
    // reload.
    for (int i = 0; i < 2000; i++)
        Put(Cell(i % 20, i / 400, i / 20 % 20),
            BlockData::FromBytes(ids[dice() % ids.size()], byte(), 0, byte(), byte() & 63, byte(), byte(), byte()));
    SignalTicks(20);
    PlayAgain();
    SignalTicks(5);
}

}  // namespace

}  // namespace Vantor::Cubora
