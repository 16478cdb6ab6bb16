/*
 * Plays team games from the menu to the results with four real players, and in one case somebody
 * who watches. The own player acts directly, while the companions are told what to do through Do,
 * which also brings an answer back, so one can be asked for his team or number and another sent
 * after him. The orders follow one another, since each changes who may still return. The results
 * end each game, and the servers of the test's own program are then asked for complaints or coins.
 */
#include <gmock/gmock.h>

#include "engine/core/Scenes.h"
#include "minigames/WholeGame.h"
#include "network/minigames/Spectator.h"
#include "ui/shop/NewShopItemViewer.h"

namespace Vantor::Cubora {

struct WholeWars : WholeGame {
    // The egg is a Furniture block, and once the land is there it may still be missing, so it is
    // awaited before the tap. Air in its place means that the break has come through. Serves for
    // the beds of BedWars as well.
    static void BreakEgg(Team team) {
        const Vector3i egg = Map().TeamSacredObjectPoints.at(team);
        GoTo(egg + Vector3i(0, 0, 2), 180);
        Await("the egg is there", [&] { return World().GetBlock(egg).ItemId() == ItemId::Furniture; });
        LookAt(egg);
        Tap();
        Await("it breaks", [&] { return World().GetBlock(egg).ItemId() == ItemId::Air; });
    }
    static void ComeBack() {
        // The button bears this very word only when the waiting time is over, so the text is
        // compared and not just the button looked for.
        Await("the way back", [] { return Screen::TextOf("RespawnButton") == "Respawn"; });
        ASSERT_TRUE(Screen::Tap("RespawnButton"));
        Await("life", [] { return !Player().Deceased(); });
    }
    // Iron from the distributor buys wool in the team's colour.
    static void BuyWool() {
        GoTo(Map().Distributors.at(0).DropPosition);
        // At least four iron before he goes to the trader, as the wool has to be paid for. One
        // purchase brings 16 pieces.
        Await("some iron", [] { return Owned(ItemId::Iron_Ingot) >= 4; });
        const Vector3i trader = Map().Traders.at(0).Position;
        GoTo(trader + Vector3i(2, 0, 0), 270);
        LookAt(Engine::Vector3(float(trader.x), float(trader.y) + 0.5f, float(trader.z)));
        Ticks(4);
        ASSERT_TRUE(Screen::Tap("ActionButton"));
        ASSERT_TRUE(Screen::Tap("BlockTab"));
        for (const auto& offer : Engine::Scenes::FindAll<NewShopItemViewer>())
            if (offer->Data().ItemId == ItemId::Wool) {
                ASSERT_TRUE(Screen::Tap(offer->GetObject()));
            }
        ASSERT_TRUE(Screen::Tap("BuyButton"));
        Ticks(4);
        Draw("EggWars-shop");
        EXPECT_EQ(Owned(ItemId::Wool), 16);
        Screen::Escape();
    }
};

TEST_F(WholeWars, FourPlayEggWars) {
    Companion &ann = Invite("Ann"), &ben = Invite("Ben"), &cat = Invite("Cat");
    ASSERT_NO_FATAL_FAILURE(EnterWith({&ann, &ben, &cat}, MultiplayerType::EggWars));
    ASSERT_NO_FATAL_FAILURE(BuyWool());

    // Nobody strikes Ann. The loss of her egg alone puts her out, and three remain in the room.
    BreakEgg(TeamOf(ann));
    ann.Do([] { Await("the end for Ann", [] { return Screen::Shows("DeathPanel(Clone)"); }); });
    EXPECT_EQ(Room().Standing().size(), 3u);
    // The inner Do is an argument, so Cat has told her number before Ben sets out. Her egg is
    // still whole, which is why she can come back afterwards.
    ben.Do([](int64_t victim) { Defeat(victim, ItemId::Diamond_Sword, 2); }, cat.Do([] { return Me(); }));
    cat.Do([] { ComeBack(); });
    ben.Do([](Team team) { BreakEgg(team); }, TeamOf(cat));
    // Ben is the last rival, so with his egg the game is over.
    BreakEgg(TeamOf(ben));
    LeaveByTheResults();
    EXPECT_THAT(Servers->Games.Complaints, testing::IsEmpty());
}

TEST_F(WholeWars, FourPlayBedWars) {
    const int coins = Servers->Coins;
    Companion &ann = Invite("Ann"), &ben = Invite("Ben"), &cat = Invite("Cat");
    ASSERT_NO_FATAL_FAILURE(EnterWith({&ann, &ben, &cat}, MultiplayerType::BedWars));
    BreakEgg(TeamOf(ann));
    ben.Do([](Team team) { BreakEgg(team); }, TeamOf(cat));
    // Here the own player loses, and still has to get to the menu by way of the results.
    ben.Do([](Team team) { BreakEgg(team); }, Player().Team);
    LeaveByTheResults();
    const GameRules& rules = Servers->Games.Rules;
    // One winner and three losers are paid into the same count: the start, plus one WinnersReward,
    // plus three times the LosersReward.
    EXPECT_EQ(Servers->Coins, coins + rules.WinnersReward + 3 * rules.LosersReward);
}

struct WholeSnowballFight : WholeGame {};

TEST_F(WholeSnowballFight, FourPlayAndAFifthWatches) {
    Companion &ann = Invite("Ann"), &ben = Invite("Ben"), &cat = Invite("Cat"), &dee = Invite("Dee");
    ASSERT_NO_FATAL_FAILURE(EnterWith({&ann, &ben, &cat}, MultiplayerType::SnowballFight));
    EXPECT_EQ(Owned(ItemId::Snowball), 16);
    std::vector<Companion*> mates, foes;
    // The own player is in neither list, so two teams of two leave one mate and two foes.
    for (Companion* each : {&ann, &ben, &cat}) (TeamOf(*each) == Player().Team ? mates : foes).push_back(each);
    ASSERT_EQ(foes.size(), 2u);
    const int64_t first = foes[0]->Do([] { return Me(); }), second = foes[1]->Do([] { return Me(); });

    // Dee comes when the game is already under way, and has to be shown those who were there
    // before her.
    dee.Do([] { Watch(MultiplayerType::SnowballFight, "Dee"); });
    dee.Do([](int64_t user) { Await("he is seen", [&] { return FindPlayer(user); }); }, second);
    // Beside the pond no snowball meant for the first reaches him.
    foes[1]->Do([] { GoTo(Map().WorldSpawnPosition + Vector3i(10, -2, 0)); });
    mates[0]->Do([](int64_t victim) { Defeat(victim, ItemId::Snowball, 4); }, first);
    Defeat(second, ItemId::Snowball, 4);
    // To who watches, the defeated one has to vanish, not merely lie down.
    dee.Do([](int64_t user) { Await("he is gone", [&] { return !FindPlayer(user); }); }, second);
    LeaveByTheResults();
}

}  // namespace Vantor::Cubora
