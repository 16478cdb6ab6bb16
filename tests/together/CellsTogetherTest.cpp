// What belongs to a cell follows the cell, whoever wrote it.
#include "together/Agreement.h"
#include "world/blocks/Block.h"
#include "world/blocks/BlockSet.h"

namespace Vantor::Cubora {

struct CellsTogether : Agreement {
    CellsTogether() : Agreement(GameType::Creative) {}

    static void UseDoor(Vector3i cell) {
        StandAt(cell + Vector3i(0, 0, -2));
        BlockOf(World().GetBlockData(cell)).Use(&Player(), cell, Engine::Vector3::Up, Locator());
    }
    static bool IsClosed(Vector3i cell) { return Locator().TileEntityManager()->GetDoor(cell)->IsClosed(); }
};

TEST_F(CellsTogether, ADoorKnowsWhoOpenedItLast) {
    Give(ItemId::Wooden_door);
    StandAt(At(3, 0, -2));
    LookAt(At(3, -1, 0));
    Tap();
    Ticks(2);
    ASSERT_TRUE(IsClosed(At(3)));
    Open();
    Companion& ann = InviteGuest("Ann");
    const auto agree = [&](bool closed) {
        Until([=] { return IsClosed(At(3)) == closed; });
        ann.Do([](Vector3i cell, bool isClosed) { Until([=] { return IsClosed(cell) == isClosed; }); }, At(3), closed);
    };
    ann.Do([](Vector3i cell) { UseDoor(cell); }, At(3));
    agree(false);
    UseDoor(At(3));
    agree(true);
    UseDoor(At(3));
    agree(false);
    ann.Do([](Vector3i cell) { UseDoor(cell); }, At(3));
    agree(true);
}

TEST_F(CellsTogether, ABeaconIsAsItWasChosenLast) {
    using enum BeaconEffectType;
    const Vector3i top = At(3, 1, 5);
    BuildBeacon(top);
    ChooseEffect(top, Speed);
    Open();
    Companion& ann = InviteGuest("Ann");
    const auto agree = [&](BeaconEffectType effect) {
        Ticks(200);
        EXPECT_EQ(ChosenEffect(top), effect);
        EXPECT_EQ(ann.Do([](Vector3i place) { return ChosenEffect(place); }, top), effect);
    };
    const auto choose = [](Vector3i place, BeaconEffectType effect) { ChooseEffect(place, effect); };
    agree(Speed);
    ann.Do(choose, top, Haste);
    agree(Haste);
    ChooseEffect(top, Speed);
    agree(Speed);
    ann.Do(choose, top, Haste);
    Ticks(20);
    Session().Stop();
    Ticks(200);
    EXPECT_EQ(ChosenEffect(top), Haste);
}

}  // namespace Vantor::Cubora
