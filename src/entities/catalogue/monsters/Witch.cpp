/*
 * Runs a witch's two uses of potions. Each tick may choose a drink, which sets _potionToDrink;
 * while that is set WillAttack refuses every target, and DrinkRoutine clears it and plans anew.
 * Attack chooses a splash potion by the target's distance, health and effects, and throws it at a
 * speed that gives a fixed flight time. All distances here are compared squared.
 */
#include "entities/catalogue/monsters/Witch.h"

#include "common/Vector3Extension.h"
#include "engine/core/Engine.h"
#include "entities/IVehicle.h"
#include "entities/ai/IDropManager.h"
#include "entities/ai/actions/ChaseActions.h"
#include "entities/ai/actions/SimpleCreatureActions.h"
#include "entities/effects/IEffectManager.h"
#include "entities/views/AnimProp.h"
#include "frame/RandomManager.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "items/Item.h"
#include "items/ItemSet.h"
#include "items/PotionSet.h"
#include "items/projectiles/ProjectileHelper.h"
#include "world/blocks/LootData.h"

namespace Vantor::Cubora {

namespace {

// In percent: of ticks, by one draw, and of throws from close by.
constexpr int RemedyPercent = 15, HealingPercent = 5, SwiftnessPercent = 50, WeaknessPercent = 25;
// Squared, in blocks.
constexpr float OutrunDistance = 11 * 11, SlownessDistance = 8 * 8, WeaknessDistance = 3 * 3;
// Below this health poison is passed over in favour of the later choices.
constexpr float HealthWorthPoison = 8;
constexpr int RecentFireTicks = 40;
constexpr float PotionDamageShare = 0.15f, DrinkDropChance = 0.085f;
constexpr float DrinkShare = 0.9f;  // of its animation

}  // namespace

Witch::Witch(IServiceLocator* container)
    : Fighter(container, DamageType::None), _drinking([this] { return DrinkRoutine(); }) {}

void Witch::Init(Cubora::Chunk* chunk, const EntityData& entityData, bool loaded) {
    // Dispose stops the routine that would have cleared this, so a witch put away in mid-drink
    // would otherwise come back still drinking and never fight.
    _potionToDrink.reset();
    Fighter::Init(chunk, entityData, loaded);
}

void Witch::Dispose() {
    _drinking.Stop();
    Fighter::Dispose();
}

bool Witch::WillAttack(const LivingCreature& who) const {
    return !IsDrinking() && (Fighter::WillAttack(who) || who.Id() == EntityId::IronGolem);
}

bool Witch::ProduceImpact(float damage, Vector3 dir, Item* item, DamageType damageType, Entity* who) {
    // A potion that would take 10 takes 1.5.
    if (damageType == DamageType::Potion) damage *= PotionDamageShare;
    return Fighter::ProduceImpact(damage, dir, item, damageType, who);
}

void Witch::DoDeathDrop(bool isBurning) {
    // The test also guards the dereference: only a witch killed while drinking has a potion to
    // drop, at a chance of 8.5 percent.
    if (IsDrinking()) {
        const auto drink = ItemSet::GetItem(ItemId::Potion, uint8_t(*_potionToDrink));
        Container->DropManager()->DropItemEquiped(VoxelPosition(), {{LootItem::Of(drink).Chance(DrinkDropChance)}});
    }
    Fighter::DoDeathDrop(isBurning);
}

// --- Drinking

void Witch::OnTick(int64_t tick) {
    Fighter::OnTick(tick);
    // A drink under way blocks the next, so the routine is never started twice over.
    if (!Rules::CreaturesHaveHabits(*Container->GameData()) || IsDrinking()) return;
    if (const auto potion = ChooseDrink()) Drink(*potion);
}

std::optional<PotionType> Witch::ChooseDrink() const {
    // One draw serves all the choices, so their chances nest. A draw of 3 allows any remedy, 12
    // rules out healing, and 30 leaves only swiftness. A low draw with no remedy needed falls
    // through to swiftness as well.
    const int draw = RandomManager::Next(100);
    if (draw < RemedyPercent) {
        if (Body().InLiquid() && Body().IsSuffocating()) return PotionType::WaterBreathing;
        if (IsBurning()) return PotionType::FireResistance;
        if (draw < HealingPercent && CurHealth() < MaxHealth()) return PotionType::Healing;
    }
    const auto* chase = Doing<ChaseAndAttackCreatureAction>();
    const LivingCreature* target = chase ? chase->Target() : nullptr;
    // A chased target 12 blocks away gives 144, above 121, and is worth a drink; one at 11 blocks
    // isn't.
    if (target && draw < SwiftnessPercent && SquareDistanceTo(target->Position(), Position()) > OutrunDistance &&
        !HasPotion(Body(), PotionType::Swiftness))
        return PotionType::Swiftness;
    return {};
}

bool Witch::IsBurning() const {
    // The last hit counts for a while after the flames: with fire damage at tick 1000 this holds
    // through tick 1039.
    return Body().InLava() || Body().InFire() != FireState::None ||
           (Body().LastHitType == DamageType::Fire && Now() - _lastDamageTick < RecentFireTicks);
}

void Witch::Drink(PotionType potion) {
    // Set first, so that whatever the idle action asks below already finds the witch drinking.
    _potionToDrink = potion;
    // The effect starts with the drinking, not at its end; being killed halfway doesn't undo it.
    Engine::Need(Body().Effects()).AddPotion(PotionSet::GetPotion(potion, 0, false));
    Body().AnimatorUser.SetBool(AnimProp::DrinkId, true);
    CreatureAction::Get<IdleCreatureAction>().Play(*this, false);
    _drinking.Start();
}

Engine::Routine Witch::DrinkRoutine() {
    // Gives the animator this frame to take up the drinking, so that AnimationSeconds is read
    // after the switch.
    co_yield Engine::EndOfFrame;
    const Engine::Seconds gulp{AnimationSeconds() * DrinkShare};
    co_yield gulp;
    // Must come before PlanAction, since WillAttack turns down every target while a potion is set.
    _potionToDrink.reset();
    if (!IsDead()) PlanAction();
}

// --- Throwing

void Witch::Attack(LivingCreature& target) {
    CreatureBrains::Attack(target);
    ShootPotion(ChooseThrow(target), target);
}

PotionType Witch::ChooseThrow(const LivingCreature& target) const {
    const float distance = SquareDistanceTo(target.Position(), Position());
    // The order is the preference, and an effect the target already has is skipped. At 9 blocks
    // (81) an unslowed target gets slowness. At 2 blocks (4) one with 6 health can't get poison,
    // so it gets weakness in a quarter of the throws and harming otherwise.
    if (distance >= SlownessDistance && !HasPotion(target, PotionType::Slowness)) return PotionType::Slowness;
    if (target.CurHealth() >= HealthWorthPoison && !HasPotion(target, PotionType::Poison)) return PotionType::Poison;
    if (distance <= WeaknessDistance && RandomManager::Next(100) < WeaknessPercent &&
        !HasPotion(target, PotionType::Weakness))
        return PotionType::Weakness;
    return PotionType::Harming;
}

void Witch::ShootPotion(PotionType potion, const LivingCreature& target) {
    // Not normalised, because its length sets the speed: 6 blocks in 0.2 seconds make 30 blocks a
    // second. The witch and her mount are excluded from the hit.
    const Vector3 way = target.Position() - Position();
    ProjectileHelper::ShootProjectile(*Container,
                                      {.item = ItemSet::GetItemClone(ItemId::Splash_Potion, uint8_t(potion), 1),
                                       .damageType = DamageType::None,
                                       .shootPos = Position() + Vector3::Up,
                                       .speed = way.Length() / POTION_FLY_TIME,
                                       .angle = Engine::Quat::LookRotation(way).EulerAngles(),
                                       .shootDirection = way.Normalised(),
                                       .damageDirection = way.Normalised(),
                                       .exclude1 = &Body(),
                                       .exclude2 = Vehicle() ? &Vehicle()->Entity() : nullptr});
}

}  // namespace Vantor::Cubora
