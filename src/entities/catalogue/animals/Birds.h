#pragma once

#include "entities/ai/CreatureBrains.h"

namespace Vantor::Cubora {

// What has wings: it climbs and sinks towards its target, and falls when it dies.
class Flyer : public CreatureBrains {
public:
    using CreatureBrains::CreatureBrains;

    bool Flying() const { return !Body().IsGrounded(); }
    bool CanSoar() const override { return true; }
    void EnableFly(bool enable) override;
    void SetMoveOnTargetInput(Vector3 target) override;
    void OnDead() override;
    Engine::Routine DeathRoutine() override;

private:
    void PlayDeath();
};

// Flies while its strength lasts, and rests on the ground. Players frighten it.
class Bird : public Flyer {
public:
    static constexpr int MaxEnergy = 500;

    using Flyer::Flyer;

    // Has no bounds.
    int Energy = 0;
    void SetMaxEnergy() { Energy = MaxEnergy; }
    // It takes off only when rested, and flies on while it has any strength.
    bool CanFlying() const { return Energy > 0 && (Flying() || Energy >= MaxEnergy); }

    void Init(Cubora::Chunk* chunk, const EntityData& entityData, bool loaded) override;
    void OnTick(int64_t tick) override;
    void PlanAction() override;
    void EnableFly(bool enable) override;
    void OnEntityPositionUpdated(Vector3i pos, LivingCreature& target) override;
    bool ProduceImpact(float damage, Vector3 dir, Item* item, DamageType damageType, Entity* who) override;
    void OnHit(float damage, DamageType damageType, Vector3 dir, LivingCreature* attacker) override;
    void PlayAnimationCore(AnimantionType type) override;

private:
    void FleeFrom(const LivingCreature& danger);
};

// Never lands, and minds nobody.
class Eagle : public Flyer {
public:
    using Flyer::Flyer;

    void Init(Cubora::Chunk* chunk, const EntityData& entityData, bool loaded) override;
    void PlanAction() override;
    void OnEntityPositionUpdated(Vector3i, LivingCreature&) override {}
    void PlayAnimationCore(AnimantionType type) override;
};

}  // namespace Vantor::Cubora
