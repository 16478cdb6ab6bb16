/*
 * Sets boats and carts into a running game, drives them with keys, taps and the action button, and
 * reads back where they went, who rides them and what became of their cargo. Each test shapes the
 * ground around At() with water, rails or stone, spawns a vehicle or sets one out by hand, lets
 * ticks or frames pass and then checks. Input is shared state, so a key that was pressed stays
 * down until the test releases it. PlayAgain leaves and re-enters the world; after it the tests
 * look vehicles up afresh with The<> instead of using older references.
 */
#include "entities/catalogue/Vehicles.h"
#include "entities/movement/MovementController.h"
#include "entities/vehicles/HopperInCart.h"
#include "player/ClientPlayerController.h"
#include "player/avatar/CameraController.h"
#include "support/Newcomer.h"
#include "tileentities/Chest.h"
#include "tileentities/Hopper.h"
#include "tileentities/ITileEntityManager.h"
#include "ui/UIManager.h"
#include "weapons/WeaponsTest.h"

namespace Vantor::Cubora {

class Vehicles : public WeaponsTest {
protected:
    using WeaponsTest::WeaponsTest;

    // Does not move the player, who must already stand within reach of the cell. The aim is 0.45
    // below the cell's own point, so the tap meets the water, ground or rail at its bottom.
    static void SetOut(ItemId item, Vector3i cell) {
        Give(item);
        LookAt(Utils::ToV3(cell) + Vector3::Down * 0.45f);
        Tap();
        Ticks(3);
    }
    // As a player builds it, with its tile entity.
    static void BuildOn(Vector3i ground, ItemId block) {
        // The player is left two cells beside the ground block, so a caller that needs them
        // elsewhere has to place them again afterwards, as Power does.
        StandAt(ground + Vector3i(2, 1, 0));
        Give(block);
        LookAt(ground);
        Tap();
        Ticks(3);
    }
    // The block goes on the ground diagonally below the rail and so ends up right beside it: for a
    // rail at At(0, 0, 2) it is built on At(1, -1, 2) and fills At(1, 0, 2). The player then
    // leaves the track.
    static void Power(Vector3i rail) {
        BuildOn(rail + Vector3i(1, -1, 0), ItemId::Block_of_Redstone);
        StandAt(At(-4, 0, -4));
    }
    // One forward input and one tick are enough to have the cart under way when this returns; from
    // there the rails decide what happens.
    static Cart& Rolling(EntityId id, Vector3i cell) {
        Cart& cart = Spawn<Cart>(id, cell);
        cart.Move({0, 1});
        Ticks(1);
        return cart;
    }
};

TEST_F(Vehicles, ABoatIsRowedAndKeepsItsRowerThroughASave) {
    Pond(-6, 1, 14, 24);
    Put(At(0, 0, 8), BlockData(ItemId::Lily_Pad));
    StandAt(At());
    SetOut(ItemId::Boat, At(0, 0, 2));
    ASSERT_EQ(All<Boat>().size(), 1u);
    Ticks(20);
    PressActionButton();
    ASSERT_EQ(The<Boat>().Driver(), &Body());

    Engine::Input::PressKey('w');
    // Sixty frames are two seconds of rowing, which must carry the boat from z 2 past the lily pad
    // at z 8.
    Frames(60);
    Engine::Input::ReleaseKey('w');
    Ticks(20);
    EXPECT_GT(Player().CurrentPosWorld().z, At().z + 9);
    EXPECT_EQ(IdAt(At(0, 0, 8)), ItemId::Air);
    // The broken pad may still float or may already have been picked up by the rower, so both
    // places are counted, and together they must hold exactly one.
    EXPECT_EQ(Lying(ItemId::Lily_Pad) + Owned(ItemId::Lily_Pad), 1);
    Engine::Input::PressKey('d');
    Frames(15);
    Engine::Input::ReleaseKey('d');
    EXPECT_NEAR(The<Boat>().Rotation().EulerAngles().y, 90, 20);
    Ticks(20);
    EXPECT_NEAR(Body().Rotation().EulerAngles().y, 90, 25) << "the rower turns with it";

    // The driver's seat is taken, so a pig set down one cell beside the boat has to end up as its
    // passenger.
    LivingCreature& pig = Spawn(EntityId::Pig, The<Boat>().VoxelPosition() + Vector3i::Right);
    Ticks(3);
    EXPECT_EQ(The<Boat>().Passenger(), &pig);

    const Vector3 place = The<Boat>().Position();
    PlayAgain();
    ASSERT_EQ(All<Boat>().size(), 1u);
    EXPECT_EQ(The<Boat>().Driver(), &Body());
    EXPECT_LT(Distance(Body().Position(), place), 1.5f);
    // Getting off must survive a save just as sitting does, hence the second PlayAgain after the
    // press.
    PressActionButton();
    EXPECT_FALSE(Body().Vehicle());
    PlayAgain();
    EXPECT_FALSE(Body().Vehicle());
}

TEST_F(Vehicles, ARowerLooksRoundWhileTheBoatKeepsItsWay) {
    Pond(-6, 1, 14, 24);
    StandAt(At());
    SetOut(ItemId::Boat, At(0, 0, 2));
    Ticks(20);
    PressActionButton();
    Ticks(5);
    // Read once before the turning starts, so a small drift in each round would add up and show
    // against the one degree allowed.
    const float boat = The<Boat>().Rotation().EulerAngles().y;
    for (const Vector3 way : {Vector3::Right, Vector3::Left, Vector3::Back}) {
        Newcomer::LookAt(Player().Head()->Position() + way * 5);
        Ticks(10);
        EXPECT_LT(Engine::Angle(Player().Camera()->GetTransform().Forward(), way), 10) << way.x;
        EXPECT_NEAR(The<Boat>().Rotation().EulerAngles().y, boat, 1);
    }
}

TEST_F(Vehicles, WhoGetsOffABoatAtTheShoreStandsOnIt) {
    Pond(-2, 1, 2, 6);
    StandAt(At());
    SetOut(ItemId::Boat, At(0, 0, 2));
    Ticks(20);
    PressActionButton();
    ASSERT_TRUE(Body().Vehicle());
    // The same button that got the player aboard now lets them off, as the offer changes with what
    // they are doing.
    PressActionButton();
    Ticks(20);
    EXPECT_FALSE(Body().Vehicle());
    EXPECT_FALSE(Body().InLiquid());
    // Whole cells are compared here: the player must be back at the height of the shore, neither
    // in the pond one lower nor on top of the boat.
    EXPECT_EQ(Player().CurrentPosWorld().y, At().y);
}

TEST_F(Vehicles, WhoGetsOffABoatOnOpenWaterIsBesideIt) {
    // Every wall is a column four blocks high, starting just above the water. The canal blocks two
    // cells on either side, so the way out is ahead or astern; the last case blocks front, back
    // and left and leaves At(1, 0, 10) open on the right.
    const struct {
        const char* name;
        bool withAPig;
        std::vector<Vector3i> walls;
    } cases[] = {{"open water", false, {}},
                 {"a pig goes on", true, {}},
                 {"a canal", false, {At(-1, 0, 10), At(1, 0, 10), At(-2, 0, 10), At(2, 0, 10)}},
                 {"one free side", false, {At(0, 0, 8), At(0, 0, 12), At(-1, 0, 10), At(1, 0, 12), At(1, 0, 8)}}};
    Pond(-9, 1, 9, 19);
    for (const auto& [name, withAPig, walls] : cases) {
        SCOPED_TRACE(name);
        for (Vector3i wall : walls) Fill(wall, wall + Vector3i(0, 3, 0), BlockData(ItemId::Stone));
        Boat& boat = Spawn<Boat>(EntityId::Boat, At(0, 0, 10));
        Ticks(20);
        if (withAPig) boat.AddCreature(Spawn(EntityId::Pig, boat.VoxelPosition()));
        boat.AddCreature(Body());
        Ticks(25);
        ASSERT_TRUE(Body().Vehicle());
        PressActionButton();
        const Vector3 way = Body().Position() - boat.Position();  // before a pig steers it elsewhere
        Ticks(40);
        EXPECT_FALSE(Body().Vehicle());
        // Being clear of the hull on one axis is enough: more than 0.8 sideways or 1.2 lengthwise.
        // The 3.5 below keeps the exit from throwing the rider far off.
        EXPECT_TRUE(std::abs(way.x) > 0.8f || std::abs(way.z) > 1.2f) << way.x << " " << way.z;
        EXPECT_LT(way.Length(), 3.5f);
        EXPECT_TRUE(Body().InLiquid());
        EXPECT_FALSE(Body().MovementController().SuffocatingInSolid());
        // Boat, pigs and walls go before the next case, which counts on open water and an empty
        // boat.
        Locator().SpawnManager()->DisposeEntity(boat.Chunk(), &boat);
        for (LivingCreature* pig : All<LivingCreature>()) Locator().SpawnManager()->DisposeEntity(pig->Chunk(), pig);
        for (Vector3i wall : walls) Fill(wall, wall + Vector3i(0, 3, 0), BlockDatas::AirBlock);
    }
}

TEST_F(Vehicles, ABucketEmptiedWhileRowingIsLeft) {
    Pond(-2, 1, 2, 24);
    Fill(At(-1, 0, 12), At(1, 0, 12), BlockData(ItemId::Stone));
    StandAt(At());
    SetOut(ItemId::Boat, At(0, 0, 2));
    Ticks(20);
    PressActionButton();
    Give(ItemId::Lava_Bucket);
    Engine::Input::PressKey('w');
    // The wall at z 12 is out of reach at first, so the player taps again after every four frames
    // until the bucket is empty. The limit of 60 rounds ends the loop if that never happens, and
    // the checks below then fail.
    for (int i = 0; i < 60 && Owned(ItemId::Lava_Bucket) > 0; i++) {
        Frames(4);
        // Aims just inside the face of the wall that looks towards the rower, so that the lava is
        // poured on the near side.
        LookAt(Utils::ToV3(At(0, 0, 12)) + Vector3::Back * 0.45f);
        Tap();
    }
    EXPECT_TRUE(Body().IsBoatDriving());
    Engine::Input::ReleaseKey('w');
    EXPECT_EQ(Owned(ItemId::Lava_Bucket), 0);
    EXPECT_EQ(Owned(ItemId::Bucket), 1);
}

TEST_F(Vehicles, BlowsBreakThemIntoTheirItems) {
    Rails(Line(At(0, 0, 6), Vector3i::Forward, 2));
    const struct {
        EntityId kind;
        int blows;
        std::vector<ItemId> loot;
    } rows[] = {
        {EntityId::Boat, 4, {ItemId::Boat}},
        {EntityId::Cart, 6, {ItemId::Minecart}},
        {EntityId::CartChest, 6, {ItemId::Minecart, ItemId::Chest}},
        {EntityId::CartHopper, 6, {ItemId::Minecart, ItemId::Hopper}},
        {EntityId::CartTNT, 6, {ItemId::Minecart, ItemId::TNT}},
    };
    StandAt(At(3, 0, 6));
    for (const auto& row : rows) {
        Spawn<VehicleBase>(row.kind, At(0, 0, 6));
        LookAt(Utils::ToV3(At(0, 0, 6)) + Vector3::Down * 0.3f);
        int blows = 0;
        // The cap of ten lets a vehicle that will not break fail the count below instead of
        // hanging the test.
        for (; blows < 10 && !All<VehicleBase>().empty(); blows++) {
            Tap();
            Ticks(12);
        }
        EXPECT_EQ(blows, row.blows) << int(row.kind);
        for (ItemId item : row.loot) EXPECT_EQ(Lying(item) + Owned(item), 1) << int(row.kind);
        // Four of the rows yield a minecart, so anything left lying or carried would make the next
        // row count two.
        ClearDrops();
        Player().ClearInventory();
    }
}

TEST_F(Vehicles, ACartCarriesItsRiderRoundCurvesAndOverAHill) {
    // The course runs along z to 6, turns right, climbs the three stones at x 4 to 6, comes down
    // again, and turns at x 10 to run back to z -6. The stone at z -7 closes the end, so the cart
    // must come to rest in a known cell.
    Fill(At(4, 0, 6), At(6, 0, 6), BlockData(ItemId::Stone));
    Rails(Line(At(0, 0, 1), Vector3i::Forward, 6));
    Rails(Line(At(1, 0, 6), Vector3i::Right, 3));
    Rails(Line(At(4, 1, 6), Vector3i::Right, 3));
    Rails(Line(At(7, 0, 6), Vector3i::Right, 4));
    Rails(Line(At(10, 0, 5), Vector3i::Back, 12));
    Fill(At(10, 0, -7), At(10, 0, -7), BlockData(ItemId::Stone));
    StandAt(At(0, 0, -1));
    SetOut(ItemId::Minecart, At(0, 0, 1));
    PressActionButton();
    Cart& cart = The<Cart>();
    ASSERT_EQ(cart.Driver(), &Body());

    // The rider looks where it goes.
    Engine::Input::PressKey('w');
    int highest = 0;
    for (int frame = 0; frame < 450; frame++) {
        Player().LookAtTarget(Body().Position() + cart.Forward() * 10);
        Frames(1);
        highest = std::max(highest, cart.VoxelPosition().y);
        // Checked in each of the 450 frames, fifteen seconds in all, so that a derailing names the
        // frame it happened in and not just a wrong end.
        ASSERT_TRUE(cart.IsOnRail()) << frame;
    }
    Engine::Input::ReleaseKey('w');
    EXPECT_EQ(highest, At().y + 1);
    EXPECT_EQ(cart.VoxelPosition(), At(10, 0, -6));
    EXPECT_EQ(Player().CurrentPosWorld(), At(10, 0, -6));
    // The rider still faces towards lower z, so backing up shows as a growing z.
    HoldKeys({'s'}, 20);
    EXPECT_GT(cart.VoxelPosition().z, At().z - 6) << "backwards";

    PlayAgain();
    EXPECT_EQ(The<Cart>().Driver(), &Body());
    EXPECT_EQ(Stats().Health(), 20);
}

TEST_F(Vehicles, RailsBrakeBoostDetectAndThrowOff) {
    Rails(Line(At(0, 0, 0), Vector3i::Forward, 2));
    Rails(Line(At(0, 0, 2), Vector3i::Forward, 2), ItemId::Powered_Rail);
    Rails(Line(At(0, 0, 4), Vector3i::Forward, 1), ItemId::Detector_Rail);
    Rails(Line(At(0, 0, 5), Vector3i::Forward, 2));
    Rails(Line(At(0, 0, 7), Vector3i::Forward, 1), ItemId::Activator_Rail);
    Rails(Line(At(0, 0, 8), Vector3i::Forward, 20));
    StandAt(At(-4, 0, -4), 180);

    // The powered rails at z 2 and 3 have no power yet and act as brakes: the cart must stop on
    // the first of them. It is removed before the second run, which needs a free track.
    Cart& braked = Rolling(EntityId::Cart, At());
    Ticks(40);
    EXPECT_EQ(braked.VoxelPosition(), At(0, 0, 2));
    braked.KnockByBobber({});
    Locator().SpawnManager()->DisposeEntity(braked.Chunk(), &braked);

    Power(At(0, 0, 2));
    Power(At(0, 0, 7));
    Cart& cart = Rolling(EntityId::Cart, At());
    cart.AddCreature(Body());
    float fastest = 0;
    int signal = 0;
    // Speed and signal are sampled after each tick because both pass: the detector at z 4 gives 15
    // while the cart is on it and must be back at 0 by the end.
    for (int tick = 0; tick < 40; tick++) {
        Ticks(1);
        fastest = std::max(fastest, cart.Velocity().Length());
        signal = std::max(signal, World().GetBlockData(At(0, 0, 4)).RedstonePower());
    }
    EXPECT_NEAR(fastest, 10, 0.01f);
    EXPECT_EQ(signal, 15);
    EXPECT_EQ(World().GetBlockData(At(0, 0, 4)).RedstonePower(), 0);
    // The powered activator rail at z 7 has thrown the rider off by now.
    EXPECT_FALSE(Body().Vehicle());
}

TEST_F(Vehicles, CartsArePushedBumpEachOtherAndFall) {
    Rails(Line(At(0, 0, 1), Vector3i::Forward, 16));
    Cart &first = Spawn<Cart>(EntityId::Cart, At(0, 0, 2)), &second = Spawn<Cart>(EntityId::Cart, At(0, 0, 6), 180);
    StandAt(At());
    // The player walks into the first cart, which rolls on into the second. The second must be
    // driven from z 6 past z 8, while the first gives up its way and stays short of z 6.
    Engine::Input::PressKey('w');
    Frames(12);
    Engine::Input::ReleaseKey('w');
    Frames(90);
    EXPECT_LT(first.VoxelPosition().z, At().z + 6);
    EXPECT_GT(second.VoxelPosition().z, At().z + 8);

    Cart& falling = Spawn<Cart>(EntityId::Cart, At(5, 5, 0));
    Ticks(20);
    EXPECT_EQ(falling.VoxelPosition(), At(5, 0, 0));
    EXPECT_EQ(falling.CurHealth(), 4);
}

TEST_F(Vehicles, CargoIsTakenInKeptAndDropped) {
    Rails(Line(At(0, 0, 3), Vector3i::Forward, 6));
    Spawn<CartChest>(EntityId::CartChest, At(0, 0, 3)).Chest()->AddItem(ItemSet::GetItemClone(ItemId::Coal, 0, 7));
    auto& hopper = *Spawn<CartHopper>(EntityId::CartHopper, At(0, 0, 7)).Dropper();
    // The five stacks make 4 * 64 + 60 = 316 sticks, so there is room for four more. Of the ten
    // dropped on the cart it takes four, reaching 320, and six stay on the ground.
    for (int count : {64, 64, 64, 64, 60}) hopper.AddItem(ItemSet::GetItemClone(ItemId::Stick, 0, count));
    Locator().DropManager()->Drop(Utils::ToV3(At(0, 0, 7)), ItemSet::GetItemClone(ItemId::Stick, 0, 10),
                                  DropType::InstantPlace);
    Ticks(5);
    EXPECT_EQ(Lying(ItemId::Stick), 6) << "what doesn't fit stays";

    PlayAgain();
    EXPECT_EQ(The<CartHopper>().Dropper()->ItemAvailable(ItemId::Stick), 320);
    EXPECT_EQ(The<CartChest>().Chest()->ItemAvailable(ItemId::Coal), 7);

    StandAt(At(0, 0, 0));
    LookAt(Utils::ToV3(At(0, 0, 3)));
    PressActionButton();
    EXPECT_TRUE(UIManager::Instance().IsOpen(PanelType::ChestPanel));
    // Breaking the cart while its chest is open must close the panel, as the chest behind it is
    // gone, and spill all seven pieces of coal.
    The<CartChest>().ProduceImpact(10, {}, nullptr, DamageType::Mob, nullptr);
    Ticks(5);
    EXPECT_FALSE(UIManager::Instance().IsOpen(PanelType::ChestPanel));
    EXPECT_EQ(Lying(ItemId::Coal), 7);
}

TEST_F(Vehicles, AHopperUnderTheRailsEmptiesACart) {
    // Three cells of floor are opened: one for the hopper, one for the player, whom BuildOn puts
    // at At(2, -1, 3), and the one between them so that the view is free.
    Put(At(0, -1, 3), BlockDatas::AirBlock);
    Put(At(1, -1, 3), BlockDatas::AirBlock);
    Put(At(2, -1, 3), BlockDatas::AirBlock);
    BuildOn(At(0, -2, 3), ItemId::Hopper);
    Rails({At(0, 0, 3)});
    auto& cart = Spawn<CartChest>(EntityId::CartChest, At(0, 0, 3));
    cart.Chest()->AddItem(ItemSet::GetItemClone(ItemId::Coal, 0, 3));
    Ticks(40);
    EXPECT_TRUE(cart.Chest()->IsEmpty());
    EXPECT_EQ(Locator().TileEntityManager()->GetHopper(At(0, -1, 3))->ItemAvailable(ItemId::Coal), 3);
}

TEST_F(Vehicles, ALitCartOfTNTGoesOffOnce) {
    Rails(Line(At(0, 0, 3), Vector3i::Forward, 2));
    StandAt(At());
    SetOut(ItemId::CartTNT, At(0, 0, 3));
    Give(ItemId::Flint_and_Steel);
    PressActionButton();
    StandAt(At(0, 0, -14));
    Ticks(70);
    // Allows between one and nine ticks of fuse after 70 ticks, so the 50 that follow are enough
    // for the blast. The player has moved off to z -14 by then.
    EXPECT_NEAR(The<CartTNT>().Fuse(), 5, 4);
    Ticks(50);
    EXPECT_TRUE(All<CartTNT>().empty());
    EXPECT_EQ(IdAt(At(0, -1, 3)), ItemId::Air);

    // This one is never lit; the drop of twenty cells alone must set it off.
    Spawn<CartTNT>(EntityId::CartTNT, At(12, 20, 3));
    Ticks(80);
    EXPECT_EQ(IdAt(At(12, -1, 3)), ItemId::Air) << "after a fall";
}

TEST_F(Vehicles, AHopperCartEmptiesAChestAboveAndShowsItsPanel) {
    Rails(Line(At(0, 0, 3), Vector3i::Forward, 2));
    Build(ItemId::Chest, At(0, 1, 3));
    const auto chest = Tiles().GetChest(At(0, 1, 3));
    chest->AddItem(ItemSet::GetItemClone(ItemId::Coal, 0, 20));
    auto& cart = Spawn<CartHopper>(EntityId::CartHopper, At(0, 0, 3));
    // All 20 pieces have to come down within 25 frames, less than a second of game time.
    Frames(25);
    EXPECT_TRUE(chest->IsEmpty());
    EXPECT_EQ(cart.Dropper()->ItemAvailable(ItemId::Coal), 20);

    StandAt(At(0, 0, 0));
    LookAt(Utils::ToV3(At(0, 0, 3)) + Vector3::Down * 0.2f);
    PressActionButton();
    EXPECT_TRUE(UIManager::Instance().IsOpen(PanelType::HopperPanel));
    PlayAgain();
    EXPECT_EQ(The<CartHopper>().Dropper()->ItemAvailable(ItemId::Coal), 20);
    EXPECT_TRUE(Tiles().GetChest(At(0, 1, 3))->IsEmpty());
}

TEST_F(Vehicles, CargoAndHoppersOutlastUnloadingAndARestart) {
    auto travel = [](int x) {
        StandAt(At(x, 0, -3));
        // Waits until the chunks around the new place are there, so the next stop doesn't start
        // over a gap.
        Until([] { return MissingChunks() == 0; });
    };
    Build(ItemId::Hopper, At(0, -1, 3), Direction::Down);
    Rails({At(0, 0, 3)});
    Spawn<CartChest>(EntityId::CartChest, At(0, 0, 3)).Chest()->AddItem(ItemSet::GetItemClone(ItemId::Coal, 0, 64));
    Spawn<Boat>(EntityId::Boat, At(4, 0, 3));
    // Coal must still move from cart to hopper, and the two must add up to 64, so nothing is lost
    // or doubled. The cart may not have run empty before the last call, or there would be no flow
    // to see. A failed ASSERT leaves only this lambda, not the test.
    auto stillFlows = [] {
        ASSERT_EQ(All<VehicleBase>().size(), 2u);
        const int before = The<CartChest>().Chest()->ItemAvailable(ItemId::Coal);
        Ticks(20);
        const int left = The<CartChest>().Chest()->ItemAvailable(ItemId::Coal);
        EXPECT_LT(left, before);
        EXPECT_EQ(left + Tiles().GetHopper(At(0, -1, 3))->ItemAvailable(ItemId::Coal), 64);
    };
    PlayAgain();
    stillFlows();
    // Walks out to x 144 in steps of 16, waits until the vehicles are unloaded, then comes back by
    // the same stops to load them again.
    for (int x = 16; x <= 144; x += 16) travel(x);
    Until([] { return All<VehicleBase>().empty(); });
    for (int x = 128; x >= 0; x -= 16) travel(x);
    Ticks(5);
    stillFlows();
}

TEST_F(Vehicles, ABoatIsSlowOnLandFastOnIceAndLosesItsAnimalsAshore) {
    Fill(At(-1, -1, -10), At(1, -1, 25), BlockData(ItemId::Ice));
    // Returns how far along z the boat gets in 25 frames. The boat is removed with its rower still
    // aboard, which must set the rower free, and each run thereby starts with a new boat.
    auto rowFrom = [](Vector3i cell) {
        Boat& boat = Spawn<Boat>(EntityId::Boat, cell);
        Ticks(10);
        boat.AddCreature(Body());
        Engine::Input::PressKey('w');
        Frames(25);
        Engine::Input::ReleaseKey('w');
        const float way = boat.Position().z - float(cell.z);
        Locator().SpawnManager()->DisposeEntity(boat.Chunk(), &boat);
        Ticks(2);
        EXPECT_FALSE(Body().Vehicle());
        return way;
    };
    const float onLand = rowFrom(At(6, 0, 0));
    EXPECT_GT(onLand, 0.1f);
    EXPECT_LT(onLand, 2);
    EXPECT_GT(rowFrom(At(0, 0, -8)), 6);

    Pond(8, 0, 12, 4);
    Boat& boat = Spawn<Boat>(EntityId::Boat, At(10, 0, 2));
    LivingCreature& pig = Spawn(EntityId::Pig, At(9, 0, 2));
    Ticks(40);
    EXPECT_EQ(boat.Driver(), &pig);
    EXPECT_EQ(pig.CurHealth(), pig.MaxHealth());
    // Empties exactly the cells that Pond had filled, so the boat drops onto dry ground and the
    // pig has to get off.
    Fill(At(8, -2, 0), At(12, -1, 4), BlockDatas::AirBlock);
    Ticks(40);
    EXPECT_FALSE(pig.Vehicle());
}

TEST_F(Vehicles, CactusAndLavaBreakThemAndTheNextOneIsWhole) {
    StandAt(At(-6, 0, 0));
    Rails(Line(At(0, 0, 0), Vector3i::Forward, 2));
    Put(At(0, -1, 2), BlockData(ItemId::Sand));
    Put(At(0, 0, 2), BlockData(ItemId::Cactus));
    // The cart rolls off the end of its two rails into the cactus at z 2.
    Rolling(EntityId::Cart, At());
    Ticks(30);
    EXPECT_TRUE(All<Cart>().empty());

    Pond(6, 0, 8, 2, ItemId::Flowing_Lava);
    for (EntityId kind : {EntityId::Cart, EntityId::Boat}) {
        Spawn<VehicleBase>(kind, At(7, 0, 1));
        Ticks(100);
        EXPECT_TRUE(All<VehicleBase>().empty()) << int(kind);
        // The next vehicle of the same kind must not take over damage or burning from the one just
        // lost; 60 ticks give either the time to show.
        auto& next = Spawn<VehicleBase>(kind, At(0, 0, -6));
        Ticks(60);
        EXPECT_EQ(next.CurHealth(), next.MaxHealth()) << int(kind);
        Locator().SpawnManager()->DisposeEntity(next.Chunk(), &next);
    }
}

TEST_F(Vehicles, ACartRollsBackDownASlopeAndCarriesAnAnimal) {
    StandAt(At(-6, 0, 0));
    // Builds stairs with tops at y 0 to 3 for z 4 to 7. The sloping rails lie one above each, from
    // At(0, 1, 4) to At(0, 4, 7), and the cart starts on the second.
    for (int step = 1; step <= 4; step++) Fill(At(0, 0, 3 + step), At(0, step - 1, 3 + step), BlockData(ItemId::Stone));
    Rails(Line(At(0, 0, -12), Vector3i::Forward, 16));
    Rails(Line(At(0, 1, 4), Vector3i(0, 1, 1), 4));
    Cart& cart = Spawn<Cart>(EntityId::Cart, At(0, 2, 5));
    LivingCreature& pig = Spawn(EntityId::Pig, At(0, 0, -1));
    Frames(60);
    EXPECT_TRUE(cart.IsOnRail());
    EXPECT_LT(cart.VoxelPosition().z, At().z - 2);
    EXPECT_EQ(cart.Driver(), &pig);
    Ticks(200);
    EXPECT_LT(Distance(pig.Position(), cart.Position()), 1);
    EXPECT_EQ(pig.CurHealth(), pig.MaxHealth());
    PlayAgain();
    Ticks(10);
    // The pig must come back once, neither lost nor doubled by being saved with its cart.
    EXPECT_EQ(All<LivingCreature>().size(), 1u);
    EXPECT_TRUE(The<Cart>().Driver());
}

TEST_F(Vehicles, ABlastBreaksThemOnceAndLightsACartOfTNT) {
    StandAt(At(0, 0, -16));
    Fill(At(-4, -1, -2), At(4, -1, 8), BlockData(ItemId::Obsidian));
    Spawn<CartChest>(EntityId::CartChest, At(2, 0, 3)).Chest()->AddItem(ItemSet::GetItemClone(ItemId::Coal, 0, 7));
    Spawn<Boat>(EntityId::Boat, At(0, 0, 1));
    Spawn<CartTNT>(EntityId::CartTNT, At(-2, 0, 3));
    Spawn<Entity>(EntityId::PrimedTNT, At(0, 0, 3), 0, {10});
    Ticks(25);
    // The boat and the chest cart are gone, and what remains is the TNT cart, which the blast has
    // lit rather than broken.
    ASSERT_EQ(All<VehicleBase>().size(), 1u);
    EXPECT_GT(The<CartTNT>().Fuse(), 0);
    // The blast may destroy some of the coal, but more than seven would mean the cart had dropped
    // its cargo twice.
    EXPECT_LE(Lying(ItemId::Coal), 7);
    PlayAgain();
    ASSERT_EQ(All<CartTNT>().size(), 1u) << "its fuse burns on";
    Ticks(120);
    EXPECT_TRUE(All<VehicleBase>().empty());
}

TEST_F(Vehicles, ACartDriftsWithWater) {
    StandAt(At(0, 0, -16));
    Cart& adrift = Spawn<Cart>(EntityId::Cart, At(-12, 0, 2));
    // There are no rails here: the water starts two cells behind the cart and has to reach it and
    // carry it along.
    Put(At(-12, 0, 0), BlockData(ItemId::Flowing_Water));
    Ticks(150);
    EXPECT_GT(adrift.Position().z, float(At().z) + 2.3f);
}

TEST_F(Vehicles, CartsThatMeetOnASlopeStayOnTheirTrack) {
    StandAt(At(-6, 0, 0));
    for (int step = 1; step <= 4; step++) Fill(At(0, 0, 3 + step), At(0, step - 1, 3 + step), BlockData(ItemId::Stone));
    // The wall behind the top and the stone at z 0 close the seven rails at both ends, so the four
    // carts keep running into each other and none can roll out.
    Fill(At(0, 0, 8), At(0, 7, 8), BlockData(ItemId::Stone));
    Put(At(0, 0, 0), BlockData(ItemId::Stone));
    Rails(Line(At(0, 0, 1), Vector3i::Forward, 3));
    Rails(Line(At(0, 1, 4), Vector3i(0, 1, 1), 4));
    for (Vector3i cell : {At(0, 0, 1), At(0, 0, 2), At(0, 1, 4), At(0, 3, 6)}) Spawn<Cart>(EntityId::Cart, cell);
    Frames(200);
    ASSERT_EQ(All<Cart>().size(), 4u);
    for (const Cart* cart : All<Cart>()) EXPECT_TRUE(cart->IsOnRail()) << cart->Position().z - float(At().z);
}

class CreativeVehicles : public Vehicles {
protected:
    // Vehicles takes over the constructors of WeaponsTest, which is why the game type can be
    // passed straight through.
    CreativeVehicles() : Vehicles(GameType::Creative) {}
};

TEST_F(CreativeVehicles, BreakAtOneBlowIntoNothing) {
    StandAt(At(3, 0, 6));
    for (EntityId kind : {EntityId::Boat, EntityId::Cart, EntityId::CartChest, EntityId::CartTNT}) {
        Spawn<VehicleBase>(kind, At(0, 0, 6));
        Ticks(12);
        LookAt(Utils::ToV3(At(0, 0, 6)) + Vector3::Down * 0.3f);
        Tap();
        Ticks(3);
        ASSERT_TRUE(All<VehicleBase>().empty()) << int(kind);
    }
    EXPECT_TRUE(Locator().DropManager()->Items().empty());
}

TEST_F(CreativeVehicles, APressHeldToGetOnDigsNothing) {
    Put(At(0, 0, 2), BlockData(ItemId::Rail));
    Cart& cart = Spawn<Cart>(EntityId::Cart, At(0, 0, 2));
    StandAt(At());
    Ticks(12);
    LookAt(Utils::ToV3(At(0, 0, 2)) + Vector3::Down * 0.3f);
    // The press goes on long after the player has got on. Neither the rail under the cart nor any
    // of the 49 floor blocks around may be dug meanwhile.
    Hold(60);
    EXPECT_EQ(cart.Driver(), &Body());
    EXPECT_EQ(IdAt(At(0, 0, 2)), ItemId::Rail);
    for (int x = -3; x <= 3; x++)
        for (int z = -1; z <= 5; z++) EXPECT_NE(IdAt(At(x, -1, z)), ItemId::Air) << x << ' ' << z;
}

}  // namespace Vantor::Cubora
