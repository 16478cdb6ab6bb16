#include <gmock/gmock.h>

#include "engine/core/Scenes.h"
#include "minigames/WholeGame.h"
#include "network/minigames/Spectator.h"
#include "ui/shop/NewShopItemViewer.h"

namespace Vantor::Cubora {

struct WholeWars : WholeGame {
    static void BreakEgg(Team team) {
        const Vector3i egg = Map().TeamSacredObjectPoints.at(team);
        GoTo(egg + Vector3i(0, 0, 2), 180);
        Await("the egg is there", [&] { return World().GetBlock(egg).ItemId() == ItemId::Furniture; });
        LookAt(egg);
        Tap();
        Await("it breaks", [&] { return World().GetBlock(egg).ItemId() == ItemId::Air; });
    }
    static void ComeBack() {
        Await("the way back", [] { return Screen::TextOf("RespawnButton") == "Respawn"; });
        ASSERT_TRUE(Screen::Tap("RespawnButton"));
        Await("life", [] { return !Player().Deceased(); });
    }
    // Iron from the distributor buys wool in the team's colour.
    static void BuyWool() {
        GoTo(Map().Distributors.at(0).DropPosition);
        Await("some iron", [] { return Owned(ItemId::Iron_Ingot) >= 4; });
        const Vector3i trader = Map().Traders.at(0).Position;
        GoTo(trader + Vector3i(2, 0, 0), 270);
        LookAt(Engine::Vector3(float(trader.x), float(trader.y) + 0.5f, float(trader.z)));
        Ticks(4);
        ASSERT_TRUE(Screen::Tap("ActionButton"));
        ASSERT_TRUE(Screen::Tap("BlockTab"));
        for (const auto& offer : Engine::Scenes::FindAll<NewShopItemViewer>())
            if (offer->Data().ItemId == ItemId::Wool) ASSERT_TRUE(Screen::Tap(offer->GetObject()));
        ASSERT_TRUE(Screen::Tap("BuyButton"));
        Ticks(4);
        Draw("EggWars-shop");
        EXPECT_EQ(Owned(ItemId::Wool), 16);
        Screen::Escape();
    }
};

TEST_F(WholeWars, TwoPlayBedWars) {
    Servers->Games.Rules.RoomSize = 2;
    Servers->Games.Rules.LongestWait = 0;  // two of the four teams are there
    Companion& ann = Invite("Ann");
    ASSERT_NO_FATAL_FAILURE(Enter(MultiplayerType::BedWars, "Max"));
    ann.Do([](std::string name) { Enter(MultiplayerType::BedWars, name); }, ann.Name());
    AwaitStart();
    ann.Do([] { BreakEgg(Team::Team_1); });
    LeaveByTheResults();
}

}  // namespace Vantor::Cubora
