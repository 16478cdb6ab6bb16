// LUCK and MONKEY_MINUTES choose other runs.
#include "together/Quarrels.h"

namespace Vantor::Cubora {

struct SmallYard : Quarrels {
    static constexpr int TicksOfARound = 160;

    SmallYard() : Quarrels(GameType::Survival) {}
    Owners All() {
        Owners all{{"the land", InLand(_yard - Vector3i(2, 1, 2), _yard + Vector3i(Side + 2, Height + 3, Side + 3))},
                   {"the host", Belongings()}};
        for (Companion* guest : _guests) all.emplace_back(guest->Name(), guest->Do([] { return Belongings(); }));
        return all;
    }

    Vector3i _yard;
};

TEST_F(SmallYard, KeepsEachThingOnceWhateverFriendsDoAtTheSameTime) {
    const auto equip = [](bool isFull) {
        EquipForQuarrels();
        for (const ItemId id : {ItemId::Potato_Item, ItemId::Gold_Ingot}) Give(id, 8);
        if (isFull) FillBackpack();
    };
    _yard = At(2, 0, 2);
    Open();
    InviteAllFromAfar();
    equip(false);
    for (Companion* guest : _guests) guest->Do(equip, guest != _guests[0]);
    Counts expected = Sum(All());
    unsigned luck = unsigned(Luck()) * 10'000;
    for (int round = 0; round < Rounds(TicksOfARound) && !HasFailure(); round++) {
        Count(expected, ItemId::Wheat, Plant(_yard));
        Ticks(20);
        SharedTime::SetPace(1);
        for (Companion* guest : _guests)
            guest->Begin([](Vector3i yard, unsigned own) { Quarreler(yard, own).Play(TicksOfARound); }, _yard, ++luck);
        Quarreler(_yard, ++luck).Play(TicksOfARound);
        for (Companion* guest : _guests) guest->Finish();
        ExpectTheSameEverywhere(_yard);
        for (int tries = 0; tries < 20 && Sum(All()) != expected; tries++) Ticks(4);
        EXPECT_EQ(Compare(All(), expected), "");
        const std::string story = Story();
        EXPECT_FALSE(HasFailure()) << story;
    }
}

}  // namespace Vantor::Cubora
