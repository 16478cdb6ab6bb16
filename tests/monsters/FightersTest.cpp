#include "engine/animation/Animator.h"
#include "engine/core/Scenes.h"
#include "entities/CreatureInfo.h"
#include "entities/IVehicle.h"
#include "entities/SpawnEgg.h"
#include "entities/ai/actions/FleeActions.h"
#include "entities/catalogue/monsters/Creeper.h"
#include "entities/catalogue/monsters/Enderman.h"
#include "entities/catalogue/monsters/Skeleton.h"
#include "entities/catalogue/monsters/Spider.h"
#include "entities/catalogue/monsters/Spooks.h"
#include "entities/catalogue/monsters/Witch.h"
#include "entities/catalogue/monsters/ZombieTrader.h"
#include "entities/effects/IEffectManager.h"
#include "entities/movement/MovementController.h"
#include "environment/WeatherController.h"
#include "frame/texts/UIElement.h"
#include "items/PotionSet.h"
#include "monsters/MonsterTest.h"
#include "player/avatar/CubeCursor.h"
#include "support/Screen.h"

namespace Vantor::Cubora {

using Monsters = MonsterTest;

TEST_F(Monsters, EachComesForThePlayerAndDealsItsOwnKindOfDamage) {
    const std::pair<EntityId, DamageType> rows[] = {
        {EntityId::Zombie, DamageType::Zombie},
        {EntityId::ZombieTrader, DamageType::ZombieTrader},
        {EntityId::Spider, DamageType::Spider},
        {EntityId::Lion, DamageType::Lion},
        {EntityId::Scorpion, DamageType::Scorpion},
        {EntityId::PolarBear, DamageType::PolarBear},
        {EntityId::GrizzlyBear, DamageType::GrizzlyBear},
        {EntityId::Mummy, DamageType::Mummy},
        {EntityId::Mantis, DamageType::Mantis},
        {EntityId::BlackSkeleton, DamageType::BlackSkeleton},
        {EntityId::CookieAngry, DamageType::CookieAngry},
        {EntityId::Creebez, DamageType::Creebez},
        {EntityId::Ghost, DamageType::Ghost},
        {EntityId::Skeleton, DamageType::Skeleton},
        {EntityId::PumpkinJack, DamageType::PumpkinJack},
    };
    Engine::Subscriber listener;
    DamageType suffered = DamageType::None;
    Stats().OnReceiveDamage.Add(&listener, [&](float, DamageType type) { suffered = type; });
    for (const auto& [kind, blow] : rows) {
        SCOPED_TRACE(ToString(kind));
        const int damage = Spawn(kind, At(3, 0, 5)).AttackDamage();
        EXPECT_TRUE(Within(300, [] { return Stats().Health() < 20; }));
        EXPECT_EQ(suffered, blow);
        EXPECT_NEAR(Stats().Health(), 20 - damage, 0.01);
        ClearStage();
    }
}

TEST_F(Monsters, OnlyWhoComesOutOfTheEggInTheHandFacesThePlayer) {
    for (const Vector3i side : {Vector3i(2, 0, 2), Vector3i(-3, 0, 1), Vector3i(0, 0, -3)}) {
        SCOPED_TRACE(side.ToString());
        Give(ItemId::Spawn_Egg, 1, SpawnEgg::GetDecorId(EntityId::Skeleton));
        LookAt(At() + side + Vector3i::Down);
        Tap();
        EXPECT_TRUE(Within(60, [] { return Stats().Health() < 20; }));
        ClearStage();
    }
    // As from a spawner.
    Spawner().SpawnEntityByPlayer(World().GetChunk(At(0, 0, 6)), {.Id = EntityId::Skeleton, .Pos = At(0, 0, 6)},
                                  Vector3i::Zero, {}, {});
    Ticks(1);
    EXPECT_NEAR(Engine::Need(Find(EntityId::Skeleton)).Body().Rotation().EulerAngles().y, 0, 1);
}

TEST_F(Monsters, WhoFightsStaysWhereThePlayerCanSeeIt) {
    for (const EntityId kind : {EntityId::Slime, EntityId::Spider, EntityId::Zombie}) {
        SCOPED_TRACE(ToString(kind));
        const CreatureBrains& monster = Spawn(kind, At(0, 0, 4), {.AdditionalData = {4}});
        EXPECT_TRUE(Within(300, [] { return Stats().Health() < 20; }));
        Ticks(40);
        int ticksInTheFace = 0;
        for (int tick = 0; tick < 100; tick++) {
            Ticks(1);
            Stats().SetHealth(20);
            ticksInTheFace += ChaseAndAttackCreatureAction::GapBetween(monster.Body(), Body()) < 0.3f;
        }
        EXPECT_LE(ticksInTheFace, 10);
        ClearStage();
    }
}

TEST_F(Monsters, ZombiesBreakDoorsOnlyOnHardAndLeaveNoCracksBehind) {
    auto cursors = [] { return Engine::Scenes::FindAll<CubeCursor>().size(); };
    const size_t playersOwn = cursors();
    const Vector3i door = BuildHut(At());
    auto besiege = [&]() -> Zombie& {
        auto& zombie = Spawn<Zombie>(EntityId::Zombie, At(0, 0, -6));
        zombie.StartAttack(Body());
        return zombie;
    };
    Zombie* zombie = &besiege();
    EXPECT_FALSE(Within(200, [&] { return zombie->IsBreakingDoor() || Stats().Health() < 20; }));
    ClearStage();

    SetDifficulty(LevelDifficulty::Hard);
    zombie = &besiege();
    ASSERT_TRUE(Within(200, [&] { return zombie->IsBreakingDoor(); }));
    EXPECT_EQ(cursors(), playersOwn + 2);
    ClearStage();
    Ticks(100);
    EXPECT_EQ(cursors(), playersOwn);
    EXPECT_EQ(Cell(door), ItemId::Wooden_door);

    besiege();
    EXPECT_TRUE(Within(300, [&] { return Cell(door) == ItemId::Air; }));
    EXPECT_TRUE(Within(200, [] { return Stats().Health() < 20; })) << "the chase goes on";
}

TEST_F(Monsters, ASkeletonTakesShelterByDay) {
    Fill(At(-2, 3, 22), At(2, 3, 26), ItemId::Stone);
    SetTime(Noon);
    auto& skeleton = Spawn<Skeleton>(EntityId::Skeleton, At(5, 0, 24));
    EXPECT_FALSE(skeleton.CheckPosition(At(5, 0, 24)));
    ASSERT_TRUE(Within(200, [&] { return skeleton.CheckPosition(skeleton.VoxelPosition()); }));
    EXPECT_FALSE(Within(300, [&] { return !skeleton.CheckPosition(skeleton.VoxelPosition()); }));
}

TEST_F(Monsters, ASpiderIsCalmInTheLightUntilItIsHit) {
    SetTime(Noon);
    auto& spider = Spawn<Spider>(EntityId::Spider, At(0, 0, 4));
    EXPECT_FALSE(Within(100, [&] { return PreyOf(spider); }));
    Hit(spider, 1);
    StandAt(At(-25));
    Ticks(60);
    EXPECT_EQ(PreyOf(spider), &Body());
    EXPECT_TRUE(spider.IsAngry());
    Stats().PlayerDied.Raise(DamageType::Spider);
    EXPECT_FALSE(spider.IsAngry());
}

TEST_F(Monsters, ACreeperExplodesUnlessThePlayerRunsOrAnOcelotComes) {
    auto* creeper = &Spawn<Creeper>(EntityId::Creeper, At(0, 0, 5));
    ASSERT_TRUE(Within(200, [&] { return creeper->Attacking; }));
    HoldKeys({'s'}, 60);
    ASSERT_TRUE(Find(EntityId::Creeper)) << "walking away at the hiss is enough";
    EXPECT_EQ(creeper->FuseTicks(), Creeper::DEFAULT_FUSE_TIME);
    StandAt(creeper->VoxelPosition() + Vector3i(0, 0, -5));
    ASSERT_TRUE(Within(100, [&] {
        creeper->LookAtTarget(Body().Position());
        creeper->OnVoxelPositionChanged(creeper->VoxelPosition());
        return PreyOf(*creeper);
    }));
    EXPECT_TRUE(Within(400, [] { return !Find(EntityId::Creeper); }));
    Ticks(10);
    EXPECT_THAT(Stats().Health(), testing::AllOf(testing::Lt(20), testing::Gt(0)));
    EXPECT_EQ(Lying(ItemId::Gunpowder), 0);
    ClearStage();

    creeper = &Spawn<Creeper>(EntityId::Creeper, At(20));
    const auto lighter = Give(ItemId::Flint_and_Steel);
    creeper->Body().DoUsableAction(lighter.get(), Player());
    Ticks(25);
    EXPECT_TRUE(Find(EntityId::Creeper));
    EXPECT_TRUE(Within(8, [] { return !Find(EntityId::Creeper); })) << "with no player near";

    creeper = &Spawn<Creeper>(EntityId::Creeper, At(-20), {.AdditionalData = {25, 1}});
    Spawn(EntityId::Ocelot, At(-20, 0, 4));
    EXPECT_TRUE(Within(10, [&] { return creeper->Doing<RunAwayCreatureAction>(); }));
    EXPECT_EQ(creeper->FuseTicks(), Creeper::DEFAULT_FUSE_TIME);
}

TEST_F(Monsters, AStareAngersThoseWhoMindIt) {
    for (const EntityId kind : {EntityId::Enderman, EntityId::CursedFrank}) {
        SCOPED_TRACE(ToString(kind));
        StandAt(At(), 180);
        CreatureBrains& starer = Spawn(kind, At(0, 0, 5));
        EXPECT_FALSE(Within(20, [&] { return PreyOf(starer); }));
        for (int i = 0; i < 10 && !starer.AdditionalData()[0]; i++) LookAt(starer.Body().RealBoundBoxHead().centre);
        EXPECT_EQ(starer.AdditionalData()[0], 1);
        // It attacks only whom it sees.
        EXPECT_TRUE(Within(400, [&] {
            starer.LookAtTarget(Body().Position());
            starer.OnVoxelPositionChanged(starer.VoxelPosition());
            return Stats().Health() < 20;
        }));
        ClearStage();
    }
}

TEST_F(Monsters, AnEndermanMovesBlocksWithoutLosingAnyAndDodgesArrows) {
    StandAt(At(0, 0, -8), 180);
    Fill(At(-2, 0, -2), At(2, 1, 2), ItemId::Sand);
    Fill(At(-1, 0, -1), At(1, 1, 1), ItemId::Air);
    // By day it can't leave from there.
    Fill(At(-1, -1, -1), At(1, -1, 1), ItemId::Soul_Sand_Block);
    SetTime(Noon);
    auto sand = [] {
        int count = 0;
        for (int x = -2; x <= 2; x++)
            for (int z = -2; z <= 2; z++)
                for (int y = 0; y <= 1; y++) count += Cell(At(x, y, z)) == ItemId::Sand;
        return count;
    };
    auto& enderman = Spawn<Enderman>(EntityId::Enderman, At());
    ASSERT_TRUE(Within(4000, [&] { return enderman.CarriedBlock().has_value(); }));
    ASSERT_EQ(enderman.CarriedBlock()->ItemId(), ItemId::Sand);
    EXPECT_TRUE(Within(30, [&] { return sand() == 31; }));
    EXPECT_EQ(Lying(ItemId::Sand), 0);
    LookAt(enderman.Position());
    Picture("CarriedBlock");

    const auto dodges = [&] {
        const Engine::Vector3 before = enderman.Position();
        for (int i = 0; i < 10 && enderman.Position() == before; i++) Hit(enderman, 5, DamageType::PlayerProjectile);
        return enderman.Position() != before;
    };
    // It may have climbed its wall.
    enderman.Body().SetPosition(Utils::ToV3(At()));
    enderman.Body().MovementController().UpdateInPlace();
    EXPECT_FALSE(dodges());
    SetTime(Midnight);
    EXPECT_TRUE(dodges());
    EXPECT_EQ(enderman.Chunk(), World().GetChunk(enderman.VoxelPosition()));
    EXPECT_EQ(enderman.CurHealth(), enderman.MaxHealth());
    Hit(enderman, 100, DamageType::IronGolem);
    // It may have been about to put it down.
    EXPECT_TRUE(Within(40, [&] { return sand() + Lying(ItemId::Sand) == 32; }));
}

TEST_F(Monsters, AnEndermanPutsItsBlockDownAgain) {
    StandAt(At(0, 0, -8), 180);
    Fill(At(-2, -1, -2), At(2, 3, 2), ItemId::Stone);
    Fill(At(-1, 0, -1), At(1, 2, 1), ItemId::Air);
    Fill(At(-1, -1, -1), At(1, -1, 1), ItemId::Soul_Sand_Block);
    Fill(At(-2, 1, -1), At(-2, 2, 1), ItemId::Clay_Block);
    SetTime(Noon);
    Spawn(EntityId::Enderman, At());
    EXPECT_TRUE(Within(5000, [] {
        for (int i = 0; i < 9; i++)
            if (Cell(At(i % 3 - 1, 0, i / 3 - 1)) == ItemId::Clay_Block) return true;
        return false;
    }));
}

TEST_F(Monsters, AnEndermanThatDodgesStaysInTheWorldAndKeepsItsPrey) {
    auto& enderman = Spawn<Enderman>(EntityId::Enderman, At(0, 0, 12));
    Hit(enderman, 1);
    for (int i = 0; i < 100; i++) {
        Hit(enderman, 5, DamageType::PlayerProjectile);
        ASSERT_EQ(enderman.VoxelPosition().y, At().y);
        ASSERT_EQ(PreyOf(enderman), &Body());
    }
}

TEST_F(Monsters, RainHurtsAnEndermanUnlessItIsUnderARoof) {
    StandAt(At(0, 0, -8), 180);
    Fill(At(-1, 0, -1), At(1, 3, 1), ItemId::Stone);
    Fill(At(), At(0, 2, 0), ItemId::Air);
    Put(At(0, -1, 0), BlockData(ItemId::Soul_Sand_Block));
    Locator().WeatherController()->SetShownWeather(WeatherType::Rain);
    const CreatureBrains& sheltered = Spawn(EntityId::Enderman, At());
    const CreatureBrains& exposed = Spawn(EntityId::Enderman, At(6));
    EXPECT_TRUE(Within(25, [&] { return exposed.CurHealth() < exposed.MaxHealth(); }));
    EXPECT_EQ(sheltered.CurHealth(), sheltered.MaxHealth());
}

TEST_F(Monsters, OneThatIsKilledInMidSwingLandsNoBlow) {
    CreatureBrains& zombie = Spawn(EntityId::Zombie, At(0, 0, 4));
    ASSERT_TRUE(Within(200, [&] { return zombie.Attacking; }));
    Ticks(2);
    ASSERT_EQ(Stats().Health(), 20);
    Hit(zombie, 100);
    EXPECT_FALSE(Within(60, [] { return Stats().Health() < 20; }));
}

TEST_F(Monsters, ABodyVanishesSoonWhateverItDidBefore) {
    CreatureBrains& cow = Spawn(EntityId::Cow, At(0, 0, 5));
    Engine::Animator& moves = *cow.Animator();
    moves.Play("Walk");
    ASSERT_TRUE(Within(600, [&] { return moves.InTransition() && moves.State().name == Engine::AnimationId("Idle"); }));
    Hit(cow, 100);
    EXPECT_TRUE(Within(40, [] { return !Find(EntityId::Cow); }));
}

TEST_F(Monsters, AYoungZombieLeavesLoot) {
    for (int i = 0; i < 20 && Lying(ItemId::Rotten_Flesh) == 0; i++) {
        Hit(Spawn(EntityId::ZombieBaby, At(20), {.AgeLove = -24000}), 100);
        Ticks(2);
    }
    EXPECT_GT(Lying(ItemId::Rotten_Flesh), 0);
}

TEST_F(Monsters, ThoseInABoatStayAboard) {
    for (const EntityId kind : {EntityId::Zombie, EntityId::Skeleton, EntityId::Creeper, EntityId::Farmer}) {
        SCOPED_TRACE(ToString(kind));
        Entity* boat = Spawner().ObligateSpawn(World().GetChunk(At(24)), {.Id = EntityId::Boat, .Pos = At(24)});
        const CreatureBrains& passenger = Spawn(kind, At(25));
        if (!passenger.Vehicle()) dynamic_cast<IVehicle&>(*boat).AddCreature(passenger.Body());
        EXPECT_FALSE(Within(60, [&] { return !passenger.Vehicle(); }));
        ClearStage();
    }
}

TEST_F(Monsters, AWitchSlowsFromAfarAndDrinksAgainstFire) {
    auto has = [](const LivingCreature& creature, PotionType type) {
        return std::ranges::count(creature.Effects()->Potions(), type, &Potion::PotionType) > 0;
    };
    auto& witch = Spawn<Witch>(EntityId::Witch, At(0, 0, 9));
    witch.Attack(Body());
    EXPECT_TRUE(Within(20, [&] { return has(Body(), PotionType::Slowness); }));
    witch.Body().SetFire(200);
    EXPECT_TRUE(Within(150, [&] { return has(witch.Body(), PotionType::FireResistance); }));
}

TEST_F(Monsters, AWitchPoisonsThePlayerAndHealsItself) {
    auto* witch = &Spawn<Witch>(EntityId::Witch, At(0, 0, 6));
    auto isPoisoned = [] {
        return std::ranges::count(Body().Effects()->Potions(), PotionType::Poison, &Potion::PotionType);
    };
    EXPECT_TRUE(Within(200, isPoisoned));
    Hit(*witch, 20, DamageType::Potion);
    EXPECT_FLOAT_EQ(witch->CurHealth(), witch->MaxHealth() - 3);
    ASSERT_TRUE(Within(200, [&] { return witch->IsDrinking(); }));
    EXPECT_TRUE(Within(5, [&] { return witch->CurHealth() == witch->MaxHealth(); }));
    ClearStage();
    EXPECT_FALSE(Spawn<Witch>(EntityId::Witch, At(0, 0, 6)).IsDrinking()) << "the same one, from its pool";
}

TEST_F(Monsters, AGhastsFireballHurtsCanBeTurnedAndEndsWithIt) {
    auto fireball = []() -> Entity* {
        for (Entity* entity : Spawner().Entities())
            if (entity->Id() == EntityId::Fireball) return entity;
        return nullptr;
    };
    CreatureBrains& ghast = Spawn(EntityId::Ghast, At(0, 6, 16));
    ASSERT_TRUE(Within(300, fireball));
    EXPECT_TRUE(Within(100, [] { return Stats().Health() <= 14; }));
    Stats().SetHealth(20);

    ASSERT_TRUE(Within(300, fireball));
    const float height = fireball()->Position().y;
    fireball()->ProduceImpact(1, Engine::Vector3::Up, nullptr, DamageType::Player, &Body());
    Ticks(10);
    EXPECT_NEAR(fireball()->Position().y, height + 5, 0.6);
    Hit(ghast, 100);
    EXPECT_TRUE(Within(3, [&] { return !fireball(); }));
    EXPECT_TRUE(Within(70, [] { return !Find(EntityId::Ghast); }));
}

TEST_F(Monsters, AWeakenedZombieVillagerIsCuredByAGoldenApple) {
    auto* patient =
        &Spawn<ZombieTrader>(EntityId::ZombieTrader, At(0, 0, 2), {.AdditionalData = {0, int(EntityId::Cleric)}});
    const auto apples = Give(ItemId::Golden_Apple, 2);
    EXPECT_EQ(patient->Body().GetUsableAction(apples.get(), Player()), UIElement::None);
    patient->Body().Effects()->AddPotion(PotionSet::GetPotion(PotionType::Weakness, 0, false));
    for (int i = 0; i < 10 && !Screen::Shows("ActionButton"); i++) LookAt(patient->Position() + Engine::Vector3::Up);
    ASSERT_TRUE(Screen::Tap("ActionButton"));
    EXPECT_EQ(Owned(ItemId::Golden_Apple), 1);
    StandAt(At(0, 0, -28));

    PlayAgain();
    ASSERT_TRUE(Within(40, [] { return Find(EntityId::ZombieTrader); }));
    patient = &dynamic_cast<ZombieTrader&>(*Find(EntityId::ZombieTrader));
    EXPECT_THAT(patient->TimeToCure(), testing::AllOf(testing::Gt(100), testing::Lt(240)));
    patient->SetTimeToCure(1);
    EXPECT_TRUE(Within(150, [] { return Find(EntityId::Cleric); }));
    EXPECT_FALSE(Find(EntityId::ZombieTrader));
}

TEST_F(Monsters, ACureIsSavedWithItsPriceAndLeadsToNoLostTrade) {
    auto& patient =
        Spawn<ZombieTrader>(EntityId::ZombieTrader, At(0, 0, 2), {.AdditionalData = {0, int(EntityId::Cartographer)}});
    patient.Body().Effects()->AddPotion(PotionSet::GetPotion(PotionType::Weakness, 0, false));
    patient.Chunk()->SetIsChanged(false);
    patient.Body().DoUsableAction(Give(ItemId::Golden_Apple).get(), Player());
    EXPECT_TRUE(patient.TimeToCure() > 0 && patient.Chunk()->IsChanged());

    SpawnManagerExtentions::AllowAllKinds = false;
    StandAt(At(0, 0, -28));
    patient.SetTimeToCure(0.01f);
    ASSERT_TRUE(Within(150, [] { return !Find(EntityId::ZombieTrader); }));
    Ticks(5);
    int cured = 0;
    for (const Entity* entity : Spawner().Entities())
        cured += SpawnManagerExtentions::IsTrader(entity->Id()) && entity->Id() != EntityId::Cartographer;
    EXPECT_EQ(cured, 1);
}

}  // namespace Vantor::Cubora
