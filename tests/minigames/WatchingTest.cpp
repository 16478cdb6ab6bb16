// Who visits the map of a game, and watches the games that are played there.
#include "entities/ai/IDropManager.h"
#include "entities/ai/SpawnManagerBase.h"
#include "entities/views/EntityGo.h"
#include "frame/records/Constants.h"
#include "frame/texts/Localized.h"
#include "frame/texts/UIElement.h"
#include "items/DropableItem.h"
#include "minigames/BareClient.h"
#include "minigames/WholeGame.h"
#include "network/minigames/Spectator.h"
#include "shared/messages/ItemMessages.h"
#include "shared/messages/SessionMessages.h"

namespace Vantor::Cubora {

// Max enters the map through the list for spectators. The players are BareClients who join a room
// on the servers of this same program.
struct Watching : WholeGame {
    static constexpr auto Type = MultiplayerType::EggWars;

    void SetUp() override {
        WholeGame::SetUp();
        Watch(Type, "Max");
    }
    // Stands and looks just as BuyWool does, where the ActionButton does appear. So when it is
    // missing here, it isn't for want of nearness.
    static void Face(Vector3i neighbour) {
        GoTo(neighbour + Vector3i(2, 0, 0), 270);
        LookAt(Engine::Vector3(float(neighbour.x), float(neighbour.y) + 0.5f, float(neighbour.z)));
        Ticks(4);
    }
    // The greeting describes the map from the visitor's own world data, so the room gets the same
    // wells, eggs and starts that he sees around him. The room is awaited, as the greeting takes a
    // while to arrive.
    void Join(BareClient& player) {
        InitEggWarsMessage map;
        map.Distributors = Map().Distributors;
        map.Eggs = Map().TeamSacredObjectPoints;
        map.TeamSpawnPoints = Map().TeamSpawnPoints;
        map.MultiplayerType = Type;
        player.Greeting.WorldId = std::stoll(MinigameServers::IdOf(Type));
        player.Greet(Type, map);
        Await("he is in", [&] { return Servers->Games.RoomOf(player.Id); });
    }
    // Both have to be in before the room is started by hand. Returns once the visitor has an
    // entity for each of them.
    void Play(BareClient& one, BareClient& other) {
        Join(one);
        Join(other);
        Servers->Games.RoomOf(one.Id)->Start();
        Await("both are seen", [&] { return FindPlayer(one.Id) && FindPlayer(other.Id); });
    }
};

TEST_F(Watching, TheMapIsAsForItsPlayersButServesNobody) {
    Face(Map().Traders.at(0).Position);
    EXPECT_FALSE(Screen::Shows("ActionButton"));
    const DistributorData& well = Map().Distributors.at(0);
    Face(well.Position);
    EXPECT_FALSE(Screen::Shows("ActionButton"));
    for (const Entity* each : Locator().SpawnManager()->Entities()) {
        // Well and view are matched by their cell, and the lights have to wear the picture that
        // bears the well's id.
        if (each->VoxelPosition() != well.Position) continue;
        for (const auto& part : Engine::Need(each->View()).EntityRenderers)
            if (part->GetObject().Name() == "Lights") {
                EXPECT_EQ(part->OwnMaterial()->MainTexture(),
                          Engine::Assets::Load<Engine::Texture>("Art/Distributors/" + ToString(well.Id)));
            }
    }
    GoTo(Map().TeamSacredObjectPoints.at(Team::Team_1));
    Ticks(40);
    EXPECT_GT(MissingChunks(), 0) << "beyond the map there is only sky";

    // No saturation and much exhaustion would soon cost a player some of his hunger points. A
    // visitor keeps them all.
    Stats().SetSaturation(0);
    Stats().SetExhaustion(100);
    Ticks(20);
    EXPECT_EQ(Stats().Hunger(), Constants::MaxHunger);
}

TEST_F(Watching, WhatLiesThereIsForThePlayers) {
    BareClient ann(Servers->Games, 10, "Ann"), ben(Servers->Games, 11, "Ben");
    Play(ann, ben);
    GoTo(Map().Distributors.at(0).DropPosition);
    const IDropManager& drops = *Locator().DropManager();
    // Only what falls from now on counts, since something may lie there already.
    const size_t before = drops.Items().size();
    Await("some iron", [&] { return drops.Items().size() > before; });
    // He stands right on the spot for forty ticks, long enough to pick the iron up if he could.
    Ticks(40);
    EXPECT_EQ(Owned(ItemId::Iron_Ingot), 0);

    CollectItemMessage taken;
    // The Guid is copied into the message, so it can still be asked for when the item is gone.
    taken.Guid = drops.Items().back()->Guid;
    ann.Say(taken);
    Await("it is hers", [&] { return !drops.GetItem(taken.Guid); });
}

// Both reach the visitor within one frame.
TEST_F(Watching, AGameThatEndsWithItsLinesIsFollowedAtOnce) {
    BareClient ann(Servers->Games, 10, "Ann"), ben(Servers->Games, 11, "Ben");
    Play(ann, ben);
    ann.Say(DisconnectMessage());
    // Ann's leaving ends the game. Once Ben has heard of it, the server has sent the end, and the
    // visitor's line can be cut behind it.
    ben.Await<EndGameMessage>(MessageType::EndGame);
    Servers->Games.Cut(Me());
    // No ticks here: his game stands still while the end and the cut arrive, and its next frame
    // finds both.
    std::this_thread::sleep_for(std::chrono::milliseconds(100));

    BareClient eve(Servers->Games, 12, "Eve"), max(Servers->Games, 13, "Max");
    const float start = Engine::Clock::RealNow();
    Play(eve, max);
    EXPECT_LT(Engine::Clock::RealNow() - start, 10);
}

TEST_F(Watching, OneGameFollowsTheOther) {
    for (int64_t round = 1; round <= 3; round++) {
        // Other numbers in each round, 10 and 11, then 20 and 21, then 30 and 31, so nobody left
        // over from the last game can pass for a new player.
        SCOPED_TRACE(round);
        BareClient ann(Servers->Games, 10 * round, "Ann"), ben(Servers->Games, 10 * round + 1, "Ben");
        Play(ann, ben);
        ann.Say(DisconnectMessage());
        Await("the end",
              [] { return Screen::TextOf("PopUpNotificationPanel(Clone)") == Localized(UIElement::WatchedGameEnded); });
        // Ben hasn't said goodbye himself. It is the end of the game that has to take him away.
        Await("they are gone", [&] { return !FindPlayer(ben.Id); });
    }
}

}  // namespace Vantor::Cubora
