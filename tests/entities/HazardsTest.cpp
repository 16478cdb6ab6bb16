/*
 * Puts creatures into fire, lava, blocks, sunlight and falls, and checks when and how much they
 * are hurt. A test places blocks and a creature, lets ticks pass with Live, then reads the harm by
 * its type from TicksOf and DamageOf, or the creature's fire state. The armour arithmetic is
 * checked alone, without a world.
 */
#include <gmock/gmock.h>

#include "entities/CreatureTest.h"
#include "entities/DamageCalculator.h"
#include "entities/effects/IEffectManager.h"
#include "environment/DayNightTimeManager.h"
#include "items/PotionSet.h"

namespace Vantor::Cubora {
namespace {

using Hazards = CreatureTest;

// The rows fit hit * (1 - min(20, max(armor / 5, armor - hit / (2 + toughness / 4))) / 25). For 10
// against 20 armour that is 20 - 5 = 15, so 10 * 0.4 = 4; for 100 the floor 20 / 5 = 4 holds and
// 84 are left.
TEST(DamageArithmetic, ArmourTakesLessOffHeavyHits) {
    const struct {
        float hit;
        int armor, toughness;
        float left;
    } cases[] = {{10, 0, 0, 10}, {10, 20, 0, 4}, {10, 20, 8, 3}, {100, 20, 0, 84}, {1, 30, 0, 0.2f}, {-5, 5, 0, 0}};
    for (const auto& test : cases)
        EXPECT_NEAR(DamageCalculator::CalculateDamage(test.hit, test.armor, test.toughness), test.left, 1e-4f);
}

TEST_F(Hazards, EachHurtsAtItsOwnInterval) {
    const struct {
        ItemId block;
        Vector3i where;
        DamageType type;
        std::vector<int> ticks;
        float each;
    } cases[] = {
        {ItemId::Fire, {0, 0, 0}, DamageType::Fire, {2, 12, 22}, 1},
        {ItemId::Flowing_Lava, {0, 0, 0}, DamageType::Lava, {12, 22}, 4},
        {ItemId::Stone, {0, 0, 0}, DamageType::Suffocation, {1, 11, 21}, 1},
        {ItemId::Cactus, {1, 0, 0}, DamageType::Cactus, {2, 14, 26}, 1},
        {ItemId::Magma_Block, {0, -1, 0}, DamageType::Magma, {2, 14, 26}, 1},
    };
    World().TurnOffEvolution();  // fire may go out by itself
    for (const auto& test : cases) {
        SCOPED_TRACE(int(test.block));
        const Vector3i cell = At() + test.where;
        // Put back at the end of the case, so that the fire in the creature's cell or the cactus
        // beside it doesn't hurt the next one.
        const BlockData before = World().GetBlockData(cell);
        World().SetBlock(cell, BlockData(test.block));
        Creature(At());
        Live(30);
        EXPECT_EQ(TicksOf(test.type), test.ticks);
        EXPECT_EQ(DamageOf(test.type), test.each * float(test.ticks.size()));
        World().SetBlock(cell, before);
    }
}

TEST_F(Hazards, FireBurnsOnUntilItsTimeOrWaterEndsIt) {
    LivingCreature& pig = Creature(At());
    World().SetBlock(At(), BlockData(ItemId::Fire));
    Live(1);
    World().SetBlock(At(), BlockData(ItemId::Air));
    Live(1);
    EXPECT_EQ(pig.GetFireDuration(), 160);
    // Ten ticks more than the 160 left, so the flames end by themselves; the 8 they cost make one
    // for every 20 ticks.
    Live(170);
    EXPECT_EQ(pig.InFire(), FireState::None);
    EXPECT_EQ(DamageOf(DamageType::AfterBurning), 8);

    pig.SetFire(400);
    World().SetBlock(At(), BlockData(ItemId::Flowing_Water));
    Live(30);
    EXPECT_EQ(pig.GetFireDuration(), 0);
    EXPECT_EQ(DamageOf(DamageType::AfterBurning), 8);
}

TEST_F(Hazards, FireResistanceThatIsDrunkInLavaEndsItsHarm) {
    LivingCreature& pig = Creature(At());
    World().SetBlock(At(), BlockData(ItemId::Flowing_Lava));
    // Lava first hurts at tick 12, as the table above has it, so after two ticks the pig burns but
    // is unharmed, and the sum below can be zero.
    Live(2);
    EXPECT_GE(pig.GetFireDuration(), 300);
    pig.Effects()->AddPotion(PotionSet::GetPotion(PotionType::FireResistance, 0, false));
    Live(40);
    EXPECT_EQ(DamageOf(DamageType::Lava) + DamageOf(DamageType::AfterBurning), 0);
}

TEST_F(Hazards, TheUndeadBurnInTheSun) {
    Locator().EngineEvents()->SetTime(6000);
    Ticks(40);
    ASSERT_TRUE(Locator().DayNightTime()->IsDayTime());
    LivingCreature& zombie = Creature(At(), EntityId::Zombie);
    Live(2);
    EXPECT_EQ(zombie.InFire(), FireState::Burning);
    LivingCreature& pig = Creature(At());
    Live(2);
    EXPECT_EQ(pig.InFire(), FireState::None);
}

TEST_F(Hazards, AFallHurtsByItsHeightAndItsEnd) {
    const struct {
        ItemId landing;
        int height;
        float damage;
    } cases[] = {
        {ItemId::Stone, 3, 0}, {ItemId::Stone, 5, 2},          {ItemId::Stone, 10, 7},  {ItemId::Hay_Bale, 10, 1},
        {ItemId::Bed, 10, 3},  {ItemId::Flowing_Water, 10, 0}, {ItemId::Cobweb, 10, 0}, {ItemId::Slime, 10, 0},
    };
    for (const auto& test : cases) {
        World().SetBlock(At(), BlockData(test.landing));
        // One more than the height, because the landing block fills the cell at At() and a full
        // one has its top there. On stone the first three blocks are free: 10 - 3 = 7.
        Creature(At(0, test.height + 1, 0));
        Live(30);
        EXPECT_EQ(DamageOf(DamageType::Falling), test.damage) << int(test.landing) << " from " << test.height;
    }
}

}  // namespace
}  // namespace Vantor::Cubora
