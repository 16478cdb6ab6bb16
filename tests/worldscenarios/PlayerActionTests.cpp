/*
 * Puts the player into worlds and checks turning, long teleports and the launch of rockets.
 * TravelTo reaches distant places in stages, letting the world load around each stop before it
 * tries again. The rocket test furnishes its world first, reopens it, and then watches each
 * launched rocket until its explosion is over.
 */
#include "entities/ai/SpawnManagerBase.h"
#include "entities/catalogue/Rocket.h"
#include "player/PlayerTeleportationController.h"
#include "worldscenarios/WorldScenario.h"

namespace Vantor::Cubora {

class PlayerActionTests : public WorldScenario {
protected:
    // In hops, while the place is too far to tell whether there is room.
    static void TravelTo(Vector3i place) {
        constexpr float HopLength = 32;
        constexpr int MostHops = 16;
        PlayerTeleportationController& teleportation = Player().Teleportation();
        // The destination itself is tried first on each round, and a hop is made only when that
        // fails. With the goal 100 cells away, the first hop aims 32 cells along the straight line
        // to it. Sixteen hops cover about 512 cells; if the goal still can't be entered after
        // them, the method throws.
        for (int hops = 0; !teleportation.TryTeleportTo(place, {.tryToFindValidPos = true}); hops++) {
            if (hops == MostHops) throw std::runtime_error("Limit of jumps exceeded!");
            const Vector3 hop = Utils::ToV3(place - Newcomer::Feet()).Normalised() * HopLength;
            teleportation.TryTeleportTo(Newcomer::Feet() + Utils::ToV3i(hop), {.tryToFindValidPos = true});
            AwaitPlay();
        }
        AwaitPlay();
    }

    static Vector2i PlayerColumn() { return {Newcomer::Feet().x, Newcomer::Feet().z}; }

    // Gives the first rocket among the live entities, or null when none is flying.
    static Rocket* FlyingRocket() {
        for (Entity* entity : Locator().SpawnManager()->Entities())
            if (entity->Id() == EntityId::Rocket) return dynamic_cast<Rocket*>(entity);
        return nullptr;
    }
};

TEST_F(PlayerActionTests, LoadingScreenCreativeFlat) {
    PlayNew({.IsFlat = true, .Seed = 666});
    const float before = ViewYaw();
    LookAtCell(Newcomer::Feet() + Vector3i(1, 0, 1));
    EXPECT_GE(std::abs(Engine::DeltaAngle(before, ViewYaw())), 5);
}

TEST_F(PlayerActionTests, VillageCheck) {
    PlayNew({.Seed = 42});
    Vector2i village;
    ASSERT_EQ(WorldHelper::FindNearestVillage(PlayerColumn(), 250, village), 1) << "Couldn't find nearest village!";
    // Flying is switched on before the trip, since the goal lies at height 90 whatever the ground
    // is. Only the column is compared afterwards, so the height reached doesn't matter.
    Player().EnableFly(true);
    TravelTo({village.x, 90, village.z});
    Screen::Wait(2);
    EXPECT_EQ(PlayerColumn(), village) << "Player is not in village!";
}

TEST_F(PlayerActionTests, RocketTakeoff) {
    // Swaps the floor one cell ahead of the player for stone; this is where the rockets are set
    // off.
    PrepareWorld([] { World().SetBlock(Newcomer::Feet() + Vector3i(0, -1, 1), BlockData(ItemId::Stone)); });
    PlayListed("CreativeButton");
    for (uint8_t kind : {2, 19, 36}) {
        SCOPED_TRACE(int(kind));
        TakeInHand(ItemId::Rocket, kind);
        LookAtFloorOf(Newcomer::Feet() + Vector3i::Forward);
        TouchCentre();
        Screen::Wait(0.25f);

        // It has to be found while it still flies, because the end of the explosion is announced
        // by the rocket itself. The flag and the subscriber are new for each kind, so an earlier
        // rocket can't end the wait.
        Rocket* rocket = FlyingRocket();
        ASSERT_TRUE(rocket);
        bool finished = false;
        Engine::Subscriber onlooker;
        rocket->ExplosionFinished().Add(&onlooker, [&] { finished = true; });
        Within(15, "the end of the explosion", [&] { return finished; });
    }
}

}  // namespace Vantor::Cubora
