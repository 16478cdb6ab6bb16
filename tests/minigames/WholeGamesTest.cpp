#include <gmock/gmock.h>

#include "engine/core/Scenes.h"
#include "entities/ai/EntityRegistry.h"
#include "minigames/WholeGame.h"
#include "network/minigames/Spectator.h"
#include "ui/UIManager.h"
#include "ui/shop/NewShopItemViewer.h"

namespace Vantor::Cubora {

struct WholeEggWars : WholeGame {
    static constexpr float EyeHeight = 1;

    static const WorldData& Map() { return Locator().GameData()->WorldData; }
    static void AwaitStart() {
        Await("the start", [] { return Game().IsMinigameInProgress(); });
    }
    static void GoTo(Vector3i cell, float yaw = 0) {
        StandAt(cell, yaw);
        Await("the land there", [&] { return World().GetBlock(cell + Vector3i::Down).ItemId() != ItemId::Void; });
    }
    // Steps beside another player and strikes him until he lies down.
    static void Defeat(int64_t victim) {
        const auto find = [&]() -> Spectator* {
            for (Entity* entity : Locator().SpawnManager()->Entities())
                if (auto* other = dynamic_cast<Spectator*>(entity); other && other->UserId() == victim) return other;
            return nullptr;
        };
        GoTo(Map().TeamSpawnPoints.at(Engine::Need(find()).Team()) + Vector3i(0, 0, 2), 180);
        Await("the victim is near", [&] { return find() && find()->VoxelPosition().y > 0; });
        Give(ItemId::Diamond_Sword);
        // Each strike pushes him away.
        for (int strikes = 0; strikes < 20 && find() && !find()->IsDead(); strikes++) {
            StandAt(find()->VoxelPosition() + Vector3i(0, 0, 2), 180);
            LookAt(find()->Position() + Engine::Vector3::Up * 0.3f);
            Tap();
            Ticks(10);
        }
        ASSERT_TRUE(!find() || find()->IsDead());
    }
    static void BreakEgg(Team team) {
        const Vector3i egg = Map().TeamSacredObjectPoints.at(team);
        GoTo(egg + Vector3i(0, 0, 2), 180);
        Await("the egg is there", [&] { return World().GetBlock(egg).ItemId() == ItemId::Furniture; });
        LookAt(egg);
        Tap();
        Await("it breaks", [&] { return World().GetBlock(egg).ItemId() == ItemId::Air; });
    }
};

TEST_F(WholeEggWars, FromTheMenuToTheResults) {
    Companion &ann = Invite("Ann"), &ben = Invite("Ben"), &cat = Invite("Cat");
    ASSERT_NO_FATAL_FAILURE(Enter("EggWarsButton", "Max"));
    for (Companion* companion : {&ann, &ben, &cat})
        companion->Do([](std::string name) { Enter("EggWarsButton", name); }, companion->Name());
    AwaitStart();
    Ticks(20);
    Draw("EggWars-start");
    ASSERT_EQ(Player().Team, Team::Team_1);

    // Iron from the distributor buys wool in the team's colour.
    const DistributorData& iron = Map().Distributors.at(0);
    GoTo(iron.DropPosition);
    Await("some iron", [] { return Owned(ItemId::Iron_Ingot) >= 4; });
    Draw("EggWars-iron");
    const Vector3i trader = Map().Traders.at(0).Position;
    GoTo(trader + Vector3i(2, 0, 0), 270);
    LookAt(Engine::Vector3(float(trader.x), float(trader.y) + 0.5f, float(trader.z)));
    Ticks(4);
    ASSERT_TRUE(Screen::Tap("ActionButton"));
    Ticks(4);
    Draw("EggWars-shop");

    ASSERT_TRUE(Screen::Tap("BlockTab"));
    for (const auto& offer : Engine::Scenes::FindAll<NewShopItemViewer>())
        if (offer->Data().ItemId == ItemId::Wool) ASSERT_TRUE(Screen::Tap(offer->GetObject()));
    ASSERT_TRUE(Screen::Tap("BuyButton"));
    Ticks(4);
    EXPECT_EQ(Owned(ItemId::Wool), 16);
    Screen::Escape();

    // Ann's egg is the first to go.
    BreakEgg(Team::Team_2);
    ann.Do([] { Await("the end for Ann", [] { return Screen::Shows("DeathPanel(Clone)"); }); });
    EXPECT_EQ(Room().Standing().size(), 3u);

    ben.Do([](int64_t victim) { Defeat(victim); }, cat.Do([] { return Me(); }));
    cat.Do([] {
        Await("the way back", [] { return Screen::TextOf("RespawnButton") == "Respawn"; });
        ASSERT_TRUE(Screen::Tap("RespawnButton"));
        Await("life", [] { return !Player().Deceased(); });
    });
    ben.Do([] { BreakEgg(Team::Team_4); });
    BreakEgg(Team::Team_3);
    Await("the results", [] { return Screen::Shows("MinigameResultsPanel(Clone)"); });
    Ticks(40);
    Draw("EggWars-results");
    ASSERT_TRUE(Screen::Tap("MinigameResultsPanel(Clone)/ExitButton"));
    Until([] { return Locator().MenuInjected(); });
    EXPECT_THAT(Servers->Games.Complaints, testing::IsEmpty());
}

TEST_F(WholeEggWars, Two) {
    Servers->Games.Rules.RoomSize = 2;
    Companion& ann = Invite("Ann");
    ASSERT_NO_FATAL_FAILURE(Enter("EggWarsButton", "Max"));
    ann.Do([](std::string name) { Enter("EggWarsButton", name); }, ann.Name());
    Room().Start();
    AwaitStart();
    Ticks(20);
    const auto state = [] {
        std::string panels;
        for (int type = 0; type < 200; type++)
            if (UIManager::Instance().IsOpen(PanelType(type))) panels += std::to_string(type) + " ";
        return panels + " connected " + std::to_string(Game().IsConnected()) + " deceased " +
               std::to_string(Player().Deceased()) + " at " + Player().CurrentPosWorld().ToString();
    };
    std::puts(ann.Do(state).c_str());
    ann.Do([](int64_t victim) { Defeat(victim); }, Me());
    std::puts(ann.Do(state).c_str());
    std::puts(state().c_str());
    for (auto& complaint : Servers->Games.Complaints) std::puts(complaint.c_str());
    Draw("Two");
}

}  // namespace Vantor::Cubora
