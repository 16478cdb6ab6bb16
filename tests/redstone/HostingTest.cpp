#include "frame/events/IEngineEvents.h"
#include "frame/records/GameData.h"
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
    Use(Cell(0, 0, 0));
    Ticks(60);
    EXPECT_FALSE(IsLit(2, 0, 0));
    EXPECT_EQ(IdAt(9, 0, 8), ItemId::Air);
    Locator().EngineEvents()->Pause(true);
    EXPECT_FALSE(Locator().EngineEvents()->Paused()) << "nobody stops the clock of his guests";

    isHost = false;
    SignalTicks(2);
    Use(Cell(0, 0, 3));
    Ticks(60);
    EXPECT_TRUE(IsLit(2, 0, 3));
    EXPECT_EQ(IdAt(9, 0, 8), ItemId::Flowing_Water);
}

}  // namespace Vantor::Cubora
