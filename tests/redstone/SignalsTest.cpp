/*
 * Checks redstone signals tick by tick on a test world, without a player or pictures. A plan of
 * signs is laid cell by cell, each change is announced to the game, and the circuit gets some
 * ticks to come to rest. Then a test switches a cell, runs ticks by hand and reads levels from 0
 * to 15. Tripwire hooks, the priority list and the tables for daylight and plates are asked
 * directly.
 */
#include <gtest/gtest.h>
#include "redstone/ObserverManager.h"
#include "redstone/PressurePlateManager.h"
#include "redstone/TripwireHookManager.h"
#include "redstone/components/RedstoneDayLightSensor.h"
#include "redstone/spare/RedstoneComponentPriorityList.h"
#include "support/GameTest.h"
#include "support/StandAloneSignals.h"

namespace Vantor::Cubora {

namespace {

class Signals : public GameTest {
protected:
    using Rows = std::vector<std::string>;

    Signals() {
        Game.InitTestTools();
        Game.RaiseInjectedGame();
    }
    ~Signals() override {
        Engine::Settle();
        Game.RaiseEjectedGame();
    }

    // 'l' is a lever fixed to the block on its east and 'L' one standing on the ground, which is
    // why "l#-" carries through the stone and "L#-" does not. '4' is '>' with a delay of four
    // ticks, 'S' is 'C' set to subtract. A sign not listed gives air.
    static BlockData CellOf(char sign) {
        using enum ItemId;
        using enum Direction;
        switch (sign) {
            case '-': return BlockData(Redstone);
            case '#': return BlockData(Stone);
            case 'R': return BlockData(Block_of_Redstone);
            case 'O': return BlockData(Inactive_Redstone_Lamp);
            case 'L': return BlockData({.ItemId = Lever, .Overlay = Down});
            case 'l': return BlockData({.ItemId = Lever, .Overlay = East});
            case 'B': return BlockData({.ItemId = Stone_Button, .Overlay = Down});
            case 'W': return BlockData({.ItemId = Wooden_Button, .Overlay = Down});
            case 'P': return BlockData(Stone_Pressure_Plate);
            case 'D': return BlockData(Detector_Rail);
            case 'E': return BlockData({.ItemId = Observer, .Face = West});
            case 't': return BlockData({.ItemId = Redstone_Torch_active, .Overlay = West});
            case '>': return BlockData({.ItemId = Redstone_Repeater_inactive, .Face = West});
            case '4': return BlockData({.ItemId = Redstone_Repeater_inactive, .Face = West, .AdditionalData = 3});
            case 'C': return BlockData({.ItemId = Redstone_Comparator, .Face = West});
            case 'S': return BlockData({.ItemId = Redstone_Comparator, .Face = West, .AdditionalData = 1});
            case 'k': return BlockData(Cake_Block, 3);
            default: return BlockDatas::AirBlock;
        }
    }
    void Set(Vector3i place, const BlockData& cell) {
        // Read before SetBlock overwrites it, as the event hands over both the old and the new
        // block.
        const BlockData old = Game.TestBlockHelper()->GetBlockData(place);
        Game.TestBlockHelper()->SetBlock(place, cell);
        Game.World()->BlockChanged.Fire(nullptr, {place}, {old}, {cell});
    }
    // On fresh ground; x runs along the rows.
    void Lay(const Rows& rows) {
        // Fifty cells further on is more than the twenty rows of the deepest plan, so an earlier
        // layout cannot touch this one.
        _origin.z += 50;
        for (size_t z = 0; z < rows.size(); z++)
            for (size_t x = 0; x < rows[z].size(); x++) Set(At(int(x), int(z)), CellOf(rows[z][x]));
        Run(12);
    }
    Vector3i At(int x, int z = 0, int y = 0) const { return _origin + Vector3i(x, y, z); }
    void Run(int ticks) {
        for (int i = 0; i < ticks; i++) Game.RedstoneManager()->Tick(Time += 2);
    }
    void Switch(Vector3i place, uint8_t power) { Game.RedstoneManager()->Activate(place, power); }
    // Of a lamp: 15 while it is lit.
    int Level(Vector3i place) const {
        // Needs a component at the place. A lamp keeps its light in the activation data, the other
        // parts are read by their power level.
        const auto component = Game.RedstoneManager()->GetRedstone(place);
        const bool isLamp = component->Block().ItemId() == ItemId::Inactive_Redstone_Lamp;
        return isLamp ? component->ActivationData().Data : component->PowerLevel();
    }

    RedstoneTest::ServiceLocatorTestInstance Game;
    int64_t Time = 0;

private:
    Vector3i _origin{0, TestRedstoneBlockHelper::GroundHeight + 1, 0};
};

// The first cell is switched on at 1 and off at 0; the last cell of the first row is read after each tick.
TEST_F(Signals, GoTickForTick) {
    // Input and output have one character per tick, levels in hex. "L4-" shows the delay: switched
    // on in tick 1, the wire lights in tick 5; a pulse of four ticks gets through, one of three is
    // swallowed. With 'S' the front brings 15 and the side wire, three cells from its source, 13,
    // so 2 comes out. 'C' passes the front whole unless the side is stronger: 13 against 15 gives
    // 0, 15 against 15 gives f. A second press does not prolong a button.
    const struct {
        Rows Plan;
        std::string Input, Output;
    } cases[] = {
        {{"L--O"}, "1.0.", "ff00"},
        {{"L---------------"}, "1.0", "110"},
        {{"L----------------"}, "1.", "00"},
        {{"L--------------->-"}, "1..0..", "0fff00"},
        {{"L4-"}, "1...0.....", "0000ffff00"},
        {{"L4-"}, "1..0......", "0000000000"},
        {{"L4-", " > "}, "1.....", "0000ff"},
        {{"L-#t-"}, "1..0..", "f000ff"},
        {{"l#-"}, "1.0", "ff0"},
        {{"L#-"}, "1.", "00"},
        {{"L-#-"}, "1.", "00"},
        {{"L-#O"}, "1.0", "ff0"},
        {{"L-##O"}, "1.", "00"},
        {{"L>#-"}, "1.0.", "0ff0"},
        {{"L--O", "  - "}, "1.", "00"},
        {{"L---C-"}, "1.0.", "0dd0"},
        {{"L---C-", "    R"}, "1..", "000"},
        {{"L-C-", "  R"}, "1..", "0ff"},
        {{"L-S-", "  -", "  -", "  -", "  R"}, "1..", "022"},
        {{"l#C-"}, "1..", "000"},
        {{"LkC-"}, "1..", "666"},
        {{"Lk#C-"}, "1..", "666"},
        {{"B-"}, "1....1......", "ffffffffff00"},
        {{"W-"}, "1................", "fffffffffffffff00"},
        {{"P-"}, "10.........", "fffffffff00"},
        {{"P-"}, "1.........0.....", "ffffffffffffff00"},
        {{"D-"}, "10....", "fff000"},
        {{"D-"}, "101...0..", "fffffff00"},
        {{"E-"}, "1..11..", "f00ff00"},
        {{"E#-"}, "1.", "f0"},
    };
    for (const auto& [plan, input, output] : cases) {
        Lay(plan);
        std::string seen;
        for (char sign : input) {
            // The input acts before the tick, so a part without delay shows it in the same column.
            if (sign != '.') Switch(At(0), sign == '1' ? 15 : 0);
            Run(1);
            seen += "0123456789abcdef"[Level(At(int(plan[0].size()) - 1))];
        }
        EXPECT_EQ(seen, output) << plan[0] << " " << input;
    }
}

TEST_F(Signals, ComponentsCanBeListedFromSourcesToMechanisms) {
    Lay({"O#-DL"});
    RedstoneComponentPriorityList list;
    for (int x = 0; x < 5; x++) list.Add(Game.RedstoneManager()->GetRedstone(At(x)));
    const auto places = [&] {
        std::vector<int> all;
        // The origin keeps x = 0, so the world's x is the index in the row.
        for (const RedstoneComponent* component : list.GetComponents()) all.push_back(component->WorldPos.x);
        return all;
    };
    // Lever, wire, stone, lamp and last the detector rail, which is not the order they were added
    // in.
    EXPECT_EQ(places(), std::vector({4, 2, 1, 0, 3}));
    list.Remove(At(2));
    EXPECT_EQ(places(), std::vector({4, 1, 0, 3}));
}

TEST_F(Signals, AFieldOfWireFadesWithTheDistanceAndGoesOutWhole) {
    Rows field(20, std::string(20, '-'));
    field[0][0] = 'L';
    Lay(field);
    for (int power : {15, 0}) {
        Switch(At(0), uint8_t(power));
        Run(1);
        // The wire beside the lever has 15 and loses one per step in x or z: x = 5, z = 4 has 7.
        // With power 0 the formula gives 0 throughout, so a single tick must clear the field, with
        // no wires left feeding one another.
        for (int x = 1; x < 20; x++)
            for (int z = 0; z < 20; z++) ASSERT_EQ(Level(At(x, z)), std::max(power + 1 - x - z, 0)) << x << " " << z;
    }
}

TEST_F(Signals, WireLaidBesideAPoweredBlockFollowsIt) {
    Lay({"l#"});
    Switch(At(0), 15);
    Run(1);
    // Laid after the stone was powered, the wire has to find its level without a new signal from
    // the lever.
    Set(At(2), CellOf('-'));
    Run(1);
    EXPECT_EQ(Level(At(2)), 15);
    Set(At(0), CellOf(' '));
    Run(1);
    EXPECT_EQ(Level(At(2)), 0);
}

TEST_F(Signals, WireClimbsUnlessItIsCut) {
    const struct {
        ItemId Step, Above;
        int Level;
    } cases[] = {{ItemId::Stone, ItemId::Air, 14},
                 {ItemId::Stone, ItemId::Stone, 0},
                 {ItemId::Stone, ItemId::Glass, 14},
                 {ItemId::Glowstone, ItemId::Air, 0}};
    for (const auto& [step, above, level] : cases) {
        Lay({"R-"});
        Set(At(2), BlockData(step));
        Set(At(2, 0, 1), CellOf('-'));
        Run(1);
        // Filled after the upper wire was laid, so a stone here must break a live connection: 14
        // becomes 0. Glass leaves it at 14, and up a glowstone step the wire does not climb at
        // all.
        Set(At(1, 0, 1), BlockData(above));
        Run(1);
        EXPECT_EQ(Level(At(2, 0, 1)), level);
    }
}

TEST_F(Signals, APoweredRepeaterLocksTheOneBesideIt) {
    // The repeater in the second row is on since Lay. It locks its neighbour, which faces the same
    // way, in the off state until it is taken away.
    Lay({"L>-", "R> "});
    Switch(At(0), 15);
    Run(3);
    EXPECT_EQ(Level(At(2)), 0);
    Set(At(1, 1), CellOf(' '));
    Run(2);
    EXPECT_EQ(Level(At(2)), 15);
}

TEST_F(Signals, AButtonSpringsBackAcrossAJumpOfTheClock) {
    Lay({"B-"});
    Switch(At(0), 15);
    Run(1);
    // The button counts ticks, not clock time: one tick before the jump and nine after it keep it
    // pressed, the next releases it.
    Time += 12000;
    Run(9);
    EXPECT_EQ(Level(At(1)), 15);
    Run(1);
    EXPECT_EQ(Level(At(1)), 0);
}

TEST_F(Signals, WhatWasSavedSwitchedOnGoesOffWithoutPower) {
    for (ItemId id : {ItemId::Redstone_Repeater_active, ItemId::Redstone_Comparator, ItemId::Stone_Button,
                      ItemId::Wooden_Pressure_Plate, ItemId::Observer, ItemId::Active_Redstone_Lamp}) {
        Lay({});
        Set(At(0), BlockData({.ItemId = id, .AdditionalData = 2, .ExtraData = 0xFF}));
        Run(12);
        const auto component = Game.RedstoneManager()->GetRedstone(At(0));
        // Added up because either value could hold what is left over; the sum is 0 when both are.
        EXPECT_EQ(component->PowerLevel() + component->ActivationData().Data, 0) << int(id);
    }
}

TEST_F(Signals, HooksPairUpToFortyCellsApartAndPulseWhenTheWireTears) {
    for (int lane : {0, 40, 41}) {
        Lay({});
        TripwireHookManager hooks(&Game, true);
        for (int x = 1; x <= lane; x++) Set(At(x), BlockData(ItemId::Tripwire));
        Set(At(0), BlockData({.ItemId = ItemId::Tripwire_Hook, .Overlay = Direction::West}));
        hooks.Register(At(0), Direction::West);
        hooks.Register(At(lane + 1), Direction::East);
        // The first hook registers a second time, which must not yield another pair.
        hooks.Register(At(0), Direction::West);
        ASSERT_EQ(hooks.Pairs().size(), lane <= 40 ? 1u : 0u);
        if (lane > 40) continue;
        // With a lane of 0 the hooks stand side by side: they form a pair, but without a wire it
        // is not connected.
        EXPECT_EQ(hooks.Pairs()[0].IsConnected(), lane > 0);
        // The tear is reported by hand. The hook then stays quiet for four ticks, is on for two
        // and goes off again.
        hooks.OnBlockChanged(nullptr, {At(1)}, {BlockData(ItemId::Tripwire)}, {BlockDatas::AirBlock});
        std::string seen;
        for (int tick = 0; tick < 8; tick++) {
            Run(1);
            seen += Level(At(0)) ? '1' : '0';
        }
        EXPECT_EQ(seen, lane > 0 ? "00001100" : "00000000");
    }
}

TEST(SignalTables, DaylightAndPlates) {
    EXPECT_EQ(RedstoneDayLightSensor::PowerAt(6000, WeatherType::WaitForEvent, false), 15);
    EXPECT_EQ(RedstoneDayLightSensor::PowerAt(6000, WeatherType::WaitForEvent, true), 0);
    EXPECT_EQ(RedstoneDayLightSensor::PowerAt(23000, WeatherType::Rain, false), 2);
    EXPECT_EQ(RedstoneDayLightSensor::PowerAt(23999, WeatherType::Lightning, false), 4);
    // The light plate gives no more than 15 for 20; the heavy one counts begun tens, so 10 gives 1
    // and 11 gives 2.
    EXPECT_EQ(PressurePlateManager::GetActivationPower(ItemId::Weighted_Pressure_Plate_Light, 20), 15);
    EXPECT_EQ(PressurePlateManager::GetActivationPower(ItemId::Weighted_Pressure_Plate_Heavy, 10), 1);
    EXPECT_EQ(PressurePlateManager::GetActivationPower(ItemId::Weighted_Pressure_Plate_Heavy, 11), 2);
}

}  // namespace

}  // namespace Vantor::Cubora
