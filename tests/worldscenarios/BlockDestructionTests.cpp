/*
 * Plays through the breaking of things in a running world: a placed block, five kinds of vehicles,
 * an extended piston and a wire under water. The tests act as a player would, by looking at a cell
 * and touching or digging at the centre of the screen, then wait for the game to follow and check
 * the blocks or entities.
 */
#include "entities/EntityData.h"
#include "entities/ai/SpawnManagerBase.h"
#include "entities/vehicles/Boat.h"
#include "entities/vehicles/CartTNT.h"
#include "entities/vehicles/ContainerCarts.h"
#include "player/PlayerTeleportationController.h"
#include "shared/util/EnumNames.h"
#include "worldscenarios/WorldScenario.h"

namespace Vantor::Cubora {

class BlockDestructionTests : public WorldScenario {
protected:
    // `hits` is an upper limit for each vehicle. They all appear in the same cell, so one has to
    // be gone before the next is spawned, and the first failure ends the whole round.
    static void BreakEveryVehicle(int hits) {
        const std::pair<EntityId, const std::type_info&> Vehicles[] = {
            {EntityId::Boat, typeid(Boat)},
            {EntityId::Cart, typeid(Cart)},
            {EntityId::CartTNT, typeid(CartTNT)},
            {EntityId::CartChest, typeid(CartChest)},
            {EntityId::CartHopper, typeid(CartHopper)},
        };
        const Vector3i place = CellAhead();
        LookAtCell(place);
        for (const auto& [id, type] : Vehicles) {
            ASSERT_TRUE(Locator().SpawnManager()->SpawnEntity(World().GetChunk(place), {.Id = id, .Pos = place}))
                << ToString(id) << " not spawned by SpawnManager";
            Screen::Wait(1);
            const Pooled<Entity> vehicle = FindAt(place, type);
            ASSERT_TRUE(vehicle) << ToString(id) << " not found";
            ASSERT_TRUE(HitUntilCrashed(vehicle, hits)) << ToString(id) << " not removed";
        }
    }

    // Compares the exact type, so an object of a derived class doesn't match, and wants the entity
    // in this very cell: one that has rolled away isn't found.
    static Entity* FindAt(Vector3i place, const std::type_info& type) {
        for (Entity* entity : Locator().SpawnManager()->GetNearbyEntities(place))
            if (typeid(*entity) == type && Utils::ToV3i(entity->Position()) == place) return entity;
        return nullptr;
    }

    static bool HitUntilCrashed(const Pooled<Entity>& vehicle, int hits) {
        bool crashed = false;
        for (; hits > 0 && vehicle && !crashed; hits--) {
            Engine::Subscriber witness;
            auto& body = dynamic_cast<VehicleBase&>(*vehicle);
            // Asks during the disposal itself whether the vehicle crashed. One that vanishes for
            // another reason leaves `crashed` false, and so does one that outlasts the hits.
            body.OnDeathDisposed.Add(&witness, [&] { crashed = body.IsCrashed(); });
            TouchCentre();
            Screen::Wait(1);
        }
        return crashed;
    }

    // The player stands on a block. A wire leads around it from a lever to a piston, whose head is kept dry.
    static void BuildPistonCircuit() {
        const Vector3i ground = Newcomer::Feet();
        Player().Teleportation().TeleportTo(ground + Vector3i(3, 0, -1), {.dontRebuild = true});
        Screen::Wait(0.2f);
        BuildBlock(ground + Vector3i(-1, 0, -1), ItemId::Piston, Vector3::Left);
        // With the piston at (-1, 0, -1), its head comes out at (0, 0, -1). Three of these stones
        // close the other sides of that cell against the water; the one at (1, 0, 1) carries the
        // lever and touches the first wire.
        for (Vector3i stone : {Vector3i(0, 0, 0), {1, 0, 1}, {1, 0, -1}, {0, 0, -2}})
            BuildBlock(ground + stone, ItemId::Stone);
        for (Vector3i wire : {Vector3i(0, 0, 1), {-1, 0, 1}, {-1, 0, 0}}) BuildBlock(ground + wire, ItemId::Redstone);
        BuildBlock(ground + Vector3i(1, 1, 1), ItemId::Lever);
        Player().Teleportation().TeleportTo(ground + Up, {.dontRebuild = true});
    }
};

TEST_F(BlockDestructionTests, BuildAndDestroyBlock) {
    SetSlider("GameTab", "CamType", 0);
    PlayNew({.IsFlat = true});
    const Vector3i cell = CellAhead();
    LookAtFloorOf(cell);
    TakeInHand(ItemId::Dirt);
    TouchCentre();
    // Grass soon grows over it.
    Within(1, "a block of dirt", [&] { return Newcomer::BlockAt(cell) == ItemId::Dirt; });
    Screen::Wait(1);
    DigAtCentre();
    EXPECT_EQ(Newcomer::BlockAt(cell), ItemId::Air);
}

TEST_F(BlockDestructionTests, EntityDestroyCreative) {
    PlayNew({.IsFlat = true});
    BreakEveryVehicle(1);
}

TEST_F(BlockDestructionTests, EntityDestroySurvival) {
    PlayNew({.Type = GameType::Survival});
    TakeInHand(ItemId::Arrow);
    BreakEveryVehicle(6);
}

TEST_F(BlockDestructionTests, PistonDestroy) {
    PlayNew({.IsFlat = true, .Seed = 666});
    const Vector3i lever = Newcomer::Feet() + Vector3i::Forward, piston = lever + Vector3i::Forward;
    const Vector3i sand = piston + Vector3i::Right;
    BuildBlock(lever, ItemId::Lever);
    BuildBlock(piston, ItemId::Piston);
    BuildBlock(sand, ItemId::Sand);
    BuildBlock(sand + Up, ItemId::Sand);

    LookAtFloorOf(lever);
    TouchCentre();
    Screen::Wait(0.75f);
    // The head has pushed the lower sand away and now bears the upper one. Once the piston is dug
    // away the head goes too, and the upper sand falls into its cell.
    ASSERT_EQ(Newcomer::BlockAt(sand), ItemId::Piston_Head);
    LookAtCell(piston);
    DigAtCentre();
    EXPECT_EQ(Newcomer::BlockAt(sand + Up), ItemId::Air);
    EXPECT_EQ(Newcomer::BlockAt(sand), ItemId::Sand);
    EXPECT_EQ(Newcomer::BlockAt(piston), ItemId::Air);
}

TEST_F(BlockDestructionTests, WaterRedstoneInteraction) {
    PrepareWorld(BuildPistonCircuit);
    PlayListed("CreativeButton");
    // The player now stands on the stone, one block above the origin of BuildPistonCircuit, so
    // each height is one less than there: the lever's (1, 1, 1) becomes (1, 0, 1).
    const Vector3i start = Newcomer::Feet(), lever = start + Vector3i(1, 0, 1), head = start + Vector3i(0, -1, -1);
    const auto flipLever = [&] {
        const BlockData before = World().GetBlockData(lever);
        LookAtFloorOf(lever);
        TouchCentre();
        Screen::Wait(1.5f);
        EXPECT_FALSE(World().GetBlockData(lever) == before) << "the lever didn't move";
    };

    flipLever();
    ASSERT_EQ(Newcomer::BlockAt(head), ItemId::Piston_Head) << "Piston is not activated!";
    TakeInHand(ItemId::Water_Bucket);
    // Next to the wire's corner at (-1, -1, 1), seen from `start`, so that the water runs over the
    // wire.
    LookAtFloorOf(start + Vector3i(-2, -1, 1));
    TouchCentre();
    Screen::Wait(4);
    flipLever();
    ASSERT_EQ(Newcomer::BlockAt(head), ItemId::Air) << "Piston wasn't deactivated";
    // Only turning the lever on again proves that the wire is gone, as the piston would be in with
    // the lever off anyway.
    flipLever();
    EXPECT_EQ(Newcomer::BlockAt(head), ItemId::Air) << "Piston was activated using destroyed redstone connection";
}

}  // namespace Vantor::Cubora
