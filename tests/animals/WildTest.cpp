/*
 * Lets wild animals live in a running world and watches what they do over time. Each scene spawns
 * its animal and then polls a condition: one that must come true within a limit, or one that must
 * stay false for the whole of it. Moving the player is what sets off landing, fleeing and biting.
 */
#include "animals/AnimalTest.h"
#include "entities/catalogue/animals/Birds.h"

namespace Vantor::Cubora {
namespace {

using Wild = AnimalTest;

TEST_F(Wild, BirdsFlyAndLandEaglesCircleAndRabbitsFlee) {
    auto& bird = Spawn<Bird>(EntityId::Bird, At(0, 0, 14));
    // It may rest or hop for a while first.
    EXPECT_TRUE(Within(1500, [&] {
        // Topped up at each check, so that tiredness cannot keep the bird on the ground.
        bird.SetMaxEnergy();
        return bird.VoxelPosition().y > At().y + 1;
    }));
    // Puts the player on the ground 12 blocks from the bird, near enough to keep it in view while
    // it lands.
    StandAt({bird.VoxelPosition().x, At().y, bird.VoxelPosition().z - 12});
    // Out of sight it would hang in the air.
    EXPECT_TRUE(Within(600, [&] {
        LookAt(bird.Position());
        return !bird.Flying();
    }));

    StandAt(At());
    LivingCreature& eagle = Spawn({.Id = EntityId::Eagle, .Pos = At(0, 10, 5)});
    const Engine::Vector3 start = eagle.Position();
    EXPECT_TRUE(Within(200, [&] { return Distance(eagle.Position(), start) > 6; }));
    // Here the wait must run out: an eagle that touches the ground at any time fails.
    EXPECT_FALSE(Within(200, [&] { return eagle.IsGrounded(); }));

    LivingCreature& rabbit = Spawn({.Id = EntityId::Rabbit, .Pos = At(3)});
    EXPECT_TRUE(Within(100, [&] { return Apart(rabbit, Body()) > 7; }));
}

TEST_F(Wild, FishKeepToTheWaterAndBiteSwimmers) {
    Fill(At(2, -3, -4), At(10, -1, 4), ItemId::Flowing_Water);
    LivingCreature& fish = Spawn({.Id = EntityId::AggressiveFish, .Pos = At(6, -2, 0)});
    float way = 0;
    // Sums the way from check to check, as the pool is too small to show much swimming by distance
    // from the start. The exchange hands out the old place and keeps the new one.
    EXPECT_FALSE(Within(400, [&, last = fish.Position()]() mutable {
        way += Distance(std::exchange(last, fish.Position()), fish.Position());
        return World().GetBlockData(fish.VoxelPosition()).ItemId() != ItemId::Flowing_Water;
    }));
    EXPECT_GT(way, 10);
    EXPECT_EQ(fish.CurHealth(), fish.MaxHealth());
    // Read before the player enters the water, so that the first bite already counts.
    const float health = Stats().Health();
    StandAt(At(6, -2, 0));
    EXPECT_TRUE(Within(250, [&] { return Stats().Health() < health; }));
}

TEST_F(Wild, ABigSlimeAttacksAndSplits) {
    LivingCreature& slime = Spawn({.Id = EntityId::Slime, .Pos = At(0, 0, 5), .Rotation = 180, .AdditionalData = {4}});
    // A slime of size 4 has 4 * 4 = 16 health; its pieces of half the size have 4, by which they
    // are counted below.
    EXPECT_EQ(slime.CurHealth(), 16);
    const float health = Stats().Health();
    EXPECT_TRUE(Within(300, [&] { return Stats().Health() < health; }));
    Kill(slime);
    Ticks(3);
    const auto halves = std::ranges::count(All(EntityId::Slime), 4.0f, &LivingCreature::CurHealth);
    EXPECT_TRUE(halves >= 2 && halves <= 4);
}

}  // namespace
}  // namespace Vantor::Cubora
