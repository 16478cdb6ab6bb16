/*
 * Plays nights in two settings: a generated world, where the open must be deadly, a hut must
 * protect and a village must fill with traders and a golem, and the prepared stage of MonsterTest,
 * where single fights are fought. Night makes its world from a fixed seed, because the coordinates
 * of the meadow and the village hold for that seed alone. Most of its tests begin with GoTo, which
 * returns the cell on the ground from which they measure everything else.
 */
#include "common/Vector3Extension.h"
#include "entities/ai/SpawnManagerExtentions.h"
#include "entities/catalogue/humans/Villager.h"
#include "environment/DayNightTimeManager.h"
#include "monsters/MonsterTest.h"
#include "player/PlayerTeleportationController.h"
#include "world/blocks/Is.h"
#include "world/storage/VoxelPtr.h"

namespace Vantor::Cubora {

namespace {

// A generated world that spawns by itself. A village stands in it, with a meadow beside it.
class Night : public MonsterTest {
protected:
    static constexpr int64_t Seed = 2;
    static constexpr Vector3i Meadow{232, 0, 104}, Village{160, 0, 85};

    // Skips MonsterTest::SetUp and starts from GameSession, so AllowAllKinds is not switched on
    // here and the spawner keeps its usual choice of creatures.
    void SetUp() override {
        GameSession::SetUp();
        StartProgram(7);
        CreateWorld(Seed, GameType::Survival);
        SetDifficulty(LevelDifficulty::Normal);
        EnterWorld();
        AwaitChunks();
    }
    void AwaitChunks() {
        Until([] { return MissingChunks() == 0 && World().IsWorldBuilded(); });
    }
    // The height passed in is ignored. The player is sent to height 100 first, since the ground
    // can be looked up only once the chunk is there. Health is refilled at the end, so that harm
    // taken on the way does not count in the test.
    Vector3i GoTo(Vector3i place) {
        Player().Teleportation().TeleportTo(Vector3i(place.x, 100, place.z), {});
        Until([=] { return IsStable(World().GetChunk(place)); });
        AwaitChunks();
        place = Ground(place);
        StandAt(place);
        Ticks(40);
        Stats().SetHealth(20);
        return place;
    }
    // Sinks from row 99 until the cell below has a collider: with the topmost one at row 63 the
    // result is 64. The column must hold a collider below row 99, as nothing else ends the loop.
    static Vector3i Ground(Vector3i place) {
        for (place.y = 99; !VoxelPtr(Locator(), place + Vector3i::Down).IsCollider();) place.y--;
        return place;
    }
};

using Duel = MonsterTest;

}  // namespace

TEST_F(Night, IsDeadlyInTheOpenAndSafeInAHut) {
    const Vector3i camp = GoTo(Meadow);
    // BuildHut sets nothing below the camp's own row, so the floor is laid separately; otherwise
    // uneven ground could leave a gap under the walls.
    Fill(camp + Vector3i(-2, -1, -2), camp + Vector3i(2, -1, 2), ItemId::Wooden_Planks);
    BuildHut(camp);
    StandAt(camp);
    // From here on a single tick with less than full health fails the test.
    SetTime(DayNightTimeManager::Sunset);
    // With DAYS set, until the morning.
    EXPECT_FALSE(Within(std::getenv("DAYS") ? 12000 : 3000, [] { return Stats().Health() < 20; }));
    std::cout << Spawner().MobCounter() << " monsters are about\n";

    // A stroll round the meadow, without ever hitting back.
    SetTime(DayNightTimeManager::Sunset + 3000);
    int ticks = 0;
    for (; ticks < 9000 && Stats().Health() > 6; ticks += 20) {
        // The bearing grows by 20 / 8 = 2.5 with each step, so a full circle of 360 takes 2880
        // ticks and the 9000 allow a little over three. The height is looked up anew at each step,
        // as the meadow need not be level.
        const Engine::Vector3 round = Engine::Quat::Euler(0, float(ticks) / 8, 0) * Engine::Vector3::Forward * 28;
        StandAt(Ground(camp + RoundToV3i(round)));
        Ticks(18);
    }
    std::cout << "near death after " << ticks / 20 << " seconds in the open\n";
    EXPECT_LE(Stats().Health(), 6);
}

TEST_F(Night, SendsAVillageIndoors) {
    const Vector3i square = GoTo(Village);
    Spawner().DisableSpawn = true;
    std::vector<Villager*> people;
    for (int i = 0; i < 4; i++) {
        // The four stand in a row at x offsets -3, -1, 1 and 3.
        const Vector3i place = Ground(square + Vector3i(2 * i - 3, 0, 7));
        // Every third id from Fisherman on is taken. Each must yield a Villager, or the cast in
        // Spawn throws.
        people.push_back(&Spawn<Villager>(EntityId(int(EntityId::Fisherman) + 3 * i), place));
    }
    Ticks(10);
    Picture("Village");

    SetTime(DayNightTimeManager::Sunset);
    for (Villager* villager : people) {
        // Those out of sight stand still.
        for (int i = 0; i < 120 && !villager->InHouse(false); i++) LookAt(villager->Position());
        EXPECT_TRUE(villager->InHouse(false))
            << villager->VoxelPosition().ToString() << villager->ActiveAction()->Path.FinalPosition().ToString();
    }
}

TEST_F(Night, TradersOfManyKindsComeToTheStreetsOfAVillage) {
    const Vector3i square = GoTo(Village);
    Chunk& chunk = *World().GetChunk(square);
    // Whoever came with the village would otherwise be counted below.
    for (Entity* entity : Spawner().Entities()) Spawner().DisposeEntity(entity->Chunk(), entity);
    Ticks(4);
    for (int pack = 0; pack < 8; pack++) {
        // The eight spots run diagonally through the chunk, from (0, 15) to (14, 1). Ground works
        // in world cells and TrySpawnPack gets cells local to the chunk, so the chunk's position
        // is added here and taken off again in the call.
        const Vector3i local(2 * pack, 0, 15 - 2 * pack), middle = Ground(local + chunk.WorldPos().Pos);
        Spawner().TrySpawnPack(chunk, middle - chunk.WorldPos().Pos, MobType::Trader, true, TerrainSpawnType::Surface);
    }
    Ticks(2);
    std::set<EntityId> kinds;
    int traders = 0;
    for (const Entity* entity : Spawner().Entities()) {
        if (!SpawnManagerExtentions::IsTrader(entity->Id())) continue;
        kinds.insert(entity->Id());
        traders++;
        const ItemId ground = World().GetBlockData(entity->VoxelPosition() + Vector3i::Down).ItemId();
        // Planks, wood or stairs underfoot would mean a house instead of a street.
        EXPECT_FALSE(Is::OneOf(ground, ItemId::Wooden_Planks, ItemId::Wood) || Is::Stairs(ground)) << ToString(ground);
    }
    // Eight packs of a single trader each would not be enough.
    EXPECT_GT(traders, 8);
    EXPECT_GT(kinds.size(), 4u);
}

TEST_F(Night, AVillageThatAppearsWhileNothingCanSpawnIsPeopledLater) {
    World().TurnOffEvolution();  // with which walking starts it again
    // The spawner stops before the player arrives, so that the village's chunks are finished while
    // nobody can be put into them.
    Spawner().Stop();
    Player().EnableFly(true);
    Player().Teleportation().TeleportTo(Vector3i(Village.x, 100, Village.z), {.dontRebuild = true});
    Until([] { return IsStable(World().GetChunk(Village)); });
    AwaitChunks();
    Ticks(20);
    // Without this check, the traders found at the end might have been there before Start.
    EXPECT_EQ(Spawner().TraderCounter(), 0);
    Spawner().Start();
    Ticks(20);
    EXPECT_GT(Spawner().TraderCounter(), 0);
}

TEST_F(Night, ASmallVillageGetsOneGolem) {
    const Vector3i square = GoTo(Village);
    Chunk& chunk = *World().GetChunk(square);
    // Should the world turn out differently and have no village in this chunk, the test stops here
    // instead of blaming the golem.
    ASSERT_GT(chunk.HasVillage(), 0);
    for (int round = 0; round < 4; round++) {
        for (Entity* entity : Spawner().Entities()) Spawner().DisposeEntity(entity->Chunk(), entity);
        const Vector3i middle = Ground(square + Vector3i(0, 0, 7)) - chunk.WorldPos().Pos;
        SpawnManagerBase::SpawnedPack pack;
        // Tries end at the first golem. After 100 without one, the pack still holds the last
        // result, which the check below then reports.
        for (int i = 0; i < 100 && pack.Id != EntityId::IronGolem; i++)
            pack = Spawner().TrySpawnPack(chunk, middle, MobType::Animal, true, TerrainSpawnType::Surface);
        EXPECT_EQ(std::pair(pack.Id, pack.Count), std::pair(EntityId::IronGolem, 1));
        Ticks(4);
    }
}

TEST_F(Duel, AWoodenSwordBeatsEachCommonMonster) {
    for (const EntityId kind : {EntityId::Zombie, EntityId::Spider, EntityId::Skeleton}) {
        Give(ItemId::Wooden_Sword);
        const CreatureBrains& monster = Spawn(kind, At(0, 0, 10));
        for (int round = 0; round < 60 && !monster.IsDead() && Stats().Health() > 0; round++) {
            LookAt(monster.Body().RealBoundBox().centre);
            // Strikes only within 3 blocks and walks closer otherwise, so a monster that keeps its
            // distance costs rounds, of which there are 60.
            if (Distance(monster.Position(), Body().Position()) > 3)
                HoldKeys({'w'}, 6);
            else
                Tap();
            Ticks(4);
        }
        std::cout << ToString(kind) << " leaves the player " << Stats().Health() << " of 20\n";
        EXPECT_TRUE(monster.IsDead()) << ToString(kind);
        EXPECT_GT(Stats().Health(), 5) << ToString(kind);
        // Also refills health, so each kind meets a player with all 20.
        ClearStage();
    }
}

TEST_F(Duel, WhoRisesFromTheDeadDoesNotMeetHisKillersAgain) {
    // They stand about 5, 9 and 14 cells from the start, so removing just the nearest would not
    // pass.
    for (const Vector3i place : {At(0, 0, 5), At(-9, 0, 0), At(3, 0, -14)}) Spawn(EntityId::Zombie, place);
    Stats().ReceiveDamage(100, DamageType::Zombie, EntityId::Zombie);
    Respawn();
    EXPECT_FALSE(Find(EntityId::Zombie));
}

TEST_F(Duel, Picture) {
    if (!Pictures::Folder()) GTEST_SKIP() << "only to be looked at";
    BuildHut(At(-6, 0, 8));
    Put(At(-1, 0, 4), BlockData({.ItemId = ItemId::Torch, .Height = 9, .Width = 1}));
    Give(ItemId::Wooden_Sword);
    // Raised by 2 before each use, which gives -2, 0, 2 and 4.
    int x = -4;
    for (const EntityId kind : {EntityId::Zombie, EntityId::Spider, EntityId::Creeper, EntityId::Skeleton})
        Spawn(kind, At(x += 2, 0, 8));
    Ticks(20);
    Picture("Night");
}

}  // namespace Vantor::Cubora
