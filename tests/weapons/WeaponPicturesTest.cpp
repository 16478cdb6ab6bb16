/*
 * Plays short scenes with weapons, rockets, carts and boats and takes numbered pictures of them
 * for someone to look at; nothing is asserted. The scenes run only if a picture folder is set and
 * are skipped otherwise. Each builds its backdrop, poses the player, lets some ticks pass and
 * takes the picture, and later steps build on what earlier ones left in the world.
 */
#include "entities/catalogue/Vehicles.h"
#include "items/projectiles/Bobber.h"
#include "player/avatar/CamType.h"
#include "support/Pictures.h"
#include "weapons/WeaponsTest.h"
#include "world/blocks/Block.h"

namespace Vantor::Cubora {

class WeaponPictures : public WeaponsTest {
protected:
    WeaponPictures() : WeaponsTest(GameType::Survival, Pictures::Options(800, 450)) {}
    // The skip comes before the base fixture is set up. GoogleTest calls TearDown even then, so
    // TearDown asks for the folder again and leaves alone what was never built.
    void SetUp() override {
        if (!Pictures::Folder()) GTEST_SKIP() << "only to be looked at";
        WeaponsTest::SetUp();
    }
    void TearDown() override {
        if (Pictures::Folder()) WeaponsTest::TearDown();
    }
    // Counts down once per call of the condition and takes the picture at zero, while the button
    // is still held. With 28 the first 28 calls go on holding; the next one takes the picture and
    // ends the hold.
    static void HoldAndTake(int ticks, const std::string& name) {
        HoldUntil([&] {
            if (ticks == 0) Pictures::Take(name);
            return ticks-- <= 0;
        });
    }
    static void Camera(CamType type) {
        Locator().GameSettings()->SetCamType(int(type));
        Ticks(10);
    }
};

TEST_F(WeaponPictures, OfWhatIsShot) {
    Fill(At(-3, 0, 6), At(3, 3, 6), BlockData(ItemId::Wooden_Planks));
    Pond(-5, -16, 5, -2);
    StandAt(At());
    Give(ItemId::Arrow, 16);
    Give(ItemId::Bow);
    for (int x : {-1, 1}) {
        LookAt(Utils::ToV3(At(x, 1, 6)));
        HoldAndTake(28, "01Bow");
    }
    Give(ItemId::Crossbow);
    HoldAndTake(42, "02Crossbow");
    Give(ItemId::Trident);
    LookAt(Utils::ToV3(At(0, 2, 6)));
    Pictures::Take("03Trident");
    HoldAndTake(28, "04TridentDrawn");
    Give(ItemId::Snowball, 16);
    HoldAndTake(8, "05Snowball");
    StandAt(At(3, 0, 3));
    Give(ItemId::Trident);
    LookAt(Utils::ToV3(At(0, 1, 6)));
    Camera(CamType::TPC);
    Pictures::Take("06Stuck");
    Camera(CamType::FPC);

    StandAt(At(0, 0, -1));
    Give(ItemId::Fishing_Rod);
    LookAt(Utils::ToV3(At(0, 3, -20)));
    PressActionButton();
    LookAt(Utils::ToV3(At(0, -2, -7)));
    Ticks(25);
    Pictures::Take("07Fishing");

    // The rocket is set off near the pond; the player then moves to x 14 and looks up, so that the
    // burst 30 ticks later is in view.
    Give(ItemId::Rocket, 2, 12);
    LookAt(At(-2, -1, 0));
    Tap();
    Ticks(3);
    Pictures::Take("08Rocket");
    StandAt(At(14, 0, 0));
    LookAt(Utils::ToV3(At(-2, 14, 0)));
    Ticks(30);
    Pictures::Take("09Burst");
}

TEST_F(WeaponPictures, OfWhatIsRidden) {
    Fill(At(5, 0, 4), At(7, 0, 4), BlockData(ItemId::Stone));
    Rails(Line(At(-5, 0, 4), Vector3i::Right, 10));
    Rails(Line(At(5, 1, 4), Vector3i::Right, 3));
    int x = -4;
    // The exchange hands out x and moves it on by two, which puts the carts at x -4, -2, 0 and 2.
    // The plain cart comes last, and the ride below relies on that when it takes the last one.
    for (EntityId id : {EntityId::CartChest, EntityId::CartHopper, EntityId::CartTNT, EntityId::Cart})
        Spawn<Cart>(id, At(std::exchange(x, x + 2), 0, 4), 90);
    Put(At(-3, 0, 2), BlockDatas::TNTBlock);
    Block::IgniteTNT(At(-3, 0, 2), Locator(), nullptr);
    StandAt(At(0, 0, 0));
    LookAt(Utils::ToV3(At(-1, 0, 4)));
    Ticks(10);
    Pictures::Take("10Carts");
    // The lit TNT is taken as the newest entity, so nothing may be spawned after it is lit. It is
    // removed before it can blow up the scene.
    Entity& lit = *All<Entity>().back();
    Locator().SpawnManager()->DisposeEntity(lit.Chunk(), &lit);

    All<Cart>().back()->AddCreature(Body());
    LookAt(Body().Position() + Vector3(4, -1, 2));
    Camera(CamType::TPC);
    HoldKeys({'w'}, 16);
    Pictures::Take("11Riding");
    Body().SetVehicle(nullptr);
    Camera(CamType::FPC);

    Pond(-6, -16, 6, -2);
    StandAt(At(2, 0, -1));
    Boat& boat = Spawn<Boat>(EntityId::Boat, At(0, 0, -4), 120);
    LookAt(Utils::ToV3(At(0, -1, -4)));
    Ticks(30);
    Pictures::Take("12Boat");
    boat.AddCreature(Body());
    Spawn(EntityId::Pig, At(1, 0, -4));
    LookAt(Body().Position() + boat.Forward() * 4);
    Ticks(10);
    Pictures::Take("13InBoat");
    Camera(CamType::TPC);
    LookAt(Body().Position() + Vector3(-3, 0, -4));
    HoldKeys({'w'}, 6);
    Pictures::Take("14Rowing");
}

}  // namespace Vantor::Cubora
