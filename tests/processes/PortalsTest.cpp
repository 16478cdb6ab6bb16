/*
 * Follows portals through their life: a frame is lit or refused, a broken one goes out, and a
 * journey through one leads to a partner in the other dimension. TravelThrough puts the player
 * into a portal and waits until dimension, entering flag and loading screen agree that the journey
 * is over. The manager's list is the shared state: in the journeys the portal lit at home is at 0
 * and its partner follows at 1. Other tests disturb the journey with kills, teleports and late
 * land, and compare where the player, his things and the portals end up.
 */
#include <gmock/gmock.h>

#include "common/Utils.h"
#include "entities/Entity.h"
#include "entities/EntityData.h"
#include "entities/ai/IDropManager.h"
#include "entities/ai/SpawnManagerBase.h"
#include "frame/settings/IGameSettings.h"
#include "player/PlayerTeleportationController.h"
#include "player/building/IBuildManager.h"
#include "processes/ProcessTest.h"
#include "shared/types/PlayerData.h"
#include "support/Screen.h"
#include "tileentities/Chest.h"
#include "tileentities/ITileEntityManager.h"
#include "ui/LoadingScreenPanel.h"
#include "ui/UIManager.h"
#include "world/blocks/BlockHelper.h"
#include "world/processes/PortalManager.h"

namespace Vantor::Cubora {

class Portals : public ProcessTest {
protected:
    static PortalManager& Manager() { return *Locator().PortalManager(); }
    static DimensionType Dimension() { return Player().PlayerData()->DimensionType; }
    static void StoreApples(Vector3i cell, int count) {
        Put(cell, BlockData(Chest));
        Locator().TileEntityManager()->GetChest(cell)->AddItem(ItemSet::GetItemClone(Apple, 0, count));
    }
    static int ApplesIn(Vector3i cell) {
        return Engine::Need(Locator().TileEntityManager()->GetChest(cell).get()).ItemAvailable(Apple);
    }
    // Takes a copy, since callers pass elements of the manager's list, which grows when the
    // partner is built. Standing the player in a corner cell is what starts the journey.
    void TravelThrough(const PortalData portal) {
        StandAt(portal.Corners[0]);
        Until([&] { return Dimension() != portal.DimensionType && !Player().IsEnteringPortal(); });
        Until([] { return !UIManager::Instance().LoadingScreenPanel().IsOpen(); });
        Ticks(20);
        // Looks one, two and three cells ahead; a player facing the portal would walk straight
        // back in.
        for (float step : {1, 2, 3}) {
            const Vector3i ahead = Utils::ToV3i(Utils::ToV3(Player().CurrentPosWorld()) + Player().TrForward() * step);
            EXPECT_NE(World().GetBlockData(ahead).ItemId(), Portal) << "it lies behind the player";
        }
    }

    Engine::Subscriber _listener;
};

TEST_F(Portals, OnlyWholeFramesOfTheRightSizeAreLit) {
    struct Case {
        int Width, Height;
        Vector3i Changed;
        ItemId To;
        bool IsLit;
    };
    // Sizes count the frame itself, and Changed is an offset from its lower corner. Setting that
    // corner to obsidian changes nothing, so those rows test size alone, from 4 by 5 up to 23 by
    // 23. With air in the corner the frame is still lit, but not with a gap in its side or a block
    // inside.
    const Case cases[] = {
        {4, 5, {0, 0, 0}, Air, true},       {23, 23, {0, 0, 0}, Obsidian, true}, {24, 5, {0, 0, 0}, Obsidian, false},
        {3, 5, {0, 0, 0}, Obsidian, false}, {4, 4, {0, 0, 0}, Obsidian, false},  {4, 5, {0, 2, 0}, Air, false},
        {4, 5, {2, 2, 0}, Dirt, false},     {6, 6, {3, 3, 0}, Obsidian, false},
    };
    for (int z = 4; const Case& one : cases) {
        BuildFrame({2, 0, z}, one.Width, one.Height);
        Set(2 + one.Changed.x, one.Changed.y, z, one.To);
        EXPECT_EQ(Manager().ActivatePortal(At(3, 1, z)), one.IsLit) << z;
        // The inside is two less each way: 4 by 5 gives 2 * 3 = 6 portal cells, 23 by 23 gives 21
        // * 21 = 441.
        EXPECT_EQ(Count({2, 0, z}, {26, 23, z}, Portal), one.IsLit ? (one.Width - 2) * (one.Height - 2) : 0) << z;
        z += 2;
    }
    EXPECT_EQ(Manager().Portals().size(), 1u) << "the newest of those near each other";
}

TEST_F(Portals, GoOutWithAFrameBlockOrOneOfTheirCells) {
    // In the frame from x 2 to 5 these are a corner, a side block and a portal cell.
    for (auto [broken, stays] : {std::pair{Vector3i(2, 0, 4), true}, {{5, 2, 4}, false}, {{3, 2, 4}, false}}) {
        BuildFrame({2, 0, 4});
        Ticks(2);
        Set(3, 1, 4, Fire);
        Ticks(2);
        ASSERT_EQ(Count({2, 0, 4}, {5, 4, 4}, Portal), 6);
        Locator().GeneralBuildManager()->Dig(At() + broken, nullptr, false);
        Ticks(2);
        EXPECT_EQ(Count({2, 0, 4}, {5, 4, 4}, Portal), stays ? 6 : 0);
        EXPECT_EQ(Manager().Portals().size(), size_t(stays));
    }
}

TEST_F(Portals, LeadToTheNetherAndBackToTheSamePortal) {
    BuildFrame({-1, -1, 3});
    Give(Flint_and_Steel);
    LookAt(At(0, -1, 3));
    Tap();
    ASSERT_EQ(Manager().Portals().size(), 1u);
    const PortalData home = Manager().Portals()[0];
    Give(Diamond, 5);
    StoreApples(At(6, 0, 6), 3);
    Locator().SpawnManager()->SpawnEntity(World().GetChunk(home.Corners[0]),
                                          EntityData::Random(EntityId::Pig, home.Corners[0]));
    Ticks(10);
    ASSERT_EQ(Manager().Portals()[0].Entities.size(), 1u);
    const Guid pig = Manager().Portals()[0].Entities[0]->Guid;

    TravelThrough(home);
    ASSERT_EQ(Manager().Portals().size(), 2u);
    const PortalData partner = Manager().Portals()[1];
    EXPECT_EQ(partner.DimensionType, DimensionType::Nether);
    EXPECT_EQ(World().GetBlockData(partner.Corners[0]).ItemId(), Portal);
    EXPECT_LT(Vector3i::Distance(Player().CurrentPosWorld(), partner.PlayerPosition), 2);
    EXPECT_TRUE(Manager().Portals()[0].Entities.empty());
    // The pig arrives inside the partner and may already be listed there for the way back instead
    // of being spawned, so either place will do.
    const bool wantsBack = std::ranges::any_of(partner.Entities, [&](const auto& one) { return one->Guid == pig; });
    EXPECT_TRUE(wantsBack || Locator().SpawnManager()->GetEntity(pig)) << "the pig came along";
    const Vector3i netherChest = partner.Corners[1] + Vector3i::Up * 2;
    StoreApples(netherChest, 7);
    EXPECT_EQ(Body().CurHealth(), 20);

    PlayAgain();
    ASSERT_EQ(Dimension(), DimensionType::Nether);
    TravelThrough(partner);
    EXPECT_EQ(Player().CurrentPosWorld(), home.PlayerPosition);
    // Still two: the way home found the old portal instead of building another.
    EXPECT_EQ(Manager().Portals().size(), 2u);
    EXPECT_EQ(ApplesIn(At(6, 0, 6)), 3);
    EXPECT_EQ(Owned(Diamond), 5);

    Set(10, 0, 10, Flowing_Water);
    Ticks(25);
    EXPECT_EQ(IdAt(11, 0, 10), Flowing_Water) << "the world goes on";

    // A second visit shows that the chest in the Nether was kept when the player left.
    TravelThrough(home);
    EXPECT_EQ(ApplesIn(netherChest), 7);
}

TEST_F(Portals, WhatThePlayerWasDoingEndsWithTheJourney) {
    BuildFrame({-1, -1, 3});
    ASSERT_TRUE(Manager().ActivatePortal(At(0, 0, 3)));
    Fill({-3, -2, -6}, {3, -1, -2}, Flowing_Water);
    Give(Fishing_Rod);
    LookAt(At(0, -1, -4));
    Hold(10);
    Ticks(20);
    ASSERT_TRUE(Screen::Shows("FishingLine"));
    UIManager::Instance().Show(PanelType::GameMenuPanel);
    TravelThrough(Manager().Portals().at(0));
    EXPECT_FALSE(Screen::Shows("FishingLine"));
    EXPECT_TRUE(UIManager::Instance().IsOpen(PanelType::PlayerHUDPanel));
    EXPECT_FALSE(UIManager::Instance().IsOpen(PanelType::GameMenuPanel));
}

TEST_F(Portals, TheJourneyEndsAlsoWhereTheLandStandsBeforeTheOldWorldIsSaved) {
    constexpr int TicksToMakeTheLand = 100;
    BuildFrame({-1, -1, 3});
    ASSERT_TRUE(Manager().ActivatePortal(At(0, 0, 3)));
    Player().Teleportation().TeleportTo(Manager().Portals().at(0).Corners[0], {.dontRebuild = true});
    while (!Player().IsEnteringPortal()) Engine::Step(0.05f);
    // The main thread has no time for what waits, and then shows all the land first.
    ThreadProcessor::Instance().SetMainThreadTasksTimeBudget(0);
    // The budget of 0 holds back main-thread tasks for 100 steps of 0.05 s, five seconds, while
    // other threads make the land; the big budget then lets the pile through at once.
    for (int tick = 0; tick < TicksToMakeTheLand; tick++) Engine::Step(0.05f);
    ThreadProcessor::Instance().SetMainThreadTasksTimeBudget(1000);
    Until([] { return !Player().IsEnteringPortal(); });
    EXPECT_EQ(Player().CurrentPosWorld(), Manager().Portals().at(1).PlayerPosition);
}

TEST_F(Portals, WhoComesHomeBeforeItsLandDoesBuildsNoSecondOneThere) {
    BuildFrame({-1, -1, 3});
    ASSERT_TRUE(Manager().ActivatePortal(At(0, 0, 3)));
    const PortalData home = Manager().Portals().at(0);
    StoreApples(At(0, 0, 5), 3);
    TravelThrough(home);
    // The loading screen starts the world when nothing has come for too long, and just then the land comes.
    auto startTooEarly = [this, column = BlockHelper::WorldToChunk2iPosition(home.Position, 0)] {
        World().DestroyChunk(column);
        Processor.AddTask([column] { World().CreateChunk(column, false); });
        World().WorldRendered();
    };
    Engine::Subscriber journey;
    // Raised when the Nether is torn down; the work is queued for the main thread rather than done
    // inside the event.
    World().WorldDestroyed.Subscribe(&journey, [&] { Processor.AddTask(startTooEarly, Priority::MainThread); });
    Player().Teleportation().TeleportTo(Manager().Portals().at(1).Corners[0], {.dontRebuild = true});
    Until([] { return Dimension() == DimensionType::Upper && !Player().IsEnteringPortal() && MissingChunks() == 0; });
    Ticks(20);
    EXPECT_EQ(Player().CurrentPosWorld(), home.PlayerPosition);
    // One frame of 4 by 5 has 4 * 5 - 2 * 3 = 14 blocks; a second portal would add its own.
    EXPECT_EQ(Count({-20, -3, -20}, {20, 20, 20}, Obsidian), 14);
    ASSERT_EQ(IdAt(0, 0, 5), Chest);
    EXPECT_EQ(ApplesIn(At(0, 0, 5)), 3);
}

TEST_F(Portals, WhoStepsIntoOneWhileAFarTeleportIsUnderWayFindsHisWayBack) {
    BuildFrame({-1, -1, 3});
    ASSERT_TRUE(Manager().ActivatePortal(At(0, 0, 3)));
    const PortalData home = Manager().Portals().at(0);
    StandAt(At(60, 0, 0));
    // Without dontRebuild the teleport takes time, as the next assertion makes sure, so he stands
    // in the portal before it is done.
    Player().Teleportation().TeleportTo(home.Corners[0]);
    ASSERT_FALSE(Player().Teleportation().CanTeleport);
    Until([] { return Dimension() == DimensionType::Nether && !Player().IsEnteringPortal(); });
    Ticks(20);
    ASSERT_EQ(Manager().Portals().size(), 2u);
    const PortalData partner = Manager().Portals()[1];
    EXPECT_EQ(Player().CurrentPosWorld(), partner.PlayerPosition);
    EXPECT_EQ(World().GetBlockData(partner.Corners[0]).ItemId(), Portal);
    TravelThrough(partner);
    EXPECT_EQ(Player().CurrentPosWorld(), home.PlayerPosition);
}

TEST_F(Portals, AWholeOneIsNotForgottenWhenItsLandLeavesAsSoonAsItHasCome) {
    BuildFrame({-1, -1, 3});
    ASSERT_TRUE(Manager().ActivatePortal(At(0, 0, 3)));
    Chunk& column = *World().GetChunk(Manager().Portals().at(0).Position);
    World().DestroyChunk(column.WorldPos());
    // Raised by hand with the column already gone: the manager finds no portal blocks there and
    // mustn't take that for a broken portal.
    World().ColumnAwoke.Raise(column);
    EXPECT_EQ(Manager().Portals().size(), 1u);
}

TEST_F(Portals, WhatFliesToTheTravellerIsHisThoughTheGameIsKilledOnTheWay) {
    BuildFrame({-1, -1, 3});
    ASSERT_TRUE(Manager().ActivatePortal(At(0, 0, 3)));
    Give(Diamond, 5);
    const auto flying = Locator().DropManager()->Drop(Utils::ToV3(At(0, 0, -6)), ItemSet::GetItemClone(Diamond, 0, 10),
                                                      DropType::InstantPlace);
    // Picks up the ten just before a save, and only during the journey, so 5 + 10 = 15 must be in
    // what is saved.
    World().PreSaveHook.Add(&_listener, [&] {
        if (Player().IsEnteringPortal()) Player().PickUp(*flying, "");
    });
    StandAt(Manager().Portals().at(0).Corners[0]);
    // Entering with no world built is the gap between the two dimensions, and there the kill
    // falls.
    Until([] { return Player().IsEnteringPortal() && !World().IsWorldBuilded(); });
    PlayAgainAfterAKill();
    EXPECT_EQ(Owned(Diamond), 15);
}

TEST_F(Portals, TheNetherBringsForthItsOwnMonsters) {
    using enum EntityId;
    Locator().GameSettings()->SetDifficulty(LevelDifficulty::Normal);
    BuildFrame({-1, -1, 3});
    ASSERT_TRUE(Manager().ActivatePortal(At(0, 0, 3)));
    Ticks(2);
    TravelThrough(Manager().Portals().at(0));
    SpawnManagerBase& spawner = *Locator().SpawnManager();
    spawner.DisableSpawn = false;
    // Waits at most 60 * 20 = 1200 ticks; the check after it tells a full count from a loop that
    // ran out.
    for (int round = 0; round < 60 && spawner.MobCounter() < 8; round++) Ticks(20);
    EXPECT_GE(spawner.MobCounter(), 8);
    Ticks(100);
    for (const Entity* entity : spawner.Entities())
        EXPECT_THAT(entity->Id(), testing::AnyOf(Mummy, BlackSkeleton, Mantis, Ghast, Skeleton, Fireball));
}

TEST_F(Portals, AWideOneAlongZLeadsFromGeneratedLandToASafePlaceAndBack) {
    LeaveWorld();
    CreateWorld(7, GameType::Survival);
    EnterWorld();
    Until([] { return MissingChunks() == 0 && !UIManager::Instance().LoadingScreenPanel().IsOpen(); });
    // An offset from At(), as Fill expects. It keeps the player's x and z, and the next line lifts
    // it to world height 100.
    Vector3i corner = Player().CurrentPosWorld() - At();
    corner.y = 100 - At().y;
    Fill(corner - Vector3i(2, 1, 0), corner + Vector3i(2, -1, 7), Stone);
    Fill(corner - Vector3i(2, 0, 0), corner + Vector3i(2, 6, 7), Air);
    // Raises a solid wall 7 high and 8 long in one plane of x; the next line cuts out 5 by 6,
    // which leaves a frame one block thick.
    Fill(corner, corner + Vector3i(0, 6, 7), Obsidian);
    Fill(corner + Vector3i(0, 1, 1), corner + Vector3i(0, 5, 6), Air);
    ASSERT_TRUE(Manager().ActivatePortal(At() + corner + Vector3i(0, 1, 1)));
    const PortalData home = Manager().Portals().at(0);

    TravelThrough(home);
    const PortalData partner = Manager().Portals().at(1);
    // No difference along x means that the partner stands along z as well.
    EXPECT_EQ(partner.Corners[2] - partner.Corners[0], Vector3i(0, 3, 3));
    EXPECT_EQ(Player().CurrentPosWorld(), partner.PlayerPosition);
    EXPECT_EQ(Body().CurHealth(), 20);
    TravelThrough(partner);
    EXPECT_EQ(Player().CurrentPosWorld(), home.PlayerPosition);
}

TEST(PortalCoordinates, ShrinkEightfoldWithHalvesToEven) {
    // 100 / 8 = 12.5 and -12.5 go to the even 12 and -12, where rounding halves away from zero
    // would give 13 and -13. The height stays. On the way back 12 * 8 = 96, so four cells are lost
    // to the rounding.
    EXPECT_EQ(PortalManager::TranslateCoordinates({100, 64, -100}, DimensionType::Upper).Position,
              Vector3i(12, 64, -12));
    EXPECT_EQ(PortalManager::TranslateCoordinates({12, 64, -12}, DimensionType::Nether).Position,
              Vector3i(96, 64, -96));
}

}  // namespace Vantor::Cubora
