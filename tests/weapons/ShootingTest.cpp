/*
 * Tests what is shot, thrown or dispensed: arrows, tridents, rockets, pearls, potions and lit TNT.
 * Most tests give the player an item, place a target, aim and hold the button for some ticks, and
 * then compare health, blocks and the counts of owned and lying items. Those two counts together
 * show that nothing is lost or doubled, also when the world is saved and loaded in between. A
 * stone wall twelve cells ahead stops the shots that hit nothing else.
 */
#include "engine/graphics/Camera.h"
#include "engine/graphics/Scenery.h"
#include "engine/platform/Preferences.h"
#include "entities/ai/CreatureBrains.h"
#include "entities/catalogue/CrossbowHelper.h"
#include "entities/catalogue/PrimedTNT.h"
#include "entities/catalogue/Rocket.h"
#include "entities/effects/IEffectManager.h"
#include "entities/vehicles/VehicleBase.h"
#include "environment/WeatherController.h"
#include "items/ItemGO.h"
#include "items/ItemGOUpdater.h"
#include "items/ItemSet.h"
#include "items/projectiles/Arrow.h"
#include "items/projectiles/ProjectileHelper.h"
#include "player/ItemHandling.h"
#include "player/avatar/CameraController.h"
#include "player/avatar/hands/HandsController.h"
#include "tileentities/Dispenser.h"
#include "weapons/WeaponsTest.h"

namespace Vantor::Cubora {

class Shooting : public WeaponsTest {
protected:
    using WeaponsTest::WeaponsTest;

    // How long the button is held: to draw a bow or throw a trident with full force, to load a
    // crossbow, and to fire a loaded one.
    static constexpr int FullDraw = 30, Loading = 40, Trigger = 8;  // ticks

    void SetUp() override {
        WeaponsTest::SetUp();
        // The wall is seven cells wide and five high.
        Fill(At(-3, 0, 12), At(3, 4, 12), BlockData(ItemId::Stone));
        StandAt(At());
    }
    // Aims, holds the button for the given ticks, lets go and waits 20 ticks for the flight. Tests
    // that need the projectile still in the air call Hold themselves.
    static void Shoot(Vector3i cell, int ticks = FullDraw) {
        LookAt(Utils::ToV3(cell));
        Hold(ticks);
        Ticks(20);
    }
};

TEST_F(Shooting, AnArrowSticksInTheWallThroughASaveAndFallsWithIt) {
    const auto bow = Give(ItemId::Bow);
    Shoot(At(0, 1, 12));
    EXPECT_EQ(Lying(ItemId::Arrow), 0) << "without arrows";

    Give(ItemId::Arrow, 3);
    // The arrows were given after the bow, so the bow has to be put back in the hand.
    Player().Hotbar().SetItem(*bow);
    Shoot(At(0, 1, 12), 5);
    EXPECT_EQ(Owned(ItemId::Arrow), 3) << "a short draw is taken back";
    Shoot(At(0, 2, 12));
    EXPECT_EQ(Owned(ItemId::Arrow), 2);
    EXPECT_LT(bow->ItemProperties.Durability(), bow->ItemProperties.MaxDurability());
    EXPECT_FALSE(Body().IsShooting());

    PlayAgain();
    // An assert, because the next line reads the first drop.
    ASSERT_EQ(Lying(ItemId::Arrow), 1);
    const auto arrow = Locator().DropManager()->Items().at(0);
    EXPECT_EQ(arrow->DropType(), DropType::ProjectileStuckInBlock);
    // The arrow rests at the near face of the wall, whose cells are at z 12.
    EXPECT_NEAR(arrow->ItemPosition().z, float(At().z) + 11.4f, 0.15f);
    EXPECT_GT(arrow->ItemPosition().y, float(At().y) + 1);

    // With the wall gone, the arrow must lose its hold and drop to the ground.
    Fill(At(-3, 0, 12), At(3, 4, 12), BlockDatas::AirBlock);
    Ticks(20);
    EXPECT_NEAR(arrow->ItemPosition().y, float(At().y), 0.1f);
    StandAt(At(0, 0, 8));
    // Walking forward from z 8 takes him over the arrow, which joins the two left and makes three
    // again.
    HoldKeys({'w'}, 25);
    EXPECT_EQ(Owned(ItemId::Arrow), 3);
}

TEST_F(Shooting, ArrowsHitAtEveryDistanceAndHurtByTheDraw) {
    Give(ItemId::Arrow, 16);
    Give(ItemId::Bow);
    for (int distance = 3; distance <= 10; distance++) {
        LivingCreature& cow = Target(EntityId::Cow, At(0, 0, distance));
        Shoot(At(0, 0, distance));
        // A cow that died may have been disposed of already, so that is asked before its health is
        // read.
        EXPECT_TRUE(cow.IsDead() || cow.IsDisposed() || cow.CurHealth() <= cow.MaxHealth() - 9) << distance;
        if (!cow.IsDisposed()) Locator().SpawnManager()->DisposeEntity(cow.Chunk(), &cow);
    }
    LivingCreature& cow = Target(EntityId::Cow, At(0, 0, 3));
    // A draw of 14 ticks out of 30 does about 4 damage, where a full one does at least 9.
    Shoot(At(0, 0, 3), 14);
    EXPECT_NEAR(cow.MaxHealth() - cow.CurHealth(), 4, 1);
    EXPECT_EQ(Lying(ItemId::Arrow), 0);
}

TEST_F(Shooting, InfinityKeepsTheArrowAndFlameLightsTNT) {
    Give(ItemId::Arrow);
    GiveEnchanted(ItemId::Bow, EnchantmentType::Infinity);
    Shoot(At(0, 1, 12));
    EXPECT_EQ(Owned(ItemId::Arrow), 1);
    // The arrow cost nothing, so picking it up would create one.
    EXPECT_FALSE(Locator().DropManager()->Items().at(0)->CanBeAddedToInventory());

    Fill(At(0, 1, 11), At(0, 1, 11), BlockDatas::TNTBlock);
    Shoot(At(0, 1, 11));
    // An ordinary arrow leaves the TNT as a block; the flaming one must turn it into a primed
    // entity.
    EXPECT_EQ(IdAt(At(0, 1, 11)), ItemId::TNT);
    GiveEnchanted(ItemId::Bow, EnchantmentType::Flame);
    Shoot(At(0, 1, 11));
    EXPECT_EQ(All<PrimedTNT>().size(), 1u);
}

TEST_F(Shooting, AnArrowShotAtTheSkyComesBackOrEnds) {
    Give(ItemId::Arrow);
    Give(ItemId::Bow);
    // The aim is nearly straight up, so the arrow may come down on the player or beside him.
    // Either way there must be exactly one.
    Shoot(At(0, 100, 1));
    Ticks(400);
    EXPECT_EQ(Lying(ItemId::Arrow) + Owned(ItemId::Arrow), 1);
}

TEST_F(Shooting, TheWorldCanBeLeftWhileThingsFly) {
    // A pitch of 270 degrees points straight up, and after two ticks all four are still flying.
    // There is no expectation here: the test passes if the world can be left and entered again.
    for (ItemId id : {ItemId::Arrow, ItemId::Trident, ItemId::Ender_Pearl, ItemId::Bobber})
        ProjectileHelper::ShootProjectile(
            Locator(),
            {.item = ItemSet::GetItem(id, 0), .shootPos = Utils::ToV3(At(0, 5, 0)), .speed = 30, .angle = {270, 0, 0}});
    Ticks(2);
    PlayAgain();
}

TEST_F(Shooting, ACrossbowKeepsItsLoadThroughASaveAndFiresOnce) {
    Give(ItemId::Arrow, 2);
    GiveEnchanted(ItemId::Crossbow, EnchantmentType::Multishot);
    // 30 ticks of the 40 are too few to load. The DecorId of the crossbow tells its state: 0 is
    // empty, 1 is loaded.
    Shoot(At(0, 1, 12), Loading - 10);
    EXPECT_EQ(Player().ItemInHand()->DecorId, 0);
    Shoot(At(0, 1, 12), Loading);
    // Multishot fires three arrows but loads just one of the two.
    EXPECT_EQ(Owned(ItemId::Arrow), 1);
    EXPECT_TRUE(Player().EnableCrosshair());

    PlayAgain();
    ASSERT_EQ(Player().ItemInHand()->DecorId, 1);
    // One cell beside the line of fire, so it can be hit by a side arrow and not by the middle
    // one.
    LivingCreature& aside = Target(EntityId::Cow, At(1, 0, 8));
    // The press is longer than loading takes and must still leave the crossbow empty.
    Shoot(At(0, 1, 12), Loading + 10);
    EXPECT_EQ(Player().ItemInHand()->DecorId, 0) << "the press that fires doesn't load";
    EXPECT_EQ(Owned(ItemId::Crossbow), 1);
    EXPECT_EQ(Lying(ItemId::Arrow), 1) << "of three";
    EXPECT_LT(aside.CurHealth(), aside.MaxHealth());
}

TEST_F(Shooting, PiercingPassesThroughSoManyCreatures) {
    std::vector<LivingCreature*> row;
    for (int z : {3, 5, 7, 9}) row.push_back(&Target(EntityId::Zombie, At(0, 0, z)));
    int passed = 0;
    Entity* stopper = nullptr;
    const auto arrow =
        std::make_shared<Arrow>(Locator(), Utils::ToV3(At(0, 1, 1)), *ItemSet::GetItem(ItemId::Arrow, 0));
    // This is raised for the creatures that the arrow goes through, and row.at(passed++) checks
    // their order too. The one that stops it is reported by OnFlyFinish instead.
    arrow->OnEntityHit.Add([&](Entity& entity) { EXPECT_EQ(&entity, row.at(passed++)); });
    arrow->OnFlyFinish.Add([&](bool, Entity* entity, Vector3i) { stopper = entity; });
    arrow->Shoot(67.5f, {}, Vector3::Forward, ShotOptions{.piercing = 2}.From(Body()));
    Ticks(6);
    // With a piercing of 2 the arrow passes zombies 0 and 1 and ends in the third, row[2]; the
    // fourth is never reached.
    EXPECT_EQ(passed, 2);
    EXPECT_EQ(stopper, row[2]);

    EXPECT_FALSE(std::make_shared<Arrow>(Locator(), Vector3(), *arrow)->ShootEntity(5, {}, {0, 0, 30}, {}));
}

TEST_F(Shooting, ARocketFromACrossbowStopsAtTheWallAndHurtsWhoStandsThere) {
    // One cow stands right before the wall where the rocket ends, the other three cells aside and
    // nearer to the player, out of its reach.
    LivingCreature &near = Target(EntityId::Cow, At(0, 0, 11)), &far = Target(EntityId::Cow, At(3, 0, 8));
    Give(ItemId::Rocket, 1, 15);
    Give(ItemId::Crossbow);
    Shoot(At(0, 1, 12), Loading);
    // The loaded rocket must keep its variant, 15, inside the crossbow.
    ASSERT_EQ(CrossbowHelper::GetProjectile(*Player().ItemInHand())->DecorId, 15);
    // Shoot would wait 20 ticks, too long to be sure of seeing the rocket in flight.
    Hold(Trigger);
    Ticks(2);
    EXPECT_EQ(All<Rocket>().size(), 1u);
    Ticks(35);
    EXPECT_TRUE(All<Rocket>().empty());
    EXPECT_EQ(near.MaxHealth() - near.CurHealth(), 3);
    EXPECT_EQ(far.CurHealth(), far.MaxHealth());
}

TEST_F(Shooting, ATridentIsNeitherLostNorDoubled) {
    Give(ItemId::Trident);
    Shoot(At(0, 1, 12));
    EXPECT_EQ(Owned(ItemId::Trident), 0);
    ASSERT_EQ(Lying(ItemId::Trident), 1);
    // This refers to the properties of the drop itself, so it is read before the drops are
    // cleared.
    const ItemProperties& thrown = Locator().DropManager()->Items()[0]->ItemProperties;
    EXPECT_LT(thrown.Durability(), thrown.MaxDurability());
    // A trident left lying would spoil the counts of the next parts.
    ClearDrops();

    GiveEnchanted(ItemId::Trident, EnchantmentType::Loyalty);
    Shoot(At(0, 1, 12));
    // Together with the wait in Shoot this leaves 40 ticks for the way there and back.
    Ticks(20);
    EXPECT_EQ(Owned(ItemId::Trident), 1) << "it comes back";
    Player().ClearInventory();

    GiveEnchanted(ItemId::Trident, EnchantmentType::Riptide);
    Shoot(At(0, 1, 12));
    EXPECT_EQ(Body().VoxelPosition(), At()) << "not on dry land";
    // One cell of water is enough for Riptide. Standing in it, he is carried more than six cells
    // forward while the trident stays with him.
    Pond(0, 0, 0, 0);
    StandAt(At(0, -1, 0));
    Shoot(At(0, 5, 12));
    Ticks(20);
    EXPECT_GT(Body().VoxelPosition().z, At().z + 6);
    EXPECT_EQ(Owned(ItemId::Trident), 1);
    EXPECT_EQ(Lying(ItemId::Trident), 0);
}

TEST_F(Shooting, ATridentInTheAirIsThereAgainInTheNextGame) {
    Give(ItemId::Trident);
    // Three up for one forward is steep enough that the trident is still in the air when the hold
    // ends. The counts must both be 0 then, or the test would prove nothing.
    LookAt(Player().Head()->Position() + Vector3(0, 3, 1));
    Hold(FullDraw);
    ASSERT_EQ(Owned(ItemId::Trident) + Lying(ItemId::Trident), 0);
    PlayAgain();
    EXPECT_EQ(Owned(ItemId::Trident) + Lying(ItemId::Trident), 1);
}

TEST_F(Shooting, ATridentThatWasSavedInTheAirIsThereAfterAKill) {
    Give(ItemId::Trident);
    LookAt(Player().Head()->Position() + Vector3(0, 3, 1));
    Hold(FullDraw);
    // The save is made while the trident flies. Nothing may be owned or lying a tick later, so
    // what is there afterwards comes from the saved flight.
    World().SaveNow(nullptr);
    Ticks(1);
    ASSERT_EQ(Owned(ItemId::Trident) + Lying(ItemId::Trident), 0);
    PlayAgainAfterAKill();
    EXPECT_EQ(Owned(ItemId::Trident), 1);
}

TEST_F(Shooting, WhatFliesFromTheEyesIsSeenOnceItIsAwayOrAtRest) {
    const Engine::Camera& camera = *Player().Camera()->MainCamera();
    const Engine::Transform& eyes = camera.GetTransform();
    // The newest item, so each check has to follow directly on the throw or shot it is about.
    const auto last = [] { return ItemGOUpdater::ActiveItems.back(); };
    // Counts what the camera collects with the item's mesh and without it; a smaller second count
    // means that the item was drawn. The mesh is enabled again at the end.
    const auto isSeen = [&] {
        const size_t all = Engine::Scenery::Get().Collect(camera);
        last()->Mesh().SetEnabled(false);
        const size_t others = Engine::Scenery::Get().Collect(camera);
        last()->Mesh().SetEnabled(true);
        return others < all;
    };
    const auto distance = [&] { return Distance(eyes.Position(), last()->MeshTr().Position()); };
    LookAt(Utils::ToV3(At(0, 1, 12)));
    Ticks(2);

    Helper::ThrowItem(Player(), *ItemSet::GetItemClone(ItemId::Dirt, 0, 1), Locator(), 1, false);
    // After three frames the item is less than 1 away and hidden; ten frames later it is farther
    // off and drawn.
    Frames(3);
    EXPECT_LT(distance(), 1);
    EXPECT_FALSE(isSeen());
    Frames(10);
    EXPECT_GT(distance(), 1);
    EXPECT_TRUE(isSeen());

    // A slow arrow that starts 0.6 from the eyes must be hidden from the start.
    ProjectileHelper::ShootProjectile(Locator(), {.item = ItemSet::GetItem(ItemId::Arrow, 0),
                                                  .shootPos = eyes.Position() + eyes.Forward() * 0.6f,
                                                  .speed = 1,
                                                  .shootDirection = eyes.Forward()});
    EXPECT_FALSE(isSeen());
    Give(ItemId::Arrow, 3);
    Give(ItemId::Bow);
    // The wall is one cell ahead, so the arrow stops within the distance at which a flying one is
    // hidden. Being at rest, it must be drawn all the same.
    Fill(At(-1, 0, 1), At(1, 3, 1), BlockData(ItemId::Stone));
    Shoot(At(0, 1, 1));
    EXPECT_LT(distance(), 1);
    EXPECT_TRUE(isSeen()) << "in the wall";
}

TEST_F(Shooting, ARaisedShieldSendsAnArrowBack) {
    Give(ItemId::Shield);
    // Shoots an arrow from three cells ahead back at the player, with the angle and both
    // directions pointing the same way.
    auto shootAtPlayer = [] {
        const auto arrow = ItemSet::GetItemClone(ItemId::Arrow, 0, 1);
        ProjectileHelper::ShootProjectile(Locator(), {.item = arrow,
                                                      .weapon = arrow,
                                                      .damageType = DamageType::Skeleton,
                                                      .shootPos = Utils::ToV3(At(0, 1, 3)),
                                                      .speed = 30,
                                                      .angle = {0, 180, 0},
                                                      .damage = 5,
                                                      .shootDirection = Vector3::Back,
                                                      .damageDirection = Vector3::Back});
        Ticks(30);
    };
    // Sneaking is what raises the shield.
    Player().EnableSneaking(true);
    shootAtPlayer();
    EXPECT_EQ(Stats().Health(), 20);
    ASSERT_EQ(Lying(ItemId::Arrow), 1);
    // The arrow lies farther away than where it started, so it was sent back and didn't just drop.
    EXPECT_GT(Locator().DropManager()->Items()[0]->ItemPosition().z, float(At().z + 3));
    Player().EnableSneaking(false);
    shootAtPlayer();
    EXPECT_LT(Stats().Health(), 20);
}

TEST_F(Shooting, ThrownThingsDoWhatTheyAreFor) {
    constexpr int OneThrow = 8;
    Give(ItemId::Snowball, 16);
    Shoot(At(0, 1, 12), 27);
    // About five of the 16 go in 27 ticks, roughly one every five ticks of a single long press.
    EXPECT_NEAR(Owned(ItemId::Snowball), 11, 1) << "four a second";
    EXPECT_EQ(Lying(ItemId::Snowball), 0);

    // Not every egg gives a chick, so 64 are thrown to make at least one very likely. Each stack
    // is used up before the next is given.
    for (int stack = 0; stack < 4; stack++) {
        Give(ItemId::Egg, 16);
        HoldUntil([] { return Owned(ItemId::Egg) == 0; });
    }
    Ticks(10);
    ASSERT_FALSE(All<LivingCreature>().empty());
    for (LivingCreature* chick : All<LivingCreature>()) {
        EXPECT_TRUE(chick->Id() == EntityId::Chicken && !chick->IsAdult());
        Locator().SpawnManager()->DisposeEntity(chick->Chunk(), chick);
    }

    Give(ItemId::Ender_Pearl);
    Ticks(20);
    Shoot(At(0, 3, 12), OneThrow);
    // The pearl breaks on the wall at z 12 and sets its thrower down before it.
    EXPECT_NEAR(Body().Position().z, float(At().z + 11), 1.1f);
    // The jump costs him at least 4 of his 20 health.
    EXPECT_LE(Stats().Health(), 16);
}

TEST_F(Shooting, ASplashReachesTheCellsAround) {
    // Drops a potion from three cells above the given cell; a pitch of 90 degrees points straight
    // down.
    auto splash = [](PotionType type, Vector3i cell) {
        const auto potion = ItemSet::GetItemClone(ItemId::Splash_Potion, 0, 1);
        potion->ItemProperties.Potion = {type, 1};
        ProjectileHelper::ShootProjectile(
            Locator(),
            {.item = potion, .shootPos = Utils::ToV3(cell + Vector3i(0, 3, 0)), .speed = 5, .angle = {90, 0, 0}});
        Ticks(20);
    };
    // The potion lands at x 0: the pig one cell aside is reached, the one two cells aside is not.
    LivingCreature &near = Target(EntityId::Pig, At(1, 0, 6)), &far = Target(EntityId::Pig, At(-2, 0, 6));
    splash(PotionType::FireResistance, At(0, 0, 6));
    EXPECT_TRUE(near.Effects()->IsFireResistance());
    EXPECT_FALSE(far.Effects()->IsFireResistance());

    Put(At(5, -1, 3), BlockData(ItemId::Netherrack));
    Put(At(5, 0, 3), BlockData(ItemId::Fire));
    // The water lands one cell beside the fire and must still put it out.
    splash(PotionType::WaterBottle, At(4, 0, 3));
    EXPECT_EQ(IdAt(At(5, 0, 3)), ItemId::Air);

    splash(PotionType::Experience, At(-6, 0, 0));
    EXPECT_EQ(Lying(ItemId::XpOrb), 1);

    Give(ItemId::Splash_Potion)->ItemProperties.Potion = {PotionType::FireResistance, 1};
    // Aimed at the ground before his own feet, so the thrower gets the effect as well.
    Shoot(At(0, -1, 1), 8);
    EXPECT_TRUE(Body().Effects()->IsFireResistance());
}

TEST_F(Shooting, APotionWorksOnceOnWhomItHits) {
    // The first golem is hit directly and the second just by the splash.
    LivingCreature* golems[] = {&Target(EntityId::IronGolem, At(0, 0, 4)), &Target(EntityId::IronGolem, At(1, 0, 4))};
    // Lowered health leaves room for healing. If the direct hit added a second dose, the two would
    // end up different.
    for (LivingCreature* golem : golems) golem->SetCurHealth(20);
    Give(ItemId::Splash_Potion, 1, uint8_t(PotionType::Healing));
    Shoot(At(0, 0, 4), 8);
    EXPECT_GT(golems[0]->CurHealth(), 20);
    EXPECT_EQ(golems[0]->CurHealth(), golems[1]->CurHealth());
}

TEST_F(Shooting, APotionThrownAtACreatureCostsOne) {
    Target(EntityId::Cow, At(0, 0, 3));
    // They are given one by one, and a single throw must leave two of the three.
    for (int i = 0; i < 3; i++) Give(ItemId::Splash_Potion, 1, uint8_t(PotionType::Slowness));
    Shoot(At(0, 0, 3), 8);
    EXPECT_EQ(Owned(ItemId::Splash_Potion), 2);
}

TEST_F(Shooting, LitTNTKeepsItsFuseThroughASaveAndBlowsAHole) {
    Put(At(8, 0, 0), BlockDatas::TNTBlock);
    StandAt(At(5, 0, 0));
    Give(ItemId::Flint_and_Steel);
    LookAt(At(8, 0, 0), Vector3i::Left);
    Tap();
    // He steps 16 cells away from the TNT before it goes off.
    StandAt(At(-8, 0, 0));
    ASSERT_EQ(All<PrimedTNT>().size(), 1u);
    PlayAgain();
    EXPECT_LT(The<PrimedTNT>().AdditionalData.at(0), 76);
    Ticks(100);
    EXPECT_TRUE(All<PrimedTNT>().empty());
    // The block below the place of the TNT is gone, so the blast did reach the ground.
    EXPECT_EQ(IdAt(At(8, -1, 0)), ItemId::Air);
}

TEST_F(Shooting, EnchantmentsAndTipsAddToAShot) {
    Give(ItemId::Arrow, 4);
    GiveEnchanted(ItemId::Bow, EnchantmentType::Power, 5);
    LivingCreature& golem = Target(EntityId::IronGolem, At(0, 0, 9));
    Shoot(At(0, 1, 9));
    EXPECT_GT(golem.MaxHealth() - golem.CurHealth(), 12);
    // The golem stood in the line of the next shot.
    Locator().SpawnManager()->DisposeEntity(golem.Chunk(), &golem);

    GiveEnchanted(ItemId::Crossbow, EnchantmentType::QuickCharge, 3);
    // 32 ticks load the crossbow with Quick Charge, though without it the full 40 are used.
    Shoot(At(0, 1, 12), Loading - 8);
    EXPECT_EQ(Player().ItemInHand()->DecorId, 1);

    // Infinity doesn't spare a tipped arrow, wherever it lies in the backpack.
    Player().ClearInventory();
    // The stick takes a place first, so the arrows don't lie in the first one.
    Give(ItemId::Stick);
    Give(ItemId::Arrow, 2, uint8_t(PotionType::FireResistance));
    GiveEnchanted(ItemId::Bow, EnchantmentType::Infinity);
    LivingCreature& cow = Target(EntityId::Cow, At(0, 0, 3));
    // A weak draw lets the cow live, so that its effects can be read.
    Shoot(At(0, 0, 3), 14);
    EXPECT_TRUE(cow.Effects()->IsFireResistance());
    EXPECT_EQ(Owned(ItemId::Arrow), 1);
}

TEST_F(Shooting, ShotsFromBehindThePlayerHitToo) {
    Give(ItemId::Arrow);
    Give(ItemId::Bow);
    LivingCreature& golem = Target(EntityId::IronGolem, At(0, 0, 8));
    LookAt(Utils::ToV3(At(0, 1, 8)));
    Player().Camera()->SetCamType(CamType::TPC);
    // Gives the camera time to move behind the player before the shot.
    Ticks(10);
    Hold(FullDraw);
    Ticks(10);
    EXPECT_LT(golem.CurHealth(), golem.MaxHealth());
    // The arrow must not hit the player, who now stands between the camera and the target.
    EXPECT_EQ(Stats().Health(), 20);
}

TEST_F(Shooting, ALoyalTridentReturnsFromACreatureAndAPlainOneLiesThere) {
    LivingCreature& golem = Target(EntityId::IronGolem, At(0, 0, 9));
    GiveEnchanted(ItemId::Trident, EnchantmentType::Loyalty);
    Shoot(At(0, 1, 9));
    Ticks(20);
    EXPECT_LT(golem.CurHealth(), golem.MaxHealth());
    // The pair is owned and lying: the loyal trident is back in the inventory, and the plain one
    // below stays on the ground.
    EXPECT_EQ(std::pair(Owned(ItemId::Trident), Lying(ItemId::Trident)), std::pair(1, 0));
    Player().ClearInventory();
    Give(ItemId::Trident);
    Shoot(At(0, 1, 9));
    EXPECT_EQ(std::pair(Owned(ItemId::Trident), Lying(ItemId::Trident)), std::pair(0, 1));
}

TEST_F(Shooting, AShieldHoldsOffASkeletonUntilItBreaks) {
    Fill(At(-2, 4, -2), At(2, 4, 9), BlockData(ItemId::Stone));
    const auto shield = Give(ItemId::Shield);
    Player().EnableSneaking(true);
    LookAt(Utils::ToV3(At(0, 1, 6)));
    LivingCreature& skeleton = Target(EntityId::Skeleton, At(0, 0, 6));
    // The cast to a reference throws if the controller is of another type, which fails the test at
    // once.
    auto& brains = dynamic_cast<CreatureBrains&>(*skeleton.Controller());
    brains.Attack(Body());
    Ticks(30);
    EXPECT_EQ(Stats().Health(), 20);
    EXPECT_LT(skeleton.CurHealth(), skeleton.MaxHealth()) << "the arrow flies back";
    // Its own arrow hurt it, and it must not take itself for an enemy because of that.
    EXPECT_FALSE(skeleton.IsEnemy(&skeleton));

    // The hit of 6 is more than the 3 left on the shield. The shield breaks but still takes the
    // whole blow.
    shield->ItemProperties.SetDurability(3);
    Body().ProduceImpact(6, Vector3::Back, nullptr, DamageType::Mob, nullptr);
    EXPECT_EQ(Stats().Health(), 20);
    EXPECT_EQ(Owned(ItemId::Shield), 0);
    Ticks(20);
    EXPECT_EQ(Lying(ItemId::Arrow), 0) << "it doesn't shoot at its own feet";
    brains.Attack(Body());
    Ticks(6);
    EXPECT_LT(Stats().Health(), 20);
}

TEST_F(Shooting, ADispenserShootsLaunchesAndSetsOut) {
    // The player stands aside, out of the dispenser's line.
    StandAt(At(-6, 0, 0));
    Build(ItemId::Dispenser, At(0, 0, 2));
    const auto dispenser = Tiles().GetDispenser(At(0, 0, 2));
    // Puts in a single item, ejects it and checks that the dispenser is empty, so each call starts
    // without leftovers.
    auto eject = [&](ItemId id, uint8_t decor = 0) {
        dispenser->AddItem(ItemSet::GetItemClone(id, decor, 1));
        dispenser->Eject();
        Ticks(10);
        EXPECT_TRUE(dispenser->IsEmpty()) << int(id);
    };
    for (ItemId id : {ItemId::Arrow, ItemId::Trident}) {
        eject(id);
        EXPECT_EQ(Lying(id), 1) << int(id);
    }
    LivingCreature& cow = Target(EntityId::Cow, At(0, 0, 6));
    eject(ItemId::Arrow);
    EXPECT_NEAR(cow.MaxHealth() - cow.CurHealth(), 2.5f, 0.5f);
    Locator().SpawnManager()->DisposeEntity(cow.Chunk(), &cow);

    // The rail gives the minecart a place to be set on.
    Rails({At(0, 0, 3)});
    eject(ItemId::Minecart);
    EXPECT_EQ(All<VehicleBase>().size(), 1u);

    eject(ItemId::Rocket, 40);
    // The rocket is still flying when the world is left; its type has to survive the save and it
    // has to end as usual.
    PlayAgain();
    ASSERT_EQ(All<Rocket>().size(), 1u);
    EXPECT_EQ(The<Rocket>().Type(), RocketType::HeavyWeight);
    Ticks(100);
    EXPECT_TRUE(All<Rocket>().empty());
}

TEST_F(Shooting, AnArrowCatchesFireInLavaAndTakesAPaintingDown) {
    Give(ItemId::Painting);
    StandAt(At(0, 0, 9));
    // The painting hangs on the near side of the wall, so it takes the cell at z 11, before the
    // stone.
    LookAt(At(0, 1, 12), Vector3i::Back);
    Tap();
    ASSERT_EQ(IdAt(At(0, 1, 11)), ItemId::Painting);
    StandAt(At(0, 0, 5));
    Give(ItemId::Arrow, 2);
    Give(ItemId::Bow);
    Shoot(At(0, 1, 12));
    EXPECT_EQ(IdAt(At(0, 1, 11)), ItemId::Air);
    // The painting drops as an item, and the arrow that hit it is gone.
    EXPECT_EQ(std::pair(Lying(ItemId::Painting), Lying(ItemId::Arrow)), std::pair(1, 0));

    Put(At(6, -2, 6), BlockDatas::TNTBlock);
    Put(At(6, -1, 6), BlockData(ItemId::Flowing_Lava));
    // Shot straight down from y 3, the arrow passes through the lava at y -1. The test holds its
    // own pointer, so it can ask the arrow afterwards.
    const auto arrow =
        std::make_shared<Arrow>(Locator(), Utils::ToV3(At(6, 3, 6)), *ItemSet::GetItem(ItemId::Arrow, 0));
    arrow->Shoot(60, {90, 0, 0}, Vector3::Down, {});
    Ticks(4);
    EXPECT_TRUE(arrow->IsFlaming());
}

TEST_F(Shooting, ImpalingHurtsOnlyWhatLivesInWater) {
    auto harmTo = [](EntityId kind) {
        // The pooled reference tests false once the creature is gone, so the code below can tell
        // whether it survived the hit.
        const Pooled<LivingCreature> target = &Target(kind, At(0, 1, 3));
        const float before = target->CurHealth();
        GiveEnchanted(ItemId::Trident, EnchantmentType::Impaler, 5);
        LookAt(Utils::ToV3(At(0, 1, 3)));
        Hold(9);
        Ticks(8);
        // For a target that is gone the rest counts as 0, so the harm is all the health it had.
        const float harm = before - (target ? target->CurHealth() : 0);
        if (target) Locator().SpawnManager()->DisposeEntity(target->Chunk(), target.Get());
        Ticks(2);
        return harm;
    };
    const float plain = harmTo(EntityId::Cow);
    EXPECT_GT(plain, 0);
    EXPECT_GT(harmTo(EntityId::AggressiveFish), plain);
}

TEST_F(Shooting, APearlLeavesItsDeadThrowerWhereHeFell) {
    Give(ItemId::Ender_Pearl);
    Ticks(20);
    // The high aim keeps the pearl in the air long enough for its thrower to die first.
    LookAt(Utils::ToV3(At(0, 30, 20)));
    Hold(8);
    Body().ProduceImpact(100, {}, nullptr, DamageType::Blast, nullptr);
    // By now the pearl has come down; the body must still be within 3 of where it stood.
    Ticks(100);
    EXPECT_LT(Distance(Body().Position(), Utils::ToV3(At())), 3);
}

TEST_F(Shooting, APearlTakesItsThrowerOutOfABoat) {
    Give(ItemId::Ender_Pearl);
    Spawn<VehicleBase>(EntityId::Boat, At()).AddCreature(Body());
    Ticks(25);
    Shoot(At(0, 3, 12), 8);
    EXPECT_FALSE(Body().Vehicle());
    EXPECT_NEAR(Body().Position().z, float(At().z + 11), 1.1f);
}

class CreativeShooting : public Shooting {
protected:
    // Lesser devices have no weather.
    CreativeShooting() : Shooting(GameType::Creative) {
        // gtest runs the constructor before SetUp, so the setting is in place when SetUp runs.
        Engine::Preferences::SetInt("PerformanceAfterTests", int(DevicePerformance::High));
    }
};

TEST_F(CreativeShooting, CostsNothingAndChannelingNeedsRain) {
    Give(ItemId::Bow);
    Shoot(At(0, 1, 12));
    ASSERT_EQ(Lying(ItemId::Arrow), 1);
    // An arrow that cost nothing can't be collected either.
    EXPECT_FALSE(Locator().DropManager()->Items()[0]->CanBeAddedToInventory());

    int bolts = 0;
    // Declared after the counter and so destroyed before it, which keeps the handler from
    // outliving what it counts in.
    Engine::Subscriber listener;
    Locator().WeatherController()->OnLightning.Add(&listener, [&](auto...) { bolts++; });
    GiveEnchanted(ItemId::Trident, EnchantmentType::Channeling);
    const int tridents = Owned(ItemId::Trident);
    Shoot(At(0, 1, 12));
    EXPECT_EQ(bolts, 0);
    Locator().WeatherController()->SetCreativeWeather(WeatherType::Rain);
    // Rain doesn't set in at once after it is chosen, so the throw waits until the trident's own
    // check finds it rainy.
    Until([] { return Trident::IsRainy(Locator()); });
    Shoot(At(0, 1, 12));
    EXPECT_GT(bolts, 0);
    // Two throws later the count is the same, as creative throws use nothing up.
    EXPECT_EQ(Owned(ItemId::Trident), tridents);
}

}  // namespace Vantor::Cubora
