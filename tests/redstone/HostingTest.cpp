/*
 * Checks that circuits, liquids and switches rest while IsPeer2PeerServer is set in the game data,
 * and take up again once it is cleared. The tests build on a site of CircuitTest, set the flag
 * through a reference into the running game, change something meanwhile, and compare lamps, wires
 * or water after clearing it. AwakenAll follows the clearing where sleeping circuits, occupants or
 * liquids have to be noticed again.
 */
#include "entities/EntityData.h"
#include "entities/ai/IDropManager.h"
#include "entities/ai/SpawnManagerBase.h"
#include "entities/vehicles/Cart.h"
#include "frame/events/IEngineEvents.h"
#include "frame/records/GameData.h"
#include "items/DropableItem.h"
#include "redstone/CircuitTest.h"

namespace Vantor::Cubora {

namespace {
using Hosting = CircuitTest;
}

// What was built meanwhile works afterwards, too.
TEST_F(Hosting, RestsCircuitsAndLiquidsUntilTheWorldIsClosedAgain) {
    UseSite(0);
    Draw({"L-O"});
    SignalTicks(4);
    auto& isHost = Locator().GameData()->IsPeer2PeerServer;
    isHost = true;
    Draw({"", "", "", "L-O"});
    Put(Cell(8, 0, 8), BlockData(ItemId::Flowing_Water));
    // Throws the first lever while the flag is set. Its lamp at x = 2 stays dark and the water
    // stays in its one cell, though 60 ticks pass.
    Use(Cell(0, 0, 0));
    Ticks(60);
    EXPECT_FALSE(IsLit(2, 0, 0));
    EXPECT_EQ(IdAt(9, 0, 8), ItemId::Air);
    Locator().EngineEvents()->Pause(true);
    EXPECT_FALSE(Locator().EngineEvents()->Paused()) << "nobody stops the clock of his guests";

    isHost = false;
    World().AwakenAll();
    SignalTicks(2);
    Use(Cell(0, 0, 3));
    Ticks(60);
    EXPECT_TRUE(IsLit(2, 0, 3));
    EXPECT_EQ(IdAt(9, 0, 8), ItemId::Flowing_Water);
}

TEST_F(Hosting, WhoCameToASwitchOrLeftItMeanwhileCountsAfterwards) {
    UseSite(0);
    Draw({"#    # ", "O      ", " O     ", "", "", ""});
    // The hooks hang on the stones at x = 0 and x = 5. The lamp at (0, 0, 1) touches the first
    // stone, so it shows whether the wire is tripped.
    Build(ItemId::Tripwire_Hook, Cell(1, 0, 0), Vector3i::Left);
    Build(ItemId::Tripwire_Hook, Cell(4, 0, 0), Vector3i::Right);
    for (int x : {2, 3}) Build(ItemId::String, Cell(x, 0, 0));
    Build(ItemId::Wooden_Pressure_Plate, Cell(0, 0, 2));
    for (int z = 0; z < 6; z++)
        Build(z == 2 ? ItemId::Detector_Rail : ItemId::Rail, Cell(8, 0, z), Vector3i::Down, Vector3i::Forward);
    Build(ItemId::Inactive_Redstone_Lamp, Cell(9, 0, 2));
    const EntityData record{.Id = EntityId::Cart, .Pos = Cell(8, 0, 1)};
    auto& cart = dynamic_cast<Cart&>(*Locator().SpawnManager()->ObligateSpawn(World().GetChunk(record.Pos), record));
    SignalTicks(5);

    IDropManager& drops = *Locator().DropManager();
    auto& isHost = Locator().GameData()->IsPeer2PeerServer;
    for (bool isThere : {true, false}) {
        isHost = true;
        if (isThere)
            for (Vector3i place : {Cell(2, 0, 0), Cell(0, 0, 2)})
                drops.Drop(Utils::ToV3(place), ItemSet::GetItemClone(ItemId::Apple, 0, 1), DropType::InstantPlace);
        else
            drops.RemoveAllItems();
        // The cart starts at z = 1. The first push takes it onto the detector at z = 2, the second
        // one off it, in step with the apples that come and go.
        cart.Push(1, Engine::Vector3::Forward);
        Ticks(30);
        isHost = false;
        World().AwakenAll();
        SignalTicks(14);
        for (Vector3i lamp : {Vector3i(0, 0, 1), Vector3i(1, 0, 2), Vector3i(9, 0, 2)})
            EXPECT_EQ(IsLit(lamp.x, 0, lamp.z), isThere) << lamp.ToString();
    }
}

TEST_F(Hosting, WhatAFriendSwitchedStaysSo) {
    UseSite(0);
    Locator().EngineEvents()->SetTime(6000);
    Build(ItemId::Daylight_Sensor, Cell(0, 0, 0));
    Build(ItemId::Redstone, Cell(1, 0, 0));
    Draw({"", "", "L-"});
    SignalTicks(3);
    EXPECT_EQ(BlockAt(1, 0, 0).RedstonePower(), 15);
    auto& isHost = Locator().GameData()->IsPeer2PeerServer;
    isHost = true;
    BlockData inverted = BlockAt(0, 0, 0), thrown = BlockAt(0, 0, 2);
    inverted.SetDecorId(1);
    thrown.SetAdditionalData(thrown.AdditionalData() | 1);
    // Writes the changed data straight into the cells instead of using the blocks. The wires must
    // follow without AwakenAll: 15 to 0 at the sensor, and up to 15 at the lever.
    Put(Cell(0, 0, 0), inverted);
    Put(Cell(0, 0, 2), thrown);
    isHost = false;
    SignalTicks(3);
    EXPECT_EQ(BlockAt(1, 0, 0).RedstonePower(), 0);
    EXPECT_EQ(BlockAt(1, 0, 2).RedstonePower(), 15);
}

}  // namespace Vantor::Cubora
