#pragma once

#include "entities/ai/CreatureActions.h"
#include "entities/ai/CreatureBrains.h"

namespace Vantor::Cubora {

// Panics when it is hit, and pays no heed to other creatures.
class Human : public CreatureBrains {
public:
    using CreatureBrains::CreatureBrains;

    void OnHit(float damage, DamageType damageType, Vector3 dir, LivingCreature* attacker) override {
        if (damageType != DamageType::Falling) CreatureActions::PlayPanic(*this, dir);
        CreatureBrains::OnHit(damage, damageType, dir, attacker);
    }
    void OnEntityPositionUpdated(Vector3i, LivingCreature&) override {}
};

}  // namespace Vantor::Cubora
