/*
 * Holds one player's survival state and offers it through IPlayerStats. Getters read the stored
 * values directly, while setters carry the rules, so a simple-looking SetHealth can end in a death
 * or a revival. OnTick must be called regularly, because hunger, healing, starving and drowning
 * advance by counted ticks and not by clock time. Experience lives apart from the other values, in
 * a ReactExp that tells its own listeners.
 */
#pragma once

#include "player/IPlayerStats.h"
#include "player/stats/ReactExp.h"
#include "shared/types/ItemId.h"
#include "shared/types/LevelDifficulty.h"

namespace Vantor::Cubora {

class IPlayerController;
class IServiceLocator;

// The rules of survival: what hurts, what heals, and how hunger comes.
class PlayerStats : public IPlayerStats, public Engine::Subscriber {
public:
    // Without health it starts as a fresh player. Absorption always starts at 0.
    PlayerStats(IServiceLocator& container, IPlayerController& player, bool immortal = false, Vitals start = {});

    float Health() const override { return _now.Health; }
    void SetHealth(float value) override;
    void SetStoredHealth(float value) override;
    // Goes through SetHealth, so it stops at the maximum, and on a dead player a positive amount
    // revives.
    void RestoreHealth(float amount) override { SetHealth(Health() + amount); }
    bool IsDead() const override { return _isDead; }
    bool IsFelt(float damage, DamageType type) const override;
    // `damage` is the full strength of the hit; absorption and immunity are taken into account
    // inside.
    void ReceiveDamage(float damage, DamageType type, EntityId attacker) override;
    DamageType LastHitType() const override { return _lastHitType; }
    void RestoreParametersAfterDeath() override;
    float Absorption() const override { return _now.Absorption; }
    void SetAbsorption(float value) override;
    int Armor() const override { return _now.Armor; }
    void SetArmor(int value) override;
    int Oxygen() const override { return _now.Oxygen; }
    void SetOxygen(int value) override;

    int Hunger() const override { return _now.Hunger; }
    void SetHunger(int value) override;
    float Saturation() const override { return _now.Saturation; }
    void SetSaturation(float value) override;
    float Exhaustion() const override { return _now.Exhaustion; }
    void SetExhaustion(float value) override;
    void IncreaseExhaustion(ExhaustionType exType) override;
    void EatFood(const FoodProperties& food) override;

    Exp Experience() const override { return _totalExperience.Value(); }
    void ChangeExperience(int value) override;
    void PayLevel(int level) override;
    // Takes 64 bits so that Exp can clamp a sum that would not fit an int.
    void SetTotalExperience(int64_t value) override { _totalExperience.SetValue(Exp(value)); }
    ReactiveValue<Exp>& OnExperienceChange() override { return _totalExperience.OnChange; }
    ReactiveValue<int>& OnLevelChange() override { return _totalExperience.OnChangeLevel; }

    float Damage() const override { return _damage; }
    void ChangeDamage(const Item* previous, const Item* current) override;
    int DigDistance() const override { return _digDistance; }
    int MeleeAttackDistance() const override { return _meleeAttackDistance; }

    void OnTick(int64_t tick) override;
    // Passes through the ordinary setters, so received values raise events and may cause a death.
    void ReceiveStatsFromNetwork(const Vitals& vitals, int totalExperience) override;

private:
    bool IsImmuneTo(DamageType type) const;
    void Die();
    void ReportDeath() const;
    void Revive();
    void Lvlup() const;
    bool CanLoseHunger() const;
    void ProcessHunger();
    void ProcessHealth();
    void ProcessExhaustion();
    void OnDifficultyChanged(LevelDifficulty difficulty);
    // Ends the subscriptions made in the constructor when the game is left.
    void OnGameEjected() { DropSubscriptions(); }

    IServiceLocator& _container;
    IPlayerController& _playerController;
    // Fixed for the object's life. It blocks changes of health, oxygen, hunger, saturation and
    // exhaustion, but not of armor, absorption or experience.
    const bool _immortal;
    Vitals _now;
    // Follows health in SetHealth; false at first is right, as the constructor replaces a start
    // without health.
    bool _isDead = false;
    ReactExp _totalExperience;
    float _damage = 1;
    int _digDistance, _meleeAttackDistance;

    // The constructor overwrites this with the setting and then follows its changes.
    LevelDifficulty _difficulty = LevelDifficulty::Peaceful;
    int _minHealth = 0;  // where starving stops

    // The last hit that counted in full.
    DamageType _lastHitType = DamageType::None;
    EntityId _lastAttacker = EntityId::NotSet;
    // Void unless that hit was suffocation.
    ItemId _suffocationBlock = ItemId::Void;
    // In the time of EngineEvents; the immunity window is measured from here.
    int64_t _lastTimeHit = 0;
    // The mark a hit must exceed during the window; a stronger hit raises it without restarting
    // the window.
    float _lastDamageAmount = 0;

    // Ticks on the way to the next step of each rule.
    int _healthRegenerateTick = 0, _healthLoseTick = 0, _hungerLoseTick = 0;
};

}  // namespace Vantor::Cubora
