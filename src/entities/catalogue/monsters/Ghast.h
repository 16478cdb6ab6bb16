#pragma once

#include "entities/ai/CreatureBrains.h"

namespace Vantor::Cubora {

// Circles in the air of the Nether and shoots fireballs at the players in its range. Dead, it sinks to the ground.
class Ghast : public CreatureBrains {
public:
    using CreatureBrains::CreatureBrains;
    // One to a column.
    static bool CanSpawn(Cubora::Chunk& chunk, Vector3i localPos);

    bool CanSoar() const override { return true; }
    bool CanFlyInWater() const override { return true; }
    bool WithChase() const override { return false; }

    void Init(Cubora::Chunk* chunk, const EntityData& entityData, bool loaded) override;
    void PlanAction() override;
    void SetMoveOnTargetInput(Vector3 targetPosition) override;
    void Attack(LivingCreature& target) override;
    void OnDead() override;
    Engine::Routine DeathRoutine() override;

protected:
    bool WillAttack(const LivingCreature& who) const override { return who.Id() == EntityId::Player; }
    bool WillHitBack(const IPlayerController&) const override { return true; }

private:
    void ShootFireBall(const LivingCreature& target);
};

}  // namespace Vantor::Cubora
