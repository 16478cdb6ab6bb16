/*
 * Checks what hurts, heals, feeds and kills a player in survival, and what is left of him after
 * death. The tests set the stats directly, cause harm through blocks, falls, Hurt or
 * ProduceImpact, and let ticks pass for whatever works over time. Many expectations are exact, so
 * the order of hits and the ticks between them matter: hits without ticks in between fall into the
 * same short time of protection.
 */
#include "SurvivalPlay.h"
#include "player/IArmor.h"

namespace Vantor::Cubora {

using Living = SurvivalPlay;

TEST_F(Living, AFallHurtsBeyondThreeBlocks) {
    Stats().SetHunger(10);
    // The first three blocks are free: a fall of 8 costs 8 - 3 = 5 and leaves 15. Health is not
    // restored between the rounds, so the harmless fall has to come first.
    for (auto [height, health] : {std::pair(3, 20), {8, 15}}) {
        StandAt(At(0, height, 0));
        Ticks(40);
        EXPECT_NEAR(Stats().Health(), health, 1.01) << height;
    }
}

TEST_F(Living, LavaSetsOnFireAndTheFireBurnsOn) {
    Stats().SetHunger(10);
    Put(At(), BlockDatas::LavaBlock);
    Ticks(12);
    // Out of the lava, so that any further loss comes from the fire on the body.
    StandAt(At(5, 0, 0));
    const float scorched = Stats().Health();
    EXPECT_LT(scorched, 20);
    Ticks(60);
    EXPECT_LT(Stats().Health(), scorched);
    EXPECT_EQ(Stats().LastHitType(), DamageType::AfterBurning);
}

TEST_F(Living, FireHurtsByTheDifficultyOfToday) {
    float worst = 0;
    Engine::Subscriber listener;
    // Keeps the largest single blow, because the health lost in 25 ticks may be the sum of
    // several.
    Stats().OnReceiveDamage.Add(&listener, [&](float damage, DamageType) { worst = std::max(worst, damage); });
    for (auto [difficulty, damage] : {std::pair(LevelDifficulty::Easy, 1), {LevelDifficulty::Hard, 3}}) {
        Locator().GameSettings()->SetDifficulty(difficulty);
        worst = 0;
        Put(At(0, -1, 0), BlockData(ItemId::Netherrack));
        Put(At(), BlockData(ItemId::Fire));
        Ticks(25);
        EXPECT_EQ(worst, damage);
    }
}

TEST_F(Living, HitsInQuickSuccessionCountOnlyAsMuchAsTheStrongest) {
    // Absorption takes 4 of the 7, and 3 reach the health: 20 - 3 = 17. Within the time of
    // protection the blow of 2 stays below those 3 and counts for nothing, while the blow of 5
    // adds the difference: 17 - 2 = 15. Lava is another kind of damage and counts in full: 13.
    Stats().SetAbsorption(4);
    Hurt(7, DamageType::Zombie);
    EXPECT_EQ(Stats().Health(), 17);
    Hurt(2, DamageType::Zombie);
    Hurt(5, DamageType::Zombie);
    EXPECT_EQ(Stats().Health(), 15);
    Hurt(2, DamageType::Lava);
    EXPECT_EQ(Stats().Health(), 13);
}

TEST_F(Living, ArmourLeavesTheBackpackProtectsWearsAndComesBack) {
    Player().Armor().EquipArmor(Give(ItemId::Iron_Chestplate).get());
    EXPECT_EQ(Owned(ItemId::Iron_Chestplate), 0);
    EXPECT_EQ(Stats().Armor(), 6);
    const ItemProperties& worn = Player().Armor().Chestplate()->ItemProperties;
    Body().ProduceImpact(0, Engine::Vector3::Right, nullptr, DamageType::Slime, nullptr);
    EXPECT_EQ(worn.Durability(), worn.MaxDurability()) << "by a touch that does no harm";
    Body().ProduceImpact(5, Engine::Vector3::Right, nullptr, DamageType::Zombie, nullptr);
    EXPECT_GT(Stats().Health(), 15);
    EXPECT_GT(Way().x, 0.5f);
    // Taken after the first hit that counts. The five that follow without a tick between them must
    // neither hurt nor wear the plate.
    const float afterOneHit = worn.Durability();
    EXPECT_LT(afterOneHit, worn.MaxDurability());
    for (int hit = 0; hit < 5; hit++) Hurt(5, DamageType::Zombie);
    EXPECT_EQ(worn.Durability(), afterOneHit) << "by those that came too soon to hurt";
    // Lets the time of protection run out, or the hit on the boots would not count.
    Ticks(20);

    Player().Armor().EquipArmor(Give(ItemId::Leather_Boots).get());
    // So little is left that the next hit which counts breaks the boots.
    Player().Armor().Boots()->ItemProperties.SetDurability(0.1f);
    Hurt(1, DamageType::Zombie);
    EXPECT_FALSE(Player().Armor().Boots());
    EXPECT_EQ(Screen::TextOf("AlertPanel(Clone)"), "Worn out: Leather Boots");

    // Without a free slot the chestplate cannot go back to the backpack and has to fall.
    FillBackpack();
    Player().Armor().Disarm(ArmorType::Chestplate);
    EXPECT_EQ(Stats().Armor(), 0);
    EXPECT_EQ(Lying(ItemId::Iron_Chestplate), 1);
}

TEST_F(Living, StarvingStopsWhereTheDifficultySays) {
    // Starting one point above the limit, nothing is lost after 70 ticks and exactly that point
    // after 170. On Easy this goes from 11 to 10 and stops. Hard must come last, since its limit
    // of 0 kills.
    for (auto [difficulty, least] :
         {std::pair(LevelDifficulty::Easy, 10.0f), {LevelDifficulty::Normal, 1.0f}, {LevelDifficulty::Hard, 0.0f}}) {
        Locator().GameSettings()->SetDifficulty(difficulty);
        Stats().SetHunger(0);
        Stats().SetHealth(least + 1);
        Ticks(70);
        EXPECT_EQ(Stats().Health(), least + 1);
        Ticks(100);
        EXPECT_EQ(Stats().Health(), least);
    }
    EXPECT_TRUE(Stats().IsDead());
}

TEST_F(Living, HealingCostsSaturationAndThenHunger) {
    Stats().SetHealth(10);
    Ticks(11);
    EXPECT_EQ(Stats().Health(), 11);
    EXPECT_EQ(Stats().Saturation(), 4);
    // Saturation pays first, so it takes this long until the hunger itself goes down.
    Ticks(300);
    EXPECT_LT(Stats().Hunger(), 18);
}

TEST_F(Living, EatingTakesTwoSecondsOfHoldingTheSameFood) {
    Stats().SetHunger(10);
    const auto bread = Give(ItemId::Bread, 2);
    // Letting go after 30 ticks loses the progress: the next hold needs the whole time of about 47
    // ticks again, not the remaining 17.
    Hold(30);
    EXPECT_EQ(Stats().Hunger(), 10);
    EXPECT_NEAR(HoldUntil([] { return Owned(ItemId::Bread) == 1; }), 47, 4);
    EXPECT_EQ(Stats().Hunger(), 10 + bread->ItemProperties.Food.FoodPoints);

    int ticks = 0;
    HoldUntil([&] {
        // Changes the item in the hand in the middle of the meal. The pointer stays down for
        // another 30 ticks, and the bread must survive them.
        if (ticks == 30) Give(ItemId::Stick);
        return ticks++ == 60;
    });
    EXPECT_TRUE(Owned(ItemId::Stick) == 1 && Owned(ItemId::Bread) == 1);
}

TEST_F(Living, APotionLeavesABottleAndMilkEndsIt) {
    Give(ItemId::Potion, 1, uint8_t(PotionType::Swiftness));
    HoldUntil([] { return Owned(ItemId::Glass_Bottle) == 1; });
    EXPECT_EQ(Body().Effects()->Potions().size(), 1u);
    Give(ItemId::Milk_Bucket);
    HoldUntil([] { return Owned(ItemId::Bucket) == 1; });
    EXPECT_TRUE(Body().Effects()->Potions().empty());
    // The bottle and the bucket take the place of what was drunk instead of being added to it.
    EXPECT_EQ(Owned(ItemId::Potion) + Owned(ItemId::Milk_Bucket), 0);
}

TEST_F(Living, TheDeadReturnAtTheStartWithTheirThingsAndWithoutExperience) {
    Give(ItemId::Stone, 7);
    Stats().SetTotalExperience(ExperienceCalculator::LevelToExp(10));
    // Seven of ten levels are paid, which leaves level 3. The orb then holds 21, seven for each
    // remaining level, and not the full 28.
    Stats().PayLevel(7);
    EXPECT_EQ(Stats().TotalExperience(), 28);
    // Falls from 40 blocks up and 12 to the side, so the place of death is not the start.
    StandAt(At(12, 40, 0));
    Until([] { return Stats().IsDead(); });
    Ticks(2);
    ASSERT_EQ(Lying(ItemId::XpOrb), 1);
    EXPECT_EQ(Locator().DropManager()->Items()[0]->ExperienceCount, 21);

    // Somebody has built on the place.
    Fill(At(), At(0, 1, 0), BlockData(ItemId::Stone));
    // The start is now filled with stone at the height of legs and head, so he has to appear in
    // free cells close by.
    Respawn();
    EXPECT_LT(Way().Length(), 2.5f);
    EXPECT_EQ(IdAt(Player().CurrentPosWorld()), ItemId::Air);
    EXPECT_TRUE(Stats().Health() == 20 && Stats().Level() == 0);
    EXPECT_EQ(Player().ItemInHand()->StackCount(), 7);
    EXPECT_EQ(Player().PlayerData()->LastDeathData.DeathCount, 1);
    const Engine::Vector3 start = Way();
    // Steps back and to the side show that he is not wedged between the blocks.
    HoldKeys({'s'}, 10);
    HoldKeys({'a'}, 10);
    EXPECT_GT(Engine::Distance(Way(), start), 1);
}

TEST_F(Living, WhoDiesFarAwayReturnsThroughANewlyBuiltWorld) {
    auto dieAt = [this](int way) {
        StandAt(At(way, 0, 0));
        // Dies only when the land there is complete, so that the return really has to replace a
        // built world.
        Until([] { return MissingChunks() == 0; });
        Ticks(100);
        Hurt(100, DamageType::Blast);
        Respawn();
        EXPECT_EQ(Player().CurrentPosWorld(), At()) << way;
    };
    dieAt(800);
    HoldKeys({'w'}, 10);
    EXPECT_GT(Way().Length(), 1);
    // Here much of the land between is still there, but not that of the start.
    Locator().GameSettings()->SetRenderDistance(15);
    dieAt(184);
}

TEST_F(Living, WhoLeavesFromTheDeathPanelStartsAfresh) {
    StandAt(At(9, 0, 0));
    Hurt(100, DamageType::Blast);
    AwaitDeathPanel();
    // Leaves without respawning, so the world is stored with a dead player. Entering it again must
    // not bring back the corpse at its place.
    ASSERT_TRUE(Screen::Tap("CancelButton"));
    Until([] { return Locator().MenuInjected(); });
    PlayAgainAfterAKill();
    EXPECT_EQ(Player().CurrentPosWorld(), At());
    EXPECT_EQ(Stats().Health(), 20);
}

}  // namespace Vantor::Cubora
