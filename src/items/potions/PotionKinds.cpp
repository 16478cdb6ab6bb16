/*
 * Carries out what potions do to their target. Lasting ones add a share to its effects and later
 * take the same share back; instant ones change health once and dispose of themselves; periodic
 * ones count ticks between pulses of one point. Each override of Apply runs Potion::Apply before
 * its own work. Health goes through ChangeHealth, where a positive number heals, a negative one
 * damages and 0 does nothing.
 */
#include "items/potions/PotionKinds.h"

#include "entities/ai/SpawnManagerExtentions.h"
#include "entities/effects/IEffectManager.h"
#include "frame/texts/UIElement.h"
#include "player/IPlayerController.h"
#include "player/IPlayerStats.h"
#include "player/avatar/PlayerMob.h"

namespace Vantor::Cubora {

namespace {

constexpr int StrongLevel = 2;
constexpr float AbsorptionPerLevel = 4;

bool IsUndead(const LivingCreature& creature) {
    return SpawnManagerExtentions::IsFearOfSun(creature.Id());
}

void ChangeHealth(LivingCreature& target, int points) {
    if (points > 0) target.RestoreHealth(float(points));
    if (points < 0) target.ProduceImpact(float(-points), {}, nullptr, DamageType::Potion, nullptr);
}

}  // namespace

void DurablePotion::Apply(LivingCreature& target) {
    Potion::Apply(target);
    Contribute(1);
    if (PotionType() == PotionType::FireResistance) target.StopBurning(true);
}

// Runs with 1 at the start and -1 at the end, so both calls must find the same level: Strength at
// level 2 adds 6, then takes 6 away.
void DurablePotion::Contribute(float sign) {
    IEffectManager& effects = Engine::Need(Target().Effects());
    auto share = [&](float plain, float strong) { return sign * (Lvl() == StrongLevel ? strong : plain); };
    const bool isOn = sign > 0;
    switch (PotionType()) {
        using enum Orbweave::PotionType;
        case Swiftness: return effects.UpdateSpeedBoost(*this, share(20, 40));
        case Slowness: return effects.UpdateSpeedReducing(*this, share(50, 50));
        case Strength: return effects.UpdateMeleeDamageBoost(share(3, 6));
        case Weakness: return effects.UpdateMeleeDamageRedusing(share(4, 4));
        case Leaping: return effects.UpdateLeaping(*this, share(2, 3), share(25, 50));
        case Haste: return effects.UpdateHasteFactor(*this, share(0.9f, 0.8f));
        case FireResistance: return effects.UpdateFireResistance(*this, isOn);
        case NightVision: return effects.UpdateNightVision(*this, isOn);
        case Invisibility: return effects.UpdateInvisibility(*this, isOn);
        case WaterBreathing: return effects.UpdateWaterBreathing(*this, share(5, 5), isOn);
        default: return;
    }
}

void PotionInstant::Apply(LivingCreature& target) {
    Potion::Apply(target);
    Dispose();
    // The sign turns for the undead: a _healing of 6 costs them 6 points, and -6 restores 6.
    if (!target.IsDead()) ChangeHealth(target, IsUndead(target) ? -_healing : _healing);
}

void PeriodicPotion::Apply(LivingCreature& target) {
    Potion::Apply(target);
    Pulse();
}

void PeriodicPotion::TickAction(int64_t) {
    if (_countdown < 1)
        Pulse();
    else
        _countdown--;
}

// Poison never kills; decay does.
bool PeriodicPotion::CanApplyEffect() const {
    if (PotionType() != PotionType::Poison) return !Target().IsDead();
    return Target().CurHealth() > 1 && !Target().HasImmunity(PotionType());
}

// With an interval of 3 the countdown becomes 2, two ticks bring it to 0 and the third pulses
// again. A pulse that can't apply spends no capacity and sets no countdown, so at 0 it is tried
// again each tick.
void PeriodicPotion::Pulse() {
    if (_left.capacity < 1 || !CanApplyEffect()) return;
    _left.capacity--;
    _countdown = _left.interval - 1;
    // For the undead the pulse has been spent all the same.
    if (!IsUndead(Target())) ChangeHealth(Target(), PotionType() == PotionType::Regeneration ? 1 : -1);
}

void FoodHunger::TickAction(int64_t) {
    Target().IncreaseExhaustion(ExhaustionType(Lvl()));
}

UIElement FoodHunger::UiElement() const {
    return UIElement::FoodHungerDescription;
}

UIElement Absorption::UiElement() const {
    return UIElement::AbsorptionDescription;
}

void Absorption::Apply(LivingCreature& target) {
    Potion::Apply(target);
    const auto* body = dynamic_cast<PlayerMob*>(&target);
    if (!body) return DestroyPotion();
    _stats = body->PlayerController->PlayerStats();
    _stats->SetAbsorption(AbsorptionPerLevel * float(Lvl()));
    // The handler only sets a flag and leaves the destruction to the next tick, so the
    // subscription isn't dropped while the event is being raised.
    _stats->OnAbsorptionChange.Add(this, [this](float value) { _needToBeRemoved |= value <= 0; });
}

void Absorption::TickAction(int64_t) {
    if (_needToBeRemoved) DestroyPotion();
}

void Absorption::Finish() {
    SetDuration(0);
    // Unsubscribed first, or setting absorption to 0 would call the handler again.
    DropSubscriptions();
    if (_stats) _stats->SetAbsorption(0);
}

}  // namespace Vantor::Cubora
