/*
 * Tests how creatures come, act and go, mostly by ticking the game by hand. A spawn is first a
 * request and becomes a living creature some ticks later; many tests change the difficulty, the
 * column or the spawner in between. Others start actions on a creature's brains and check which
 * one is active afterwards. The last fixture leaves the world out and feeds the spawning thread's
 * queue directly.
 */
#include <future>

#include "building/BuildingPlay.h"
#include "entities/CreatureInfo.h"
#include "entities/EntityData.h"
#include "entities/LeadData.h"
#include "entities/TemplateManager.h"
#include "entities/ai/CreatureActions.h"
#include "entities/ai/SpawnManagerActor.h"
#include "entities/ai/SpawnManagerBase.h"
#include "entities/ai/actions/ChaseActions.h"
#include "entities/ai/actions/FleeActions.h"
#include "entities/ai/actions/FollowActions.h"
#include "entities/ai/actions/RoamActions.h"
#include "entities/ai/actions/SimpleCreatureActions.h"
#include "shared/coding/ByteReader.h"
#include "shared/coding/ByteWriter.h"
#include "world/persistence/EntitySerializerExtensions.h"
#include "world/storage/Chunk.h"

namespace Vantor::Cubora {

struct Creatures : BuildingPlay {
    void SetUp() override {
        BuildingPlay::SetUp();
        // Peaceful would remove the monsters that many of these tests spawn, as the first test
        // shows.
        Locator().GameSettings()->SetDifficulty(LevelDifficulty::Normal);
        // The tests begin once the templates have reported that they are loaded, so no creature is
        // asked for earlier.
        Until([] { return Locator().TemplateManager()->LoadCompleted.WasCalled(); });
    }
    static SpawnManagerBase& Spawner() { return *Locator().SpawnManager(); }
    static EntityData RecordOf(EntityId id, Vector3i cell, int16_t age = 0) {
        EntityData record;
        record.Id = id;
        record.Pos = cell;
        record.AgeLove = age;
        return record;
    }
    // ObligateSpawn hands out the entity at once, but it needs some ticks to arrive. A negative
    // age makes a child.
    static CreatureBrains& Spawn(EntityId id, Vector3i cell, int16_t age = 0) {
        Entity* entity = Spawner().ObligateSpawn(World().GetChunk(cell), RecordOf(id, cell, age));
        Ticks(4);
        return Engine::Need(CreatureBrains::Of(entity));
    }
    static void Hit(CreatureBrains& victim, float damage, DamageType type = DamageType::Player) {
        // Just a hit of type Player names the player's body as its source, and that gives a
        // monster someone to hit back at.
        victim.Body().ProduceImpact(damage, {}, nullptr, type, type == DamageType::Player ? &Body() : nullptr);
    }
};

TEST_F(Creatures, AreCountedFromTheirComingToTheirGoing) {
    int inited = 0;
    Spawner().Inited.Add([&](Entity&) { inited++; });
    LivingCreature& pig = Spawn(EntityId::Pig, At(6, 0, 6)).Body();
    Spawn(EntityId::Zombie, At(14, 0, 14));
    EXPECT_EQ(inited, 2);
    EXPECT_EQ(std::pair(Spawner().AnimalCounter(), Spawner().MobCounter()), std::pair(1, 1));
    EXPECT_EQ(Spawner().GetEntity(pig.Guid()), &pig);
    EXPECT_THAT(Spawner().GetNearbyEntities(At(-2)), testing::Contains(&pig));

    // The lion is merely requested: no tick passes before the difficulty changes. It has to be
    // dropped along with the living zombie, which leaves the pig alone.
    Spawner().SpawnEntity(World().GetChunk(At()), RecordOf(EntityId::Lion, At()));
    Locator().GameSettings()->SetDifficulty(LevelDifficulty::Peaceful);
    Ticks(2);
    EXPECT_EQ(std::pair(Spawner().AnimalCounter(), Spawner().MobCounter()), std::pair(1, 0));
    EXPECT_EQ(Spawner().Entities().Count(), 1) << "the lion was still on its way";
    // In Peaceful a monster is refused at once, by the return value, and not dropped later.
    EXPECT_FALSE(Spawner().SpawnEntity(World().GetChunk(At()), RecordOf(EntityId::Zombie, At())));

    // The column handed over is the one at At(), but the record lies at At(32), so the cow must
    // not come to life.
    Spawner().ObligateSpawn(World().GetChunk(At()), RecordOf(EntityId::Cow, At(32)));
    Ticks(2);
    EXPECT_EQ(Spawner().Entities().Count(), 1) << "a record of another column";

    Spawner().ObligateSpawn(World().GetChunk(At(5)), RecordOf(EntityId::Cow, At(5)));
    // Stop tells whether it changed anything: true at first, false when already stopped.
    EXPECT_TRUE(Spawner().Stop());
    EXPECT_FALSE(Spawner().Stop());
    Ticks(2);
    Spawner().Start();
    Ticks(2);
    // The three are the pig, the zombie and this last cow. The lion and the cow of the other
    // column were never announced.
    EXPECT_EQ(inited, 3) << "it arrived during the stop";
}

TEST_F(Creatures, RestUntilTheLastSaveIsDone) {
    // Holds are counted. After two of them the first Release changes nothing, and the pig starts
    // to fall after the second.
    Spawner().Hold();
    Spawner().Hold();
    Entity& pig = *Spawner().ObligateSpawn(World().GetChunk(At()), RecordOf(EntityId::Pig, At(4, 9, 4)));
    // Each call lets 8 ticks pass and compares heights before and after. The pig hangs at height
    // 9, so there is room for a drop of more than one cell whenever it is let go.
    const auto falls = [&] {
        const float height = pig.Position().y;
        Ticks(8);
        return pig.Position().y < height - 1;
    };
    EXPECT_FALSE(falls());
    Spawner().Release();
    EXPECT_FALSE(falls());
    Spawner().Release();
    EXPECT_TRUE(falls());
}

TEST_F(Creatures, OneThatIsStillOnItsWayFromTheFileIsSavedAndComesOnce) {
    Chunk& chunk = *World().GetChunk(At(6));
    // The written bytes begin with the number of entities, so reading one Int32 is enough to learn
    // how many were saved.
    auto saved = [&] {
        ByteWriter writer;
        EntitySerializerExtensions::SerializeEntities(writer, chunk, Locator());
        return ByteReader(writer.Written()).Int32();
    };
    LivingCreature& cow = Spawn(EntityId::Cow, At(6)).Body();
    // Taken before the cow is disposed of. The record keeps her Guid, by which the spawner can
    // tell that both readings mean the same creature.
    const EntityData record = cow.GetEntityData();
    Spawner().DisposeEntity(&chunk, &cow);
    for (int reading = 0; reading < 2; reading++) Spawner().SpawnEntity(&chunk, record, {.stored = true});
    // Asked before any tick, while she is still on her way: she must be saved already, or she
    // would be lost, and once despite two requests.
    EXPECT_EQ(saved(), 1);
    Ticks(2);
    EXPECT_EQ(saved(), 1);
    ASSERT_EQ(Spawner().AnimalCounter(), 1);
    Spawner().DisposeEntity(&chunk, Spawner().GetEntity(record.Guid));
    // Once she is gone, no waiting record of her may be left to be saved.
    EXPECT_EQ(saved(), 0);
}

TEST_F(Creatures, ThoseOnTheirWayFromTheFileStayInAColumnThatLeavesAgain) {
    constexpr int Pigs = 6;
    const Vector3i pen = At(320);
    StandAt(pen);
    Until([] { return MissingChunks() == 0; });
    const Chunk2i address = World().GetChunk(pen)->WorldPos();
    // The pigs go out with the column when the player leaves, so that reading it again brings them
    // back as requests.
    for (int i = 0; i < Pigs; i++) Spawn(EntityId::Pig, pen);
    StandAt(At());
    Until([&] { return !World().GetChunk(pen); });

    // The column is read, and begins to leave before they are alive.
    std::promise<void> isLeaving, haveArrived;
    Engine::Subscriber listener;
    Locator().EventManager()->ChunkDisposed.Add(&listener, [&](Chunk* column) {
        // Other columns may leave too, and a promise can be set just once; a second set_value
        // would throw.
        if (column->WorldPos() != address) return;
        isLeaving.set_value();
        haveArrived.get_future().wait();
    });
    ASSERT_TRUE(World().CreateChunk(address, false));
    std::thread worker([&] { World().DestroyChunk(address); });
    isLeaving.get_future().wait();
    Ticks(3);
    haveArrived.set_value();
    worker.join();
    // The same column leaves again later, when both promises are used up, so the listener has to
    // go first.
    listener.DropSubscriptions();
    Until([&] { return !World().GetChunk(pen); });
    StandAt(pen);
    Until([] { return MissingChunks() == 0; });
    Ticks(20);
    // Six again means that no pig was lost on the way and none came twice.
    EXPECT_EQ(Spawner().AnimalCounter(), Pigs);
}

TEST_F(Creatures, WhoDiesOnALeadLeavesItOnce) {
    // A grown pig, a young one and a sheep.
    for (auto [kind, age] : {std::pair{EntityId::Pig, 0}, {EntityId::Pig, -1000}, {EntityId::Sheep, 0}}) {
        CreatureBrains& victim = Spawn(kind, At(6), int16_t(age));
        victim.Body().DoUsableAction(HoldOnly(ItemId::Lead).get(), Player());
        ASSERT_TRUE(victim.Body().LeadKnot);
        Hit(victim, 100);
        // The dead body is used once more, with an empty hand, which would untie a living one. It
        // must not yield a second lead.
        victim.Body().DoUsableAction(nullptr, Player());
        Ticks(60);
        // The player may have picked the lead up by now, so what lies and what is owned are added.
        // Two would mean it was doubled, none that it was lost.
        EXPECT_EQ(Lying()[ItemId::Lead] + Owned(ItemId::Lead), 1) << ToString(kind) << " of age " << age;
        Drops().RemoveAllItems();
    }
}

TEST_F(Creatures, OnlyMonstersVanishWhenThePlayerIsFar) {
    const Vector3i far = At(0, 0, -26);
    // A pooled handle turns false when its body goes back to the pool, so it shows at the end
    // whether the cow is still there.
    const Pooled<LivingCreature> cow = &Spawn(EntityId::Cow, far).Body();
    Spawn(EntityId::Mummy, far + Vector3i::Right * 3);
    HoldKeys({'w'}, 20);
    EXPECT_EQ(Spawner().MobCounter(), 1);
    // Measured from the cow's place, 4 cells beyond the limit. The mummy stands 3 cells to the
    // side and is therefore beyond it as well.
    StandAt(far + Vector3i::Forward * int(Spawner().GetImmidiateDespawnDistance() + 4));
    HoldKeys({'w'}, 20);
    EXPECT_EQ(Spawner().MobCounter(), 0);
    EXPECT_TRUE(cow);
}

TEST_F(Creatures, APlayersSpawnNeedsRoom) {
    int spawned = 0;
    auto spawn = [&](Vector3i cell) {
        Spawner().SpawnEntityByPlayer(World().GetChunk(cell), RecordOf(EntityId::Zombie, cell), Vector3i::Up,
                                      [&] { spawned++; }, {});
        Ticks(2);
    };
    Set(At(6, 1, 6), ItemId::Stone);
    // The creature is to stand on the given cell, at height 0. The stone at height 1 leaves a
    // zombie too little room, so the callback must not run.
    spawn(At(6, -1, 6));
    EXPECT_EQ(spawned, 0);
    spawn(At(9, -1, 9));
    ASSERT_EQ(spawned, 1);
    EXPECT_EQ((*Spawner().Entities().begin())->VoxelPosition(), At(9, 0, 9));
}

TEST_F(Creatures, AnAnimalPanicsDiesAndLeavesItsLoot) {
    CreatureBrains& cow = Spawn(EntityId::Cow, At(8, 0, 8));
    EXPECT_TRUE(cow.Doing<RoamCreatureAction>());
    const float health = cow.CurHealth();
    Hit(cow, 1);
    Ticks(10);
    Hit(cow, 1);
    // Two hits of 1 take away 1 in all, because the second comes 10 ticks after the first. One
    // tick later a hit counts again, and the 100 kills.
    EXPECT_EQ(cow.CurHealth(), health - 1) << "the same hit too soon";
    EXPECT_TRUE(cow.Doing<PanicCreatureAction>());
    Ticks(1);
    Hit(cow, 100);
    EXPECT_TRUE(cow.IsDead());
    EXPECT_THAT(Lying(),
                testing::AllOf(testing::Contains(testing::Key(ItemId::XpOrb)), testing::SizeIs(testing::Gt(1u))));
    Ticks(60);
    EXPECT_EQ(Spawner().Entities().Count(), 0);
    // The dead cow had time to return to the pool, so a new one shows whether health is restored
    // when a body is used again.
    EXPECT_EQ(Spawn(EntityId::Cow, At(8, 0, 8)).CurHealth(), health) << "the same body, from its pool";
}

TEST_F(Creatures, AMonsterHitsBackAndKeepsItsChase) {
    CreatureBrains& zombie = Spawn(EntityId::Zombie, At(8, 0, 8));
    LivingCreature& pig = Spawn(EntityId::Pig, At(9, 0, 8)).Body();
    Hit(zombie, 1);
    const auto* chase = zombie.Doing<ChaseAndAttackCreatureAction>();
    ASSERT_TRUE(chase);
    EXPECT_EQ(chase->Target(), &Body());
    // A new target is taken over by the running chase, and a hazard does not interrupt it. The
    // action therefore stays the same object while its target changes from the player to the pig.
    zombie.StartAttack(pig);
    CreatureActions::PlayGoFromHazard(zombie, HazardKind::Lava);
    EXPECT_EQ(zombie.ActiveAction(), chase);
    EXPECT_EQ(chase->Target(), &pig);

    ASSERT_TRUE(zombie.CanAttack(pig));
    zombie.AttackBegin(pig);
    EXPECT_FALSE(zombie.CanAttack(pig));
    // Lets the begun attack run to its end before the test finishes.
    Until([&] { return !zombie.Attacking; });
}

TEST_F(Creatures, ChildrenFollowAndLoversMeet) {
    CreatureBrains& far = Spawn(EntityId::Pig, At(12, 0, 8));
    CreatureBrains& near = Spawn(EntityId::Pig, At(6, 0, 8));
    // The child comes last, so that both grown pigs are there to choose from. It stands 2 cells
    // from one and 4 from the other, and follows the nearer.
    const auto* follow = Spawn(EntityId::Pig, At(8, 0, 8), -24000).Doing<FollowOwnerCreatureAction>();
    ASSERT_TRUE(follow);
    EXPECT_EQ(follow->Owner(), near.Creature());

    far.EnableLoveMode();
    near.EnableLoveMode();
    Ticks(2);
    EXPECT_TRUE(far.Doing<BreedingCreatureAction>() && near.Doing<BreedingCreatureAction>());
}

TEST_F(Creatures, OnlyAWorseHazardEndsAnEscape) {
    CreatureBrains& pig = Spawn(EntityId::Pig, At(8, 0, 8));
    // Each pair is the hazard met and the one being fled from afterwards. One pig goes through
    // them in turn, so the order matters: Fire after Water changes nothing, while Lava replaces
    // Water. A panic is tried after each step and must not end the escape.
    const std::pair<HazardKind, HazardKind> steps[] = {{HazardKind::Fire, HazardKind::Fire},
                                                       {HazardKind::Water, HazardKind::Water},
                                                       {HazardKind::Fire, HazardKind::Water},
                                                       {HazardKind::Lava, HazardKind::Lava}};
    for (auto [met, escaped] : steps) {
        CreatureActions::PlayGoFromHazard(pig, met);
        CreatureActions::PlayPanic(pig, {});
        EXPECT_EQ(Engine::Need(pig.Doing<GoFromHazardCreatureAction>()).HazardKind(), escaped);
    }
}

TEST_F(Creatures, AnActionThatEndsMakesWayForWhatItStarted) {
    CreatureBrains& pig = Spawn(EntityId::Pig, At(8, 0, 8));
    // Breaks on its first tick. The ended action goes back to its pool, which the handle shows,
    // and the pig roams again.
    CreatureActions::PlayDelegateAction(pig, [] { return CreatureAction::TickResult::Break; }, {});
    const Pooled<CreatureAction> first = pig.ActiveAction();
    pig.OnTick(0);
    EXPECT_FALSE(first);
    EXPECT_TRUE(pig.Doing<RoamCreatureAction>());

    // This one starts another action and then ends itself. The ending must leave the new action in
    // place and not fall back to roaming.
    auto idle = [&] {
        CreatureActions::PlayIdle(pig);
        return CreatureAction::TickResult::Break;
    };
    CreatureActions::PlayDelegateAction(pig, idle, {});
    pig.OnTick(0);
    EXPECT_EQ(pig.ActiveAction()->ToString(), "IdleCreatureAction");
}

// The fixture is itself the receiver of the messages, so the queue can be tested without a world.
struct SpawnThread : GameTest, IActorMessageHandler<SpawnEntityMessage> {
    void HandleMessage(const SpawnEntityMessage& message) override {
        // Stands for a request that fails while it is handled.
        if (message.MobType == MobType::None) throw std::runtime_error("No such class");
        Handled.set_value(message.MobType);
    }
    std::promise<MobType> Handled;
};

TEST_F(SpawnThread, KeepsRequestsWhileStoppedDropsThemAtResetAndSurvivesErrors) {
    SpawnManagerActorContext context;
    context.Stop();
    // Queued while stopped and thrown away by Reset. If it survived, it would be handled first and
    // the promise would hold Hostile.
    context.Push({this, {.MobType = MobType::Hostile}});
    context.Reset();
    context.Push({this, {.MobType = MobType::None}});
    context.Push({this, {.MobType = MobType::Animal}});
    context.Start();
    // Blocks until the thread has handled a valid request. That Animal gets through shows that the
    // thread outlived the error just before it, which is the one expected below.
    EXPECT_EQ(Handled.get_future().get(), MobType::Animal);
    ExpectErrors(1);
}

}  // namespace Vantor::Cubora
