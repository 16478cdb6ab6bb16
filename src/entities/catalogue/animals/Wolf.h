/*
 * Declares a tameable creature that fills in the hooks of its base for food, taming, owner and
 * choice of target, and that attacks by biting. Its anger is a flag, while the memory of having
 * sat is a plain member. Held items never lure it.
 */
#pragma once

#include "entities/catalogue/animals/Tameable.h"

namespace Vantor::Cubora {

// Wild, it hunts and bears a grudge. Tamed with bones, it fights for its owner.
class Wolf : public Tameable {
public:
    using Tameable::Tameable;

    // From a hit until the player dies.
    bool IsAngry() const { return HasFlag(Angry); }
    // Anger has no member of its own: this writes the same flag that IsAngry reads, so the two
    // can't disagree.
    void SetIsAngry(bool value) { SetFlag(Angry, value); }
    void OnOwnerWasAttacked(IPlayerController& player, DamageType damageType, float damage, LivingCreature& attacker);

    float MaxHealth() const override;
    void Init(Cubora::Chunk* chunk, const EntityData& entityData, bool loaded) override;
    void OnTick(int64_t tick) override;
    void PlanAction() override;
    // Only the damage type is chosen here; the bite itself is inherited.
    void Attack(LivingCreature& target) override { Bite(target, DamageType::Wolf); }
    void OnHit(float damage, DamageType damageType, Vector3 dir, LivingCreature* attacker) override;
    void RaiseInWaterStateChanged(InLiquidState state) override;
    void RaiseInLavaStateChanged(InLiquidState state) override;
    void Dispose() override;

protected:
    bool IsFood(ItemId id) const override;
    // The answer is no even for an item that IsFood accepts.
    bool IsItemAttracted(const IPlayerController&, ItemId) const override { return false; }
    UIElement Offer(ItemId held, const IPlayerController& player) const override;
    bool GivesIn() const override;
    void OnTamed(IPlayerController& player) override;
    void InitOwner() override;
    bool WillAttack(const LivingCreature& who) const override;
    bool WillHitBack(const IPlayerController& who) const override;
    void PlayChaseAndAttackAction(LivingCreature& target, bool checkVisibility) override;

private:
    // Static, so it judges by the target alone and can't depend on this wolf's anger or owner.
    static bool CanAttackTaget(const LivingCreature& target);
    void ReactOwnerAttack(IPlayerController* player, DamageType, float, LivingCreature& victim);
    void GetUpForAWhile();
    void Fight(LivingCreature& enemy);

    // It sits down again once it chases nothing.
    bool _wasSit = false;
};

}  // namespace Vantor::Cubora
