// Small machines lie across the borders of columns. Their owner throws their switches and walks away, so that some of
// these columns go or all, and comes back. Then each works as its twin does, whose land stood all the time. LUCK
// chooses other runs, RUNS how many. A new machine is a row.
#include <fmt/format.h>
#include <map>
#include <random>
#include <set>

#include "entities/EntityData.h"
#include "entities/ai/IDropManager.h"
#include "entities/ai/SpawnManagerBase.h"
#include "items/DropableItem.h"
#include "redstone/CircuitTest.h"
#include "shared/util/EnumNames.h"
#include "tileentities/ITileEntityManager.h"
#include "tileentities/ItemContainer.h"
#include "world/blocks/BlockHelper.h"
#include "world/blocks/Is.h"

namespace Vantor::Cubora {

namespace {

// Builds each machine twice, once where the player can leave it and once on land that stays
// loaded. Choose picks the place and direction, Erect builds both, ThrowASwitch presses the same
// switch on both, GoAwayAndBack unloads the first, and IsSame compares them. _site is the origin
// from which Cell counts. OnBoth moves it to the twin and back, so code meant for both must reach
// its cells through _site and never through stored world positions.
class AwayAndBack : public CircuitTest {
protected:
    // Rows are drawn along x, one for each z, and Furnish runs after them, once for each of the
    // two sites. Because Furnish may let ticks pass, the second site is built later than the
    // first.
    struct Machine {
        const char* Name;
        std::vector<std::string> Rows;
        // What the rows have no sign for.
        void (*Furnish)(const AwayAndBack& site) = nullptr;
        // Until all has come to rest, or goes round and round.
        int TicksToSettle = 80;
    };
    static const std::vector<Machine> Machines;

    // The greatest size of a machine. Clearing, comparing and the search for switches look no
    // further, so whatever lies outside is neither compared nor removed.
    static constexpr int Width = 14, Length = 8;
    static constexpr int Column = Chunk::SIZE_X;
    // Its land doesn't touch that of the first, and stays.
    static constexpr Vector3i ToTwin{0, 0, 14 * Column};
    static constexpr int TwinRadius = 3;
    // A multiple of the period of all clocks.
    static constexpr int TicksWatched = 48;

    void SetUp() override {
        CircuitTest::SetUp();
        const Vector3i twin = At() + ToTwin;
        const Chunk2i middle = BlockHelper::WorldToChunk2iPosition(twin, 0);
        // Each column around the twin has to be stable before anything is built there, or the twin
        // itself would be built on land still being made.
        for (Chunk2i column : Locator().Generator()->BuildOrKeepChunksInRadius(middle, TwinRadius))
            Until([&] { return IsStable(World().GetChunk(column)); });
        // Rounds down to the corner of the column, for negative positions too: -5 becomes -16,
        // where a division by 16 would round towards 0.
        _corner = Vector3i(At().x & ~15, At().y, At().z & ~15);
        // Or he would pick up what lies on the machines.
        while (int(Player().Backpack().GetItems().size()) < Player().Backpack().Size()) Give(ItemId::Iron_Sword);
    }

    // Gives 0 to count - 1, and count must be above 0. All choices of a run come from this one
    // sequence, so an added or moved call changes every later choice for the same luck.
    int Below(int count) { return int(_random() % unsigned(count)); }

    // The own site always comes first and the twin second, which IsSame depends on. Afterwards
    // _site is home again.
    template <class Action>
    void OnBoth(Action action) {
        // The way to the twin is a whole number of columns, so the borders cut through both
        // machines at the same cells.
        for (Vector3i way : {Vector3i::Zero, ToTwin}) {
            _site = _home + way;
            action();
        }
        _site = _home;
    }
    void UseCorner() { _site = _corner; }
    // The border crosses it somewhere, lengthwise, across or both.
    void Choose(unsigned luck) {
        // A fresh seed for each run lets a failed one be repeated by itself, without those before
        // it.
        _random.seed(luck);
        _quarters = Below(4);
        // Shifts the machine back by up to 13 cells along it and 7 across, so that the column's
        // corner comes to lie within it. With 5 and 3 the corner is at the cell 5, 3. The quarter
        // turn is chosen first, since the shift is turned along with the machine.
        _site = _home = _corner - Turned({Below(Width), 0, Below(Length)});
    }
    void Erect(const Machine& machine) {
        OnBoth([&] {
            Level(Width, Length);
            Draw(machine.Rows);
            if (machine.Furnish) machine.Furnish(*this);
        });
        Ticks(machine.TicksToSettle);
    }
    // Perhaps once more.
    static void Press(Vector3i cell) {
        // Calls the block's Use directly, so the player need not stand near it. A lever is thereby
        // thrown, a door opened or shut, and a repeater set to another delay.
        BlockOf(World().GetBlockData(cell)).Use(&Player(), cell, Engine::Vector3::Up, Locator());
    }
    void Clear() {
        OnBoth([&] {
            // From the top down, so that what rests on another block is dug before its support.
            for (int y = 2; y >= 0; y--)
                for (int z = 0; z < Length; z++)
                    for (int x = 0; x < Width; x++)
                        if (IdAt(x, y, z) != ItemId::Air) Dig(Cell(x, y, z));
        });
        SignalTicks(2);
        // Comes last, because digging drops items, and these could press plates or fill hoppers of
        // the next machine.
        Locator().DropManager()->RemoveAllItems();
    }
    // One at most, since it may matter who was first.
    void ThrowASwitch() {
        // Holds cells counted from the site and not world positions, so the one choice fits both
        // machines.
        std::vector<Vector3i> switches;
        for (int z = 0; z < Length; z++)
            for (int x = 0; x < Width; x++)
                if (Is::OneOf(IdAt(x, 0, z), ItemId::Lever, ItemId::Stone_Button)) switches.emplace_back(x, 0, z);
        // The extra number means no switch at all. With two switches the choice is 0, 1 or 2, and
        // 2 leaves both alone. Without any switch it can only be 0, which also does nothing.
        const size_t chosen = size_t(Below(int(switches.size()) + 1));
        if (chosen < switches.size()) OnBoth([&] { Press(Cell(switches[chosen].x, 0, switches[chosen].z)); });
    }
    static void Fill(Vector3i place, ItemId id, int count) {
        const auto tile = Locator().TileEntityManager()->GetTileEntity(World().GetBlockDataPosition(place, false));
        // The container must have been built before. The cast to a reference throws if something
        // else stands there.
        dynamic_cast<ItemContainer&>(*tile).AddItem(ItemSet::GetItemClone(id, 0, count));
    }
    // One that nobody switches off.
    void BuildSource() const {
        Build(ItemId::Block_of_Redstone, Cell(0, 0, 0));
        // Waits until the power has gone down the line, so that what is built next meets the
        // finished state and not the moment before.
        SignalTicks(5);
    }
    void Go(Vector3i place, int ticksBetweenSteps) {
        const Engine::Vector3 from = Player().TrPosition(), way = Utils::ToV3(place) - from;
        // No step is longer than one column: a way of 100 with columns of 16 makes 7 steps of
        // about 14. Columns thus come and go one after the other, as they do for a walker. A way
        // of length 0 still makes one step.
        const int steps = int(way.Length()) / Column + 1;
        for (int step = 1; step <= steps; step++) {
            Place(from + way * (float(step) / float(steps)), 0);
            Ticks(ticksBetweenSteps);
        }
    }
    // Backwards, until the cell's land is away.
    void GoFrom(Vector3i cell) {
        while (World().GetChunk(cell)) Go(Utils::ToV3i(Player().TrPosition()) - Vector3i(Column, 0, 0), 4);
    }
    // Leaves by a distance of 100 to 134, waits up to 99 ticks and returns to the exact start.
    // Depending on the direction, some or all of the machine's columns are unloaded.
    void GoAwayAndBack() {
        // On the side of the twin he would hardly leave the land that stays.
        const float angle = float(180 + Below(180)) * Engine::DegreesToRadians;
        const float distance = float(100 + Below(35));
        const Vector3i start = Utils::ToV3i(Player().TrPosition());
        const Vector3i away = start + Vector3i(int(std::cos(angle) * distance), 0, int(std::sin(angle) * distance));
        // One to six ticks for each step, so that loading and unloading meet the machine in
        // different states of its work.
        const int pace = 1 + Below(6);
        Go(away, pace);
        Ticks(Below(100));
        Go(start, pace);
        Until([] { return MissingChunks() == 0; });
    }

    // How long each cell was what, and what is kept in it.
    using Record = std::map<std::string, int>;
    // Adds one tick to the entry of each cell's present state. A wire on a clock gets one entry
    // for each power it has, and their counts add up to the ticks watched. Places are counted from
    // the site, so the entries of both machines have equal names.
    void Note(Record& record) const {
        for (int y = 0; y < 3; y++)
            for (int z = 0; z < Length; z++)
                for (int x = 0; x < Width; x++) {
                    const BlockData cell = BlockAt(x, y, z);
                    if (cell.ItemId() == ItemId::Air) continue;
                    std::string what = fmt::format("{} {} set {:x} power {:x}", Vector3i(x, y, z).ToString(),
                                                   ToString(cell.ItemId()), cell.AdditionalData(), cell.ExtraData());
                    const auto tile = Locator().TileEntityManager()->GetTileEntity(
                        World().GetBlockDataPosition(Cell(x, y, z), false));
                    // Null for cells without a tile and for tiles that hold no items, and then
                    // nothing is added.
                    if (const auto* container = dynamic_cast<const ItemContainer*>(tile.get()))
                        for (const auto& item : container->GetItems())
                            what += fmt::format(" {}x{}", item->StackCount(), int(item->ItemId));
                    record[what]++;
                }
    }
    // Compares how long each state lasted and not when it came. A clock and its twin may run out
    // of step, since they were built at different times. Over 48 ticks, a multiple of their
    // period, both still have the same counts.
    bool IsSame(const std::string& when) {
        Record own, twin;
        for (int tick = 0; tick < TicksWatched; tick++) {
            Ticks(1);
            Record* record = &own;
            // The exchange hands out the own record on the first call and leaves the twin's for
            // the second. The pointer is set anew for every tick.
            OnBoth([&] { Note(*std::exchange(record, &twin)); });
        }
        std::string differences;
        for (const auto& [what, count] : own)
            if (!twin.contains(what) || twin.at(what) != count)
                differences += fmt::format("  {} for {}\n", what, count);
        // A state that lasted 24 ticks here and 30 there appears in both lists, once with each
        // number. One that is missing on a side appears in the other's list alone.
        for (const auto& [what, count] : twin)
            if (!own.contains(what) || own.at(what) != count)
                differences += fmt::format("  twin: {} for {}\n", what, count);
        EXPECT_EQ(differences, "") << when;
        return differences.empty();
    }

private:
    // _corner is the corner of the player's column and stays fixed after SetUp. _home is the
    // origin of the present machine, to which OnBoth always returns.
    std::minstd_rand _random;
    Vector3i _corner, _home;
};

// In the rows a dash is wire, # is stone, a bracket is a torch on that stone, and > and < are
// repeaters. L is a lever, B a button, O a lamp, P a piston and S a sticky one. ThrowASwitch finds
// the levers and buttons by itself, so a row needs no further entry for them.
const std::vector<AwayAndBack::Machine> AwayAndBack::Machines{
    {"a lamp at the end of a line", {"L--->---->--O"}},
    {"TNT behind an inverter",
     {" --------#)"},
     [](const AwayAndBack& site) {
         site.BuildSource();
         // Placed only once the source has put out the torch, as a lit torch would set it off. If
         // the torch lit up even briefly while columns are loading, the TNT would be gone.
         site.Build(ItemId::TNT, site.Cell(11, 0, 0));
     }},
    {"droppers, one behind an inverter",
     {" --------#)", "     -", "     -"},
     [](const AwayAndBack& site) {
         site.BuildSource();
         // The first is behind the inverter and gets no power. The second is at the end of the
         // side branch and gets it from the line.
         for (Vector3i place : {site.Cell(11, 0, 0), site.Cell(5, 0, 3)}) {
             site.Build(ItemId::Dropper, place);
             Fill(place, ItemId::Coal, 40);
         }
     }},
    {"a locked hopper",
     {" ---------"},
     [](const AwayAndBack& site) {
         site.BuildSource();
         site.Build(ItemId::Chest, site.Cell(10, 0, 1));
         site.Build(ItemId::Hopper, site.Cell(10, 0, 0), Vector3i::Forward);
         // The hopper must be locked before coal lies above it, or it would have drawn some
         // already.
         site.SignalTicks(5);
         site.Build(ItemId::Chest, site.Cell(10, 1, 0));
         Fill(site.Cell(10, 1, 0), ItemId::Coal, 20);
     }},
    {"a torch clock", {"--#)>------O", "-         -", "----<------"}},
    {"a pulse that goes round through slow repeaters",
     {"B>->->->-O", "  -     -", "  -<-<-<-"},
     [](const AwayAndBack& site) {
         // Three presses make each of the six repeaters slow, so the pulse is on its way round for
         // long and is likely to be inside a repeater when a column goes.
         for (Vector3i place : {Vector3i(3, 0, 0), {5, 0, 0}, {7, 0, 0}, {7, 0, 2}, {5, 0, 2}, {3, 0, 2}})
             for (int i = 0; i < 3; i++) Press(site.Cell(place.x, place.y, place.z));
         SignalTicks(3);
         Press(site.Cell(0, 0, 0));
         SignalTicks(20);
         // With the button gone, no later switch can send a second pulse into the ring.
         Dig(site.Cell(0, 0, 0));
     }},
    {"a latch",
     {"B>--#)----O", "  -     -", "  ---(#--<B"},
     [](const AwayAndBack& site) {
         SignalTicks(3);
         // Both halves are alike, so the latch could settle on either side. One press gives both
         // machines the same start.
         Press(site.Cell(0, 0, 0));
     }},
    {"doors",
     {"L-->----------"},
     [](const AwayAndBack& site) {
         site.Build(ItemId::Iron_Door, site.Cell(9, 0, 1));
         site.Build(ItemId::Oak_fence_gate, site.Cell(7, 0, 1));
         // Its owner shuts one by hand.
         site.Build(ItemId::Wooden_door, site.Cell(5, 0, 1));
         Press(site.Cell(0, 0, 0));
         SignalTicks(8);
         // The doors are under power and open by now, and this one is shut by hand all the same.
         // Its state no longer follows from the power, so working it out anew after loading would
         // open it wrongly.
         Press(site.Cell(5, 0, 1));
     }},
    {"a comparator that reads a chest",
     {"", "  ---------O"},
     [](const AwayAndBack& site) {
         site.Build(ItemId::Chest, site.Cell(0, 0, 1));
         site.Build(ItemId::Redstone_Comparator, site.Cell(1, 0, 1));
         // Gives 25 full stacks, enough for the comparator's signal to cross the nine wires to the
         // lamp.
         Fill(site.Cell(0, 0, 1), ItemId::Coal, 64 * 25);
     }},
    {"things on a plate and a tripwire",
     {"#    #        ", "-------#)---O"},
     [](const AwayAndBack& site) {
         site.Build(ItemId::Tripwire_Hook, site.Cell(1, 0, 0), Vector3i::Left);
         site.Build(ItemId::Tripwire_Hook, site.Cell(4, 0, 0), Vector3i::Right);
         for (int x : {2, 3}) site.Build(ItemId::String, site.Cell(x, 0, 0));
         site.Build(ItemId::Wooden_Pressure_Plate, site.Cell(11, 0, 3));
         site.Build(ItemId::Redstone, site.Cell(10, 0, 3));
         // What lies where a plate is being built hops away.
         SignalTicks(5);
         for (Vector3i place : {site.Cell(2, 0, 0), site.Cell(11, 0, 3)})
             Locator().DropManager()->Drop(Utils::ToV3(place), ItemSet::GetItemClone(ItemId::Apple, 0, 1),
                                           DropType::InstantPlace);
         // The tripwire must be held down and the torch out before TNT is placed beside that
         // torch. From then on a single moment without the apple on the string would set it off.
         SignalTicks(20);
         site.Build(ItemId::TNT, site.Cell(8, 0, 0));
     }},
    {"rails",
     {"L--"},
     [](const AwayAndBack& site) {
         for (int x = 3; x < 12; x++) site.Build(ItemId::Powered_Rail, site.Cell(x, 0, 0));
     }},
    {"hoppers in a row, which a switch holds up",
     {"L-"},
     [](const AwayAndBack& site) {
         SignalTicks(3);
         // The switch is on before any coal is filled in, so the first hopper holds all of it
         // until ThrowASwitch lets it go.
         Press(site.Cell(0, 0, 0));
         site.Build(ItemId::Chest, site.Cell(11, 0, 0));
         // Built from the chest backwards, nine hoppers that each pass on to the one on their
         // right. Their slow transport is why this machine gets 300 ticks to settle.
         for (int x = 10; x > 1; x--) site.Build(ItemId::Hopper, site.Cell(x, 0, 0), Vector3i::Right);
         SignalTicks(5);
         Fill(site.Cell(2, 0, 0), ItemId::Coal, 20);
     },
     300},
    {"a stream that a switch lets out",
     {" ###########", "L          #", " ###########"},
     [](const AwayAndBack& site) {
         // The dispenser stands beside the lever and faces into a channel walled with stone, so
         // the liquid stays within the cells that are compared.
         site.BuildFacing(ItemId::Dispenser, site.Cell(1, 0, 1), Vector3i::Right);
         Fill(site.Cell(1, 0, 1), ItemId::Water_Bucket, 1);
     },
     300},
    {"the same with lava",
     {" ########", "L       #", " ########"},
     [](const AwayAndBack& site) {
         site.BuildFacing(ItemId::Dispenser, site.Cell(1, 0, 1), Vector3i::Right);
         Fill(site.Cell(1, 0, 1), ItemId::Lava_Bucket, 1);
     },
     300},
    {"a piston", {"L-------P##"}},
    {"a sticky piston on a clock", {"--#)>-----S#", "-    -", "---<--"}},
    {"a sticky piston", {"L-------S##"}},
};

TEST_F(AwayAndBack, MachinesWorkAsIfTheirOwnerHadStayed) {
    // Leaves a thousand seeds to each luck, so neighbouring values share no run unless RUNS goes
    // beyond that.
    const unsigned luck = unsigned(Luck()) * 1000;
    for (unsigned run = 0; run < unsigned(FromEnvironment("RUNS", int(Machines.size()))); run++) {
        // By default each machine gets one run. With more RUNS the table starts over, and run 17
        // is the first machine again at another place.
        const Machine& machine = Machines[run % Machines.size()];
        Choose(luck + run);
        Erect(machine);
        // The second round starts from the state that the first has left, with the switch perhaps
        // thrown.
        for (int round = 0; round < 2; round++) {
            ThrowASwitch();
            GoAwayAndBack();
            Ticks(machine.TicksToSettle);
            // Once the two differ, a further round would only report the same again. Clear still
            // runs, so the next machine finds empty land.
            if (!IsSame(fmt::format("{}, run {}, round {}", machine.Name, run, round))) break;
        }
        Clear();
    }
}

// Its power fades on the way, so nothing there depends on the land that is away.
TEST_F(AwayAndBack, ALongLineWorksAtThePlayersEnd) {
    // The lines run from 0 to 40 over three columns. LastHere is 31, the last cell of the second
    // column, and the switches at 40 are in the third.
    constexpr int Wire = 2, Rails = 4, Clock = 6, End = 40, LastHere = 2 * Column - 1;
    const std::vector switched{Wire, Rails}, all{Wire, Rails, Clock};
    UseCorner();
    Level(End + 2, Clock + 4);
    Draw({"", "", "L" + std::string(39, '-') + "L", "", "L" + std::string(39, ' ') + "L", "",
          "--#)" + std::string(36, '-') + "L", "-    -", "---<--"});
    for (int x = 1; x < End; x++) Build(ItemId::Powered_Rail, Cell(x, 0, Rails));
    SignalTicks(5);
    const auto throwSwitches = [&](int x) {
        for (int z : all) Press(Cell(x, 0, z));
        SignalTicks(3);
    };
    const auto expectPower = [&](int power, int x, const std::vector<int>& lines) {
        for (int z : lines) EXPECT_EQ(BlockAt(x, 0, z).RedstonePower(), power) << x << " " << z;
    };
    throwSwitches(End);
    // The switch at 40 gives 15 to cell 39 and one less to each cell after that, which leaves 7 at
    // 31.
    expectPower(7, LastHere, all);

    const Vector3i start = Utils::ToV3i(Player().TrPosition());
    // Walks only until the column with cell 40 is gone. The one with cell 31 must still be loaded,
    // as it is read below.
    GoFrom(Cell(End, 0, 0));
    for (int power : {15, 0}) {
        throwSwitches(0);
        expectPower(power, 1, switched);
        // The far switches are away and still on. The last loaded cell has to keep the 7 that came
        // from them, whatever is switched at the near end.
        expectPower(7, LastHere, all);
    }
    std::set<int> ofTheClock;
    for (int tick = 0; tick < 40; tick++) {
        Ticks(1);
        ofTheClock.insert(BlockAt(5, 0, Clock).RedstonePower());
    }
    // Exactly two values, on and off, show that the clock still runs.
    EXPECT_EQ(ofTheClock.size(), 2u);

    Go(start, 4);
    Until([] { return MissingChunks() == 0; });
    expectPower(7, LastHere, all);
    throwSwitches(End);
    // The far switches are now turned off, and no power may stay behind from the time when they
    // were away.
    expectPower(0, LastHere, all);
}

TEST_F(AwayAndBack, PowerPassesNoGapThatIsStillToCome) {
    // Each row has its source at 30, a wire or repeater at 31, nothing at 32 and the receiver at
    // 33. Cell 32 is the first of the next column, so while that column is missing the gap is
    // unknown and mustn't be taken for a conductor.
    constexpr int Border = 2 * Column, RowsOfAKind = 4;
    constexpr ItemId Kinds[] = {ItemId::TNT, ItemId::Inactive_Redstone_Lamp, ItemId::Oak_fence_gate, ItemId::Piston,
                                ItemId::Dispenser};
    UseCorner();
    Level(Border + 4, RowsOfAKind * int(std::size(Kinds)));
    std::vector<Vector3i> places;
    for (ItemId kind : Kinds)
        for (ItemId last : {ItemId::Redstone, ItemId::Redstone_Repeater_inactive}) {
            // Two rows for each kind, with an empty one after each, so no row powers its
            // neighbour.
            const int z = RowsOfAKind / 2 * int(places.size());
            places.push_back(Cell(Border + 1, 0, z));
            Build(kind, places.back(), Vector3i::Down, Vector3i::Left);
            Build(ItemId::Block_of_Redstone, Cell(Border - 2, 0, z));
            Build(last, Cell(Border - 1, 0, z));
        }
    SignalTicks(5);
    const auto cells = [&] {
        std::vector<BlockData> now;
        for (Vector3i place : places) now.push_back(World().GetBlockData(place));
        return now;
    };
    const std::vector<BlockData> before = cells();
    const Vector3i start = Utils::ToV3i(Player().TrPosition());
    GoFrom(Cell(Border - 1, 0, 0));
    Go(start, 4);
    Until([] { return MissingChunks() == 0; });
    Ticks(40);
    // Lit TNT, a glowing lamp, an open gate or a pushed piston would each differ from the cells
    // noted before leaving.
    EXPECT_EQ(cells(), before);
}

TEST_F(AwayAndBack, APistonWaitsForTheLandThatItPushesInto) {
    // The piston is at 27 and pushes seven stones at 28 to 34, so the row reaches over the border
    // at 32.
    constexpr int Border = 2 * Column, Piston = Border - 5;
    UseCorner();
    Level(Border + 6, 4);
    Draw({"", "", std::string(size_t(Piston - 1), ' ') + "LP#######"});
    SignalTicks(5);
    const Vector3i start = Utils::ToV3i(Player().TrPosition());
    GoFrom(Cell(Border, 0, 2));
    Press(Cell(Piston - 1, 0, 2));
    Ticks(40);
    // The switch is on, but a part of the row is on land that is away, so the piston must not move
    // yet.
    EXPECT_EQ(IdAt(Piston, 0, 2), ItemId::Piston);
    Go(start, 4);
    // Nobody presses again: the piston has to push by itself once the land is back. The last stone
    // then goes from 34 to 35 and the head is at 28.
    Until([&] { return IdAt(Piston + 8, 0, 2) == ItemId::Stone; });
    EXPECT_EQ(IdAt(Piston + 1, 0, 2), ItemId::Piston_Head);
}

// Also where nobody sees it, and it takes no step.
TEST_F(AwayAndBack, AnAnimalKeepsItsPlatePressed) {
    Choose(1);
    Level(Width, Length);
    const Vector3i plate = Cell(3, 0, 3);
    Build(ItemId::Wooden_Pressure_Plate, plate);
    Draw({"", "", "", "    -O"});
    // Glass on all four sides keeps the cow on the plate. It starts one cell up, which leaves the
    // plate's own level free for the wire to the lamp.
    for (int y : {1, 2})
        for (Vector3i side : Vector3i::Directions4) Put(plate + side + Vector3i::Up * y, BlockData(ItemId::Glass));
    const EntityData cow{.Id = EntityId::Cow, .Pos = plate};
    Locator().SpawnManager()->ObligateSpawn(World().GetChunk(plate), cow);
    Ticks(40);
    EXPECT_TRUE(IsLit(5, 0, 3));

    const Vector3i start = Utils::ToV3i(Player().TrPosition());
    Go(start - Vector3i(0, 0, 200), 4);
    // The column has to be unloaded for certain, or the plate would simply have stayed pressed.
    Until([&] { return !World().GetChunk(plate); });
    Go(start - Vector3i(0, 0, 64), 4);
    Place(Player().TrPosition(), 180);
    Until([&] { return IsStable(World().GetChunk(plate)); });
    int lit = 0;
    for (int tick = 0; tick < 80; tick++) {
        Ticks(1);
        lit += IsLit(5, 0, 3);
    }
    // A plate that lets go for one tick, while the cow is already back, would give less than 80.
    EXPECT_EQ(lit, 80);
}

}  // namespace

}  // namespace Vantor::Cubora
