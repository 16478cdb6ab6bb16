/*
 * Checks doors, trapdoors, gates, machines and redstone parts: which support they accept, which
 * cell data they store and what a tap does to them. Tests place a block over the stone that SetUp
 * lays, tap it, and read the cell again. Effects outside the cell are read from the fixture's
 * records, such as Sounds, Signals.Powers, Signals.Dropped and Blocks.Announced. These records add
 * up during a test, so the expected lists hold the results of several steps in order.
 */
#include "KindsTest.h"
#include "world/blocks/kinds/MachineBlocks.h"

using namespace Vantor::Cubora;

using testing::ElementsAre;

namespace {

struct MechanismKindsTest : KindsTest {
    // The stone under Above lets a test place there at once; a test that needs other ground
    // overwrites it.
    void SetUp() override { Blocks.Put(Ground, Id::Stone); }
};

}  // namespace

// --- Doors

TEST_F(MechanismKindsTest, DoorStandsInTwoCellsAndMirrorsItsNeighbour) {
    const Vector3i right = Above + Vector3i::Right;
    Blocks.Put(Ground + Vector3i::Right, Id::Stone);
    EXPECT_TRUE(Place(Above, Id::Wooden_door));
    EXPECT_FALSE(SendsChanges);
    // The upper cell stores the lower one's DecorId plus 1, here 3 after 2. The door to the right
    // gets 0 instead of 2, which is how a pair is mirrored.
    const BlockData lower(
        {.ItemId = Id::Wooden_door, .DecorId = 2, .Width = 6, .Face = Direction::North, .Overlay = Direction::South});
    EXPECT_EQ(At(Above), lower);
    EXPECT_EQ(At(Above + Vector3i::Up).DecorId(), 3);
    EXPECT_TRUE(Place(right, Id::Iron_Door));
    EXPECT_EQ(At(right).DecorId(), 0);
    // Two doors fill four cells but register two tile entities, one for each door.
    EXPECT_EQ(TileEntities.Registered.size(), 2u);

    EXPECT_TRUE(Tap(Above));
    EXPECT_FALSE(TileEntities.AnyDoor->Closed);
    EXPECT_TRUE(Tap(right));
    // The tap on the iron door is accepted, yet Closed is still false afterwards.
    EXPECT_FALSE(TileEntities.AnyDoor->Closed);
    Blocks.Put({8, 10, 8}, Id::Cactus);
    EXPECT_FALSE(Place({8, 11, 8}, Id::Wooden_door));
}

TEST_F(MechanismKindsTest, TrapdoorRemembersItsHalf) {
    // A trapdoor needs a side to hang on, so placing it without a direction fails even over stone.
    EXPECT_FALSE(Place(Above, Id::Wooden_Trapdoor));
    EXPECT_TRUE(Place(Above, Id::Wooden_Trapdoor, 0, Direction::West, 5));
    EXPECT_EQ(At(Above), BlockData({.ItemId = Id::Wooden_Trapdoor,
                                    .Height = 2,
                                    .Face = Direction::East,
                                    .Overlay = Direction::West,
                                    .AdditionalData = 2}));
    // With the player's feet in the cell the trapdoor opens, from 2 to 3, but doesn't close again:
    // the second tap leaves 3 and sounds like opening. Once the feet are elsewhere, a tap brings
    // back 2, so the half survives opening and closing.
    Player.Feet = Above;
    for (int state : {3, 3}) {
        EXPECT_TRUE(Tap(Above));
        EXPECT_EQ(At(Above).AdditionalData(), state);
    }
    Player.Feet = {};
    EXPECT_TRUE(Tap(Above));
    EXPECT_EQ(At(Above).AdditionalData(), 2);
    EXPECT_EQ(Sounds, (std::vector<std::string>{"DoorOpen", "DoorOpen", "DoorClose"}));

    Blocks.Put(Above + Vector3i::Right, Id::Cactus);
    EXPECT_FALSE(Place(Above, Id::Iron_Trapdoor, 0, Direction::West));
}

TEST_F(MechanismKindsTest, FenceGateOpensAndCloses) {
    EXPECT_TRUE(Place(Above, Id::Birch_fence_gate));
    EXPECT_EQ(At(Above).GetWidth(), 1);
    for (int state : {1, 0}) {
        EXPECT_TRUE(Tap(Above));
        EXPECT_EQ(At(Above).AdditionalData(), state);
    }
    EXPECT_EQ(Sounds, (std::vector<std::string>{"DoorOpen", "DoorClose"}));
    Blocks.Put(Ground, Id::Oak_Fence);
    EXPECT_FALSE(Place({4, 11, 4}, Id::Oak_fence_gate));
}

// --- Machines

TEST_F(MechanismKindsTest, MachinesFaceThePlayerAndHoppersTheirBlock) {
    // The player looks down, so the piston faces up, against the look.
    EXPECT_TRUE(Place(Above, Id::Piston, 0, Direction::Down, 0, Engine::Vector3::Down));
    EXPECT_EQ(At(Above).FaceDirection(), Direction::Up);
    // A hopper can't point upwards; aimed at the block above, it stores Down.
    EXPECT_TRUE(Place(Above, Id::Hopper, 0, Direction::Up));
    EXPECT_EQ(At(Above).OverlayDirection(), Direction::Down);
    EXPECT_TRUE(Place(Above, Id::Hopper, 0, Direction::West));
    EXPECT_EQ(At(Above).FaceDirection(), Direction::West);
}

TEST_F(MechanismKindsTest, EachHalfOfAPistonFindsTheOther) {
    // The same cell serves both calls. The head at North goes one step against Face to reach the
    // body at Above, and the body goes one step along Face to reach the head.
    const BlockData cell({.ItemId = Id::Piston_Head, .Face = Direction::North});
    Vector3i first = North, second;
    BlockPistonHead::GetPistonBodyPosition(cell, first, second);
    EXPECT_EQ(second, Above);
    first = Above;
    BlockPistonExtended::GetPistonBodyPosition(cell, first, second);
    EXPECT_EQ(second, North);
}

TEST_F(MechanismKindsTest, FlintAndSteelPrimesTntUnlessThePlayerSneaks) {
    Blocks.Put(Above, Id::TNT);
    EXPECT_FALSE(Tap(Above));
    Player.Hold(Id::Flint_and_Steel);
    // Sneaking turns the tap into lighting a fire on top and leaves the TNT in place. Without
    // sneaking the TNT cell becomes air and one entity is spawned.
    Player.Sneaks = true;
    EXPECT_TRUE(Tap(Above));
    EXPECT_EQ(At(Above + Vector3i::Up), BlockDatas::FireBlock);
    Player.Sneaks = false;
    EXPECT_TRUE(Tap(Above));
    EXPECT_EQ(At(Above), BlockDatas::AirBlock);
    EXPECT_EQ(Spawned.size(), 1u);
}

// --- Switches

TEST_F(MechanismKindsTest, EachSwitchChoosesItsSupport) {
    // AdditionalData 1 puts the slab in the upper half of its cell. Its top then touches the cell
    // above, so it carries things from below, while the lower slab leaves a gap there and offers
    // its whole underside instead.
    const BlockData lowerSlab({.ItemId = Id::Stone_Slab, .Height = 7});
    const BlockData upperSlab({.ItemId = Id::Stone_Slab, .Height = 7, .AdditionalData = 1});
    // A row places Placed at Above, with Anchor on the side given by Support. Stairs hold a button
    // by a whole side: with Face North they do so in the north and with Face South they don't.
    // Under upright stairs a button hangs, but not under those with AdditionalData 5, which are
    // turned over.
    const struct {
        ItemId Placed;
        Direction Support;
        BlockData Anchor;
        bool Stands;
    } cases[] = {
        {Id::Lever, Direction::Down, BlockData(Id::Stone), true},
        {Id::Lever, Direction::North, BlockData(Id::Ladder), false},
        {Id::Wooden_Button, Direction::North, BlockData(Id::Air), false},
        {Id::Wooden_Button, Direction::North, BlockData(Id::Glowstone), false},
        {Id::Wooden_Button, Direction::North, upperSlab, false},
        {Id::Wooden_Button, Direction::Down, upperSlab, true},
        {Id::Wooden_Button, Direction::Down, lowerSlab, false},
        {Id::Wooden_Button, Direction::North, BlockData({.ItemId = Id::Brick_Stairs, .Face = Direction::North}), true},
        {Id::Wooden_Button, Direction::North, BlockData({.ItemId = Id::Brick_Stairs, .Face = Direction::South}), false},
        {Id::Wooden_Button, Direction::Up, lowerSlab, true},
        {Id::Wooden_Button, Direction::Up, BlockData(Id::Brick_Stairs), true},
        {Id::Wooden_Button, Direction::Up, BlockData({.ItemId = Id::Brick_Stairs, .AdditionalData = 5}), false},
        {Id::Stone_Pressure_Plate, Direction::Down, lowerSlab, false},
        {Id::Stone_Pressure_Plate, Direction::Down, upperSlab, true},
        {Id::Stone_Pressure_Plate, Direction::Down, BlockData(Id::Air), false},
        {Id::Tripwire_Hook, Direction::North, BlockData(Id::Stone), true},
        {Id::Tripwire_Hook, Direction::North, BlockData(Id::Ice), false},
        {Id::Tripwire_Hook, Direction::Down, BlockData(Id::Stone), false},
        {Id::String, Direction::Down, BlockData(Id::Tripwire), true},
        {Id::String, Direction::Down, BlockData(Id::Air), false},
        {Id::Redstone, Direction::Down, BlockData(Id::Glass), true},
        {Id::Redstone, Direction::Down, BlockData(Id::Glass_Pane), false},
        {Id::Redstone, Direction::Down, BlockData(Id::Farmland), false},
        {Id::Redstone_Repeater_inactive, Direction::Down, BlockData(Id::Stone), true},
        {Id::Redstone_Repeater_inactive, Direction::Down, upperSlab, true},
        {Id::Redstone_Repeater_inactive, Direction::Down, lowerSlab, false},
        {Id::Redstone_Comparator, Direction::North, BlockData(Id::Stone), false},
    };
    for (const auto& c : cases) {
        Blocks.Put(Above, Id::Air);
        Blocks.Put(Ground, Id::Stone);
        Blocks.Put(North, Id::Air);
        // The anchor is written last, because with Support Down it must replace the stone just put
        // at Ground. For the other sides that stone stays, so a refusal also shows that the switch
        // doesn't fall back on the ground.
        Blocks.Put(Above + BlockHelper::GetVectorFromDirection(c.Support), c.Anchor);
        EXPECT_EQ(Place(Above, c.Placed, 0, c.Support), c.Stands)
            << NameOf(c.Placed) << " on " << c.Anchor.ToString() << " " << NameOf(c.Support);
    }
}

TEST_F(MechanismKindsTest, LeverSwingsAlongTheLook) {
    EXPECT_TRUE(Place(Above, Id::Lever, 0, Direction::Down, 0, Engine::Vector3::Right));
    // Face is opposite to the look, so looking east gives West.
    EXPECT_EQ(At(Above),
              BlockData({.ItemId = Id::Lever, .Height = 7, .Face = Direction::West, .Overlay = Direction::Down}));
    Engine::Box box = KindAt(Above).GetBoundBox(At(Above));
    // The box is 0.54 high around -0.23 and so reaches from -0.5 to 0.04: it rests on the floor of
    // the cell. Its longer side, 0.77, lies along x, the axis of the look.
    EXPECT_EQ(box.centre, Engine::Vector3(0, -0.23f, 0));
    EXPECT_EQ(box.Size(), Engine::Vector3(0.77f, 0.54f, 0.51f));
}

TEST_F(MechanismKindsTest, ButtonInAFireLooksForItsSupport) {
    Blocks.Put(Above, Id::Fire);
    Blocks.Put(North, Id::Stone);
    EXPECT_TRUE(Place(Above, Id::Stone_Button));
    // Comparing raw bytes pins the stored layout of the cell, not just its named fields.
    EXPECT_EQ(At(Above), BlockData::FromBytes(77, 0, 0, 0x26, 0x12, 0, 0, 0));
}

TEST_F(MechanismKindsTest, ButtonStaysPressedAndLeverDoesNot) {
    for (ItemId id : {Id::Lever, Id::Stone_Button}) {
        Blocks.Put(Above, id);
        Signals.Component = nullptr;
        // Without a redstone component a tap has nothing to switch and fails.
        EXPECT_FALSE(Tap(Above));
        Signals.Component = std::make_shared<RedstoneComponent>(RedstoneSettings{.BlockData = At(Above)});
        EXPECT_TRUE(Tap(Above));
        // The tap itself leaves the component as it was, so the test powers it by hand before
        // tapping again.
        Signals.Component->Activate({15}, 0);
        EXPECT_TRUE(Tap(Above));
    }
    // The lever gives 15 and then 0. The button gives 15 once; its second tap is accepted but
    // sends no signal and makes no sound.
    EXPECT_EQ(Signals.Powers, (std::vector{15, 0, 15}));
    EXPECT_THAT(Sounds, ElementsAre("On Lever", "Off Lever", "On Stone_Button"));
}

TEST_F(MechanismKindsTest, ShearsCutTripwire) {
    Player.Hold(Id::Shears);
    for (GameType game : {GameType::Survival, GameType::Creative}) {
        Game.WorldData.GameType = game;
        EXPECT_TRUE(Place(Above, Id::String));
        EXPECT_EQ(At(Above).ItemId(), Id::Tripwire);
        // Shears cut the wire although the tap returns false, so the return value doesn't tell
        // whether the cell has changed.
        EXPECT_FALSE(Tap(Above));
        EXPECT_EQ(At(Above), BlockDatas::AirBlock);
    }
    // Two wires were cut but one string dropped: the creative round gives none.
    EXPECT_THAT(Signals.Dropped, ElementsAre(Id::String));
    EXPECT_EQ(Blocks.Announced.back().Old, BlockData::FromBytes(132, 0, 0, 0x10, 0x28, 0, 0, 0));
}

// --- Signals

TEST_F(MechanismKindsTest, DustPutsFireOut) {
    Blocks.Put(Above, Id::Fire);
    // The first dust is refused but clears the fire, so the same call succeeds the second time.
    EXPECT_FALSE(Place(Above, Id::Redstone));
    EXPECT_EQ(At(Above), BlockDatas::AirBlock);
    EXPECT_TRUE(Place(Above, Id::Redstone));
}

TEST_F(MechanismKindsTest, TapsSetRepeaterComparatorAndSensor) {
    EXPECT_TRUE(Place(Above, Id::Redstone_Repeater_inactive));
    for (int delay : {1, 2, 3, 0}) {
        EXPECT_TRUE(Tap(Above));
        EXPECT_EQ(At(Above).AdditionalData(), delay);
    }
    // Taking the sounds out here leaves the list empty for the comparator's check below.
    EXPECT_EQ(std::exchange(Sounds, {}), std::vector<std::string>(4, "On Redstone_Repeater_inactive"));

    Blocks.Put(Above, BlockData({.ItemId = Id::Redstone_Comparator, .AdditionalData = 5}));
    // A tap flips the lowest bit and keeps the rest: 5 becomes 4 and then 5 again.
    for (int mode : {4, 5}) {
        EXPECT_TRUE(Tap(Above));
        EXPECT_EQ(At(Above).AdditionalData(), mode);
    }
    EXPECT_THAT(Sounds, ElementsAre("Off Redstone_Comparator", "On Redstone_Comparator"));

    EXPECT_TRUE(Place(Above, Id::Daylight_Sensor));
    EXPECT_TRUE(Tap(Above));
    EXPECT_EQ(At(Above).DecorId(), 1);
    // The seven are the taps: four on the repeater, two on the comparator and one on the sensor.
    // Placing and Put add nothing to this list.
    EXPECT_EQ(Blocks.Announced.size(), 7u);
}

TEST_F(MechanismKindsTest, SneakingPlayerPlacesTheHeldItemInstead) {
    // The lever and the button need a component, or their taps would fail for that reason and not
    // because of the sneaking.
    Signals.Component = std::make_shared<RedstoneComponent>(RedstoneSettings{.BlockData = BlockDatas::AirBlock});
    Player.Sneaks = true;
    for (Id id : {Id::Wooden_door, Id::Wooden_Trapdoor, Id::Oak_fence_gate, Id::Lever, Id::Wooden_Button,
                  Id::Redstone_Repeater_active, Id::Redstone_Comparator, Id::Daylight_Sensor, Id::Cake_Block}) {
        Blocks.Put(Above, id);
        Player.Hold(Id::Stone);
        EXPECT_FALSE(Tap(Above)) << NameOf(id);
        EXPECT_EQ(At(Above), BlockData(id));
        // With an empty hand there is nothing to place, so the tap reaches the block even while
        // the player sneaks.
        Player.Held = nullptr;
        EXPECT_TRUE(Tap(Above)) << NameOf(id);
    }
}
