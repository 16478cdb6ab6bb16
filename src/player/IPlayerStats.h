#pragma once

#include "player/stats/Exp.h"
#include "player/stats/ReactiveValue.h"
#include "shared/types/DamageType.h"
#include "shared/types/EntityId.h"
#include "shared/types/ExhaustionType.h"

namespace Vantor::Cubora {

using namespace Orbweave;

struct FoodProperties;
class Item;

// The vital values side by side.
struct Vitals {
    float Health = 20;
    int Hunger = 20;
    float Saturation = 20;
    float Exhaustion = 0;
    int Armor = 20;
    int Oxygen = 20;
    float Absorption = 0;
};

// Health, hunger and the other vital values of a player. Setters keep them in range; in a creative world only armour,
// absorption and experience change. Main thread.
class IPlayerStats {
public:
    virtual ~IPlayerStats() = default;

    // --- Health
    virtual float Health() const = 0;
    // 0 is death, and anything more ends it.
    virtual void SetHealth(float value) = 0;
    // The same from a record, in which 0 means a fresh player.
    virtual void SetStoredHealth(float value) = 0;
    virtual void RestoreHealth(float amount) = 0;
    virtual bool IsDead() const = 0;
    // Shortly after a hit only what another one is stronger counts. Whether it would do anything, and doing it.
    virtual bool IsFelt(float damage, DamageType type) const = 0;
    virtual void ReceiveDamage(float damage, DamageType type, EntityId attacker) = 0;
    virtual DamageType LastHitType() const = 0;  // for tests
    virtual void RestoreParametersAfterDeath() = 0;
    // Points that take damage before the health does.
    virtual float Absorption() const = 0;
    virtual void SetAbsorption(float value) = 0;
    virtual int Armor() const = 0;
    virtual void SetArmor(int value) = 0;
    virtual int Oxygen() const = 0;
    virtual void SetOxygen(int value) = 0;

    // --- Food: exhaustion eats saturation, and then hunger points.
    virtual int Hunger() const = 0;
    virtual void SetHunger(int value) = 0;
    virtual float Saturation() const = 0;
    virtual void SetSaturation(float value) = 0;
    virtual float Exhaustion() const = 0;
    virtual void SetExhaustion(float value) = 0;
    virtual void IncreaseExhaustion(ExhaustionType exType) = 0;
    virtual void EatFood(const FoodProperties& food) = 0;

    // --- Experience
    virtual Exp Experience() const = 0;
    int TotalExperience() const { return Experience().TotalExperience(); }
    int Level() const { return Experience().Level(); }
    float LevelExperience() const { return Experience().LevelExperience(); }  // spare
    float ExpToLvlUp() const { return Experience().ExpToLvlUp(); }            // spare
    virtual void ChangeExperience(int value) = 0;
    // Does nothing when the player has fewer.
    virtual void PayLevel(int level) = 0;
    // Without the cheers of a new level.
    virtual void SetTotalExperience(int64_t value) = 0;
    void WipeExperience() { SetTotalExperience(0); }
    // To subscribe to; a late listener is told the present value at once.
    virtual ReactiveValue<Exp>& OnExperienceChange() = 0;
    virtual ReactiveValue<int>& OnLevelChange() = 0;

    // --- Strength and reach
    virtual float Damage() const = 0;
    // The hand changes its item; either may be null.
    virtual void ChangeDamage(const Item* previous, const Item* current) = 0;
    // In blocks.
    virtual int DigDistance() const = 0;
    virtual int MeleeAttackDistance() const = 0;

    virtual void OnTick(int64_t tick) = 0;
    virtual void ReceiveStatsFromNetwork(const Vitals& vitals, int totalExperience) = 0;  // spare

    // The new value and its greatest.
    Engine::Event<float, int> OnHealthChange;
    Engine::Event<int, int> OnHungerChange;
    Engine::Event<float, float> OnSaturationChange;
    Engine::Event<float, float> OnExhaustionChange;
    Engine::Event<int, int> OnArmorChange;
    Engine::Event<int, int> OnOxygenChange;
    Engine::Event<float> OnAbsorptionChange;
    Engine::Event<DamageType> PlayerDied;
    Engine::Event<float, DamageType> OnReceiveDamage;
    // After a respawn.
    Engine::Event<> OnRestore;
};

}  // namespace Vantor::Cubora
