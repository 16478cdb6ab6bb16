#include "support/PlayTest.h"
#include "tileentities/Chest.h"
#include "tileentities/ITileEntityManager.h"

namespace Vantor::Cubora {

class SavedTogether : public PlayTest {
protected:
    static Chest& TheChest() { return Engine::Need(Locator().TileEntityManager()->GetChest(At(2, 0, 2)).get()); }
};

// The record is saved 200 ticks after the start; a column's own time would come 100 to 200 ticks after its change.
TEST_F(SavedTogether, AKillNeitherLosesNorDoublesWhatWentIntoAChest) {
    Put(At(2, 0, 2), BlockData(ItemId::Chest));
    Give(ItemId::Diamond, 10);
    PlayAgain();
    for (auto [before, after] : {std::pair{120, 80}, {0, 150}}) {
        Ticks(before);
        TheChest().PutToChest(Player(), *Player().Backpack().GetItems().at(0), 1);
        Ticks(after);
        PlayAgainAfterAKill();
        EXPECT_EQ(Owned(ItemId::Diamond) + TheChest().ItemAvailable(ItemId::Diamond), 10) << before;
    }
    EXPECT_EQ(Owned(ItemId::Diamond), 9);
}

}  // namespace Vantor::Cubora
