/*
 * Checks potion effects and item enchantments by their outcome in numbers: ticks, health, damage,
 * speed and wear. Potions come from PotionSet, enter a creature's effect manager through AddPotion
 * and run down as Live passes ticks; the manager is then asked for the resulting boost or for the
 * potions it still holds. The enchantment tests dress or arm the local player and read the result
 * from DamageCalculator, the world or the item itself. Many tests run one body over a table, so an
 * expected number belongs to the inputs of its own row.
 */
#include "entities/CreatureTest.h"
#include "entities/DamageCalculator.h"
#include "entities/effects/IEffectManager.h"
#include "items/Item.h"
#include "items/ItemSet.h"
#include "items/PotionSet.h"
#include "player/IArmor.h"
#include "player/IClientPlayerController.h"
#include "player/IPlayerStats.h"
#include "player/avatar/PlayerMob.h"

namespace Vantor::Cubora {
namespace {

using Potions = CreatureTest;

std::shared_ptr<Potion> Drink(PotionType type, int level = 0) {
    return PotionSet::GetPotion(type, level, false);
}

TEST(PotionSet, LevelsAndArrowsGiveTheDuration) {
    const struct {
        PotionType type;
        int level;
        bool isArrow;
        int64_t ticks;
    } cases[] = {
        {PotionType::Swiftness, 0, true, 450}, {PotionType::Regeneration, 1, false, 2400},
        {PotionType::Haste, 1, true, 140},     {PotionType::NightVision, 2, false, 9600},
        {PotionType::Decay, 7, false, 800},    {PotionType::Hunger, 9, false, 600},
        {PotionType::Healing, 1, false, 0},
    };
    for (const auto& test : cases)
        EXPECT_EQ(PotionSet::GetPotion(test.type, test.level, test.isArrow)->Duration(), test.ticks) << int(test.type);
    // Luck gives null, while a known type asked for a level it lacks throws. The levels of a type
    // need not start at 0 or follow on: Haste has 1 but not 0, and Hunger has 9 but not 1.
    EXPECT_EQ(Drink(PotionType::Luck), nullptr);
    EXPECT_THROW(Drink(PotionType::Haste, 0), std::out_of_range);
    EXPECT_THROW(Drink(PotionType::Strength, 3), std::out_of_range);
    EXPECT_THROW(Drink(PotionType::Poison, -1), std::out_of_range);
    EXPECT_THROW(Drink(PotionType::Hunger, 1), std::out_of_range);
    // Restoring from saved data differs from GetPotion: a level that does not exist gives null and
    // no exception. The last two numbers are the ticks left and the whole duration.
    EXPECT_EQ(PotionSet::Restore({PotionType::Strength, 99, 100, 100}), nullptr);
}

// One level up doubles the instant effects, and the undead swap them: Healing gives the pig 4 at
// level 0 and harms the zombie by 8 at level 1, while Harming takes 12 from the pig at level 1 and
// heals the zombie by 6 at level 0. Regeneration does nothing to the zombie.
TEST_F(Potions, HealAndHarmSoOftenAndTheUndeadTheOtherWayRound) {
    const struct {
        EntityId kind;
        PotionType type;
        int level;
        float healed, harmed;
    } cases[] = {
        {EntityId::IronGolem, PotionType::Regeneration, 0, 18, 0},
        {EntityId::IronGolem, PotionType::Regeneration, 2, 18, 0},
        {EntityId::Pig, PotionType::Poison, 0, 0, 36},
        {EntityId::Pig, PotionType::Poison, 2, 0, 19},
        {EntityId::Pig, PotionType::Decay, 0, 0, 40},
        {EntityId::Pig, PotionType::Healing, 0, 4, 0},
        {EntityId::Pig, PotionType::Harming, 1, 0, 12},
        {EntityId::Zombie, PotionType::Healing, 1, 0, 8},
        {EntityId::Zombie, PotionType::Harming, 0, 6, 0},
        {EntityId::Zombie, PotionType::Regeneration, 0, 0, 0},
    };
    for (const auto& test : cases) {
        LivingCreature& creature = Creature(At(), test.kind);
        // Starting at 2 leaves room to heal, so that healing shows up as a difference in health.
        creature.SetCurHealth(2);
        const auto potion = Drink(test.type, test.level);
        creature.Effects()->AddPotion(potion);
        // The potion is ticked by hand, with the tick number passed in, so its rhythm is tested
        // apart from the creature's own updates.
        for (int tick = 0; tick < 1000; tick++) potion->Tick(tick);
        EXPECT_EQ(creature.CurHealth() - 2, test.healed) << potion->ToString();
        // Damage is counted apart from health: the pig with 2 health is dealt 36 by Poison and
        // still reads 2 on the line before. The sum is that of the row and does not run on from
        // earlier rows.
        EXPECT_EQ(DamageOf(DamageType::Potion), test.harmed) << potion->ToString();
    }
    LivingCreature& weak = Creature(At());
    weak.SetCurHealth(1);
    weak.Effects()->AddPotion(Drink(PotionType::Poison));
    EXPECT_EQ(DamageOf(DamageType::Potion), 0);
}

TEST_F(Potions, GiveTheirShareUntilTheyRunOut) {
    using Read = float (*)(const IEffectManager&);
    // Captureless lambdas turn into the Read pointer only if their return type is exactly float,
    // hence the casts around the bool getters. Multipliers rest at 1 and added amounts at 0, which
    // is what "without" holds.
    const struct {
        PotionType type;
        int level;
        Read read;
        float with, without;
    } cases[] = {
        {PotionType::Swiftness, 2, [](auto& e) { return e.AccumulatedSpeedBoost(); }, 1.4f, 1},
        {PotionType::Slowness, 0, [](auto& e) { return e.AccumulatedSpeedBoost(); }, 0.5f, 1},
        {PotionType::Strength, 0, [](auto& e) { return e.MeleeDamageBoost(); }, 3, 0},
        {PotionType::Weakness, 1, [](auto& e) { return e.MeleeDamageReducing(); }, 4, 0},
        {PotionType::Leaping, 2, [](auto& e) { return e.JumpBoost(); }, 3, 0},
        {PotionType::Haste, 1, [](auto& e) { return e.HasteFactor(); }, 0.9f, 1},
        {PotionType::WaterBreathing, 0, [](auto& e) { return float(e.IsStopOxygenConsumption()); }, 1, 0},
        {PotionType::NightVision, 0, [](auto& e) { return float(e.IsNightVision()); }, 1, 0},
        {PotionType::Invisibility, 0, [](auto& e) { return float(e.IsInvisible()); }, 1, 0},
    };
    // One manager serves all rows, so a potion left over from one row would spoil the next:
    // Swiftness and Slowness act on the same speed. The check for an empty list at the end of the
    // loop guards this.
    IEffectManager& effects = *Creature(At()).Effects();
    for (const auto& test : cases) {
        // The last argument sets the duration to 3 ticks: after Live(2) the effect is still on,
        // after two more it has run out.
        effects.AddPotion(PotionSet::GetPotion(test.type, test.level, false, 3));
        Live(2);
        EXPECT_FLOAT_EQ(test.read(effects), test.with) << int(test.type);
        Live(2);
        EXPECT_FLOAT_EQ(test.read(effects), test.without) << int(test.type);
        EXPECT_TRUE(effects.Potions().empty());
    }
}

// Levels 1, 0 and 2 are added in this order. Level 1 starts, the weaker 0 is dropped without an
// event, and 2 first ends level 1 and then starts, which makes three events.
TEST_F(Potions, OnlyOneAsStrongReplacesAnotherAndItGoesOnAfterASave) {
    LivingCreature& pig = Creature(At());
    std::vector<std::pair<int, bool>> told;
    pig.Effects()->PotionEffectChanged.Add([&](Potion& potion, bool on, int) { told.emplace_back(potion.Lvl(), on); });
    for (int level : {1, 0, 2}) pig.Effects()->AddPotion(Drink(PotionType::Strength, level));
    EXPECT_EQ(told, (std::vector<std::pair<int, bool>>{{1, true}, {1, false}, {2, true}}));

    Live(10);
    // A second creature is built from the first one's saved data. The potion resumes with 1800 -
    // 10 = 1790 ticks left and keeps its whole duration of 1800.
    const IEffectManager& loaded = *Creature(pig.GetEntityData()).Effects();
    EXPECT_EQ(loaded.MeleeDamageBoost(), 6);
    EXPECT_EQ(loaded.Potions().at(0)->ToData(), (PotionData{PotionType::Strength, 2, 1790, 1800}));
}

// The two levels of Fire Resistance count as equally strong and differ in length, so the time left
// decides which one stays.
TEST_F(Potions, OfTwoAsStrongTheLongerLastsOn) {
    LivingCreature& pig = Creature(At());
    const auto held = [&] { return pig.Effects()->Potions().at(0)->Duration(); };
    const auto last = Drink(PotionType::FireResistance, 1);
    const int64_t plain = Drink(PotionType::FireResistance)->Duration();
    pig.Effects()->AddPotion(last);
    pig.Effects()->AddPotion(Drink(PotionType::FireResistance));
    EXPECT_EQ(held(), last->Duration());
    // The manager holds this very object, so shortening it here shortens the potion in effect.
    // With 200 ticks left it is now the shorter one and gives way to the plain potion.
    last->SetDuration(200);
    pig.Effects()->AddPotion(Drink(PotionType::FireResistance));
    EXPECT_EQ(held(), plain);
}

class Enchantments : public PlayTest {
protected:
    static IClientPlayerController& Hero() { return *Locator().LocalPlayer(); }
    static IEffectManager& Effects() { return *Hero().PlayerMob().Effects(); }
    static std::shared_ptr<Item> With(ItemId id, std::vector<EnchantElement> enchantments) {
        auto item = ItemSet::GetItemClone(id, 0);
        // Replaces the whole list on the clone. An element is written with its level first and its
        // type second.
        item->ItemProperties.Enchantment.Enchantments = std::move(enchantments);
        return item;
    }
    static void Wear(ItemId id, std::vector<EnchantElement> enchantments) {
        Hero().Armor().EquipArmor(With(id, std::move(enchantments)).get());
    }
};

TEST_F(Enchantments, OfArmourProtectByTheKindOfDamage) {
    Wear(ItemId::Diamond_Boots, {{4, EnchantmentType::FeatherFalling}, {1, EnchantmentType::FrostWalker}});
    Wear(ItemId::Diamond_Helmet, {{2, EnchantmentType::Protection}, {5, EnchantmentType::Respiration}});
    Wear(ItemId::Iron_Chestplate, {{10, EnchantmentType::FireProtection}});
    EXPECT_EQ(Effects().UnderwaterBreathingTime(), 45);

    // Taken once the three pieces are on, because it depends on the armour value. The points then
    // remove 25ths of it: Zombie meets Protection alone for 2, Falling adds 12 from Feather
    // Falling for 14, and Magma with 25 leaves nothing. The first pair is spelled out because the
    // type of a braced list cannot be deduced from nested braces.
    const float plain = DamageCalculator::CalculateDamage(10, Hero().PlayerStats()->Armor(), 4);
    for (auto [type, points] :
         {std::pair{DamageType::Zombie, 2}, {DamageType::Falling, 14}, {DamageType::Lava, 20}, {DamageType::Magma, 25}})
        EXPECT_NEAR(DamageCalculator::CalculatePlayerDamageWithArmor(Hero(), 10, type), plain * float(25 - points) / 25,
                    1e-4f);

    for (int x : {3, 4}) World().SetBlock(At(x, -1, 3), BlockData(ItemId::Flowing_Water));
    // The move is announced by hand with the same place twice. Frost Walker at level 1 reaches the
    // water at x 3 but not at x 4.
    Hero().OnPlayerWorldPosChange.Raise(&Hero(), At(), At());
    EXPECT_EQ(World().GetBlockData(At(3, -1, 3)).ItemId(), ItemId::Ice);
    EXPECT_EQ(World().GetBlockData(At(4, -1, 3)).ItemId(), ItemId::Flowing_Water);
}

TEST_F(Enchantments, InHandCountOnlyWhileTheItemIsHeld) {
    const auto sword =
        With(ItemId::Iron_Sword,
             {{3, EnchantmentType::Sharpness}, {2, EnchantmentType::Smite}, {1, EnchantmentType::Mending}});
    auto hit = [](EntityId target) {
        return DamageCalculator::CalculateDamageWithArmor(0, 6, &Hero(), Entity(&Locator(), target));
    };
    Effects().UpdateItemInHand(sword);
    // Base damage is 6. Sharpness 3 adds 2 against both targets, and Smite 2 adds 5 more against
    // the undead: 6 + 2 + 5 = 13.
    EXPECT_EQ(hit(EntityId::Pig), 8);
    EXPECT_EQ(hit(EntityId::Zombie), 13);

    ItemProperties& wear = sword->ItemProperties;
    wear.SetDurability(wear.MaxDurability() - 5);
    // Mending fills the missing 5 and stops at the maximum. With nothing left to repair it returns
    // false.
    EXPECT_TRUE(Effects().ApplyMending(10));
    EXPECT_EQ(wear.Durability(), wear.MaxDurability());
    EXPECT_FALSE(Effects().ApplyMending(10));

    // The sword is worn down again before it is put away, so the refusal below cannot come from
    // its being whole. The book's own Sharpness does not count in the hand either, which leaves
    // the bare 6.
    wear.SetDurability(1);
    Effects().UpdateItemInHand(With(ItemId::Enchanted_Book, {{3, EnchantmentType::Sharpness}}));
    EXPECT_EQ(hit(EntityId::Zombie), 6);
    EXPECT_FALSE(Effects().ApplyMending(10)) << "what was put away takes no experience";
}

TEST_F(Enchantments, UnbreakingSparesMoreAtEachLevel) {
    const auto wearOf = [](ItemId id, int level) {
        const auto item = With(id, {{level, EnchantmentType::Unbreaking}});
        Effects().UpdateItemInHand(item);
        const float whole = item->ItemProperties.Durability();
        for (int i = 0; i < 1000; i++) item->Use(ItemAction::Breaking, BlockData(ItemId::Stone), GameType::Survival);
        return whole - item->ItemProperties.Durability();
    };
    // The expected wear is 1000 / (level + 1). The margin of 70 allows for chance: if uses are
    // spared independently, the spread at level 1 is about 16.
    const float wear[] = {1000, 500, 333, 250};
    for (int level = 0; level <= 3; level++) EXPECT_NEAR(wearOf(ItemId::Diamon_Axe, level), wear[level], 70) << level;
}

TEST_F(Enchantments, AGoldenAppleAbsorbsUntilThatIsUsedUp) {
    Effects().AddFood(*With(ItemId::Golden_Apple, {}));
    EXPECT_EQ(Hero().PlayerStats()->Absorption(), 8);
    // Emptying the absorption ends its potion within the next ticks, although its time is not up,
    // and Regeneration from the same apple stays.
    Hero().PlayerStats()->SetAbsorption(0);
    Ticks(4);
    ASSERT_EQ(Effects().Potions().size(), 1u);
    EXPECT_EQ(Effects().Potions()[0]->PotionType(), PotionType::Regeneration);
}

}  // namespace
}  // namespace Vantor::Cubora
