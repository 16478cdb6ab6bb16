/*
 * Checks where a player stands after entering a world, returning to it, changing the view distance
 * or dying. Each test sets up the ground or position, lets the game run until chunks and physics
 * have settled, and then compares block positions. FindOpenGround is also tested directly on
 * ground that has been covered up.
 */
#include "SurvivalPlay.h"
#include "player/PlayerTeleportationController.h"
#include "player/controllers/OpenGround.h"
#include "world/blocks/Is.h"

namespace Vantor::Cubora {

using Beginning = GameSession;
using Arriving = SurvivalPlay;

TEST_F(Beginning, ANewPlayerStandsOnDryLandUnderTheSky) {
    StartProgram(7);
    for (const int seed : {1, 2, 3}) {
        CreateWorld(seed, GameType::Survival);
        const WorldData& world = Locator().GameData()->WorldData;
        PlayerData& record = *Locator().GameData()->GetPlayers().at(0);
        record.SpawnPosition = record.RespawnPosition = world.WorldSpawnPosition;
        EnterWorld();
        // The position means little before the ground is there, so the chunks must be complete
        // first.
        Until([] { return MissingChunks() == 0 && World().IsWorldBuilded(); });
        Screen::Wait(1);

        const Vector3i feet = Player().CurrentPosWorld();
        // The search gives back its starting point when that is already open ground, so equality
        // shows that the player stands well.
        EXPECT_EQ(FindOpenGround(World(), feet), feet) << seed;
        EXPECT_FALSE(Is::OneOf(World().GetBlock(feet + Vector3i::Down).ItemId(), ItemId::Leaves, ItemId::Wood)) << seed;
        EXPECT_EQ(Player().PlayerData()->RespawnPosition, feet) << seed;
        LeaveWorld();
    }
}

TEST_F(Arriving, OpenGroundLiesBesideTreesAndPonds) {
    for (const BlockData& cover : {ItemSet::GetItemClone(ItemId::Leaves, 0)->MakeBlockData(), BlockDatas::WaterBlock}) {
        // The cover reaches two blocks from the middle. The place found must be on the same level
        // and five steps away in all, such as (3, 2) or (4, 1).
        Fill(At(-2, 0, -2), At(2, 0, 2), cover);
        const Vector3i way = FindOpenGround(World(), At()).value() - At();
        EXPECT_TRUE(way.y == 0 && std::abs(way.x) + std::abs(way.z) == 5) << way.ToString();
    }
}

TEST_F(Arriving, OpenGroundIsNotBesideAnAbyss) {
    // The block is eleven high, and the answer must be at its foot and not on its top.
    Fill(At(-4, 0, -4), At(4, 10, 4), BlockData(ItemId::Stone));
    EXPECT_EQ(FindOpenGround(World(), At())->y, At().y);
}

TEST_F(Arriving, ALongerViewLeavesThePlayerWhereItIs) {
    Put(At(9, 0, 9), ItemSet::GetItemClone(ItemId::Carpet, 0)->MakeBlockData());
    StandAt(At(9, 1, 9));
    Ticks(20);
    const Vector3i here = Player().CurrentPosWorld();
    // Puts the spawn somewhere else, so a player sent back there would be noticed.
    Player().PlayerData()->SpawnPosition = At();
    Locator().GameSettings()->SetRenderDistance(15);
    // Gives the new distance time to take effect before the wait, which could otherwise be
    // satisfied by the old chunks.
    Ticks(2);
    Until([] { return MissingChunks() == 0 && World().IsWorldBuilded(); });
    Ticks(20);
    EXPECT_EQ(Player().CurrentPosWorld(), here);
    // Walking shows that the player was not merely held in place.
    HoldKeys({'w'}, 10);
    EXPECT_NE(Player().CurrentPosWorld(), here);
}

TEST_F(Arriving, WhoLeavesOnAnEdgeStillStandsThere) {
    const Vector3i ledge = At(0, 10, 0);
    Put(ledge + Vector3i::Down, ItemSet::GetItemClone(ItemId::Stone, 0)->MakeBlockData());
    // At 0.7 the position rounds to the next block, over empty air, while the body still rests on
    // the single stone.
    Player().Teleportation().TeleportTo(Utils::ToV3(ledge) + Engine::Vector3(0.7f, 0, 0));
    Ticks(20);
    ASSERT_EQ(Player().CurrentPosWorld(), ledge + Vector3i(1, 0, 0));
    PlayAgain();
    Ticks(20);
    EXPECT_EQ(Player().CurrentPosWorld(), ledge);
}

TEST_F(Arriving, WhoLeavesWhileBuriedKeepsTheChosenView) {
    Locator().GameSettings()->SetCamType(int(CamType::TPC));
    Fill(At(-1, 0, -1), At(1, 2, 1), ItemSet::GetItemClone(ItemId::Stone, 0)->MakeBlockData());
    Ticks(5);
    // Being buried must have switched the view by now, or the check after the return would prove
    // nothing.
    ASSERT_EQ(Locator().GameSettings()->CamType(), int(CamType::FPC));
    PlayAgain();
    EXPECT_EQ(Locator().GameSettings()->CamType(), int(CamType::TPC));
    EXPECT_TRUE(Player().Teleportation().HasRoomForBody(Player().CurrentPosWorld()));
}

TEST_F(Arriving, WhoRunsOnThroughHisDeathRisesWhereHeShould) {
    const Vector3i home = Player().PlayerData()->RespawnPosition;
    // Goes far enough that rising near home cannot be mistaken for rising on the spot.
    Player().Teleportation().TeleportTo(home + Vector3i(300, 0, 0));
    Until([] { return MissingChunks() == 0 && World().IsWorldBuilded(); });
    Hurt(100, DamageType::Slime);
    AwaitDeathPanel();
    // The key stays down through the whole respawn and is let go afterwards, so that it does not
    // steer later steps.
    Engine::Input::PressKey('w');
    Respawn();
    Engine::Input::ReleaseKey('w');
    EXPECT_LT(Vector3i::Distance(Player().CurrentPosWorld(), home), 8);
}

}  // namespace Vantor::Cubora
