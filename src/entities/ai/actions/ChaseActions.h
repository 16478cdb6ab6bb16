#pragma once

#include "common/pools/Pooled.h"
#include "entities/LivingCreature.h"
#include "entities/ai/CreatureAction.h"

namespace Vantor::Cubora {

// Runs after its target and strikes whenever it can.
class ChaseAndAttackCreatureAction : public CreatureAction {
public:
    void Play(CreatureBrains& brain, LivingCreature& target, int maxChaseDistance, float attackRange) {
        _target = &target;
        _maxChaseDistance = maxChaseDistance;
        _attackRange = attackRange;
        PlayOnCreature(brain);
    }
    // Null once it is gone.
    LivingCreature* Target() const { return _target.Get(); }
    TickResult Tick() override;

protected:
    void Reset() override;

    Pooled<LivingCreature> _target;
    int _maxChaseDistance = 0;
    float _attackRange = 0;
};

}  // namespace Vantor::Cubora
