// LUCK and MONKEY_MINUTES choose other runs.
#include "together/Quarrels.h"

namespace Vantor::Cubora {

struct SmallYard : Quarrels {
    static constexpr int TicksOfARound = 160;

    SmallYard() : Quarrels(GameType::Survival) {}
};

TEST_F(SmallYard, FriendsQuarrelOverEveryKindOfBlockAndEachIsThereOnce) {
    const Vector3i yard = At(2, 0, 2);
    std::minstd_rand random{unsigned(Luck())};
    const int guests = FromEnvironment("GUESTS", 3);
    Open();
    if (guests) InviteAll({AddSomeLine(random).Port(), AddSomeLine(random).Port(), AddSomeLine(random).Port()});
    Equip(false);
    for (size_t i = 0; i < _guests.size(); i++) _guests[i]->Do([](bool isFull) { Equip(isFull); }, i > 0);
    Counts expected = Sum(All(yard));
    unsigned luck = unsigned(Luck()) * 10'000;
    for (int round = 0; round < std::max(1, FromEnvironment("MONKEY_MINUTES", 0) * 1200 / TicksOfARound); round++) {
        Count(expected, ItemId::Wheat, Plant(yard));
        Ticks(20);
        SharedTime::SetPace(1);
        for (Companion* guest : _guests)
            guest->Begin([](Vector3i all, unsigned own) { Quarreler(all, own).Play(TicksOfARound); }, yard, ++luck);
        Quarreler(yard, ++luck).Play(TicksOfARound);
        for (Companion* guest : _guests) guest->Finish();
        ExpectTheSameEverywhere(yard);
        for (int tries = 0; tries < 20 && Sum(All(yard)) != expected; tries++) Ticks(4);
        EXPECT_EQ(Compare(All(yard), expected), "");
        const std::string story = Story();
        ASSERT_FALSE(HasFailure()) << story;
    }
}

}  // namespace Vantor::Cubora
