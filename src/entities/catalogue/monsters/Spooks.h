#pragma once

#include "entities/catalogue/monsters/Prowler.h"
#include "entities/catalogue/monsters/Temper.h"

namespace Vantor::Cubora {

// The prowlers of the autumn season.

// Leaves players alone until they stare at it or hit it, and hates endermen. Fire hurts it doubly.
class CursedFrank : public Prowler {
public:
    explicit CursedFrank(IServiceLocator* container) : Prowler(container, DamageType::CursedFrank) {}

    void Init(Cubora::Chunk* chunk, const EntityData& entityData, bool loaded) override;
    void OnPutToPool() override { _temper.End(); }
    bool ProduceImpact(float damage, Vector3 dir, Item* item, DamageType damageType, Entity* who) override;
    void OnHit(float damage, DamageType damageType, Vector3 dir, LivingCreature* attacker) override;
    Engine::Box BoundBoxHead() const override { return {{0, 2, 0}, {0.3f, 0.3f, 0.3f}}; }
    bool IsRunAnimationExist() const override { return true; }

    bool IsAngry() const { return _temper.IsAngry(); }

protected:
    bool Lurk() override;
    bool WillAttack(const LivingCreature& who) const override;
    bool WillHitBack(const IPlayerController&) const override { return !IsPeaceful(); }
    void PlayChaseAndAttackAction(LivingCreature& target, bool checkVisibility) override;

private:
    bool IsPeaceful() const;

    Temper _temper{*this, Temper::Enemies::AreForgotten};
};

// Haunts players at night. Iron hurts it more than anything else.
class Ghost : public Prowler {
public:
    explicit Ghost(IServiceLocator* container) : Prowler(container, DamageType::Ghost) {}

    bool ProduceImpact(float damage, Vector3 dir, Item* item, DamageType damageType, Entity* who) override;
    bool IsRunAnimationExist() const override { return true; }

protected:
    bool WillAttack(const LivingCreature& who) const override;
};

// Throws pumpkins at players, traders and their guards.
class PumpkinJack : public Prowler {
public:
    explicit PumpkinJack(IServiceLocator* container) : Prowler(container, DamageType::PumpkinJack) {}

    void InitView() override;
    void SetLight(const ModelLight& light) override;
    void AttackBegin(LivingCreature& target) override;
    void Attack(LivingCreature& target) override;
    bool IsRunAnimationExist() const override { return true; }

protected:
    bool WillAttack(const LivingCreature& who) const override;

private:
    void ShowPumpkin(bool shown);

    Engine::Ref<Engine::Renderer> _pumpkinProjectile;
};

}  // namespace Vantor::Cubora
